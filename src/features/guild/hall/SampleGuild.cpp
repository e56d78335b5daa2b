// Fills the guild's windows with sample guilds, to look at without a server.
#include "features/character/CharacterDataController.h"
#include "features/guild/hall/BuildingCreateGuildWnd.h"
#include "features/guild/hall/CreateGuildWnd.h"
#include "features/guild/hall/GuildBaseWnd.h"
#include "features/guild/hall/GuildDevoteWnd.h"
#include "features/guild/hall/GuildInfoWnd.h"
#include "features/guild/hall/GuildSkillWnd.h"
#include "features/guild/hall/JoinGuildWnd.h"
#include "framework/Records.h"
#include "framework/commands/ReceiveCommand.h"
#include "protocol/ErrorCode.h"
#include "protocol/GuildCommands.h"
#include "tables/catalogue/Guild.h"
#include "ui/framework/WindowPreview.h"
#include "ui/shared/OpenWindow.h"

namespace VurHotfixRunTime {

namespace {

using Msg::GuildPosition;

std::shared_ptr<Msg::GuildMember> Member(int place, const char* name, int level, GuildPosition position,
                                         bool isOnline) {
    auto member = std::make_shared<Msg::GuildMember>();
    member->PlayerId = 9000 + place;
    member->PlayerName = name;
    member->PlayerLv = level;
    member->RoleId = 1010 + 10 * (place % 9);
    member->Position = position;
    member->IsOnline = isOnline;
    member->PvpLv = 1 + place % 5;
    member->Contribution = 40 * level;
    return member;
}

std::shared_ptr<Msg::GuildMsg> Guild(int id, const char* name, int level, const char* notice, const char* leader) {
    auto guild = std::make_shared<Msg::GuildMsg>();
    guild->GId = id;
    guild->GuildName = name;
    guild->GuildLevel = level;
    guild->GuildLogo = id - 1;
    guild->MemberNum = 3 * id;
    guild->Notice = notice;
    guild->GuildCurExp = 2600 * level;
    guild->GuildCDR = Member(id, leader, 40 - id, GuildPosition::GuildPresident, true);
    return guild;
}

const SampleData sGuilds{[] {
    ReceiveCommand<L2C_GuildList>([](auto& list) {
        list.Guildmsg = {Guild(1, "半盏灯", 3, "来者都是客，先喝汤再说话。", "沈三更"),
                         Guild(3, "听潮阁", 5, "每晚八点，公会首领。", "白露"),
                         Guild(5, "拾荒队", 1, "捡到就是赚到。", "弓长岭")};
    });
}};

// Makes the player the president of a sample guild.
void Belong() {
    ReceiveCommand<L2C_GuildInfo>([](auto& reply) {
        reply.Guildmsg =
            Guild(1, "半盏灯", 3, "来者都是客，先喝汤再说话。每天记得捐献一次，周末一起去打首领。", "阿雾");
        auto me = Member(1, "阿雾", 30, GuildPosition::GuildPresident, true);
        me->PlayerId = Game::Get<CharacterDataController>().UUID();
        reply.MemberList = {me,
                            Member(2, "白露", 38, GuildPosition::GuildVicePresident, true),
                            Member(3, "燕小七", 35, GuildPosition::GuildNormal, false),
                            Member(4, "苏合香", 31, GuildPosition::GuildElite, true),
                            Member(8, "阿福", 9, GuildPosition::GuildNormal, true),
                            Member(9, "半瓶醋", 4, GuildPosition::GuildNormal, true)};
        reply.GuildCbInfo = std::make_shared<Msg::GuildContributeInfo>();
        for (int way = 0; way < 3; ++way) {
            auto& offered = Records::Add(reply.GuildCbInfo->CbInfo);
            offered.Id = 3;
            offered.Index = way;
        }
    });
    ReceiveCommand<L2C_GuildAppLyList>([](auto& list) {
        auto& applyer = Records::Add(list.ApplyerList);
        applyer.PlayerId = 9010;
        applyer.PlayerName = "初来乍到";
        applyer.PlayerLv = 1;
        applyer.RoleId = 1030;
    });
    ReceiveCommand<L2C_GuildSkillsInfo>([](auto& reply) {
        for (const auto& [skill, level] : {std::pair(1, 3), {2, 1}, {5, 9}}) {
            auto& learned = Records::Add(reply.Skills);
            learned.SkillId = skill;
            learned.SkillLv = level;
        }
    });
}

template <int Page, bool IsMember = true>
WindowBase* Hall() {
    constexpr int kGuild = 4;
    if (IsMember)
        Belong();
    else
        ReceiveCommand<L2C_GuildOptRet>(
            [](auto& reply) { reply.RetCode = static_cast<int>(Msg::ErrorCode::ExitGuild); });
    return OpenWindow("BuildingWnd", kGuild, Page);
}

const SampleWindow<BuildingCreateGuildWnd> sHall{Hall<0>};
const SampleWindow<GuildBaseWnd> sBase{Hall<0>};
const SampleWindow<BuildingGuildWnd> sOwnHall{[] {
    Belong();
    return Game::WindowsMgr().ShowWindow<BuildingGuildWnd>();
}};
const SampleWindow<GuildDevoteWnd> sDevote{Hall<1>};
const SampleWindow<GuildWndShop> sShop{Hall<2>};
const SampleWindow<GuildSkillWnd> sSkills{Hall<3>};
const SampleWindow<JoinGuildWnd> sJoin{Hall<0, false>};
const SampleWindow<CreateGuildWnd> sCreate{Hall<1, false>};
const SampleWindow<GuildSkillInfoWnd> sBonuses{[] {
    Belong();
    return Game::WindowsMgr().ShowWindow<GuildSkillInfoWnd>();
}};
const SampleWindow<GuildInfoWnd> sInfo{[] {
    Belong();
    return Game::WindowsMgr().ShowWindow<GuildInfoWnd>(Game::Get<GuildController>().GetSingleMembers(9004), nullptr);
}};

}  // namespace

}  // namespace VurHotfixRunTime
