#pragma once
#include "features/events/Activity.h"
#include "framework/ControllerBase.h"

namespace Msg {
struct WishCost;
}

namespace VurHotfixRunTime {

struct ActWishOptEvent {};  // fired when the well opens or closes, or grants a wish

// The wishing well: each wish brings a prize not received yet, and costs more than the wish before.
class WishingWellController final : public VurHotfixFramework::ControllerBase {
public:
    void Reset() override;

    const Activity& GetActivity() const { return mActivity; }
    const std::shared_ptr<const Msg::WishCost>& Cost() const { return m_cost; }  // the price of the next wish
    bool Adequate() const;                                                       // whether the next wish can be paid
    bool IsReceive(int id) const;
    bool WishFinish() const;  // whether every prize has been received

    void ReqActWishInfo();
    void ReqActWishOpt();

private:
    struct Replies;

    std::vector<int> m_wishId;  // prizes received, by their rows of ActivityWishBase
    std::shared_ptr<const Msg::WishCost> m_cost;
    Activity mActivity{
        {.ask = [this] { ReqActWishInfo(); }, .module = Activity::kMidnight, .windows = {"WishingWellWnd"}}};
};

}  // namespace VurHotfixRunTime
