// Module 19: guilds. A new character belongs to none; most of those on the list take everybody.
#include "tables/catalogue/Guild.h"
#include "practice/Answer.h"
#include "practice/Goods.h"
#include "practice/Guilds.h"
#include "practice/Lists.h"
#include "practice/Moments.h"
#include "practice/Neighbours.h"
#include "practice/Persons.h"
#include "protocol/GuildCommands.h"

namespace practice {

namespace {

using Msg::GuildMember;
using Msg::GuildPosition;

constexpr int kFounding = 200, kIngots = 101002;
constexpr int kNoGuild = 10053;
constexpr size_t kMostMembers = 50;

Msg::L2C_GuildInfo& Info(const Group& guild) { return guild.State<Msg::L2C_GuildInfo>(); }

void Tell(const Group& guild, const std::function<void(Msg::L2C_GuildMemberModify&)>& fill) {
    for (const auto& member : Info(guild).MemberList)
        guild.server.PlayerOf(member->PlayerId).Send<L2C_GuildMemberModify>(fill);
}

// Everybody as they are now.
void Renew(const Group& guild) {
    Msg::L2C_GuildInfo& info = Info(guild);
    for (auto& member : info.MemberList) {
        const auto before = member;
        member = Show<GuildMember>(guild.server.PlayerOf(before->PlayerId));
        member->Position = before->Position;
        member->Contribution = before->Contribution;
        if (member->Position == GuildPosition::GuildPresident) info.Guildmsg->GuildCDR = member;
    }
    info.Guildmsg->MemberNum = static_cast<int32_t>(info.MemberList.size());
}

void Join(const Group& guild, Player& player, GuildPosition position) {
    if (Info(guild).MemberList.size() >= kMostMembers) Refuse();
    const auto member = Show<GuildMember>(player);
    member->Position = position;
    Tell(guild, [&](auto& update) {
        update.GmType = Msg::GMType::Madd;
        update.PlayerId = player.id;
        update.Member = member;
    });
    Info(guild).MemberList.push_back(member);
    player.State<Msg::GuildMsg>().GId = guild.id;
    Renew(guild);
}

Group Found(Server& server, const std::string& name, int logo, const std::string& notice, Player& president) {
    if (name.empty()) Refuse();
    const Group guild(server, Need(server.store.AddGroup(name)));
    Msg::L2C_GuildInfo& info = Info(guild);
    info.Guildmsg = std::make_shared<Msg::GuildMsg>();
    info.Guildmsg->GId = guild.id;
    info.Guildmsg->GuildName = name;
    info.Guildmsg->GuildLevel = 1;
    info.Guildmsg->GuildLogo = logo;
    info.Guildmsg->Notice = notice;
    info.GuildCbInfo = std::make_shared<Msg::GuildContributeInfo>();
    const auto& ways = GuildContributionBaseManager::instance().Rows();
    for (size_t way = 0; way < std::min<size_t>(ways.size(), 3); ++way) Add(info.GuildCbInfo->CbInfo).Id = ways[way].id;
    Join(guild, president, GuildPosition::GuildPresident);
    return guild;
}

std::vector<std::shared_ptr<Msg::GuildMsg>> List(Server& server, const std::string& name) {
    std::vector<std::shared_ptr<Msg::GuildMsg>> guilds;
    for (const int64_t id : server.store.Groups()) {
        const Group guild(server, id);
        Renew(guild);
        if (Info(guild).Guildmsg->GuildName.find(name) != std::string::npos) guilds.push_back(Info(guild).Guildmsg);
    }
    return guilds;
}

const On<C2L_GuildList, L2C_GuildList> sList([](Player& player, const auto&, auto& reply) {
    reply.Guildmsg = List(player.server, "");
});

const On<C2L_GuildSearch, L2C_GuildSearch> sSearch([](Player& player, const Msg::C2L_GuildSearch& request,
                                                      auto& reply) {
    reply.Guildmsg = List(player.server, request.Name);
    if (reply.Guildmsg.empty()) Refuse();
});

const On<C2L_GuildInfo, L2C_GuildInfo> sInfo([](Player& player, const auto&, auto& reply) {
    const Group guild = Need(GuildOf(player), kNoGuild);
    Renew(guild);
    reply = Info(guild);
});

const AtFirst<Msg::L2C_GuildSkillsInfo> sSkills([](Player&, Msg::L2C_GuildSkillsInfo& skills) {
    for (const auto& row : GuildSkillBaseManager::instance().Rows())
        if (row.level == 0) Add(skills.Skills).SkillId = row.id;
});

const On<C2L_GuildApplyBeMember, L2C_GuildOptRet> sApply([](Player& player, const Msg::C2L_GuildApplyBeMember& request,
                                                            auto&) {
    const auto guilds = player.server.store.Groups();
    const int64_t id = request.GId || guilds.empty() ? request.GId : guilds.front();  // 0: any
    if (GuildOf(player) || !std::ranges::count(guilds, id)) Refuse();
    const Group guild(player.server, id);
    Join(guild, player, GuildPosition::GuildNormal);
    player.SendMessage<L2C_GuildInfo>(Info(guild));
});

const On<C2L_GuildCreate, L2C_GuildOptRet> sCreate([](Player& player, const Msg::C2L_GuildCreate& request, auto&) {
    if (GuildOf(player)) Refuse();
    Pay(player, {{kIngots, kFounding}});
    const Group guild = Found(player.server, request.Name, request.GuildLogo, request.Notice, player);
    player.SendMessage<L2C_GuildInfo>(Info(guild));
});

// The last one closes the door behind himself; a president hands over to whoever has been there longest.
const On<C2L_GuildQuit, L2C_GuildOptRet> sQuit([](Player& player, const auto&, auto&) {
    const Group guild = Need(GuildOf(player), kNoGuild);
    Tell(guild, [&](auto& update) {
        update.GmType = Msg::GMType::Mdel;
        update.PlayerId = player.id;
    });
    player.State<Msg::GuildMsg>().GId = 0;
    auto& members = Info(guild).MemberList;
    const bool wasPresident =
        Need(Find(members, &GuildMember::PlayerId, player.id)).Position == GuildPosition::GuildPresident;
    Remove(members, &GuildMember::PlayerId, player.id);
    if (members.empty()) return player.server.store.RemoveGroup(guild.id);
    if (!wasPresident) return;
    members.front()->Position = GuildPosition::GuildPresident;
    Tell(guild, [&](auto& update) {
        update.GmType = Msg::GMType::Mposition;
        update.PlayerId = members.front()->PlayerId;
        update.Position = GuildPosition::GuildPresident;
    });
});

void TellPresence(Player& player) {
    const auto guild = GuildOf(player);
    if (!guild) return;
    Tell(*guild, [&](auto& update) {
        update.GmType = Msg::GMType::MonlineState;
        update.PlayerId = player.id;
        update.IsOnline = player.IsHere();
        update.OfflineTime = player.IsHere() ? 0 : Now();
    });
}
const When sEnters(Moment::Enters, TellPresence), sLeaves(Moment::Leaves, TellPresence);

}  // namespace

std::optional<Group> GuildOf(Player& player) {
    const int64_t id = player.State<Msg::GuildMsg>().GId;
    return id ? std::optional<Group>(std::in_place, player.server, id) : std::nullopt;
}

bool AreInOneGuild(Player& player, Player& other) {
    const int64_t id = player.State<Msg::GuildMsg>().GId;
    return id && id == other.State<Msg::GuildMsg>().GId;
}

void FoundGuilds(Server& server) {
    if (!server.store.Groups().empty()) return;
    const auto people = Neighbours(server);
    const auto found = [&](const char* name, int level, int logo, const char* notice, std::vector<size_t> members) {
        const Group guild = Found(server, name, logo, notice, *people[members.front()]);
        Info(guild).Guildmsg->GuildLevel = level;
        for (const size_t member : std::span(members).subspan(1))
            Join(guild, *people[member], GuildPosition::GuildNormal);
    };
    found("半盏灯", 3, 0, "来者都是客，先喝汤再说话。", {0, 2, 3, 6, 7});
    found("听潮阁", 5, 2, "每晚八点，公会首领。", {1, 4});
    found("拾荒队", 1, 4, "捡到就是赚到。", {5, 8});
}

}  // namespace practice
