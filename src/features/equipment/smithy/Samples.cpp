// The smithy's pages, to look at without a server.
#include "features/equipment/smithy/EquipMentForgingWnd.h"
#include "features/equipment/smithy/EquipMentMosaic.h"
#include "features/equipment/smithy/EquipMentWnd_Recast.h"
#include "framework/ReceiveCommand.h"
#include "framework/Records.h"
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

// A page stands in its building.
template <class Page>
struct SamplePage {
    explicit SamplePage(int tab) {
        AddSampleWindow(typeid(Page), [tab] { return OpenWindow("BuildingWnd", 0, tab); });
    }
};
static const SamplePage<EquipMentForgingWnd> sForging{0};
static const SamplePage<EquipMentMosaic> sMosaic{1};
static const SamplePage<EquipMentWnd_Recast> sRecast{2};

}  // namespace VurHotfixRunTime
