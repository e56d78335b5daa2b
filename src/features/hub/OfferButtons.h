#pragma once
#include "engine/Node.h"
#include "ui/pictures/IconOwner.h"

namespace VurHotfixRunTime {

// The hub's buttons for what costs real money: the first payment, the gifts that follow it, gifts that end soon, and
// the cards. Each button shows only while it has an offer.
class OfferButtons final : public IconOwner {
public:
    void Use(engine::Node* hub);
    void Refresh();  // called once a second
    void Close();

private:
    void RefreshFirst();
    void RefreshGifts();
    void RefreshCards();
    void OnGifts();

    engine::Ref<engine::Node> mFirst, mNext, mGifts, mGiftGrid, mCard, mCardMarks;
    int mNextGift = 0;  // the gift whose picture is on the button
};

}  // namespace VurHotfixRunTime
