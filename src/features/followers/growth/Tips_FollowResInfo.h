#pragma once
#include "ui/framework/WindowBase.h"

namespace Msg {
struct UnitAttr;
}

namespace VurHotfixRunTime {

// Shows how well a follower withstands bleeding, illness and the like.
class Tips_FollowResInfo final : public WindowBase {
public:
    void InitData(std::shared_ptr<const Msg::UnitAttr> attributes) { mUnitAttr = std::move(attributes); }

protected:
    void AfterInit() override;
    void AfterShow() override;

private:
    std::shared_ptr<const Msg::UnitAttr> mUnitAttr;
};

}  // namespace VurHotfixRunTime
