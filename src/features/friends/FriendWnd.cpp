/*
 * Frames the friends feature as a window with two tabs, one for talks and one for finding friends,
 * and opens it from a hub button. It creates the two pages, ties each tab to its own reminder
 * sign, and tells the player when a friendship begins or ends. The lists themselves stay in
 * FriendController; this window only reacts to the events fired after they change.
 */
#include "features/friends/FriendWnd.h"

#include "engine/ui/TextLayout.h"
#include "features/friends/FriendController.h"
#include "features/friends/FriendWndEvent.h"
#include "features/friends/FriendWnd_Add.h"
#include "features/friends/FriendWnd_Talk.h"
#include "features/guide/GuideController.h"
#include "features/remind/RemindController.h"
#include "protocol/Friend.h"
#include "scenes/procedures/SceneController.h"
#include "ui/Window.h"
#include "ui/shared/Hub.h"
#include "ui/shared/OpenWindow.h"

namespace VurHotfixRunTime {

static const auto sType = Describe<FriendWnd, WindowBase>();
static const HubButton sButton{{.name = "Button_Character",
                                .press = [] { OpenWindow("FriendWnd"); },
                                .unlock = {{ClientBuildingType::Friend}},
                                .reminder = Build_Bubble::Friend}};

void FriendWnd::AfterInit() {
    engine::Node* tabs = Find("CC/Tag");
    SetTabRoot(tabs);
    auto& remind = Game::Get<RemindController>();
    // The Tab values serve as child indexes: Talk is 0 and Add is 1, so the enum must follow the
    // order of the nodes under CC/Tag.
    remind.CommonType(tabs->Child(Talk), Build_Bubble::Friend, Build_Child::Subset_0);
    remind.CommonType(tabs->Child(Add), Build_Bubble::Friend, Build_Child::Subset_1);
    RegisterEventClick("Button_Close", [this] { Close(); });
}

void FriendWnd::InitSubWindow() {
    AddRelation(Talk, CreateChildWindow<FriendWnd_Talk>(Find("CC/Info")));
    AddRelation(Add, CreateChildWindow<FriendWnd_Add>(Find("CC/Info")));
}

void FriendWnd::AfterShow() {
    TabWindowBase::AfterShow();
    Listen<FriendWndEvent::FriendDataAddEvent>(&FriendWnd::OnAdd);
    Listen<FriendWndEvent::FriendDataDelEvent>(&FriendWnd::OnDelete);
    if (Game::Get<SceneController>().SceneID == EProcedureType::House)
        Game::Get<GuideController>().CheckAndStartActionGuide(EActionGuideType::Friend);
}

void FriendWnd::OnAdd(const FriendWndEvent::FriendDataAddEvent& event) {
    constexpr int kNewFriend = 105;
    // The person has entered the list before the event fires, so his name can be read here; for
    // contacts and applicants no text appears.
    const auto* player = Game::Get<FriendController>().GetFriendPlayer(event.PlayerId);
    if (event.FdlType == Msg::FDListType::FdFriend && player)
        TipsWnd::ShowText(kNewFriend, engine::PlainWords(player->mPlayerBaseData->Name));
}

void FriendWnd::OnDelete(const FriendWndEvent::FriendDataDelEvent& event) {
    constexpr int kEnded = 107, kEndedByOther = 347;
    // The entry is gone by now, which is why the name comes from the event.
    if (event.FdlType == Msg::FDListType::FdFriend)
        TipsWnd::ShowText(event.isByOther ? kEndedByOther : kEnded, engine::PlainWords(event.name));
}

}  // namespace VurHotfixRunTime
