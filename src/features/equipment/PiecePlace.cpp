#include "features/equipment/PiecePlace.h"

#include "features/followers/RetinueController.h"
#include "features/inventory/BagController.h"
#include "framework/Records.h"
#include "framework/messages/Same.h"
#include "protocol/Bag.h"
#include "protocol/Items.h"
#include "protocol/Retinue.h"
#include "rules/Rules.h"
#include "ui/items/ItemData.h"

namespace VurHotfixRunTime {

using Msg::BagTag;

namespace {

void Add(std::vector<std::shared_ptr<ItemData>>& pieces, const std::shared_ptr<const Msg::Slot>& slot) {
    if (!slot->Item || !slot->Item->EquipData) return;
    pieces.push_back(ItemData::Spawn());
    pieces.back()->Init(slot);
}

}  // namespace

// Finds the piece by its record's address: a changed piece has a new record, so an old record is found nowhere.
std::optional<PiecePlace> PlaceOf(const ItemData& piece) {
    if (!piece.slot) return std::nullopt;
    if (const auto bagTag = Game::Get<BagController>().GetItemBagType(piece.slot.get()))
        return PiecePlace{*bagTag, piece.slot->Index, 0};
    const auto& retinue = Game::Get<RetinueController>();
    for (const int unitId : retinue.ExistingRntourage()) {
        const RetinueInfo* follower = retinue.GetRetinueInfo(unitId);
        if (std::ranges::count(follower->mRetinueData->Slot, piece.slot))
            return PiecePlace{kWornByFollower, piece.slot->Index, follower->RId()};
    }
    return std::nullopt;
}

bool IsAlike(const ItemData& one, const ItemData& other) {
    const auto seen = [](const ItemData& piece) {
        Msg::Item item = *piece.slot->Item;
        Records::Replace(item.EquipData, [](Msg::EquipData& data) { data.IsOld = true; });
        return item;
    };
    return one.ID() == other.ID() && Msg::IsSame(seen(one), seen(other));
}

std::optional<PiecePlace> FindAgain(const ItemData& piece, const PiecePlace& before) {
    if (const auto place = PlaceOf(piece)) return place;
    for (const auto& one : PiecesOf(OwnerOf(before)))
        if (IsAlike(*one, piece)) return PlaceOf(*one);
    return std::nullopt;
}

int64_t OwnerOf(const PiecePlace& place) {
    if (place.rid) return place.rid;
    return place.bagTag == BagTag::Equipbar ? EquipOwner::kPlayer : EquipOwner::kBag;
}

std::vector<PiecePlace> PlacesToPutOn(int64_t owner, int index) {
    std::vector<PiecePlace> places{{BagTag::Box, index}};
    const auto piece = Game::Get<BagController>().GetBagItem(BagTag::Box, index);
    const auto worn = piece ? WornPiece(owner, piece->Part) : nullptr;
    if (worn) places.push_back(*PlaceOf(*worn));
    return places;
}

std::vector<std::shared_ptr<ItemData>> PiecesIn(BagTag bagTag) {
    std::vector<std::shared_ptr<ItemData>> pieces;
    for (const auto& slot : Game::Get<BagController>().GetItemOfBagtypeAndMainType(bagTag, ItemMainType::Equip))
        Add(pieces, slot);
    return pieces;
}

std::vector<std::shared_ptr<ItemData>> PiecesIn(const std::vector<std::shared_ptr<Msg::Slot>>& slots) {
    std::vector<std::shared_ptr<ItemData>> pieces;
    for (const auto& slot : slots) Add(pieces, slot);
    return pieces;
}

std::vector<std::shared_ptr<ItemData>> PiecesOf(int64_t owner) {
    if (owner == EquipOwner::kPlayer) return PiecesIn(BagTag::Equipbar);
    std::vector<std::shared_ptr<ItemData>> pieces;
    if (owner == EquipOwner::kBag) {
        pieces = PiecesIn(BagTag::Box);
        std::ranges::move(PiecesIn(BagTag::Pack), std::back_inserter(pieces));
    } else if (const RetinueInfo* follower = Game::Get<RetinueController>().GetRetinueInfo(owner)) {
        pieces = PiecesIn(follower->mRetinueData->Slot);
    }
    return pieces;
}

bool IsOrnament(const ItemData& piece) {
    constexpr int kOrnament = 3;
    return piece.SubType() == kOrnament;
}

// Returns the owner's pieces without ornaments, the best ones first; equal ones keep their order in the bags.
std::vector<std::shared_ptr<ItemData>> PiecesForTheSmith(int64_t owner) {
    auto pieces = PiecesOf(owner);
    std::erase_if(pieces, [](const auto& piece) { return IsOrnament(*piece); });
    std::ranges::stable_sort(pieces, std::greater(), [](const auto& piece) {
        return std::tuple(piece->Quality, piece->Level, Rules::MayWear(piece->ID(), piece->Quality));
    });
    return pieces;
}

int LevelOf(int64_t owner) {
    const RetinueInfo* follower = Game::Get<RetinueController>().GetRetinueInfo(owner);
    return follower ? follower->LV() : 0;
}

std::shared_ptr<ItemData> WornPiece(int64_t owner, int part) {
    for (const auto& piece : PiecesOf(owner))
        if (piece->Part == part) return piece;
    return nullptr;
}

std::vector<std::shared_ptr<Msg::Slot>> SlotsOf(int64_t owner) {
    if (owner == EquipOwner::kPlayer) {
        const auto bar = Game::Get<BagController>().GetBag(BagTag::Equipbar);
        return bar ? bar->Info : std::vector<std::shared_ptr<Msg::Slot>>();
    }
    const RetinueInfo* follower = Game::Get<RetinueController>().GetRetinueInfo(owner);
    return follower ? follower->mRetinueData->Slot : std::vector<std::shared_ptr<Msg::Slot>>();
}

}  // namespace VurHotfixRunTime
