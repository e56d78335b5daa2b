#pragma once
#include <deque>
#include <set>

#include "practice/fight/Gear.h"

namespace Msg {
struct BattleUnitData;
struct BuffReport;
struct ChooseOperDef;
struct RoundReport;
struct SkillData;
struct SkillOperReport;
struct TargetReport;
}  // namespace Msg

namespace practice {

// A turn fight by the tables: agile units act first, skills hit or miss, armour lessens damage, and states strengthen,
// wound or stun units (practice/fight/States.h).
class Fight {
public:
    using Unit = std::shared_ptr<Msg::BattleUnitData>;
    using Side = std::vector<Unit>;
    using StateReports = std::vector<std::shared_ptr<Msg::BuffReport>>;
    enum class State { Open, Won, Lost };

    Fight(Side attackers, Side defenders);
    int64_t bossLeaves = 0;                  // when a boss's hours end; 0: there is no boss
    std::unordered_map<int64_t, Gear> gear;  // effects of the units' equipment, by the units' numbers

    // Sets a unit's next action; returns false if it cannot do this. A unit without a choice fights by itself.
    bool Choose(const Msg::ChooseOperDef& choice);
    // Makes a unit use an item, a row of ItemBase, on a target in its turn; returns false if the item has no effect.
    bool ChooseItem(int64_t unit, int item, int64_t target);
    bool HasChosen(int64_t unit) const { return mChoices.contains(unit); }
    std::shared_ptr<Msg::RoundReport> PlayRound();
    State GetState() const;
    bool HasBegun() const { return mRound > 0; }
    bool IsAtBoss() const { return bossLeaves > 0; }

    // Makes the next round one of this kind, so that it can be looked at (practice/fight/Kinds.h); "all": plays a round
    // of each kind. Returns false if there is no such kind.
    bool OrderRound(const std::string& kind);

    const Side& Attackers() const { return mAttackers; }
    const Side& Defenders() const { return mDefenders; }
    // Returns the health that a boss has lost so far.
    int Damage() const;
    // Adds a summoned unit to the side of the unit that has summoned it.
    void Join(const Unit& caller, const Unit& unit) { (IsOurs(caller) ? mAttackers : mDefenders).push_back(unit); }

private:
    struct Choice {
        int skill = 0;
        std::vector<int64_t> targets;
        int item = 0;
    };
    bool IsOurs(const Unit& unit) const;
    Unit Standing(int64_t id) const;  // null: the unit has fallen, or there is none
    Side Reachable(const Unit& unit, int skill) const;
    bool CanUse(const Unit& unit, const Msg::SkillData& skill) const;
    int Worth(const Unit& unit, const Unit& target, int skill) const;
    Choice ChooseFor(const Unit& unit) const;
    void Spread(const Unit& unit, Msg::RoundReport& round) const;
    // Returns who has laid this kind of state on the unit; null: nobody, or he has fallen.
    Unit StateGiver(const Unit& unit, int kind) const;
    Side Meet(const Unit& unit, Side aims) const;
    void Feed(const Unit& unit, StateReports& reports) const;
    void TellGuard(const Unit& unit, const StateReports& reports) const;
    void ScareFriendsOf(const Unit& fallen, StateReports& reports) const;
    void Act(const Unit& unit, Msg::RoundReport& report);
    // Strikes an enemy or helps a friend; returns the target's report.
    std::shared_ptr<Msg::TargetReport> Hit(const Unit& unit, const Unit& target, int skill);
    // Returns how strong this effect of the unit's equipment is, in hundredths of a percent.
    int Special(const Unit& unit, Gear::Special special) const;
    // Lays a state on the target, and adds it to the hit's report.
    void Lay(const Unit& unit, const Unit& target, int buff, Msg::TargetReport& hit);
    void ActAll(Msg::RoundReport& report);
    void LowerCooldowns(Msg::RoundReport& report) const;

    Side mAttackers, mDefenders;
    std::unordered_map<int64_t, Choice> mChoices;
    std::map<std::pair<int64_t, int>, int64_t> mStateGivers;  // by unit and kind of state: who has laid it
    std::set<int64_t> mSaved;                                 // units that their suits have saved from a deadly blow
    std::set<int64_t> mYoung;                                 // states that this round doesn't shorten, as they are new
    std::set<int64_t> mDone;                                  // units that have had their turn
    std::deque<std::string> mOrderedKinds;
    int mRound = 0, mOrderedRounds = 0;  // rounds played, and those of them that OrderRound() ordered
    uint32_t mBossHealth = 0;            // the first defender's health at the fight's beginning
};

// Effects that a skill's text promises: SkillBase::descriptionType.
enum class Promise { Damage = 2, Healing = 4 };
bool Promises(int skill, Promise promise);

// Makes the unit of a monster, for a fight.
Fight::Unit Monster(int kind, int level, int64_t id);

}  // namespace practice
