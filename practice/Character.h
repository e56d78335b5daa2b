#pragma once
#include "practice/Player.h"
#include "protocol/CreateRole.h"

namespace Msg {
struct SkillSlot;
}

// The character itself, and the skills and attributes that its level and its equipment give.
namespace practice {

// Fills in a newly made character, with its skills at this level.
void BeginCharacter(Player& player, int role, const std::string& name, int level = 1);
// Adds the skills that the character's level and lives have unlocked; they take free places on the skill bars.
void LearnSkills(Msg::CharacterData& character);
// Moves a skill to this place of the bar; a skill that stood there leaves the bar. Fights show skills in this order.
void PlaceSkill(std::vector<std::shared_ptr<Msg::SkillSlot>>& bar, int skill, int slot);
// Begins another life of the player, of this class and at this level; what he owns stays.
void BeginLife(Player& player, int role, int level);
// Returns the highest level of all the player's lives: it decides which dungeons are unlocked.
int HighestLevel(Player& player);
// Returns the character as the list of an account's characters shows it.
std::shared_ptr<Msg::CreatedRoleInfo> RoleInfo(Player& player);

// Flags for the parts of a character: TellChanged() tells the player which parts have changed.
using Flag = Msg::EMdfCharDataFlag;
constexpr Flag operator|(Flag one, Flag other) { return Flag(static_cast<int>(one) | static_cast<int>(other)); }
void TellChanged(Player& player, Flag parts);

// Adds stamina, and the points that came back by themselves: one every half an hour, as long as stamina isn't full.
void AddStamina(Player& player, int64_t count);
// Adds experience, and raises level, skills and attributes if it is enough.
void AddExperience(Player& player, int64_t amount);
// Computes the attributes anew, after a change of equipment.
void RefreshAttributes(Player& player);

// Reads the attributes from a row of any table that lists them by level.
template <class Row>
std::shared_ptr<Msg::UnitAttr> Attributes(const Row& row);
int FightValue(const Msg::UnitAttr& attributes);
// Says whether pressure is so low that a breakdown is over.
bool IsCalm(const Msg::UnitAttr& attributes);

}  // namespace practice
