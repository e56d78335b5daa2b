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

// What can be seen and heard of a report, one function each: who, what, how long. Those that answer void are over at
// once. They find their units in the database; what isn't there is logged and left out. They only show: the fight's
// state follows from the report (FightState).
//
//   round->AddChild(Do<ActionUnitDead>(uuid, EDeadType::Skill));
namespace VurHotfixRunTime::BT {

template <class T>
using Record = std::shared_ptr<const T>;

// ---- Frame of a report
void ActionSkillReportEnd(BTDatabase& stage);
Course ActionMarker(BTDatabase& stage, Record<Msg::ActionReport> report);  // who acts, on whom, with what
Course ActionAlignUnitGroup(BTDatabase& stage);
void OprateHUD(BTDatabase& stage, bool isOpen);  // open: only popups are left over the units
void BTTimerScale(BTDatabase& stage, int speed);
void PlayAt(int speed);  // the player's step, 1 to 3; 0: as everything else

// ---- Units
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
std::string PartnerEffect();  // where somebody is called in

// ---- Effects, sounds, numbers
void ActionPlayEffect(BTDatabase& stage, Record<Msg::ActionPlayEffectData> data);
void ActionPlayEffectEx(BTDatabase& stage, Record<Msg::ActionPlayEffectExData> data);
constexpr int kBloodEffect = 35, kInjuryEffect = 36;  // rows of UIEffectBase
void ActionPlayEffectForSkill(BTDatabase& stage, int effect, int64_t uuid);
void ActionPlaySound(BTDatabase& stage, Record<Msg::ActionPlaySoundData> data);
// Without a change only how the hit landed: dodged, caught by a pet. Effect: a TargetReport's SkillEffects.
Course ActionAlterAndPopupAttr(BTDatabase& stage, int64_t uuid, Record<Msg::AttriData> change, int effect,
                               float seconds);

// ---- The close view
void ActionUnitCloseup(BTDatabase& stage, Record<Msg::ActionUnitCloseupData> data);
void ActionUnitCloseupOffset(BTDatabase& stage, Record<Msg::ActionUnitCloseupOffsetData> data);
void ActionSceneObjCloseup(BTDatabase& stage, Record<Msg::ActionSceneObjCloseupData> data);
Course ActionCameraCloseup(BTDatabase& stage, Record<Msg::ActionCameraCloseupData> data);
Course ActionResetCamera(BTDatabase& stage, Record<Msg::ActionResetCameraData> data);
Course ActionCameraView(BTDatabase& stage, int64_t owner);  // turned towards the side that acts; 0: straight

// ---- Buffs
Course ActionBuffNormal(BTDatabase& stage, Record<Msg::BuffReport> report);
// A mark that the reports don't know: it is gone when the action is over.
Course ActionBuffNormalEx(BTDatabase& stage, Record<Msg::BuffReport> report);
// The state and the scene that comes with it, without effects and numbers.
Course ActionBuffAttachExBT(BTDatabase& stage, Record<Msg::BuffReport> report);
Course ActionBuffTips(BTDatabase& stage, int buffType, int64_t uuid);

// ---- Within a skill: the moment when it strikes; those who strike back
void Strike(const BTDatabase& stage);
Course AwaitStrike(BTDatabase& stage);
Course ActionConnectExSkill(BTDatabase& stage);

// ---- Whom it is about
// The one that a buff or a notice of the map is about, or who acts; 0 where the targets of a skill are meant.
int64_t OneActor(const BTDatabase& stage, Msg::EActorType actor);
// Logs who is missing.
Unit* FindOrTell(const BTDatabase& stage, int64_t uuid, const char* action);
// The side where it stands, or where it stood when it fell.
UnitGroup* SideOf(const BTDatabase& stage, int64_t uuid);

}  // namespace VurHotfixRunTime::BT
