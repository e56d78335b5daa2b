#pragma once
#include "battle/playback/tree/BTDatabase.h"

namespace Msg {
enum class EActorType : int32_t;
}

// Conditions that skill files branch on. All are false without the report that they ask about.
namespace VurHotfixRunTime::BT {

bool ConditionIsCrit(const BTDatabase& stage);
bool ConditionIsSelfAsTarget(const BTDatabase& stage);
bool ConditionIsCounterAtk(const BTDatabase& stage);
bool ConditionIsTargetAsPlayer(const BTDatabase& stage);
bool ConditionlsAdditionalDamage(const BTDatabase& stage, Msg::EActorType actor, int index);
bool DrtIsHited(const BTDatabase& stage, int index);
bool DrtIsEqualClearObjResult(const BTDatabase& stage, int result);

}  // namespace VurHotfixRunTime::BT
