#pragma once
#include "standard.h"

namespace Msg {
struct L2C_RetinueCharacterChange;
struct L2C_RetinueListUpdate;
struct L2C_RetinueSkillTraining;
struct L2C_RetinueWeaponLvUp;
struct L2C_RetinueWeaponResetAttr;
enum class RListType : int32_t;
}  // namespace Msg

// Events about the followers. When an event arrives, the follower's record has already changed.
namespace VurHotfixRunTime::RetinueEvent {

// Tells how one of a follower's traits has changed.
struct CharacterEffectData {
    int Index;     // RetinueCharacter::Idx
    bool IsLock;   // whether the trait was locked or unlocked
    int EffectID;  // the effect to play at the trait
};

// The server changed a follower, or refused to: then RetCode is not 0.
struct RetinueUpdateEvent {
    bool Is(Msg::RListType kind) const;               // whether this kind of update took place
    bool Is(Msg::RListType kind, int64_t rid) const;  // whether this follower was updated in this way
    std::shared_ptr<const Msg::L2C_RetinueListUpdate> cmd;
    std::vector<CharacterEffectData> CharacterEffectDatas;  // only for RListType::UpdateCharacter
};
struct RetinueLvUpdateEvent {
    int64_t RId;
};

struct AllFollowEvent {};           // fired when the roster is another: of all followers, or as the server sent it
struct ClickRetinueCompoundEvent {  // fired when another follower is to be shown
    int32_t RetinueUnitId;
    bool UnRefresh;
};

// ---- Answers to requests, also refusals: the window that sent the request tells the player
struct RetinueChoiceOptEvent {
    int32_t RetCode;
};
struct RetinueSkillTrainingEvent {
    std::shared_ptr<const Msg::L2C_RetinueSkillTraining> cmd;
};
struct RetinueWeaponLvUpEvent {
    std::shared_ptr<const Msg::L2C_RetinueWeaponLvUp> cmd;
};
struct RetinueWeaponResetAttrEvent {
    std::shared_ptr<const Msg::L2C_RetinueWeaponResetAttr> cmd;
};
struct RetinueCharacterChangeEvent {
    std::shared_ptr<const Msg::L2C_RetinueCharacterChange> cmd;
};
struct RetinueInheritEvent {};
struct RetinueBreachEvent {};

struct RetinueWeaponEvent {};  // fired when the player wants to see the weapon's page

// ---- Followers' errands
struct DispatchTaskEvent {};  // fired when the list of errands has changed
struct DispatchEvent {
    int32_t TaskID;
};
struct DispatchChangeEvent {
    int32_t TaskID;
};
struct DispatchCancelEvent {
    int32_t TaskID;
};

}  // namespace VurHotfixRunTime::RetinueEvent

// Fired when a window shows a line-up and when it changes the line-up. Team is like RetinueController::Formation().
namespace VurHotfixRunTime::FightMainEvents {
struct ShowFllowTeamEvent {
    std::vector<int64_t> Team;
};
struct ChangeFllowTeamEvent {
    std::vector<int64_t> Team;
};
}  // namespace VurHotfixRunTime::FightMainEvents

namespace VurHotfixRunTime::ChapterEvent {
struct FollowTeamChangeEvent {};  // fired when the server has sent the line-up
}  // namespace VurHotfixRunTime::ChapterEvent
