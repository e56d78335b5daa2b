#include "features/equipment/WornEquip.h"

#include "engine/ui/Graphic.h"
#include "features/equipment/EquipName.h"
#include "features/equipment/PutOn.h"
#include "rules/Rules.h"
#include "startup/basics/Utility.h"
#include "tables/catalogue/Items.h"
#include "ui/framework/PointerListener.h"
#include "ui/shared/JumpWndHelper.h"
#include "ui/tips/TipsHelper.h"

namespace VurHotfixRunTime {

void WornEquip::Use(engine::Node* cells, std::function<void()> chosen) {
    mChosen = std::move(chosen);
    mCells.clear();
    for (size_t index = 0; cells && index < cells->ChildCount(); ++index) {
        engine::Node* node = cells->Child(index);
        const int part = std::atoi(node->Name().c_str());
        Cell& cell = mCells[part];
        cell.node = node;
        cell.box = std::make_unique<ItemBox>();
        cell.box->InitElem(node);
        PointerListener::SetClick(node, [this, part] { Touch(part); });
        if (auto* name = Utility::GameObj::Find<engine::Text>(node, "PartName")) name->SetText(PartName(part));
    }
}

void WornEquip::Use(engine::Node* cells, WindowBase* window) {
    Use(cells, std::function<void()>());
    mWindow = window;
}

void WornEquip::Show(int64_t owner) {
    mOwner = owner;
    mUnitId = 0;
    ShowPieces(PiecesOf(owner));
}

void WornEquip::Show(Slots slots, int unitId) {
    mOwner = EquipOwner::kPlayer;
    mUnitId = unitId;
    mOthers = std::move(slots);
    ShowPieces(PiecesIn(mOthers));
}

void WornEquip::ShowPieces(const std::vector<Item>& pieces) {
    mPieces.clear();
    for (const Item& piece : pieces) mPieces[piece->Part] = piece;
    for (const auto& [part, cell] : mCells) {
        Utility::GameObj::SetActive(cell.node.get(), mOwner == EquipOwner::kPlayer || part != Rules::kWeaponPart);
        const Item piece = Piece(part);
        Utility::GameObj::SetActive(Utility::GameObj::Find(cell.node.get(), "PartName"), !piece);
        if (piece)
            cell.box->RefreshByData(piece, LevelOf(mOwner));
        else
            cell.box->Clear();
    }
    MarkChosen();
}

void WornEquip::Clear() {
    mPieces.clear();
    for (const auto& [part, cell] : mCells) cell.box->Clear();
}

WornEquip::Item WornEquip::Piece(int part) const {
    const auto found = mPieces.find(part);
    return found == mPieces.end() ? nullptr : found->second;
}

engine::Node* WornEquip::CellOf(int part) const {
    const auto found = mCells.find(part);
    return found == mCells.end() ? nullptr : found->second.node.get();
}

void WornEquip::Touch(int part) {
    if (mChosen) return Choose(part);
    if (const Item piece = Piece(part)) ShowTips(part, piece);
}

void WornEquip::ShowTips(int part, const Item& piece) {
    constexpr int kLeadsOn = 2;
    EquipCompared compared;
    if (mUnitId) {
        compared.slots = mOthers;
        compared.unitId = mUnitId;
        return TipsHelper::ShowEquipTips(CellOf(part), piece, OpenBuildingType::Role, std::move(compared));
    }
    compared.putOut = [piece] { TakeOff(*piece); };
    if (piece->ItemBase && piece->ItemBase->canUse == kLeadsOn)
        compared.forging = [piece, window = mWindow] {
            JumpWndHelper::JumpWnd(piece->ItemBase->turnWnd.Index, window);
        };
    compared.slots = SlotsOf(mOwner);
    TipsHelper::ShowEquipTips(CellOf(part), piece, OpenBuildingType::Equip, std::move(compared));
}

void WornEquip::Choose(int part) {
    mPart = part;
    MarkChosen();
    if (mChosen) mChosen();
}

void WornEquip::MarkChosen() {
    for (const auto& [part, cell] : mCells) cell.box->Mark(EItemMark::Picked, mChosen && part == mPart);
}

}  // namespace VurHotfixRunTime
