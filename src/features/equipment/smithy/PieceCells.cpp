#include "features/equipment/smithy/PieceCells.h"

#include "engine/ui/Graphic.h"
#include "features/equipment/EquipName.h"
#include "protocol/Bag.h"
#include "protocol/Items.h"
#include "startup/basics/Utility.h"
#include "ui/boxes/MessageBoxWnd.h"
#include "ui/boxes/TipsWnd.h"
#include "ui/framework/PointerListener.h"
#include "ui/shared/CommonHelper.h"
#include "ui/tips/TipsHelper.h"
#include "ui/widgets/PressAndHold.h"

namespace VurHotfixRunTime {

void AskToUseUp(const ItemData& piece, std::function<void()> then) {
    constexpr int kLocked = 955, kAsk = 657;  // ids of texts
    if (piece.Item->IsLock) return TipsWnd::ShowText(kLocked);
    if (!IsWorkedOn(piece)) return then();
    MessageBoxWnd::ShowMsgBox(EStyle::All, CommonHelper::Format(kAsk, EquipName(piece, piece.StrengthenLevel)),
                              std::move(then));
}

bool IsWorkedOn(const ItemData& piece) {
    const Msg::EquipData& data = *piece.Item->EquipData;
    return data.Slv > 0 || std::ranges::any_of(data.GemInfo, [](const auto& socket) { return socket->GemId != 0; });
}

std::vector<std::shared_ptr<ItemData>> UsablePieces() {
    auto pieces = PiecesIn(Msg::BagTag::Box);
    std::erase_if(pieces, [](const auto& piece) { return IsOrnament(*piece); });
    std::ranges::stable_sort(pieces, {}, &ItemData::Quality);
    return pieces;
}

void ShowPieceTips(ItemBox& box, int64_t owner) {
    EquipCompared compared;
    if (owner != EquipOwner::kBag) compared.comparedData = WornPiece(owner, box.ItemData->Part);
    if (compared.comparedData && compared.comparedData->slot == box.ItemData->slot) compared.comparedData = nullptr;
    TipsHelper::ShowEquipTips(box.ItemGo.get(), box.ItemData, OpenBuildingType::Equip, std::move(compared));
}

void PieceCells::Use(engine::Node* cells, std::function<void(int cell)> touched) {
    mCells.clear();
    for (size_t index = 0; cells && index < cells->ChildCount(); ++index) {
        engine::Node* node = cells->Child(index);
        const int cell = std::atoi(node->Name().c_str());
        auto& box = mCells[cell] = std::make_unique<ItemBox>();
        box->InitElem(node);
        PointerListener::SetClick(node, [touched, cell] { touched(cell); });
        if (auto* name = Utility::GameObj::Find<engine::Text>(node, "PartName")) name->SetText(PartName(cell));
    }
}

void PieceCells::OnHold(std::function<void(ItemBox& box)> held) {
    constexpr float kHold = 0.4f;
    for (const auto& [cell, box] : mCells)
        VurHotfixRunTime::OnHold(box->ItemGo.get(), kHold, [held, box = box.get()] {
            if (box->ItemData) held(*box);
        });
}

void PieceCells::Lay(int cell, const Item& piece, int level) {
    const auto found = mCells.find(cell);
    if (found == mCells.end()) return;
    ItemBox& box = *found->second;
    Utility::GameObj::SetActive(Utility::GameObj::Find(box.ItemGo.get(), "PartName"), !piece);
    if (piece)
        box.RefreshByData(piece, level);
    else
        box.Clear();
}

void PieceCells::Clear() {
    for (const auto& [cell, box] : mCells) Lay(cell, nullptr);
}

void PieceCells::DropGone() {
    for (const auto& [cell, box] : mCells)
        if (box->ItemData && !PlaceOf(*box->ItemData)) Lay(cell, nullptr);
}

void PieceCells::Mark(const ItemData* piece) {
    for (const auto& [cell, box] : mCells) box->Mark(EItemMark::Picked, piece && box->ItemData.get() == piece);
}

void PieceCells::MarkCell(int chosen) {
    for (const auto& [cell, box] : mCells) box->Mark(EItemMark::Picked, cell == chosen);
}

engine::Node* PieceCells::NodeOf(int cell) const {
    const auto found = mCells.find(cell);
    return found == mCells.end() ? nullptr : found->second->ItemGo.get();
}

std::vector<int> PieceCells::Cells() const {
    std::vector<int> cells;
    for (const auto& [cell, box] : mCells) cells.push_back(cell);
    return cells;
}

PieceCells::Item PieceCells::At(int cell) const {
    const auto found = mCells.find(cell);
    return found == mCells.end() ? nullptr : found->second->ItemData;
}

int PieceCells::CellOf(const ItemData& piece) const {
    for (const auto& [cell, box] : mCells)
        if (box->ItemData && box->ItemData->slot == piece.slot) return cell;
    return kNone;
}

int PieceCells::FirstFree() const {
    for (const auto& [cell, box] : mCells)
        if (!box->ItemData) return cell;
    return kNone;
}

std::vector<PieceCells::Item> PieceCells::Pieces() const {
    std::vector<Item> pieces;
    for (const auto& [cell, box] : mCells)
        if (box->ItemData) pieces.push_back(box->ItemData);
    return pieces;
}

std::vector<int> PieceCells::BagCells() const {
    std::vector<int> places;
    for (const Item& piece : Pieces()) places.push_back(piece->Index);
    return places;
}

}  // namespace VurHotfixRunTime
