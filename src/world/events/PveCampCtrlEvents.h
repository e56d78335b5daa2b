#pragma once
#include "standard.h"

namespace Msg {
struct L2C_PveCampOperNotify;
}

namespace VurHotfixRunTime {

// Events for what the server says of a rest during a dungeon run.
namespace PveCampCtrlEvents {
struct SrvNotifyPveCampStartEvent {};   // the server allows the rest: the scene gets ready
struct SrvNotifyPveCampStartEvent1 {};  // the party sits down
struct SrvNotifyPveCampStopEvent {};
struct SrvRspUseSkillResultEvent {};  // the server has taken the points for a camp skill
struct SrvRspUseItemResultEvent {};
// A member of the team used an item or a camp skill during the rest.
struct SrvNotifyOperEvent {
    std::shared_ptr<Msg::L2C_PveCampOperNotify> Data;
};
}  // namespace PveCampCtrlEvents

}  // namespace VurHotfixRunTime
