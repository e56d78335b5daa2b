#pragma once
#include "features/equipment/PiecePlace.h"
#include "ui/shared/ItemBox.h"

namespace VurHotfixRunTime {

// What the player or a follower wears, a cell for each part of the body, of which one may be chosen. The cells are the
// node's children, named by their parts, made from the shared template WornCell.
//
//   mWorn.Use(Find("EquipList"), [this] { ShowPiece(mWorn.Chosen()); });
//   mWorn.Show(owner);
class WornEquip {
public:
    using Item = std::shared_ptr<ItemData>;

    // Without a handle nothing can be chosen: a touch shows the piece's tips, or what OnTouch says.
    void Use(engine::Node* cells, std::function<void()> chosen = {});
    void OnTouch(std::function<void(const Item& piece)> touched) { mTouched = std::move(touched); }
    void Show(int64_t owner);  // followers have no place for a weapon
    void Clear();

    void Choose(int part);  // as a touch does
    int Part() const { return mPart; }
    Item Chosen() const { return Piece(mPart); }  // none where nothing is worn
    Item Piece(int part) const;
    engine::Node* CellOf(int part) const;

private:
    struct Cell {
        engine::Ref<engine::Node> node;
        std::unique_ptr<ItemBox> box;
    };
    void Touch(int part);
    void MarkChosen();

    std::map<int, Cell> mCells;
    std::map<int, Item> mPieces;
    std::function<void()> mChosen;
    std::function<void(const Item& piece)> mTouched;
    int mPart = 0;
};

}  // namespace VurHotfixRunTime
