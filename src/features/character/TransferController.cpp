#include "features/character/TransferController.h"

#include "features/character/CemeteryWndEvent.h"
#include "framework/AtLogin.h"
#include "framework/OnCommand.h"
#include "framework/SendCommand.h"
#include "protocol/Items.h"
#include "protocol/TransferCommands.h"
#include "startup/Logger.h"
#include "ui/boxes/TipsWnd.h"
#include "ui/shared/Features.h"
#include "ui/shared/OpenWindow.h"
#include "ui/shared/RewardItemWnd.h"

namespace VurHotfixRunTime {

namespace {

const AtLogin<L2C_TransferInfoCommand, &TransferController::ReqTransferInfo> sTransferInfoAtLogin{55};
const AtLogin<L2C_TransferEquipInfoCommand, &TransferController::ReqTransferEquipInfo> sTransferEquipInfoAtLogin{56};

const Provides sEquipLimitLv(Features::EquipLimitLv, [] { return Game::Get<TransferController>().mEquipLimitLv; });
const Provides sReqTransferFight(Features::ReqTransferFight,
                                 [](int taskId) { Game::Get<TransferController>().ReqTransferFight(taskId); });

void ShowReward(const std::shared_ptr<Msg::ItemData>& reward) {
    if (reward && reward->Item) RewardItemWnd::ShowRewards(RewardItemWnd::ReceivedItems{reward});
}

}  // namespace

struct TransferController::Replies {
    static inline const OnCommand<&TransferController::OnTransferInfo> sInfo;
    static inline const OnCommand<&TransferController::OnTransferTrigger> sTrigger;
    static inline const OnCommand<&TransferController::OnTransferEquipInfo> sEquipInfo;
    static inline const OnCommand<&TransferController::OnTransferEquipDel> sEquipDel;
    static inline const OnCommand<&TransferController::OnTransferEquipGet> sEquipGet;
    static inline const OnCommand<&TransferController::OnTransferInfoUpdate> sInfoUpdate;
};

// ---- The lives

int TransferController::GetPageCount() const {
    return (static_cast<int>(mTransferInfo.size()) + mEachPageCount - 1) / mEachPageCount;
}

std::vector<TransferController::Life> TransferController::GetTransferInfoByPage(int pageIndex) const {
    const auto count = static_cast<ptrdiff_t>(mTransferInfo.size());
    const auto from = std::clamp<ptrdiff_t>((pageIndex - 1) * mEachPageCount, 0, count);
    const auto to = std::min(from + mEachPageCount, count);
    return {mTransferInfo.begin() + from, mTransferInfo.begin() + to};
}

void TransferController::OnTransferInfo(const L2C_TransferInfoCommand& reply) {
    mTransferInfo = reply.Data->InfoItem;
    std::ranges::stable_sort(mTransferInfo, std::greater(), [](const Life& life) { return life->CreateTime; });
    mLimitLv = reply.Data->LimitLv;
    mEquipLimitLv = reply.Data->EquipLimitLv;
    mCanTransfer = reply.Data->CanTransfer;
}

void TransferController::OnTransferInfoUpdate(const L2C_TransferInfoUpdateCommand& push) {
    mCanTransfer = push.Data->CanTransfer;
    if (mCanTransfer) OpenWindow("lineageWnd");
}

// The new life itself comes with the character's data.
void TransferController::OnTransferTrigger(const L2C_TransferTriggerCommand& reply) {
    if (reply.Data->RetCode != 0)
        return Logger::LogFormat("OnTransferTrigger..................{0}", reply.Data->RetCode);
    ShowReward(reply.Data->Oitem);
}

// ---- What they left

void TransferController::GetEquips(int unitId) {
    mSelectUnitId = unitId;
    if (!mEquipItems.Contains(unitId)) Logger::LogError("未找到对应职业装备");
    Game::EventMgr().Fire(CemeteryWndEvent::RefreshEquipEvent{});
}

TransferController::EquipItem TransferController::GetItem(size_t idx) const {
    const auto* items = mEquipItems.Find(mSelectUnitId);
    return items && idx < items->size() ? (*items)[idx] : nullptr;
}

// One reply for each class.
void TransferController::OnTransferEquipInfo(const L2C_TransferEquipInfoCommand& reply) {
    mEquipItems.Set(reply.Data->UnitId, reply.Data->EquipItem);
    if (mSelectUnitId != 0) GetEquips(mSelectUnitId);
}

void TransferController::OnTransferEquipDel(const L2C_TransferEquipDelCommand& push) {
    auto* items = mEquipItems.Find(push.Data->UnitId);
    if (!items) return;
    std::erase_if(*items, [&](const EquipItem& item) { return std::ranges::count(push.Data->EquipId, item->EquipId); });
    if (items->empty()) mEquipItems.Remove(push.Data->UnitId);
    Game::EventMgr().Fire(CemeteryWndEvent::RefreshEquipEvent{});
}

void TransferController::OnTransferEquipGet(const L2C_TransferEquipGetCommand& reply) {
    if (reply.Data->RetCode != 0)
        return Logger::LogFormat("OnTransferEquipGet..................{0}", reply.Data->RetCode);
    ShowReward(reply.Data->Oitem);
    TipsWnd::ShowText(628);
}

// ---- Requests

void TransferController::ReqTransferInfo() { SendCommand<C2L_TransferInfoCommand>(); }
void TransferController::ReqTransferEquipInfo() { SendCommand<C2L_TransferEquipInfoCommand>(); }

void TransferController::ReqTransferTrigger(int unitId, bool saveLv) {
    SendCommand<C2L_TransferTriggerCommand>([&](auto& request) {
        request.UnitId = unitId;
        request.SaveLv = saveLv;
    });
}

void TransferController::ReqTransferEquipGet(int unitId, int64_t equipId) {
    SendCommand<C2L_TransferEquipGetCommand>([&](auto& request) {
        request.UnitId = unitId;
        request.EquipId = equipId;
    });
}

void TransferController::ReqTransferFight(int taskId) {
    SendCommand<C2L_TransferFightCommand>([&](auto& request) { request.TaskId = taskId; });
}

}  // namespace VurHotfixRunTime
