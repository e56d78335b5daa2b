#include "features/inventory/PackWareHouseWnd.h"

#include "features/equipment/PiecePlace.h"
#include "features/inventory/BagSize.h"
#include "features/inventory/BagWndEvent.h"
#include "features/inventory/ExpansionBuyWnd.h"
#include "features/inventory/ItemSysCountController.h"
#include "features/inventory/ItemSysEvents.h"
#include "features/inventory/LoopBagItem.h"
#include "protocol/Bag.h"
#include "protocol/ItemSysCount.h"
#include "protocol/Items.h"
#include "rules/Food.h"
#include "rules/Rules.h"
#include "rules/SoldPrice.h"
#include "tables/catalogue/Items.h"
#include "ui/Window.h"

namespace VurHotfixRunTime {

using Msg::BagTag;

namespace {

const auto sType = Describe<PackWareHouseWnd, WindowBase>();

constexpr int kNothingPicked = 483, kSellThese = 981;  // ids of texts

BagController& Bags() { return Game::Get<BagController>(); }

// Returns those pieces that the player may wear and that are better than what he wears.
std::vector<std::shared_ptr<ItemData>> BetterThanWorn(std::vector<std::shared_ptr<ItemData>> pieces) {
    std::erase_if(pieces, [](const auto& piece) { return !Rules::MayWear(piece->ID(), piece->Quality); });
    return DressBest(PiecesIn(BagTag::Equipbar), pieces);
}

}  // namespace

void PackWareHouseWnd::AfterInit() {
    mTags.emplace(Find("Tag"), [this](auto&) { ChangeTab(static_cast<BagItemSortType>(mTags->GetSelectTagIndex())); });

    mBag.Use(Find("BagView"));
    mBag.ShowPicks(mPicks);
    mBag.OnShow([](ItemBox& box) { box.Mark(EItemMark::New, LoopBagItem::IsNew(*box.ItemData)); });
    mBag.OnClick([this](ItemBox& box) { OnItem(box); });
    mBag.OnHold(0.4f, [this](ItemBox& box) { mIsSelling ? OnItem(box) : ShowTips(box); });

    mPicks.Allow(LoopBagItem::CheckSell);
    mPicks.OnChange([this] { CountSellMoney(); });
    mQualities.Use(Find("Quality"), [this](int quality, bool on) { OnSelectQuality(quality, on); });

    RegisterEventClick("Button_SellMode", [this] { Sell(true); });
    RegisterEventClick("Button_CancleBtn", [this] { Sell(false); });
    RegisterEventClick("Button_SureBtn", [this] { OnSureSellBtn(); });
    RegisterEventClick("Button_Reset", [] { Bags().ReqBagTidy(BagTag::Box); });
    RegisterEventClick("Button_Enlarge", [] { Game::WindowsMgr().ShowWindow<ExpansionBuyWnd>(); });
    RegisterEventClick("Button_Reset2", [this] {
        isEquipQualitySort = !isEquipQualitySort;
        RefreshUI(true);
    });
    RegisterEventClick("Button_Wear", [this] { WearBest(); });
}

void PackWareHouseWnd::AfterShow() {
    Listen<BagWndEvent::BagUpdateData>(&PackWareHouseWnd::OnBagUpdate);
    Listen<BagWndEvent::BagData>(&PackWareHouseWnd::ArrangeBag);
    Listen<BagWndEvent::BagSell>(&PackWareHouseWnd::OutToSellType);
    Listen<ItemSysPackUpdateEvent>(&PackWareHouseWnd::OnGems);
    Bags().RefreshBag();
    SetPackType(mType);
}

void PackWareHouseWnd::BeforeClose() {
    Sell(false);
    mDressing.Stop();
    mBag.Clear();
    Bags().ReqBagRead(false);
}

void PackWareHouseWnd::Update(float deltaTime) {
    mDressing.Update(deltaTime);
    if (std::exchange(mIsStale, false)) RefreshUI();
}

// ---- What the page shows

void PackWareHouseWnd::SetPackType(PackType type) {
    mType = type;
    if (!IsInited()) return;
    for (int tag = 0; tag < mTags->Count(); ++tag)
        SetActive(mTags->Get(tag), type == PackType::All || tag == static_cast<int>(BagItemSortType::food));
    ChangeTab(type == PackType::All ? BagItemSortType::all : BagItemSortType::food);
}

void PackWareHouseWnd::ChangeTab(BagItemSortType tab) {
    Sell(false);
    mTab = tab;
    mTags->Select(static_cast<int>(tab));
    RefreshUI(true);
}

void PackWareHouseWnd::RefreshUI(bool fromTop) {
    const bool isAll = mTab == BagItemSortType::all, isEquip = mTab == BagItemSortType::equip;
    SetActive("Button_Wear", isEquip);
    SetActive("Button_Reset2", isEquip);
    SetActive(Find("Text", Find("Button_Reset2")), isEquipQualitySort);
    SetActive(Find("Text (1)", Find("Button_Reset2")), !isEquipQualitySort);
    SetActive("Button_SellMode", !isEquip && mType == PackType::All);
    SetActive("Button_Enlarge", isAll);
    SetActive("Button_Reset", isAll);
    SetActive("ExtensionBg", isAll && !mIsSelling);
    SetText("Text", CommonHelper::Format(210, BagSize::Used(), BagSize::Now()), Find("ExtensionBg"));
    if (isEquip) SortEquipment();
    const int cells = isAll ? BagSize::Now() : ItemList::kFullRows;
    fromTop ? mBag.ShowFromTop(ItemsOf(mTab), cells) : mBag.Show(ItemsOf(mTab), cells);
}

// Puts the best equipment first. The order is kept: pieces that the next sort finds equal stay as they stand.
void PackWareHouseWnd::SortEquipment() {
    auto& held = Bags().BagItemSort[BagItemSortType::equip];
    Items pieces = held.Values();
    std::ranges::stable_sort(pieces, std::greater(), isEquipQualitySort ? &ItemData::Quality : &ItemData::Level);
    held.Clear();
    for (const auto& piece : pieces) held.Add(piece->Index, piece);
}

// Returns the tab's items. Only the first tab also shows the bag's empty cells.
PackWareHouseWnd::Items PackWareHouseWnd::ItemsOf(BagItemSortType tab) const {
    Items items;
    if (tab == BagItemSortType::fournitures) {
        for (const auto& slot : Game::Get<ItemSysCountController>().GetItemOfBagtype(Msg::SysItemBagTag::Gem)) {
            if (!slot->Item) continue;
            items.push_back(std::make_shared<ItemData>());
            items.back()->Init(slot);
        }
        return items;
    }
    const auto* held = Bags().BagItemSort.Find(tab);
    if (!held) return items;
    if (tab != BagItemSortType::all) {
        items = held->Values();
        if (mType == PackType::Food)  // puts provisions for a run first
            std::ranges::stable_partition(items, [](const auto& item) { return IsProvision(item->ID()); });
        return items;
    }
    for (const auto& [index, item] : *held) {
        if (index < 0) continue;
        if (static_cast<size_t>(index) >= items.size()) items.resize(static_cast<size_t>(index) + 1);
        items[static_cast<size_t>(index)] = item;
    }
    return items;
}

void PackWareHouseWnd::OnItem(ItemBox& box) {
    if (mIsSelling)
        mPicks.Toggle(box.ItemData);
    else if (mType == PackType::Food)
        Bags().ReqBagClickMove(BagTag::Box, BagTag::Pack, box.ItemData->Index, false);
    else
        ShowTips(box);
}

void PackWareHouseWnd::ShowTips(ItemBox& box) {
    LoopBagItem::ShowItemTips(box.ItemGo, box.ItemData, BagTag::Box);
    box.Mark(EItemMark::New, LoopBagItem::IsNew(*box.ItemData));
}

// ---- Changes of the bag

void PackWareHouseWnd::OnBagUpdate(const BagWndEvent::BagUpdateData& event) {
    if (event.key == BagTag::Equipbar) return mDressing.OnAnswer();
    if (event.key != BagTag::Box) return;
    if (mTab != BagItemSortType::fournitures) mPicks.DropChanged(event.DataInfo);
    Bags().RefreshDate(event.DataInfo);
    Redraw();
}

void PackWareHouseWnd::OnGems() {
    mPicks.RemoveAll([](const ItemData& item) {
        const auto held = Game::Get<ItemSysCountController>().StackOf(item);
        return item.SysItemSlot && (!held || held->Count != item.Count);
    });
    Redraw();
}

void PackWareHouseWnd::ArrangeBag() {
    mPicks.Clear();
    Bags().RefreshBag();
    Redraw();
}

// ---- Selling items

void PackWareHouseWnd::Sell(bool on) {
    mIsSelling = on;
    mPicks.Clear();
    mQualities.Clear();
    const bool isAll = mTab == BagItemSortType::all;
    SetActive("Normal1", !on);
    SetActive("SellMode", on);
    SetActive("Quality", on && isAll);
    SetActive("Tag", !on || !isAll);
    SetActive("ExtensionBg", !on && isAll);
    CountSellMoney();
}

void PackWareHouseWnd::OnSelectQuality(int quality, bool on) {
    const auto isOne = [quality](const ItemData& item) {
        return item.IsEquip() && item.Quality == quality && LoopBagItem::MaySell(item);
    };
    on ? mPicks.AddAll(mBag.Items(), isOne) : mPicks.RemoveAll(isOne);
}

void PackWareHouseWnd::CountSellMoney() {
    mBag.Refresh();
    SetText("MoneyText",
            std::to_string(mPicks.Sum([](const ItemData& item, int count) { return SoldPrice(item) * count; })));
}

void PackWareHouseWnd::OnSureSellBtn() {
    if (mPicks.Empty()) return TipsWnd::ShowText(kNothingPicked);
    Items picked;
    for (const auto& pick : mPicks.All()) picked.push_back(pick.item);
    const bool isValuable = std::ranges::any_of(picked, [](const auto& item) { return IsValuable(*item); });
    if (!isValuable && BetterThanWorn(picked).empty()) return SendSale();
    MessageBoxWnd::ShowMsgBox(EStyle::All, CommonHelper::GetTranslate(kSellThese), [this] { SendSale(); });
}

// Sells what is still picked: cells may have changed while the question was open.
void PackWareHouseWnd::SendSale() {
    if (mPicks.Empty()) return;
    if (mTab == BagItemSortType::fournitures) {
        std::vector<std::shared_ptr<Msg::SysPackSellData>> sale;
        for (const auto& [item, count] : mPicks.All()) {
            sale.push_back(std::make_shared<Msg::SysPackSellData>());
            sale.back()->Idx = item->SysItemSlot->Idx;
            sale.back()->Count = count;
        }
        auto& packs = Game::Get<ItemSysCountController>();
        mSelling.Press([&] { packs.ReqItemSysPackSell(Msg::SysItemBagTag::Gem, std::move(sale)); });
        return;
    }
    std::vector<std::shared_ptr<Msg::SellData>> sale;
    for (const auto& [item, count] : mPicks.All()) {
        sale.push_back(std::make_shared<Msg::SellData>());
        sale.back()->SrcIdx = item->Index;
        sale.back()->Num = count;
    }
    mSelling.Press([&] { Bags().ReqBagSell(BagTag::Box, std::move(sale)); });
}

// ---- Putting on the best equipment

void PackWareHouseWnd::WearBest() {
    if (mDressing.IsOn()) return;
    mDressing.Begin(BetterThanWorn(ItemsOf(BagItemSortType::equip)), EquipOwner::kPlayer);
}

}  // namespace VurHotfixRunTime
