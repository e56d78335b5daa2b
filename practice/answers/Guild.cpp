// Module 19: guilds. A new character belongs to none; one of the guilds on the list takes everybody.
#include "tables/catalogue/Guild.h"
#include "practice/Answer.h"
#include "practice/Clock.h"
#include "practice/Goods.h"
#include "practice/Neighbours.h"
#include "protocol/CreateRole.h"
#include "protocol/GuildCommands.h"
#include "protocol/Units.h"

namespace practice {

namespace {

using Msg::GuildPosition;
using Member = std::shared_ptr<Msg::GuildMember>;

constexpr int kFounding = 200;
constexpr int64_t kOpenGuild = 701;

Member Describe(const Neighbour& neighbour, GuildPosition position) {
    auto member = std::make_shared<Msg::GuildMember>();
    member->PlayerId = neighbour.id;
    member->PlayerName = neighbour.name;
    member->PlayerLv = neighbour.level;
    member->RoleId = neighbour.role;
    member->Position = position;
    member->IsOnline = neighbour.isOnline;
    member->OfflineTime = neighbour.isOnline ? 0 : Now() - 5 * kHour;
    member->Contribution = neighbour.fight / 10;
    member->NorAttr = std::make_shared<Msg::NorAttr>();
    return member;
}

std::shared_ptr<Msg::GuildMsg> Guild(int64_t id, const char* name, int level, int logo, const char* notice,
                                     int president) {
    auto guild = std::make_shared<Msg::GuildMsg>();
    guild->GId = id;
    guild->GuildName = name;
    guild->GuildLevel = level;
    guild->GuildLogo = logo;
    guild->Notice = notice;
    guild->MemberNum = 4 + level;
    guild->GuildCDR = Describe(kNeighbours[president], GuildPosition::GuildPresident);
    return guild;
}

const AtFirst<Msg::L2C_GuildList> sGuilds([](Player&, Msg::L2C_GuildList& list) {
    list.Guildmsg = {Guild(kOpenGuild, "半盏灯", 3, 0, "来者都是客，先喝汤再说话。", 0),
                     Guild(702, "听潮阁", 5, 2, "每晚八点，公会首领。", 1),
                     Guild(703, "拾荒队", 1, 4, "捡到就是赚到。", 5)};
});

const AtFirst<Msg::L2C_GuildSkillsInfo> sSkills([](Player&, Msg::L2C_GuildSkillsInfo& skills) {
    for (const auto& row : GuildSkillBaseManager::instance().Rows()) {
        if (row.level != 0) continue;
        skills.Skills.push_back(std::make_shared<Msg::GuildSkill>());
        skills.Skills.back()->SkillId = row.id;
    }
});

void Join(Player& player, const std::shared_ptr<Msg::GuildMsg>& guild, GuildPosition position) {
    auto& character = player.State<Msg::CharacterData>();
    Msg::L2C_GuildInfo info;
    info.Guildmsg = guild;
    info.GuildCbInfo = std::make_shared<Msg::GuildContributeInfo>();
    const auto& ways = GuildContributionBaseManager::instance().Rows();
    for (size_t way = 0; way < std::min<size_t>(ways.size(), 3); ++way) {
        info.GuildCbInfo->CbInfo.push_back(std::make_shared<Msg::CbGroupInfo>());
        info.GuildCbInfo->CbInfo.back()->Id = ways[way].id;
    }
    auto self = std::make_shared<Msg::GuildMember>();
    self->PlayerId = character.PlayerId;
    self->PlayerName = character.Name;
    self->PlayerLv = static_cast<int32_t>(character.Level);
    self->RoleId = static_cast<int32_t>(character.UnitId);
    self->Position = position;
    self->IsOnline = true;
    self->SkinId = character.SkinId;
    self->NorAttr = character.NorAttr;
    info.MemberList = {self};
    if (position == GuildPosition::GuildPresident) {
        guild->GuildCDR = self;
        guild->MemberNum = 1;
    } else {
        info.MemberList.push_back(guild->GuildCDR);
        for (const int index : {2, 3, 6, 7})
            info.MemberList.push_back(Describe(kNeighbours[index], GuildPosition::GuildNormal));
        guild->MemberNum = static_cast<int32_t>(info.MemberList.size());
    }
    player.State<Msg::L2C_GuildInfo>() = info;
    player.SendMessage<L2C_GuildInfo>(info);
}

void Answer(Player& player, bool isDone) {
    player.Send<L2C_GuildOptRet>([&](auto& reply) { reply.RetCode = isDone ? kOk : kRefused; });
}

const On<C2L_GuildSearch> sSearch([](Player& player, const Msg::C2L_GuildSearch& request) {
    auto& list = player.State<Msg::L2C_GuildList>();
    player.Send<L2C_GuildSearch>([&](auto& reply) {
        for (const auto& guild : list.Guildmsg)
            if (guild->GuildName.find(request.Name) != std::string::npos) reply.Guildmsg.push_back(guild);
        reply.RetCode = reply.Guildmsg.empty() ? kRefused : 0;
    });
});

const On<C2L_GuildApplyBeMember> sApply([](Player& player, const Msg::C2L_GuildApplyBeMember& request) {
    auto& list = player.State<Msg::L2C_GuildList>();
    const bool isIn = player.State<Msg::L2C_GuildInfo>().Guildmsg != nullptr;
    const bool isOpen = request.GId == 0 || request.GId == kOpenGuild;
    Answer(player, !isIn);
    if (!isIn && isOpen) Join(player, list.Guildmsg.front(), GuildPosition::GuildNormal);
});

const On<C2L_GuildCreate> sCreate([](Player& player, const Msg::C2L_GuildCreate& request) {
    const bool isIn = player.State<Msg::L2C_GuildInfo>().Guildmsg != nullptr;
    const bool isFounded = !isIn && !request.Name.empty() && Take(player, {{101002, kFounding}});
    Answer(player, isFounded);
    if (!isFounded) return;
    const auto guild = Guild(800 + player.id, "", 1, request.GuildLogo, "", 0);
    guild->GuildName = request.Name;
    guild->Notice = request.Notice;
    Join(player, guild, GuildPosition::GuildPresident);
});

const On<C2L_GuildQuit> sQuit([](Player& player, const auto&) {
    player.State<Msg::L2C_GuildInfo>() = {};
    Answer(player, true);
    player.Send<L2C_GuildMemberModify>([&](auto& update) {
        update.GmType = Msg::GMType::Mdel;
        update.PlayerId = player.id;
    });
});

}  // namespace

}  // namespace practice
