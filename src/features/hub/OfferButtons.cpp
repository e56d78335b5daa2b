/*
 * Keeps the hub's payment buttons in step with RechargeController. Use has to run first, since the
 * other methods work on the nodes it finds. Refresh rereads the controller each time, so offers
 * come and go without an event. Close folds the row of gifts and releases the pictures.
 */
#include "features/hub/OfferButtons.h"

#include "clock/HeartBeatController.h"
#include "engine/ui/Graphic.h"
#include "features/shops/recharge/RechargeController.h"
#include "protocol/Recharge.h"
#include "startup/basics/Spans.h"
#include "startup/basics/Utility.h"
#include "tables/catalogue/Recharge.h"
#include "ui/framework/PointerListener.h"
#include "ui/shared/CommonHelper.h"
#include "ui/shared/OpenWindow.h"

namespace VurHotfixRunTime {

using GameObj = Utility::GameObj;

namespace {

RechargeController& Recharge() { return Game::Get<RechargeController>(); }

void SetText(engine::Node* below, const char* name, const std::string& text) {
    if (auto* found = GameObj::Find<engine::Text>(below, name)) found->SetText(text);
}

// Writes the time left as "2:05:10", in the last hour as "5:10": a button has little room.
std::string TimeLeft(int64_t seconds) {
    // Minutes are taken within the hour: 7,510 seconds are 125 minutes, and 125 % 60 leaves 5
    // beside the 2 hours.
    const int64_t hours = seconds / 3600, minutes = seconds / 60 % 60;
    return hours ? engine::Format("{0}:{1:D2}:{2:D2}", hours, minutes, seconds % 60)
                 : engine::Format("{0}:{1:D2}", minutes, seconds % 60);
}

// Returns the time left for the card's button, such as "5小时07分"; empty before the last day.
std::string LastHours(int64_t end) {
    constexpr int kHours = 31047, kMinutes = 31048;
    const int64_t left = end - HeartBeatController::MSecond();
    // An end that has passed gives an empty text too, so the time vanishes from the button when
    // the card runs out.
    if (left < 0 || left >= kDay) return "";
    const int64_t hours = left / kHour, minutes = left / kMinute % 60;
    // Minutes keep two digits even without hours: 420,000 ms left gives "07".
    const std::string rest = CommonHelper::Format(kMinutes, engine::Format("{0:D2}", minutes));
    return hours ? CommonHelper::Format(kHours, hours) + rest : rest;
}

}  // namespace

void OfferButtons::Use(engine::Node* hub) {
    mFirst = GameObj::Find(hub, "Button_FirstCharge");
    mNext = GameObj::Find(hub, "Button_SecondCharge");
    mGifts = GameObj::Find(hub, "Button_FlashSale");
    mGiftGrid = GameObj::Find(mGifts, "BtnGrid");
    mCard = GameObj::Find(hub, "Button_Card");
    mCardMarks = GameObj::Find(hub, "Card");
    PointerListener::SetClick(mGifts, [this] { OnGifts(); });
    // A child's position in the grid is its look, which is compared with UIType in the gift table.
    // Reordering the children would therefore tie the buttons to other gifts.
    for (size_t look = 0; mGiftGrid && look < mGiftGrid->ChildCount(); ++look)
        PointerListener::SetClick(mGiftGrid->Child(look), [this, look] {
            GameObj::SetActive(mGiftGrid, false);
            // Several gifts can share a look, so all that match go to PopupNext before the one
            // call of Popup.
            for (const auto& gift : Recharge().LimitGifts()) {
                const auto* row = RechargeGift2BaseManager::instance().Find(gift->Id);
                if (row && row->UIType == static_cast<int>(look)) Recharge().PopupNext(gift->Id);
            }
            Recharge().Popup();
        });
}

void OfferButtons::Refresh() {
    RefreshFirst();
    RefreshGifts();
    RefreshCards();
}

void OfferButtons::Close() {
    GameObj::SetActive(mGiftGrid, false);
    ReleaseIcons();
    // Goes together with releasing the icons: if the id stayed, RefreshFirst would take the
    // picture for loaded and skip it when the hub opens again.
    mNextGift = 0;
}

void OfferButtons::RefreshFirst() {
    GameObj::SetActive(mFirst, Recharge().mRechargeState != RechargeController::RewardTaken);
    const auto* gift =
        Recharge().RechargeGiftOpen() ? RechargeGift3BaseManager::instance().Find(Recharge().mRechargeGiftId) : nullptr;
    GameObj::SetActive(mNext, gift != nullptr);
    // Stores the new id and compares the old one, so that picture and title are set only when the
    // gift changes, although this runs every second. Without a gift the id is kept, as the picture
    // is still in place.
    if (!gift || std::exchange(mNextGift, gift->ID) == gift->ID) return;
    SetPicture(GameObj::Find<engine::Image>(mNext, "Image"), "city", gift->Icon);
    SetText(mNext, "Text", gift->title);
}

void OfferButtons::RefreshGifts() {
    const auto gifts = Recharge().LimitGifts();
    GameObj::SetActive(mGifts, !gifts.empty());
    if (gifts.empty()) return GameObj::SetActive(mGiftGrid, false);
    // A gift without a table row adds no look. With looks 0, 2 and 2, children 0 and 2 are shown
    // and child 1 is hidden.
    std::vector<int> looks;
    for (const auto& gift : gifts)
        if (const auto* row = RechargeGift2BaseManager::instance().Find(gift->Id)) looks.push_back(row->UIType);
    for (size_t look = 0; mGiftGrid && look < mGiftGrid->ChildCount(); ++look)
        GameObj::SetActive(mGiftGrid->Child(look), std::ranges::count(looks, static_cast<int>(look)) > 0);
    // The end is in milliseconds, the clock in seconds. A gift whose end has passed shows "0:00"
    // rather than a negative time.
    const int64_t left = Recharge().LimitGiftEnd() / 1000 - HeartBeatController::Second();
    SetText(mGifts, "Time", TimeLeft(std::max<int64_t>(left, 0)));
}

// Opens a single gift at once; shows or hides the row of several gifts.
void OfferButtons::OnGifts() {
    // The list is read anew at the touch, since it may have changed after the last refresh; if it
    // is empty by now, the row is folded.
    const auto gifts = Recharge().LimitGifts();
    if (gifts.size() == 1)
        OpenWindow("RandomRechargeWnd", gifts.front()->Id);
    else if (mGiftGrid)
        mGiftGrid->SetActive(!gifts.empty() && !mGiftGrid->ActiveSelf());
}

void OfferButtons::RefreshCards() {
    const bool isMonth = Recharge().MonthlyCardZActivate(), isForever = Recharge().PermanentCardActivate();
    GameObj::SetActive(mCardMarks, isMonth || isForever);
    GameObj::SetActive(GameObj::Find(mCardMarks, "Month"), isMonth);
    GameObj::SetActive(GameObj::Find(mCardMarks, "Forever"), isForever);
    GameObj::SetActive(GameObj::Find(mCard, "Active"), isMonth || isForever);
    // Only the monthly card has a time here; the permanent one affects just the marks.
    SetText(mCard, "Time", LastHours(Recharge().MonthlyCardZEndTime()));
}

}  // namespace VurHotfixRunTime
