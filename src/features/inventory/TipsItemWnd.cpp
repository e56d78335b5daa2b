#include "features/inventory/TipsItemWnd.h"

#include "clock/HeartBeatController.h"
#include "protocol/Items.h"
#include "rules/Rules.h"
#include "rules/SoldPrice.h"
#include "scenes/procedures/SceneController.h"
#include "startup/basics/Spans.h"
#include "tables/catalogue/DarkGolden.h"
#include "tables/catalogue/Items.h"
#include "tables/catalogue/Skills.h"
#include "ui/Window.h"
#include "ui/items/GemRows.h"
#include "ui/items/ItemData.h"
#include "ui/shared/JumpWndHelper.h"
#include "ui/tips/SampleTouch.h"
#include "ui/widgets/UIHelper.h"

namespace VurHotfixRunTime {

namespace {

const auto sType = Describe<TipsItemWnd, WindowBase>();
const SampleWindow<TipsItemWnd> sSample{[] {
    auto gem = std::make_shared<ItemData>();
    gem->Init(111023, 3);
    TipsHelper::ShowItemTips(
        SampleTouch(), gem, OpenBuildingType::Bag, [] {}, [] {});
}};

constexpr int kUse = 528, kCompose = 678, kTakeOut = 31, kRandomEffect = 365, kDays = 92, kSpoilt = 209;  // texts' ids
constexpr int kIngredient = 1, kOfEvent = 18;                                                             // sub types

bool IsKind(const ItemData& item, ItemMainType type) { return item.MainType() == static_cast<int>(type); }

const DarkGoldenComposeBase* WholeOf(const ItemData& item) {
    return DarkGoldenComposeBaseManager::instance().Find(item.ID());
}

std::string Lines(const std::vector<std::string>& lines) {
    std::string text;
    for (const auto& line : lines) text += (text.empty() ? "" : "\n") + line;
    return text;
}

std::string FoodEffect(const ::ItemBase& row) {
    std::vector<std::string> lines;
    for (const auto& group : row.buffid.data) {
        if (group.ID.size() != 1) {
            lines.push_back(CommonHelper::GetTranslate(kRandomEffect));
            break;
        }
        if (const auto* buff = BuffBaseManager::instance().Find(group.ID[0])) lines.push_back(buff->Desc);
    }
    return Lines(lines);
}

}  // namespace

void TipsItemWnd::AfterInit() {
    ItemTipsBase::AfterInit();
    RegisterEventClick("UseBtn", [this] { Do(mUseCB); });
    RegisterEventClick("SellBtn", [this] { Do(mSellCB); });
    RegisterEventClick("ObtainBtn", [this] { Obtain(); });
}

void TipsItemWnd::AfterShow() {
    ItemTipsBase::AfterShow();
    mUseCB = mSellCB = nullptr;
    if (!mItemData || !mItemData->ItemBase) return;
    SetText("BtnName", CommonHelper::GetTranslate(WholeOf(*mItemData) ? kCompose : kUse), Find("UseBtn"));
    SetText("UseText", Effect());
    ShowPieces();
    ShowTime();
    Show(PartsOf());
}

// Returns the parts to show. In shops and rewards the tip has no buttons, in the bag it has.
TipsItemWnd::Parts TipsItemWnd::PartsOf() const {
    using enum OpenBuildingType;
    const ::ItemBase& row = *mItemData->ItemBase;
    const bool isFood = IsKind(*mItemData, ItemMainType::Nourriture),
               isGem = IsKind(*mItemData, ItemMainType::Gemstone);
    const bool isObtained = !row.ObtainWnd.Index.empty();
    Parts parts;
    parts.effect = isFood || isGem;
    if (mBuildingType == Store || mBuildingType == RewardWnd) return parts;
    if (mBuildingType == Restaurant || mBuildingType == RetinueStar) {
        parts.obtain = isObtained;
        return parts;
    }
    parts.price = row.soldPrice > 0;  // items that nobody buys have no price
    parts.use = row.canUse != 0;
    parts.sell = row.canSold == 0;
    parts.time = (isFood && row.subType != kIngredient) || row.subType == kOfEvent;
    parts.obtain = isObtained && !parts.effect &&
                   (mBuildingType == Bag || mBuildingType == GuildDevote || mBuildingType == Retinue);
    return parts;
}

// Shows these parts; leaves out buttons without an action.
void TipsItemWnd::Show(const Parts& parts) {
    mParts = parts;
    const bool isUsed = parts.use && mUseCB, isSold = parts.sell && mSellCB;
    SetActive("Sell", parts.price);
    SetActive("Use", parts.effect && !TextOfEffect().empty());
    SetActive("Time", parts.time && !Find<engine::Text>("Text_Time")->Value().empty());
    SetActive("UseBtn", isUsed);
    SetActive("SellBtn", isSold);
    SetActive("ObtainBtn", parts.obtain);
    SetActive("Buttons", isUsed || isSold || parts.obtain);
    if (!parts.price) return;
    const ::ItemBase& row = *mItemData->ItemBase;
    const auto* currency = ItemBaseManager::instance().Find(SoldCurrency(row));
    SetText("SellText", std::to_string(row.soldPrice));
    SetIcon("SellIcon", EIconType::Item, currency ? currency->smallIcon : "");
}

void TipsItemWnd::SetBtnCallBack(TipsAction use, TipsAction sell) {
    mUseCB = std::move(use);
    mSellCB = std::move(sell);
    Show(mParts);
    SetTipsPos();
}

std::string TipsItemWnd::TextOfEffect() const { return Find<engine::Text>("UseText")->Value(); }

std::string TipsItemWnd::Effect() const {
    if (IsKind(*mItemData, ItemMainType::Nourriture)) return FoodEffect(*mItemData->ItemBase);
    if (!IsKind(*mItemData, ItemMainType::Gemstone)) return "";
    const auto* rolled = mItemData->Item ? mItemData->Item->GemData.get() : nullptr;
    return GemText(mItemData->ID(), rolled ? rolled->Attrs : std::vector<std::shared_ptr<Msg::GemAttr>>(), "\n");
}

// Shows a gem that is set in a piece of equipment; a button takes it out.
void TipsItemWnd::SetGemTips(const Msg::GemInfo& gemInfo) {
    SetText("UseText", GemText(mItemData->ID(), gemInfo.Attrs, "\n"));
    SetText("BtnName", CommonHelper::GetTranslate(kTakeOut), Find("UseBtn"));
    Show({.price = true, .effect = true, .use = true});
}

// Shows how many pieces of a dark-golden weapon the player has and needs.
void TipsItemWnd::ShowPieces() {
    const auto* whole = WholeOf(*mItemData);
    const int64_t held = whole ? Rules::CountOwned(mItemData->ID()) : 0;
    SetActive("NumText", whole != nullptr);
    if (whole) SetText("NumText", CommonHelper::Format(210, held, whole->num));
    UIHelper::GreyImage(Find<engine::Image>("UseBtn"), whole && held < whole->num);
}

void TipsItemWnd::ShowTime() {
    auto* text = Find<engine::Text>("Text_Time");
    text->SetText("");
    const auto* item = mItemData->Item.get();
    if (item && item->FoodData && item->FoodData->Overdue) {
        const int64_t left = item->FoodData->Overdue - HeartBeatController::MSecond();
        text->SetText(left < 0 ? CommonHelper::GetTranslate(kSpoilt) : CommonHelper::Format(kDays, left / kDay));
    } else if (item && item->ActData && item->ActData->EndTime > HeartBeatController::MSecond()) {
        CountDownTo(text, item->ActData->EndTime);
    }
}

void TipsItemWnd::Do(const TipsAction& action) {
    if (!action) return;
    const TipsAction chosen = action;
    Close();
    chosen();
}

void TipsItemWnd::Obtain() {
    if (!Game::Get<SceneController>().CheckAtHome()) return;
    const auto way = mItemData->ItemBase->ObtainWnd.Index;
    Game::WindowsMgr().CloseWindow(EWindowType::AllButMain);
    JumpWndHelper::JumpWnd(way);
}

}  // namespace VurHotfixRunTime
