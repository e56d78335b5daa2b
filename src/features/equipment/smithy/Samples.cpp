// Opens the smithy's pages, to look at without a server.
#include "features/equipment/smithy/EquipMentForgingWnd.h"
#include "features/equipment/smithy/EquipMentMosaic.h"
#include "features/equipment/smithy/EquipMentWnd_Recast.h"
#include "framework/Records.h"
#include "framework/commands/ReceiveCommand.h"
#include "protocol/ItemSysCountCommands.h"
#include "protocol/Items.h"
#include "ui/framework/WindowPreview.h"
#include "ui/shared/OpenWindow.h"

namespace VurHotfixRunTime {

static const SampleData sGems{[] {
    ReceiveCommand<L2C_RspSysItemPack>([](auto& reply) {
        for (const int gem : {111023, 111081, 111021, 111022, 111041, 111061}) {
            Msg::SysItemSlot& slot = Records::Add(reply.Slot);
            slot.Idx = gem;
            slot.Count = 3;
            slot.Item = std::make_shared<Msg::Item>();
            slot.Item->ItemId = gem;
        }
    });
}};

static const SampleWindow<EquipMentForgingWnd> sForging{[] { return OpenWindow("BuildingWnd", 0, 0); }};
static const SampleWindow<EquipMentMosaic> sMosaic{[] { return OpenWindow("BuildingWnd", 0, 1); }};
static const SampleWindow<EquipMentWnd_Recast> sRecast{[] { return OpenWindow("BuildingWnd", 0, 2); }};

}  // namespace VurHotfixRunTime
