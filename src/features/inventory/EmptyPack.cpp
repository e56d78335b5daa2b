#include "features/inventory/EmptyPack.h"

#include "features/inventory/BagController.h"
#include "framework/Game.h"
#include "protocol/Bag.h"
#include "protocol/Items.h"
#include "ui/boxes/MessageBoxWnd.h"
#include "ui/shared/CommonHelper.h"
#include "ui/shared/OpenWindow.h"

namespace VurHotfixRunTime {

static constexpr int kPackTab = 3;  // of PackWnd

bool IsPackEmpty() {
    const auto pack = Game::Get<BagController>().GetBag(Msg::BagTag::Pack);
    return pack && pack->Info.empty();
}

void AskToPack(int question, int goOnText, std::function<void()> goOn) {
    constexpr int kToPack = 31104;
    MessageBoxWnd::ShowMsgBox(
        EStyle::All, CommonHelper::GetTranslate(question), [] { OpenWindow("PackWnd", kPackTab, 0); }, std::move(goOn),
        CommonHelper::GetTranslate(goOnText), CommonHelper::GetTranslate(kToPack));
}

}  // namespace VurHotfixRunTime
