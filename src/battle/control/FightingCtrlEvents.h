#pragma once
#include "standard.h"

namespace Msg {
struct FightInfoDef;
struct L2C_NoticeEndFight;
}  // namespace Msg

// What the server says about fights.
namespace VurHotfixRunTime::FightingCtrlEvents {

struct NoticeStartFightEvent {
    std::shared_ptr<Msg::FightInfoDef> Command;
};
struct NoticeEndFightEvent {
    std::shared_ptr<Msg::L2C_NoticeEndFight> Command;
};

}  // namespace VurHotfixRunTime::FightingCtrlEvents
