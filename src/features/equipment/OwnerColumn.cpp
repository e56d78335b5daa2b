#include "features/equipment/OwnerColumn.h"

#include "engine/ui/Graphic.h"
#include "engine/ui/TextLayout.h"
#include "features/character/CharacterDataController.h"
#include "features/followers/RetinueController.h"
#include "startup/basics/Utility.h"
#include "tables/Codes.h"
#include "tables/catalogue/Units.h"
#include "ui/shared/OpenWindow.h"

namespace VurHotfixRunTime {

namespace {
constexpr int64_t kAdd = -2;  // the cell that leads to where followers are hired
}

std::string OwnerName(int64_t owner) {
    if (owner == EquipOwner::kPlayer) return engine::PlainWords(Game::Get<CharacterDataController>().Name());
    const RetinueInfo* follower = Game::Get<RetinueController>().GetRetinueInfo(owner);
    return follower && follower->mUnitBase ? follower->mUnitBase->Name : "";
}

void OwnerColumn::Use(engine::Node* list, std::function<void()> chosen, engine::Node* head) {
    mHead = head;
    mChosen = std::move(chosen);
    mRows.Use(list);
    mRows.OnSelect([this](int64_t owner) { Choose(owner); });
}

void OwnerColumn::Show(int64_t first) {
    mHasBag = first == EquipOwner::kBag;
    mOwner = first;
    Game::Get<RetinueController>().SetIsAllRetinueInfo(false);
    Refresh();
    mRows.Select(first);
}

void OwnerColumn::Refresh() {
    auto& retinue = Game::Get<RetinueController>();
    std::vector<int64_t> owners;
    if (mHasBag) owners.push_back(EquipOwner::kBag);
    owners.push_back(EquipOwner::kPlayer);
    for (const RetinueInfo* follower : retinue.SortRoster())
        if (follower->UnHave()) owners.push_back(follower->RId());
    owners.push_back(kAdd);
    mRows.Fill(
        owners, [](int64_t owner) { return owner; },
        [this](engine::Node* cell, int64_t owner) { ShowCell(cell, owner); });
    ShowHead();
}

void OwnerColumn::Clear() {
    mRows.Clear();
    mHeads.Dispose();
}

void OwnerColumn::Choose(int64_t owner) {
    if (owner == kAdd) {
        mRows.Select(mOwner);
        OpenWindow("BuildingWnd", static_cast<int>(ClientBuildingType::Follow), 0);
        return;
    }
    mOwner = owner;
    auto& retinue = Game::Get<RetinueController>();
    if (const RetinueInfo* follower = retinue.GetRetinueInfo(owner)) retinue.SetShowRetinue(follower->rid());
    ShowHead();
    mChosen();
}

void OwnerColumn::ShowHead() {
    if (!mHead) return;
    mHead->SetActive(mOwner != EquipOwner::kBag);
    mHeads.Of(mHead->Find("UnitCell")).RefreshData(mOwner);
    if (auto* name = mHead->Find<engine::Text>("Text_Name")) name->SetText(OwnerName(mOwner));
}

void OwnerColumn::ShowCell(engine::Node* cell, int64_t owner) {
    mHeads.Of(cell).RefreshData(owner == kAdd ? EquipOwner::kBag : owner);
    Utility::GameObj::SetActive(cell->Find("Bag"), owner == EquipOwner::kBag);
    Utility::GameObj::SetActive(cell->Find("Add"), owner == kAdd);
}

}  // namespace VurHotfixRunTime
