#pragma once
#include "framework/Provided.h"
#include "tables/Codes.h"

struct SkinBase;
struct TaskBase;

namespace VurHotfixRunTime {

// What the shared windows and cells ask of the features above them. Each feature answers in its own .cpp (Provided.h):
//
//   static const Provides sLevel(Features::PlayerLevel, [] { return Game::Get<CharacterDataController>().Level(); });
namespace Features {

inline Provided<int()> PlayerLevel = OrPending("CharacterDataController::Level");
inline Provided<int()> PlayerClass = OrPending("CharacterDataController::UnitID");  // its unit
inline Provided<const ::SkinBase*()> PlayerSkin = OrPending("CharacterDataController::SkinBase");
inline Provided<bool()> IsTransfer = OrPending("CharacterDataController::IsTransfer");
inline Provided<int()> EquipLimitLv = OrPending("TransferController::mEquipLimitLv");
inline Provided<void(int taskId)> ReqTransferFight = OrPending("TransferController::ReqTransferFight");

// How many of an item the player owns, wherever it is kept.
inline Provided<int64_t(int itemId)> GetArticleNum = OrPending("BagController::GetArticleNum");

struct FollowerLook {
    const ::SkinBase* skin = nullptr;  // none: there is no such follower
    int level = 0;
    int rare = 0;
};
inline Provided<FollowerLook(int64_t rid)> GetRetinueInfo = OrPending("RetinueController::GetRetinueInfo");

// The finished task that waits to be handed in, if any; asking clears the waiting.
inline Provided<const ::TaskBase*()> GetTaskBase = OrPending("TaskController::GetTaskBase");
inline Provided<void(const ::TaskBase*)> TaskSubmit = OrPending("TaskController::TaskSubmit");

// Whether a part of a feature is still closed to the player; until that is known, all is open.
inline Provided<bool(ClientBuildingType type, int index)> IsLocked = OrPending("FunctionController::GetFunctionOpen");

// "Not again today": 1 the shop's tips, 2 the farm's, 3 the followers', any other an own kind.
inline Provided<void(int kind)> SilenceTip = OrPending("SettingController::ReqSetting");

inline Provided<void()> EnterOwnFarm = OrPending("ManorController::ReqEnterFarm");
inline Provided<bool()> IsJoinGuild = OrPending("GuildController::IsJoinGuild");
// Starts the guided dungeon when it is still due, and tells whether it did.
inline Provided<bool()> StartGuidePve = OrPending("GuideController::ReqStartGuidePve");
inline Provided<void(int childWnd)> ShowCompetition = OrPending("PVPUIController::ReqPvpUIInfo");
inline Provided<void(int event)> TriggerEvent = OrPending("ElementHelper::TriggerEvent");

}  // namespace Features

namespace TaskEvent {
// The player handed a task in: told by the windows that show its reward.
struct TaskDoneEvent {
    int TaskID;
};
}  // namespace TaskEvent

}  // namespace VurHotfixRunTime
