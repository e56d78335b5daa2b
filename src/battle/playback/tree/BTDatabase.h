#pragma once
#include "standard.h"

namespace Msg {
struct BuffReport;
struct L2C_NoticeClearupMapObjResult;
struct SkillOperReport;
}  // namespace Msg

namespace VurHotfixRunTime {

class CloseupMgr;
class EffectPlayer;
class MazeMapBuilder;
class Unit;
class UnitGroup;

// Says what a tree plays.
enum class EBTReportType { Skill, ClearupObj, BuffOnly };

namespace BT {

// Holds what the nodes of one playback work on; any member may be null. The nodes of a skill within a skill get a
// changed copy (BTScope).
struct BTDatabase {
    EBTReportType Kind = EBTReportType::Skill;
    UnitGroup *Attacker = nullptr, *Defencer = nullptr;  // the two sides of a fight
    UnitGroup* Party = nullptr;                          // the party on a map
    CloseupMgr* Closeups = nullptr;
    EffectPlayer* Effects = nullptr;  // plays effects on the map
    MazeMapBuilder* MapBuilder = nullptr;

    std::shared_ptr<const Msg::SkillOperReport> Skill;  // the skill being played; its report may hold more skills
    std::shared_ptr<bool> IsStruck;  // true once the skill is seen to hit: numbers and deaths wait for this
    std::shared_ptr<const Msg::BuffReport> Buff;
    std::shared_ptr<const Msg::L2C_NoticeClearupMapObjResult> Clearup;

    Unit* FindUnit(int64_t uuid) const;      // finds a unit on whichever side it stands
    UnitGroup* GroupOf(int64_t uuid) const;  // null when no group has the unit
};

}  // namespace BT

}  // namespace VurHotfixRunTime
