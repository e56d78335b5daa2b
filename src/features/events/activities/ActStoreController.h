#pragma once
#include "features/events/Activity.h"
#include "framework/ControllerBase.h"
#include "framework/Records.h"

namespace Msg {
struct ActStoreItem;
}

namespace VurHotfixRunTime {

struct ActStoreInfoEvent {};  // the goods are not what they were

// The flash sale: packs of which only a few can be had, one of them for nothing.
class ActStoreController final : public VurHotfixFramework::ControllerBase {
public:
    static constexpr int kFree = 1;  // a group of RechargeStore2Base

    void Reset() override;

    const Activity& Event() const { return mEvent; }
    const RecordList<Msg::ActStoreItem>& Goods() const { return mGoods; }

    void ReqActStoreInfo();
    void ReqActStoreBuy(int id);

private:
    struct Replies;
    bool HasFreeGift() const;

    RecordList<Msg::ActStoreItem> mGoods;
    Activity mEvent{{.ask = [this] { ReqActStoreInfo(); },
                     .module = 31,
                     .dot = {{Build_Bubble::Welfare, Build_Child::Subset_9}},
                     .isReady = [this] { return HasFreeGift(); }}};
};

}  // namespace VurHotfixRunTime
