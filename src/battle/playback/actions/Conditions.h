#pragma once
#include "battle/playback/tree/BTDatabase.h"

namespace Msg {
enum class EActorType : int32_t;
}

// Conditions that skill files branch on. Each is false if the database lacks the report that it checks.
namespace VurHotfixRunTime::BT {

bool ConditionIsCrit(const BTDatabase& stage);
bool ConditionIsSelfAsTarget(const BTDatabase& stage);
bool ConditionIsCounterAtk(const BTDatabase& stage);
bool ConditionIsTargetAsPlayer(const BTDatabase& stage);
bool ConditionlsAdditionalDamage(const BTDatabase& stage, Msg::EActorType actor, int index);
bool DrtIsHited(const BTDatabase& stage, int index);
bool DrtIsEqualClearObjResult(const BTDatabase& stage, int result);

}  // namespace VurHotfixRunTime::BT
