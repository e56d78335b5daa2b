// Sends the player's requests about his bags. Nothing changes here until the server has answered.
#include "features/inventory/BagController.h"
#include "features/inventory/CellsInQuestion.h"
#include "framework/commands/Requests.h"
#include "framework/commands/SendCommand.h"
#include "protocol/BagCommands.h"
#include "protocol/ItemSysCount.h"
#include "protocol/Items.h"
#include "protocol/SkinCommands.h"
#include "ui/boxes/TipsWnd.h"

namespace VurHotfixRunTime {

using Msg::BagTag;

void BagController::ReqBag(BagTag bagTag) {
    SendCommand<C2L_ReqBagCommand>([&](auto& request) { request.BagTag = bagTag; });
}

void BagController::ReqBagUseItem(BagTag bagTag, int index, int num) {
    // If an earlier request about this cell is still open, this one is dropped, not queued.
    if (!CellsInQuestion::Reserve({{bagTag, index}})) return;
    SendCommand<C2L_ReqBagUseItemCommand>([&](auto& request) {
        request.BagTag = bagTag;
        request.Index = index;
        request.Num = num;
    });
    // A second message may answer: some items offer a choice before anything leaves the bag.
    Requests::AnswerAlso(Requests::Count(), Requests::kOpcode<L2C_RetinueChoiceWindowCommand>);
}

void BagController::ReqBagTidy(BagTag bagTag) {
    // Tidying may move any slot, so the whole bag is reserved and not single cells.
    if (!CellsInQuestion::ReserveBags({bagTag})) return;
    SendCommand<C2L_ReqBagTidyCommand>([&](auto& request) { request.BagTag = bagTag; });
}

void BagController::ReqBagGather(bool isSave) {
    // Reserves both bags whatever isSave says, since items may leave either of them.
    if (!CellsInQuestion::ReserveBags({BagTag::Pack, BagTag::Gharry})) return;
    SendCommand<C2L_ReqBagGatherCommand>([&](auto& request) { request.IsSave = isSave; });
}

void BagController::ReqBagClickMove(BagTag srcBagTag, BagTag desBagTag, int srcIdx, bool all) {
    // Only the source can be reserved: the request names the bag it goes to, but no cell there.
    if (!CellsInQuestion::Reserve({{srcBagTag, srcIdx}})) return;
    SendCommand<C2L_ReqBagClickMoveCommand>([&](auto& request) {
        request.SrcBagTag = srcBagTag;
        request.DesBagTag = desBagTag;
        request.SrcIdx = srcIdx;
        request.All = all;
    });
}

void BagController::ReqBagDragMove(BagTag srcBagTag, BagTag desBagTag, int srcIdx, int desIdx) {
    // Both cells are known here and are reserved in one call, so the move is sent for both or not
    // at all.
    if (!CellsInQuestion::Reserve({{srcBagTag, srcIdx}, {desBagTag, desIdx}})) return;
    SendCommand<C2L_ReqBagDragMoveCommand>([&](auto& request) {
        request.SrcBagTag = srcBagTag;
        request.DesBagTag = desBagTag;
        request.SrcIdx = srcIdx;
        request.DesIdx = desIdx;
    });
}

bool BagController::ReqBagSell(BagTag bagTag, std::vector<std::shared_ptr<Msg::SellData>> sellData) {
    // Lists the cells first, because sellData is moved into the request below. One cell in
    // question holds back the whole sale.
    CellsInQuestion::Cells sold;
    for (const auto& one : sellData) sold.push_back({bagTag, one->SrcIdx});
    if (!CellsInQuestion::Reserve(sold)) return false;
    SendCommand<C2L_BagSell>([&](auto& request) {
        request.SrcBagTag = bagTag;
        request.SellData = std::move(sellData);
    });
    return true;
}

void BagController::ReqBagBagClean() { SendCommand<C2L_BagClean>(); }

bool BagController::ReqBagTakeOnEquip(int srcIdx, bool isInherit) {
    // Putting a piece on can touch more than the cell it comes from, so PlacesToPutOn names the
    // places. The result below is that of SendCommand, so false can also mean that sending failed.
    if (!CellsInQuestion::Reserve(PlacesToPutOn(EquipOwner::kPlayer, srcIdx))) return false;
    return SendCommand<C2L_BagTakeOnEquip>([&](auto& request) {
        request.SrcIdx = srcIdx;
        request.IsInherit = isInherit;
    });
}

bool BagController::CheckTakeOff() const {
    const auto box = GetBag(BagTag::Box);
    // With 39 slots in 40 cells there is room, with 40 there is none. A main bag that has not come
    // counts as full here, unlike in IsFull.
    if (box && static_cast<int>(box->Info.size()) < box->CurSize) return true;
    TipsWnd::ShowText(791);
    return false;
}

void BagController::ReqBagTakeOffEquip(int srcIdx) {
    // Checks for room first, so that no cell is reserved for a request that is not sent.
    if (!CheckTakeOff() || !CellsInQuestion::Reserve({{BagTag::Equipbar, srcIdx}})) return;
    SendCommand<C2L_BagTakeOffEquip>([&](auto& request) { request.SrcIdx = srcIdx; });
}

void BagController::ReqEquipRecycle(BagTag bagTag, int srcIdx) {
    if (!CellsInQuestion::Reserve({{bagTag, srcIdx}})) return;
    SendCommand<C2L_EquipRecycle>([&](auto& request) {
        request.BagTag = bagTag;
        request.SrcIdx = srcIdx;
    });
}

// Asks to mix gems. Reserves the whole pack of gems, because the new gems may lie in any cell.
bool BagController::ReqGemSynthetic(int gemId, int num) {
    // Until L2C_GemSynthetic has come, a further call returns false. The reservation is made
    // inside the function passed on, so a refused call reserves nothing.
    return mMixing.SendAwaiting<L2C_GemSynthetic>([=] {
        CellsInQuestion::ReserveBags({CellsInQuestion::AsBag(Msg::SysItemBagTag::Gem)});
        SendCommand<C2L_GemSynthetic>([=](auto& request) {
            request.GemId = gemId;
            request.Num = num;
        });
    });
}

void BagController::ReqDarkGoldenCompose(int srcIdx) {
    // The index means a cell of the main bag, not of Equipbar.
    if (!CellsInQuestion::Reserve({{BagTag::Box, srcIdx}})) return;
    SendCommand<C2L_DarkGoldenCompose>([&](auto& request) { request.EquipIdx = srcIdx; });
}

void BagController::ReqSupplementaryFood() { SendCommand<C2L_SupplementaryFood>(); }

void BagController::ReqItemLock(int index, bool isLock, BagTag bagTag) {
    // Only checks that the cell is free and does not reserve it: a lock leaves the piece where it
    // is.
    if (!CellsInQuestion::CheckFree({{bagTag, index}})) return;
    SendCommand<C2L_ItemLock>([&](auto& request) {
        request.BagTag = bagTag;
        request.SrcIdx = index;
        request.IsLock = isLock;
    });
}

void BagController::ReqBagRead(bool isSingle, int index) {
    const auto isNew = [](const auto& slot) {
        return slot->Item && slot->Item->EquipData && !slot->Item->EquipData->IsOld;
    };
    // Asking to mark all is pointless if no piece in the main bag is new, so nothing is sent then.
    if (!isSingle && std::ranges::none_of(SlotsOf(BagTag::Box), isNew)) return;
    const Requests::Unprompted unprompted;
    if (isSingle && !CellsInQuestion::CheckFree({{BagTag::Box, index}})) return;
    SendCommand<C2L_BagRead>([&](auto& request) {
        request.IsSingle = isSingle;
        // When all are read, the index has no meaning and is left unset.
        if (isSingle) request.SrcIdx = index;
    });
    // Reading all is marked later, when the handler of L2C_BagRead passes the reply's indices to
    // MarkOld.
    if (isSingle) MarkOld({index});  // does not wait for the server's answer
}

bool BagController::ReqBagExpand(int size) {
    return mExpanding.SendAwaiting<L2C_BagExpand>(
        [size] { SendCommand<C2L_BagExpand>([size](auto& request) { request.Size = size; }); });
}

void BagController::C2L_BagSettle() {
    // Drops the notice when the request goes out, so SettleUnlessLoot returns true from now on,
    // until the server sends a new notice.
    mIsToSettle = false;
    SendCommand<C2L_BagSettleCommand>();
}

void BagController::C2L_SkinChange(int tmpId, int64_t rId, Msg::SkinOpt opt) {
    SendCommand<C2L_SkinChangeCommand>([&](auto& request) {
        request.TmpId = tmpId;
        request.RId = rId;
        request.Opt = opt;
    });
}

void BagController::C2L_SkinInfo() { SendCommand<C2L_SkinInfoCommand>(); }

}  // namespace VurHotfixRunTime
