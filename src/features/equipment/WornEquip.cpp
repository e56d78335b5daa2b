#include "features/equipment/WornEquip.h"

#include "features/equipment/PutOn.h"
#include "rules/Rules.h"
#include "tables/catalogue/Items.h"
#include "ui/tips/TipsHelper.h"

namespace VurHotfixRunTime {

void WornEquip::Use(engine::Node* cells, std::function<void()> chosen) {
    mChosen = std::move(chosen);
    mCells.Use(cells, [this](int part) { Touch(part); });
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
    for (const int part : mCells.Cells()) {
        NodeOf(part)->SetActive(mOwner == EquipOwner::kPlayer || part != Rules::kWeaponPart);
        mCells.Lay(part, Piece(part), LevelOf(mOwner));
    }
    MarkChosen();
}

void WornEquip::Clear() {
    mPieces.clear();
    mCells.Clear();
}

WornEquip::Item WornEquip::Piece(int part) const {
    const auto found = mPieces.find(part);
    return found == mPieces.end() ? nullptr : found->second;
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
        return TipsHelper::ShowEquipTips(NodeOf(part), piece, OpenBuildingType::Role, std::move(compared));
    }
    compared.putOut = [piece] { TakeOff(*piece); };
    if (piece->ItemBase && piece->ItemBase->canUse == kLeadsOn)
        compared.forging = [piece, window = mWindow] { BringToSmith(piece, window); };
    compared.slots = SlotsOf(mOwner);
    TipsHelper::ShowEquipTips(NodeOf(part), piece, OpenBuildingType::Equip, std::move(compared));
}

void WornEquip::Choose(int part) {
    mPart = part;
    MarkChosen();
    if (mChosen) mChosen();
}

void WornEquip::MarkChosen() { mCells.MarkCell(mChosen ? mPart : PieceCells::kNone); }

}  // namespace VurHotfixRunTime
