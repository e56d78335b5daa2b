// Module 19: guilds and their members. What guilds and members give each other stands in GuildGifts.cpp.
#include "tables/catalogue/Guild.h"
#include "practice/Answer.h"
#include "practice/Clock.h"
#include "practice/Goods.h"
#include "practice/Guilds.h"
#include "practice/Lists.h"
#include "practice/Mails.h"
#include "practice/Moments.h"
#include "practice/Neighbours.h"
#include "practice/Orders.h"
#include "practice/Persons.h"
#include "practice/Tasks.h"
#include "protocol/GuideCommands.h"
#include "protocol/GuildCommands.h"
#include "protocol/Items.h"
#include "protocol/PVPUI.h"
#include "protocol/Units.h"
#include "rules/ItemPairs.h"
#include "tables/catalogue/Texts.h"

namespace practice {

namespace {

using Msg::GMType, Msg::GuildApplyer, Msg::GuildMember, Msg::GuildPosition;

constexpr std::chrono::milliseconds kAMoment{1200};

void Answer(Player& player, ErrorCode code) {
    player.Send<L2C_GuildOptRet>([code](auto& reply) { reply.RetCode = static_cast<int32_t>(code); });
}

// ---- The guild's record and its members

std::vector<std::shared_ptr<GuildApplyer>>& Applyers(const Group& guild) {
    return guild.State<Msg::L2C_GuildApplyList>().ApplyerList;
}

GuildMember& Member(const Group& guild, int64_t id) {
    return Need(Find(InfoOf(guild).MemberList, &GuildMember::PlayerId, id), ErrorCode::GuildMemberNotExist);
}

bool IsOfficer(const GuildMember& member) { return member.Position >= GuildPosition::GuildVicePresident; }

const GuildBase& Level(const Group& guild) {
    return Need(GuildBaseManager::instance().Find(InfoOf(guild).Guildmsg->GuildLevel));
}

bool IsFull(const Group& guild) { return std::ssize(InfoOf(guild).MemberList) >= Level(guild).memberSize; }

std::shared_ptr<GuildMember> MakeMember(Player& player) {
    auto member = PersonAs<GuildMember>(player);
    member->PvpLv = player.State<Msg::L2C_PvpUIInfo>().SegmentLv;
    return member;
}

// Renews what the guild's list says about its members.
void RenewMembers(const Group& guild) {
    Msg::L2C_GuildInfo& info = InfoOf(guild);
    for (auto& member : info.MemberList) {
        const auto before = member;
        member = MakeMember(guild.server.PlayerOf(before->PlayerId));
        member->Position = before->Position;
        member->Contribution = before->Contribution;
        if (member->Position == GuildPosition::GuildPresident) info.Guildmsg->GuildCDR = member;
    }
    info.Guildmsg->MemberNum = static_cast<int32_t>(info.MemberList.size());
}

Msg::L2C_GuildInfo InfoFor(Player& player, const Group& guild) {
    RenewMembers(guild);
    Msg::L2C_GuildInfo info = InfoOf(guild);
    info.GuildCbInfo = GiftsOf(player).GuildCbInfo;
    info.GetNextCBTime = GiftsOf(player).GetNextCBTime;
    return info;
}

// ---- Notices to a guild's members

void Tell(const Group& guild, GMType what, const GuildMember& about) {
    for (Player* member : MembersOf(guild))
        member->Send<L2C_GuildMemberModify>([&](auto& update) {
            update.GmType = what;
            update.PlayerId = about.PlayerId;
            update.IsOnline = about.IsOnline;
            update.OfflineTime = about.OfflineTime;
            update.PlayerLv = about.PlayerLv;
            update.Position = about.Position;
            if (what == GMType::Madd) update.Member = std::make_shared<GuildMember>(about);
        });
}

void TellOfficers(const Group& guild, Msg::GAType what, const std::shared_ptr<GuildApplyer>& about) {
    for (const auto& member : InfoOf(guild).MemberList)
        if (IsOfficer(*member))
            guild.server.PlayerOf(member->PlayerId).Send<L2C_GuildApplyerModify>([&](auto& update) {
                update.GaType = what;
                update.PlayerId = about->PlayerId;
                if (what == Msg::GAType::Gaadd) update.Applyer = about;
            });
}

void TellRecord(const Group& guild, Msg::GUType what) {
    const Msg::GuildMsg& record = *InfoOf(guild).Guildmsg;
    for (Player* member : MembersOf(guild))
        member->Send<L2C_GuildMsgModify>([&](auto& update) {
            update.GuType = what;
            update.Notice = record.Notice;
            update.GuildLogo = record.GuildLogo;
        });
}

// Letters that tell a player that an officer has taken him into the guild, or dismissed him.
constexpr int kTakenIn = 13, kDismissed = 14;  // rows of MailBase
void Write(const Group& guild, Player& player, int mail) {
    if (!player.IsNeighbour()) SendMail(player, mail, {InfoOf(guild).Guildmsg->GuildName}, std::vector<Goods>());
}

// ---- Joining a guild

void RemoveApplyer(const Group& guild, int64_t id) {
    const auto applyer = Find(Applyers(guild), &GuildApplyer::PlayerId, id);
    if (!applyer) return;
    Remove(Applyers(guild), &GuildApplyer::PlayerId, id);
    TellOfficers(guild, Msg::GAType::Gadel, applyer);
}

void Join(const Group& guild, Player& player, GuildPosition position) {
    for (const int64_t id : guild.server.store.Groups()) RemoveApplyer(Group(guild.server, id), player.id);
    const auto member = MakeMember(player);
    member->Position = position;
    InfoOf(guild).MemberList.push_back(member);
    Tell(guild, GMType::Madd, *member);
    player.State<Msg::GuildMsg>().GId = guild.id;
    if (!player.IsNeighbour()) Progress(player, Deed::JoinGuild);
}

void Accept(const Group& guild, Player& player) {
    if (GuildOf(player)) Refuse(ErrorCode::HadGuild);
    if (IsFull(guild)) Refuse(ErrorCode::GuildMemberLimit);
    Join(guild, player, GuildPosition::GuildNormal);
    player.SendMessage<L2C_GuildInfo>(InfoFor(player, guild));
    Write(guild, player, kTakenIn);
}

// Adds an applicant. A guild whose president is a neighbour accepts everybody after a moment.
void Apply(const Group& guild, Player& player) {
    const auto applyer = PersonAs<GuildApplyer>(player);
    applyer->ApplyTime = Now();
    Applyers(guild).push_back(applyer);
    TellOfficers(guild, Msg::GAType::Gaadd, applyer);
    const bool isLedByNeighbour = std::ranges::any_of(InfoOf(guild).MemberList, [](const auto& member) {
        return member->Position == GuildPosition::GuildPresident && FindNeighbour(member->PlayerId);
    });
    if (!isLedByNeighbour) return;
    guild.server.DoLater(kAMoment, [&server = guild.server, id = guild.id, who = player.id] {
        const Group guild(server, id);
        if (Find(Applyers(guild), &GuildApplyer::PlayerId, who)) Accept(guild, server.PlayerOf(who));
    });
}

Group FoundGuild(Player& president, const std::string& name, int logo, const std::string& notice) {
    const Group guild(president.server, Need(president.server.store.AddGroup(name), ErrorCode::GuildExist));
    Msg::GuildMsg& record = *(InfoOf(guild).Guildmsg = std::make_shared<Msg::GuildMsg>());
    record.GId = guild.id;
    record.GuildName = name;
    record.GuildLevel = 1;
    record.GuildLogo = logo;
    record.Notice = notice;
    Join(guild, president, GuildPosition::GuildPresident);
    return guild;
}

std::vector<std::shared_ptr<Msg::GuildMsg>> List(Server& server, const std::string& name) {
    std::vector<std::shared_ptr<Msg::GuildMsg>> guilds;
    for (const int64_t id : server.store.Groups()) {
        const Group guild(server, id);
        RenewMembers(guild);
        if (InfoOf(guild).Guildmsg->GuildName.find(name) != std::string::npos) guilds.push_back(InfoOf(guild).Guildmsg);
    }
    return guilds;
}

const On<C2L_GuildList, L2C_GuildList> sList([](Player& player, const auto&, auto& reply) {
    reply.Guildmsg = List(player.server, "");
});
const On<C2L_GuildSearch, L2C_GuildSearch> sSearch([](Player& player, const Msg::C2L_GuildSearch& request,
                                                      auto& reply) {
    reply.Guildmsg = List(player.server, request.Name);
    if (reply.Guildmsg.empty()) Refuse(ErrorCode::GuildIsNotExist);
});
const On<C2L_GuildInfo, L2C_GuildInfo> sInfo([](Player& player, const auto&, auto& reply) {
    reply = InfoFor(player, Need(GuildOf(player), ErrorCode::GuildIsNotExist));
});

// Applies to the guild that the request names, or, if it names none, to one that has room.
const On<C2L_GuildApplyBeMember, L2C_GuildOptRet> sApply([](Player& player,
                                                            const Msg::C2L_GuildApplyBeMember& request) {
    if (GuildOf(player)) Refuse(ErrorCode::HadGuild);
    const auto guilds = player.server.store.Groups();
    const auto found = std::ranges::find_if(
        guilds, [&](int64_t id) { return request.GId ? id == request.GId : !IsFull(Group(player.server, id)); });
    if (found == guilds.end()) Refuse(ErrorCode::GuildIsNotExist);
    const Group guild(player.server, *found);
    if (IsFull(guild)) Refuse(ErrorCode::GuildMemberLimit);
    if (Find(Applyers(guild), &GuildApplyer::PlayerId, player.id)) Refuse(ErrorCode::HadApplyExist);
    Apply(guild, player);
    if (request.GId) Answer(player, ErrorCode::SuccessApplyGuild);
});

// Founds a guild. Soon a neighbour applies to join.
const On<C2L_GuildCreate, L2C_GuildInfo> sCreate([](Player& player, const Msg::C2L_GuildCreate& request, auto& reply) {
    constexpr int kPrice = 49;  // row of MessyBase
    constexpr size_t kNewcomer = 9;
    if (GuildOf(player)) Refuse(ErrorCode::HadGuild);
    if (request.Name.empty()) Refuse(ErrorCode::IllegalWordsGuildname);
    for (const auto& [id, count] :
         VurHotfixRunTime::ParsePairs(Need(MessyBaseManager::instance().Find(kPrice)).content))
        Pay(player, {{id, count}});
    const Group guild = FoundGuild(player, request.Name, request.GuildLogo, request.Notice);
    reply = InfoFor(player, guild);
    if (Player& newcomer = NeighbourAt(player.server, kNewcomer); !GuildOf(newcomer))
        player.server.DoLater(kAMoment, [&server = player.server, id = guild.id] {
            if (std::ranges::count(server.store.Groups(), id)) Apply(Group(server, id), NeighbourAt(server, kNewcomer));
        });
});

// ---- What officers decide. All these requests are refused with L2C_GuildOptRet.

template <class Command>
struct OnOfficer {
    template <class F>
    explicit OnOfficer(F answer)
        : mOn([answer](Player& player, const typename Command::Message& request) {
              const Group guild = Need(GuildOf(player), ErrorCode::GuildIsNotExist);
              const GuildMember& me = Member(guild, player.id);
              if (!IsOfficer(me)) Refuse(ErrorCode::GuildPowerLimit);
              answer(guild, me, request);
          }) {}

private:
    On<Command, L2C_GuildOptRet> mOn;
};

const On<C2L_GuildApplyList, L2C_GuildAppLyList> sApplyers([](Player& player, const auto&, auto& reply) {
    const auto guild = GuildOf(player);
    if (guild && IsOfficer(Member(*guild, player.id))) reply.ApplyerList = Applyers(*guild);
});

const OnOfficer<C2L_GuildAgreeMember> sAgree([](const Group& guild, const GuildMember&,
                                                const Msg::C2L_GuildAgreeMember& request) {
    Need(Find(Applyers(guild), &GuildApplyer::PlayerId, request.PlayerId), ErrorCode::ApplyNotExist);
    request.Agree ? Accept(guild, guild.server.PlayerOf(request.PlayerId)) : RemoveApplyer(guild, request.PlayerId);
});
const OnOfficer<C2L_GuildApplyerListClear> sClear([](const Group& guild, const GuildMember&, const auto&) {
    while (!Applyers(guild).empty()) RemoveApplyer(guild, Applyers(guild).front()->PlayerId);
});

const OnOfficer<C2L_GuildNoticeModify> sNotice([](const Group& guild, const GuildMember&,
                                                  const Msg::C2L_GuildNoticeModify& request) {
    InfoOf(guild).Guildmsg->Notice = request.Notice;
    TellRecord(guild, Msg::GUType::Gnotice);
});
const OnOfficer<C2L_GuildLogoModify> sLogo([](const Group& guild, const GuildMember&,
                                              const Msg::C2L_GuildLogoModify& request) {
    InfoOf(guild).Guildmsg->GuildLogo = request.GuildLogo;
    TellRecord(guild, Msg::GUType::Glogo);
});

void Appoint(const Group& guild, GuildMember& member, GuildPosition position) {
    member.Position = position;
    Tell(guild, GMType::Mposition, member);
}

// Refuses a position of which all places are taken.
void MustBeFree(const Group& guild, GuildPosition position) {
    const auto taken =
        std::ranges::count(InfoOf(guild).MemberList, position, [](const auto& one) { return one->Position; });
    if (position == GuildPosition::GuildVicePresident && taken >= Level(guild).ViceNum)
        Refuse(ErrorCode::VicepresidentnumLimi);
    if (position == GuildPosition::GuildElite && taken >= Level(guild).EliteNum) Refuse(ErrorCode::ElitenumLimit);
}

// Gives a member a position. Only a president appoints presidents and deputies; if he appoints a president, he becomes
// an ordinary member himself.
const OnOfficer<C2L_GuildPositionModify> sAppoint([](const Group& guild, const GuildMember& me,
                                                     const Msg::C2L_GuildPositionModify& request) {
    GuildMember& member = Member(guild, request.PlayerId);
    const bool isPresident = me.Position == GuildPosition::GuildPresident;
    const bool isAbove = me.Position > member.Position && (isPresident || request.Position < me.Position);
    if (!isAbove) Refuse(ErrorCode::GuildPowerLimit);
    MustBeFree(guild, request.Position);
    Appoint(guild, member, request.Position);
    if (request.Position == GuildPosition::GuildPresident)
        Appoint(guild, Member(guild, me.PlayerId), GuildPosition::GuildNormal);
});

// ---- Leaving a guild

void Disband(const Group& guild) {
    guild.server.records.Forget(-guild.id);
    guild.server.store.RemoveGroup(guild.id);
}

// Takes a player out of the guild; the last member disbands it.
void Leave(const Group& guild, Player& player) {
    const bool isLast = InfoOf(guild).MemberList.size() == 1;
    if (isLast) Happen(Moment::Disbands, player);
    Tell(guild, GMType::Mdel, Member(guild, player.id));
    Remove(InfoOf(guild).MemberList, &GuildMember::PlayerId, player.id);
    player.State<Msg::GuildMsg>().GId = 0;
    Answer(player, ErrorCode::ExitGuild);
    if (isLast) Disband(guild);
}

const OnOfficer<C2L_GuildDelMember> sDismiss([](const Group& guild, const GuildMember& me,
                                                const Msg::C2L_GuildDelMember& request) {
    const GuildMember& member = Member(guild, request.PlayerId);
    if (&member == &me || member.Position == GuildPosition::GuildPresident) Refuse(ErrorCode::GuildPowerLimit);
    Player& player = guild.server.PlayerOf(request.PlayerId);
    Leave(guild, player);
    Write(guild, player, kDismissed);
});

// Leaves the guild. A president cannot leave before he has appointed another, unless he is alone.
const On<C2L_GuildQuit, L2C_GuildOptRet> sQuit([](Player& player, const auto&) {
    const Group guild = Need(GuildOf(player), ErrorCode::GuildIsNotExist);
    const bool isAlone = InfoOf(guild).MemberList.size() == 1;
    if (!isAlone && Member(guild, player.id).Position == GuildPosition::GuildPresident)
        Refuse(ErrorCode::GuildPowerLimit);
    Leave(guild, player);
});

// Takes a deleted character out of his guild and out of all lists of applicants.
const When sVanishes(Moment::Vanishes, [](Player& player) {
    for (const int64_t id : player.server.store.Groups()) RemoveApplyer(Group(player.server, id), player.id);
    if (const auto guild = GuildOf(player)) Leave(*guild, player);
});

// ---- Data of a member that others see

void TellGuild(Player& player, GMType what) {
    const auto guild = GuildOf(player);
    if (!guild) return;
    RenewMembers(*guild);
    Tell(*guild, what, Member(*guild, player.id));
}
const When sEnters(Moment::Enters, [](Player& player) { TellGuild(player, GMType::MonlineState); });
const When sLeaves(Moment::Leaves, [](Player& player) { TellGuild(player, GMType::MonlineState); });
const When sRises(Moment::Rises, [](Player& player) { TellGuild(player, GMType::Mlevel); });
const When sChanges(Moment::Changes, [](Player& player) { TellGuild(player, GMType::Madd); });  // sends all his data

// Shows each player around the guild once.
const InitialState<Msg::L2C_Guide4Guild> sGuide([](Player&, Msg::L2C_Guide4Guild& guide) { guide.State = 1; });
const On<C2L_Guide4GuildCommand, L2C_Guide4Guild> sGuided([](Player& player, const Msg::C2L_Guide4Guild& request,
                                                             auto& reply) {
    constexpr int kGuided = 2;
    auto& guide = player.State<Msg::L2C_Guide4Guild>();
    if (request.IsUpdate) guide.State = kGuided;
    reply = guide;
});

// Puts the player's guild at this level; a player without a guild founds one.
const Order sGuild("guild", [](Player& player, int level) {
    const auto own = GuildOf(player);
    const Group guild = own ? *own : FoundGuild(player, player.Character().Name, 0, "雾里见。");
    InfoOf(guild).Guildmsg->GuildLevel = level;
    player.SendMessage<L2C_GuildInfo>(InfoFor(player, guild));
});

}  // namespace

std::optional<Group> GuildOf(Player& player) {
    const int64_t id = player.State<Msg::GuildMsg>().GId;
    return id ? std::optional<Group>(std::in_place, player.server, id) : std::nullopt;
}

bool AreInOneGuild(Player& player, Player& other) {
    const int64_t id = player.State<Msg::GuildMsg>().GId;
    return id && id == other.State<Msg::GuildMsg>().GId;
}

Msg::L2C_GuildInfo& InfoOf(const Group& guild) { return guild.State<Msg::L2C_GuildInfo>(); }

std::vector<Player*> MembersOf(const Group& guild) {
    std::vector<Player*> members;
    for (const auto& member : InfoOf(guild).MemberList) members.push_back(&guild.server.PlayerOf(member->PlayerId));
    return members;
}

void FoundGuilds(Server& server) {
    for (const int64_t id : server.store.Groups())
        if (InfoOf(Group(server, id)).MemberList.empty()) Disband(Group(server, id));
    if (!server.store.Groups().empty()) return;
    const auto found = [&](const char* name, int level, int logo, const char* notice, std::vector<size_t> members) {
        const Group guild = FoundGuild(NeighbourAt(server, members.front()), name, logo, notice);
        InfoOf(guild).Guildmsg->GuildLevel = level;
        for (const size_t member : std::span(members).subspan(1))
            Join(guild, NeighbourAt(server, member), GuildPosition::GuildNormal);
        for (const auto& member : InfoOf(guild).MemberList) member->Contribution = 40 * member->PlayerLv;
    };
    found("半盏灯", 3, 0, "来者都是客，先喝汤再说话。", {0, 2, 3, 6, 7});
    found("听潮阁", 5, 2, "每晚八点，公会首领。", {1, 4});
    found("拾荒队", 1, 4, "捡到就是赚到。", {5, 8});
}

}  // namespace practice
