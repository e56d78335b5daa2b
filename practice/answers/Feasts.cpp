// Modules 58 and 62: an event for everybody and one for returning players, alike in all but their tables and days.
#include <ranges>

#include "practice/Answer.h"
#include "practice/Claim.h"
#include "practice/Clock.h"
#include "practice/Goods.h"
#include "practice/Lists.h"
#include "practice/Mails.h"
#include "practice/Moments.h"
#include "practice/Orders.h"
#include "practice/Tasks.h"
#include "protocol/Gossip.h"
#include "protocol/Items.h"
#include "protocol/SevenDay2Commands.h"
#include "protocol/SevenDay3Commands.h"
#include "tables/catalogue/Events.h"

namespace practice {

namespace {

// The deeds that the goals' types stand for. Goals of type 0 ask only for a login.
const std::map<int, Deed> kDeeds{{1, Deed::Explore},   {2, Deed::Strengthen}, {3, Deed::Duel},
                                 {4, Deed::Challenge}, {5, Deed::Hire},       {6, Deed::SpendStamina},
                                 {7, Deed::Donate},    {8, Deed::FeedPet},    {9, Deed::Train}};

struct Celebration {
    static constexpr const char* name = "雁回庆典";
    static constexpr bool isForAll = true;
    using Info = Msg::L2C_SevenDay2Info;
    using Entry = Msg::SevenDay2ListItem;
    using Days = SevenDay2BaseManager;
    using Goals = SevenDay2EventManager;
    using Rewards = SevenDay2RewardBaseManager;
    using Update = L2C_SevenDay2UpdateItemCommand;
    using RequestInfo = C2L_SevenDay2InfoCommand;
    using TellInfo = L2C_SevenDay2InfoCommand;
    using RequestGoal = C2L_SevenDay2GetCommand;
    using GiveGoal = L2C_SevenDay2GetCommand;
    using RequestReward = C2L_SevenDay2ScoreGetCommand;
    using GiveReward = L2C_SevenDay2ScoreGetCommand;
};
struct Return {  // for players who were away for long
    static constexpr const char* name = "老友归来";
    static constexpr bool isForAll = false;
    using Info = Msg::L2C_SevenDay3Info;
    using Entry = Msg::SevenDay3ListItem;
    using Days = SevenDay3BaseManager;
    using Goals = SevenDay3EventManager;
    using Rewards = SevenDay3RewardBaseManager;
    using Update = L2C_SevenDay3UpdateItemCommand;
    using RequestInfo = C2L_SevenDay3InfoCommand;
    using TellInfo = L2C_SevenDay3InfoCommand;
    using RequestGoal = C2L_SevenDay3GetCommand;
    using GiveGoal = L2C_SevenDay3GetCommand;
    using RequestReward = C2L_SevenDay3ScoreGetCommand;
    using GiveReward = L2C_SevenDay3ScoreGetCommand;
};

template <class Feast>
struct Answers {
    using Info = typename Feast::Info;
    using Entry = typename Feast::Entry;

    static void Begin(Player& player, Info& info) {
        const auto list = [](const auto& table) {
            std::vector<std::shared_ptr<Entry>> entries;
            for (const auto& row : table.Rows()) Add(entries).Id = row.id;
            return entries;
        };
        SendLeftovers(player, info);
        info = {};
        info.Item = list(Feast::Goals::instance());
        info.ScoreReward = list(Feast::Rewards::instance());
        info.EndTime = NextMidnight() + (Feast::Days::instance().Size() - 1) * kDay;
    }

    // Returns the event's state. The celebration begins anew a day after its end.
    static Info& Now(Player& player) {
        auto& info = player.State<Info>();
        const int64_t now = practice::Now();
        if (now >= info.EndTime) SendLeftovers(player, info);
        if (Feast::isForAll && now >= info.EndTime + kDay) Begin(player, info);
        info.IsClose = now >= info.EndTime;
        info.Day = Feast::Days::instance().Size() - static_cast<int>((info.EndTime - 1) / kDay - now / kDay);
        if (!info.IsClose) Step(info, 1, [](const auto& row) { return row.type == 0; });
        return info;
    }

    // Counts steps in the goals of all days so far, also of days that the player missed; returns the changed goals.
    template <class Which>
    static std::vector<std::shared_ptr<Entry>> Step(Info& info, int steps, Which which) {
        std::vector<std::shared_ptr<Entry>> changed;
        for (const auto& day : Feast::Days::instance().Rows() | std::views::take(std::max(info.Day, 0)))
            for (const int id : day.ids.id) {
                const auto* goal = Feast::Goals::instance().Find(id);
                const auto entry = Find(info.Item, &Entry::Id, id);
                if (!goal || !entry || entry->State != Open || !which(*goal)) continue;
                entry->Count = std::min(entry->Count + steps, goal->param);
                if (entry->Count == goal->param) entry->State = Done;
                changed.push_back(entry);
            }
        return changed;
    }

