// Modules 18, 32, 38, 56 and 60: what there is to explore, and what it earns.
#include "tables/catalogue/Chapters.h"
#include "practice/Answer.h"
#include "practice/Clock.h"
#include "practice/Goods.h"
#include "practice/Lists.h"
#include "protocol/AchievementCommands.h"
#include "protocol/ChapterCommands.h"
#include "protocol/CreateRole.h"
#include "protocol/DailyChallengeCommands.h"
#include "protocol/EliteBossCommands.h"
#include "tables/catalogue/Tasks.h"

namespace practice {

namespace {

using Entry = std::shared_ptr<Msg::RewardListItem>;

constexpr int kGoal = 1;
enum State { Open, Done, Taken };

// ---- Chapters

const AtFirst<Msg::L2C_EliteBossInfo> sElite([](Player&, Msg::L2C_EliteBossInfo& info) {
    constexpr int kPlaces = 3, kCalls = 5;
    for (int place = 0; place < kPlaces; ++place) info.Info.push_back(std::make_shared<Msg::EliteBossInfo>());
    info.Count = kCalls;
});

const AtFirst<Msg::L2C_DailyChallengeInfo> sDaily([](Player& player, Msg::L2C_DailyChallengeInfo& info) {
    const int level = static_cast<int>(player.State<Msg::CharacterData>().Level);
    for (const auto& row : DailyChallengeBaseManager::instance().Rows()) info.State.push_back(row.level <= level);
    info.DisplayList = {1, 0, 0, 0};
    info.UpdateTime = NextMidnight();
    for (auto* count : {&info.PotionCount, &info.CopperCount}) {
        *count = std::make_shared<Msg::DailyCopyCount>();
        (*count)->PlayCount = (*count)->BuyCount = 2;
    }
});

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

const AtFirst<Msg::L2C_AchievementInfo> sAchievements([](Player& player, Msg::L2C_AchievementInfo& info) {
    info.Item = Entries(AchievementEventManager::instance().Rows());
    if (info.Item.empty()) return;
    info.Item.front()->Count = AchievementEventManager::instance().Rows().front().param;
    info.Item.front()->State = Done;
});
const AtFirst<Msg::L2C_ChapterRewardInfo> sGoals([](Player&, Msg::L2C_ChapterRewardInfo& info) {
    info.ChapterItem = Entries(ChapterRewardBaseManager::instance().Rows());
    info.ChapterBox = Entries(ChapterBaseManager::instance().Rows());
});
const AtFirst<Msg::L2C_ChapterRewardHrInfo> sNightmareGoals([](Player&, Msg::L2C_ChapterRewardHrInfo& info) {
    info.ChapterItem = Entries(ChapterRewardHrBaseManager::instance().Rows());
    info.ChapterBox = Entries(ChapterBaseManager::instance().Rows());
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

const On<C2L_ChapterRewardGet, L2C_ChapterRewardGet> sGoal([](Player& player, const Msg::C2L_ChapterRewardGet& request,
                                                              auto& reply) {
    auto& info = player.State<Msg::L2C_ChapterRewardInfo>();
    const bool isGoal = request.Tag == kGoal;
    reply.Tag = request.Tag;
    reply.ChapterData = Claim(isGoal ? info.ChapterItem : info.ChapterBox, request.Id);
    reply.Oitem = GiveReward(player, isGoal ? Need(ChapterRewardBaseManager::instance().Find(request.Id)).firstReward
                                            : Need(ChapterBaseManager::instance().Find(request.Id)).firstReward);
});

}  // namespace

}  // namespace practice
