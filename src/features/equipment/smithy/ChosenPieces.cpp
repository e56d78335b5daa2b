#include "features/equipment/smithy/ChosenPieces.h"

#include "features/equipment/smithy/PieceCells.h"
#include "features/inventory/BagWndEvent.h"
#include "protocol/Bag.h"
#include "ui/items/ItemData.h"

namespace VurHotfixRunTime {

void ChosenPieces::Follow(std::function<Pieces()> chosen, std::optional<PiecePlace>* place) {
    mChosen = std::move(chosen);
    mPlace = place;
    Listen<BagWndEvent::BagData>(&ChosenPieces::OnBag);
}

void ChosenPieces::AskToUseUp(std::shared_ptr<ItemData> piece,
                              std::function<void(const std::shared_ptr<ItemData>&)> then) {
    mAsked = std::move(piece);
    VurHotfixRunTime::AskToUseUp(*mAsked, [this, then = std::move(then)] { then(mAsked); });
}

void ChosenPieces::OnBag(const BagWndEvent::BagData& event) {
    if (!event.former) return;
    Pieces chosen = mChosen();
    chosen.push_back(mAsked);
    // Skips pieces that did not lie in this bag before: a similar piece in the bag would be mistaken for them.
    std::erase_if(
        chosen, [&](const auto& piece) { return !piece || std::ranges::count(event.former->Info, piece->slot) == 0; });
    const Pieces inBag = PiecesIn(event.key);
    for (const auto& piece : chosen) {
        if (PlaceOf(*piece)) continue;
        const auto found = std::ranges::find_if(inBag, [&](const auto& one) {
            return std::ranges::none_of(chosen, [&](const auto& other) { return other->slot == one->slot; }) &&
                   IsAlike(*one, *piece);
        });
        if (found == inBag.end()) continue;
        const auto former = piece->slot;
        for (const auto& one : chosen)  // a window may hold the same piece twice
            if (one->slot == former) one->Init((*found)->slot);
    }
    if (mPlace && *mPlace && !chosen.empty()) *mPlace = PlaceOf(*chosen.front()).value_or(**mPlace);
}

}  // namespace VurHotfixRunTime
