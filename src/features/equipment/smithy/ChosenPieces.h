#pragma once
#include "features/equipment/PiecePlace.h"
#include "framework/events/EventListener.h"

namespace VurHotfixRunTime {

namespace BagWndEvent {
struct BagData;
}

// Finds a window's chosen pieces again when a whole bag has arrived: in a tidied bag, they lie in other cells. Knows
// them by their contents; if two of them are alike, each gets a cell of its own.
//
//   mChosen.Follow([this] { return mMaterials.Pieces(); });             // in AfterShow
//   mChosen.Follow([this] { return std::vector{mPiece}; }, &mPlace);    // for a window that keeps its piece's place
class ChosenPieces final : public VurHotfixFramework::EventListener {
public:
    using Pieces = std::vector<std::shared_ptr<ItemData>>;
    void Follow(std::function<Pieces()> chosen, std::optional<PiecePlace>* place = nullptr);  // nulls are skipped
    // Does the same as AskToUseUp in PieceCells.h. A piece that was moved while the player is asked is found again, and
    // `then` gets it as it lies now.
    void AskToUseUp(std::shared_ptr<ItemData> piece, std::function<void(const std::shared_ptr<ItemData>&)> then);

private:
    void OnBag(const BagWndEvent::BagData& event);

    std::function<Pieces()> mChosen;
    std::shared_ptr<ItemData> mAsked;  // the piece about which the player was last asked
    std::optional<PiecePlace>* mPlace = nullptr;
};

}  // namespace VurHotfixRunTime
