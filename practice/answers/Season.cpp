// Module 55: the season and its pass.
#include "practice/Answer.h"
#include "practice/Daily.h"
#include "practice/Goods.h"
#include "practice/Lists.h"
#include "practice/Mails.h"
#include "practice/Moments.h"
#include "practice/Sales.h"
#include "practice/Tasks.h"
#include "protocol/CreateRole.h"
#include "protocol/Items.h"
#include "protocol/Retinue.h"
#include "protocol/SeasonCommands.h"
#include "tables/catalogue/Draws.h"
#include "tables/catalogue/Recharge.h"

namespace practice {

namespace {

using Season = Msg::L2C_SeasonPassInfo;
using Goals = std::vector<std::shared_ptr<Msg::SeasonPassEvent>>;

// The numbers are those in the table's `group` column and are cast to the message's type, so they
// can't be renumbered freely.
enum Group { Daily = 1, Weekly, Trials };  // Msg::SPT_Type
// Compared with the RowTag that clients send.
enum Track { Free = 1, Paid };
// Taken rewards are kept as bits of an int64_t, level n at bit n, so 63 is the last level that
// fits. Goal types 9 and 10 ask for a state, a level or a number of followers, and are therefore
// missing from kDeeds.
constexpr int kMostLevels = 63, kLevelPrice = 50, kLevelReached = 9, kFollowers = 10;

const std::map<int, Deed> kDeeds{{1, Deed::Explore}, {2, Deed::Strengthen}, {3, Deed::Duel},
                                 {4, Deed::Harvest}, {5, Deed::BeatBoss},   {6, Deed::BeatNightmare},
                                 {7, Deed::Donate},  {8, Deed::ClearLayer}};

Goals& GoalsOf(Season& season, int group) {
    return group == Daily ? season.DayEvent : group == Weekly ? season.WeekEvent : season.FightEvent;
}

// Drops the group's goals with their progress and lists those of the table anew.
void Renew(Season& season, int group) {
    GoalsOf(season, group).clear();
    for (const auto& row : SeasonPassEventBaseManager::instance().Rows())
        if (row.group == group) Add(GoalsOf(season, group)).EventId = row.id;
}

void Begin(Season& season, int number) {
    // Clears everything: experience, taken rewards and the pass. Leftover rewards have to be sent
    // before this.
    season = {};
    season.Level = 1;
    season.ActId = number;
    // Runs from the last midnight to 30 days after the next one, so the day it begins comes on top
    // of the 30.
    season.StartTime = NextMidnight() - kDay;
    season.EndTime = NextMidnight() + 30 * kDay;
    for (const int group : {Daily, Weekly, Trials}) Renew(season, group);
}
const InitialState<Season> sSeason([](Player&, Season& season) { Begin(season, 1); });

void SendLeftovers(Player& player, Season& season);

// Returns the season, with daily and weekly goals renewed if due. The next season begins a day after this one's end.
Season& SeasonToday(Player& player) {
    constexpr int kModule = 55, kMonday = 4, kWeek = 7;  // kMonday: the first Monday of 1970 came after four days
    auto& season = player.State<Season>();
    // Numbers the weeks from Monday to Sunday. Day 3 after the start of 1970, a Sunday, gives 6 /
    // 7 = 0, and day 4 gives 7 / 7 = 1.
    const auto week = [](int64_t time) { return (time / kDay + kWeek - kMonday) / kWeek; };
    // The last moment of the day that was current at the previous update, read before BeginNextDay
    // can move the time. If that was a Sunday and today is Monday, the week differs and the weekly
    // goals are renewed too.
    const int64_t before = player.State<Msg::SystemRefreshTime>(kModule).NextUpdateTime - 1;
    if (BeginNextDay(player, kModule)) {
        Renew(season, Daily);
        if (week(before) != week(Now())) Renew(season, Weekly);
    }
    // Runs on every call once the season is over. That sends nothing twice, since each reward is
    // marked as taken when it is added to the letter.
    if (Now() >= season.EndTime) SendLeftovers(player, season);
    // After the last season in the table the first one comes round again.
    if (Now() >= season.EndTime + kDay)
        Begin(season, SeasonPassRewardManager::instance().Find(season.ActId + 1) ? season.ActId + 1 : 1);
    return season;
}

const SeasonPassReward& Row(const Season& season) {
    return Need(SeasonPassRewardManager::instance().Find(season.ActId));
}

// ---- Goals bring experience, and experience brings levels

void Gain(Player& player, Season& season, int experience) {
    // Entry level - 1 is the cost of the next level. With steps 100, 200 and 300, 250 experience
    // at level 1 leads to level 2 with 150 left. Level 3 is then the highest, and experience
    // beyond it just adds up. Callers that set the level themselves pass 0 to have it announced.
    const auto& steps = Row(season).Exp.num;
    season.Exp += experience;
    while (season.Level < std::ssize(steps) && season.Exp >= steps[static_cast<size_t>(season.Level) - 1])
        season.Exp -= steps[static_cast<size_t>(season.Level++) - 1];
    player.Send<L2C_SeasonPassLvUpCommand>([&](auto& reached) {
        reached.Level = season.Level;
        reached.Exp = season.Exp;
    });
}

// Counts steps in all goals; `steps` says how many for each.
template <class Steps>
void Count(Player& player, Steps steps) {
    // Renews goals that are due before counting, so that today's steps don't go to yesterday's
    // goals.
    auto& season = SeasonToday(player);
    if (Now() >= season.EndTime) return;
    for (const int group : {Daily, Weekly, Trials}) {
        Goals changed;
        for (const auto& goal : GoalsOf(season, group)) {
            const auto* row = SeasonPassEventBaseManager::instance().Find(goal->EventId);
            // Goals already met are left out, so their score is paid once. At 4 of 5, three more
            // steps give 5 and one payment.
            const int more = row && goal->EventCount < row->count ? steps(*row, *goal) : 0;
            if (more <= 0) continue;
            goal->EventCount = std::min(goal->EventCount + more, row->count);
            changed.push_back(goal);
            if (goal->EventCount == row->count) Gain(player, season, row->score);
        }
        if (changed.empty()) continue;
        player.Send<L2C_SeasonPassEventUpdateCommand>([&](auto& update) {
            update.SType = Msg::SPT_Type{group};
            (group == Daily ? update.DayEvent : group == Weekly ? update.WeekEvent : update.FightEvent) = changed;
        });
    }
}
// Updates the goals that ask for the player's level or followers.
void CountState(Player& player) {
    // Passes the difference to what the goal has counted so far: level 20 with 18 counted gives 2
    // steps. A lower number than before changes nothing.
    const int level = static_cast<int>(player.Character().Level);
    const int followers = static_cast<int>(player.State<Msg::L2C_RetinueListInfo>().RetinueList.size());
    Count(player, [=](const auto& row, const auto& goal) {
        return row.type == kLevelReached ? level - goal.EventCount
               : row.type == kFollowers  ? followers - goal.EventCount
                                         : 0;
    });
}
const When sRises(Moment::Rises, &CountState), sEnters(Moment::Enters, &CountState);
const Counts sCounts([](Player& player, Deed deed, int steps) {
    // Followers are counted from the list, not by steps, so those gained before the goal appeared
    // count as well.
    if (deed == Deed::GainFollower) return CountState(player);
    Count(player, [=](const auto& row, const auto&) { return Means(kDeeds, row.type, deed) ? steps : 0; });
});

const On<C2L_SeasonPassInfoCommand> sInfo([](Player& player, const auto&) {
    CountState(player);  // counts anew: a season may have begun since the login
    player.SendMessage<L2C_SeasonPassInfoCommand>(SeasonToday(player));
});

// ---- What the levels bring

int64_t& Taken(Season& season, Track track) {
    return track == Free ? season.NormalRewardState : season.AdvancedRewardState;
}

bool CanTake(Season& season, int level, Track track) {
    // Shifts the level's bit down to the lowest place: a state of 6 means that levels 1 and 2 are
    // taken. The paid track also needs a pass.
    return level >= 1 && level <= std::min(season.Level, kMostLevels) && (track == Free || season.RechargeState) &&
           !(Taken(season, track) >> level & 1);
}

// Marks a level's reward as taken; returns its row of RewardBase.
int Take(Season& season, int level, Track track) {
    // Doesn't check anything itself, so callers ask CanTake first. The rewards are listed from
    // level 1, hence the - 1.
    Taken(season, track) |= int64_t{1} << level;
    return (track == Free ? Row(season).reward1 : Row(season).reward2).id.at(static_cast<size_t>(level) - 1);
}

// Sends by letter the rewards that were reached and not taken: clients close the page when the season ends.
void SendLeftovers(Player& player, Season& season) {
    // Goes through both tracks; CanTake leaves out the paid one for players without a pass.
    constexpr int kMail = 25;
    Leftovers left(player);
    for (const Track track : {Free, Paid})
        for (int level = 1; level <= season.Level; ++level)
            if (CanTake(season, level, track)) left.Add(Take(season, level, track));
    left.SendAs(kMail, {});
}

// Takes the reward of a level, or, for level 0, all rewards that are left.
const On<C2L_SeasonPassGetCommand, L2C_SeasonPassGetCommand> sGet([](Player& player,
                                                                     const Msg::C2L_SeasonPassGet& request,
                                                                     auto& reply) {
    auto& season = SeasonToday(player);
    // Level 5 narrows the loop to that level and to the track in RowTag. Level 0 goes from 1 to
    // the level reached, on both tracks.
    const int first = request.Level ? request.Level : 1;
    const int last = std::min(request.Level ? request.Level : season.Level, kMostLevels);
    for (const Track track : {Free, Paid})
        for (int level = first; level <= last; ++level)
            if ((!request.Level || request.RowTag == track) && CanTake(season, level, track))
                std::ranges::move(GiveReward(player, Take(season, level, track)), std::back_inserter(reply.Oitem));
    reply.NormalRewardState = season.NormalRewardState;
    reply.AdvancedRewardState = season.AdvancedRewardState;
    if (reply.Oitem.empty()) Refuse();
});

// ---- What can be bought: levels for gold, the pass for money

const On<C2L_SeasonPassLvUpCommand, L2C_SeasonPassLvUpCostCommand> sLevels([](Player& player,
                                                                              const Msg::C2L_SeasonPassLvUp& request) {
    constexpr int kGetCost = 1;
    auto& season = SeasonToday(player);
    if (Now() >= season.EndTime) Refuse();
    // Levels can be bought upwards only, and no further than the table has steps.
    if (request.Level <= season.Level || request.Level > std::ssize(Row(season).Exp.num)) Refuse();
    // From level 3 to level 5 this is 2 * 50 = 100 gold.
    const int cost = (request.Level - season.Level) * kLevelPrice;
    // With this tag the client just wants to know the price; nothing is paid and the level stays.
    if (request.Tag == kGetCost)
        return player.Send<L2C_SeasonPassLvUpCostCommand>([&](auto& price) { price.Cost = cost; });
    Pay(player, {{KnownItem::Gold, cost}});
    season.Level = request.Level;
    Gain(player, season, 0);
});

// Sells the season's two passes. The better one also brings ten levels, or gold for levels beyond the last.
const SellsOnce sPass(
    8, PriceIn<RechargeSeasonPass>, [](Player& player, int) { return SeasonToday(player).RechargeState != 0; },
    [](Player& player, int pass, int) {
        constexpr int kBetter = 2, kLevels = 10;
        auto& season = SeasonToday(player);
        // Also stops a second purchase in this season, and opens the paid rewards of levels
        // already reached.
        season.RechargeState = pass;
        int gold = 200;
        if (pass == kBetter) {
            // With 50 levels in the season and the player at 45, five levels are given, and the
            // other five become gold: 500 + 5 * 50 = 750.
            const int levels = std::min(kLevels, static_cast<int>(Row(season).Exp.num.size()) - season.Level);
            season.Level += levels;
            gold = 500 + (kLevels - levels) * kLevelPrice;
        }
        Gain(player, season, 0);
        player.Send<L2C_SeasonPassRechargeStateCommand>([pass](auto& push) { push.RechargeState = pass; });
        return Give(player, {{KnownItem::Gold, gold}});
    });

}  // namespace

}  // namespace practice
