#include "features/inventory/PackDebrisWnd.h"

#include "features/inventory/AskToSell.h"
#include "features/inventory/ItemSysCountController.h"
#include "features/inventory/ItemSysEvents.h"
#include "features/inventory/PackWnd.h"
#include "protocol/ItemSysCount.h"
#include "rules/SoldPrice.h"
#include "tables/catalogue/Items.h"
#include "ui/Window.h"
#include "ui/shared/JumpWndHelper.h"
#include "ui/tips/TipsHelper.h"

namespace VurHotfixRunTime {

namespace {

const auto sType = Describe<PackDebrisWnd, WindowBase>();

constexpr uint32_t kFollowers = 1 << 3, kPets = 1 << 5;  // bits of ItemBase::subType

std::shared_ptr<Msg::ItemSysCount> Line(const ItemData& item, int count) {
    auto line = std::make_shared<Msg::ItemSysCount>();
    line->ItemId = item.ID();
    line->Count = count;
    return line;
}

}  // namespace

void PackDebrisWnd::AfterInit() {
    mBag.Use(Find("BagView"));
    mBag.ShowPicks(mPicks);
    mBag.OnClick([this](ItemBox& box) { m_isSell ? void(mPicks.Toggle(box.ItemData)) : ShowTips(box); });
    mPicks.OnChange([this] {
        mBag.Refresh();
        const int64_t money = mPicks.Sum([](const ItemData& item, int count) { return SoldPrice(item) * count; });
        SetText("MoneyText", std::to_string(money));
    });
    RegisterEventClick("Button_SellMode", [this] { Sell(true); });
    RegisterEventClick("Button_CancleBtn", [this] { Sell(false); });
    RegisterEventClick("Button_SureBtn", [this] { Exchange(); });
}

void PackDebrisWnd::AfterShow() {
    Listen<ItemSysCountUpdateEvent>(&PackDebrisWnd::RefreshBag);
    Listen<ItemSysCountEvent>(&PackDebrisWnd::RefreshBag);
    Sell(false);
    RefreshBag();
}

void PackDebrisWnd::BeforeClose() {
    Sell(false);
    mBag.Clear();
}

// Lists the fragments, the lowest quality first. Picked fragments take their new counts; used-up ones are no longer
// picked.
void PackDebrisWnd::RefreshBag() {
    Dictionary<const ::ItemBase*, int> held;
    Game::Get<ItemSysCountController>().TryGetSlotByType(kFollowers | kPets, held);
    std::vector<ItemList::Item> items;
    for (const auto& [row, count] : held) {
        // Skips items that fragments are exchanged for.
        if (row->mainType != static_cast<int>(ItemMainType::Fragment)) continue;
        items.push_back(std::make_shared<ItemData>());
        items.back()->Init(row->itemId, count);
    }
    std::ranges::sort(items, {}, [](const auto& item) { return std::pair(item->ItemBase->quality, item->ID()); });
    mPicks.RemoveAll([&](const ItemData& item) {
        return std::ranges::none_of(items, [&](const auto& one) { return one->ID() == item.ID(); });
    });
    for (const auto& item : items)
        if (mPicks.Has(*item)) mPicks.Add(item);
    mBag.Show(std::move(items), ItemList::kFullRows);
}

void PackDebrisWnd::ShowTips(ItemBox& box) {
    const auto item = box.ItemData;
    const auto use = [item] {
        constexpr int kLeadsOn = 2;
        if (item->ItemBase->canUse == kLeadsOn)
            JumpWndHelper::JumpWnd(item->ItemBase->turnWnd.Index, Game::WindowsMgr().FindWindow<PackWnd>());
    };
    const auto sell = [item] {
        AskToSell(item, [item](int count) {
            return Game::Get<ItemSysCountController>().ReqItemSysExchangeSell({Line(*item, count)});
        });
    };
    TipsHelper::ShowItemTips(box.ItemGo, item, OpenBuildingType::Bag, use, sell);
}

void PackDebrisWnd::Sell(bool on) {
    m_isSell = on;
    mPicks.Clear();
    SetText("MoneyText", "0");
    SetActive("SellMode", on);
    SetActive("Button_SellMode", !on);
}

void PackDebrisWnd::Exchange() {
    constexpr int kNothingPicked = 483;
    if (mPicks.Empty()) return TipsWnd::ShowText(kNothingPicked);
    std::vector<std::shared_ptr<Msg::ItemSysCount>> lines;
    for (const auto& [item, count] : mPicks.All()) lines.push_back(Line(*item, count));
    if (mWait.Press([&] { Game::Get<ItemSysCountController>().ReqItemSysExchangeSell(std::move(lines)); }))
        mPicks.Clear();
}

}  // namespace VurHotfixRunTime
