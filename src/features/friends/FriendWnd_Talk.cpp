/*
 * Shows the friends or the contacts as rows beside the talk with one chosen person. The partner's
 * id is kept in FriendController as its chat object, which also decides which lines count as read,
 * so the page, its rows and the controller agree on who is open. RefreshWnd chooses the partner
 * and tab, ShowPartner opens his talk, and RefreshView redraws names, counts and marks without
 * changing the choice. Events of the controller lead to one of these, depending on whether the
 * open talk is affected.
 */
#include "features/friends/FriendWnd_Talk.h"

#include "engine/ui/TextLayout.h"
#include "features/chat/ChatEvent.h"
#include "features/friends/FriendController.h"
#include "features/friends/FriendWnd.h"
#include "features/friends/FriendWndEvent.h"
#include "protocol/Friend.h"
#include "scenes/procedures/SceneController.h"
#include "ui/Window.h"
#include "ui/people/PersonCell.h"
#include "ui/shared/Checks.h"
#include "ui/shared/JumpWndHelper.h"
#include "ui/widgets/UIHelper.h"

namespace VurHotfixRunTime {

namespace {

const auto sType = Describe<FriendWnd_Talk, WindowBase>();

FriendController& Friends() { return Game::Get<FriendController>(); }
const FriendController::People& PeopleOf(bool isFriend) {
    return isFriend ? Friends().Friends() : Friends().Contacts();
}
// 0 stands for nobody, as it does in SetChatObject.
int64_t FirstOf(const FriendController::People& people) { return people.empty() ? 0 : people.front().PlayerID(); }

}  // namespace

void FriendWnd_Talk::AfterInit() {
    mFriends.Use(Find("FriendView"), nullptr, "SelectBg");
    mFriends.OnSelect([this](int64_t playerId) { ShowPartner(playerId); });
    mTalk.Use(Find("ChatInfo"));
    for (const bool isFriend : {true, false})
        RegisterEventClick(Find("Tag")->Child(isFriend ? 0 : 1), [this, isFriend] {
            // A click on the open tab must not throw the player out of his present talk. Switching
            // opens the first talk of the other list, or none if that list is empty.
            if (isFriend == IsFriend) return;
            ChangeTab(isFriend);
            ShowPartner(FirstOf(PeopleOf(isFriend)));
        });
    RegisterEventClick(Find("Button_Send", Find("NoFriend")),
                       [] { Game::WindowsMgr().ShowWindow<FriendWnd>(FriendWnd::Add); });
}

void FriendWnd_Talk::AfterShow() {
    Listen<FriendWndEvent::FriendDataAddEvent>(&FriendWnd_Talk::OnAdd);
    Listen<FriendWndEvent::FriendDataDelEvent>(&FriendWnd_Talk::OnDelete);
    Listen<FriendWndEvent::FriendDataUpdateEvent>(&FriendWnd_Talk::RefreshView);
    Listen<FriendWndEvent::ContactEvent>(&FriendWnd_Talk::RefreshView);
    Listen<ChatEvent::PrivateChatBroadcastEvent>(&FriendWnd_Talk::RefreshView);
    RefreshWnd();
}

void FriendWnd_Talk::BeforeClose() {
    // Without this, lines that arrive while the page is closed would still count as read.
    Friends().SetChatObject(0);
    mFriends.Deselect();
    mFriends.Clear();
    mTalk.Close();
}

// Shows the talk that StartTalk has chosen, even if the partner is not in the lists yet; else the first talk.
void FriendWnd_Talk::RefreshWnd() {
    int64_t partner = Friends().ChatObject();
    if (!partner) partner = FirstOf(Friends().Friends());
    if (!partner) partner = FirstOf(Friends().Contacts());
    SetActive("Bg", partner != 0);
    SetActive("NoFriend", partner == 0);
    if (!partner) return;
    // A partner who is not a friend, even one in neither list, leads to the tab of contacts, where
    // ChangeTab requests the current list.
    ChangeTab(Friends().GetFriendPlayer(partner) != nullptr);
    ShowPartner(partner);
}

void FriendWnd_Talk::ShowPartner(int64_t playerId) {
    // Comes first because RefreshView takes the partner's name, the highlighted row and the unread
    // marks from the controller.
    Friends().SetChatObject(playerId);
    const auto* player = Friends().GetPlayer(playerId);
    SetActive("ChatInfo", playerId != 0);
    // A partner who is not listed yet gets an empty talk, so one can begin writing to him. With 0
    // the talk is only hidden.
    if (playerId) mTalk.ShowPrivate(playerId, player ? player->mChatMessages : RecordList<ChatMessage>());
    RefreshView();
}

// ---- The list of friends or contacts

void FriendWnd_Talk::ChangeTab(bool isFriend) {
    // The answer arrives as ContactEvent, which calls RefreshView and not this method, so it does
    // not set off another request.
    if (!isFriend) Friends().ReqFriendContact();
    IsFriend = isFriend;
    for (const bool tab : {true, false}) TagTool::SetTagType(Find("Tag")->Child(tab ? 0 : 1), tab == isFriend);
}

void FriendWnd_Talk::RefreshView() {
    constexpr int kMostFriends = 1, kMostContacts = 3;  // rows of MixedBase
    const auto& people = PeopleOf(IsFriend);
    const auto* partner = Friends().GetPlayer(Friends().ChatObject());
    SetText("PartnerText", partner ? engine::PlainWords(partner->mPlayerBaseData->Name) : "");
    SetText("FriNumText", engine::Format("{0}/{1}", people.size(),
                                         CommonHelper::GetMixedBase(IsFriend ? kMostFriends : kMostContacts)));
    SetActive("NobodyText", people.empty());
    for (const bool tab : {true, false})
        SetActive("Alert", FriendController::HasUnread(PeopleOf(tab)), Find("Tag")->Child(tab ? 0 : 1));
    // Rows are keyed by copied ids, and each looks its person up again, because the controller
    // sorts and moves its entries.
    std::vector<int64_t> ids;
    for (const auto& player : people) ids.push_back(player.PlayerID());
    mFriends.Fill(ids, std::identity(), [this](engine::Node* row, int64_t playerId) {
        if (const auto* player = Friends().GetPlayer(playerId)) ShowRow(row, *player);
    });
}

void FriendWnd_Talk::ShowRow(engine::Node* row, const FriendMessageData& player) {
    const int64_t id = player.PlayerID();
    PersonCell::Show(Find("Person", row), PersonInfo::Of(*player.mPlayerBaseData));
    SetActive("SelectBg", id == Friends().ChatObject(), row);
    SetActive("Alert", player.IsRemind, row);
    // Contacts can be asked to become friends; visiting the farm and deleting are for friends
    // only.
    SetActive("Add", !IsFriend, row);
    SetActive("Farm", IsFriend, row);
    SetActive("Del", IsFriend, row);
    // The grey image only shows the lock; the click handler below checks it again before a visit.
    UIHelper::GreyImage(Find<engine::Image>("Farm", row), Features::IsLocked(ClientBuildingType::Farm, 0));
    RegisterEventClick(Find("CheckInfo", row), [id] { Friends().ReqViewPlayerData(id); });
    RegisterEventClick(Find("Add", row), [id] { Friends().ReqAskBeFriendData(id); });
    RegisterEventClick(Find("Del", row), [this, id] { AskToDelete(id); });
    RegisterEventClick(Find("Farm", row), [id] {
        if (CheckUnlocked(ClientBuildingType::Farm)) Visit(id);
    });
}

void FriendWnd_Talk::Visit(int64_t playerId) {
    const auto& scene = Game::Get<SceneController>();
    if (!scene.CheckAtHome()) return;
    // Noted before the visit starts, because the scene afterwards may be a different one.
    const bool isOnFarm = scene.SceneID == EProcedureType::Farm;
    Features::VisitFarm(playerId);
    if (isOnFarm) Game::WindowsMgr().CloseWindow<FriendWnd>();  // a visit from the town closes FriendWnd by itself
}

void FriendWnd_Talk::AskToDelete(int64_t playerId) {
    constexpr int kSure = 109;
    // The name is needed for the question, so nothing is asked about somebody who has left the
    // lists meanwhile. Confirming only sends the request; the row goes when the server's delete
    // push arrives.
    if (const auto* player = Friends().GetPlayer(playerId))
        MessageBoxWnd::ShowMsgBox(EStyle::All,
                                  CommonHelper::Format(kSure, engine::PlainWords(player->mPlayerBaseData->Name)),
                                  [playerId] { Friends().ReqDelFriend(playerId); });
}

// ---- Changes of the lists: the talk goes on, whichever list the partner is in now

void FriendWnd_Talk::OnAdd(const FriendWndEvent::FriendDataAddEvent& event) {
    if (event.FdlType == Msg::FDListType::FdApply) return;
    // The NoFriend sign shows that RefreshWnd last found nobody, so the newcomer can become the
    // first partner.
    const bool wasEmpty = Find("NoFriend")->ActiveSelf();
    // If the partner himself was added, he may have moved to the other list, so the tab is chosen
    // again. Anybody else only needs the rows redrawn, and the open talk stays.
    wasEmpty || event.PlayerId == Friends().ChatObject() ? RefreshWnd() : RefreshView();
}

void FriendWnd_Talk::OnDelete(const FriendWndEvent::FriendDataDelEvent& event) {
    if (event.FdlType == Msg::FDListType::FdApply) return;
    // A partner who is still in one of the lists has only moved, so his talk stays open.
    const bool isPartner = event.PlayerId == Friends().ChatObject() && !Friends().GetPlayer(event.PlayerId);
    if (isPartner) ShowPartner(0);  // words typed for the partner must not go to somebody else
    // With both lists empty and no partner left, RefreshWnd swaps the page for the NoFriend sign;
    // RefreshView alone would not.
    Friends().Friends().empty() && Friends().Contacts().empty() ? RefreshWnd() : RefreshView();
}

}  // namespace VurHotfixRunTime
