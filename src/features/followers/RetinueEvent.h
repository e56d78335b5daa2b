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

// What happens to the followers. When an event arrives, the record has changed already: read it there.
namespace VurHotfixRunTime::RetinueEvent {

// What became of one of a follower's traits.
struct CharacterEffectData {
    int Index;     // RetinueCharacter::Idx
    bool IsLock;   // it was locked or unlocked
    int EffectID;  // to be played there
};

// The server changed a follower, or refused to: then RetCode is not 0.
struct RetinueUpdateEvent {
    bool Is(Msg::RListType kind) const;               // and was not refused
    bool Is(Msg::RListType kind, int64_t rid) const;  // the same, of this follower
    std::shared_ptr<const Msg::L2C_RetinueListUpdate> cmd;
    std::vector<CharacterEffectData> CharacterEffectDatas;  // of UpdateCharacter
};
struct RetinueLvUpdateEvent {
    int64_t RId;
};

struct AllFollowEvent {};           // the roster shows all, or again only those the player has
struct ClickRetinueCompoundEvent {  // another one is shown
    int32_t RetinueUnitId;
    bool UnRefresh;
};

// Answers, refused ones too: whoever asked tells the player.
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

struct RetinueWeaponEvent {};  // the player wants to see the weapon's page

// ---- Errands
struct DispatchTaskEvent {};  // the list is new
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

namespace VurHotfixRunTime::ChapterEvent {
struct FollowTeamChangeEvent {};  // another line-up
}  // namespace VurHotfixRunTime::ChapterEvent
