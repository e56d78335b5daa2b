#pragma once
#include "features/equipment/smithy/PieceCells.h"

namespace VurHotfixRunTime {

class WindowBase;

// Shows what the player or a follower wears, a cell for each part of the body, of which one may be chosen. The cells
// are the node's children, named by their parts, made from the shared template WornCell.
//
//   mWorn.Use(Find("EquipList"), [this] { ShowPiece(mWorn.Chosen()); });
//   mWorn.Show(owner);
class WornEquip {
public:
    using Item = std::shared_ptr<ItemData>;

    void Use(engine::Node* cells, std::function<void()> chosen);
    // Makes cells that cannot be chosen: a touch shows the piece's tips, where it can be taken off, or brought to the
    // smith, which closes the window.
    void Use(engine::Node* cells, WindowBase* window);
    void Show(int64_t owner);  // the owner's pieces; followers have no cell for a weapon
    using Slots = std::vector<std::shared_ptr<Msg::Slot>>;
    // Shows what another player of this class wears. A touch shows the tips without buttons.
    void Show(Slots slots, int unitId);
    void Clear();

    void Choose(int part);  // does the same as a touch on this part
    int Part() const { return mPart; }
    Item Chosen() const { return Piece(mPart); }  // null where nothing is worn
    Item Piece(int part) const;
    engine::Node* NodeOf(int part) const { return mCells.NodeOf(part); }

private:
    void ShowPieces(const std::vector<Item>& pieces);
    void Touch(int part);
    void ShowTips(int part, const Item& piece);
    void MarkChosen();

    PieceCells mCells;
    std::map<int, Item> mPieces;
    std::function<void()> mChosen;
    WindowBase* mWindow = nullptr;
    int64_t mOwner = EquipOwner::kPlayer;
    Slots mOthers;  // what another player wears
    int mUnitId = 0;
    int mPart = 0;
};

}  // namespace VurHotfixRunTime
