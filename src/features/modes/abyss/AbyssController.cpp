#include "features/modes/abyss/AbyssController.h"

#include "battle/fight/BattleQueue.h"
#include "clock/HeartBeatController.h"
#include "features/modes/abyss/AbyssEvents.h"
#include "features/modes/abyss/Tips_RollPointWnd.h"
#include "framework/commands/On.h"
#include "framework/commands/SendCommand.h"
#include "protocol/AbyssCommands.h"
#include "protocol/Items.h"
#include "protocol/PVE.h"
#include "protocol/Units.h"
#include "startup/log/Logger.h"
#include "ui/framework/WindowsManager.h"

namespace VurHotfixRunTime {

constexpr uint8_t kAbyss = 48;  // module of the abyss's messages

struct AbyssController::Replies {
    // Queues a new roll for items, to be shown once the fight before it was played to its end. All other messages are
    // handled at once, so that no member's choice is lost.
    static void Receive(AbyssController& me, const CommandHelper::Command& command) {
        const auto* roll = dynamic_cast<const L2C_AbyssRollEquipCMD*>(command.get());
        if (!roll) return void(CommandHelper::ProcessCmd2Handler(command));
        me.mRollItems.assign(roll->Data->EquipData.begin(), roll->Data->EquipData.end());
        me.mRollEnd = 0;
        me.mIsRolling = true;
        Game::Get<BattleQueue>().Add(command);
    }

    static void Choose(AbyssController& me, const Msg::L2C_AbyssRollEquipUpdate& update) {
        auto item = Records::At(me.mRollItems, update.Idx);
        if (!update.Info || !item || !Records::At(item->Info, update.Index))
            return Logger::LogWarningFormat("no item {0} with a member {1} is rolled for", update.Idx, update.Index);
        Records::Replace(me.mRollItems[static_cast<size_t>(update.Idx)],
                         [&](auto& changed) { changed.Info[static_cast<size_t>(update.Index)] = update.Info; });
        Game::EventMgr().FireNow(AbyssEvents::L2C_AbyssRollEquipUpdateEvent{});
    }

    static inline const Handlers sAll{
        OnModule<kAbyss>{&Receive},
        On<L2C_AbyssMapInfoCMD>{[](AbyssController& me, const auto& floors) {
            me.mMaps = floors.MapInfo;
            me.mRecords.assign(floors.AbyssRecord.begin(), floors.AbyssRecord.end());
            Game::EventMgr().FireNow(AbyssEvents::L2C_AbyssMapInfoEvent{});
        }},
        On<L2C_AbyssCountUpateCMD>{[](AbyssController& me, const auto& update) {
            Records::Put(me.mRecords, &Msg::AbyssRecord::Id, update.AbyssRecord);
            Game::EventMgr().FireNow(AbyssEvents::L2C_AbyssMapInfoEvent{});
        }},
        On<L2C_AbyssBuyCountCMD>{[](AbyssController&, const auto&) {}},
        OnView<L2C_AbyssRankCMD>{
            [](AbyssController& me, const auto& reply) {
                const int named = reply.Datas ? reply.Datas->BossId : 0;
                const int boss = me.mAskedRanks.Take([named](int asked) { return asked == named; }).value_or(named);
                if (!boss || !reply.Datas) return;
                me.mRanks[boss] = reply.Datas;
                Game::EventMgr().FireNow(AbyssEvents::L2C_AbyssRankEvent{boss});
            },
            [](AbyssController& me, const auto&) { me.mAskedRanks.Take(); },
        },
        On<L2C_AbyssRollEquipCMD>{[](AbyssController&, const auto&) {
            Game::WindowsMgr().ShowWindow<Tips_RollPointWnd>(Game::Get<BattleQueue>().Take());
        }},
        On<L2C_AbyssRollChooseCMD>{
            [](AbyssController&, const auto&) {},
            [](AbyssController&, const auto&) { Game::EventMgr().FireNow(AbyssEvents::AbyssRollRefusedEvent{}); },
        },
        On<L2C_AbyssRollEquipUpdateCMD>{[](AbyssController& me, const auto& update) { Choose(me, update); }},
        On<L2C_AbyssRollStopCMD>{[](AbyssController& me, const auto& stop) {
            me.mRollItems.assign(stop.EquipData.begin(), stop.EquipData.end());
            me.mIsRolling = false;
            Game::EventMgr().FireNow(AbyssEvents::L2C_AbyssRollStopEvent{});
        }},
        On<L2C_AbyssRollEquipTimeCMD>{[](AbyssController& me, const auto& time) {
            me.mRollEnd = HeartBeatController::FromUtc(time.TimeOut);
            Game::EventMgr().FireNow(AbyssEvents::L2C_AbyssRollEquipUpdateEvent{});
        }},
    };
};

// Asks for the floors again on a new day, if they are known: the entries left have changed.
void AbyssController::Init() {
    constexpr int kNewDay = 21;  // row of ModuleBase
    ControllerBase::Init();
    Game::Get<HeartBeatController>().AddHandle(kNewDay, [this] {
        if (!mRecords.empty()) C2L_AbyssMapInfo();
    });
}

void AbyssController::Reset() {
    ControllerBase::Reset();
    mMaps.clear();
    mRecords.clear();
    mRanks.clear();
    mAskedRanks.Clear();
    mRollItems.clear();
    mIsRolling = false;
}

std::shared_ptr<Msg::MapInfo> AbyssController::MapOf(int floor) const {
    return Records::Find(mMaps, &Msg::MapInfo::MapID, static_cast<uint32_t>(floor));
}
std::shared_ptr<const Msg::AbyssRecord> AbyssController::RecordOf(int floor) const {
    return Records::Find(mRecords, &Msg::AbyssRecord::Id, floor);
}
std::shared_ptr<const Msg::AbyssRankData> AbyssController::RankOf(int boss) const {
    const auto found = mRanks.find(boss);
    return found == mRanks.end() ? nullptr : found->second;
}

// ---- Requests

void AbyssController::C2L_AbyssMapInfo() { SendCommand<C2L_AbyssMapInfoCMD>(); }
void AbyssController::C2L_AbyssBuyCount(int floor) {
    SendCommand<C2L_AbyssBuyCountCMD>([floor](auto& request) { request.Id = floor; });
}
void AbyssController::C2L_AbyssRank(int boss) {
    mAskedRanks.Send(
        boss, [boss] { return SendCommand<C2L_AbyssRankCMD>([boss](auto& request) { request.BossId = boss; }); });
}
void AbyssController::C2L_AbyssRollChoose(int item, bool isGiveUp) {
    SendCommand<C2L_AbyssRollChooseCMD>([=](auto& request) {
        request.Idx = item;
        request.IsGiveUp = isGiveUp;
    });
}
void AbyssController::C2L_AbyssRollEquipTime() { SendCommand<C2L_AbyssRollEquipTimeCMD>(); }

}  // namespace VurHotfixRunTime
