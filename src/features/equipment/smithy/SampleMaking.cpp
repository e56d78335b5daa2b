// Opens the smithy's further pages, to look at without a server.
#include "features/equipment/smithy/BatchChangeWnd_Ornaments.h"
#include "features/equipment/smithy/EquipMentRecoverWnd.h"
#include "features/equipment/smithy/EquipMentWnd_Melting.h"
#include "features/equipment/smithy/EquipMentWnd_Mixture.h"
#include "features/equipment/smithy/EquipMentWnd_Ornaments.h"
#include "framework/Records.h"
#include "framework/commands/ReceiveCommand.h"
#include "protocol/BagCommands.h"
#include "protocol/Items.h"
#include "ui/framework/WindowPreview.h"
#include "ui/shared/OpenWindow.h"

namespace VurHotfixRunTime {

static const SampleWindow<EquipMentWnd_Ornaments> sOrnaments{[] { return OpenWindow("BuildingWnd", 0, 3); }};
static const SampleWindow<EquipMentWnd_Melting> sMelting{[] { return OpenWindow("BuildingWnd", 0, 4); }};
static const SampleWindow<EquipMentRecoverWnd> sRecover{[] { return OpenWindow("BuildingWnd", 0, 5); }};
static const SampleWindow<EquipMentWnd_Mixture> sMixture{[] { return OpenWindow("BuildingWnd", 0, 6); }};

static const SampleWindow<BatchChangeWnd_Ornaments> sBatch{[] {
    const auto ornament = WornPiece(EquipOwner::kPlayer, 7);
    if (!ornament) return;
    auto& windows = Game::WindowsMgr();
    auto* window = windows.ShowWindow<BatchChangeWnd_Ornaments>(*PlaceOf(*ornament), EquipOwner::kPlayer);
    WhenShown(window, [ornament](WindowBase&) {
        ReceiveCommand<L2C_OrnamentBatchWash>([&](auto& reply) {
            reply.BagTag = Msg::BagTag::Equipbar;
            reply.SrcIdx = ornament->Index;
            reply.Lock = {false, true, false, false};
            for (int result = 0; result < 5; ++result)
                Records::Add(reply.BAttr).NAttr = ornament->Item->OrnamentData->OAttr;
        });
    });
}};

}  // namespace VurHotfixRunTime
