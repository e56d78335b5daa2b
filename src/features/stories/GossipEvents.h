#pragma once
#include "standard.h"

namespace Msg {
struct L2C_StoryDivination;
struct L2C_StoryGet;
struct L2C_StoryTrigger;
}  // namespace Msg

namespace VurHotfixRunTime {

struct StoryListInfoEvent {};

struct StoryGetEvent {
    std::shared_ptr<Msg::L2C_StoryGet> cmd;
};
struct StoryDivinationEvent {
    std::shared_ptr<Msg::L2C_StoryDivination> cmd;
    int index;  // the story's place in Stories(); -1: none
};
struct StoryTriggerEvent {
    std::shared_ptr<Msg::L2C_StoryTrigger> cmd;
};

}  // namespace VurHotfixRunTime
