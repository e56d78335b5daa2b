/*
 * Keeps what the player has passed in battles and mystery realms, decides what is unlocked and
 * sends the requests to start, stop or sweep. Requests return nothing: answers arrive in Replies,
 * which updates mPassed, mSecrets and mRanks where needed and then fires an event for the windows.
 * A start passes through OnCheckPointStart, CheckPack and PointStart, each of which may wait for
 * the player's consent.
 */
#include "features/dungeons/ChapterController.h"

#include <set>

#include "features/character/CharacterDataController.h"
#include "features/dungeons/ChapterEvent.h"
#include "features/followers/RetinueController.h"
#include "features/followers/lineup/Embattle.h"
#include "features/inventory/BagController.h"
#include "features/inventory/EmptyPack.h"
#include "framework/commands/AtLogin.h"
#include "framework/commands/On.h"
#include "framework/commands/SendCommand.h"
#include "protocol/ChapterCommands.h"
#include "protocol/CreateRole.h"
#include "protocol/ErrorCode.h"
#include "startup/log/Logger.h"
#include "tables/catalogue/Battles.h"
#include "tables/catalogue/Chapters.h"
#include "ui/boxes/MessageBoxWnd.h"
#include "ui/boxes/TipsWnd.h"
#include "ui/shared/CommonHelper.h"
#include "ui/shared/Hub.h"
#include "ui/shared/JumpWndHelper.h"

namespace VurHotfixRunTime {

using Msg::CheckPointMijing, Msg::ErrorCode, Msg::MijingRankData;

namespace {

constexpr int kNotNow = 426, kNoStamina = 464, kLevelTooLow = 480;  // ids of texts

const AtLogin<L2C_RspCheckPointInfoCommand, &ChapterController::OnCheckPointInfo> sAtLogin{14};
// Asks again in the town: a run may have unlocked a battle or a realm's tier, which the server sends only on request.
const InTown sInTown{[] { Game::Get<ChapterController>().OnCheckPointInfo(); }};

// Serves requests that name the battle in a field Checkpoint. The sweep's request calls it
// InstanceID and is therefore filled by hand in C2L_PveBattleFast.
template <class Command>
void Send(int battleId) {
    SendCommand<Command>([battleId](auto& request) { request.Checkpoint = battleId; });
}

}  // namespace

// Being nested, it may use the controller's private members, so the handlers can change the
// records without public setters.
struct ChapterController::Replies {
    using Start = std::shared_ptr<Msg::L2C_CheckPointStart>;
    // Both callbacks of the start command end here, so listeners get the same event from either.
    static void OnStart(ChapterController&, const Start& reply) {
        Game::EventMgr().Fire(ChapterEvent::CheckPointStartEvent{reply});
    }

