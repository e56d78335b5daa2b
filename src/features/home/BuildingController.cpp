#include "features/home/BuildingController.h"

#include "features/character/CharacterDataController.h"
#include "features/home/BuildingWndEvent.h"
#include "framework/commands/AtLogin.h"
#include "framework/commands/On.h"
#include "framework/commands/SendCommand.h"
#include "protocol/BuildingCommands.h"
#include "tables/catalogue/Home.h"

namespace VurHotfixRunTime {

namespace {
const AtLogin<L2C_RspBuildingInfo, &BuildingController::ReqBuildingInfo> sBuildingInfoAtLogin{13};
}  // namespace

using Msg::BuildType;

struct BuildingController::Replies {
    static inline const Handlers sAll{
        On<L2C_RspBuildingInfo>{[](BuildingController& me, const auto& reply) {
            me.buildingData.Clear();
            for (const auto& building : reply.BuildMsg)
                me.buildingData.Add(building->BuildType, {building->BuildType, building->Level});
        }},
        // A refusal may carry the building's unchanged level, or no level.
        On<L2C_RspBuildingLvUp>{
            {.isQuiet = true, .isAll = true},
            [](BuildingController& me, const auto& reply) {
                if (reply.Level > 0) {
                    me.buildingData.Remove(reply.BuildType);
                    me.buildingData.Add(reply.BuildType, {reply.BuildType, reply.Level});
                }
                Game::EventMgr().Fire(BuildingWndEvent::BuildingLvUp{reply.RetCode == 0});
            },
        },
    };
};

void BuildingController::Reset() {
    ControllerBase::Reset();
    buildingData.Clear();
}

void BuildingController::ReqBuildingInfo() { SendCommand<C2L_ReqBuildingInfo>(); }
void BuildingController::ReqBuildingLvUp(BuildType type) {
    SendCommand<C2L_ReqBuildingLvUp>([type](auto& request) { request.BuildType = type; });
}

const BuildingInfo* BuildingController::GetBuildingInfo(ClientBuildingType type) const {
    static constexpr ClientBuildingType kWithout[] = {
        ClientBuildingType::Tiejiangpu, ClientBuildingType::Farm,     ClientBuildingType::Guild,
        ClientBuildingType::Shop,       ClientBuildingType::Npc,      ClientBuildingType::Quest,
        ClientBuildingType::Infinite,   ClientBuildingType::Cemetery,
    };
    if (std::ranges::count(kWithout, type)) return nullptr;
    return GetBuildingInfo(type == ClientBuildingType::Skill ? BuildType::Training : BuildType::Restaurant);
}

bool BuildingController::GetBuildingIsOpen(ClientBuildingType type) const {
    const BuildingBase* row = BuildingBaseManager::instance().Find(static_cast<int>(type));
    return !row || Game::Get<CharacterDataController>().Level() >= row->limit;
}

engine::Node* BuildingController::GetBuildingObj(ClientBuildingType type) const {
    for (const auto& [building, node] : mBuildingList)
        if (building == type) return node;
    return nullptr;
}

}  // namespace VurHotfixRunTime
