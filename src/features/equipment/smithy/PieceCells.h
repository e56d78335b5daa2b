#pragma once
#include "features/equipment/PiecePlace.h"
#include "ui/items/ItemBox.h"

namespace VurHotfixRunTime {

constexpr int kMostSockets = 3;  // in one piece of equipment

// Calls then() if the piece may be used up with all that is in it: asks the player if it is strengthened or has a gem,
// and refuses a locked piece.
void AskToUseUp(const ItemData& piece, std::function<void()> then);
bool IsWorkedOn(const ItemData& piece);  // strengthened, or with a gem

// Returns the pieces that can be used up, the lowest quality first: the main bag's equipment without ornaments.
std::vector<std::shared_ptr<ItemData>> UsablePieces();
// Shows the tips of the piece in the box, beside the piece that the owner wears in its place.
void ShowPieceTips(ItemBox& box, int64_t owner);
inline void ShowPieceTips(ItemBox& box) { ShowPieceTips(box, EquipOwner::kBag); }

// A few cells that each hold a piece: one that the player has chosen to use up, or that somebody wears. Each cell is a
// child of the node, named by its number, and made from the shared template WornCell.
//
//   mMaterials.Use(Find("Materials"), [this](int cell) { TakeOut(cell); });
//   mMaterials.Lay(mMaterials.FirstFree(), piece);
//   if (mMaterials.FirstFree() == PieceCells::kNone) ReqEquipMix(mMaterials.BagCells());
class PieceCells {
public:
    using Item = std::shared_ptr<ItemData>;
    static constexpr int kNone = 0;

    void Use(engine::Node* cells, std::function<void(int cell)> touched);
    void OnHold(std::function<void(ItemBox& box)> held);   // called after 0.4 seconds; touched is not called then
    void Lay(int cell, const Item& piece, int level = 0);  // no piece: empties the cell; level: the wearer's
    void Clear();
    void DropGone();                   // removes pieces that have left their place in the bags
    void Mark(const ItemData* piece);  // marks the piece's cell as chosen, if it has one
    void MarkCell(int chosen);

    Item At(int cell) const;
    int CellOf(const ItemData& piece) const;
    engine::Node* NodeOf(int cell) const;
    std::vector<int> Cells() const;
    int FirstFree() const;
    std::vector<Item> Pieces() const;   // in the cells' order
    std::vector<int> BagCells() const;  // the pieces' cells in the main bag, as requests name them

private:
    std::map<int, std::unique_ptr<ItemBox>> mCells;
};

}  // namespace VurHotfixRunTime
