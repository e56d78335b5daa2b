#pragma once
#include "standard.h"

namespace Msg {
enum class SetModeType : int32_t;
struct CDInfo;
struct FightInfoDef;
struct L2C_ChoseOperationNotify;
struct L2C_NoticeEndFight;
struct RoundReport;
struct SkillData;
}  // namespace Msg

// Events that pass on what the server says about fights, and tell who is to act. A handler that takes time to show one
// of the first three holds its command (BattleQueue).
namespace VurHotfixRunTime::FightingCtrlEvents {

struct NoticeStartFightEvent {
    std::shared_ptr<Msg::FightInfoDef> Command;
};
struct NoticeRoundReportEvent {
    std::shared_ptr<Msg::RoundReport> Data;
};
struct NoticeEndFightEvent {
    std::shared_ptr<Msg::L2C_NoticeEndFight> Command;
};
// The players of these units have chosen what they do.
struct NoticeOperedEvent {
    std::shared_ptr<Msg::L2C_ChoseOperationNotify> Data;
};
// A unit's skills changed: how long they rest, how often they may be used.
struct UpdateOwnerSkillInfo {
    int64_t UUID;
    std::vector<std::shared_ptr<Msg::SkillData>> Data;
};
// The mode of FightingController has changed: who decides for the player's units.
struct SetModeChange {
    Msg::SetModeType Mode;
};
// The player now decides for this unit.
struct NoticeRoleChange {
    int64_t UUID;
};
// The player leaves the fight: all that is shown of it ends at once.
struct ForeExitEvent {};
// The death of a unit was shown.
struct BTUnitDeadEvent {
    int64_t uuid;
};

}  // namespace VurHotfixRunTime::FightingCtrlEvents
