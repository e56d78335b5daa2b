/*
 * Plays server messages to the controller of system items, then checks the counts, pack slots and
 * run rewards it reports and the requests it sends or holds back. The fixture's helpers build the
 * messages from short lists, and the events they raise are noted under short labels, so a test can
 * compare both the state and the order of events. The controllers come from Game and affect one
 * another: a request to mix gems made through one makes the others refuse to sell or set them
 * until the reply.
 */
#include "features/FeatureFixture.h"
#include "features/Items.h"
#include "features/equipment/EquipController.h"
#include "features/inventory/BagController.h"
#include "features/inventory/BagWndEvent.h"
#include "features/inventory/ItemSysCountController.h"
#include "features/inventory/ItemSysEvents.h"
#include "framework/commands/Requests.h"
#include "protocol/BagCommands.h"
#include "protocol/ItemSysCountCommands.h"
#include "tables/catalogue/Items.h"
#include "ui/items/ItemData.h"
#include "ui/rewards/RewardItemWnd.h"

namespace VurHotfixRunTime {

namespace {

using Msg::SysItemBagTag;
using testing::ElementsAre;
using testing::IsEmpty;
using Slots = std::vector<std::shared_ptr<Msg::SysItemSlot>>;

constexpr int kGem = 111021, kOtherGem = 111022, kToken = 132001;  // the token's subType is 3

class SystemItems : public FeatureFixture {
protected:
    void SetUp() override {
        FeatureFixture::SetUp();
        Hear<ItemSysCountEvent>("counts");
        Hear<ItemSysCountUpdateEvent>("count");
        Hear<ItemSysPackUpdateEvent>("pack");
        Hear<ItemSysPackSellEvent>("rewards");
        Hear<BagWndEvent::BagSell>("sold");
    }
    static ItemSysCountController& Mine() { return Game::Get<ItemSysCountController>(); }