    static void Progress(Player& player, Deed deed, int steps) {
        auto& info = Now(player);
        if (info.IsClose) return;
        const auto changed = Step(info, steps, [deed](const auto& row) { return Means(kDeeds, row.type, deed); });
        if (!changed.empty()) player.Send<typename Feast::Update>([&](auto& update) { update.UItem = changed; });
    }

    static void Take(Info& info, Entry& goal, int score) {
        goal.State = Taken;
        info.Score += score;
        for (const auto& reward : Feast::Rewards::instance().Rows())
            if (auto& chest = *Find(info.ScoreReward, &Entry::Id, reward.id);
                chest.State == Open && info.Score >= reward.targetScore)
                chest.State = Done;
    }

    static void SendLeftovers(Player& player, Info& info) {
        Leftovers left(player);
        for (const auto& row : Feast::Goals::instance().Rows()) {
            const auto goal = Find(info.Item, &Entry::Id, row.id);
            if (!goal || goal->State != Done) continue;
            Take(info, *goal, row.score);
            left.Add(row.reward);
        }
        for (const auto& row : Feast::Rewards::instance().Rows()) {
            const auto chest = Find(info.ScoreReward, &Entry::Id, row.id);
            if (!chest || chest->State != Done) continue;
            chest->State = Taken;
            left.Add(row.rewardbaseID);
        }
        left.Send(Feast::name);
    }

    static void TakeGoal(Player& player, int id, auto& reply) {
        auto& info = Now(player);
        const auto& row = Need(Feast::Goals::instance().Find(id));
        const auto entry = Find(info.Item, &Entry::Id, id);
        if (info.IsClose || Need(entry).State != Done) Refuse();
        Take(info, *entry, row.score);
        reply.Score = info.Score;
        reply.Oitem = GiveReward(player, row.reward);
        player.Send<typename Feast::Update>([&](auto& update) {
            update.UItem = {entry};
            update.UScoreReward = info.ScoreReward;
        });
    }

    static void TakeReward(Player& player, int id, auto& reply) {
        auto& info = Now(player);
        const auto entry = Find(info.ScoreReward, &Entry::Id, id);
        if (info.IsClose || Need(entry).State != Done) Refuse();
        entry->State = Taken;
        reply.Oitem = GiveReward(player, Need(Feast::Rewards::instance().Find(id)).rewardbaseID);
        player.Send<typename Feast::Update>([&](auto& update) { update.UScoreReward = {entry}; });
    }

    const InitialState<Info> first{[](Player& player, Info& info) {
        if (Feast::isForAll) Begin(player, info);
    }};
    const On<typename Feast::RequestInfo> info{
        [](Player& player, const auto&) { player.SendMessage<typename Feast::TellInfo>(Now(player)); }};
    const On<typename Feast::RequestGoal, typename Feast::GiveGoal> goal{
        [](Player& player, const typename Feast::RequestGoal::Message& request, auto& reply) {
            TakeGoal(player, request.Id, reply);
        }};
    const On<typename Feast::RequestReward, typename Feast::GiveReward> reward{
        [](Player& player, const typename Feast::RequestReward::Message& request, auto& reply) {
            TakeReward(player, request.Id, reply);
        }};
    const Counts counts{&Progress};
};
const Answers<Celebration> sCelebration;
const Answers<Return> sReturn;

void Welcome(Player& player) { sReturn.Begin(player, player.State<Return::Info>()); }

int64_t& LastSeen(Player& player) {
    constexpr int kModule = 62;
    return player.State<Msg::SystemRefreshTime>(kModule).NextUpdateTime;
}
const When sComes(Moment::Enters, [](Player& player) {
    constexpr int64_t kLong = 7 * kDay;
    const int64_t before = std::exchange(LastSeen(player), Now());
    if (before && Now() - before >= kLong) Welcome(player);
});
const When sGoes(Moment::Leaves, [](Player& player) { LastSeen(player) = Now(); });

// Begins the event as if the player had been away.
const Order sWelcome("welcome", [](Player& player, int) {
    Welcome(player);
    player.SendMessage<L2C_SevenDay3InfoCommand>(sReturn.Now(player));
});

}  // namespace

}  // namespace practice
