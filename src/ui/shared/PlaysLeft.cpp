#include "ui/shared/PlaysLeft.h"

#include "engine/ui/Graphic.h"
#include "ui/boxes/MessageBoxWnd.h"
#include "ui/boxes/TipsWnd.h"
#include "ui/framework/PointerListener.h"
#include "ui/shared/Checks.h"
#include "ui/widgets/UIHelper.h"

namespace VurHotfixRunTime {

namespace {

template <class T>
T AtPurchase(const std::vector<T>& entries, int number) {
    if (entries.empty()) return {};
    return entries[static_cast<size_t>(std::clamp<int64_t>(number, 0, std::ssize(entries) - 1))];
}

}  // namespace

void PlaysLeft::Use(engine::Text* count, engine::Node* add, std::function<Plays()> plays) {
    mCount = count;
    mAdd = add;
    mPlays = std::move(plays);
    PointerListener::SetClick(add, [this] { OfferMore(); });
}

void PlaysLeft::Refresh() {
    const Plays plays = mPlays();
    if (mCount)
        mCount->SetText(plays.count ? CommonHelper::Format(plays.count, plays.left, plays.most)
                                    : engine::Format("{0}/{1}", plays.left, plays.most));
    if (!mAdd) return;
    for (auto* image : mAdd->GetAllBelow<engine::Image>()) UIHelper::GreyImage(image, plays.bought >= plays.forSale);
}

bool PlaysLeft::Check() const {
    const Plays plays = mPlays();
    if (plays.left <= 0) TipsWnd::ShowText(plays.none);
    return plays.left > 0;
}

void PlaysLeft::OfferMore() {
    if (!mBuying.CheckReady()) return;
    const Plays plays = mPlays();
    if (plays.bought >= plays.forSale) return TipsWnd::ShowText(plays.soldOut);
    const auto price = AtPurchase(plays.prices, plays.bought);
    const auto canPay = [price, poor = plays.poor] { return CheckAfford(price.itemId, price.count, poor); };
    if (!canPay()) return;
    const std::string question = CommonHelper::Format(AtPurchase(plays.questions, plays.bought), price.count);
    MessageBoxWnd::ShowMsgBox(EStyle::All, question, [=, this] {
        if (canPay()) mBuying.Press(plays.buy);
    });
}

}  // namespace VurHotfixRunTime
