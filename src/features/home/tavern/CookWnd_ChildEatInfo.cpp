#include "features/home/tavern/CookWnd_ChildEatInfo.h"

#include "features/character/CharacterDataController.h"
#include "features/guide/FunctionController.h"
#include "features/home/tavern/TavernController.h"
#include "features/home/tavern/TavernWndEvent.h"
#include "features/remind/RemindController.h"
#include "protocol/Bag.h"
#include "protocol/CreateRole.h"
#include "protocol/Units.h"
#include "rules/Food.h"
#include "rules/Rules.h"
#include "tables/catalogue/Home.h"
#include "tables/catalogue/Items.h"
#include "ui/Window.h"
#include "ui/framework/TabPage.h"
#include "ui/shared/OwnedEvent.h"
#include "ui/tips/TipsHelper.h"

namespace VurHotfixRunTime {

namespace {

const auto sType = Describe<CookWnd_ChildEatInfo, WindowBase>();
const TabPage sPage{"CookWnd_ChildEatInfo",
                    "TavernWnd",
                    2,
                    {.isShown = IsFunctionOpen<ClientBuildingType::Jiulou, 3>,
                     .mark = MarkTab<Build_Bubble::Tavern, Build_Child::Subset_2>}};

constexpr int kHasEnough = 31029;  // id of a text

int Satiation() {
    const auto& character = Game::Get<CharacterDataController>().CharacterData();
    return character && character->UnitAttr ? static_cast<int>(character->UnitAttr->Satiation) : 0;
}

struct Dish {
    int index;
    const ItemBase *food = nullptr, *money = nullptr;
    int moneyId = 0, cost = 0, satiation = 0;
};

// Returns the tavern's dishes, each with the price of its next portion.
std::vector<Dish> Dishes() {
    std::vector<Dish> dishes;
    const auto* row = TavernController::Restaurant();
    if (!row) return dishes;
    const size_t count = std::min({row->cookIcon.id.size(), row->BuyCookCost.Cost.size(), row->cookType.type.size(),
                                   row->HungryUp.HungryNum.size()});
    for (size_t index = 0; index < count; ++index) {
        const auto& price = row->BuyCookCost.Cost[index];
        const auto& rise = row->cookType.type[index];
        const int dish = static_cast<int>(index), eaten = Game::Get<TavernController>().EatTimes(dish);
        dishes.push_back({dish, ItemBaseManager::instance().FindOrLog(row->cookIcon.id[index]),
                          ItemBaseManager::instance().FindOrLog(price.costId), price.costId,
                          price.costNum + rise.num * std::min(eaten, rise.Growth), row->HungryUp.HungryNum[index]});
    }
    return dishes;
}

}  // namespace

void CookWnd_ChildEatInfo::AfterInit() {
    constexpr float kHold = 0.3f;
    mFood.Use(Find("BagView"));
    mFood.SayWhenEmpty(Find("NoFood"));
    mFood.ShowPicks(mPicks);
    mFood.OnClick([this](ItemBox& box) { OnFood(box.ItemData); });
    mFood.OnHold(kHold,
                 [](ItemBox& box) { TipsHelper::ShowItemTips(box.ItemGo, box.ItemData, OpenBuildingType::Store); });
    mFood.OnShow([this](ItemBox& box) {
        constexpr int kPicked = 739;
        const int picked = mPicks.CountOf(*box.ItemData);
        box.SetNumText(picked ? CommonHelper::Format(kPicked, picked) : std::to_string(box.ItemData->Count));
    });
    mPicks.OnChange([this] { ShowPlan(); });
    mMenus.Use(Find("BuyList"));
    RegisterEventClick("Btn", [this] { OnEat(); });
}

void CookWnd_ChildEatInfo::AfterShow() {
    TavernPage::AfterShow();
    Listen<TavernWndEvent::FreeFoodEvent>(&CookWnd_ChildEatInfo::Refresh);
    Listen<TavernWndEvent::RestaurantEatEvent>(&CookWnd_ChildEatInfo::Refresh);
    Listen<TavernWndEvent::TavernInfoEvent>(&CookWnd_ChildEatInfo::RefreshMenu);
    Listen<OwnedEvent>(&CookWnd_ChildEatInfo::RefreshFood);
    Refresh();
}

void CookWnd_ChildEatInfo::BeforeClose() {
    mPicks.Clear();
    mFood.Clear();
    TavernPage::BeforeClose();
}

void CookWnd_ChildEatInfo::Refresh() {
    mPicks.Clear();
    RefreshFood();
    RefreshMenu();
}

// Shows the player's food. Picked portions stay picked while they are in the bag.
void CookWnd_ChildEatInfo::RefreshFood() {
    auto food = TavernController::GetFood();
    std::erase_if(food, [](const auto& item) { return SatiationOf(item->ID()) == 0; });
    for (const auto& [picked, count] : mPicks.All()) {
        const auto left = std::ranges::find_if(food, [&picked](const auto& item) {
            return item->slot->Index == picked->slot->Index && item->ID() == picked->ID();
        });
        if (left == food.end())
            mPicks.Remove(*picked);
        else
            mPicks.Add(*left, count);
    }
    mFood.Show(std::move(food), ItemList::kFullRows);
    ShowPlan();
}

// ---- Dishes that the tavern sells

void CookWnd_ChildEatInfo::RefreshMenu() {
    constexpr int kGain = 740;
    mMenus.Fill(Dishes(), [this](engine::Node* row, const Dish& dish) {
        SetIcon("Icon", EIconType::Item, dish.food ? dish.food->icon : "", row);
        SetText("NameText", dish.food ? dish.food->name : "", row);
        SetText("GainText", CommonHelper::Format(kGain, dish.satiation), row);
        SetIcon("CostIcon", EIconType::Item, dish.money ? dish.money->smallIcon : "", row);
        SetText("CostText", dish.cost, row);
        RegisterEventClick(row, [this, index = dish.index] { OnMenu(index); });
    });
}

void CookWnd_ChildEatInfo::OnMenu(int index) {
    constexpr int kTooPoor = 50, kQuestion = 737;
    if (Satiation() >= kFull) return TipsWnd::ShowText(kHasEnough);
    const Dish dish = Dishes()[static_cast<size_t>(index)];
    if (!Rules::IsEnough(dish.moneyId, dish.cost)) return TipsWnd::ShowText(kTooPoor);
    MessageBoxWnd::ShowMsgBox(EStyle::All, CommonHelper::Format(kQuestion, dish.cost, dish.satiation), [this, index] {
        mWait.Press([&] { Game::Get<TavernController>().ReqRestaurantEat(index); });
    });
}

// ---- The player's own food

int CookWnd_ChildEatInfo::PlannedSatiation() const {
    return Satiation() + static_cast<int>(mPicks.Sum(
                             [](const ItemData& food, int count) { return int64_t{SatiationOf(food.ID())} * count; }));
}

// Picks one portion more. After the last portion, or if the player would be full, drops all picks of this food.
void CookWnd_ChildEatInfo::OnFood(const std::shared_ptr<ItemData>& food) {
    const int picked = mPicks.CountOf(*food);
    const bool isMore = picked < food->Count && PlannedSatiation() < kFull;
    if (!picked && !isMore) return TipsWnd::ShowText(kHasEnough);
    if (picked) mPicks.Remove(*food);
    if (isMore) mPicks.Add(food, picked + 1);
    mFood.Refresh();
}

void CookWnd_ChildEatInfo::ShowPlan() {
    constexpr int kOf = 210;
    SetActive("Plan", !mPicks.Empty());
    SetText("PlanText", CommonHelper::Format(kOf, PlannedSatiation(), kFull));
}

void CookWnd_ChildEatInfo::OnEat() {
    std::vector<TavernController::Portion> food;
    for (const auto& [item, count] : mPicks.All()) food.push_back({item->slot->Index, count});
    constexpr int kChooseFirst = 483;
    if (food.empty()) return TipsWnd::ShowText(kChooseFirst);
    mWait.Press([&] { Game::Get<TavernController>().ReqRestaurantEatFood(food); });
}

}  // namespace VurHotfixRunTime
