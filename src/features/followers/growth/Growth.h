#pragma once
#include "ui/lists/AttributeRows.h"

struct RetinueCharacterBase;
struct RetinueStarBase;

namespace Msg {
struct RetinueCharacter;
struct SkillData;
}  // namespace Msg

// Functions by which the pages of a follower's growth read his record and the tables.
namespace VurHotfixRunTime {

class RetinueInfo;

// Returns the experience that completes the follower's level; 0 if he cannot rise now.
int NeededExp(const RetinueInfo& follower);

// Returns the follower's skills in the order of the tables. If a skill has turned into another, returns the new one.
std::vector<std::shared_ptr<const Msg::SkillData>> SkillsOf(const RetinueInfo& follower);

// ---- Stars, each of which takes several steps
// Returns the attributes of two steps side by side; either step may be null.
std::vector<AttributeRow> StarAttributes(const ::RetinueStarBase* now, const ::RetinueStarBase* next);
const ::RetinueStarBase* StepBefore(const RetinueInfo& follower);  // null at the first step

// ---- Traits
using Trait = std::shared_ptr<const Msg::RetinueCharacter>;

struct TraitSlot {
    int place = 0;
    std::string opens = {};  // tells when a closed slot opens
    Trait trait = {};        // null: the slot is closed; Cid 0: still to be awakened
};
std::vector<TraitSlot> TraitSlots(const RetinueInfo& follower);
// The price of awakening one trait, or of changing all traits that are not locked.
struct TraitPrice {
    int itemId = 0, count = 0;
};
TraitPrice PriceOfTraits(const RetinueInfo& follower, bool isAwakening);

// One effect of a trait, such as "攻击", "+8%".
struct TraitLine {
    std::string name, value;
};
std::vector<TraitLine> TraitLines(const ::RetinueCharacterBase& row);

}  // namespace VurHotfixRunTime
