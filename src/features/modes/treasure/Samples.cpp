// Sample data for the treasure hunters' workshop.
#include "features/modes/treasure/InfiniteWnd.h"
#include "features/modes/treasure/InfiniteWnd_Ateliers.h"
#include "framework/Records.h"
#include "framework/commands/ReceiveCommand.h"
#include "protocol/ItemSysCountCommands.h"
#include "protocol/Items.h"
#include "ui/framework/WindowPreview.h"
#include "ui/shared/OpenWindow.h"

namespace VurHotfixRunTime {

namespace {

const SampleData sMaps{[] {
    ReceiveCommand<L2C_RspSysItemPack>([](auto& pack) {
        pack.BagTag = Msg::SysItemBagTag::Treasure;
        for (const int quality : {0, 0, 0, 1, 1, 2, 2, 3, 4}) {
            auto& slot = Records::Add(pack.Slot);
            slot.Idx = static_cast<int64_t>(pack.Slot.size());
            slot.Count = 1;
            slot.Item = std::make_shared<Msg::Item>();
            slot.Item->ItemId = 116000 + quality;
            slot.Item->TreasureData = std::make_shared<Msg::TreasureData>();
            slot.Item->TreasureData->Quality = quality;
            slot.Item->TreasureData->Lv = 22 + 7 * quality;
            slot.Item->TreasureData->Tag = quality > 2 ? quality : 0;
        }
    });
}};

WindowBase* Workshop(int tab) {
    constexpr int kBuilding = 33;
    return OpenWindow("BuildingWnd", kBuilding, tab);
}

const SampleWindow<InfiniteWnd> sWorkshop{[] { return Workshop(0); }};
const SampleWindow<InfiniteWnd_TreasureMap> sPage{[] { return Workshop(0); }};
const SampleWindow<InfiniteWnd_Ateliers> sAteliers{[] { return Workshop(1); }};

}  // namespace

}  // namespace VurHotfixRunTime
