#pragma once
#include "standard.h"

namespace Msg {
struct Slot;
enum class BagTag : int32_t;
}  // namespace Msg

namespace VurHotfixRunTime {

class ItemData;

// Whose equipment a window works on: the player's bags, what he wears, or, with his RId, what a follower wears.
namespace EquipOwner {
constexpr int64_t kBag = 0, kPlayer = 1;
}

constexpr Msg::BagTag kWornByFollower{-1};  // in place of a bag

// Where a piece of equipment is, or any other thing of the bags, as every request names it.
struct PiecePlace {
    Msg::BagTag bagTag;
    int index;
    int64_t rid = 0;  // the follower; 0 for none

    bool operator==(const PiecePlace&) const = default;
};

// None when it is gone, or something else lies there by now.
std::optional<PiecePlace> PlaceOf(const ItemData& piece);

// The same where its bag may have come whole since: it may lie in another cell now, and its contents tell which it is.
// None when it has changed as well.
std::optional<PiecePlace> FindAgain(const ItemData& piece, const PiecePlace& before);
// In all but whether the player has seen them.
bool IsAlike(const ItemData& one, const ItemData& other);

int64_t OwnerOf(const PiecePlace& place);

// What lies in this cell of the main bag changes places with what the owner wears in its stead.
std::vector<PiecePlace> PlacesToPutOn(int64_t owner, int index);

bool IsOrnament(const ItemData& piece);

std::vector<std::shared_ptr<ItemData>> PiecesIn(Msg::BagTag bagTag);
std::vector<std::shared_ptr<ItemData>> PiecesIn(const std::vector<std::shared_ptr<Msg::Slot>>& slots);
// What the owner wears, one for each part of the body; of the bags, all their equipment, the main one's first.
std::vector<std::shared_ptr<ItemData>> PiecesOf(int64_t owner);
// The same without ornaments, the best ones first: what the smith works on.
std::vector<std::shared_ptr<ItemData>> PiecesForTheSmith(int64_t owner);
// For whose level pieces are marked; 0: the player's.
int LevelOf(int64_t owner);
std::shared_ptr<ItemData> WornPiece(int64_t owner, int part);  // or none
// What one of them wears, as the server keeps it: his suits count it.
std::vector<std::shared_ptr<Msg::Slot>> SlotsOf(int64_t owner);

}  // namespace VurHotfixRunTime
