#pragma once
#include "features/equipment/PiecePlace.h"
#include "ui/items/ItemBox.h"
#include "ui/lists/Rows.h"
#include "ui/people/UnitItem.h"

namespace VurHotfixRunTime {

std::string OwnerName(int64_t owner);  // name of the player or a follower

// Lets the player choose whose equipment a window works on: the bags', his own or a follower's. The last cell leads to
// the followers' building. The column's node is a long list with the shared template OwnerCell.
//
//   mOwners.Use(Find("Owners"), [this] { ShowPieces(mOwners.Owner()); });      // in AfterInit
//   mOwners.Use(Find("Owners"), ..., Find("PlayerInfo"));  // shows who is chosen, in a node made from OwnerHead
//   mOwners.Show(EquipOwner::kBag);                                            // in AfterShow: who is chosen at first
class OwnerColumn {
public:
    void Use(engine::Node* list, std::function<void()> chosen, engine::Node* head = nullptr);
    void Show(int64_t first);
    void Select(int64_t owner) { mRows.Select(owner); }  // does the same as a touch on this owner
    void Refresh();                                      // shows the owners anew after a follower has changed
    void Clear();
    int64_t Owner() const { return mOwner; }

private:
    void Choose(int64_t owner);
    void ShowCell(engine::Node* cell, int64_t owner);
    void ShowHead();

    Rows mRows;
    UnitItems mHeads;
    engine::Ref<engine::Node> mHead;
    std::function<void()> mChosen;
    int64_t mOwner = EquipOwner::kPlayer;
    bool mHasBag = false;
};

}  // namespace VurHotfixRunTime
