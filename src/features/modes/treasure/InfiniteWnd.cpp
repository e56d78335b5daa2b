#include "features/modes/treasure/InfiniteWnd.h"

#include "features/guide/FunctionController.h"
#include "features/inventory/ItemSysEvents.h"
#include "features/modes/treasure/InfiniteController.h"
#include "features/remind/RemindController.h"
#include "protocol/ItemSysCount.h"
#include "protocol/Items.h"
#include "rules/Mixing.h"
#include "tables/catalogue/Items.h"
#include "tables/catalogue/Towers.h"
#include "ui/Window.h"
#include "ui/items/Picks.h"
#include "ui/tips/TipsHelper.h"
#include "ui/widgets/UIHelper.h"

namespace VurHotfixRunTime {

namespace {

const auto sType = Describe<InfiniteWnd, WindowBase>();
const auto sMaps = Describe<InfiniteWnd_TreasureMap, WindowBase>();
const auto sBook = Describe<InfiniteWnd_MenuInfo, WindowBase>();

constexpr int kPlace = 9;  // the page's place among the buildings' tabs
const TabPage sPage{
    "InfiniteWnd",
    "BuildingWnd",
    kPlace,
    {.isShown = IsFunctionOpen<ClientBuildingType::Infinite>, .mark = MarkTab<Build_Bubble::Infinite, true>}};
const TabPage sMapPage{"InfiniteWnd_TreasureMap",
                       "InfiniteWnd",
                       0,
                       {.isShown = IsFunctionOpen<ClientBuildingType::Infinite>,
                        .mark = MarkTab<Build_Bubble::Infinite, Build_Child::Subset_0>}};

InfiniteController& Treasures() { return Game::Get<InfiniteController>(); }

}  // namespace

// ---- The workshop

void InfiniteWnd::AfterInit() {
    SetTabRoot(Find("Tab"));
    engine::Node* qualities = Find("Quality");
    for (size_t quality = 0; quality < qualities->ChildCount(); ++quality)
        if (auto* check = qualities->Child(quality)->Get<engine::Toggle>())
            check->onChanged.Set(
                [quality](bool on) { Treasures().RefreshQualitySelect(static_cast<int>(quality), on); });
}

void InfiniteWnd::AfterShow() {
    Listen<ItemSysPackUpdateEvent>(&InfiniteWnd::RefreshBagNum);
    RefreshBagNum();
    TabWindowBase::AfterShow();
}

void InfiniteWnd::RefreshBagNum() {
    SetText("BagNum_Text",
            engine::Format("{0}/{1}", Treasures().GetTreasureMapsCount(), InfiniteController::Capacity()));
}

// ---- Choosing a map for a run

void InfiniteWnd_TreasureMap::AfterInit() {
    constexpr int kRules = 31038;
    mMaps.Use(Find("BagView"));
    mMaps.OnClick([this](ItemBox& box) { Choose(box.ItemData); });
    mMaps.OnHold(0.3f, [](ItemBox& box) { TipsHelper::ShowTips(box.ItemGo, box.ItemData); });
    mMaps.OnShow([this](ItemBox& box) { box.Mark(EItemMark::Picked, box.ItemData == mMap); });
    mAddItem.InitElem(Find("MaterialItem"));
    RegisterEventClick("MaterialItem", [this] { Choose(nullptr); });
    RegisterEventClick("Button_go", [this] { OnGo(); });
    SetText("Desc_Text", CommonHelper::GetTranslate(kRules));
    RegisterEventClick("ResInfo", [this] { SetActive("Message", true); });
    RegisterEventClick("bgmask", [this] { SetActive("Message", false); });
}

void InfiniteWnd_TreasureMap::AfterShow() {
    Listen<ItemSysPackUpdateEvent>(&InfiniteWnd_TreasureMap::OnPackUpdate);
    Listen<QualitySelectEvent>(&InfiniteWnd_TreasureMap::RefreshBagView);
    SetActive("Message", false);
    RefreshBagView();
}

void InfiniteWnd_TreasureMap::BeforeClose() {
    Choose(nullptr);
    mMaps.Clear();
}

void InfiniteWnd_TreasureMap::OnPackUpdate(const ItemSysPackUpdateEvent& event) {
    if (event.UpdateBagTag == Msg::SysItemBagTag::Treasure) RefreshBagView();
}

void InfiniteWnd_TreasureMap::RefreshBagView() {
    Choose(nullptr);
    mMaps.ShowFromTop(Treasures().GetTreasureMaps(), ItemList::kFullRows);
}

void InfiniteWnd_TreasureMap::Choose(const Item& map) {
    constexpr int kAffix = 12181, kNoAffix = 12188;
    mMap = map;
    map ? mAddItem.RefreshByData(map) : mAddItem.Clear();
    const auto* data = map ? map->Item->TreasureData.get() : nullptr;
    const auto* affix = data ? TreasureAffixBaseManager::instance().Find(data->Tag) : nullptr;
    SetText("MapName", map ? map->ItemBase->name : "");
    SetText("Affix", affix  ? CommonHelper::Format(kAffix, affix->AffixName)
                     : data ? CommonHelper::GetTranslate(kNoAffix)
                            : "");
    SetText("AffixDes", affix ? affix->AffixDes : "");
    SetActive("Hint", !map);
    UIHelper::GreyImage(Find<engine::Image>("Button_go"), !map);
    mMaps.Refresh();
}

void InfiniteWnd_TreasureMap::OnGo() {
    constexpr int kNoMap = 12186;
    if (!mMap) return TipsWnd::ShowText(kNoMap);
    mWait.Press([&] { Treasures().ReqTreasureStartGame(*mMap); });
}

// ---- Recipes

std::vector<RecipeBook::Recipe> InfiniteWnd_MenuInfo::Recipes() {
    std::vector<Recipe> recipes;
    for (const auto& row : TreasureMixBaseManager::instance().Rows()) {
        const auto needs = Mixing::Needs(row);
        const auto material = needs.find(row.material2);
        const int maps = row.item.empty() && !needs.empty() ? needs.begin()->second : 1;
        Recipe& recipe = recipes.emplace_back(Recipe{{row.product}, {{row.material1, maps}}});
        if (material != needs.end()) recipe.materials.push_back({row.material2, material->second});
    }
    return recipes;
}

}  // namespace VurHotfixRunTime
