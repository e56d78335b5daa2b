#include "features/guild/hall/JoinGuildWnd.h"

#include "engine/ui/TextLayout.h"
#include "features/guide/GuideController.h"
#include "features/guild/hall/GuildController.h"
#include "features/guild/hall/GuildHelper.h"
#include "features/guild/hall/GuildWndEvent.h"
#include "protocol/Guild.h"
#include "startup/basics/Utility.h"
#include "ui/Window.h"
#include "ui/framework/TabPage.h"
#include "ui/people/PersonCell.h"

namespace VurHotfixRunTime {

using Msg::GuildMsg;

static const auto sType = Describe<JoinGuildWnd, WindowBase>();
static const TabPage sPage{"JoinGuildWnd", "BuildingCreateGuildWnd", 6};

static GuildController& Guilds() { return Game::Get<GuildController>(); }

void JoinGuildWnd::AfterInit() {
    constexpr int kAnyGuild = 0, kAsked = 469;
    mGuilds.Use(Find("GuildList"), nullptr, "SelectBg");
    mGuilds.OnSelect([this](int64_t id) { RefreshInfo(id); });
    RegisterEventClick("Button_Search", [this] { OnSearch(); });
    RegisterEventClick("Button_Change", [] { Guilds().ReqGuildList(); });
    RegisterEventClick("Button_QuickJoin", [] {
        Guilds().ReqGuildApplyBeMember(kAnyGuild);
        TipsWnd::ShowText(kAsked);
    });
}

void JoinGuildWnd::AfterShow() {
    Listen<GuildWndEvent::GuildList>(&JoinGuildWnd::RefreshGuildList);
    RefreshGuildList();
    Guilds().ReqGuildList();
    Game::Get<GuideController>().CheckAndStartActionGuide(EActionGuideType::CreateGuildWnd);
}

void JoinGuildWnd::RefreshGuildList() {
    const auto& guilds = Guilds().GetGuildList();
    mGuilds.Fill(guilds, &GuildMsg::GId, [this](engine::Node* row, const GuildMsg& guild) {
        constexpr int kLevel = 409;
        SetPicture("Guild_Icon", "GuildFlag", GuildHelper::GuildSmallIcon(guild.GuildLogo), row);
        SetText("Guild_Name", engine::PlainWords(guild.GuildName), row);
        SetText("Guild_Level", CommonHelper::Format(kLevel, guild.GuildLevel), row);
        SetText("Guild_PlayerNum", GuildHelper::MemberCount(guild), row);
        RegisterEventClick(Find("Button_Join", row), [id = guild.GId] { Guilds().ReqGuildApplyBeMember(id); });
    });
    SetActive("NoGuild", guilds.empty());
    SetActive("GuildInfo", !guilds.empty());
    mGuilds.SelectFirst();
}

void JoinGuildWnd::RefreshInfo(int64_t guildId) {
    const auto guild = Records::Find(Guilds().GetGuildList(), &GuildMsg::GId, guildId);
    if (!guild) return;
    SetPicture("GuildIcon", "GuildFlag", GuildHelper::GuildBigIcon(guild->GuildLogo));
    SetText("GuildName", engine::PlainWords(guild->GuildName));
    SetText("GuildNotice", engine::PlainWords(guild->Notice));
    SetActive("President", guild->GuildCDR != nullptr);
    if (guild->GuildCDR) PersonCell::Show(Find("President"), PersonInfo::Of(*guild->GuildCDR));
}

void JoinGuildWnd::OnSearch() {
    const std::string name(Utility::Text::Trim(Find<engine::InputField>("SearchGuildInput")->Value()));
    if (!name.empty()) Guilds().ReqGuildSearch(name);
}

}  // namespace VurHotfixRunTime
