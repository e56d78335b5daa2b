/*
 * Shows a merchant's goods in three places and sells them. OfferOf joins the merchant's data with
 * the store table into an offer, which ShowGoods displays and Buy checks against the player's
 * money before OnBuy sends the request. SendPurchase notes the wanted goods, and the clear-up
 * event marks them as sold and redraws the places. Derived merchants replace the virtual getters
 * and OnBuy, while the window logic stays the same.
 */
#include "battle/dungeon/objects/Tips_MysteryMerchantWnd.h"

#include "battle/run/PveBattleController.h"
#include "battle/run/PveBattleCtrlEvents.h"
#include "engine/ui/Controls.h"
#include "features/equipment/EquipName.h"
#include "protocol/Bag.h"
#include "protocol/Items.h"
#include "protocol/PVECommands.h"
#include "rules/Discount.h"
#include "rules/KnownItem.h"
#include "rules/Player.h"
#include "tables/catalogue/Items.h"
#include "tables/catalogue/Presentation.h"
#include "tables/catalogue/Stores.h"
#include "ui/Window.h"
#include "ui/boxes/HeldQuestion.h"
#include "ui/shared/Checks.h"
#include "ui/shared/OwnedEvent.h"
#include "ui/tips/TipsHelper.h"

namespace VurHotfixRunTime {

static const auto sType = Describe<Tips_MysteryMerchantWnd, WindowBase>();

namespace {
constexpr int kSlots = 3;
constexpr int kAsk = 1202, kNoGold = 1203;  // rows of MessyBase
}  // namespace

// ---- Goods of a merchant in a dungeon run

void Tips_MysteryMerchantWnd::InitData(std::shared_ptr<Msg::L2C_NoticeTriggerMapObj> notice) {
    Data = std::move(notice);
    // Forgets the goods wanted from an earlier merchant; otherwise an event could mark goods with
    // the same number as sold here.
    mWanted = -1;
}
void Tips_MysteryMerchantWnd::OnBuy(int index) {
    // SendPurchase sets mWanted right before the request goes out; OnSold relies on it to know
    // which goods were bought.
    SendPurchase<L2C_ClearupMapObjCommand>(index, [this, index] {
        Game::Get<PveBattleController>().ReqClearupMapObj(GetObjID(), [index](auto& request) { request.Idx = index; });
    });
}
void Tips_MysteryMerchantWnd::OnSold() {
    // Data is null when a derived merchant brings goods of its own, and there is nothing to mark
    // here then.
    if (Data) MarkSold(Data->Goods);
}
int Tips_MysteryMerchantWnd::GetObjID() const { return Data->MapObjectID; }
// Returns 0 without Data. The getters around it read Data unchecked, so a caller has to compare
// the slot with this count first, as OfferOf does.
int Tips_MysteryMerchantWnd::GetCount() const { return Data ? static_cast<int>(Data->Goods.size()) : 0; }
int Tips_MysteryMerchantWnd::GetIndex(int slot) const { return Data->Goods[static_cast<size_t>(slot)]->Idx; }
bool Tips_MysteryMerchantWnd::GetCanBuy(int slot) const { return Data->Goods[static_cast<size_t>(slot)]->CanBuy; }
int Tips_MysteryMerchantWnd::GetSceneStoreId() const { return Data->SceneStoreId; }
std::shared_ptr<Msg::Item> Tips_MysteryMerchantWnd::GetEquip(int slot) const {
    return Data->Goods[static_cast<size_t>(slot)]->Equip;
}

// ---- The window itself, also for merchants elsewhere

void Tips_MysteryMerchantWnd::AfterInit() {
    RegisterEventClick("Close", [this] { Close(); });
    for (const auto& [name, id] : {std::pair("TongBi", KnownItem::Copper), std::pair("YuanBao", KnownItem::Gold)})
        RegisterEventClick(name, [this, name, id] {
            const auto money = ItemData::Spawn();
            money->Init(id);
            TipsHelper::ShowItemTips(Find(name), money, OpenBuildingType::Store);
        });
    // The boxes have to exist before the loop binds each of them to its node. Slots and node names
    // both count from 0, as in "Commodity (0)".
    mBoxes = std::vector<ItemBox>(kSlots);
    for (int slot = 0; slot < kSlots; ++slot) {
        engine::Node* place = Find(engine::Format("Commodity ({0})", slot));
        mBoxes[static_cast<size_t>(slot)].InitElem(Find("Item", place));
        RegisterEventClick(Find("Button", place), [this, slot] { Buy(slot); });
    }
}

void Tips_MysteryMerchantWnd::AfterShow() {
    ShowMoney();
    Listen<OwnedEvent>(&Tips_MysteryMerchantWnd::ShowMoney);
    Listen<PveBattleCtrlEvents::RspClearupMapObjEvent>(&Tips_MysteryMerchantWnd::OnSold);
    Refresh();
}

void Tips_MysteryMerchantWnd::Refresh() {
    for (int slot = 0; slot < kSlots; ++slot) ShowGoods(slot);
}

void Tips_MysteryMerchantWnd::ShowMoney() {
    SetText("NumText", Features::GetArticleNum(KnownItem::Copper), Find("TongBi"));
    SetText("NumText", Features::GetArticleNum(KnownItem::Gold), Find("YuanBao"));
}

// Turns a slot into an offer. With goods numbered 0, 4 and 7, slot 1 leads to entry 4 of the
// store's list. A slot beyond the count, an unknown store or a number outside the list gives no
// offer, which hides the place and makes Buy do nothing.
std::optional<Tips_MysteryMerchantWnd::Offer> Tips_MysteryMerchantWnd::OfferOf(int slot) const {
    // The count is tested first, because GetIndex below reads the slot's goods without a check.
    const auto* store = GetCount() > slot ? SceneStoreBaseManager::instance().Find(GetSceneStoreId()) : nullptr;
    const auto index = store ? static_cast<size_t>(GetIndex(slot)) : 0;
    if (!store || index >= store->Goods.goodGroups.size()) return std::nullopt;
    const auto& goods = store->Goods.goodGroups[index];
    // In the table row, itemID is the currency to pay with and exchange is the item sold. The cost
    // already includes the discount; the name stays empty until the lookup below.
    Offer offer{
        static_cast<int>(index), goods.itemID, static_cast<int>(Discounted(goods.num, goods.descout)), goods.count, {},
        ItemData::Spawn()};
    // If the merchant brings a certain piece of equipment, the item is built from it, so that the
    // box and the tips show that piece rather than the plain table item.
    if (const auto equip = GetEquip(slot)) {
        const auto place = std::make_shared<Msg::Slot>();
        place->Item = equip;
        place->Count = goods.count;
        offer.item->Init(place);
    } else {
        offer.item->Init(goods.exchange, goods.count);
    }
    const auto* row = ItemBaseManager::instance().Find(goods.exchange);
    offer.name = row ? row->name : std::string();
    return offer;
}

// Shows the goods of a place; hides a place without goods.
void Tips_MysteryMerchantWnd::ShowGoods(int slot) {
    engine::Node* place = Find(engine::Format("Commodity ({0})", slot));
    const auto offer = OfferOf(slot);
    SetActive(place, offer.has_value());
    if (!offer) return;
    // The store and the index need no further check: OfferOf returns an offer only after testing
    // both.
    const auto& goods = SceneStoreBaseManager::instance().Find(GetSceneStoreId())->Goods.goodGroups;
    const int discount = goods[static_cast<size_t>(offer->index)].descout;
    const auto* currency = ItemBaseManager::instance().Find(offer->currency);
    SetIcon("Icon", EIconType::Item, currency ? currency->smallIcon : std::string(), place);
    SetText("PriceText", offer->cost, place);
    SetActive("Discount", discount != kFullPrice, place);
    SetText("Text_Discount", engine::Format("{0}折", discount), place);
    // Exactly one of the sold mark and the button is visible. A purchase gets here through
    // MarkSold and Refresh.
    SetActive("Clear", !GetCanBuy(slot), place);
    SetActive("Button", GetCanBuy(slot), place);

    auto& box = mBoxes[static_cast<size_t>(slot)];
    box.RefreshByData(offer->item);
    SetText("NameText", offer->item->IsEquip() ? EquipName(*offer->item) : offer->name, place);
    // The handler holds its own pointer to the item, since the offer is gone when this method
    // returns.
    RegisterEventClick(Find("Item", place),
                       [cell = Find("Item", place), item = offer->item] { TipsHelper::ShowTips(cell, item); });
}

void Tips_MysteryMerchantWnd::Buy(int slot) {
    // The offer is worked out anew at the click, so it follows the present goods and not those
    // last drawn.
    const auto offer = OfferOf(slot);
    if (!offer || !GetCanBuy(slot)) return;
    const int64_t owned = Features::GetArticleNum(offer->currency);
    // With too little copper, say 250 for a price of 300, WithEnough takes over and is given OnBuy
    // directly, so the question in Pay is skipped. OnBuy takes the goods' number, not the slot.
    if (offer->currency == KnownItem::Copper && owned < offer->cost)
        return WithEnough(KnownItem::Copper, offer->cost, [this, index = offer->index] { OnBuy(index); });
    // Too little gold only brings up a message with an empty action. Other currencies aren't
    // compared here and go on to Pay.
    if (offer->currency == KnownItem::Gold && owned < offer->cost) {
        mQuestion = HoldQuestion(CommonHelper::GetMessyBase(kNoGold, "元宝不足"), {});
        return;
    }
    Pay(*offer);
}

void Tips_MysteryMerchantWnd::Pay(const Offer& offer) {
    const auto* currency = ItemBaseManager::instance().Find(offer.currency);
    const std::string question = CommonHelper::GetMessyBase(kAsk, "是否愿意花{0}{1}购买{2}个{3}");
    // The answer comes after Buy has returned, so the action copies the index instead of referring
    // to the offer. The window keeps the question in mQuestion and lets go of it in BeforeClose.
    mQuestion = HoldQuestion(
        engine::Format(question, offer.cost, currency ? currency->name : std::string(), offer.count, offer.name),
        [this, index = offer.index] { OnBuy(index); });
}

}  // namespace VurHotfixRunTime
