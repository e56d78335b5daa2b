#pragma once
#include "features/events/Activity.h"
#include "framework/ControllerBase.h"

namespace Msg {
struct WishCost;
}

namespace VurHotfixRunTime {

struct ActWishOptEvent {};  // the well has opened or closed, or a wish came true

// The wishing well: every wish brings one of its prizes, each of them once; the next one costs more.
class WishingWellController final : public VurHotfixFramework::ControllerBase {
public:
    void Reset() override;

    const Activity& Event() const { return mEvent; }
    const std::shared_ptr<const Msg::WishCost>& Cost() const { return m_cost; }  // of the next wish
    bool Adequate() const;                                                       // the player can pay it
    bool IsReceive(int id) const;
    bool WishFinish() const;  // nothing is left to wish for

    void ReqActWishInfo();
    void ReqActWishOpt();

private:
    struct Replies;

    std::vector<int> m_wishId;  // received: rows of ActivityWishBase
    std::shared_ptr<const Msg::WishCost> m_cost;
    Activity mEvent{
        {.ask = [this] { ReqActWishInfo(); }, .module = Activity::kMidnight, .windows = {"WishingWellWnd"}}};
};

}  // namespace VurHotfixRunTime
