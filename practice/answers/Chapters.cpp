// Modules 18, 56 and 60: achievements, the goals of the dungeon chapters, and their rewards.
#include "tables/catalogue/Chapters.h"

#include <ranges>

#include "practice/Answer.h"
#include "practice/Claim.h"
#include "practice/Clock.h"
#include "practice/Daily.h"
#include "practice/Goods.h"
#include "practice/Lists.h"
#include "practice/Moments.h"
#include "practice/Tasks.h"
#include "protocol/AchievementCommands.h"
#include "protocol/ChapterCommands.h"
#include "protocol/CreateRole.h"
#include "tables/catalogue/Tasks.h"

namespace practice {

namespace {

using Entry = std::shared_ptr<Msg::RewardListItem>;

constexpr int kGoal = 1;

// ---- Achievements and the chapters' goals

template <class Row>
std::vector<Entry> Entries(const std::vector<Row>& rows) {
    std::vector<Entry> entries;
    for (const Row& row : rows) {
        entries.push_back(std::make_shared<Msg::RewardListItem>());
        entries.back()->Id = static_cast<int32_t>(row.Key());
    }
    return entries;
}

const InitialState<Msg::L2C_AchievementInfo> sAchievements([](Player&, Msg::L2C_AchievementInfo& info) {
    info.Item = Entries(AchievementEventManager::instance().Rows());
});

// Sets the count that an achievement has reached, and tells the player.
void SetAchievement(Player& player, int id, int count) {
    auto& info = player.State<Msg::L2C_AchievementInfo>();
    const Entry entry = Find(info.Item, &Msg::RewardListItem::Id, id);
    const auto* row = AchievementEventManager::instance().Find(id);
    if (!entry || !row || entry->State != Open || entry->Count == count) return;
    entry->Count = std::min(count, row->param);
    if (entry->Count == row->param) entry->State = Done;
    player.SendMessage<L2C_AchievementInfo>(info);
}

void ReachLevel(Player& player) {
    constexpr int kYoung = 1, kOld = 2;
    for (const int id : {kYoung, kOld})
        SetAchievement(player, id, static_cast<int>(player.State<Msg::CharacterData>().Level));
}
const When sRises(Moment::Rises, ReachLevel), sBegins(Moment::Enters, ReachLevel);
const InitialState<Msg::L2C_ChapterRewardInfo> sGoals([](Player&, Msg::L2C_ChapterRewardInfo& info) {
    info.ChapterItem = Entries(ChapterRewardBaseManager::instance().Rows());
    info.ChapterBox = Entries(ChapterBaseManager::instance().Rows());
});
const InitialState<Msg::L2C_ChapterRewardHrInfo> sNightmareGoals([](Player&, Msg::L2C_ChapterRewardHrInfo& info) {
    info.ChapterItem = Entries(ChapterRewardHrBaseManager::instance().Rows());
    info.ChapterBox = Entries(ChapterBaseManager::instance().Rows());
});

// Says whether the first `count` of these battles were all won.
bool AreWon(const std::vector<int32_t>& passed, const std::vector<int32_t>& battles, size_t count) {
    return std::ranges::all_of(battles | std::views::take(count),
                               [&](int battle) { return std::ranges::count(passed, battle) > 0; });
}

void Fulfil(const std::vector<Entry>& entries, int id, bool isReached) {
    const Entry entry = Find(entries, &Msg::RewardListItem::Id, id);
    if (entry && entry->State == Open && isReached) entry->State = Done;
}

const When sSucceeds(Moment::Succeeds, [](Player& player) {
    constexpr size_t kHalf = 3, kAll = 100;
    const auto& passed = player.State<Msg::L2C_CheckPointInfo>().Checkpoint;
    auto& normal = player.State<Msg::L2C_ChapterRewardInfo>();
    auto& hard = player.State<Msg::L2C_ChapterRewardHrInfo>();
    for (const ChapterBase& chapter : ChapterBaseManager::instance().Rows()) {
        const int goal = chapter.id * 10;  // the goals of chapter 1 are 11, 12 and 13
        const auto& solo = chapter.SoloMissionID.ID;
        const auto& nightmare = chapter.HrMissionID.ID;
        Fulfil(normal.ChapterItem, goal + 1, AreWon(passed, solo, kHalf));
        Fulfil(normal.ChapterItem, goal + 2, AreWon(passed, solo, kAll));
        Fulfil(normal.ChapterItem, goal + 3, AreWon(passed, chapter.MuMissionID.ID, kAll));
        Fulfil(normal.ChapterBox, chapter.id, AreWon(passed, solo, kAll));
        for (size_t step = 1; step <= 3; ++step)
            Fulfil(hard.ChapterItem, goal + static_cast<int>(step), AreWon(passed, nightmare, 2 * step));
        Fulfil(hard.ChapterBox, chapter.id, AreWon(passed, nightmare, kAll));
    }
});

Entry Claim(const std::vector<Entry>& entries, int id) {
    const Entry entry = Find(entries, &Msg::RewardListItem::Id, id);
    if (Need(entry).State != Done) Refuse();
    entry->State = Taken;
    return entry;
}

const On<C2L_AchievementGet, L2C_AchievementGet> sAchievement([](Player& player, const Msg::C2L_AchievementGet& request,
                                                                 auto& reply) {
    reply.Item = {Claim(player.State<Msg::L2C_AchievementInfo>().Item, request.Id)};
    reply.Oitem = GiveReward(player, Need(AchievementEventManager::instance().Find(request.Id)).reward);
});

// Answers with the reward of a goal or a box.
template <class Info, class Goals>
auto ClaimIn(const Goals& goals, int ChapterBase::*boxReward) {
    return [&goals, boxReward](Player& player, const auto& request, auto& reply) {
        auto& info = player.State<Info>();
        const bool isGoal = request.Tag == kGoal;
        reply.Tag = request.Tag;
        reply.ChapterData = Claim(isGoal ? info.ChapterItem : info.ChapterBox, request.Id);
        reply.Oitem = GiveReward(player, isGoal ? Need(goals.Find(request.Id)).firstReward
                                                : Need(ChapterBaseManager::instance().Find(request.Id)).*boxReward);
    };
}
const On<C2L_ChapterRewardGet, L2C_ChapterRewardGet> sGoal(
    ClaimIn<Msg::L2C_ChapterRewardInfo>(ChapterRewardBaseManager::instance(), &ChapterBase::firstReward));
const On<C2L_ChapterRewardHrGet, L2C_ChapterRewardHrGet> sNightmareGoal(
    ClaimIn<Msg::L2C_ChapterRewardHrInfo>(ChapterRewardHrBaseManager::instance(), &ChapterBase::HrfirstReward));

// Counts the days on which the player plays, also a day that begins while he is online.
void CountDay(Player& player) {
    constexpr int kModule = 56, kDays = 10;
    if (!BeginNextDay(player, kModule)) return;
    if (const Entry entry = Find(player.State<Msg::L2C_AchievementInfo>().Item, &Msg::RewardListItem::Id, kDays))
        SetAchievement(player, kDays, entry->Count + 1);
}
const When sComes(Moment::Enters, &CountDay), sGoes(Moment::Leaves, &CountDay);

void Achieve(Player& player, Deed deed, int steps) {
    static const std::map<Deed, int> sCounted{{Deed::Strengthen, 3},   {Deed::Hire, 4},    {Deed::Duel, 5},
                                              {Deed::Climb, 6},        {Deed::Harvest, 7}, {Deed::Listen, 9},
                                              {Deed::MakeFineGem, 11}, {Deed::Donate, 12}, {Deed::CookAnother, 8}};
    CountDay(player);
    const auto found = sCounted.find(deed);
    if (found == sCounted.end()) return;
    const Entry entry = Find(player.State<Msg::L2C_AchievementInfo>().Item, &Msg::RewardListItem::Id, found->second);
    if (entry) SetAchievement(player, entry->Id, entry->Count + steps);
}
const Counts sAchieve(&Achieve);

}  // namespace

}  // namespace practice
