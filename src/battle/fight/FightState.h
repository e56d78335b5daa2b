#pragma once
#include "standard.h"

namespace Msg {
struct BattleUnitData;
struct CDInfo;
struct FightInfoDef;
struct FighterIndexs;
struct RoundReport;
}  // namespace Msg

namespace VurHotfixRunTime {

enum class EFightSide { Attacker, Defender };

// Keeps the units of a fight as the server has them, with health, buffs and places. ApplyReport applies the whole
// report of a round at once, whether or not the round was shown:
//
//   FightState fight(*notice.FightInfo);
//   fight.ApplyReport(*report);
//   const auto unit = fight.Find(uuid);  // null: the unit fell, or never took part
//
// A change puts a new record in place of a unit's old one: code that still holds the old one can read it safely.
class FightState {
public:
    using Unit = std::shared_ptr<Msg::BattleUnitData>;
    using Units = std::vector<Unit>;

    FightState() = default;
    FightState(const Units& attackers, const Units& defenders);
    explicit FightState(const Msg::FightInfoDef& info);

    // Return the living units, ordered by their places.
    const Units& Attackers() const { return On(EFightSide::Attacker); }
    const Units& Defenders() const { return On(EFightSide::Defender); }
    const Units& On(EFightSide side) const { return mSides[static_cast<size_t>(side)]; }
    Unit Find(int64_t uuid) const;
    // Returns the side of a unit, also of a fallen one; no value for an unknown unit.
    std::optional<EFightSide> SideOf(int64_t uuid) const;

    void ApplyReport(const Msg::RoundReport& report);
    // Updates a unit's skills after a round: how long they rest, how often they may be used.
    void UpdateSkills(const Msg::CDInfo& info);
    void SetLeader(int64_t uuid);

private:
    class ReportApplier;
    struct Place {
        EFightSide side;
        int index;
    };
    Units& On(EFightSide side) { return mSides[static_cast<size_t>(side)]; }
    void Join(const Unit& unit, Place place);
    void Leave(int64_t uuid);
    // Replaces a unit's record by a copy and returns the copy for changes; null if the unit isn't in the fight.
    Msg::BattleUnitData* Change(int64_t uuid);

    std::array<Units, 2> mSides;
    std::unordered_map<int64_t, Place> mPlaces;  // places of all units, also of the fallen, who may rise again
};

}  // namespace VurHotfixRunTime
