#pragma once
#include "engine/Node.h"
#include "framework/ControllerBase.h"
#include "tables/Codes.h"

namespace VurHotfixRunTime {

// The buildings of the town: where each stands while the town is shown.
class BuildingController final : public VurHotfixFramework::ControllerBase {
public:
    void ReqBuildingInfo();

    engine::Node* GetBuildingObj(ClientBuildingType type) const;

    // Filled by the town's builder, in the order of the buildings' places; empty elsewhere.
    std::vector<std::pair<ClientBuildingType, engine::Ref<engine::Node>>> mBuildingList;
    std::vector<engine::Ref<engine::Node>> mBuildingNameTransforms;  // where the name plates hang
};

}  // namespace VurHotfixRunTime
