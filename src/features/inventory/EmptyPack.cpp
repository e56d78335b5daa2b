#include "features/inventory/EmptyPack.h"

#include "features/inventory/BagController.h"
#include "framework/Game.h"
#include "protocol/Bag.h"
#include "protocol/Items.h"
#include "rules/Food.h"
#include "rules/ItemMainType.h"
#include "ui/boxes/MessageBoxWnd.h"
#include "ui/shared/CommonHelper.h"
#include "ui/shared/OpenWindow.h"

namespace VurHotfixRunTime {

static constexpr int kPackTab = 3;  // PackWnd::Supplies

// Returns whether the main bag has a dish, which the server packs for the player.
static bool HasDish() {
    const auto food =
        Game::Get<BagController>().GetItemOfBagtypeAndMainType(Msg::BagTag::Box, ItemMainType::Nourriture);
    return std::ranges::any_of(food, [](const auto& slot) { return SatiationOf(slot->Item->ItemId) > 0; });
}

bool IsPackEmpty() {
    const auto pack = Game::Get<BagController>().GetBag(Msg::BagTag::Pack);
    return pack && pack->Info.empty();
}

void AskToPack(int question, int goOnText, std::function<void()> goOn) {
    constexpr int kToPack = 31104;
    std::string words = CommonHelper::GetTranslate(question);
    if (!HasDish()) words += "\n背包里也没有做好的菜可带。";
    MessageBoxWnd::ShowMsgBox(
        EStyle::All, words, [] { OpenWindow("PackWnd", kPackTab, 0); }, std::move(goOn),
        CommonHelper::GetTranslate(goOnText), CommonHelper::GetTranslate(kToPack));
}

}  // namespace VurHotfixRunTime
