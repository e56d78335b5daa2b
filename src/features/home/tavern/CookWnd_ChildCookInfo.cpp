#include "features/home/tavern/CookWnd_ChildCookInfo.h"

#include <random>

#include "engine/Outside.h"
#include "features/home/tavern/CookChildWnd_MenuInfo.h"
#include "features/home/tavern/TavernController.h"
#include "features/home/tavern/TavernWndEvent.h"
#include "rules/Rules.h"
#include "tables/catalogue/Home.h"
#include "tables/catalogue/Items.h"
#include "ui/Window.h"
#include "ui/tips/TipsHelper.h"
#include "ui/widgets/UIHelper.h"

namespace VurHotfixRunTime {

namespace {

const auto sHearth = Describe<CookWnd_ChildCookInfo, WindowBase>();

constexpr size_t kPlaces = 2;
constexpr int kMaterial = 1, kDish = 2;  // values of ItemBase::subType
constexpr int kTooFew = 648;             // id of a text

TavernController& Tavern() { return Game::Get<TavernController>(); }

// Returns one of the texts by chance.
std::string RandomText(const std::vector<int>& texts) {
    static std::minstd_rand chance{engine::Outside::Seed()};
    return texts.empty() ? "" : CommonHelper::GetTranslate(texts[chance() % texts.size()]);
}

// Returns ids of what the cook says while nothing lies on his table.
std::vector<int> IdleTalk() {
    constexpr int kTexts = 46;  // row of MessyBase
    const auto texts = ParseNumbers(CommonHelper::GetMessyBase(kTexts));
    return {texts.begin(), texts.end()};
}

}  // namespace

void CookWnd_ChildCookInfo::AfterInit() {
    constexpr float kHold = 0.3f;
    mEffects = AddComponent<WndPlayEffectComponent>();
    mLoopBagView.Use(Find("BagView"));
    mLoopBagView.SayWhenEmpty(Find("NoFood"));
    mLoopBagView.OnShow([](ItemBox& box) { box.Mark(EItemMark::Dish, box.ItemData->SubType() == kDish); });
    mLoopBagView.OnClick([this](ItemBox& box) { PutIn(*box.ItemData); });
    mLoopBagView.OnHold(
        kHold, [](ItemBox& box) { TipsHelper::ShowItemTips(box.ItemGo, box.ItemData, OpenBuildingType::Store); });
    mCookNum.Use(Find("Number"));
    mCookNum.OnChange([this](int cookNum) { ShowPreview(cookNum); });
    mCookNum.OnTooMany([] { TipsWnd::ShowText(kTooFew); });
    for (size_t place = 0; place < kPlaces; ++place)
        RegisterEventClick(Find("MaterialContent")->Child(place), [this, place] { TakeOut(static_cast<int>(place)); });
    RegisterEventClick("Btn", [this] { OnCook(); });
    RegisterEventClick("Menu", [this] {
        SetActive("Alert", false, Find("Menu"));
        Game::WindowsMgr().ShowWindow<CookChildWnd_MenuInfo>();
    });
}

void CookWnd_ChildCookInfo::AfterShow() {
    Listen<TavernWndEvent::CookEvent>(&CookWnd_ChildCookInfo::OnCookTeam);
    Listen<TavernWndEvent::RestaurantCookIdEvent>(&CookWnd_ChildCookInfo::OnMenuUpdate);
    Listen<TavernWndEvent::FreeFoodEvent>(&CookWnd_ChildCookInfo::Clear);
    SetActive("Alert", false, Find("Menu"));
    Clear();
}

void CookWnd_ChildCookInfo::BeforeClose() {
    Game::WindowsMgr().CloseWindow<CookChildWnd_MenuInfo>();
    mLoopBagView.Clear();
}

void CookWnd_ChildCookInfo::Clear() {
    mIsServing = false;
    mMaterials.clear();
    Change();
    RefreshBag();
}

void CookWnd_ChildCookInfo::RefreshBag() { mLoopBagView.Show(TavernController::GetFood(), ItemList::kFullRows); }

// ---- Materials on the table

// Returns whether a dish is being made: until the dish was shown, the materials stay as they are.
bool CookWnd_ChildCookInfo::IsCooking() const { return mIsServing || Tavern().IsCooking(); }

void CookWnd_ChildCookInfo::PutIn(const ItemData& food) {
    constexpr int kFull = 568;
    if (IsCooking() || food.SubType() != kMaterial) return;
    if (mMaterials.size() >= kPlaces) return TipsWnd::ShowText(kFull);
    if (!Rules::IsEnough(food.ID(), std::ranges::count(mMaterials, food.ID()) + 1)) return TipsWnd::ShowText(kTooFew);
    mMaterials.push_back(food.ID());
    Change();
}

void CookWnd_ChildCookInfo::TakeOut(int place) {
    if (IsCooking() || place >= std::ssize(mMaterials)) return;
    mMaterials.erase(mMaterials.begin() + place);
    Change();
}

void CookWnd_ChildCookInfo::Change() {
    mRecipe = Recipe::Of(mMaterials);
    for (size_t place = 0; place < kPlaces; ++place) {
        engine::Node* cell = Find("MaterialContent")->Child(place);
        const auto* item =
            place < mMaterials.size() ? ItemBaseManager::instance().FindOrLog(mMaterials[place]) : nullptr;
        SetActive("Full", item != nullptr, cell);
        SetIcon("Image_Icon", EIconType::Item, item ? item->icon : "", cell);
    }
    ChangeTalkInfo();
    RefreshCookItem();
}

void CookWnd_ChildCookInfo::ChangeTalkInfo() {
    UIHelper::GreyImage(Find<engine::Image>("Btn"), !mRecipe.row);
    SetText("TalkText", RandomText(mRecipe.row ? mRecipe.row->npc.range : IdleTalk()));
}

// Shows the dish. Only a known recipe can be cooked several times at once.
void CookWnd_ChildCookInfo::RefreshCookItem() {
    const bool isKnown = mRecipe.row && Tavern().MenuMatching(mRecipe.row->id);
    SetActive("Product", mRecipe.row != nullptr);
    SetActive("Number", isKnown);
    if (isKnown)
        mCookNum.Show(1, std::max(MostCooks(), 1));
    else if (mRecipe.row)
        ShowPreview(1);
}

// Shows the dish; porridge and recipes not yet learnt show as ???.
void CookWnd_ChildCookInfo::ShowPreview(int cookNum) {
    constexpr int kPorridge = 1;
    if (!mRecipe.row) return;
    if (mRecipe.row->id != kPorridge && Tavern().MenuMatching(mRecipe.row->id)) return ShowDish(cookNum);
    engine::Node* product = Find("Product");
    SetPicture("Image_Icon", "BuildingAltas2", "shenmi", product);
    SetText("Item_Name", "???", product);
    SetText("Text_Num", cookNum > 1 ? std::to_string(cookNum) : "", product);
}

int CookWnd_ChildCookInfo::MostCooks() const {
    int64_t most = 999;
    for (const int material : mMaterials)
        most = std::min(most, Rules::CountOwned(material) / std::ranges::count(mMaterials, material));
    return static_cast<int>(most);
}

void CookWnd_ChildCookInfo::ShowDish(int cookNum) {
    const auto* dish = mRecipe.row ? ItemBaseManager::instance().FindOrLog(mRecipe.row->food.ID) : nullptr;
    const int dishes = mRecipe.Dishes(cookNum);
    engine::Node* product = Find("Product");  // limits the search below: the bag's cells have nodes of the same names
    SetIcon("Image_Icon", EIconType::Item, dish ? dish->icon : "", product);
    SetText("Item_Name", dish ? dish->name : "", product);
    SetText("Text_Num", dishes > 1 ? std::to_string(dishes) : "", product);
}

// ---- Cooking

void CookWnd_ChildCookInfo::OnCook() {
    constexpr int kNoRecipe = 580;
    if (!mRecipe.row) return TipsWnd::ShowText(kNoRecipe);
    if (IsCooking()) return;
    mIsAddNewMenu = false;
    Tavern().ReqCook(mRecipe, Find("Number")->ActiveSelf() ? mCookNum.Count() : 1);
}

void CookWnd_ChildCookInfo::OnCookTeam() {
    constexpr int kCooking = 4;
    if (!mRecipe.row) return RefreshBag();  // the materials were removed before the answer
    mIsServing = true;
    mEffects->PlayEffect(kCooking, Find("EffectRoot", Find("Product")), [this](auto*) { OnCooked(); });
}

void CookWnd_ChildCookInfo::OnCooked() {
    constexpr int kCooked = 90, kNewRecipe = 44;
    if (!mIsServing) return;  // the materials were removed while the effect played
    const Recipe cooked = mRecipe;
    const int cookNum = Find("Number")->ActiveSelf() ? mCookNum.Count() : 1;
    Clear();
    mRecipe = cooked;
    SetActive("Product", true);
    ShowDish(cookNum);
    mRecipe = {};
    TipsWnd::ShowText(kCooked);
    if (std::exchange(mIsAddNewMenu, false)) mEffects->PlayEffect(kNewRecipe, Find("EffectRoot", Find("Menu")));
}

void CookWnd_ChildCookInfo::OnMenuUpdate(const TavernWndEvent::RestaurantCookIdEvent& event) {
    if (!event.isNew) return;
    mIsAddNewMenu = true;
    const auto* book = Game::WindowsMgr().FindWindow<CookChildWnd_MenuInfo>();
    SetActive("Alert", !book || !book->IsVisible(), Find("Menu"));
}

}  // namespace VurHotfixRunTime
