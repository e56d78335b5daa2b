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

// Keeps who fights and how they are, as the server has it. A round's report changes all of it in one step, whether or
// not anybody watched the round:
//
//   FightState fight(*notice.FightInfo);
//   fight.Settle(*report);
//   const auto unit = fight.Find(uuid);  // none: dead, or never there
//
// A change replaces a unit's record: code that holds the earlier one reads on safely.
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
    // Returns the side where the unit fights, or fell; no value for an unknown unit.
    std::optional<EFightSide> SideOf(int64_t uuid) const;

    void Settle(const Msg::RoundReport& report);
    // Updates a unit's skills after a round: how long they rest, how often they may be used.
    void UpdateSkills(const Msg::CDInfo& info);
    void SetLeader(int64_t uuid);

private:
    class Settlement;
    struct Place {
        EFightSide side;
        int index;
    };
    Units& On(EFightSide side) { return mSides[static_cast<size_t>(side)]; }
    void Join(const Unit& unit, Place place);
    void Leave(int64_t uuid);
    // Gives the unit a new record, to be changed; null when the unit isn't there.
    Msg::BattleUnitData* Change(int64_t uuid);

    std::array<Units, 2> mSides;
    std::unordered_map<int64_t, Place> mPlaces;  // places of all units, also of the fallen, who may rise again
};

}  // namespace VurHotfixRunTime
