/*
 * Shows the record of a player: name, fighting value, attributes, equipment and figure. PlayerData
 * must be there before AfterShow, which otherwise closes the window. AfterShow also sets mPerson,
 * on which the buttons for talking and befriending act.
 */
#include "features/friends/CheckRoleWnd.h"

#include "features/character/CharacterDataController.h"
#include "features/friends/FriendController.h"
#include "protocol/Friend.h"
#include "protocol/Items.h"
#include "protocol/Units.h"
#include "ui/Window.h"
#include "ui/people/UnitAttributes.h"

namespace VurHotfixRunTime {

static const auto sType = Describe<CheckRoleWnd, WindowBase>();

void CheckRoleWnd::AfterInit() {
    mEquips.Use(Find("Equip"), this);
    RegisterEventClick("Button_Close", [this] { Close(); });
    RegisterEventClick("SendBtn", [this] { mTalk.Start(mPerson); });
    RegisterEventClick("FriBtn", [this] { AskToBeFriend(); });
}

void CheckRoleWnd::AfterShow() {
    if (!PlayerData || !PlayerData->OtherPlayerBaseData) return Close();
    const auto& player = *PlayerData->OtherPlayerBaseData;
    mPerson = PersonInfo::Of(player);
    PersonCell::Show(Find("NamePart"), mPerson);
    SetText("FightText", player.FightVal);
    const bool isHimself = mPerson.id == Game::Get<CharacterDataController>().UUID();  // rankings also list the player
    for (const char* button : {"SendBtn", "FriBtn"}) SetActive(button, !isHimself);
    // Both parts need the attributes, so they are hidden together if the record has none.
    for (const char* part : {"RoleBar", "AttriPart"}) SetActive(part, PlayerData->UnitAttr != nullptr);
    if (PlayerData->UnitAttr) {
        ShowUnitState(Find("RoleBar"), *PlayerData->UnitAttr);
        ShowUnitAttributes(Find("AttriPart"), *PlayerData->UnitAttr);
    }
    mEquips.Show(PlayerData->Info, player.RoleId);
    // If the window is shown again without closing, the former figure must go before the new one
    // is made, or both would stand there.
    if (mUnit) DestroyUnit(std::exchange(mUnit, nullptr));
    mUnit = CreateUnit(static_cast<uint32_t>(player.RoleId), Find("Scaler"), 0, ECreateUnitType::CreateTeam);
}

void CheckRoleWnd::BeforeClose() {
    WindowExtendCreateUnit::BeforeClose();
    // Forgets the figure, so that the next AfterShow does not hand a pointer from this showing to
    // DestroyUnit.
    mUnit = nullptr;
    mEquips.Clear();
    mTalk.Cancel();
}

void CheckRoleWnd::AskToBeFriend() {
    constexpr int kFriendAlready = 124;
    // Someone who is a friend already gets no request; the player only sees a tip.
    if (Game::Get<FriendController>().GetFriendPlayer(mPerson.id)) return TipsWnd::ShowText(kFriendAlready);
    Game::Get<FriendController>().ReqAskBeFriendData(mPerson.id);
}

}  // namespace VurHotfixRunTime
