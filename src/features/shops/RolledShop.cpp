#include "features/shops/RolledShop.h"

#include <ranges>

#include "engine/Tween.h"
#include "features/settings/SettingController.h"
#include "features/shops/Buying.h"
#include "features/shops/GoodsItem.h"
#include "protocol/Store.h"
#include "rules/KnownItem.h"
#include "tables/catalogue/Items.h"
#include "ui/Window.h"
#include "ui/boxes/ConfirmBoxWnd.h"
#include "ui/shared/Checks.h"

namespace VurHotfixRunTime {

void RolledShop::AfterInit() {
    mCards.Use(Find("Content"));
    RegisterEventClick("RefreshBtn", [this] { OnRefreshBtn(); });
}

void RolledShop::BeforeClose() {
    mQuestion = nullptr;
    mTurning.Clear();
}

std::shared_ptr<ShopData> RolledShop::GoodsAt(int index) const {
    const auto& shop = Store().goods;
    if (!shop || index < 0 || index >= std::ssize(shop->goods)) return nullptr;
    auto goods = std::make_shared<ShopData>();
    goods->Init(*shop, index);
    return goods;
}

const Msg::RandomStoreGrid* RolledShop::GridAt(int place) const {
    const auto& grids = Store().grids;
    return place < std::ssize(grids) ? grids[static_cast<size_t>(place)].get() : nullptr;
}

// ---- Showing the goods

void RolledShop::RefreshUI() {
    mTurning.Clear();
    RefreshHead();
    mCards.Fill(std::views::iota(0, CardCount()), [this](engine::Node* card, int place) { RefreshItem(card, place); });
}

engine::Task<> RolledShop::RefreshNext() {
    co_await engine::NextFrame();
    RefreshUI();
}

void RolledShop::RefreshHead() {
    const auto& store = Store();
    const auto* money = ItemBaseManager::instance().Find(store.costType);
    engine::Node* button = Find("RefreshBtn");
    SetText("CostText", store.cost, button);
    SetIcon("Icon", EIconType::Item, money ? money->smallIcon : "", button);
    CountDownTo(Find<engine::Text>("Text_Time"), store.nextRefreshTime, [this] { OnTimeUp(); });
}

void RolledShop::RefreshItem(engine::Node* card, int place) {
    const auto* grid = GridAt(place);
    engine::KillTweens(card);
    card->SetLocalScale(engine::Vec3::One());
    GoodsItem::Of(card).Refresh(grid ? GoodsAt(grid->Index) : nullptr, grid && grid->CanBuy);
    RegisterEventClick(Find("Btn", card), [this, place] { OnBuyBtn(place); });
    ShowLock(card, place);
}

void RolledShop::ReversalCard() {
    if (mCards.Count() != CardCount()) return RefreshUI();  // there is nothing to turn over yet
    RefreshHead();
    mTurning.Clear();
    for (int place = 0; place < UnlockedCount(); ++place) mTurning.Run(Turn(place));
    for (int place = UnlockedCount(); place < CardCount(); ++place)
        if (engine::Node* locked = mCards.Of(place)) RefreshItem(locked, place);
}

// Turns a card over. Its goods change when the card is half turned.
engine::Task<> RolledShop::Turn(int place) {
    constexpr float kBetween = 0.1f, kHalf = 0.2f;
    co_await engine::Seconds(kBetween * static_cast<float>(place));
    engine::Node* card = mCards.Of(place);
    if (!card || !GridAt(place)) co_return;
    engine::ScaleTo(card, {0, 1, 1}, kHalf);
    co_await engine::Seconds(kHalf);
    RefreshItem(card, place);
    card->SetLocalScale({0, 1, 1});
    engine::ScaleTo(card, engine::Vec3::One(), kHalf);
    co_await engine::Seconds(kHalf);
}

// ---- Drawing new goods, and buying

// Asks before new goods are paid for. The player can silence the question for gold and the one for other money
// separately.
void RolledShop::OnRefreshBtn() {
    constexpr int kQuestion = 186;
    if (!mTurning.IsEmpty()) return;
    const auto refresh = [this] {
        if (CheckAfford(Store().costType, Store().cost)) mRefreshing.Press([this] { ReqRefresh(); });
    };
    const bool isForGold = Store().costType == KnownItem::Gold;
    const int setting = isForGold ? SettingController::ShopTipForGold : SettingController::ShopTip;
    if (!Game::Get<SettingController>().TipState(setting)) return refresh();
    ConfirmBoxWnd::ShowConFirmBox(CommonHelper::Format(kQuestion, Amount(Store().costType, Store().cost)), setting,
                                  refresh, [] {});
}

void RolledShop::OnBuyBtn(int place) {
    const auto* grid = GridAt(place);
    const auto goods = grid && grid->CanBuy ? GoodsAt(grid->Index) : nullptr;
    if (!goods) return;
    mQuestion = AskToBuy(*goods, [this, goods, index = grid->Index] {
        if (!IsOnOffer(index, *goods)) return TipsWnd::ShowText(kRenewed);
        mBuying.Press([&] { ReqBuy(index); });
    });
}

// Returns whether the goods that the player was asked about are still there: new goods may have the same number.
bool RolledShop::IsOnOffer(int index, const ShopData& asked) const {
    const auto goods = GoodsAt(index);
    const auto isThis = [index](const auto& grid) { return grid->Index == index && grid->CanBuy; };
    return goods && goods->Offer == asked.Offer && std::ranges::any_of(Store().grids, isThis);
}

}  // namespace VurHotfixRunTime
