/*
 * Shows a gem's attributes next to those of the following level, and lets the player mix it or run
 * the opener's action. AfterShow fills the tip and subscribes to pack changes, after which OnPack
 * renews the count or closes the tip. The number of mixes on display and the number requested both
 * come from GetGemNextMixNum.
 */
#include "features/equipment/tips/TipsGemWnd.h"

#include "features/inventory/BagController.h"
#include "features/inventory/ItemSysCountController.h"
#include "features/inventory/ItemSysEvents.h"
#include "protocol/ItemSysCount.h"
#include "protocol/Items.h"
#include "tables/catalogue/Equipment.h"
#include "ui/Window.h"
#include "ui/items/GemRows.h"
#include "ui/items/ItemData.h"

namespace VurHotfixRunTime {

static const auto sType = Describe<TipsGemWnd, WindowBase>();

namespace {

constexpr int kHighestLevel = 10;

const GemBase* GemOf(const ItemData& item) { return GemBaseManager::instance().Find(item.ID()); }

}  // namespace

void TipsGemWnd::AfterInit() {
    ItemTipsBase::AfterInit();
    RegisterEventClick("MixBtn", [this] { GemMixCondition(false); });
    RegisterEventClick("AllMixBtn", [this] { GemMixCondition(true); });
    RegisterEventClick("MosaiclBtn", [this] {
        // The local copy lets the action run after Close without reading this window's members
        // again.
        const TipsAction sure = mSureAct;
        Close();
        if (sure) sure();
    });
}

void TipsGemWnd::AfterShow() {
    constexpr int kLevel = 71;  // id of a text
    ItemTipsBase::AfterShow();
    Listen<ItemSysPackUpdateEvent>(&TipsGemWnd::OnPack);
    const GemBase* gem = mItemData ? GemOf(*mItemData) : nullptr;
    SetActive("Attri", gem != nullptr);
    if (!gem) return;
    ShowCount(mItemData->Count);
    SetText("LevelText", CommonHelper::Format(kLevel, gem->gemLevel));

    const auto* found = mItemData->Item ? mItemData->Item->GemData.get() : nullptr;
    const auto now = GemRows(gem->id, found ? found->Attrs : std::vector<std::shared_ptr<Msg::GemAttr>>());
    // The row with the next id is taken as the gem's next level. A gem of level 10 has none, so
    // its arrows are hidden and the new values stay blank.
    const auto next = gem->gemLevel < kHighestLevel ? GemRows(gem->id + 1) : std::vector<AttributeRow>();
    // The tip has two rows, Attri1 and Attri2. A gem with one attribute hides the second, and a
    // third attribute would not be shown.
    for (size_t line = 0; line < 2; ++line) {
        engine::Node* row = Find("Attri" + std::to_string(line + 1));
        SetActive(row, line < now.size());
        if (line >= now.size()) continue;
        SetText("AttriText", now[line].Name(), row);
        SetText("NowLevel", now[line].Value(), row);
        SetActive("Arrow", line < next.size(), row);
        SetText("NeWlevel", line < next.size() ? next[line].Value() : "", row);
    }
    // Appears on level 9 alone, one step below the highest.
    SetActive("AddText", gem->gemLevel == kHighestLevel - 1);
}

void TipsGemWnd::ShowCount(int count) {
    constexpr int kMixes = 712;
    SetText("NumText", count > 1 ? std::to_string(count) : "");
    SetText("MixTips", CommonHelper::Format(kMixes, GetGemNextMixNum()));
}

// Shows how many gems are left, or closes the tip without any; called when the gem pack has changed.
void TipsGemWnd::OnPack() {
    const auto held = mItemData ? Game::Get<ItemSysCountController>().StackOf(*mItemData) : nullptr;
    held ? ShowCount(held->Count) : Close();
}

int TipsGemWnd::GetGemNextMixNum() const {
    const GemBase* gem = mItemData ? GemOf(*mItemData) : nullptr;
    // Also keeps the division below from dividing by zero.
    if (!gem || gem->num <= 0) return 0;
    // Counts the gems of this id in the gem bag, not just the stack on display, and rounds down: 7
    // gems at 3 per mix give 2.
    return Game::Get<ItemSysCountController>().GetArticleNum(Msg::SysItemBagTag::Gem, gem->id) / gem->num;
}

void TipsGemWnd::GemMixCondition(bool isAll) {
    constexpr int kTooFew = 111;
    const int possible = GetGemNextMixNum();
    if (possible < 1) TipsWnd::ShowText(kTooFew);
    // With nothing to mix, the tip closes without a request. Otherwise it closes only if
    // ReqGemSynthetic returns true. mItemData is set whenever ID() is reached, because the count
    // is 0 without it.
    if (possible < 1 || Game::Get<BagController>().ReqGemSynthetic(mItemData->ID(), isAll ? possible : 1)) Close();
}

}  // namespace VurHotfixRunTime
