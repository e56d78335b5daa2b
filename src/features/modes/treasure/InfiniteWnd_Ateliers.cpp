#include "features/modes/treasure/InfiniteWnd_Ateliers.h"

#include "features/guide/FunctionController.h"
#include "features/inventory/BagWndEvent.h"
#include "features/inventory/ItemSysEvents.h"
#include "features/modes/treasure/InfiniteController.h"
#include "features/modes/treasure/PickedMix.h"
#include "features/remind/RemindController.h"
#include "protocol/Bag.h"
#include "protocol/ItemSysCount.h"
#include "protocol/Items.h"
#include "rules/Mixing.h"
#include "tables/catalogue/Items.h"
#include "tables/catalogue/Towers.h"
#include "ui/Window.h"
#include "ui/framework/TabPage.h"
#include "ui/pictures/WndPlayEffectComponent.h"
#include "ui/shared/OpenWindow.h"
#include "ui/tips/TipsHelper.h"
#include "ui/widgets/UIHelper.h"

namespace VurHotfixRunTime {

namespace {

const auto sType = Describe<InfiniteWnd_Ateliers, WindowBase>();
const TabPage sPage{"InfiniteWnd_Ateliers",
                    "InfiniteWnd",
                    1,
                    {.isShown = IsFunctionOpen<ClientBuildingType::Infinite, 1>,
                     .mark = MarkTab<Build_Bubble::Infinite, Build_Child::Subset_1>}};

constexpr int kNoRecipe = 12183;  // id of a text
InfiniteController& Treasures() { return Game::Get<InfiniteController>(); }

}  // namespace

void InfiniteWnd_Ateliers::AfterInit() {
    constexpr int kFull = 12184;
    mList.Use(Find("BagView"));
    mList.OnClick([this](ItemBox& box) { PutIn(box.ItemData); });
    mList.OnHold(0.3f, [](ItemBox& box) { TipsHelper::ShowTips(box.ItemGo, box.ItemData); });
    mList.ShowPicks(mPicks);
    mPicks.Limit(static_cast<int>(mAddItems.size()), kFull);
    mPicks.OnChange([this] { ShowPicks(); });
    engine::Node* places = Find("Materials");
    for (size_t place = 0; place < mAddItems.size(); ++place) {
        ItemBox& box = mAddItems[place];
        box.InitElem(places->Child(place));
        RegisterEventClick(places->Child(place), [this, &box] {
            if (const Item item = box.ItemData) mPicks.Remove(*item);
        });
    }
    mResult.InitElem(Find("MaterialItemResult"));
    RegisterEventClick("MaterialItemResult", [this] {
        if (mResult.ItemData) TipsHelper::ShowTips(mResult.ItemGo, mResult.ItemData);
    });
    mQuality = Find<engine::Dropdown>("Option_Button");
    mEffects = AddComponent<WndPlayEffectComponent>();
    RegisterEventClick("Button_blend", [this] { OnBlend(); });
    RegisterEventClick("ALL_Button", [this] { AskToMixAll(); });
    RegisterEventClick("Recipes", [] {
        Game::Get<RemindController>().CloseSign(Build_Bubble::Infinite, Build_Child::Subset_2);
        OpenWindow("InfiniteWnd_MenuInfo");
    });
    Game::Get<RemindController>().CommonType(Find("Recipes"), Build_Bubble::Infinite, Build_Child::Subset_2);
}

void InfiniteWnd_Ateliers::AfterShow() {
    Listen<ItemSysPackUpdateEvent>(&InfiniteWnd_Ateliers::OnPackUpdate);
    Listen<BagWndEvent::BagUpdateData>(&InfiniteWnd_Ateliers::OnBagUpdate);
    Listen<QualitySelectEvent>(&InfiniteWnd_Ateliers::Refresh);
    Listen<RspTreasureMixEvent>(&InfiniteWnd_Ateliers::OnMixed);
    mQuality->SetValue(static_cast<int>(mQuality->Options().size()) - 1, false);  // the plainest quality
    Refresh();
    ShowPicks();
}

void InfiniteWnd_Ateliers::BeforeClose() {
    mPicks.Clear();
    mList.Clear();
}

// Lists the items anew. Empties the picks, because a picked map may be gone.
void InfiniteWnd_Ateliers::Refresh() {
    mPicks.Clear();
    ListItems();
}

void InfiniteWnd_Ateliers::OnPackUpdate(const ItemSysPackUpdateEvent& event) {
    if (event.UpdateBagTag == Msg::SysItemBagTag::Treasure) Refresh();
}

void InfiniteWnd_Ateliers::OnBagUpdate(const BagWndEvent::BagUpdateData& event) {
    if (event.key != Msg::BagTag::Box) return;
    mPicks.DropChanged(event.DataInfo);
    ListItems();
}

void InfiniteWnd_Ateliers::ListItems() { mList.Show(Treasures().GetAtelierItems(), ItemList::kFullRows); }

// Picks the touched item. A stack gives one piece more with each touch.
void InfiniteWnd_Ateliers::PutIn(const Item& item) {
    constexpr int kAllIn = 667;
    const int count = mPicks.CountOf(*item);
    if (count > 0 && item->ItemBase->addNum < 2) return;
    if (count >= item->Count) return TipsWnd::ShowText(kAllIn);
    mPicks.Add(item, count + 1);
}

void InfiniteWnd_Ateliers::ShowPicks() {
    const auto picks = mPicks.All();
    for (size_t place = 0; place < mAddItems.size(); ++place) {
        if (place >= picks.size()) {
            mAddItems[place].Clear();
            continue;
        }
        mAddItems[place].RefreshByData(picks[place].item);
        mAddItems[place].SetNumText(picks[place].count > 1 ? std::to_string(picks[place].count) : "");
    }
    const auto mix = Mixing::Of(picks);
    const auto* product = mix.count > 0 ? ItemBaseManager::instance().Find(mix.recipe->product) : nullptr;
    SetIcon("Preview", EIconType::Item, product ? product->icon : "");
    SetActive("Unknown", !product);
    SetActive("MaterialItemResult", false);
    UIHelper::GreyImage(Find<engine::Image>("Button_blend"), picks.empty());
    mList.Refresh();
}

// ---- Mixing

void InfiniteWnd_Ateliers::OnBlend() {
    constexpr int kQuestion = 12182;
    if (Mixing::Of(mPicks.All()).count < 1) return TipsWnd::ShowText(kNoRecipe);
    MessageBoxWnd::ShowMsgBox(EStyle::All, CommonHelper::GetTranslate(kQuestion), [this] { Blend(); });
}

void InfiniteWnd_Ateliers::Blend() {
    const auto picks = mPicks.All();
    const auto mix = Mixing::Of(picks);
    if (mix.count < 1) return TipsWnd::ShowText(kNoRecipe);  // an item went while the question was open
    InfiniteController::Items maps;
    for (const auto& [item, count] : picks)
        if (item->SysItemSlot) maps.push_back(item);
    mWait.Press([&] { Treasures().ReqTreasureMix(maps, mix.recipe->ID, mix.count); });
}

// Asks whether to mix all plain maps of the chosen quality, then mixes them. mQuality lists the best first.
void InfiniteWnd_Ateliers::AskToMixAll() {
    constexpr int kTooFew = 13518, kQuestion = 13519;
    const auto& names = mQuality->Options();
    const int quality = static_cast<int>(names.size()) - 1 - mQuality->Value(), count = Treasures().CountPlain(quality);
    const auto* recipe = Mixing::Find(quality, 0);
    if (!recipe || count < Mixing::Needs(*recipe)[quality] || count == 0) return TipsWnd::ShowText(kTooFew);
    MessageBoxWnd::ShowMsgBox(EStyle::All,
                              CommonHelper::Format(kQuestion, count, names[static_cast<size_t>(mQuality->Value())]),
                              [this, quality] { mWait.Press([&] { Treasures().ReqTreasureMixBatch(quality); }); });
}

void InfiniteWnd_Ateliers::OnMixed(const RspTreasureMixEvent& event) {
    constexpr int kMix = 4, kMixed = 12185;
    mWait.Free();
    if (!event.Data) return;
    mPicks.Clear();
    mEffects->PlayEffect(kMix, Find("EffectRoot"), [this, product = event.Data](auto*) {
        if (!IsVisible()) return;
        TipsWnd::ShowText(kMixed);
        const Item item = ItemData::Spawn();
        item->Init(product);
        SetActive("Unknown", false);
        SetActive("MaterialItemResult", true);
        mResult.RefreshByData(item);
    });
}

}  // namespace VurHotfixRunTime
