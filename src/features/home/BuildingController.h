#pragma once
#include "engine/Node.h"
#include "framework/ControllerBase.h"
#include "rules/BuildingInfo.h"
#include "tables/Codes.h"

namespace VurHotfixRunTime {

// Keeps the town's buildings: the levels that the server tells, and the nodes that stand in the town.
class BuildingController final : public VurHotfixFramework::ControllerBase {
public:
    void Reset() override;

    void ReqBuildingInfo();
    void ReqBuildingLvUp(Msg::BuildType type);

    // Return the building's level and what it offers; null for a building without levels.
    const BuildingInfo* GetBuildingInfo(Msg::BuildType type) const { return buildingData.Find(type); }
    const BuildingInfo* GetBuildingInfo(ClientBuildingType type) const;
    // Returns true if the character has the level that the building asks for.
    bool GetBuildingIsOpen(ClientBuildingType type) const;

    engine::Node* GetBuildingObj(ClientBuildingType type) const;

    // The town's buildings with their nodes, in the order of their places. Outside the town, the nodes are null.
    std::vector<std::pair<ClientBuildingType, engine::Ref<engine::Node>>> mBuildingList;
    std::vector<engine::Ref<engine::Node>> mBuildingNameTransforms;  // where the name plates hang

private:
    struct Replies;

    Dictionary<Msg::BuildType, BuildingInfo> buildingData;
};

}  // namespace VurHotfixRunTime
