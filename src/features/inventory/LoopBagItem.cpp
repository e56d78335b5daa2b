#include "features/inventory/LoopBagItem.h"

#include "features/equipment/PiecePlace.h"
#include "features/equipment/PutOn.h"
#include "features/inventory/AskToSell.h"
#include "features/inventory/BagController.h"
#include "features/inventory/BatchUseWnd.h"
#include "features/inventory/ItemSysCountController.h"
#include "features/inventory/PackWnd.h"
#include "framework/Records.h"
#include "framework/messages/Same.h"
#include "protocol/Bag.h"
#include "protocol/ItemSysCount.h"
#include "protocol/Items.h"
#include "rules/Rules.h"
#include "tables/catalogue/DarkGolden.h"
#include "tables/catalogue/Items.h"
#include "ui/Window.h"
#include "ui/shared/JumpWndHelper.h"
#include "ui/tips/TipsHelper.h"

namespace VurHotfixRunTime {

using Msg::BagTag;

namespace {

constexpr int kLocked = 955, kSellThis = 981, kTooFewPieces = 753, kNotNow = 543;  // ids of texts

BagController& Bags() { return Game::Get<BagController>(); }

// Returns whether the item still lies in its cell: tidying the bag may have moved it. Tells the player if not.
bool CheckCell(const ItemData& item, BagTag bagTag) {
    if (Game::Get<ItemSysCountController>().StackOf(item)) return true;
    const auto slot = item.SysItemSlot ? nullptr : Bags().GetBagItemSlot(bagTag, item.Index);
    const auto pieceOf = [](const auto& one) { return one ? one->EquipData : nullptr; };
    const auto there = pieceOf(slot ? slot->Item : nullptr), wanted = pieceOf(item.Item);
    if (slot && slot->Item && slot->Item->ItemId == item.ID() && (!there || !wanted || Msg::IsSame(*there, *wanted)))
        return true;
    TipsWnd::ShowText(kNotNow);
    return false;
}

// Sells `count` pieces of the item. Returns false while an earlier sale is unanswered.
bool SellCount(const LoopBagItem::Item& item, BagTag bagTag, int count) {
    if (!CheckCell(*item, bagTag)) return true;
    if (item->SysItemSlot) {
        auto sold = std::make_shared<Msg::SysPackSellData>();
        sold->Idx = item->SysItemSlot->Idx;
        sold->Count = count;
        return Game::Get<ItemSysCountController>().ReqItemSysPackSell(Msg::SysItemBagTag::Gem, {sold});
    }
    auto sold = std::make_shared<Msg::SellData>();
    sold->SrcIdx = item->Index;
    sold->Num = count;
    return Bags().ReqBagSell(bagTag, {sold});
}

// Removes the mark from a new piece that the player looks at.
void MarkSeen(const LoopBagItem::Item& item) {
    Bags().ReqBagRead(true, item->Index);
    Records::Replace(item->Item, [](Msg::Item& seen) {
        Records::Replace(seen.EquipData, [](Msg::EquipData& piece) { piece.IsOld = true; });
    });
}

}  // namespace

bool LoopBagItem::IsNew(const ItemData& item) {
    return item.Item && item.Item->EquipData && !item.Item->EquipData->IsOld;
}

bool LoopBagItem::MaySell(const ItemData& item) {
    return item.ItemBase && item.ItemBase->canSold == 0 && !(item.Item && item.Item->IsLock);
}

bool LoopBagItem::CheckSell(const ItemData& item) {
    if (MaySell(item)) return true;
    const bool isLocked = item.Item && item.Item->IsLock;
    isLocked ? TipsWnd::ShowText(kLocked) : TipsWnd::ShowTips("该物品不能出售！");
    return false;
}

void LoopBagItem::ShowItemTips(engine::Node* cell, const Item& item, BagTag bagTag, Place place) {
    const TipsAction use = [=] { Use(item, bagTag); };
    const TipsAction sell = place == Place::Bag ? TipsAction([=] { Sell(item, bagTag); }) : nullptr;
    if (!item->IsEquip()) return TipsHelper::ShowItemTips(cell, item, OpenBuildingType::Bag, use, sell);

    if (bagTag == BagTag::Box && IsNew(*item)) MarkSeen(item);
    EquipCompared compared;
    compared.comparedData = item->Part ? Bags().GetRoleEquipData(item->Part) : nullptr;
    if (bagTag == BagTag::Box) compared.putOn = [=] { PutOn(item, EquipOwner::kPlayer); };
    if (item->ItemBase->canUse == 2)
        compared.forging = [=] { BringToSmith(item, Game::WindowsMgr().FindWindow<PackWnd>()); };
    compared.sell = sell;
    TipsHelper::ShowEquipTips(cell, item, OpenBuildingType::Bag, std::move(compared));
}

void LoopBagItem::Use(const Item& item, BagTag bagTag) {
    constexpr int kUsed = 1, kLeadsOn = 2;
    const ::ItemBase& row = *item->ItemBase;
    if (row.canUse == kLeadsOn)
        return JumpWndHelper::JumpWnd(row.turnWnd.Index, Game::WindowsMgr().FindWindow<PackWnd>());
    if (row.canUse != kUsed || !CheckCell(*item, bagTag)) return;
    if (const auto* whole = DarkGoldenComposeBaseManager::instance().Find(row.itemId)) {
        if (!Rules::IsEnough(row.itemId, whole->num)) return TipsWnd::ShowText(kTooFewPieces);
        return Bags().ReqDarkGoldenCompose(item->Index);
    }
    if (bagTag == BagTag::Box && row.canLotUse == 1 && item->Count > 1)
        Game::WindowsMgr().ShowWindow<BatchUseWnd>(item->Index);
    else
        Bags().ReqBagUseItem(bagTag, item->Index, 1);
}

void LoopBagItem::Sell(const Item& item, BagTag bagTag) {
    if (!CheckSell(*item)) return;
    const auto sell = [=](int count) { return SellCount(item, bagTag, count); };
    if (!item->IsEquip() || item->Count > 1) return AskToSell(item, sell);
    MessageBoxWnd::ShowMsgBox(EStyle::All, CommonHelper::GetTranslate(kSellThis), [=] { sell(1); });
}

}  // namespace VurHotfixRunTime
