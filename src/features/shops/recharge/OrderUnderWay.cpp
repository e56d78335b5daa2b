#include "features/shops/recharge/OrderUnderWay.h"

#include "engine/Time.h"

namespace VurHotfixRunTime {

namespace {

// Seconds to wait for: the server's answer; a late answer, before another offer can be ordered; the host's payment
// page; the goods after a payment.
constexpr double kServerAnswers = 15, kNeverAnswers = 60, kHostOpens = 5, kGoodsCome = 60;

double Now() { return engine::Time::UnscaledNow(); }

}  // namespace

bool OrderUnderWay::IsUnderWay() const { return mOrder && Now() < mOrder->until; }

bool OrderUnderWay::IsBusy(const Offer& offer) const {
    if (!mOrder || IsUnderWay()) return mOrder.has_value();
    const bool isAnswerDue = mOrder->number.empty() && Now() < mOrder->until - kServerAnswers + kNeverAnswers;
    return isAnswerDue && mOrder->offer != offer;
}

bool OrderUnderWay::IsAwaited(const Offer& offer) const {
    const auto paid = mAwaited.find(offer);
    return paid != mAwaited.end() && Now() < paid->second;
}

void OrderUnderWay::Place(const Offer& offer) { mOrder = {offer, {}, Now() + kServerAnswers}; }

// Notes the order's number. Returns whether the player still waits to pay: after a late answer, no payment opens, as it
// would cover whatever he does by then.
bool OrderUnderWay::Begin(const std::string& number) {
    if (!mOrder || !mOrder->number.empty()) return false;
    if (!IsUnderWay() || number.empty()) {
        Stop();
        return false;
    }
    mOrder->number = number;
    mOrder->until = Now() + kHostOpens;
    return true;
}

void OrderUnderWay::OnPaid(const std::string& number) {
    if (!mOrder || mOrder->number != number) return;
    mAwaited[mOrder->offer] = Now() + kGoodsCome;
    mOrder.reset();
}

// Ends the wait of the oldest paid offer. Its goods may also come before the host reports the payment.
void OrderUnderWay::OnDelivered(std::optional<int> type) {
    const auto isMeant = [type](const Offer& offer) { return !type || offer.second == *type; };
    std::erase_if(mAwaited, [](const auto& paid) { return paid.second < Now(); });
    auto oldest = mAwaited.end();
    for (auto paid = mAwaited.begin(); paid != mAwaited.end(); ++paid)
        if (isMeant(paid->first) && (oldest == mAwaited.end() || paid->second < oldest->second)) oldest = paid;
    if (oldest != mAwaited.end())
        mAwaited.erase(oldest);
    else if (mOrder && !mOrder->number.empty() && isMeant(mOrder->offer))
        mOrder.reset();
}

void OrderUnderWay::DropUnanswered() {
    if (mOrder && mOrder->number.empty()) mOrder.reset();
}

}  // namespace VurHotfixRunTime
