// Modules 10, 12 and 17: the tavern, the farm, and the levels of the buildings.
#include "features/home/BuildingInfo.h"
#include "framework/Records.h"
#include "practice/Answer.h"
#include "practice/Character.h"
#include "practice/Clock.h"
#include "practice/Goods.h"
#include "practice/Tasks.h"
#include "protocol/BuildCommands.h"
#include "protocol/BuildingCommands.h"
#include "protocol/ManorCommands.h"
#include "protocol/Units.h"
#include "tables/catalogue/Home.h"
#include "tables/catalogue/Tasks.h"

namespace practice {

namespace {

constexpr int kRooms = 3, kMeals = 3, kRecipes = 4, kPlots = 3;

const AtFirst<Msg::L2C_BuildingInfo> sBuildings([](Player&, Msg::L2C_BuildingInfo& buildings) {
    for (const auto type : {Msg::BuildType::Restaurant, Msg::BuildType::Training, Msg::BuildType::Manor}) {
        buildings.BuildMsg.push_back(std::make_shared<Msg::BuildMsg>());
        buildings.BuildMsg.back()->BuildType = type;
        buildings.BuildMsg.back()->Level = 1;
    }
});

// As the client's tables price it. A refusal carries the level that stays.
const On<C2L_ReqBuildingLvUp, L2C_RspBuildingLvUp> sRaise([](Player& player, const Msg::C2L_BuildingLvUp& request,
                                                             auto& reply) {
    const auto& buildings = player.State<Msg::L2C_BuildingInfo>().BuildMsg;
    Msg::BuildMsg& building = Need(Records::Find(buildings, &Msg::BuildMsg::BuildType, request.BuildType));
    reply.BuildType = request.BuildType;
    reply.Level = building.Level;
    const VurHotfixRunTime::BuildingInfo now(request.BuildType, building.Level);
    if (now.LevelCost.Empty() || static_cast<int>(player.Character().Level) < now.LevelLimit) Refuse();
    std::vector<Goods> price;
    for (const auto& [item, count] : now.LevelCost) price.push_back({item, count});
    Pay(player, price);
    reply.Level = ++building.Level;
});

// ---- The tavern

const AtFirst<Msg::L2C_RestaurantInfoRet> sTavern([](Player&, Msg::L2C_RestaurantInfoRet& tavern) {
    tavern.RestaurantInfo = std::make_shared<Msg::RestaurantInfo>();
    tavern.RestaurantInfo->Counts.assign(kRooms, 0);
    tavern.RestaurantInfo->EatTimes.assign(kMeals, 0);
    tavern.RestaurantInfo->UpdateCountTime = NextMidnight();
    for (const auto& dish : MenuBaseManager::instance().Rows())
        if (tavern.RestaurantInfo->Ids.size() < kRecipes) tavern.RestaurantInfo->Ids.push_back(dish.id);
});

void Rest(Player& player, int satiation) {
    auto& attributes = *player.Character().UnitAttr;
    attributes.Pressure = 0;
    attributes.Satiation = std::min(attributes.Satiation + satiation, attributes.MaxSatiation);
    Changed(player, Flag::UnitAttr);
}

const On<C2L_ReqGetFoodCommand, L2C_RspGetFoodCommand> sFreeFood([](Player& player, const auto&, auto& reply) {
    int64_t& next = player.State<Msg::L2C_RestaurantInfoRet>().RestaurantInfo->UpdateTime;
    const auto& row = Need(RestaurantBaseManager::instance().Find(1));
    reply.UpdateTime = next;
    if (next > Now()) Refuse();
    reply.UpdateTime = next = Now() + 8 * kHour;
    std::vector<Goods> food;
    for (const auto& dish : row.rewardItem.Reward) food.push_back({dish.RewardItem, dish.RewardNum});
    Give(player, food);
});

const On<C2L_ReqRelaxCommand, L2C_RspRelaxCommand> sRelax([](Player& player, const Msg::C2L_RestaurantRelax& request,
                                                             auto& reply) {
    auto& counts = player.State<Msg::L2C_RestaurantInfoRet>().RestaurantInfo->Counts;
    const auto& row = Need(RestaurantBaseManager::instance().Find(1));
    const size_t room = static_cast<size_t>(request.RoomType);
    reply.RoomType = request.RoomType;
    if (room >= counts.size() || room >= row.RelaxType.RelaxType.size()) Refuse();
    reply.Count = counts[room];
    const auto& price = row.RelaxType.RelaxType[room];
    const auto rise = room < row.UseType.type.size() ? row.UseType.type[room] : RestaurantBase::UseData();
    Pay(player, {{price.Type, price.Cost + int64_t{rise.Growth} * std::min(counts[room], rise.num)}});
    reply.Count = ++counts[room];
    Rest(player, price.Recover);
    Progress(player, Deed::Rest);
});

// ---- The farm

const AtFirst<Msg::L2C_ManorSysInfo> sFarm([](Player&, Msg::L2C_ManorSysInfo& manor) {
    manor.Levle = 1;
    manor.FarmInfo = std::make_shared<Msg::FarmInfo>();
    manor.FarmInfo->FarmLandNum = kPlots;
    const auto& crops = CropBaseManager::instance().Rows();
    for (int plot = 1; plot <= std::min<int>(2, static_cast<int>(crops.size())); ++plot) {
        auto land = std::make_shared<Msg::FarmLandInfo>();
        land->Index = plot;
        land->ItemId = crops[plot - 1].ID;
        land->HarvestTime = Now() + (plot == 1 ? 0 : crops[plot - 1].finishTime * 1000LL);
        manor.FarmInfo->LandInfo.push_back(land);
    }
});

}  // namespace

}  // namespace practice
