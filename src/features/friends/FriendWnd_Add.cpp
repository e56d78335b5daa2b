/*
 * Runs the page that lists applicants and, beside them, players whom one might ask. AfterShow
 * draws the applicants and requests recommendations; a search replaces these, since both answers
 * end in ShowFound, which keeps the players in mPlayers. Clicks only send requests through
 * FriendController, and the rows change when its add and delete events arrive. BeforeClose drops
 * the rows and players, so each opening starts afresh.
 */
#include "features/friends/FriendWnd_Add.h"

#include <charconv>

#include "features/character/CharacterDataController.h"
#include "features/friends/FriendController.h"
#include "features/friends/FriendWndEvent.h"
#include "protocol/CreateRole.h"
#include "protocol/Friend.h"
#include "startup/basics/Utility.h"
#include "ui/Window.h"
#include "ui/people/PersonCell.h"

namespace VurHotfixRunTime {

using Player = Msg::OtherPlayerBaseData;

namespace {

const auto sType = Describe<FriendWnd_Add, WindowBase>();

FriendController& Friends() { return Game::Get<FriendController>(); }

}  // namespace

void FriendWnd_Add::AfterInit() {
    mApplies.Use(Find("FriendList"));
    mFound.Use(Find("Content", Find("Found")), Find("AddFriend"));
    RegisterEventClick("Button_Send", [this] { OnSeekFriendBtn(); });
    RegisterEventClick("Button_Switch", [this] { SwitchingMode(!mIsByNumber); });
}

void FriendWnd_Add::AfterShow() {
    // Listening starts before the request for recommendations below, so its answer finds a
    // listener.
    Listen<FriendWndEvent::SearchFriendEvent>(&FriendWnd_Add::OnSearchFriend);
    Listen<FriendWndEvent::FriendRecommendEvent>(&FriendWnd_Add::OnFriendRecommend);
    Listen<FriendWndEvent::FriendDataAddEvent>(&FriendWnd_Add::RefreshChannel);
    Listen<FriendWndEvent::FriendDataDelEvent>(&FriendWnd_Add::RefreshChannel);
    RefreshChannel();
    SwitchingMode(false);
    if (const auto character = Game::Get<CharacterDataController>().CharacterData()) SetText("UidText", character->Uid);
    Friends().ReqFriendRecommend();
}

void FriendWnd_Add::BeforeClose() {
    mApplies.Clear();
    // The next AfterShow fills the rows from mPlayers before new recommendations arrive; players
    // left here would show up again.
    mPlayers.clear();
    mFound.Clear();
    SetActive("Nobody", false);
}

void FriendWnd_Add::RefreshChannel() {
    const auto& applies = Friends().Applies();
    mApplies.Fill(applies, &Player::PlayerId, [this](engine::Node* row, const Player& player) {
        // The click handlers run later, so they copy the id and do not hold on to the player's
        // record.
        const int64_t id = player.PlayerId;
        PersonCell::Show(Find("Person", row), PersonInfo::Of(player));
        RegisterEventClick(Find("CheckInfo", row), [id] { Friends().ReqViewPlayerData(id); });
        RegisterEventClick(Find("Agree", row), [id] { Friends().ReqAgreeBeFriend(id, true); });
        RegisterEventClick(Find("Refuse", row), [id] { Friends().ReqAgreeBeFriend(id, false); });
    });
    SetActive("NoFriend", applies.empty());
    RefreshSearchFriendInfo();  // a player who was found may be a friend now
}

// ---- The search for players

void FriendWnd_Add::SwitchingMode(bool isByNumber) {
    constexpr int kNumber = 31062, kName = 31063;
    mIsByNumber = isByNumber;
    auto* input = Find<engine::InputField>("InputField");
    input->kind = isByNumber ? engine::InputField::Kind::Number : engine::InputField::Kind::Any;
    // Text typed in the other mode is dropped, so that a name is not left in a field for numbers.
    input->SetText("");
    SetText("Placeholder", CommonHelper::GetTranslate(isByNumber ? kNumber : kName), input->node());
}

void FriendWnd_Add::OnSeekFriendBtn() {
    constexpr int kNothingTyped = 100, kNobody = 101;
    const std::string text(Utility::Text::Trim(Find<engine::InputField>("InputField")->Value()));
    if (text.empty()) return TipsWnd::ShowText(kNothingTyped);
    if (!mIsByNumber) return Friends().ReqSearchFriendData(0, text);
    // The whole text must be a number that fits an int. For "12a" from_chars stops at the "a", and
    // for "99999999999" it reports an error; both tell the player that there is nobody, without
    // asking the server.
    int uid = 0;
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), uid);
    if (error != std::errc() || end != text.data() + text.size()) return TipsWnd::ShowText(kNobody);
    Friends().ReqSearchFriendData(uid, "");
}

void FriendWnd_Add::OnSearchFriend(const FriendWndEvent::SearchFriendEvent& event) {
    // A null result becomes an empty list, not a list with a null in it, so ShowFound turns on the
    // Nobody sign.
    event.Found ? ShowFound({event.Found}) : ShowFound({});
}

void FriendWnd_Add::OnFriendRecommend(const FriendWndEvent::FriendRecommendEvent& event) { ShowFound(event.FList); }

// Whichever answer came last is shown, be it a search or a recommendation.
void FriendWnd_Add::ShowFound(RecordList<Player> players) {
    mPlayers = std::move(players);
    SetActive("Nobody", mPlayers.empty());
    RefreshSearchFriendInfo();
}

void FriendWnd_Add::RefreshSearchFriendInfo() {
    mFound.Fill(mPlayers, &Player::PlayerId, [this](engine::Node* row, const Player& player) {
        const int64_t id = player.PlayerId;
        PersonCell::Show(Find("Person", row), PersonInfo::Of(player));
        RegisterEventClick(Find("CheckInfo", row), [id] { Friends().ReqViewPlayerData(id); });
        // Friends stay among the results but cannot be asked again; RefreshChannel runs this anew
        // when the lists change.
        SetActive("Add", !Friends().GetFriendPlayer(id), row);
        RegisterEventClick(Find("Add", row), [id] { Friends().ReqAskBeFriendData(id); });
    });
}

}  // namespace VurHotfixRunTime
