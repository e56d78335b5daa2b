// Shows the character's dresses without a server, with sample data.
#include "features/character/ClothingPart.h"
#include "framework/Records.h"
#include "framework/commands/ReceiveCommand.h"
#include "protocol/SkinCommands.h"
#include "tables/catalogue/Characters.h"
#include "ui/framework/WindowPreview.h"
#include "ui/shared/OpenWindow.h"

namespace VurHotfixRunTime {

namespace {

void TellSkins() {
    ReceiveCommand<L2C_SkinInfoCommand>([](auto& reply) {
        for (const ::SkinBase& row : SkinBaseManager::instance().Rows()) {
            Msg::SkinInfo& skin = Records::Add(reply.SkinInfo);
            skin.TmpId = row.id;
            skin.State = row.skinId == 0 ? 2 : 0;
        }
    });
}

// Opens the character's window; its page asks for the dresses, and TellSkins answers.
const SampleWindow<ClothingPart> sPage{[] {
    return WhenShown(OpenWindow("PackWnd", 4, int64_t{0}), [](WindowBase& pack) {
        if (WindowBase* page = pack.GetChildWndByName("ClothingPart"))
            WhenShown(page, [](WindowBase&) { TellSkins(); });
    });
}};

}  // namespace

}  // namespace VurHotfixRunTime
