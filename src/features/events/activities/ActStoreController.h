#pragma once
#include "features/events/Activity.h"
#include "framework/ControllerBase.h"
#include "framework/Records.h"

namespace Msg {
struct ActStoreItem;
}

namespace VurHotfixRunTime {

struct ActStoreInfoEvent {};  // fired when the goods or their counts change

// The flash sale: packs in limited number, one of them free.
class ActStoreController final : public VurHotfixFramework::ControllerBase {
public:
    static constexpr int kFree = 1;  // the group of free packs in RechargeStore2Base

    void Reset() override;

    const Activity& GetActivity() const { return mActivity; }
    const RecordList<Msg::ActStoreItem>& Goods() const { return mGoods; }

    void ReqActStoreInfo();
    void ReqActStoreBuy(int id);

private:
    struct Replies;
    bool HasFreeGift() const;

    RecordList<Msg::ActStoreItem> mGoods;
    Activity mActivity{{.ask = [this] { ReqActStoreInfo(); },
                        .module = 31,
                        .dot = {{Build_Bubble::Welfare, Build_Child::Subset_9}},
                        .isReady = [this] { return HasFreeGift(); }}};
};

}  // namespace VurHotfixRunTime
