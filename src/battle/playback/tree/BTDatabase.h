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

// What a tree plays.
enum class EBTReportType { Skill, ClearupObj, BuffOnly };

namespace BT {

// What the nodes of one playback reach. Everything may be missing. Who reports something of its own within a playback
// gives the nodes below a changed copy (BTScope).
struct BTDatabase {
    EBTReportType Kind = EBTReportType::Skill;
    UnitGroup *Attacker = nullptr, *Defencer = nullptr;  // of a fight
    UnitGroup* Party = nullptr;                          // on a map
    CloseupMgr* Closeups = nullptr;
    EffectPlayer* Effects = nullptr;  // of the map
    MazeMapBuilder* MapBuilder = nullptr;

    std::shared_ptr<const Msg::SkillOperReport> Skill;  // under way; within it may be others
    std::shared_ptr<bool> IsStruck;  // its targets were seen to be struck: now numbers rise, and the dead fall
    std::shared_ptr<const Msg::BuffReport> Buff;
    std::shared_ptr<const Msg::L2C_NoticeClearupMapObjResult> Clearup;

    Unit* FindUnit(int64_t uuid) const;      // wherever it stands
    UnitGroup* GroupOf(int64_t uuid) const;  // none when it stands nowhere
};

}  // namespace BT

}  // namespace VurHotfixRunTime
