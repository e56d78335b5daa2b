#include "features/friends/PersonCard.h"

#include "features/friends/FriendController.h"
#include "features/teams/TeamController.h"
#include "framework/Game.h"
#include "ui/boxes/TipsWnd.h"

namespace VurHotfixRunTime {

void PersonCard::Use(const Buttons& buttons) {
    constexpr int kInvited = 709;  // id of a text
    mButtons = buttons;
    if (buttons.view) BindButton(buttons.view, [this] { Game::Get<FriendController>().ReqViewPlayerData(mPerson.id); });
    if (buttons.befriend)
        BindButton(buttons.befriend, [this] { Game::Get<FriendController>().ReqAskBeFriendData(mPerson.id); });
    if (buttons.invite)
        BindButton(buttons.invite, [this] {
            Game::Get<TeamController>().ReqTeamJudgeAsk({mPerson.id});
            TipsWnd::ShowText(kInvited);
        });
    if (buttons.talk) RegisterEventClick(buttons.talk, [this] { mTalk.Start(mPerson); });  // also closes the card
}

void PersonCard::BindButton(std::string_view button, std::function<void()> deed) {
    RegisterEventClick(button, [this, deed = std::move(deed)] {
        Close();
        deed();
    });
}

void PersonCard::ShowCard(PersonInfo person, engine::Node* touched) {
    mPerson = std::move(person);
    if (mButtons.befriend)
        SetActive(mButtons.befriend, mPerson.id && !Game::Get<FriendController>().GetFriendPlayer(mPerson.id));
    if (mButtons.invite) SetActive(mButtons.invite, Game::Get<TeamController>().InviteState(mPerson.level));
    PlaceBeside(touched);
}

}  // namespace VurHotfixRunTime
