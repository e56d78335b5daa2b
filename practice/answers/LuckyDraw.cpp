// Module 51: the four draws of the summon. Two of them are open only during a festival.
#include "practice/Answer.h"
#include "practice/Clock.h"
#include "practice/Companions.h"
#include "practice/Goods.h"
#include "practice/Lists.h"
#include "practice/Tasks.h"
#include "protocol/CreateRole.h"
#include "protocol/Items.h"
#include "protocol/LuckyDrawCommands.h"
#include "tables/catalogue/Draws.h"
#include "tables/catalogue/Items.h"

namespace practice {

namespace {

// Kinds of draws: these two bring followers, and the festival's draws are all kinds from kFestival on.
constexpr int kFollowers = 2, kFestival = 3;
constexpr int kFollowerCard = 15, kPetCard = 16;  // ItemBase::subType

// Returns the draws' state. The festival lasts a week, and begins anew after a day.
Msg::L2C_LuckyDrawInfo& Draws(Player& player) {
    auto& info = player.State<Msg::L2C_LuckyDrawInfo>();
    if (Now() >= info.End + kDay) {
        info.Start = NextMidnight() - kDay;  // midnight, not now: the players' clocks may be behind
        info.End = NextMidnight() + 6 * kDay;
    }
    info.IsOpen = Now() < info.End;
    return info;
}
const On<C2L_LuckyDrawInfo> sInfo([](Player& player, const auto&) {
    player.SendMessage<L2C_LuckyDrawInfo>(Draws(player));
});

// Returns the draw's row for the player's level; of several that fit the last one, as the client does.
const LuckyDrawBase& RowOf(Player& player, int kind) {
    const int level = static_cast<int>(player.Character().Level);
    const LuckyDrawBase* found = nullptr;
    for (const auto& row : LuckyDrawBaseManager::instance().Rows())
        if (row.Type == kind && row.Level.Min <= level && level <= row.Level.Max) found = &row;
    return Need(found);
}

// Draws one entry of the list, as likely as its Probability says.
template <class List>
const auto& Roll(const List& list) {
    int sum = 0;
    for (const auto& one : list) sum += one.Probability;
    int left = Random(1, sum);
    const auto found = std::ranges::find_if(list, [&](const auto& one) { return (left -= one.Probability) <= 0; });
    return found == list.end() ? list.back() : *found;
}

// Draws a prize from the row's groups, which are listed from common to rare. Every keepNum1-th draw skips the first
// group and brings purple quality or better. Draw keepNum2 is of the rarest group; the count then begins anew.
DropGroupBase::ItemData RollPrize(const LuckyDrawBase& row, int& draws) {
    constexpr int kPurple = 3;
    const auto& groups = row.reward.data;
    ++draws;
    const bool isBest = draws >= row.keepNum2, isSure = draws % row.keepNum1 == 0;
    if (isBest) draws = 0;
    const int group = isBest   ? groups.back().DropID
                      : isSure ? Roll(std::span(groups).subspan(1)).DropID
                               : Roll(groups).DropID;
    auto items = Need(DropGroupBaseManager::instance().Find(group)).CommonItems1.data;
    if (isSure)
        std::erase_if(items, [](const DropGroupBase::ItemData& one) {
            return Need(ItemBaseManager::instance().Find(one.ItemID)).quality < kPurple;
        });
    return Roll(items);
}

// Adds the follower or pet of a drawn card. If the player has it already, gives him items instead, and returns them.
// Returns no value if the prize is no card of a follower or pet.
std::optional<Received> AddCompanion(Player& player, const Goods& prize) {
    const ItemBase& row = Need(ItemBaseManager::instance().Find(prize.id));
    if (row.subType == kFollowerCard) return AddFollower(player, std::atoi(row.num.c_str()));
    if (row.subType == kPetCard) return AddPet(player, std::atoi(row.num.c_str()));
    return std::nullopt;
}

const On<C2L_LuckyDraw, L2C_LuckyDraw> sDraw([](Player& player, const Msg::C2L_LuckyDraw& request, auto& reply) {
    const int type = static_cast<int>(request.Ltype), kind = type / 2 + 1;
    const bool isTen = type % 2 == 1;
    auto& info = Draws(player);
    if (kind >= kFestival && !info.IsOpen) Refuse();
    const LuckyDrawBase& row = RowOf(player, kind);
    const auto price = [&](const LuckyDrawBase::CostItem& cost) {
        const auto& entry = cost.currency.at(isTen);
        return std::vector<Goods>{{entry.id, entry.num}};
    };
    const bool hasTickets = !row.Cost2.currency.empty() && CanPay(player, price(row.Cost2));
    Pay(player, price(hasTickets ? row.Cost2 : row.Cost1));

    int* const counts[]{&info.Type1DrawCount, &info.Type2DrawCount, &info.Type3DrawCount, &info.Type4DrawCount};
    int& draws = *counts[kind - 1];
    for (int draw = 0; draw < (isTen ? 10 : 1); ++draw) {
        const auto item = RollPrize(row, draws);
        const Goods prize{item.ItemID, item.Count};
        const auto instead = AddCompanion(player, prize);
        if (!instead) {
            std::ranges::move(Give(player, {prize}), std::back_inserter(reply.Oitem));
            continue;
        }
        if (!instead->empty()) {
            auto& change = Add(reply.OitemChange);
            change.Index = static_cast<int>(reply.Oitem.size());
            change.Oitem = instead->front();
        }
        auto& drawn = Add(reply.Oitem);
        drawn.Count = item.Count;
        drawn.Item = std::make_shared<Msg::Item>();
        drawn.Item->ItemId = item.ItemID;
    }
    if (kind == kFollowers || kind == kFestival) Progress(player, Deed::Hire, isTen ? 10 : 1);
    reply.Ltype = request.Ltype;
    reply.Type1DrawCount = info.Type1DrawCount;
    reply.Type2DrawCount = info.Type2DrawCount;
    reply.Type3DrawCount = info.Type3DrawCount;
    reply.Type4DrawCount = info.Type4DrawCount;
});

}  // namespace

}  // namespace practice
