#pragma once
#include "practice/Session.h"
#include "protocol/CreateRole.h"

// The character itself, and what its level and its equipment make of it.
namespace practice {

std::shared_ptr<Msg::CharacterData> NewCharacter(int64_t id, const Msg::C2L_CreateRole& request);

// Changes the character and tells the client which parts of it changed.
using Flag = Msg::EMdfCharDataFlag;
constexpr Flag operator|(Flag one, Flag other) { return Flag(static_cast<int>(one) | static_cast<int>(other)); }
void Change(Session& session, const std::function<Flag(Msg::CharacterData&)>& change);
// With the levels, skills and attributes that come of it.
void AddExperience(Session& session, int64_t amount);
// After other equipment was put on.
void RefreshAttributes(Session& session);

// The attributes of a row of any table that lists them by level.
template <class Row>
std::shared_ptr<Msg::UnitAttr> Attributes(const Row& row);
int FightValue(const Msg::UnitAttr& attributes);

}  // namespace practice
