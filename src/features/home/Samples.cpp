// Fills the buildings' windows with sample data, to look at without a server.
#include "features/home/BuildingLevelWnd.h"
#include "features/home/BuildingWnd.h"
#include "framework/Records.h"
#include "framework/commands/ReceiveCommand.h"
#include "protocol/BuildingCommands.h"
#include "ui/framework/WindowPreview.h"

namespace VurHotfixRunTime {

static const SampleData sBuildings{[] {
    ReceiveCommand<L2C_RspBuildingInfo>([](auto& reply) {
        for (const auto type : {Msg::BuildType::Restaurant, Msg::BuildType::Training}) {
            Msg::BuildMsg& building = Records::Add(reply.BuildMsg);
            building.BuildType = type;
            building.Level = 2;
        }
    });
}};

static const SampleWindow<BuildingWnd> sBuilding{0, -1};

}  // namespace VurHotfixRunTime
