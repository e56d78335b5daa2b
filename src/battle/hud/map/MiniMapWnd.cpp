#include "battle/hud/map/MiniMapWnd.h"

#include "battle/dungeon/PVEGameBuilder.h"
#include "battle/dungeon/map/MapHelper.h"
#include "battle/dungeon/map/PVEGameCtrlEvents.h"
#include "battle/hud/map/FightMainWnd_MiniMap.h"
#include "battle/run/PveBattleController.h"
#include "battle/run/PveBattleCtrlEvents.h"
#include "engine/RectTransform.h"
#include "features/inventory/BagController.h"
#include "protocol/PVE.h"
#include "rules/KnownItem.h"
#include "tables/catalogue/Items.h"
#include "ui/Window.h"
#include "ui/boxes/HeldQuestion.h"
#include "ui/widgets/UIHelper.h"

namespace VurHotfixRunTime {

static const auto sType = Describe<MiniMapWnd, WindowBase>();

void MiniMapWnd::AfterInit() {
    mView.Use(Find("Pieces"), Find("Room"), Find("Road"));
    mView.OnTouchRoom([this](int roomID) { PickRoom(roomID); });
    for (int direction = 0; direction < 4; ++direction)
        RegisterEventClick(engine::Format("Button_Direction{0}", direction), [direction] {
            Game::EventMgr().FireNow(PVEGameCtrlEvents::Touch2EnterNxRoomEvent{direction});
        });
    RegisterEventClick("Transfer", [this] { AskToOpen(); });
    RegisterEventClick("Button_Mid", [this] { AskToJump(); });
    RegisterEventClick("Close", [this] { AskToClose(); });
}

void MiniMapWnd::AfterShow() {
    Listen<PveBattleCtrlEvents::L2C_OpenMapEvent>(&MiniMapWnd::OnOpenMap);
    Listen<PveBattleCtrlEvents::L2C_NotifyOpenMapEvent>(&MiniMapWnd::OnNotifyOpenMap);
    Listen<PveBattleCtrlEvents::SrvNotifyUpdateMemberEvent>(&MiniMapWnd::ShowWaysOut);
    mTransferState = false;
    SelectID = -1;
    ShowButtons();
    ShowItemCount();
    if (!mScene) return;
    const DungeonMap& map = mScene->Map();
    mView.Show(map, mKnown);
    mView.PlaceParty(map, map.TrueGrid(MapHelper::Position2Grid(mScene->Party().Position())));
    CentreOnParty();
    ShowWaysOut();
}

// Shows buttons for the exits that the player may take; called again when the party's leader changes.
void MiniMapWnd::ShowWaysOut() {
    const uint32_t ways = mTransferState ? 0 : FightMainWnd_MiniMap::WaysOut(mScene);
    SetActive("DirectionNode", ways != 0);
    for (int direction = 0; direction < 4; ++direction)
        SetActive(engine::Format("Button_Direction{0}", direction), ways >> direction & 1);
}

// Scrolls to the party. The list is one page larger than the floor, so that every room can be scrolled to the middle.
void MiniMapWnd::CentreOnParty() {
    engine::Node* pieces = Find("Pieces");
    const float scale = pieces->LocalScale().x;
    auto* list = Find<engine::ScrollView>("MapNode");
    const engine::Rect floor = mView.Bounds();
    const engine::Vec2 page = list->Viewport()->Rect()->Size(), size = page + floor.Size() * scale;
    list->Content()->Rect()->SetSize(size);
    const engine::Vec2 middle = floor.Centre() * scale;
    pieces->SetLocalPosition({-middle.x, -middle.y, 0});

    const engine::Vec2 party = mView.PartyPlace(), marked = party * scale - middle;
    Find("Current")->SetLocalPosition({marked.x, marked.y, 0});
    mView.ShowParty(Find<engine::Image>("Current"));
    const engine::Vec2 way = party - floor.Min();
    list->SetPosition({floor.width > 0 ? way.x / floor.width : 0.5f, floor.height > 0 ? way.y / floor.height : 0.5f});
}

void MiniMapWnd::ShowItemCount() {
    const ItemBase* item = ItemBaseManager::instance().Find(KnownItem::SpeedCharm);
    SetIcon("Icon", EIconType::Item, item ? item->icon : "");
    SetText("Text_Count", engine::Format("x{0}", Game::Get<BagController>().GetArticleNum(KnownItem::SpeedCharm)));
}

// ---- The item that opens the map

// Shows the button that uncovers the map; after that, the button that jumps to the chosen room.
void MiniMapWnd::ShowButtons() {
    SetActive("Transfer", !mTransferState);
    SetActive("Button_Mid", mTransferState);
    UIHelper::GreyImage(Find<engine::Image>("Button_Mid"), SelectID < 0);
}

void MiniMapWnd::AskToOpen() {
    constexpr int kAsk = 723, kNotOnRoads = 727, kNoItem = 730, kCamping = 931, kNotLeading = 549;
    if (mTransferState || !mScene || PveBattleController::IsFighting()) return;
    // Only the leader may jump: the whole party goes along.
    if (!Game::Get<PveBattleController>().IsLeader()) return TipsWnd::ShowText(kNotLeading);
    if (mScene->CurrentStatus() == PVEGameBuilder::EStatus::Camp) return TipsWnd::ShowText(kCamping);
    if (!mScene->Map().CurrentRoom()) return TipsWnd::ShowText(kNotOnRoads);
    if (Game::Get<BagController>().GetArticleNum(KnownItem::SpeedCharm) < 1) return TipsWnd::ShowText(kNoItem);
    mQuestion = HoldQuestion(CommonHelper::GetTranslate(kAsk), [this] {
        if (!mTransferState) mSpend.Press([] { Game::Get<PveBattleController>().C2LOpenMap(); });
    });
}

void MiniMapWnd::OnOpenMap() {
    mTransferState = true;
    ShowButtons();
    ShowWaysOut();
    ShowItemCount();
}

void MiniMapWnd::PickRoom(int roomID) {
    if (!mTransferState || roomID == mScene->Map().CurrentRoomID()) return;
    if (engine::Node* before = mView.RoomNode(SelectID)) SetActive("Room_Select", false, before);
    SetActive("Room_Select", true, mView.RoomNode(roomID));
    SelectID = roomID;
    ShowButtons();
}

void MiniMapWnd::AskToJump() {
    constexpr int kAsk = 725;
    if (SelectID < 0) return;
    mQuestion = HoldQuestion(CommonHelper::GetTranslate(kAsk), [room = SelectID] {
        Game::Get<PveBattleController>().C2LJumpRoom(room);
        Game::WindowsMgr().CloseWindow<MiniMapWnd>();
    });
}

void MiniMapWnd::AskToClose() {
    constexpr int kAsk = 724;
    if (!mTransferState) return Close();
    mQuestion = HoldQuestion(CommonHelper::GetTranslate(kAsk), [] { Game::WindowsMgr().CloseWindow<MiniMapWnd>(); });
}

}  // namespace VurHotfixRunTime
