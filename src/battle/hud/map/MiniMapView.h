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
//   mView.Use(Find("Content"), Find("Room"), Find("Road"));      // in AfterInit: Room and Road are copied into Content
//   mView.Show(scene.Map());                                     // draws the whole floor
//   mView.PlaceParty(scene.Map(), cell);                         // after each step of the party
class MiniMapView {
public:
    using Objects = std::vector<std::shared_ptr<Msg::MapObjectData>>;

    void Use(engine::Node* content, engine::Node* room, engine::Node* section);
    void OnTouchRoom(std::function<void(int roomID)> touched) { mTouched = std::move(touched); }
    // Draws the whole floor. Copies walked roads and beaten monsters from another view of this floor, if given.
    void Show(const DungeonMap& map, const MiniMapView* known = nullptr);
    void Clear();
    // Notes the party's room, or its road section by the cell. Returns false if the party is still in the same place.
    bool PlaceParty(const DungeonMap& map, int cell);
    // Shows what was explored, cleared or opened since the last call.
    void Refresh();
    // Removes the first monster where the party is, after the fight against it was won.
    void RemoveMonster();

    engine::Vec2 PartyPlace() const { return mParty ? mParty->place : engine::Vec2(); }
    std::optional<float> PartyTurn() const { return mPartyTurn; }  // direction on a road, in degrees; 0: to the right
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
        std::vector<Piece> sections;  // ordered from the room with the lower id
    };
    using Looks = std::vector<int>;
    static Looks LooksOf(const Msg::MapInfo& floor);
    void Leave();
    void TakeOver(const MiniMapView& known);
    void Lay(const DungeonMap& map, int roomID, engine::Vec2 place);
    Objects VisibleObjects(const Piece& piece, bool isRoom) const;
    void ShowPiece(Piece& piece, const char* kind, engine::Node* original, const char* look);

    engine::Ref<engine::Node> mContent, mRoom, mSection;
    std::function<void(int roomID)> mTouched;
    std::shared_ptr<const Msg::MapInfo> mInfo;
    std::map<int, Piece> mRooms;
    std::map<int, Road> mRoads;
    std::set<int> mFallen;  // ids of objects that were beaten
    // Keeps which road sections the party has walked on floors that it left, for example for a secret room. When the
    // party returns, the server sends the floor anew: LooksOf recognises it by its objects.
    std::map<Looks, std::set<std::pair<int, size_t>>> mWalked;
    Piece* mParty = nullptr;
    std::optional<float> mPartyTurn;
};

}  // namespace VurHotfixRunTime
