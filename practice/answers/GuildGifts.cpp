// Module 19, what guilds and their members give each other: donations, welfare, skills.
#include "practice/Answer.h"
#include "practice/Character.h"
#include "practice/Daily.h"
#include "practice/Goods.h"
#include "practice/Guilds.h"
#include "practice/Lists.h"
#include "practice/Pieces.h"
#include "practice/Tasks.h"
#include "protocol/GuildCommands.h"
#include "protocol/Items.h"
#include "protocol/Units.h"
#include "rules/ItemPairs.h"
#include "tables/catalogue/Guild.h"

namespace practice {

namespace {

using Msg::GUType;

Group NeedGuild(Player& player) { return Need(GuildOf(player), ErrorCode::GuildIsNotExist); }

// Returns the ways to donate: those of the highest row that the guild's level allows.
std::shared_ptr<Msg::GuildContributeInfo> WaysToDonate(int level) {
    auto offer = std::make_shared<Msg::GuildContributeInfo>();
    const GuildContributionBase* best = nullptr;
    for (const auto& row : GuildContributionBaseManager::instance().Rows())
        if (row.lv <= level && (!best || row.lv > best->lv)) best = &row;
    for (size_t index = 0; best && index < best->levelCostItem.data.size(); ++index) {
        auto& way = Add(offer->CbInfo);
        way.Id = best->id;
        way.Index = static_cast<int32_t>(index);
    }
    return offer;
}

const On<C2L_GuildContribute, L2C_GuildOptRet> sDonate([](Player& player, const Msg::C2L_GuildContribute& request) {
    constexpr int kMostDonations = 38;
    const Group guild = NeedGuild(player);
    Msg::GuildContributeInfo& donations = *GiftsOf(player).GuildCbInfo;
    if (request.Index < 0 || request.Index >= std::ssize(donations.CbInfo)) Refuse(ErrorCode::ArgumentErr);
    if (donations.GcbCount >= Setting(kMostDonations)) Refuse(ErrorCode::CuildContributeLimit);
    const auto way = donations.CbInfo[static_cast<size_t>(request.Index)];
    const auto& row = Need(GuildContributionBaseManager::instance().Find(way->Id));
    const auto& cost = row.levelCostItem.data.at(static_cast<size_t>(way->Index));
    Pay(player, {{cost.ID, cost.Num}});
    ++donations.GcbCount;
    ++way->Count;
    player.Send<L2C_GuildMsgModify>([&](auto& update) {
        update.GuType = GUType::GcbInfo;
        update.GcbCount = donations.GcbCount;
        update.Index = request.Index;
        update.CbInfo = way;
    });
    Contribute(player, row.contribute.Num);
    AddGuildExperience(guild, row.exp);
    Progress(player, Deed::Donate);
});

// Gives welfare once a day, more at a higher guild level.
const On<C2L_GetGuildWelfare, L2C_GuildOptRet> sWelfare([](Player& player, const auto&) {
    const Group guild = NeedGuild(player);
    int64_t& due = GiftsOf(player).GetNextCBTime;
    if (Now() < due) Refuse(ErrorCode::WithoutGuildWelfare);
    due = NextMidnight();
    std::vector<Goods> goods;
    const auto& row = Need(GuildBaseManager::instance().Find(InfoOf(guild).Guildmsg->GuildLevel));
    for (const auto& [id, count] : VurHotfixRunTime::ParsePairs(row.welfareItem)) goods.push_back({id, count});
    const Received received = Give(player, goods);
    player.Send<L2C_RspGuildObtainItem>([&](auto& notice) { notice.Oitem = received; });
    player.Send<L2C_GuildMsgModify>([&](auto& update) {
        update.GuType = GUType::GnextCbtime;
        update.GetNextCBTime = due;
    });
});

// ---- Skills that players learn in a guild

const InitialState<Msg::L2C_GuildSkillsInfo> sSkills([](Player&, Msg::L2C_GuildSkillsInfo&) {});

const On<C2L_LearnGuildSkill, L2C_LearnGuildSkill> sLearn([](Player& player, const Msg::C2L_LearnGuildSkill& request,
                                                             auto& reply) {
    const Group guild = NeedGuild(player);
    auto& skills = player.State<Msg::L2C_GuildSkillsInfo>().Skills;
    auto skill = Find(skills, &Msg::GuildSkill::SkillId, request.SkillId);
    const int level = skill ? skill->SkillLv : 0;
    const auto& row = Need(GuildSkillBaseManager::instance().Find(request.SkillId, level));
    Need(GuildSkillBaseManager::instance().Find(request.SkillId, level + 1));
    if (InfoOf(guild).Guildmsg->GuildLevel < row.guildLimit) Refuse(ErrorCode::Levellimit);
    for (const auto& cost : row.cost.data) Pay(player, {{cost.ID, cost.Num}});
    if (!skill) skill = skills.emplace_back(std::make_shared<Msg::GuildSkill>());
    skill->SkillId = request.SkillId;
    skill->SkillLv = level + 1;
    reply.Skill = skill;
    RefreshAttributes(player);
});

}  // namespace

Msg::L2C_GuildInfo& GiftsOf(Player& player) {
    constexpr int kModule = 19;
    auto& gifts = player.State<Msg::L2C_GuildInfo>();
    const auto guild = GuildOf(player);
    if (BeginNextDay(player, kModule) || !gifts.GuildCbInfo) {
        gifts.GuildCbInfo = WaysToDonate(guild ? InfoOf(*guild).Guildmsg->GuildLevel : 1);
        gifts.GetNextCBTime = 0;
    }
    return gifts;
}

void Contribute(Player& player, int contribution) {
    Give(player, {{KnownItem::Contribution, contribution}});
    const auto guild = GuildOf(player);
    if (!guild) return;
    const auto member = Find(InfoOf(*guild).MemberList, &Msg::GuildMember::PlayerId, player.id);
    Need(member).Contribution += contribution;
    for (Player* other : MembersOf(*guild))
        other->Send<L2C_GuildMemberModify>([&](auto& update) {
            update.GmType = Msg::GMType::Mcontribution;
            update.PlayerId = player.id;
            update.Contribution = member->Contribution;
        });
}

void AddGuildExperience(const Group& guild, int amount) {
    Msg::GuildMsg& record = *InfoOf(guild).Guildmsg;
    const auto& levels = GuildBaseManager::instance();
    record.GuildCurExp += amount;
    for (const auto* row = levels.Find(record.GuildLevel);
         row && levels.Find(record.GuildLevel + 1) && record.GuildCurExp >= row->nextLvExp;
         row = levels.Find(record.GuildLevel)) {
        record.GuildCurExp -= row->nextLvExp;
        ++record.GuildLevel;
    }
    for (Player* member : MembersOf(guild))
        member->Send<L2C_GuildMsgModify>([&](auto& update) {
            update.GuType = static_cast<GUType>(static_cast<int>(GUType::Glevel) | static_cast<int>(GUType::GcurExp));
            update.GuildLevel = record.GuildLevel;
            update.GuildCurExp = record.GuildCurExp;
        });
}

void AddGuildSkills(Msg::UnitAttr& sum, const Msg::UnitAttr& own, Player& player) {
    for (const auto& skill : player.State<Msg::L2C_GuildSkillsInfo>().Skills)
        if (const auto* row = GuildSkillBaseManager::instance().Find(skill->SkillId, skill->SkillLv))
            AddLine(sum, own, row->attri.ID, row->attri.Num, true);
}

}  // namespace practice
