#include "features/home/BuildingController.h"

#include "framework/SendCommand.h"
#include "protocol/BuildingCommands.h"

namespace VurHotfixRunTime {

void BuildingController::ReqBuildingInfo() { SendCommand<C2L_ReqBuildingInfo>(); }

engine::Node* BuildingController::GetBuildingObj(ClientBuildingType type) const {
    for (const auto& [building, node] : mBuildingList)
        if (building == type) return node;
    return nullptr;
}

}  // namespace VurHotfixRunTime
