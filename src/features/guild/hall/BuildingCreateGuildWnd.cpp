#include "features/guild/hall/BuildingCreateGuildWnd.h"

#include "features/guide/FunctionController.h"
#include "features/guild/hall/GuildBaseWnd.h"
#include "features/guild/hall/GuildController.h"
#include "features/guild/hall/GuildWndEvent.h"
#include "features/remind/RemindController.h"
#include "ui/Window.h"

namespace VurHotfixRunTime {

static const auto sType = Describe<BuildingCreateGuildWnd, WindowBase>();
static const auto sHallType = Describe<BuildingGuildWnd, WindowBase>();
static const auto sShopType = Describe<GuildWndShop, WindowBase>();
static const TabPage sPage{
    "BuildingCreateGuildWnd",
    "BuildingWnd",
    4,
    {.isShown = IsFunctionOpen<ClientBuildingType::Guild>, .mark = MarkTab<Build_Bubble::Guild, true>}};
static const TabPage sShop{"GuildWndShop", "BuildingCreateGuildWnd", 2};

static bool IsMember() { return Game::Get<GuildController>().IsJoinGuild(); }

void BuildingCreateGuildWnd::AfterInit() {
    SetTabRoot(Find("Tab"), {}, {}, [](int tab, WindowBase*) { return (tab < kWithoutGuild) == IsMember(); });
}

void BuildingCreateGuildWnd::AfterShow() {
    Listen<GuildWndEvent::GuildInfo>(&BuildingCreateGuildWnd::OnGuild);
    ShowPages();
}

void BuildingCreateGuildWnd::ShowPages() {
    mIsMember = IsMember();
    TabWindowBase::AfterShow();
}

// Returns the wanted tab, or one that the player may see in its place. Without a guild, 0 and 1 mean the first two tabs
// from kWithoutGuild.
int BuildingCreateGuildWnd::TabFor(int wanted) {
    if ((wanted < kWithoutGuild) == mIsMember) return wanted;
    return mIsMember ? 0 : kWithoutGuild + std::min(wanted, 1);
}

// Changes the pages when the player has joined or left a guild, and closes the windows that the old pages have opened.
void BuildingCreateGuildWnd::OnGuild() {
    if (mIsMember == IsMember()) return;
    for (const char* name : {"GuildBossRankWnd", "GuildFight_Report", "GuildWnd_FundAllocation"})
        if (WindowBase* window = Game::WindowsMgr().FindWindowByName(name)) Game::WindowsMgr().Close(window);
    InitData(0);
    ShowPages();
}

void BuildingGuildWnd::AfterInit() {
    RegisterEventClick("Button_Close", [this] { Close(); });
}
void BuildingGuildWnd::InitSubWindow() { CreateChildWindow<GuildBaseWnd>(Find("Info")); }

void BuildingGuildWnd::AfterShow() {
    Listen<GuildWndEvent::GuildInfo>(&BuildingGuildWnd::ShowHall);
    ShowHall();
}

// Shows the hall to a guild's member; closes the window if the player has no guild.
void BuildingGuildWnd::ShowHall() {
    if (!IsMember()) return Close();
    auto* hall = GetChildWindow<GuildBaseWnd>();
    if (!hall->IsVisible()) hall->Show();
}

}  // namespace VurHotfixRunTime
