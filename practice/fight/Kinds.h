#pragma once
#include "practice/fight/Fight.h"
#include "protocol/Fight.h"

namespace practice {

// A skill in a round's report: whom it strikes, and what it leaves on whoever used it.
class SkillReport {
public:
    SkillReport(Msg::RoundReport& round, const Msg::BattleUnitData& owner, int skill);
    std::shared_ptr<Msg::TargetReport> Add(std::shared_ptr<Msg::TargetReport> target);
    void AddOwnState(std::shared_ptr<Msg::BuffReport> state);
    Msg::ActionReport& Action() { return *mAction; }

private:
    std::shared_ptr<Msg::ActionReport> mAction;
};

// Reports that a unit uses an item, on itself or a friend.
void GiveItem(Msg::RoundReport& round, const Msg::BattleUnitData& owner, Msg::BattleUnitData& target, int item);

// Adds to a blow's report what it has set off: a counter-attack, another blow, health that it drains.
void Nest(Msg::TargetReport& cause, const Msg::BattleUnitData& owner, std::shared_ptr<Msg::TargetReport> result);

// Rounds in which one kind of event happens, whatever the tables say, so that it can be looked at: "server
// fight:counter" in a journey, "fight counter" on the game masters' console.
using Kind = std::function<void(Fight& fight, Msg::RoundReport& round)>;
const std::map<std::string, Kind>& Kinds();

}  // namespace practice