    // A handler for a request that can be refused begins with its texts: too little stamina gives
    // kNoStamina, and an error without an entry gives kNotNow.
    static inline const Handlers sAll{
        On<L2C_RspCheckPointInfoCommand>{[](ChapterController& me, const auto& reply) {
            // Stores the state before firing the event, so that listeners who ask BattleStatus get
            // the new answer.
            me.SetBattleState(reply);
            Game::EventMgr().Fire(ChapterEvent::CheckPointInfoEvent{});
        }},
        On<L2C_RspCheckPointStartCommand>{
            {.texts = {{ErrorCode::Levellimit, kLevelTooLow}, {ErrorCode::PlayerVpIsNotEnough, kNoStamina}},
             .otherwise = kNotNow},
            [](ChapterController& me, const Start& reply) { OnStart(me, reply); },
            [](ChapterController& me, const Start& reply) { OnStart(me, reply); },
        },
        On<L2C_RspCheckPointStopCommand>{[](ChapterController&, const std::shared_ptr<Msg::L2C_CheckPointStop>& reply) {
            Game::EventMgr().Fire(ChapterEvent::CheckPointStopEvent{reply});
        }},
        On<L2C_RspCheckPointMatchNotifyCommand>{
            [](ChapterController&, const std::shared_ptr<Msg::L2C_CheckPointMatchNotify>& notice) {
                Game::EventMgr().Fire(ChapterEvent::CheckPointMatchNotifyEvent{notice});
            }},
        On<L2C_RspCheckPointMijingRankCommand>{[](ChapterController& me, const auto& reply) {
            me.mRanks.clear();
            // The new ranking replaces the old one. If a player is listed twice, the first entry
            // stays, because RankData already finds it in mRanks.
            for (const auto& entry : reply.Data)
                if (!me.RankData(entry->PlayerId)) me.mRanks.push_back(entry);
            Game::EventMgr().Fire(ChapterEvent::CheckPointMijingRankEvent{});
        }},
        On<L2C_RspResetMijingCommand>{
            {.otherwise = kNotNow},
            [](ChapterController& me, const auto& reply) {
                // Changes the levels and the time inside the stored record, so the realm needs no
                // new request for its full state.
                Records::Change(me.mSecrets, &CheckPointMijing::Checkpoint, reply.Checkpoint,
                                [&](CheckPointMijing& record) {
                                    record.CurLevel = reply.CurLevel;
                                    record.BestLevel = reply.BestLevel;
                                    record.Time = reply.Time;
                                });
                Game::EventMgr().Fire(ChapterEvent::MysteryResetEvent{});
            },
        },
        On<L2C_PveBattleFastCommand>{
            {.texts = {{ErrorCode::PlayerVpIsNotEnough, kNoStamina}}, .otherwise = kNotNow},
            [](ChapterController&, const std::shared_ptr<Msg::L2C_PveBattleFast>& reply) {
                constexpr int kSwept = 18;
                Features::TriggerEvent(kSwept, reply);  // a script shows the result
            },
        },
    };
};

void ChapterController::Reset() {
    ControllerBase::Reset();
    // Needed because SetBattleState only adds to mPassed; without this, battles passed before the
    // reset would still count.
    mPassed.clear();
    mSecrets.clear();
    mRanks.clear();
    MysteryBase = nullptr;
}

// Adds the listed battles to those known as passed: a passed battle stays passed.
void ChapterController::SetBattleState(const Msg::L2C_CheckPointInfo& info) {
    constexpr int kFirstOfChapters = 1000;
    // Realm records are replaced as a whole, unlike the passed battles; for a realm listed twice
    // the first record stays.
    mSecrets.clear();
    for (const auto& record : info.MijingData)
        if (!GetSecretStatus(record->Checkpoint)) mSecrets.push_back(record);
    for (const int id : info.Checkpoint) {
        // Ids below 1000 don't enter mPassed: 999 is skipped, 1000 goes on to the table check.
        if (id < kFirstOfChapters) continue;
        if (BattleBaseManager::instance().Find(id))
            mPassed.insert(id);
        else
            Logger::LogFormat("BattleBase is null ID:{0}", id);
    }
}

// ---- Which battles are unlocked

bool ChapterController::BattleStatus(int battleId) const {
    const auto* battle = BattleBaseManager::instance().Find(battleId);
    if (!battle) {
        Logger::LogErrorFormat("Can not find Battle ID:{0}", battleId);
        return false;
    }
    // Needs both the level and the way: with a limit of 30, a player whose highest level is 29 is
    // refused even if the battle before is passed.
    return Game::Get<CharacterDataController>().HighestLevel() >= battle->levelLimit &&
           BattleStatus(battle->prefixId.ID);
}

bool ChapterController::BattleStatus(const std::vector<int32_t>& before) const {
    for (const int id : before) {
        // One passed battle from the list is enough, and 0 stands for no condition. With {1001,
        // 1002}, having passed 1002 alone unlocks the battle.
        if (id == 0 || mPassed.contains(id)) return true;
        if (BattleBaseManager::instance().Find(id)) continue;
        Logger::LogErrorFormat("Can not find Battle ID:{0}", id);
        // An id that is neither passed nor in the table ends the search as locked, without a look
        // at the ids after it.
        return false;
    }
    // True for an empty list, which sets no condition; false when all ids are known but none is
    // passed.
    return before.empty();
}

const BattleBase* ChapterController::NextOnWayTo(int battleId) const {
    const auto* battle = BattleBaseManager::instance().Find(battleId);
    // Goes back along the first predecessor until a battle's own condition is met. If 1003 needs
    // 1002, 1002 needs 1001 and 1001 alone is passed, the result for 1003 is 1002. Levels play no
    // part. The set ends the walk if the table leads in a circle, and front() has an element
    // because BattleStatus is true for an empty list.
    for (std::set<int> seen; battle && !BattleStatus(battle->prefixId.ID) && seen.insert(battle->id).second;)
        battle = BattleBaseManager::instance().Find(battle->prefixId.ID.front());
    return battle;
}

bool ChapterController::BattleStatus2(const ::BattleBase& battle) const { return mPassed.contains(battle.id); }

bool ChapterController::ChapterStatus(int chapterId, Info mode) const {
    const auto* chapter = ChapterBaseManager::instance().Find(chapterId);
    if (!chapter) {
        Logger::LogErrorFormat("can not find ChapterID:{0}", chapterId);
        return false;
    }
    const auto& battles = Battles(*chapter, mode);
    const auto isPassed = [this](int id) { return mPassed.contains(id); };
    // A chapter opens with its first battle, level included, and stays open once any of its
    // battles is passed. The check for an empty list comes first because front() needs an element.
    return !battles.empty() && (std::ranges::any_of(battles, isPassed) || BattleStatus(battles.front()));
}

void ChapterController::TellWhyLocked(const BattleBase& battle, int levelText) {
    constexpr int kLocked = 780;
    // Meant for a battle already known to be locked: the level is named as the reason if it is too
    // low, otherwise the general text appears.
    const bool hasLevel = Game::Get<CharacterDataController>().HighestLevel() >= battle.levelLimit;
    hasLevel ? TipsWnd::ShowText(kLocked) : TipsWnd::ShowText(levelText, battle.levelLimit);
}

// Returns the chapter's own list, not a copy, so the reference is good only as long as the
// chapter.
const std::vector<int32_t>& ChapterController::Battles(const ChapterBase& chapter, Info mode) {
    switch (mode) {
        case Info::CustomsPass: return chapter.MuMissionID.ID;
        case Info::Nightmare: return chapter.HrMissionID.ID;
        default: return chapter.SoloMissionID.ID;
    }
}

// ---- The way into a battle

void ChapterController::OnCheckPointStart(int battleId) {
    // First step of the start: the callback leads on to CheckPack, so nothing is sent to the
    // server from here directly.
    AskAboutGap(Game::Get<RetinueController>().Formation(), EditFormation, [this, battleId] { CheckPack(battleId); });
}

void ChapterController::CheckPack(int battleId) {
    constexpr int kEmpty = 736, kGoOn = 31103;
    if (!IsPackEmpty()) return PointStart(battleId);
    // With an empty pack the start hangs on the callback; if it isn't called, no request goes out.
    AskToPack(kEmpty, kGoOn, [this, battleId] { PointStart(battleId); });
}

void ChapterController::PointStart(int battleId) {
    // The request for food stands in the same action as the start and comes before it, so a start
    // from here includes both.
    mStart.SendAwaiting<L2C_RspCheckPointStartCommand>([battleId] {
        Game::Get<BagController>().ReqSupplementaryFood();
        Send<C2L_ReqCheckPointStartCommand>(battleId);
    });
}

void ChapterController::OnCheckPointStop() { SendCommand<C2L_ReqCheckPointStopCommand>(); }

void ChapterController::C2L_PveBattleFast(int battleId) {
    mSweep.SendAwaiting<L2C_PveBattleFastCommand>([battleId] {
        SendCommand<C2L_PveBattleFastCommand>(
            [battleId](auto& request) { request.InstanceID = static_cast<uint32_t>(battleId); });
    });
}

void ChapterController::AgainFast() const {
    // Again is empty until a window has set it, and calling an empty std::function would throw.
    if (Again) Again();
}

// ---- Mystery realms

void ChapterController::OnCheckPointInfo() { SendCommand<C2L_ReqCheckPointInfoCommand>(); }
void ChapterController::OnCheckPointMijingRank(int battleId) { Send<C2L_ReqCheckPointMijingRankCommand>(battleId); }
// The stored record changes when the reply arrives, not here; until then GetSecretStatus gives the
// old levels.
void ChapterController::OnResetMijing(int battleId) { Send<C2L_ReqResetMijingCommand>(battleId); }

ChapterController::Mijing ChapterController::GetSecretStatus(int battleId) const {
    // The result is null for a realm without a record; SetBattleState relies on this to spot
    // duplicates.
    return Records::Find(mSecrets, &CheckPointMijing::Checkpoint, battleId);
}

void ChapterController::SetMysteryBase(const ::BattleBase& battle) {
    const Mijing record = GetSecretStatus(battle.id);
    // Keeps the address, so the battle must outlive its use here, as an entry of the tables does.
    MysteryBase = &battle;
    // A realm without a record begins at tier 1. With CurLevel 4, ChallengeTier becomes 4 and Tier
    // 3; without a record they are 1 and 0.
    ChallengeTier = record ? record->CurLevel : 1;
    Tier = ChallengeTier - 1;
}

ChapterController::RankEntry ChapterController::GetMijingRankData(int index) const {
    return Records::At(mRanks, index);
}

ChapterController::RankEntry ChapterController::RankData(int64_t playerId) const {
    return Records::Find(mRanks, &MijingRankData::PlayerId, playerId);
}

}  // namespace VurHotfixRunTime
