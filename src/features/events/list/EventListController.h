#pragma once
#include "framework/ControllerBase.h"

namespace VurHotfixRunTime {

// The hub's button for the event list: shown while a listed event is open, marked while one has a reward to take.
class EventListController final : public VurHotfixFramework::ControllerBase {
public:
    void Init() override;

    bool IsActivity() const;
    bool IsRemind() const;
    void RefreshRemind();
};

}  // namespace VurHotfixRunTime
