#include "features/equipment/smithy/EquipMentWnd_ItemSynthesisWnd.h"

#include "features/equipment/EquipController.h"
#include "features/equipment/EquipWndEvent.h"
#include "rules/Rules.h"
#include "tables/catalogue/Items.h"
#include "ui/Window.h"
#include "ui/shared/OwnedEvent.h"

namespace VurHotfixRunTime {

static const auto sType = Describe<EquipMentWnd_ItemSynthesisWnd, WindowBase>();
static const SampleWindow<EquipMentWnd_ItemSynthesisWnd> sSample{109201};

void EquipMentWnd_ItemSynthesisWnd::AfterInit() {
    mItem.InitElem(Find("Item"));
    for (const char* name : {"bgmask", "Button_Cloese"}) RegisterEventClick(name, [this] { Close(); });
    RegisterEventClick("Button_Mid", [this] { Make(std::min<int64_t>(MaxCount(), 1)); });
    RegisterEventClick("Button_Cancel", [this] { Make(MaxCount()); });
}

void EquipMentWnd_ItemSynthesisWnd::AfterShow() {
    Listen<OwnedEvent>(&EquipMentWnd_ItemSynthesisWnd::Refresh);
    Refresh();
}

// Shows the chip, how many the player has, and how many make one item.
void EquipMentWnd_ItemSynthesisWnd::Refresh() {
    const auto* row = ItemBaseManager::instance().Find(mChip);
    mNeeded = row ? std::atoi(row->num.c_str()) : 0;
    SetActive("Item", row != nullptr);
    SetText("Num", "");
    if (!row) return;
    auto item = ItemData::Spawn();
    item->Init(mChip);
    mItem.RefreshByData(item);
    ShowHeld(Find<engine::Text>("Num"), Rules::CountOwned(mChip), mNeeded);
}

int64_t EquipMentWnd_ItemSynthesisWnd::MaxCount() const { return mNeeded > 0 ? Rules::CountOwned(mChip) / mNeeded : 0; }

void EquipMentWnd_ItemSynthesisWnd::Make(int64_t times) {
    constexpr int kTooFew = 273;
    if (times < 1) return TipsWnd::ShowText(kTooFew);
    mWait.Press([&] { Game::Get<EquipController>().ReqBagChipMixed(mChip, static_cast<int>(times)); });
}

}  // namespace VurHotfixRunTime
