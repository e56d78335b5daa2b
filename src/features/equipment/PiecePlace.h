#pragma once
#include "standard.h"

namespace Msg {
struct Slot;
enum class BagTag : int32_t;
}  // namespace Msg

namespace VurHotfixRunTime {

class ItemData;

// Whose equipment a window works on: the bags', the player's, or, named by the follower's RId, a follower's.
namespace EquipOwner {
constexpr int64_t kBag = 0, kPlayer = 1;
}

constexpr Msg::BagTag kWornByFollower{-1};  // stands for the bag if a follower wears the piece

// The place of a piece of equipment, or of any other item in the bags, as every request names it.
struct PiecePlace {
    Msg::BagTag bagTag;
    int index;
    int64_t rid = 0;  // the follower; 0 for none

    bool operator==(const PiecePlace&) const = default;
};

// Returns where the piece lies or is worn; nullopt if the piece is gone or has changed.
std::optional<PiecePlace> PlaceOf(const ItemData& piece);

// Finds the piece even if its whole bag has arrived anew: the piece may lie in another cell now, and is known by its
// contents. Returns nullopt if these have changed as well.
std::optional<PiecePlace> FindAgain(const ItemData& piece, const PiecePlace& before);
// Whether two pieces are alike in all but whether the player has seen them.
bool IsAlike(const ItemData& one, const ItemData& other);

int64_t OwnerOf(const PiecePlace& place);

// Returns the places that change when the owner puts on the piece in this cell of the main bag.
std::vector<PiecePlace> PlacesToPutOn(int64_t owner, int index);

bool IsOrnament(const ItemData& piece);

std::vector<std::shared_ptr<ItemData>> PiecesIn(Msg::BagTag bagTag);
std::vector<std::shared_ptr<ItemData>> PiecesIn(const std::vector<std::shared_ptr<Msg::Slot>>& slots);
// Returns what the owner wears, one for each part of the body; for kBag, all pieces, the main bag's first.
std::vector<std::shared_ptr<ItemData>> PiecesOf(int64_t owner);
// Returns the owner's pieces without ornaments, the best ones first: what the smith works on.
std::vector<std::shared_ptr<ItemData>> PiecesForTheSmith(int64_t owner);
// Returns the follower's level, by which lists mark the pieces that he can wear; 0 for the player and the bags.
int LevelOf(int64_t owner);
std::shared_ptr<ItemData> WornPiece(int64_t owner, int part);  // null if nothing is worn
// Returns the server's records of what the player or a follower wears; windows count his suits by them.
std::vector<std::shared_ptr<Msg::Slot>> SlotsOf(int64_t owner);

}  // namespace VurHotfixRunTime
