/*
 * Holds the player's bags as the server last described them and answers questions about their
 * slots. Messages enter through the handlers in Replies: a whole bag replaces or extends the held
 * record, an update goes through Apply, and events and red dots follow once the record has
 * changed, so that listeners can read the new state here. Lookups go through SlotsOf, which gives
 * an empty list for a bag that has not come. BagItemSort is a second view of the main bag, by tab;
 * RefreshBag and RefreshDate fill it, and the reply handlers do not touch it.
 */
#include "features/inventory/BagController.h"

#include "features/character/CharacterDataController.h"
#include "features/inventory/BagWndEvent.h"
#include "features/inventory/ItemSysCountController.h"
#include "framework/commands/On.h"
#include "framework/commands/Requests.h"
#include "framework/messages/Same.h"
#include "protocol/BagCommands.h"
#include "protocol/CreateRole.h"
#include "protocol/ErrorCode.h"
#include "protocol/Items.h"
#include "protocol/SkinCommands.h"
#include "rules/AddTo.h"
#include "rules/EquipRow.h"
#include "rules/Food.h"
#include "rules/Money.h"
#include "rules/Player.h"
#include "scenes/procedures/SceneController.h"
#include "startup/log/Logger.h"
#include "tables/catalogue/Items.h"
#include "ui/boxes/TipsWnd.h"
#include "ui/items/ItemData.h"
#include "ui/rewards/RewardItemWnd.h"
#include "ui/shared/Hub.h"
#include "ui/shared/OwnedEvent.h"

namespace VurHotfixRunTime {

using Msg::BagTag, Msg::ErrorCode;

namespace {

// Returns how many of an item the player owns. Items either lie in the bags or have only a count: the larger number is
// right.
const Provides sOwned(Features::GetArticleNum, [](int id) {
    // With 3 in the bags and a count of 0 this gives 3, with none in the bags and a count of 7 it
    // gives 7.
    return std::max<int64_t>(Game::Get<BagController>().GetArticleNum(id),
                             Game::Get<ItemSysCountController>().ItemSysCount(id));
});

// Stays off until the main bag has come, because IsFull is false without it.
const RedDot sFull{"RB/ButtonList/Button_Bag/Alert", [] { return Game::Get<BagController>().IsFull(BagTag::Box); }};

// One item may fill several slots, so their counts are added: stacks of 20 and 5 give 25.
int CountItem(const BagController::Slots& slots, int id) {
    int count = 0;
    for (const auto& slot : slots)
        if (slot->Item && slot->Item->ItemId == id) AddTo(count, slot->Count);
    return count;
}

BagController::ItemDataPtr ItemOf(const BagController::SlotPtr& slot) {
    if (!slot || !slot->Item) return nullptr;
    auto item = ItemData::Spawn();
    item->Init(slot);
    return item;
}

// Returns the tab of the bag's page that shows this kind of item, beside the tab for all items.
BagItemSortType TabOf(const ItemData& item) {
    switch (static_cast<ItemMainType>(item.MainType())) {
        case ItemMainType::Equip: return BagItemSortType::equip;
        case ItemMainType::Nourriture:
        // Both kinds share the food tab; this function never returns fournitures.
        case ItemMainType::Fournitures: return BagItemSortType::food;
        case ItemMainType::Prop:
        case ItemMainType::Gemstone:
        case ItemMainType::GiftPackage:
        case ItemMainType::Potion:
        case ItemMainType::ExpPill: return BagItemSortType::supply;
        // A kind without a tab of its own gives the tab for all items. RefreshBagItem then sets
        // the same entry twice, which changes nothing.
        default: return BagItemSortType::all;
    }
}

}  // namespace

// Nested in the controller so that the handlers can reach its private members, such as BagData and
// Apply.
struct BagController::Replies {
    static constexpr int kIsFull = 822;  // id of a text

    // Tells the player in the town that his bag is full, if loot found no room while he was elsewhere.
    static inline const Greeting sIsFull{[] {
                                             const auto& me = Game::Get<BagController>();
                                             // Asks about the bag again, because the player may
                                             // have made room since. The flag then stays set: only
                                             // the function below and Reset clear it.
                                             return me.mHasFilledAway && me.IsFull(BagTag::Box);
                                         },
                                         [] {
                                             Game::Get<BagController>().mHasFilledAway = false;
                                             TipsWnd::ShowText(kIsFull);
                                             return true;
                                         }};

