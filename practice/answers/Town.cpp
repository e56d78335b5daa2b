// Module 17: the levels of the buildings.
#include "framework/Records.h"
#include "practice/Answer.h"
#include "practice/Character.h"
#include "practice/Goods.h"
#include "practice/Training.h"
#include "protocol/BuildingCommands.h"
#include "rules/BuildingInfo.h"
#include "tables/catalogue/Home.h"

namespace practice {

namespace {

// Starts a player's building state with a Restaurant, a Training and a Manor at level 1, and
// raises one of them by one level per request. The raise looks the building up in that same state,
// so this list decides what it finds. Cost and character level are checked before anything is
// paid, and the level changes last.
const InitialState<Msg::L2C_BuildingInfo> sBuildings([](Player&, Msg::L2C_BuildingInfo& buildings) {
    for (const auto type : {Msg::BuildType::Restaurant, Msg::BuildType::Training, Msg::BuildType::Manor}) {
        buildings.BuildMsg.push_back(std::make_shared<Msg::BuildMsg>());
        buildings.BuildMsg.back()->BuildType = type;
        buildings.BuildMsg.back()->Level = 1;
    }
});

// Raises a building's level, at the price of the client's tables. A refusal carries the unchanged level.
const On<C2L_ReqBuildingLvUp, L2C_RspBuildingLvUp> sRaise([](Player& player, const Msg::C2L_BuildingLvUp& request,
                                                             auto& reply) {
    const auto& buildings = player.State<Msg::L2C_BuildingInfo>().BuildMsg;
    Msg::BuildMsg& building = Need(Records::Find(buildings, &Msg::BuildMsg::BuildType, request.BuildType));
    reply.BuildType = request.BuildType;
    reply.Level = building.Level;
    const VurHotfixRunTime::BuildingInfo now(request.BuildType, building.Level);
    // No cost listed for the present level means no further raise. A LevelLimit of 10 refuses a
    // character at 9 and accepts one at 10.
    if (now.LevelCost.Empty() || static_cast<int>(player.Character().Level) < now.LevelLimit) Refuse();
    std::vector<Goods> price;
    for (const auto& [item, count] : now.LevelCost) price.push_back({item, count});
    Pay(player, price);
    // Changes the entry in the player's state, before RaiseSkills runs.
    reply.Level = ++building.Level;
    RaiseSkills(player);
});

}  // namespace

}  // namespace practice
