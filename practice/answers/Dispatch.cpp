// Module 40: the errands on which followers are sent.
#include "practice/Answer.h"
#include "practice/Clock.h"
#include "practice/Goods.h"
#include "practice/Lists.h"
#include "practice/Tasks.h"
#include "protocol/Items.h"
#include "protocol/Retinue.h"
#include "protocol/RetinueDispatchCommands.h"
#include "tables/catalogue/Followers.h"

namespace practice {

namespace {

using Errand = Msg::RetinueDispatchTask;

constexpr int kErrands = 4, kSure = 10'000, kIngots = 101002;

std::vector<std::shared_ptr<Errand>>& Errands(Player& player) {
    return player.State<Msg::L2C_RetinueDispatchTask>().Task;
}
const RetinueDispatchBase& RowOf(int errand) { return Need(RetinueDispatchBaseManager::instance().Find(errand)); }

// One that is not on the list yet.
std::shared_ptr<Errand> Draw(const std::vector<std::shared_ptr<Errand>>& others) {
    std::vector<int> left;
    for (const auto& row : RetinueDispatchBaseManager::instance().Rows())
        if (!Find(others, &Errand::TId, row.id)) left.push_back(row.id);
    if (left.empty()) Refuse();
    auto errand = std::make_shared<Errand>();
    errand->TId = left[Random(0, static_cast<int>(left.size()) - 1)];
    return errand;
}

const AtFirst<Msg::L2C_RetinueDispatchTask> sErrands([](Player&, Msg::L2C_RetinueDispatchTask& errands) {
    const size_t count = std::min<size_t>(RetinueDispatchBaseManager::instance().Rows().size(), kErrands);
    while (errands.Task.size() < count) errands.Task.push_back(Draw(errands.Task));
    errands.UpdateTime = NextMidnight();
});

std::shared_ptr<Errand> Get(Player& player, int id) {
    const auto errand = Find(Errands(player), &Errand::TId, id);
    Need(errand);
    return errand;
}

bool Meets(const Msg::RetinueData& follower, const RetinueDispConditionBase& condition) {
    enum { Feature = 1, Fight, Level, Stars };
    switch (condition.type) {
        case Feature: {
            const auto* row = RetinueBaseManager::instance().Find(follower.RetinueId);
            return row && std::ranges::count(row->retinueFeatureID.ID, condition.num.Num);
        }
        case Fight: return follower.FightVal >= condition.num.Num;
        case Level: return static_cast<int>(follower.Level) >= condition.num.Num;
        case Stars: return static_cast<int>(follower.Star) >= condition.num.Num;
        default: return false;
    }
}

// In hundredths of a percent.
int Chance(Player& player, const Errand& errand) {
    const auto& row = RowOf(errand.TId);
    int chance = 0;
    for (const int64_t id : errand.RId) chance += id ? row.retinueRate : 0;
    for (const auto& wish : row.missionCondition.Data) {
        const auto* condition = RetinueDispConditionBaseManager::instance().Find(wish.ID);
        int met = 0;
        for (const int64_t id : errand.RId) {
            const auto follower =
                Find(player.State<Msg::L2C_RetinueListInfo>().RetinueList, &Msg::RetinueData::RId, id);
            met += condition && follower && Meets(*follower, *condition);
        }
        if (condition && met >= std::max(condition->num.ID, 1)) chance += wish.Num;
    }
    return chance ? std::min(chance + row.rate, kSure) : 0;
}

const On<C2L_RetinueDispatch, L2C_RetinueDispatch> sSend([](Player& player, const Msg::C2L_RetinueDispatch& request,
                                                            auto& reply) {
    const auto errand = Get(player, request.TId);
    if (errand->EndTime || request.RId.empty()) Refuse();
    for (const int64_t id : request.RId) {
        Need(Find(player.State<Msg::L2C_RetinueListInfo>().RetinueList, &Msg::RetinueData::RId, id));
        for (const auto& other : Errands(player))
            if (std::ranges::count(other->RId, id)) Refuse();
    }
    errand->RId = request.RId;
    const auto& row = RowOf(errand->TId);
    const int64_t saved = int64_t{std::max(Chance(player, *errand) - row.rate, 0)} * row.num * 10;
    errand->StartTime = Now();
    errand->EndTime = Now() + std::max<int64_t>(row.time * 1000LL - saved, 1000);
    reply.Task = errand;
    Progress(player, Deed::Dispatch);
});

const On<C2L_RetinueDispatchCancel, L2C_RetinueDispatchCancel> sCancel([](Player& player,
                                                                          const Msg::C2L_RetinueDispatchCancel& request,
                                                                          auto& reply) {
    const auto errand = Get(player, request.TId);
    if (!errand->EndTime) Refuse();
    *errand = {};
    errand->TId = request.TId;
    reply.Task = errand;
});

// The errand makes room for another.
std::shared_ptr<Errand> Replace(Player& player, const std::shared_ptr<Errand>& errand) {
    const auto next = Draw(Errands(player));
    std::ranges::replace(Errands(player), errand, next);
    return next;
}

const On<C2L_RetinueDispatchChange, L2C_RetinueDispatchChange> sChange([](Player& player,
                                                                          const Msg::C2L_RetinueDispatchChange& request,
                                                                          auto& reply) {
    const auto errand = Get(player, request.TId);
    if (errand->EndTime) Refuse();
    Pay(player, {{kIngots, RowOf(request.TId).item.Num}});
    reply.TId = request.TId;
    reply.Task = Replace(player, errand);
});

const On<C2L_RetinueDispatchGetReward, L2C_RetinueDispatchGetReward> sReward(
    [](Player& player, const Msg::C2L_RetinueDispatchGetReward& request, auto& reply) {
        const auto errand = Get(player, request.TId);
        if (!errand->EndTime || errand->EndTime > Now()) Refuse();
        const auto& row = RowOf(request.TId);
        reply.TId = request.TId;
        reply.Oitem = GiveReward(player, row.rewardId1);
        reply.Exp = row.exp;
        reply.IsPerfect = Random(1, kSure) <= Chance(player, *errand);
        if (reply.IsPerfect && row.rewardId2) reply.Extra = GiveReward(player, row.rewardId2);
        reply.Task = Replace(player, errand);
    });

// At once, for a price that falls with the time left. The list tells of it.
const On<C2L_RetinueDispatchDone> sHurry([](Player& player, const Msg::C2L_RetinueDispatchDone& request) {
    const auto errand = Get(player, request.TId);
    const int64_t left = errand->EndTime - Now();
    if (left <= 0) Refuse();
    const int64_t unit = std::max(RowOf(request.TId).num2, 1) * 1000LL;
    Pay(player, {{kIngots, (left + unit - 1) / unit}});
    errand->EndTime = Now();
    player.SendMessage<L2C_RetinueDispatchTask>(player.State<Msg::L2C_RetinueDispatchTask>());
});

}  // namespace

}  // namespace practice
