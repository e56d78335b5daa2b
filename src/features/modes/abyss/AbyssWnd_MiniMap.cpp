#include "features/modes/abyss/AbyssWnd_MiniMap.h"

#include "battle/dungeon/map/DungeonMap.h"
#include "engine/RectTransform.h"
#include "framework/Records.h"
#include "protocol/PVE.h"
#include "ui/Window.h"

namespace VurHotfixRunTime {

static const auto sType = Describe<AbyssWnd_MiniMap, WindowBase>();

void AbyssWnd_MiniMap::AfterInit() {
    mView.Use(Find("Pieces"), Find("Room"), Find("Road"));
    mView.OnTouchRoom([this](int roomID) { ClickRoom(roomID); });
    RegisterEventClick("ShowMap", [this] { ShowWhole(true); });
    RegisterEventClick("FullScreenMap", [this] { ShowWhole(false); });
}

void AbyssWnd_MiniMap::AfterShow() {
    mView.Clear();
    SelectID = -1;
    if (!m_MapInfo) return TellBoss(0);
    const auto known = std::make_shared<Msg::MapInfo>(*m_MapInfo);
    known->IsOpenMap = true;
    mView.Show(DungeonMap(known));
    ShowWhole(false);
    for (const auto& room : known->Rooms)
        if (SelectID < 0) ClickRoom(room->RoomID);
    if (SelectID < 0) TellBoss(0);
}

void AbyssWnd_MiniMap::BeforeClose() {
    ShowWhole(false);
    mView.Clear();
}

// Fills the screen with the map, or puts it back into the page: as large as fits there, but never too small for a
// finger.
void AbyssWnd_MiniMap::ShowWhole(bool isWhole) {
    const float rim = isWhole ? 96 : 60;  // the whole map leaves room for the hint below it
    constexpr float kSmallest = 1.5f, kUsual = 1.9f, kLargest = 3.5f;
    const engine::Rect floor = mView.Bounds();
    const engine::Vec2 needed = floor.Size() + engine::Vec2{rim, rim};
    auto* list = Find<engine::ScrollView>("MapNode");
    engine::Node* pieces = Find("Pieces");
    engine::Node* whole = Find("FullScreenMap");
    SetActive(whole, isWhole);
    pieces->SetParent(isWhole ? whole : list->Content(), false);
    const engine::Vec2 page = (isWhole ? whole : list->Viewport())->Rect()->Size();
    const float fitting = std::min(page.x / needed.x, page.y / needed.y);
    const float scale = isWhole ? std::min(fitting, kLargest) : std::clamp(fitting, kSmallest, kUsual);
    if (!isWhole) {
        list->Content()->Rect()->SetSize({std::max(needed.x * scale, page.x), std::max(needed.y * scale, page.y)});
        list->SetPosition({0.5f, 0.5f});
    }
    const engine::Vec2 middle = floor.Centre() * scale;
    pieces->SetLocalScale({scale, scale, 1});
    pieces->SetLocalPosition({-middle.x, -middle.y, 0});
}

// Chooses the touched room's boss; does nothing in a room without one.
void AbyssWnd_MiniMap::ClickRoom(int roomID) {
    const auto room = Records::Find(m_MapInfo->Rooms, &Msg::MapRoomData::RoomID, roomID);
    if (!room) return;
    const auto boss =
        std::ranges::find_if(room->Obstacles, [](const auto& object) { return object && object->IsBoss; });
    if (boss == room->Obstacles.end()) return;
    if (engine::Node* before = mView.RoomNode(SelectID)) SetActive("Room_Select", false, before);
    SetActive("Room_Select", true, mView.RoomNode(roomID));
    SelectID = roomID;
    TellBoss(static_cast<int>((*boss)->SceneObjectID));
}

}  // namespace VurHotfixRunTime
