#pragma once
#include "battle/playback/tree/BTNode.h"

namespace Msg {
struct ActionCameraCloseupData;
struct ActionPlayAnimationData;
struct ActionPlayEffectData;
struct ActionPlayEffectExData;
struct ActionPlaySoundData;
struct ActionReport;
struct ActionResetCameraData;
struct ActionResetUnitData;
struct ActionSceneObjCloseupData;
struct ActionUnitCloseupData;
struct ActionUnitCloseupOffsetData;
struct ActionUnitMovementData;
struct AttriData;
struct BattleUnitData;
struct BuffReport;
struct FighterIndexs;
struct TargetReport;
enum class EActorType : int32_t;
}  // namespace Msg

// Actions: each function shows or sounds one part of a report; those that return void are over at once. They look units
// up in the database; a missing one is logged and skipped. Actions only show: the fight's state is changed by
// FightState, from the same report.
//
//   round->AddChild(Do<ActionUnitDead>(uuid, EDeadType::Skill));
namespace VurHotfixRunTime::BT {

template <class T>
using Record = std::shared_ptr<const T>;

// ---- Beginning and end of a report
void ActionSkillReportEnd(BTDatabase& stage);
Course ActionMarker(BTDatabase& stage, Record<Msg::ActionReport> report);  // marks who acts, on whom, with what
Course ActionAlignUnitGroup(BTDatabase& stage);
void OprateHUD(BTDatabase& stage, bool isOpen);  // true: hides all but the popups over the units
void BTTimerScale(BTDatabase& stage, int speed);
void PlayAt(int speed);  // plays at one of the player's speeds, 1 to 3; 0: at normal speed

// ---- Actions of units
enum class EDeadType { Skill, Buff };
using Places = std::vector<std::shared_ptr<Msg::FighterIndexs>>;
using UnitData = std::shared_ptr<Msg::BattleUnitData>;
void ActionPlayAnimation(BTDatabase& stage, Record<Msg::ActionPlayAnimationData> data);
Course ActionUnitMovement(BTDatabase& stage, Record<Msg::ActionUnitMovementData> data);
Course ActionResetUnit(BTDatabase& stage, Record<Msg::ActionResetUnitData> data);
Course ActionUnitDead(BTDatabase& stage, int64_t uuid, EDeadType type);
Course ActionUnitBorn(BTDatabase& stage, UnitData unit);
Course ActionUnitTrans(BTDatabase& stage, int64_t owner, UnitData unit, Places places);
Course ActionUseItem(BTDatabase& stage, int64_t user, int64_t target, int itemId);
Course ActioncallPartner(BTDatabase& stage, int64_t caller, Record<Msg::TargetReport> report);
constexpr const char* kDeathEffect = "E_gb_death_CPvur_vdk_001";
std::string PartnerEffect();  // name of the effect shown where a summoned partner appears

// ---- Effects, sounds, numbers
void ActionPlayEffect(BTDatabase& stage, Record<Msg::ActionPlayEffectData> data);
void ActionPlayEffectEx(BTDatabase& stage, Record<Msg::ActionPlayEffectExData> data);
constexpr int kBloodEffect = 35, kInjuryEffect = 36;  // rows of UIEffectBase
void ActionPlayEffectForSkill(BTDatabase& stage, int effect, int64_t uuid);
void ActionPlaySound(BTDatabase& stage, Record<Msg::ActionPlaySoundData> data);
// Shows how an attribute changes, or that a hit was dodged or caught by a pet. effect: SkillEffects of a TargetReport.
Course ActionAlterAndPopupAttr(BTDatabase& stage, int64_t uuid, Record<Msg::AttriData> change, int effect,
                               float seconds);

// ---- Close views of units, map objects and the camera
void ActionUnitCloseup(BTDatabase& stage, Record<Msg::ActionUnitCloseupData> data);
void ActionUnitCloseupOffset(BTDatabase& stage, Record<Msg::ActionUnitCloseupOffsetData> data);
void ActionSceneObjCloseup(BTDatabase& stage, Record<Msg::ActionSceneObjCloseupData> data);
Course ActionCameraCloseup(BTDatabase& stage, Record<Msg::ActionCameraCloseupData> data);
Course ActionResetCamera(BTDatabase& stage, Record<Msg::ActionResetCameraData> data);
Course ActionCameraView(BTDatabase& stage, int64_t owner);  // turns the camera to the owner's side; 0: straight ahead

// ---- Buffs that appear, work or end
Course ActionBuffNormal(BTDatabase& stage, Record<Msg::BuffReport> report);
// Shows a buff only while the action plays, then removes it, as no report of the server removes it.
Course ActionBuffNormalEx(BTDatabase& stage, Record<Msg::BuffReport> report);
// Applies a buff and plays its short scene, if it has one, without effects and numbers.
Course ActionBuffAttachExBT(BTDatabase& stage, Record<Msg::BuffReport> report);
Course ActionBuffTips(BTDatabase& stage, int buffType, int64_t uuid);

// ---- The moment when a skill hits, and counterattacks
void Strike(const BTDatabase& stage);
Course AwaitStrike(BTDatabase& stage);
Course ActionConnectExSkill(BTDatabase& stage);

// ---- The units that an action is about
// Returns who clears the object, has the buff or uses the skill; 0 if the action is about the skill's targets.
int64_t OneActor(const BTDatabase& stage, Msg::EActorType actor);
// Returns the unit; logs an error if it is missing.
Unit* FindOrTell(const BTDatabase& stage, int64_t uuid, const char* action);
// Returns the side where a unit stands, or stood when it fell.
UnitGroup* SideOf(const BTDatabase& stage, int64_t uuid);

}  // namespace VurHotfixRunTime::BT
