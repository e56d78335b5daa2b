// Module 38: the daily challenges.
#include "practice/run/Answers.h"

#include "practice/Clock.h"
#include "practice/Moments.h"
#include "practice/Tasks.h"
#include "practice/run/Party.h"
#include "protocol/CreateRole.h"
#include "protocol/DailyChallengeCommands.h"
#include "tables/catalogue/Battles.h"
#include "tables/catalogue/Chapters.h"

namespace practice {

namespace {

// The states of a challenge in rising order. sPlay compares them with `<`, so Closed must stay
// lowest and Cleared highest; entries that a resize adds start at 0, which is Closed.
enum State { Closed, Open, Cleared };
using Info = Msg::L2C_DailyChallengeInfo;
using Changes = std::vector<std::shared_ptr<Msg::DailyChallengeState>>;

// Any kind but 0 means potions. Returns the pointer itself by reference, so that BeginDay can put
// a new count in its place.
std::shared_ptr<Msg::DailyCopyCount>& CountOf(Info& info, int kind) {
    return kind ? info.PotionCount : info.CopperCount;
}

// Changes a state and notes the change for Tell. The states are indexed by row id, so ids must run
// from 0 to one less than the number of rows, or at() throws.
void Set(Info& info, int id, State state, Changes& changes) {
    info.State.at(id) = state;
    changes.push_back(std::make_shared<Msg::DailyChallengeState>());
    changes.back()->TmpId = id;
    changes.back()->State = state;
}

// Unlocks each challenge for which the player's level is high enough and the next easier challenge was cleared.
void Unlock(Player& player, Info& info, Changes& changes) {
    // Only Closed challenges are touched, so a Cleared one never falls back to Open. The next
    // easier challenge must have the id just below. Opening one doesn't open its successor in the
    // same pass, since that needs Cleared.
    const int level = static_cast<int>(player.Character().Level);
    for (const auto& row : DailyChallengeBaseManager::instance().Rows())
        if (info.State.at(row.id) == Closed && row.level <= level &&
            (row.index == 0 || info.State.at(row.id - 1) == Cleared))
            Set(info, row.id, Open, changes);
}

void Tell(Player& player, const Changes& changes) {
    if (!changes.empty()) player.Send<L2C_DailyChallengeUpdateState>([&](auto& push) { push.State = changes; });
}

// Renews the tries and purchases but leaves the states alone: what was cleared stays cleared on
// later days.
void BeginDay(Info& info) {
    for (const auto& kind : DailyChallengeTageBaseManager::instance().Rows()) {
        auto& count = CountOf(info, kind.id) = std::make_shared<Msg::DailyCopyCount>();
        count->PlayCount = kind.challengeCount;
        count->BuyCount = kind.buyCount;
    }
}

// Code that reads or changes the counts must come through here, or it may see those of an earlier
// day. The states don't depend on the day, so the handlers of moments below read them directly.
Info& Today(Player& player) {
    auto& info = player.State<Info>();
    if (BeginNextDay(info.UpdateTime)) BeginDay(info);
    return info;
}

// The states need their full size before Unlock looks at them. The collected changes are dropped,
// because the info message carries all states anyway.
const InitialState<Info> sFirst([](Player& player, Info& info) {
    Changes changes;
    info.State.resize(DailyChallengeBaseManager::instance().Size());
    info.DisplayList = {1, 0, 0, 0};
    info.UpdateTime = NextMidnight();
    BeginDay(info);
    Unlock(player, info, changes);
});
const On<C2L_DailyChallengeInfo> sInfo([](Player& player, const auto&) {
    player.SendMessage<L2C_DailyChallengeInfo>(Today(player));
});

const On<C2L_DailyChallengeDisplaySet, L2C_DailyChallengeDisplaySet> sTeam([](Player& player, const auto& request,
                                                                              auto& reply) {
    if (Team(player, request.DisplayList).empty()) Refuse();
    reply.DisplayList = Today(player).DisplayList = request.DisplayList;
});

const On<C2L_DailyChallengePlay, L2C_DailyChallengePlay> sPlay([](Player& player, const auto& request, auto& reply) {
    const auto& row = Need(DailyChallengeBaseManager::instance().Find(request.TmpId));
    Info& info = Today(player);
    auto& count = *CountOf(info, row.type);
    // A quick play needs Cleared, a real fight only Open. With state Open (1), a quick request
    // gives 1 < 2 and is refused.
    if (info.State.at(row.id) < (request.IsQuick ? Cleared : Open) || count.PlayCount < 1) Refuse();
    --count.PlayCount;
    reply.CopperCount = info.CopperCount;
    reply.PotionCount = info.PotionCount;
    reply.IsQuick = request.IsQuick;
    if (!request.IsQuick)
        return SetOut(player, Need(BattleBaseManager::instance().Find(row.battleId)), Team(player, info.DisplayList));
    Pay(player, {{KnownItem::Gold, row.cost.Num}});
    reply.Oitem = GiveReward(player, row.rewardCheck);
    // A quick play has no run, so sSucceeds can't count the deed for it.
    Progress(player, Deed::Challenge);
});

// Buys another try at a daily challenge. BuyTppe 0 is the challenge for potions.
const On<C2L_DailyChallengeBuyCount, L2C_DailyChallengeBuyCount> sBuy([](Player& player, const auto& request,
                                                                         auto& reply) {
    // The request's flag runs opposite to the row ids: 0 selects row 1, anything else row 0.
    const auto& kind = Need(DailyChallengeTageBaseManager::instance().Find(request.BuyTppe ? 0 : 1));
    auto& count = CountOf(Today(player), kind.id);
    if (count->BuyCount < 1) Refuse();
    // The price depends on how many were bought today. With buyCount 3 and 3 left the index is 0,
    // with 1 left it is 2; the table needs a price for each purchase.
    const auto& price = kind.consumptionNum.Data.at(kind.buyCount - count->BuyCount);
    Pay(player, {{price.ID, price.Num}});
    --count->BuyCount;
    ++count->PlayCount;
    reply.BuyTppe = request.BuyTppe;
    reply.Count = count;
});

const When sRises(Moment::Rises, [](Player& player) {
    Changes changes;
    Unlock(player, player.State<Info>(), changes);
    Tell(player, changes);
});
const When sSucceeds(Moment::Succeeds, [](Player& player) {
    const auto& rows = DailyChallengeBaseManager::instance().Rows();
    const auto row = std::ranges::find(rows, RunOf(player)->battle.id, &DailyChallengeBase::battleId);
    if (row == rows.end()) return;
    // Counts repeated wins too, hence before the return for challenges that are already cleared.
    Progress(player, Deed::Challenge);
    auto& info = player.State<Info>();
    if (info.State.at(row->id) == Cleared) return;
    Changes changes;
    // Must precede Unlock, which opens the next challenge only if this one is Cleared.
    Set(info, row->id, Cleared, changes);
    Unlock(player, info, changes);
    Tell(player, changes);
});

}  // namespace

}  // namespace practice
