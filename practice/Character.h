#pragma once
#include "practice/Player.h"
#include "protocol/CreateRole.h"

namespace Msg {
struct SkillSlot;
}

// The character itself, and what its level and its equipment make of it.
namespace practice {

// A newly made one, with what it can do at this level.
void BeginCharacter(Player& player, int role, const std::string& name, int level = 1);
// What its level and its lives have opened; new fight skills take the free places of the bar.
void LearnSkills(Msg::CharacterData& character);
// The skill takes this place, and leaves its old one; who stood there goes. Fights show them in their order.
void Place(std::vector<std::shared_ptr<Msg::SkillSlot>>& bar, int skill, int slot);
// Another life of his begins, of this class and at this level; what he owns stays.
void BeginLife(Player& player, int role, int level);
// In any of his lives: it opens dungeons.
int HighestLevel(Player& player);
// As the list of an account's characters shows it.
std::shared_ptr<Msg::CreatedRoleInfo> RoleInfo(Player& player);

// The player hears which parts of the character have changed.
using Flag = Msg::EMdfCharDataFlag;
constexpr Flag operator|(Flag one, Flag other) { return Flag(static_cast<int>(one) | static_cast<int>(other)); }
void Changed(Player& player, Flag parts);

// Below the fullest it comes back by itself, a point every half an hour; what came meanwhile is counted here.
void AddStamina(Player& player, int64_t count);
// With the levels, skills and attributes that come of it.
void AddExperience(Player& player, int64_t amount);
// After other equipment was put on.
void RefreshAttributes(Player& player);

// The attributes of a row of any table that lists them by level.
template <class Row>
std::shared_ptr<Msg::UnitAttr> Attributes(const Row& row);
int FightValue(const Msg::UnitAttr& attributes);
// So little pressure that a breakdown is over.
bool IsCalm(const Msg::UnitAttr& attributes);

}  // namespace practice
