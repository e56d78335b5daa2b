/*
 * Describes a treasure map from its TreasureData and sells it after a confirmation. AfterShow
 * writes the texts and shows the buttons only for an item that has a slot. OnSellBtn checks the
 * item again, asks the player, and leaves the request to the callback of the message box. Tip and
 * question both take the price from SoldPrice.
 */
#include "features/equipment/tips/TipsTreasureWnd.h"

#include "features/inventory/ItemSysCountController.h"
#include "framework/Records.h"
#include "protocol/ItemSysCount.h"
#include "protocol/Items.h"
#include "rules/KnownItem.h"
#include "rules/SoldPrice.h"
#include "tables/catalogue/Items.h"
#include "tables/catalogue/Towers.h"
#include "ui/Window.h"
#include "ui/items/ItemData.h"
#include "ui/items/TreasureOf.h"

namespace VurHotfixRunTime {

static const auto sType = Describe<TipsTreasureWnd, WindowBase>();

void TipsTreasureWnd::AfterInit() {
    ItemTipsBase::AfterInit();
    RegisterEventClick("SellBtn", [this] { OnSellBtn(); });
}

void TipsTreasureWnd::AfterShow() {
    constexpr int kLevel = 71, kAffix = 12181, kNoAffix = 12188;  // ids of texts
    ItemTipsBase::AfterShow();
    const Msg::TreasureData* treasure = TreasureOf(mItemData.get());
    if (!treasure || !mItemData->ItemBase) return;
    // A Tag of 0 or less means no affix. A Tag without a table row is treated the same way: the
    // kNoAffix text appears, and the two description texts are emptied and hidden.
    const auto* affix = treasure->Tag > 0 ? TreasureAffixBaseManager::instance().Find(treasure->Tag) : nullptr;
    // Joins affix and item name with a dot. Without an affix, this method leaves NameText as it
    // is.
    if (affix) SetText("NameText", engine::Format("{0}•{1}", affix->AffixName, mItemData->ItemBase->name));
    SetText("NumText", mItemData->Count > 1 ? std::to_string(mItemData->Count) : "");
    SetText("LevelText", treasure->Lv > 0 ? CommonHelper::Format(kLevel, treasure->Lv) : "");
    SetText("AttriText", affix ? CommonHelper::Format(kAffix, affix->AffixName) : CommonHelper::GetTranslate(kNoAffix));
    SetActive("AddText", affix != nullptr);
    SetActive("EquipText", affix != nullptr);
    SetText("AddText", affix ? affix->AffixDes : "");
    SetText("EquipText", affix ? affix->EquipDes : "");
    SetText("SellText", SoldPrice(*treasure));
    SetActive("Buttons", mItemData->SysItemSlot != nullptr);  // no buttons for a reward that is not the player's yet
}

void TipsTreasureWnd::OnSellBtn() {
    constexpr int kSoldFor = 277;
    const auto map = mItemData ? mItemData->SysItemSlot : nullptr;
    const Msg::TreasureData* treasure = TreasureOf(mItemData.get());
    if (!map || !treasure) return;
    // Idx is captured by value when the question opens, so the answer refers to that slot even if
    // mItemData changes meanwhile.
    MessageBoxWnd::ShowMsgBox(
        EStyle::All, CommonHelper::Format(kSoldFor, SoldPrice(*treasure)), [this, idx = map->Idx] {
            std::vector<std::shared_ptr<Msg::SysPackSellData>> sold;
            Msg::SysPackSellData& one = Records::Add(sold);
            one.Idx = idx;
            // One press sells a single map, even from a slot that holds 3.
            one.Count = 1;
            // If the request is refused here, the tip stays open.
            if (Game::Get<ItemSysCountController>().ReqItemSysPackSell(Msg::SysItemBagTag::Treasure, std::move(sold)))
                Close();
        });
}

}  // namespace VurHotfixRunTime
