#pragma once
#include "standard.h"

namespace Msg {
struct AttriData;
struct BattleUnitData;
struct ChooseOperDef;
struct RoundReport;
struct SkillOperReport;
struct TargetReport;
}  // namespace Msg

namespace practice {

// A turn fight by simple rules: the nimble act first, skills hit or miss, armour takes its share. Buffs stay out of it.
class Fight {
public:
    using Unit = std::shared_ptr<Msg::BattleUnitData>;
    using Side = std::vector<Unit>;
    enum class State { Open, Won, Lost };

    Fight(Side attackers, Side defenders) : mAttackers(std::move(attackers)), mDefenders(std::move(defenders)) {}

    // What a unit of the attackers does next; false when it cannot. Who chooses nothing fights by itself.
    bool Choose(const Msg::ChooseOperDef& choice);
    size_t Choices() const { return mChoices.size(); }
    std::shared_ptr<Msg::RoundReport> PlayRound();
    State GetState() const;

    const Side& Defenders() const { return mDefenders; }

private:
    struct Choice {
        int skill = 0;
        std::vector<int64_t> targets;
    };
    bool IsOurs(const Unit& unit) const;
    Side Reachable(const Unit& unit, int skill) const;
    Choice ChooseFor(const Unit& unit) const;
    std::shared_ptr<Msg::SkillOperReport> Act(const Unit& unit);
    std::shared_ptr<Msg::TargetReport> Hit(const Unit& unit, const Unit& target, int skill) const;

    Side mAttackers, mDefenders;
    std::unordered_map<int64_t, Choice> mChoices;
    int mRound = 0;
};

// The unit of a monster, for a fight.
Fight::Unit Monster(int kind, int level, int64_t id);

}  // namespace practice
