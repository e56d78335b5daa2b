#include "features/guild/hall/GuildInfoWnd.h"

#include "engine/Shown.h"
#include "engine/ui/TextLayout.h"
#include "features/guild/hall/GuildWndEvent.h"
#include "protocol/Guild.h"
#include "tables/catalogue/Guild.h"
#include "ui/Window.h"

namespace VurHotfixRunTime {

using enum Msg::GuildPosition;

static const auto sType = Describe<GuildInfoWnd, WindowBase>();

static GuildController& Guilds() { return Game::Get<GuildController>(); }

void GuildInfoWnd::InitData(const GuildController::Member& member, engine::Node* row) {
    mMember = member;
    mRow = row;
}

void GuildInfoWnd::AfterInit() {
    constexpr int kVice = 303, kElite = 304, kCut = 305;
    PersonCard::AfterInit();
    Use({.view = "Button_Info", .befriend = "Button_AddFri"});
    BindButton("Button_Promotion", [this] { Appoint(mMember, GuildVicePresident, kVice); });
    BindButton("Button_Elite", [this] { Appoint(mMember, GuildElite, kElite); });
    BindButton("Button_Cut", [this] { Appoint(mMember, GuildNormal, kCut); });
    BindButton("Button_Change", [this] {
        constexpr int kQuestion = 299, kDone = 302;
        MessageBoxWnd::ShowMsgBox(EStyle::All, CommonHelper::Format(kQuestion, engine::PlainWords(mMember->PlayerName)),
                                  [member = mMember] { Appoint(member, GuildPresident, kDone); });
    });
    BindButton("Button_Out", [this] {
        constexpr int kQuestion = 300, kDone = 301;
        MessageBoxWnd::ShowMsgBox(EStyle::All, CommonHelper::Format(kQuestion, engine::PlainWords(mMember->PlayerName)),
                                  [id = mMember->PlayerId] {
                                      if (Guilds().ReqGuildDelMember(id))
                                          Guilds().TellWhenDone(id, CommonHelper::GetTranslate(kDone));
                                  });
    });
}

void GuildInfoWnd::AfterShow() {
    Listen<GuildWndEvent::GUildMemberInfoUpdate>(&GuildInfoWnd::Refresh);
    Listen<GuildWndEvent::GuildInfo>(&GuildInfoWnd::Refresh);
    Refresh();
}

// Shows the member's current office. Closes the card if he has left the guild.
void GuildInfoWnd::Refresh() {
    if (mMember) mMember = Guilds().GetSingleMembers(mMember->PlayerId);
    if (!mMember) return Close();
    constexpr int kVicePlaces = 306, kElitePlaces = 307;
    const auto me = Guilds().MyPosition(), he = mMember->Position;
    const bool isPresident = me == GuildPresident, isOfficer = me >= GuildVicePresident;
    SetActive("Button_Promotion", isPresident && he != GuildVicePresident);
    SetActive("Button_Elite", isOfficer && he == GuildNormal);
    SetActive("Button_Change", isPresident);
    SetActive("Button_Cut", isOfficer && he > GuildNormal && he < me);
    SetActive("Button_Out", isOfficer && he != GuildPresident);
    if (const auto* level = GuildBaseManager::instance().Find(Guilds().GetGuildLevel())) {
        ShowPlaces("Button_Promotion", GuildVicePresident, level->ViceNum, kVicePlaces);
        ShowPlaces("Button_Elite", GuildElite, level->EliteNum, kElitePlaces);
    }
    SetText("NameText", engine::PlainWords(mMember->PlayerName));
    ShowCard(PersonInfo::Of(*mMember), mRow.get());
}

// Shows how many places an office has left. Without a free place, the button fades and cannot be pressed.
void GuildInfoWnd::ShowPlaces(std::string_view button, Msg::GuildPosition position, int places, int text) {
    const int left = std::max(places - Guilds().CountOf(position), 0);
    Find<engine::Button>(button)->interactable = left > 0;
    engine::SetOpacity(Find(button), left > 0 ? 1 : 0.45f);  // fades the button: a grey one would look usable
    SetText("Text", CommonHelper::Format(text, left), Find(button));
}

void GuildInfoWnd::Appoint(const GuildController::Member& member, Msg::GuildPosition position, int toldBy) {
    if (Guilds().ReqGuioldPositionModify(member->PlayerId, position))
        Guilds().TellWhenDone(member->PlayerId, CommonHelper::Format(toldBy, engine::PlainWords(member->PlayerName)));
}

}  // namespace VurHotfixRunTime
