#pragma once
#include "framework/ControllerBase.h"

namespace VurHotfixRunTime {

// The hub's button of events: there while one of the list is open, marked while one calls.
class EventListController final : public VurHotfixFramework::ControllerBase {
public:
    void Init() override;

    bool IsActivity() const;
    bool IsRemind() const;
    void RefreshRemind();
};

}  // namespace VurHotfixRunTime
