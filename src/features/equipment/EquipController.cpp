#include "features/equipment/EquipController.h"

#include "features/equipment/EquipWndEvent.h"
#include "features/inventory/BagWndEvent.h"
#include "features/inventory/CellsInQuestion.h"
#include "framework/commands/On.h"
#include "framework/commands/Requests.h"
#include "framework/commands/SendCommand.h"
#include "protocol/BagCommands.h"
#include "protocol/ErrorCode.h"
#include "protocol/ItemSysCount.h"
#include "protocol/RetinueCommands.h"
#include "ui/boxes/TipsWnd.h"
#include "ui/rewards/RewardItemWnd.h"

namespace VurHotfixRunTime {

using namespace EquipWndEvent;
using Msg::EquipWashType, Msg::ErrorCode, Msg::OrnamentWashBatchType;

namespace {

constexpr int kLacksMaterial = 273, kMade = 656, kBagIsFull = 822, kRefused = 543;  // ids of texts
constexpr int kReset = 13510, kPunched = 13511;

Codes RefusalTexts() {
    return {.texts = {{ErrorCode::Insufficient, kLacksMaterial}, {ErrorCode::PackIsFull, kBagIsFull}},
            .otherwise = kRefused};
}

template <class Command>
using Fill = std::function<void(typename Command::Message&)>;
using Check = bool(const CellsInQuestion::Cells& cells);

// Sends a request that names the piece's place, unless an earlier request may still move the piece. Returns false if it
// was not sent. `check` is CellsInQuestion::Reserve where a second request has to wait for this one's answer.
template <class Command>
bool SendFor(const PiecePlace& piece, const Fill<Command>& fill = {}, Check& check = CellsInQuestion::CheckFree) {
    if (!check({piece})) return false;
    return SendCommand<Command>([&](auto& request) {
        request.BagTag = piece.bagTag;
        request.SrcIdx = piece.index;
        request.Rid = piece.rid;
        if (fill) fill(request);
    });
}

// Sends a request for an ornament. An ornament that a follower wears is named as if the player wore it.
template <class Command>
bool SendForOrnament(const PiecePlace& ornament, const Fill<Command>& fill = {},
                     Check& check = CellsInQuestion::CheckFree) {
    const auto name = [&](auto& request) {
        if (ornament.rid) request.BagTag = Msg::BagTag::Equipbar;
        if (fill) fill(request);
    };
    return SendFor<Command>(ornament, name, check);
}

bool Reserve(const std::vector<int>& cells) {
    CellsInQuestion::Cells taken;
    for (const int cell : cells) taken.push_back({Msg::BagTag::Box, cell});
    return CellsInQuestion::Reserve(taken);
}

template <class Reply>
void ShowReceived(const Reply& reply) {
    if (!reply.Oitem.empty()) RewardItemWnd::ShowRewards(reply.Oitem);
}

// Shows the received items once the page's effect has ended.
engine::Task<> ShowSoon(RewardItemWnd::ReceivedItems items) {
    constexpr float kEffect = 0.9f;
    co_await engine::Seconds(kEffect);
    RewardItemWnd::ShowRewards(items);
}

}  // namespace

struct EquipController::Replies {
    using Self = EquipController;
    static inline const Handlers sAll{
        On<L2C_EquipIntensify>{
            RefusalTexts(), [](Self&, const auto& reply) { Game::EventMgr().Fire(EquipIntensify{reply.Success}); },
            [](Self&, const auto&) { Game::EventMgr().Fire(EquipIntensify{EquipIntensify::kRefused}); }},
        On<L2C_EquipInlay>{RefusalTexts(),
                           [](Self&, const auto&) { Game::EventMgr().Fire(BagWndEvent::EquipGemUpdate{}); }},
        On<L2C_EquipRemoveGem>{RefusalTexts(),
                               [](Self&, const auto& reply) {
                                   if (reply.Success == 1) Game::EventMgr().Fire(BagWndEvent::EquipGemUpdate{});
                               }},
        On<L2C_EquipRecycle>{RefusalTexts(),
                             [](Self& me, const auto& reply) {
                                 Game::EventMgr().Fire(BagWndEvent::EquipRecycle{});
                                 me.mShowing.Run(ShowSoon(reply.Oitem));
                             }},
        On<L2C_EquipMix>{RefusalTexts(),
                         [](Self&, const std::shared_ptr<Msg::L2C_EquipMix>& reply) {
                             Game::EventMgr().Fire(BagWndEvent::EquipMixture{reply});
                         },
                         [](Self&, const std::shared_ptr<Msg::L2C_EquipMix>& reply) {
                             Game::EventMgr().Fire(BagWndEvent::EquipMixture{reply});
                         }},
        On<L2C_EquipMelting>{RefusalTexts(),
                             [](Self& me, const auto& reply) {
                                 Game::EventMgr().Fire(EquipMelting{});
                                 me.mShowing.Run(ShowSoon(reply.Oitem));
                             }},
        On<L2C_OrnamentIntensify>{
            RefusalTexts(), [](Self&, const auto& reply) { Game::EventMgr().Fire(OrnamentsIntensify{reply.RetCode}); },
            [](Self&, const auto& reply) { Game::EventMgr().Fire(OrnamentsIntensify{reply.RetCode}); }},
        On<L2C_OrnamentWash>{RefusalTexts(), [](Self&, const auto&) { Game::EventMgr().Fire(OrnamentsWash{}); }},
        On<L2C_OrnamentBatchWash>{RefusalTexts(),
                                  [](Self&, const std::shared_ptr<Msg::L2C_OrnamentBatchWash>& reply) {
                                      Game::EventMgr().Fire(OrnamentBatchWash{reply});
                                  }},
        On<L2C_BagEquipWash>{RefusalTexts(),
                             [](Self&, const std::shared_ptr<Msg::L2C_BagEquipWash>& reply) {
                                 Game::EventMgr().Fire(RspBagEquipWash{reply});
                                 ShowReceived(*reply);
                                 if (reply->OptType == EquipWashType::WashTypeReset) TipsWnd::ShowText(kReset);
                                 if (reply->OptType == EquipWashType::WashTypePunching) TipsWnd::ShowText(kPunched);
                             }},
        On<L2C_BagChipMixed>{RefusalTexts(),
                             [](Self&, const std::shared_ptr<Msg::L2C_BagChipMixed>& reply) {
                                 Game::EventMgr().Fire(RspBagChipMixed{reply});
                                 ShowReceived(*reply);
                                 TipsWnd::ShowText(kMade);
                             }},
    };
};

void EquipController::Reset() {
    ControllerBase::Reset();
    mBrought = nullptr;
    mShowing.Clear();
}

void EquipController::ReqEquipIntensify(const PiecePlace& piece) { SendFor<C2L_EquipIntensify>(piece); }

bool EquipController::ReqEquipInlay(const PiecePlace& piece, std::vector<std::shared_ptr<Msg::InlayData>> gems) {
    CellsInQuestion::Cells set;
    for (const auto& gem : gems) set.push_back(CellsInQuestion::CellOf(Msg::SysItemBagTag::Gem, gem->GemIdx));
    return CellsInQuestion::CheckFree(set) &&
           SendFor<C2L_EquipInlay>(piece, [&](auto& request) { request.InlayData = std::move(gems); });
}

void EquipController::ReqEqiupRemoveGem(const PiecePlace& piece, int socket) {
    SendFor<C2L_EquipRemoveGem>(piece, [&](auto& request) { request.ToIdx = socket; });
}

void EquipController::ReqEqiupMelting(std::vector<int> cells) {
    if (Reserve(cells)) SendCommand<C2L_EquipMelting>([&](auto& request) { request.EquipIdx = std::move(cells); });
}

void EquipController::ReqEquipMix(std::vector<int> cells) {
    if (Reserve(cells)) SendCommand<C2L_EquipMix>([&](auto& request) { request.EquipIdx = std::move(cells); });
}

void EquipController::ReqBagEquipWash(EquipWashType type, const PiecePlace& piece) {
    SendFor<C2L_BagEquipWash>(piece, [&](auto& request) { request.OptType = type; });
}

void EquipController::ReqBagChipMixed(int itemId, int count) {
    SendCommand<C2L_BagChipMixed>([&](auto& request) {
        request.ItemId = itemId;
        request.Count = count;
    });
}

// ---- Requests for ornaments

void EquipController::ReqOrnamentIntensify(const PiecePlace& ornament,
                                           std::vector<std::shared_ptr<Msg::OrnamentCostEquip>> equips,
                                           std::vector<std::shared_ptr<Msg::OrnamentCostItem>> items) {
    std::vector<int> eaten;
    for (const auto& equip : equips) eaten.push_back(equip->SrcIdx);
    if (!CellsInQuestion::CheckFree({ornament}) || (!eaten.empty() && !Reserve(eaten))) return;
    SendForOrnament<C2L_OrnamentIntensify>(ornament, [&](auto& request) {
        request.CostEquip = std::move(equips);
        request.CostItem = std::move(items);
    });
}

void EquipController::ReqOrnamentWash(const PiecePlace& ornament) { SendForOrnament<C2L_OrnamentWash>(ornament); }

// No reply of its own comes, only the changed ornament: with the bags, or with the follower who wears it.
void EquipController::ReqOrnamentWashSave(const PiecePlace& ornament, bool isSave) {
    const auto fill = [=](auto& request) { request.IsSave = isSave; };
    if (SendForOrnament<C2L_OrnamentWashSave>(ornament, fill, CellsInQuestion::Reserve) && ornament.rid)
        Requests::AnswerAlso(Requests::Count(), Requests::kOpcode<L2C_RetinueListUpdateCommand>);
}

void EquipController::ReqOrnamentBatchInfo(const PiecePlace& ornament) {
    SendForOrnament<C2L_OrnamentBatchWash>(ornament, [](auto& request) { request.Type = OrnamentWashBatchType::Info; });
}

void EquipController::ReqOrnamentBatchWash(const PiecePlace& ornament) {
    SendForOrnament<C2L_OrnamentBatchWash>(ornament, [](auto& request) { request.Type = OrnamentWashBatchType::Wash; });
}

void EquipController::ReqOrnamentBatchSave(const PiecePlace& ornament, int result) {
    SendForOrnament<C2L_OrnamentBatchWash>(ornament, [=](auto& request) {
        request.Type = OrnamentWashBatchType::Save;
        request.BAttrIdx = result;
    });
}

void EquipController::ReqOrnamentBatchLock(const PiecePlace& ornament, int line, bool isLock) {
    SendForOrnament<C2L_OrnamentBatchWash>(ornament, [=](auto& request) {
        request.Type = OrnamentWashBatchType::Lock;
        request.LAttrIdx = line;
        request.IsLock = isLock;
    });
}

}  // namespace VurHotfixRunTime
