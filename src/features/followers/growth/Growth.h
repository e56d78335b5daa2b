#pragma once
#include "ui/lists/AttributeRows.h"

struct RetinueCharacterBase;
struct RetinueStarBase;

namespace Msg {
struct RetinueCharacter;
struct SkillData;
}  // namespace Msg

// What the pages of a follower's growth read out of his record and the tables.
namespace VurHotfixRunTime {

class RetinueInfo;

// The experience that completes his level; 0 when he cannot rise now.
int NeededExp(const RetinueInfo& follower);

// His skills in the order of the tables; one may have turned into another since.
std::vector<std::shared_ptr<const Msg::SkillData>> SkillsOf(const RetinueInfo& follower);

// ---- Stars, each of which takes several steps
// What a step gives, beside what another one does; either may be missing.
std::vector<AttributeRow> StarAttributes(const ::RetinueStarBase* now, const ::RetinueStarBase* next);
const ::RetinueStarBase* StepBefore(const RetinueInfo& follower);  // none before the first

// ---- Traits
using Trait = std::shared_ptr<const Msg::RetinueCharacter>;

struct TraitSlot {
    int place = 0;
    std::string opens = {};  // when, while it is closed
    Trait trait = {};        // none: closed; without a Cid it waits to be awakened
};
std::vector<TraitSlot> TraitSlots(const RetinueInfo& follower);
// The price of awakening one, else of changing all that are not locked.
struct TraitPrice {
    int itemId = 0, count = 0;
};
TraitPrice PriceOfTraits(const RetinueInfo& follower, bool isAwakening);

// What a trait does: "攻击", "+8%".
struct TraitLine {
    std::string name, value;
};
std::vector<TraitLine> TraitLines(const ::RetinueCharacterBase& row);

}  // namespace VurHotfixRunTime
