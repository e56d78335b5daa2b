// Module 10: the tavern, where one rests, cooks and eats.
#include "framework/Records.h"
#include "practice/Answer.h"
#include "practice/Bags.h"
#include "practice/Character.h"
#include "practice/Clock.h"
#include "practice/Companions.h"
#include "practice/Goods.h"
#include "practice/Lists.h"
#include "practice/Tasks.h"
#include "protocol/BuildCommands.h"
#include "protocol/Building.h"
#include "protocol/Retinue.h"
#include "protocol/Units.h"
#include "rules/Food.h"
#include "rules/MealCost.h"
#include "rules/Recipe.h"
#include "tables/catalogue/Home.h"
#include "tables/catalogue/Tasks.h"
#include "tables/catalogue/Texts.h"

namespace practice {

namespace {

using VurHotfixRunTime::Recipe;

constexpr int kRooms = 3, kMeals = 3, kRecipes = 4;

const InitialState<Msg::L2C_RestaurantInfoRet> sTavern([](Player&, Msg::L2C_RestaurantInfoRet& tavern) {
    tavern.RestaurantInfo = std::make_shared<Msg::RestaurantInfo>();
    tavern.RestaurantInfo->Counts.assign(kRooms, 0);
    tavern.RestaurantInfo->EatTimes.assign(kMeals, 0);
    tavern.RestaurantInfo->UpdateCountTime = NextMidnight();
    for (const auto& dish : MenuBaseManager::instance().Rows())
        if (tavern.RestaurantInfo->Ids.size() < kRecipes) tavern.RestaurantInfo->Ids.push_back(dish.id);
});

// Returns the tavern; each day resets its prices.
Msg::RestaurantInfo& Tavern(Player& player) {
    Msg::RestaurantInfo& tavern = *player.State<Msg::L2C_RestaurantInfoRet>().RestaurantInfo;
    if (BeginNextDay(tavern.UpdateCountTime)) {
        std::ranges::fill(tavern.Counts, 0);
        std::ranges::fill(tavern.EatTimes, 0);
    }
    return tavern;
}

const RestaurantBase& Row(Player& player) {
    const auto house = Records::Find(player.State<Msg::L2C_BuildingInfo>().BuildMsg, &Msg::BuildMsg::BuildType,
                                     Msg::BuildType::Restaurant);
    return Need(RestaurantBaseManager::instance().Find(Need(house).Level));
}

// Returns a room's or dish's entry; refuses a wrong index.
template <class List>
auto& At(List& list, int64_t index) {
    if (index < 0 || index >= std::ssize(list)) Refuse();
    return list[static_cast<size_t>(index)];
}

void Eat(Player& player, int satiation) {
    auto& attributes = *player.Character().UnitAttr;
    attributes.Satiation = std::min(attributes.Satiation + satiation, attributes.MaxSatiation);
    TellChanged(player, Flag::UnitAttr);
}

// Lowers the pressure of the player and his line-up.
void Relieve(Player& player, uint32_t pressure) {
    const auto left = [pressure](uint32_t felt) { return felt - std::min(felt, pressure); };
    for (const int64_t id : player.State<Msg::L2C_RetinueTeam>().RIds)
        if (const auto one = Find(player.State<Msg::L2C_RetinueListInfo>().RetinueList, &Msg::RetinueData::RId, id))
            FollowerFeels(player, *one, left(one->UnitAttr->Pressure), one->BufferInfo->BufferId);
    auto& character = player.Character();
    character.UnitAttr->Pressure = left(character.UnitAttr->Pressure);
    if (IsCalm(*character.UnitAttr)) character.BufferInfo->BufferId = 0;
    TellChanged(player, Flag::UnitAttr | Flag::Buff);
}

const On<C2L_ReqBuildInfoCommand, L2C_RspBuildInfoCommand> sInfo([](Player& player, const auto&, auto& reply) {
    Tavern(player);
    reply = player.State<Msg::L2C_RestaurantInfoRet>();
});

// ---- Resting, and a meal against hunger

const On<C2L_ReqRelaxCommand, L2C_RspRelaxCommand> sRelax([](Player& player, const Msg::C2L_RestaurantRelax& request,
                                                             auto& reply) {
    const int64_t room = static_cast<int64_t>(request.RoomType);
    const RestaurantBase& row = Row(player);
    reply.RoomType = request.RoomType;
    int& count = At(Tavern(player).Counts, room);
    reply.Count = count;
    const auto& price = At(row.RelaxType.RelaxType, room);
    const auto& rise = At(row.UseType.type, room);
    Pay(player, {{price.Type, price.Cost + int64_t{rise.Growth} * std::min(count, rise.num)}});
    reply.Count = ++count;
    Relieve(player, static_cast<uint32_t>(price.Recover));
    Eat(player, At(row.RelaxHungry.HungerValue, room));
    Progress(player, Deed::Rest);
});

// Serves the meal that the town offers to players who come home hungry.
const On<C2L_RestaurantFeedCommand, L2C_RestaurantFeedCommand> sFeed([](Player& player, const auto&, auto&) {
    constexpr int kPrices = 1213, kWhole = 100;
    const auto& attributes = *player.Character().UnitAttr;
    std::vector<int> pressures{static_cast<int>(attributes.Pressure)};
    for (const int64_t id : player.State<Msg::L2C_RetinueTeam>().RIds)
        if (const auto one = Find(player.State<Msg::L2C_RetinueListInfo>().RetinueList, &Msg::RetinueData::RId, id))
            pressures.push_back(static_cast<int>(one->UnitAttr->Pressure));
    int perPressure = 0, perHunger = 0;
    std::sscanf(Need(MessyBaseManager::instance().Find(kPrices)).content.c_str(), "%d,%d", &perPressure, &perHunger);
    Pay(player, {{KnownItem::Copper, VurHotfixRunTime::MealCost(static_cast<int>(attributes.Satiation), pressures,
                                                                perPressure, perHunger)}});
    Relieve(player, kWhole);
    Eat(player, kWhole);
});

// ---- Free food, cooking and eating

const On<C2L_ReqGetFoodCommand, L2C_RspGetFoodCommand> sFreeFood([](Player& player, const auto&, auto& reply) {
    constexpr int64_t kPause = 8 * kHour;
    int64_t& next = Tavern(player).UpdateTime;
    reply.UpdateTime = next;
    if (next > Now()) Refuse();
    reply.UpdateTime = next = Now() + kPause;
    std::vector<Goods> food;
    for (const auto& dish : Row(player).rewardItem.Reward) food.push_back({dish.RewardItem, dish.RewardNum});
    Give(player, food);
});

const On<C2L_ReqCookCommand, L2C_RspCookCommand> sCook([](Player& player, const Msg::C2L_RestaurantCook& request,
                                                          auto&) {
    constexpr int kMost = 999;
    const Recipe recipe = Recipe::Of(request.ItemId);
    const int one = recipe.Dishes(1), times = request.Count / one;
    if (!recipe.row || recipe.row->id != request.CookId) Refuse();
    if (times < 1 || times > kMost || request.Count % one) Refuse();
    std::vector<Goods> price;
    for (const int material : recipe.materials)
        if (material) price.push_back({material, times});
    Pay(player, price);
    const Bag box(player, Msg::BagTag::Box);
    if (box.IsFull() && !box.Count(recipe.row->food.ID)) Refuse(ErrorCode::PackIsFull);
    Give(player, {{recipe.row->food.ID, request.Count}});
    auto& made = player.State<Msg::L2C_RestaurantCookId>().Ids;
    if (!std::ranges::count(made, recipe.row->id)) {
        made.push_back(recipe.row->id);
        Progress(player, Deed::CookAnother);
    }
    auto& known = Tavern(player).Ids;
    if (std::ranges::count(known, recipe.row->id)) return;
    known.push_back(recipe.row->id);
    player.Send<L2C_RspRestaurantCookIdCommand>([&](auto& list) { list.Ids = known; });
});

// Serves a dish that the tavern sells.
const On<C2L_ReqRestaurantEatCommand, L2C_RspRestaurantEatCommand> sEat([](Player& player,
                                                                           const Msg::C2L_RestaurantEat& request,
                                                                           auto& reply) {
    const RestaurantBase& row = Row(player);
    int& count = At(Tavern(player).EatTimes, request.EatIdx);
    const auto& price = At(row.BuyCookCost.Cost, request.EatIdx);
    const auto& rise = At(row.cookType.type, request.EatIdx);
    Pay(player, {{price.costId, price.costNum + int64_t{rise.num} * std::min(count, rise.Growth)}});
    Eat(player, At(row.HungryUp.HungryNum, request.EatIdx));
    reply.EatIdx = request.EatIdx;
    reply.EatTime = ++count;
});

const On<C2L_ReqRestaurantEatFoodCommand, L2C_RspRestaurantEatFoodCommand> sEatFood(
    [](Player& player, const Msg::C2L_RestaurantEatFood& request, auto&) {
        Bag bag(player, Msg::BagTag::Box);
        int satiation = 0;
        for (const auto& item : request.Items) {
            const auto slot = bag.At(item->BagIdx);
            if (!slot || item->Num < 1 || item->Num > slot->Count) Refuse();
            const int portion = VurHotfixRunTime::SatiationOf(slot->Item->ItemId);
            if (!portion) Refuse();
            satiation += portion * item->Num;
            bag.Remove(item->BagIdx, item->Num);
        }
        Eat(player, satiation);
    });

}  // namespace

}  // namespace practice
