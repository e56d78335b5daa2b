#include "battle/hud/map/MiniMapView.h"

#include <numbers>

#include "battle/dungeon/map/DungeonMap.h"
#include "engine/ui/Controls.h"
#include "rules/SceneObject.h"
#include "startup/basics/Utility.h"
#include "startup/log/Logger.h"
#include "tables/catalogue/Scenes.h"
#include "ui/framework/PointerListener.h"
#include "ui/pictures/AtlasHelper.h"
#include "world/ExtraParams.h"
#include "world/builders/GameDefine.h"

namespace VurHotfixRunTime {

namespace {

constexpr float kRoomToRoad = 24, kSection = 18;  // distances on the map, between centres of pieces
constexpr engine::Vec2 kWays[]{{0, 1}, {1, 0}, {0, -1}, {-1, 0}};
bool IsMonster(const Msg::MapObjectData& object) {
    const SceneObjectBase* row = RowOf(object);
    return row && row->Type == ESceneObjType::Monster;
}

const char* MonsterIcon(const Msg::MapObjectData& monster) { return monster.IsBoss ? "mapicon_boss" : "mapicon_mst"; }

// Returns an object's icon, alone or together with a monster that guards it.
std::string IconOf(const Msg::MapObjectData& object, const Msg::MapObjectData* monster) {
    const SceneObjectBase* row = RowOf(object);
    const MapIconBase* icons = row ? MapIconBaseManager::instance().Find(row->Type) : nullptr;
    if (!icons) return {};
    if (monster && monster->IsBoss && icons->boss == 1) return "mapicon_boss";
    const auto& names = monster ? icons->overlayIcon.iconName : icons->icon.iconName;
    if (names.empty()) return {};
    return row->ClearType >= 1 ? names.front() : names.back();
}

std::string IconOf(const MiniMapView::Objects& objects) {
    if (objects.empty()) return {};
    const Msg::MapObjectData& first = *objects.front();
    const SceneObjectBase* row = RowOf(first);
    if (objects.size() > 1) {
        const bool isSecondMonster = IsMonster(*objects[1]);
        return IconOf(isSecondMonster ? first : *objects[1], isSecondMonster ? objects[1].get() : &first);
    }
    if (row && !row->SearchIcon.empty()) return row->SearchIcon;
    return IsMonster(first) ? MonsterIcon(first) : IconOf(first, nullptr);
}

}  // namespace

static void RefreshMapIcon(const std::string& name, engine::Image* icon) {
    Utility::GameObj::SetActive(icon, !name.empty());
    if (!icon || name.empty()) return;
    icon->sprite = AtlasHelper::GetSprite(AtlasHelper::FightMain, name);
    icon->SetNativeSize();
}

void MiniMapView::Use(engine::Node* content, engine::Node* room, engine::Node* section) {
    mContent = content;
    mRoom = room;
    mSection = section;
}

// ---- The floor's rooms and roads

void MiniMapView::Show(const DungeonMap& map, const MiniMapView* known) {
    Leave();
    mInfo = map.Info();
    if (!mInfo) return;
    if (map.GetRoomDataByID(mInfo->BornRoomID))
        Lay(map, mInfo->BornRoomID, {});
    else
        Logger::LogErrorFormat("找不到出生房间数据 ID = {0}", mInfo->BornRoomID);
    if (known && known->mInfo == mInfo) TakeOver(*known);
    if (const auto left = mWalked.find(LooksOf(*mInfo)); left != mWalked.end())
        for (auto& [id, road] : mRoads)
            for (size_t section = 0; section < road.sections.size(); ++section)
                road.sections[section].isPassed |= left->second.contains({id, section});
    Refresh();
}

MiniMapView::Looks MiniMapView::LooksOf(const Msg::MapInfo& floor) {
    Looks looks{static_cast<int>(floor.MapID), floor.BornRoomID};
    const auto add = [&looks](const Objects& objects) {
        for (const auto& object : objects)
            if (object) looks.insert(looks.end(), {object->MapObjectID, static_cast<int>(object->SceneObjectID)});
    };
    for (const auto& room : floor.Rooms)
        if (room) add(room->Obstacles);
    for (const auto& road : floor.Roads)
        if (road) add(road->Obstacles);
    return looks;
}

void MiniMapView::TakeOver(const MiniMapView& known) {
    mFallen = known.mFallen;
    for (const auto& [id, road] : known.mRoads)
        for (size_t section = 0; section < road.sections.size(); ++section)
            mRoads[id].sections[section].isPassed = road.sections[section].isPassed;
}

void MiniMapView::Clear() {
    Leave();
    mWalked.clear();
}

void MiniMapView::Leave() {
    if (mInfo)
        for (auto& walked = mWalked[LooksOf(*mInfo)]; const auto& [id, road] : mRoads)
            for (size_t section = 0; section < road.sections.size(); ++section)
                if (road.sections[section].isPassed) walked.insert({id, section});
    for (auto& [id, room] : mRooms)
        if (room.node) room.node->Destroy();
    for (auto& [id, road] : mRoads)
        for (auto& section : road.sections)
            if (section.node) section.node->Destroy();
    mRooms.clear();
    mRoads.clear();
    mFallen.clear();
    mInfo = nullptr;
    mParty = nullptr;
    mPartyTurn.reset();
}

// Places a room on the map, then its neighbours. A room that several ways lead to lies where the first of them ends.
void MiniMapView::Lay(const DungeonMap& map, int roomID, engine::Vec2 place) {
    const auto room = map.GetRoomDataByID(roomID);
    if (!room) return Logger::LogErrorFormat("找不到房间数据 ID = {0}", roomID);
    mRooms[roomID] = {place, room->Obstacles};
    for (const auto& [direction, roadID] : room->Direction2RoadID) {
        const auto data = map.GetRoadDataByID(roadID);
        const auto* end = room->Direction2RoomID.Find(direction);
        if (mRoads.contains(roadID)) continue;
        if (!data || !end || direction < 0 || direction >= static_cast<int>(std::size(kWays))) {
            Logger::LogErrorFormat("找不到道路数据 Dir = {0} ID = {1}", direction, roadID);
            continue;
        }
        const engine::Vec2 way = kWays[direction];
        const int count = std::max(data->SectionNum - GameDefine::DoorNum, 0);
        Road& road = mRoads[roadID];
        road = {roomID, *end, {}};
        for (int index = 0; index < count; ++index)
            road.sections.push_back({place + way * (kRoomToRoad + kSection * static_cast<float>(index))});
        if (roomID > *end) std::ranges::reverse(road.sections);
        for (const auto& object : data->Obstacles) {
            if (!object || !object->Pos) continue;
            const int index = object->Pos->XGrid / ExtraParams::RoadSectionGridNum - 1;
            if (index >= 0 && index < count) road.sections[static_cast<size_t>(index)].objects.push_back(object);
        }
        const float length = 2 * kRoomToRoad + kSection * static_cast<float>(count - 1);
        if (!mRooms.contains(*end)) Lay(map, *end, place + way * length);
    }
}

void MiniMapView::Refresh() {
    if (!mInfo) return;
    std::set<int> seen, known;
    for (const auto& room : mInfo->Rooms)
        if (room && (room->IsReachable || room->RoomID == mInfo->BornRoomID)) seen.insert(room->RoomID);
    known = seen;
    for (auto& [id, road] : mRoads) {
        const bool isSeen = seen.contains(road.fromRoomID) || seen.contains(road.toRoomID);
        if (!isSeen && !mInfo->IsOpenMap) continue;
        known.insert({road.fromRoomID, road.toRoomID});
        const bool isPassed = seen.contains(road.fromRoomID) && seen.contains(road.toRoomID);
        for (Piece& section : road.sections)
            ShowPiece(section, "Road", mSection, isPassed || section.isPassed ? "Road_Pass" : "Road_UnPass");
    }
    for (auto& [id, room] : mRooms) {
        if (!known.contains(id) && !mInfo->IsOpenMap) continue;
        const bool isNew = !room.node;
        const bool isBorn = id == mInfo->BornRoomID;
        ShowPiece(room, "Room", mRoom, isBorn ? "Room_Born" : seen.contains(id) ? "Room_Pass" : "Room_UnPass");
        if (!isNew || !mTouched) continue;
        room.node->Add<engine::TouchArea>();
        PointerListener::SetClick(room.node.get(), [this, id = id] { mTouched(id); });
    }
}

// Draws a piece anew if its look or icon has changed.
void MiniMapView::ShowPiece(Piece& piece, const char* kind, engine::Node* original, const char* look) {
    const std::string icon = IconOf(VisibleObjects(piece, original == mRoom));
    if (piece.node && piece.look == look && piece.icon == icon) return;
    piece.look = look;
    piece.icon = icon;
    if (!piece.node) {
        piece.node = original->Clone(mContent.get());
        piece.node->SetActive(true);
        piece.node->SetLocalPosition({piece.place.x, piece.place.y, 0});
    }
    for (const char* one : {"_UnPass", "_Pass", "_Born"})
        Utility::GameObj::SetActive(piece.node->Find(std::string(kind) + one), std::string(kind) + one == look);
    RefreshMapIcon(icon, piece.node->Find<engine::Image>("MapIcon"));
}

// Returns the objects to draw in a room or on a road section. Traps on roads are left out until somebody notices them.
MiniMapView::Objects MiniMapView::VisibleObjects(const Piece& piece, bool isRoom) const {
    Objects standing;
    for (const auto& object : piece.objects) {
        if (!object || object->IsDestroy || mFallen.contains(object->MapObjectID)) continue;
        const SceneObjectBase* row = RowOf(*object);
        const bool isHidden = !isRoom && row && row->Type == ESceneObjType::Trap && !object->IsShow;
        if (row && !isHidden) standing.push_back(object);
    }
    return standing;
}

// ---- The party's place on the map

bool MiniMapView::PlaceParty(const DungeonMap& map, int cell) {
    Piece* piece = nullptr;
    mPartyTurn.reset();
    if (const auto& room = map.CurrentRoom()) {
        if (const auto found = mRooms.find(room->RoomID); found != mRooms.end()) piece = &found->second;
    } else if (const auto found = mRoads.find(map.CurrentRoadID()); found != mRoads.end()) {
        auto& sections = found->second.sections;
        const int last = static_cast<int>(sections.size()) - 1;
        if (last >= 0)
            piece = &sections[static_cast<size_t>(std::clamp(cell / ExtraParams::RoadSectionGridNum - 1, 0, last))];
        const auto from = mRooms.find(map.FromRoomID());
        if (piece && from != mRooms.end()) {
            const engine::Vec2 way = piece->place - from->second.place;
            mPartyTurn = std::atan2(way.y, way.x) * 180 / std::numbers::pi_v<float>;
        }
    }
    if (!piece || piece == mParty) return false;
    mParty = piece;
    mParty->isPassed = true;
    Refresh();
    return true;
}

// Shows the party's marker; on a road it is an arrow in the party's direction.
void MiniMapView::ShowParty(engine::Image* marker) const {
    marker->sprite =
        AtlasHelper::GetSprite(AtlasHelper::FightMain, mPartyTurn ? "battle_map_team2" : "battle_map_team");
    marker->node()->SetLocalEulerAngles({0, 0, mPartyTurn.value_or(0)});
}

void MiniMapView::RemoveMonster() {
    if (!mParty) return;
    const auto monster = std::ranges::find_if(mParty->objects, [this](const auto& object) {
        return object && !object->IsDestroy && !mFallen.contains(object->MapObjectID) && IsMonster(*object);
    });
    if (monster == mParty->objects.end()) return;
    mFallen.insert((*monster)->MapObjectID);
    Refresh();
}

engine::Node* MiniMapView::RoomNode(int roomID) const {
    const auto room = mRooms.find(roomID);
    return room == mRooms.end() ? nullptr : room->second.node.get();
}

engine::Rect MiniMapView::Bounds() const {
    engine::Vec2 low, high;
    for (const auto& [id, room] : mRooms) {
        low = {std::min(low.x, room.place.x), std::min(low.y, room.place.y)};
        high = {std::max(high.x, room.place.x), std::max(high.y, room.place.y)};
    }
    return {low.x, low.y, high.x - low.x, high.y - low.y};
}

}  // namespace VurHotfixRunTime