    // Call this once BagData holds the new content: the event names the bag and the one it
    // replaced, and listeners have to ask the controller for the rest.
    static void TellData(BagWndEvent::BagData event) {
        Game::EventMgr().Fire(std::move(event));
        Game::EventMgr().FireOnce(OwnedEvent{});
        RedDot::Refresh();
    }
    static inline const Handlers sAll{
        // A large bag comes in several replies.
        On<C2L_RspBagCommand>{
            {.isQuiet = true},
            [](BagController& me, const auto& reply) {
                if (!reply.Bag) return;
                // May create an empty entry, but reply.Bag is set here, so either branch leaves a
                // bag in it. SlotsOf and GetArticleNum use entries without a check for null and
                // rely on this.
                auto& held = me.BagData[reply.BagTag];
                std::shared_ptr<const Msg::Bag> former;
                // Replies with 50, 50 and 20 slots, the last two marked IsAppend, end as one bag
                // of 120. A part that finds no held bag is taken as a whole one. For an added
                // part, former stays null, as nothing was replaced.
                if (reply.IsAppend && held)
                    held->Info.insert(held->Info.end(), reply.Bag->Info.begin(), reply.Bag->Info.end());
                else
                    former = std::exchange(held, reply.Bag);
                TellData({reply.BagTag, former});
            },
        },
        On<C2L_RspBagUpdateCommand>{
            {.texts = {{ErrorCode::PackIsFull, kIsFull}, {ErrorCode::Insufficient, 0}, {10003, 0}}},
            [](BagController& me, const auto& push) { me.Apply(push); },
            [](BagController& me, const auto& push) {
                const bool isFull = push.RetCode == static_cast<int>(ErrorCode::PackIsFull);
                const bool isReadable = Game::Get<CharacterDataController>().IsInMainScene ||
                                        Game::Get<SceneController>().SceneID == EProcedureType::Farm;
                // Adds to the flag instead of setting it, so a later update without this error
                // does not wipe out a warning that the player has yet to see.
                me.mHasFilledAway |= isFull && !isReadable;
            },
        },
        On<L2C_BagSizeUpdate>{[](BagController& me, const auto& push) {
            constexpr int kGrown = 12112;
            // Without this check the next line would create a null entry and read through it.
            if (!me.GetBag(push.BagTag)) return;
            // The size changes within the held record, so the event carries no former bag. Going
            // from 40 to 45 cells in the main bag shows the text; an equal or smaller size only
            // refreshes.
            const int before = std::exchange(me.BagData[push.BagTag]->CurSize, push.CurSize);
            if (push.BagTag == BagTag::Box && push.CurSize > before) TipsWnd::ShowText(kGrown);
            Game::EventMgr().Fire(BagWndEvent::BagData{push.BagTag});
            RedDot::Refresh();
        }},
        On<L2C_BagRead>{[](BagController& me, const auto& reply) { me.MarkOld(reply.SrcIdx); }},
        On<L2C_BagSell>{[](BagController&, const auto& reply) {
            constexpr int kSold = 277;
            Game::EventMgr().Fire(BagWndEvent::BagSell{});
            TipsWnd::ShowText(kSold, reply.Count);
        }},
        On<L2C_BagExpand>{[](BagController&, const auto&) {}},  // L2C_BagSizeUpdate tells of the new cells
        On<L2C_GemSynthetic>{[](BagController&, const auto&) { Game::EventMgr().Fire(BagWndEvent::GemSynthetic{}); }},
        On<L2C_DarkGoldenCompose>{[](BagController&, const auto& reply) {
            RewardItemWnd::ShowRewards(reply.Oitem);
            Game::EventMgr().Fire(BagWndEvent::BagDarkGolden{});
        }},
        On<L2C_UseItemObtainItem>{[](BagController&, const auto& push) { RewardItemWnd::ShowRewards(push.Oitem); }},
        On<L2C_SupplementaryFood>{[](BagController&, const auto&) {}},
        // The lock itself comes with an update of the bag.
        On<L2C_ItemLock>{[](BagController&, const auto&) { Game::EventMgr().Fire(BagWndEvent::ItemLockEvent{}); }},
        On<L2C_BagSettleNotifyCommand>{[](BagController& me, const auto&) {
            // Set before the event, so that a listener who asks SettleUnlessLoot already finds the
            // notice.
            me.mIsToSettle = true;
            Game::EventMgr().FireNow(BagWndEvent::L2C_BagSettleNotifyEvent{});
        }},
        On<L2C_BagSettleCommand>{
            [](BagController&, const auto&) { Game::EventMgr().FireNow(BagWndEvent::L2C_BagSettleEvent{}); }},
        On<L2C_SkinChangeCommand>{
            {.texts = {{ErrorCode::Insufficient, 12124}}},
            [](BagController&, const std::shared_ptr<Msg::L2C_SkinChange>& reply) {
                Game::EventMgr().FireNow(BagWndEvent::L2C_SkinChangeEvent{reply});
            },
        },
        On<L2C_SkinInfoCommand>{
            {.isQuiet = true, .isAll = true},
            [](BagController&, const std::shared_ptr<Msg::L2C_SkinInfo>& reply) {
                Game::EventMgr().FireNow(BagWndEvent::L2C_SkinInfoEvent{reply});
            },
        },
    };
};

void BagController::Reset() {
    ControllerBase::Reset();
    BagData.Clear();
    mIsToSettle = mHasFilledAway = false;
}

bool BagController::SettleUnlessLoot() {
    // Takes the notice down at once; it is put back below if there is loot. Without a notice there
    // is nothing to settle.
    if (!std::exchange(mIsToSettle, false)) return true;
    const Slots& pack = SlotsOf(BagTag::Pack);
    const auto isProvision = [](const auto& slot) { return slot->Item && IsProvision(slot->Item->ItemId); };
    // Any slot on the carriage counts as loot, and so does anything in the pack that is no
    // provision. With an empty carriage and a pack of food the flag stays down; one sword among
    // the food raises it again, and the next call repeats the check.
    mIsToSettle = !SlotsOf(BagTag::Gharry).empty() || !std::ranges::all_of(pack, isProvision);
    // An empty pack needs no request: the notice is just forgotten.
    if (mIsToSettle || pack.empty()) return !mIsToSettle;
    // Lives until the function returns and so covers the request sent below.
    const Requests::Unprompted unprompted;
    C2L_BagSettle();
    return true;
}

// ---- How many items the player owns

int64_t BagController::GetArticleNum(int id) const {
    const auto& character = Game::Get<CharacterDataController>();
    // Currencies come first, since they are fields of the character's data and not slots in a bag.
    // MoneyOf gives a pointer to the field, or null for an id that is no currency.
    if (const Money money = MoneyOf(id)) {
        // Both kinds of gold give the same number, the one from Gold(), not the single field.
        if (money == &Msg::GameMoney::GoldVal || money == &Msg::GameMoney::UbGoldVal) return character.Gold();
        return character.GameMoney() ? character.GameMoney()->*money : 0;
    }
    if (id == KnownItem::Stamina) return character.CharacterData() ? character.CharacterData()->VP : 0;
    if (id == KnownItem::KeepsakeTicket) return Game::Get<ItemSysCountController>().ItemSysCount(id);
    // Counts through all held bags, also what is worn or packed: 2 in Box and 3 in Pack give 5,
    // where GetBagArticleNum gives 2.
    int64_t count = 0;
    for (const auto& [tag, bag] : BagData) count += CountItem(bag->Info, id);
    return count;
}

int BagController::GetBagArticleNum(int id) const { return CountItem(SlotsOf(BagTag::Box), id); }

// ---- What lies in the bags

const BagController::Slots& BagController::SlotsOf(BagTag bagTag) const {
    // Static, because the function returns a reference. Do not keep that reference past the next
    // message, which may change or replace the list.
    static const Slots sNone;
    const auto* bag = BagData.Find(bagTag);
    return bag ? (*bag)->Info : sNone;
}

BagController::BagPtr BagController::GetBag(BagTag bagTag) const {
    // Logs a missing bag as an error, so where a bag may well be absent, use SlotsOf or Find.
    if (!BagData.Contains(bagTag)) Logger::LogError("背包没有数据");
    return BagData.Get(bagTag);
}

bool BagController::IsFull(BagTag bagTag) const {
    const auto* bag = BagData.Find(bagTag);
    // Compares slots with cells, so 40 slots in 40 cells are full even if a stack could take more.
    // This holds because Apply removes emptied slots. The comparison is made without turning a
    // negative CurSize into a huge unsigned number.
    return bag && std::cmp_greater_equal((*bag)->Info.size(), (*bag)->CurSize);
}

BagController::SlotPtr BagController::GetBagArticleSlot(int id) const {
    for (const auto& slot : SlotsOf(BagTag::Box))
        if (slot->Item && slot->Item->ItemId == id) return slot;
    return nullptr;
}

BagController::SlotPtr BagController::GetBagItemSlot(BagTag bagTag, int index) const {
    return Records::Find(SlotsOf(bagTag), &Msg::Slot::Index, index);
}

BagController::ItemDataPtr BagController::GetBagItem(BagTag bagTag, int index) const {
    return ItemOf(GetBagItemSlot(bagTag, index));
}

BagController::ItemDataPtr BagController::GetRoleEquipData(int part) const {
    for (const auto& slot : SlotsOf(BagTag::Equipbar)) {
        if (!slot->Item || !slot->Item->EquipData) continue;
        // The slot does not say where a piece is worn; the table's row for its id and quality
        // does. A piece without a row is passed over.
        const auto row = EquipRow::Find(slot->Item->ItemId, slot->Item->EquipData->Quality);
        if (row && row.Part() == part) return ItemOf(slot);
    }
    return nullptr;
}

std::vector<BagController::SlotPtr> BagController::GetItemOfBagtypeAndMainType(BagTag bagTag,
                                                                               ItemMainType mainType) const {
    std::vector<SlotPtr> found;
    for (const auto& slot : SlotsOf(bagTag)) {
        // An item whose id the table does not know has no main type and is left out.
        const ItemBase* row = slot->Item ? ItemBaseManager::instance().Find(slot->Item->ItemId) : nullptr;
        if (row && row->mainType == static_cast<int>(mainType)) found.push_back(slot);
    }
    return found;
}

std::optional<BagTag> BagController::GetItemBagType(const Msg::Slot* slot) const {
    // Compares addresses, because the same Index may occur in several bags. A slot that an update
    // has replaced in the meantime is no longer found.
    for (const auto& [tag, bag] : BagData)
        for (const auto& held : bag->Info)
            if (held.get() == slot) return tag;
    return std::nullopt;
}

// ---- Changes by the server. A bag stays the same record, its slots are replaced.

void BagController::Apply(const Msg::L2C_BagUpdate& update) {
    // An update for a bag that has not come is dropped without any event.
    const auto* bag = BagData.Find(update.BagTag);
    if (!bag) return;
    auto& slots = (*bag)->Info;
    Slots news;
    for (const auto& changed : update.Info) {
        const auto held = Records::Find(slots, &Msg::Slot::Index, changed->Index);
        // Leaves out cells that are the same as before: if an update names three cells and one is
        // unchanged, listeners hear of two.
        if (held && Msg::IsSame(*held, *changed)) continue;
        news.push_back(changed);
        // A cell without an item leaves the list, so that the list's size is the number of used
        // cells. It still goes into news, which tells listeners to clear it.
        if (changed->Item)
            Records::Put(slots, &Msg::Slot::Index, changed);
        else
            Records::Remove(slots, &Msg::Slot::Index, changed->Index);
    }
    // Fired after the loop, so that listeners find the whole update applied.
    Game::EventMgr().Fire(BagWndEvent::BagUpdateData{update.BagTag, std::move(news)});
    Game::EventMgr().FireOnce(OwnedEvent{});
    RedDot::Refresh();
}

// Runs both from ReqBagRead and from the server's reply, so a piece may be marked twice, with the
// same result. Fires no event itself.
void BagController::MarkOld(const std::vector<int>& indices) {
    const auto* box = BagData.Find(BagTag::Box);
    if (!box) return;
    for (const int index : indices) {
        const auto slot = Records::Find((*box)->Info, &Msg::Slot::Index, index);
        if (!slot) continue;
        // Replaces the item within the slot's record: PlaceOf still has to find the piece that the player looks at.
        Records::Replace(slot->Item, [](Msg::Item& item) {
            Records::Replace(item.EquipData, [](auto& equip) { equip.IsOld = true; });
        });
    }
}

// ---- The main bag by tabs

void BagController::RefreshBag() {
    // RefreshDate touches only the cells it is given, so entries of cells that have left the bag
    // would stay without this.
    BagItemSort.Clear();
    RefreshDate(SlotsOf(BagTag::Box));
}

void BagController::RefreshBagItem(const ItemDataPtr& itemData) {
    // Both tabs share one ItemData. An older entry of the cell under a different tab is not
    // removed here; RefreshDate does that before it calls this.
    BagItemSort[TabOf(*itemData)].Set(itemData->Index, itemData);
    BagItemSort[BagItemSortType::all].Set(itemData->Index, itemData);
}

void BagController::RefreshDate(const Slots& slots) {
    auto& all = BagItemSort[BagItemSortType::all];
    for (const auto& slot : slots) {
        const ItemDataPtr item = slot->Item ? std::make_shared<ItemData>() : nullptr;
        if (item) item->Init(slot);
        // The tab for all items tells what the cell showed before.
        if (const ItemDataPtr former = all.Get(slot->Index)) {
            const BagItemSortType tab = TabOf(*former);
            // If cell 7 held a sword and now holds a potion, it leaves the equip tab here and is
            // then set under supply. Within the same tab the new item simply overwrites the old
            // one.
            if (!item || TabOf(*item) != tab) BagItemSort[tab].Remove(slot->Index);
        }
        if (item)
            RefreshBagItem(item);
        else
            all.Remove(slot->Index);
    }
}

}  // namespace VurHotfixRunTime
