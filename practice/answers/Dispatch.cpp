// Module 40: the errands on which followers are sent.
#include "practice/Answer.h"
#include "practice/Clock.h"
#include "practice/Companions.h"
#include "practice/Goods.h"
#include "practice/Lists.h"
#include "practice/Orders.h"
#include "practice/Pieces.h"
#include "practice/Tasks.h"
#include "protocol/Items.h"
#include "protocol/Retinue.h"
#include "protocol/RetinueDispatchCommands.h"
#include "rules/DispatchRules.h"
#include "tables/catalogue/Followers.h"

namespace practice {

namespace {

using Errand = Msg::RetinueDispatchTask;

constexpr int kModule = 18, kErrands = 4, kSure = 10'000;

std::vector<std::shared_ptr<Errand>>& Errands(Player& player) {
    return player.State<Msg::L2C_RetinueDispatchTask>().Task;
}
const RetinueDispatchBase& RowOf(int errand) { return Need(RetinueDispatchBaseManager::instance().Find(errand)); }

// Draws an errand that is not on the list yet.
std::shared_ptr<Errand> Draw(const std::vector<std::shared_ptr<Errand>>& others) {
    std::vector<int> left;
    for (const auto& row : RetinueDispatchBaseManager::instance().Rows())
        if (!Find(others, &Errand::TId, row.id)) left.push_back(row.id);
    if (left.empty()) Refuse();
    auto errand = std::make_shared<Errand>();
    errand->TId = left[Random(0, static_cast<int>(left.size()) - 1)];
    return errand;
}

void Offer(Msg::L2C_RetinueDispatchTask& errands) {
    const size_t count = std::min<size_t>(RetinueDispatchBaseManager::instance().Rows().size(), kErrands);
    while (errands.Task.size() < count) errands.Task.push_back(Draw(errands.Task));
    errands.UpdateTime = NextRefresh(kModule);
}
const InitialState<Msg::L2C_RetinueDispatchTask> sErrands([](Player&, Msg::L2C_RetinueDispatchTask& errands) {
    Offer(errands);
});

// Offers new errands at fixed hours. Errands with followers on the way stay, and so do rewards not yet taken.
const On<C2L_RetinueDispatchTask> sList([](Player& player, const auto&) {
    auto& errands = player.State<Msg::L2C_RetinueDispatchTask>();
    if (!IsLaterToday(errands.UpdateTime)) {
        std::erase_if(errands.Task, [](const auto& errand) { return !errand->EndTime; });
        Offer(errands);
    }
    player.SendMessage<L2C_RetinueDispatchTask>(errands);
});

std::shared_ptr<Errand> Get(Player& player, int id) {
    const auto errand = Find(Errands(player), &Errand::TId, id);
    Need(errand);
    return errand;
}

std::vector<std::shared_ptr<Msg::RetinueData>> FollowersOn(Player& player, const Errand& errand) {
    std::vector<std::shared_ptr<Msg::RetinueData>> followers;
    for (const auto& follower : player.State<Msg::L2C_RetinueListInfo>().RetinueList)
        if (std::ranges::count(errand.RId, follower->RId)) followers.push_back(follower);
    return followers;
}

// Returns the chance of full success, in hundredths of a percent.
int Chance(Player& player, const Errand& errand) {
    const auto followers = FollowersOn(player, errand);
    return DispatchRules::OddsOf(RowOf(errand.TId), {followers.begin(), followers.end()}).rate;
}

const On<C2L_RetinueDispatch, L2C_RetinueDispatch> sSend([](Player& player, const Msg::C2L_RetinueDispatch& request,
                                                            auto& reply) {
    const auto errand = Get(player, request.TId);
    constexpr size_t kMost = 4;
    if (errand->EndTime || request.RId.empty() || request.RId.size() > kMost) Refuse();
    for (const auto& other : Errands(player))
        for (const int64_t id : request.RId)
            if (std::ranges::count(other->RId, id)) Refuse();
    errand->RId = request.RId;
    if (FollowersOn(player, *errand).size() != request.RId.size()) Refuse();  // refuses unknown or repeated followers
    const int64_t duration = DispatchRules::Duration(RowOf(errand->TId), Chance(player, *errand));
    errand->StartTime = Now();
    errand->EndTime = Now() + std::max<int64_t>(duration, 1000);
    reply.Task = errand;
    Progress(player, Deed::Dispatch);
});

const On<C2L_RetinueDispatchCancel, L2C_RetinueDispatchCancel> sCancel([](Player& player,
                                                                          const Msg::C2L_RetinueDispatchCancel& request,
                                                                          auto& reply) {
    const auto errand = Get(player, request.TId);
    if (errand->EndTime <= Now()) Refuse();  // refuses if nobody is on the way any more
    *errand = {};
    errand->TId = request.TId;
    reply.Task = errand;
});

// Replaces an errand by a new one.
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
    Pay(player, {{KnownItem::Gold, RowOf(request.TId).item.Num}});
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
        for (const auto& follower : FollowersOn(player, *errand)) AddFollowerExperience(player, *follower, row.exp);
        if (reply.IsPerfect && row.rewardId2) reply.Extra = GiveReward(player, row.rewardId2);
        reply.Task = Replace(player, errand);
    });

// Ends an errand at once, for a price that falls with the time left. Answers with the list of all errands.
const On<C2L_RetinueDispatchDone> sHurry([](Player& player, const Msg::C2L_RetinueDispatchDone& request) {
    const auto errand = Get(player, request.TId);
    const int64_t left = errand->EndTime - Now();
    if (left <= 0) Refuse();
    Pay(player, {{KnownItem::Gold, DispatchRules::HurryPrice(RowOf(request.TId), left)}});
    errand->EndTime = Now();
    player.SendMessage<L2C_RetinueDispatchTask>(player.State<Msg::L2C_RetinueDispatchTask>());
});

// Reports on an errand: a line for each stretch of time, from the followers in turn, and a last line at the end.
const On<C2L_RetinueDispatchTaskInfo, L2C_RetinueDispatchTaskInfo> sReport(
    [](Player& player, const Msg::C2L_RetinueDispatchTaskInfo& request, auto& reply) {
        const auto errand = Get(player, request.TId);
        const auto& lines = RetinueDispatchReportBaseManager::instance().Rows();
        if (!errand->EndTime || errand->RId.empty() || lines.empty()) Refuse();
        const int64_t stretch = std::max(RowOf(request.TId).reportTime, 1) * 1000LL;
        const int64_t passed = std::min(Now(), errand->EndTime) - errand->StartTime;
        const bool isBack = Now() >= errand->EndTime;
        const size_t count = std::min(static_cast<size_t>(passed / stretch) + 1, lines.size() - 1);
        for (size_t line = 0; line < count + isBack; ++line) {
            reply.Info.push_back(std::make_shared<Msg::DispatchTaskInfo>());
            reply.Info.back()->RId = errand->RId[line % errand->RId.size()];
            reply.Info.back()->EId = (line < count ? lines[line] : lines.back()).id;
        }
    });

// Brings all followers back in this number of seconds: "server errands:3".
const Order sErrandsEnd("errands", [](Player& player, int seconds) {
    for (const auto& errand : Errands(player))
        if (errand->EndTime) errand->EndTime = std::min(errand->EndTime, Now() + seconds * 1000);
    player.SendMessage<L2C_RetinueDispatchTask>(player.State<Msg::L2C_RetinueDispatchTask>());
});

}  // namespace

}  // namespace practice
