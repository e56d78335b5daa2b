#include "features/character/TransferController.h"

#include "features/character/CemeteryWndEvent.h"
#include "framework/commands/AtLogin.h"
#include "framework/commands/On.h"
#include "framework/commands/SendCommand.h"
#include "login/ReconnectHelper.h"
#include "protocol/Items.h"
#include "protocol/TransferCommands.h"
#include "rules/Player.h"
#include "startup/log/Logger.h"
#include "ui/boxes/TipsWnd.h"
#include "ui/items/ItemBox.h"
#include "ui/rewards/RewardItemWnd.h"
#include "ui/shared/Hub.h"
#include "ui/shared/JumpWndHelper.h"
#include "ui/shared/OpenWindow.h"

namespace VurHotfixRunTime {

namespace {

const AtLogin<L2C_TransferInfoCommand, &TransferController::ReqTransferInfo> sTransferInfoAtLogin{55};
const AtLogin<L2C_TransferEquipInfoCommand, &TransferController::ReqTransferEquipInfo> sTransferEquipInfoAtLogin{56};

const Provides sEquipLimitLv(Features::EquipLimitLv, [] { return Game::Get<TransferController>().mEquipLimitLv; });
const Provides sReqTransferFight(Features::ReqTransferFight,
                                 [](int taskId) { Game::Get<TransferController>().ReqTransferFight(taskId); });

// Opens the story of the next life once the player is in the town and no window is open.
const Greeting sStory{[] { return Game::Get<TransferController>().mIsOffered; },
                      [] {
                          Game::Get<TransferController>().mIsOffered = false;
                          return OpenWindow("lineageWnd") != nullptr;
                      }};

void ShowReward(const std::shared_ptr<Msg::ItemData>& reward) {
    if (reward && reward->Item) RewardItemWnd::ShowRewards(RewardItemWnd::ReceivedItems{reward});
}

}  // namespace

struct TransferController::Replies {
    static inline const Handlers sAll{
        On<L2C_TransferInfoCommand>{[](TransferController& me, const auto& reply) {
            me.mTransferInfo.assign(reply.InfoItem.begin(), reply.InfoItem.end());
            std::ranges::stable_sort(me.mTransferInfo, std::greater(),
                                     [](const Life& life) { return life->CreateTime; });
            me.mLimitLv = reply.LimitLv;
            me.mEquipLimitLv = reply.EquipLimitLv;
            if (me.mCanTransfer != reply.CanTransfer) me.SetCanTransfer(reply.CanTransfer);
        }},
        On<L2C_TransferInfoUpdateCommand>{
            [](TransferController& me, const auto& push) { me.SetCanTransfer(push.CanTransfer); }},
        // The new life itself comes with the character's data; the equipment that the old life left is asked for here.
        On<L2C_TransferTriggerCommand>{[](TransferController& me, const auto& reply) {
            constexpr int kDone = 151;  // text for an answer without a reward
            reply.Oitem ? ShowReward(reply.Oitem) : TipsWnd::ShowText(kDone);
            me.SetCanTransfer(false);
            me.ReqTransferInfo();
            me.ReqTransferEquipInfo();
        }},
        // The server sends one reply for each class.
        On<L2C_TransferEquipInfoCommand>{[](TransferController& me, const auto& reply) {
            me.mEquipItems.Set(reply.UnitId, {reply.EquipItem.begin(), reply.EquipItem.end()});
            if (me.mSelectUnitId != 0) me.GetEquips(me.mSelectUnitId);
        }},
        On<L2C_TransferEquipDelCommand>{[](TransferController& me, const auto& push) {
            auto* items = me.mEquipItems.Find(push.UnitId);
            if (!items) return;
            std::erase_if(*items,
                          [&](const EquipItem& item) { return std::ranges::count(push.EquipId, item->EquipId); });
            if (items->empty()) me.mEquipItems.Remove(push.UnitId);
            Game::EventMgr().Fire(CemeteryWndEvent::RefreshEquipEvent{});
        }},
        On<L2C_TransferEquipGetCommand>{[](TransferController&, const auto& reply) {
            ShowReward(reply.Oitem);
            TipsWnd::ShowText(628);
        }},
    };
};

// Forgets the past lives, but keeps the level limits: the server sends them again at every login.
void TransferController::Reset() {
    ControllerBase::Reset();
    mTransferInfo.clear();
    mEquipItems.Clear();
    mSelects.clear();
    mSelectUnitId = 0;
    mCanTransfer = mIsOffered = false;
    mHasDeclined &= ReconnectHelper::IsInGame;  // keeps the player's refusal over a lost connection
}

// ---- Past lives

void TransferController::SetCanTransfer(bool canTransfer) {
    mCanTransfer = canTransfer;
    mHasDeclined &= canTransfer;  // when the offer ends, forgets the player's refusal
    mIsOffered = canTransfer && !mHasDeclined;
    Game::EventMgr().Fire(Greeting::Changed{});
}

void TransferController::Decline() {
    mHasDeclined = true;
    TipsWnd::ShowTips("下次登录时可以再作选择。");
}

int TransferController::GetPageCount() const {
    return (static_cast<int>(mTransferInfo.size()) + mEachPageCount - 1) / mEachPageCount;
}

std::vector<TransferController::Life> TransferController::GetTransferInfoByPage(int pageIndex) const {
    const auto count = static_cast<ptrdiff_t>(mTransferInfo.size());
    const auto from = std::clamp<ptrdiff_t>((pageIndex - 1) * mEachPageCount, 0, count);
    const auto to = std::min(from + mEachPageCount, count);
    return {mTransferInfo.begin() + from, mTransferInfo.begin() + to};
}

// ---- The equipment that past lives left

std::vector<int> TransferController::EquipClasses() const {
    std::vector<int> classes;
    for (const auto& [unitId, items] : mEquipItems)
        if (!items.empty()) classes.push_back(unitId);
    if (classes.empty() && !mTransferInfo.empty()) classes.push_back(mTransferInfo.front()->UnitId);
    std::ranges::sort(classes);
    return classes;
}

void TransferController::GetEquips(int unitId) {
    mSelectUnitId = unitId;
    if (!mEquipItems.Contains(unitId)) Logger::LogError("未找到对应职业装备");
    Game::EventMgr().Fire(CemeteryWndEvent::RefreshEquipEvent{});
}

TransferController::EquipItem TransferController::GetItem(size_t idx) const {
    const auto* items = mEquipItems.Find(mSelectUnitId);
    return items ? Records::At(*items, static_cast<int64_t>(idx)) : nullptr;
}

// ---- Requests

void TransferController::ReqTransferInfo() { SendCommand<C2L_TransferInfoCommand>(); }
void TransferController::ReqTransferEquipInfo() { SendCommand<C2L_TransferEquipInfoCommand>(); }

bool TransferController::ReqTransferTrigger(int unitId, bool saveLv) {
    return mBeginning.SendAwaiting<L2C_TransferTriggerCommand>([=] {
        SendCommand<C2L_TransferTriggerCommand>([=](auto& request) {
            request.UnitId = unitId;
            request.SaveLv = saveLv;
        });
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
