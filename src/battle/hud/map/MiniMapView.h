#pragma once
#include <set>

#include "engine/Node.h"

namespace engine {
class Image;
}
namespace Msg {
struct MapInfo;
struct MapObjectData;
}  // namespace Msg

namespace VurHotfixRunTime {

class DungeonMap;

// Draws the rooms and roads of a run's floor: what the party has seen, what stands there, where the party is.
//
//   mView.Use(Find("Content"), Find("Room"), Find("Road"));      // in AfterInit; both are copied into the place
//   mView.Show(scene.Map());                                     // the whole floor anew
//   mView.Place(scene.Map(), cell);                              // the party went on
class MiniMapView {
public:
    using Objects = std::vector<std::shared_ptr<Msg::MapObjectData>>;

    void Use(engine::Node* content, engine::Node* room, engine::Node* section);
    void OnTouchRoom(std::function<void(int roomID)> touched) { mTouched = std::move(touched); }
    // Draws the whole floor. Takes over from another view where the party has walked and whom it has beaten.
    void Show(const DungeonMap& map, const MiniMapView* known = nullptr);
    void Clear();
    // Marks where the party is, on a road at this cell. Returns false when it is still on the same piece.
    bool Place(const DungeonMap& map, int cell);
    // Shows what was explored, cleared or opened since the last call.
    void Refresh();
    // Removes the first monster where the party is, after the fight against it was won.
    void RemoveMonster();

    engine::Vec2 PartyPlace() const { return mParty ? mParty->place : engine::Vec2(); }
    std::optional<float> PartyTurn() const { return mPartyTurn; }  // degrees on a road; 0: walking to the right
    void ShowParty(engine::Image* marker) const;
    engine::Rect Bounds() const;               // the area that the rooms cover
    engine::Node* RoomNode(int roomID) const;  // null while the room is unknown

private:
    struct Piece {
        engine::Vec2 place;
        Objects objects;
        bool isPassed = false;
        engine::Ref<engine::Node> node;  // null while the piece is unknown
        std::string look, icon;          // look and icon as they are drawn now
    };
    struct Road {
        int fromRoomID, toRoomID;
        std::vector<Piece> sections;  // begin at the room with the lower number, as the server counts
    };
    using Looks = std::vector<int>;
    static Looks LooksOf(const Msg::MapInfo& floor);
    void Leave();
    void TakeOver(const MiniMapView& known);
    void Lay(const DungeonMap& map, int roomID, engine::Vec2 place);
    Objects Standing(const Piece& piece, bool isRoom) const;
    void ShowPiece(Piece& piece, const char* kind, engine::Node* original, const char* look);

    engine::Ref<engine::Node> mContent, mRoom, mSection;
    std::function<void(int roomID)> mTouched;
    std::shared_ptr<const Msg::MapInfo> mInfo;
    std::map<int, Piece> mRooms;
    std::map<int, Road> mRoads;
    std::set<int> mFallen;  // ids of objects that were beaten
    // Remembers the sections that the party has walked on floors that it has left, for example for a secret room. The
    // server sends such a floor anew: it is known by the objects that stand there.
    std::map<Looks, std::set<std::pair<int, size_t>>> mLeft;
    Piece* mParty = nullptr;
    std::optional<float> mPartyTurn;
};

}  // namespace VurHotfixRunTime