    static void Counts(const std::vector<std::pair<int, int>>& counts) {
        Say<L2C_RspItemSysCount>([&](auto& reply) {
            for (const auto& [id, count] : counts) {
                reply.ItemCount.push_back(std::make_shared<Msg::ItemSysCount>());
                reply.ItemCount.back()->ItemId = id;
                reply.ItemCount.back()->Count = count;
            }
        });
    }
    static void Count(int id, int count) {
        Say<L2C_RspItemSysCountUpdate>([=](auto& push) {
            push.ItemId = id;
            push.Count = count;
        });
    }
    template <class Command>
    static void Gems(const Slots& slots) {
        Say<Command>([&](auto& message) { message.Slot = slots; });
    }
    static std::vector<std::string> Held() {
        std::vector<std::string> held;
        for (const auto& slot : Mine().GetItemOfBagtype(SysItemBagTag::Gem))
            held.push_back(std::to_string(slot->Idx) + ":" + std::to_string(slot->Count));
        return held;
    }
};

TEST_F(SystemItems, AreCounted) {
    // The later entry for the same id wins, so the token has 5. A count of -1 reads back as 0
    // after this full reply, but as -1 after the single push for item 9.
    Counts({{kToken, 2}, {7, 0}, {8, -1}, {kToken, 5}});
    Count(9, -1);
    EXPECT_EQ(Mine().ItemSysCount(kToken), 5);
    EXPECT_EQ(Mine().ItemSysCount(8), 0);
    EXPECT_EQ(Mine().ItemSysCount(9), -1);
    EXPECT_THAT(Heard(), ElementsAre("counts", "count"));

    // The first argument is a set of bits: 1 << 3 finds the token by its subType 3. The second
    // search finds nothing and also empties the dictionary filled by the first.
    Dictionary<const ItemBase*, int> found;
    Mine().TryGetSlotByType(1 << 3, found);
    ASSERT_EQ(found.Count(), 1u);
    EXPECT_EQ(found.EntryAt(0).first->itemId, kToken);
    EXPECT_EQ(found.EntryAt(0).second, 5);
    Mine().TryGetSlotByType(1 << 4, found);
    EXPECT_TRUE(found.Empty());

    Count(kToken, 0);
    EXPECT_EQ(Mine().ItemSysCount(kToken), 0);
}

TEST_F(SystemItems, LieInPacks) {
    Gems<L2C_RspItemSysPackUpdate>({SysSlot(7, Piece(kGem), 4), SysSlot(8)});
    // The full list comes after an update: slot 7 keeps the update's 4 against the list's 1, and
    // the slot not known so far is added. Its index doesn't fit in 32 bits.
    Gems<L2C_RspSysItemPack>({SysSlot(5'000'000'000, Piece(kGem), 2), SysSlot(7, Piece(kGem), 1)});
    EXPECT_THAT(Held(), ElementsAre("7:4", "5000000000:2")) << "the update was newer than the list";
    Gems<L2C_RspItemSysPackUpdate>(
        {SysSlot(7, Piece(kOtherGem), 1), SysSlot(9, Piece(kGem), 3), SysSlot(5'000'000'000)});
    EXPECT_THAT(Held(), ElementsAre("7:1", "9:3"));
    // A slot with a count but no item changes the number alone: slot 9 still holds kGem, now 2.
    const auto less = SysSlot(9);
    less->Count = 2;
    Gems<L2C_RspItemSysPackUpdate>({less});
    EXPECT_EQ(Mine().GetArticleNum(SysItemBagTag::Gem, kGem), 2) << "without saying again what lies there";
    Gems<L2C_RspItemSysPackUpdate>({SysSlot(9, Piece(kGem), 3)});
    EXPECT_EQ(Mine().GetArticleNum(SysItemBagTag::Gem, kGem), 3);
    // An int is a position in the pack, an int64_t is a slot's Idx. Position 1 is the second slot,
    // with Idx 9; positions outside the pack give null.
    EXPECT_EQ(Mine().GetSysItem(SysItemBagTag::Gem, 1)->Idx, 9);
    EXPECT_EQ(Mine().GetSysItem(SysItemBagTag::Gem, int64_t{9})->Count, 3);
    EXPECT_EQ(Mine().GetSysItem(SysItemBagTag::Gem, 2), nullptr);
    EXPECT_EQ(Mine().GetSysItem(SysItemBagTag::Gem, -1), nullptr);
    EXPECT_EQ(Mine().GetBagCount(SysItemBagTag::Treasure), 0);
    EXPECT_THAT(Heard(), ElementsAre("pack", "pack", "pack", "pack", "pack"));
}

TEST_F(SystemItems, KeepARunsRewardsFiveSecondsAfterTheyWereTaken) {
    ItemSysCountController::Items items;
    // Appends to items: nothing on this first call, then two rewards on each of the later two, 4
    // in all.
    Mine().GetCopyInfoItems(items);
    Say<L2C_RspItemSysPackCopyInfo>([](auto& push) { push.Items = {Reward(kGem), Reward(kToken)}; });
    EXPECT_THAT(Heard(), ElementsAre("rewards"));
    // The five seconds start when rewards are taken, so a minute before that loses nothing.
    Mine().Update(60);
    Mine().GetCopyInfoItems(items);
    Mine().Update(4.9f);
    // Taking them again starts the time anew: 4.9 + 4.9 = 9.8 seconds after the first take they
    // are still there, and 4.9 + 0.2 = 5.1 after the second they are gone.
    Mine().GetCopyInfoItems(items);
    Mine().Update(4.9f);
    EXPECT_EQ(items.size(), 4u);
    EXPECT_TRUE(Mine().CopyInfoItems());
    Mine().Update(0.2f);
    EXPECT_FALSE(Mine().CopyInfoItems());
}

// Until the server has answered a request to mix gems, these gems can't be sold or set: other gems may already lie in
// their place.
TEST_F(SystemItems, StayWhereTheyAreWhileGemsAreMixed) {
    Connect();
    Gems<L2C_RspSysItemPack>({SysSlot(1, Piece(kGem), 3)});
    ItemData gem;
    gem.Init(Mine().GetSysItem(SysItemBagTag::Gem, int64_t{1}));
    const auto sell = [] {
        auto sold = std::make_shared<Msg::SysPackSellData>();
        sold->Idx = 1;
        return Mine().ReqItemSysPackSell(SysItemBagTag::Gem, {sold});
    };
    const auto set = [] {
        auto inlay = std::make_shared<Msg::InlayData>();
        inlay->GemIdx = 1;
        // Tells a sent request from a refused one by whether the count changes.
        const int before = Requests::Count();
        Game::Get<EquipController>().ReqEquipInlay({Msg::BagTag::Equipbar, 2}, {inlay});
        return Requests::Count() != before;
    };
    EXPECT_TRUE(Game::Get<BagController>().ReqGemSynthetic(kGem, 1));
    EXPECT_FALSE(Game::Get<BagController>().ReqGemSynthetic(kGem, 1));
    EXPECT_FALSE(sell());
    EXPECT_FALSE(set());
    EXPECT_TRUE(Mine().StackOf(gem));
    Gems<L2C_RspItemSysPackUpdate>({SysSlot(1, Piece(kOtherGem), 1)});
    EXPECT_FALSE(Mine().StackOf(gem));
    Say<L2C_GemSynthetic>();
    // Setting is tried before selling: a pending sale blocks setting, while the inlay request just
    // sent doesn't block the sale.
    EXPECT_TRUE(set());
    EXPECT_TRUE(sell());
    EXPECT_FALSE(set()) << "it may be sold";
}

TEST_F(SystemItems, AreSoldAndExchangedOnlyWhenGranted) {
    Connect();
    Mine().ReqItemSysExchangeSell({});
    EXPECT_THAT(Tips(), ElementsAre("请先选择物品！"));
    for (int touch = 0; touch < 2; ++touch) Mine().ReqItemSysCountSell(kToken, 2);
    EXPECT_EQ(Asked<C2L_ReqItemSysCountSell>().Count, 2);
    Say<L2C_RspItemSysCountSell>([](auto& reply) { reply.Count = 200; });
    EXPECT_THAT(Tips(), ElementsAre("出售获得：200"));
    Mine().ReqItemSysPackSell(Msg::SysItemBagTag::Gem, {});
    Asked<C2L_ReqItemSysPackSell>();  // the second ReqItemSysCountSell sent no request

    // The refused round comes first: a window left open by the granted round could hide that a
    // refusal had opened one.
    for (const int retCode : {1, 0}) {
        Say<L2C_ItemSysExchangeSell>([=](auto& reply) {
            reply.RetCode = retCode;
            reply.Items = {Reward(kGem)};
        });
        EXPECT_EQ(Shown<RewardItemWnd>(), retCode == 0);
        Say<L2C_RspSysDarkGoldenCompose>([=](auto& reply) {
            reply.RetCode = retCode;
            reply.Oitem = {Reward(kGem)};
        });
        EXPECT_EQ(Shown<RewardItemWnd>(), retCode == 0);
        Say<L2C_RspItemSysPackSell>([=](auto& reply) { reply.RetCode = retCode; });
        EXPECT_EQ(Tips().front() == kFailed, retCode != 0);
        // A refused sale raises no event, so the single "sold" at the end belongs to the granted
        // round.
        if (retCode) {
            EXPECT_THAT(Heard(), IsEmpty());
        }
    }
    EXPECT_THAT(Heard(), ElementsAre("sold"));
}

}  // namespace

}  // namespace VurHotfixRunTime
