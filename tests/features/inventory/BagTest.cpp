#include "features/inventory/BagController.h"

#include "features/Bags.h"
#include "features/equipment/EquipController.h"
#include "features/inventory/BagWndEvent.h"
#include "features/inventory/EmptyPack.h"
#include "features/inventory/PackWnd.h"
#include "features/shops/BuyingTipsController.h"
#include "features/shops/BuyingTipsWnd.h"
#include "protocol/SkinCommands.h"
#include "support/Seen.h"
#include "ui/boxes/MessageBoxWnd.h"
#include "ui/items/ItemData.h"
#include "ui/rewards/RewardItemWnd.h"
#include "ui/shared/Hub.h"

namespace VurHotfixRunTime {

namespace {

using testing::ElementsAre;
using testing::IsEmpty;
using testing::SizeIs;

// Items of the sample tables.
constexpr int kSpear = 201001, kPendant = 220701, kCabbage = 106001, kDish = 106101, kGem = 111021;

class Bags : public BagFixture {
protected:
    void SetUp() override {
        FeatureFixture::SetUp();
        Hear<BagWndEvent::BagData>("bag");
        Hear<BagWndEvent::BagUpdateData>("update");
        Hear<BagWndEvent::BagSell>("sold");
        Hear<BagWndEvent::GemSynthetic>("gem");
        Hear<BagWndEvent::BagDarkGolden>("dark gold");
        Hear<BagWndEvent::ItemLockEvent>("lock");
        Hear<BagWndEvent::L2C_SkinChangeEvent>("skin");
        Hear<BagWndEvent::L2C_BagSettleNotifyEvent>("settle");
    }
    static BagController& Mine() { return Game::Get<BagController>(); }

    // Returns "index:item" for each slot, in the bag's order.
    static std::vector<std::string> Held(BagTag tag = BagTag::Box) {
        std::vector<std::string> held;
        for (const auto& slot : Mine().GetBag(tag)->Info)
            held.push_back(std::to_string(slot->Index) + ":" + std::to_string(slot->Item->ItemId));
        return held;
    }
    static std::vector<int> Tab(BagItemSortType tab) { return Mine().BagItemSort[tab].Keys(); }
};

TEST_F(Bags, ComeInParts) {
    Whole(BagTag::Box, 40, {Slot(3, Piece(kGem))});
    Whole(BagTag::Box, 7, {Slot(1, Piece(kCabbage))}, true);
    EXPECT_THAT(Held(), ElementsAre("3:111021", "1:106001"));
    EXPECT_EQ(Mine().GetBag(BagTag::Box)->CurSize, 40);
    Whole(BagTag::Pack, 20, {Slot(0, Piece(kGem))}, true);
    EXPECT_THAT(Held(BagTag::Pack), ElementsAre("0:111021"));
    Say<C2L_RspBagCommand>([](auto& reply) { reply.RetCode = 1; });
    EXPECT_THAT(Held(), ElementsAre("3:111021", "1:106001"));
    EXPECT_THAT(Heard(), ElementsAre("bag", "bag", "bag"));

    Game::ControllerMgr().Reset();
    EXPECT_FALSE(Mine().GetBag(BagTag::Box));
    EXPECT_THAT(log->lines, ElementsAre("背包没有数据"));
}

TEST_F(Bags, KeepTheirOrderThroughUpdates) {
    Update({Slot(1, Piece(kGem))});
    EXPECT_THAT(Heard(), IsEmpty()) << "a bag that never came has nothing to update";

    Whole(BagTag::Box, 40, {Slot(0, Piece(kSpear)), Slot(1, Piece(kCabbage)), Slot(2, Piece(kGem))});
    const auto bag = Mine().GetBag(BagTag::Box);
    Update({Slot(0), Slot(7, Piece(kGem)), Slot(2, Piece(kCabbage)), Slot(9), Slot(8, Piece(kGem)), Slot(8)});
    EXPECT_THAT(Held(), ElementsAre("1:106001", "2:106001", "7:111021"));
    EXPECT_EQ(bag->Info.size(), 3u) << "who holds the former record reads on in it";
    EXPECT_THAT(Heard(), ElementsAre("bag", "update"));
    const auto gem = Mine().GetBagArticleSlot(kGem);
    Update({Slot(7, Piece(kGem))});
    EXPECT_EQ(Mine().GetBagArticleSlot(kGem), gem) << "told once more: who looks at it can still use it";
    Heard();

    const std::vector<std::pair<int, std::vector<std::string>>> refused{
        {10001, {"背包已满！"}}, {10002, {}}, {10006, {"物品位置有误！"}}};
    for (const auto& [retCode, tips] : refused) {
        Update({Slot(1)}, BagTag::Box, retCode);
        EXPECT_EQ(Tips(), tips) << retCode;
    }
    EXPECT_EQ(Held().size(), 3u);
    EXPECT_THAT(Heard(), IsEmpty());
}

// The town's button has a red dot while the bag is full: it asks for that after each change.
TEST_F(Bags, TellTheTownWhenTheyAreFullOrNoLonger) {
    Hear<RedDot::Changed>("dot");
    Whole(BagTag::Box, 1, {});
    Heard();
    const auto isFull = [this] {
        EXPECT_THAT(Heard(), testing::Contains("dot"));
        return Mine().IsFull(BagTag::Box);
    };
    Update({Slot(0, Piece(kGem))});
    EXPECT_TRUE(isFull());
    Say<L2C_BagSizeUpdate>([](auto& push) { push.CurSize = 2; });
    EXPECT_FALSE(isFull());
    EXPECT_THAT(Tips(), ElementsAre(testing::HasSubstr("背包")));
}

TEST_F(Bags, CountWhatThePlayerOwns) {
    EXPECT_EQ(Mine().GetArticleNum(101001), 0);
    Enter(1, [](auto& data) {
        data.VP = 90;
        data.GameMoney = std::make_shared<Msg::GameMoney>();
        Msg::GameMoney& money = *data.GameMoney;
        money.CopperVal = 1;
        money.GoldVal = 20;
        money.UbGoldVal = 3;
        money.ContributionVal = 4;
        money.PrestigeVal = 5;
        money.HonorPoint = 6;
        money.ArmyTick = 7;
        money.SpeedCoin = 8;
    });
    Say<L2C_RspItemSysCountUpdate>([](auto& push) {
        push.ItemId = 104000;
        push.Count = 9;
    });
    Whole(BagTag::Box, 40, {Slot(0, Piece(kSpear)), Slot(1, Piece(kGem), 5), Slot(2, Piece(kGem), 2)});
    Whole(BagTag::Equipbar, 8, {Slot(0, Piece(kSpear))});
    const std::map<int, int64_t> owned{{100, 23},   {101002, 23}, {101003, 23}, {101001, 1}, {102001, 90},
                                       {103001, 4}, {104000, 9},  {108002, 6},  {110001, 5}, {140001, 7},
                                       {150001, 8}, {kSpear, 2},  {kGem, 7},    {1, 0}};
    for (const auto& [id, count] : owned) EXPECT_EQ(Mine().GetArticleNum(id), count) << id;
    EXPECT_EQ(Mine().GetBagArticleNum(kSpear), 1);
    EXPECT_EQ(Mine().GetBagArticleSlot(kGem)->Index, 1);
    EXPECT_EQ(Mine().GetBagArticleSlot(1), nullptr);
}

TEST_F(Bags, FindSlotsAndWhatIsWorn) {
    Whole(BagTag::Box, 40, {Slot(4, Piece(kGem), 3), Slot(2, Piece(kCabbage)), Slot(6, Piece(kGem))});
    Whole(BagTag::Equipbar, 8,
          {Slot(0, Equipment(1, 1)), Slot(5, Equipment(kPendant, 2)), Slot(1, Equipment(kSpear, 1))});
    EXPECT_EQ(Mine().GetBagItem(BagTag::Box, 4)->Count, 3);
    EXPECT_EQ(Mine().GetBagItem(BagTag::Box, 0), nullptr);
    const auto gems = Mine().GetItemOfBagtypeAndMainType(BagTag::Box, ItemMainType::Gemstone);
    ASSERT_EQ(gems.size(), 2u);
    EXPECT_EQ(Mine().GetItemBagType(gems[1].get()), BagTag::Box);
    EXPECT_EQ(Mine().GetItemBagType(Slot(6, Piece(kGem)).get()), std::nullopt);
    EXPECT_EQ(Mine().GetRoleEquipData(7)->ID(), kPendant);
    EXPECT_EQ(Mine().GetRoleEquipData(1)->ID(), kSpear);
    EXPECT_EQ(Mine().GetRoleEquipData(2), nullptr);
}

TEST_F(Bags, SortTheMainBagIntoTabs) {
    Whole(BagTag::Box, 40, {Slot(5, Piece(kSpear)), Slot(1, Piece(kCabbage)), Slot(2, Piece(kGem)), Slot(3, Piece(1))});
    Mine().RefreshBag();
    EXPECT_THAT(Tab(BagItemSortType::all), ElementsAre(5, 1, 2, 3));
    EXPECT_THAT(Tab(BagItemSortType::equip), ElementsAre(5));
    EXPECT_THAT(Tab(BagItemSortType::food), ElementsAre(1));
    EXPECT_THAT(Tab(BagItemSortType::supply), ElementsAre(2));

    Mine().RefreshDate({Slot(5, Piece(kCabbage)), Slot(2), Slot(3), Slot(9)});
    EXPECT_THAT(Tab(BagItemSortType::all), ElementsAre(5, 1));
    EXPECT_THAT(Tab(BagItemSortType::equip), IsEmpty()) << "something else lies in the spear's slot";
    EXPECT_THAT(Tab(BagItemSortType::food), ElementsAre(1, 5));
    EXPECT_THAT(Tab(BagItemSortType::supply), IsEmpty());
}

TEST_F(Bags, TellTheServerWhichEquipmentWasSeen) {
    Connect();
    Whole(BagTag::Box, 40, {Slot(0, Equipment(kSpear, 1)), Slot(1, Piece(kGem)), Slot(2, Equipment(kSpear, 2))});
    Mine().ReqBagRead(true, 2);
    EXPECT_EQ(Asked<C2L_BagRead>().SrcIdx, 2);
    Mine().ReqBagRead(false, 2);
    EXPECT_EQ(Asked<C2L_BagRead>().SrcIdx, 0);
    Say<L2C_BagRead>([](auto& reply) { reply.SrcIdx = {0, 1, 2}; });
    Mine().ReqBagRead(false);
    Mine().ReqBagTidy(BagTag::Pack);
    EXPECT_EQ(Asked<C2L_ReqBagTidyCommand>().BagTag, BagTag::Pack) << "nothing new, nothing to tell";
}

TEST_F(Bags, NeedRoomToTakeEquipmentOff) {
    Connect();
    Whole(BagTag::Box, 1, {Slot(0, Piece(kGem))});
    Mine().ReqBagTakeOffEquip(3);
    EXPECT_THAT(Tips(), ElementsAre("背包已满，无法卸下装备！"));
    Say<L2C_BagSizeUpdate>([](auto& push) { push.CurSize = 2; });
    Mine().ReqBagTakeOffEquip(4);
    EXPECT_EQ(Asked<C2L_BagTakeOffEquip>().SrcIdx, 4);
    EXPECT_THAT(Heard(), ElementsAre("bag", "bag"));
}

// Requests name cells. While an earlier request may have moved an item, the client sends none about that item's cell.
TEST_F(Bags, NameNothingThatMayHaveMoved) {
    Connect();
    const auto fill = [] {
        Whole(BagTag::Box, 40, {Slot(0, Equipment(kSpear, 1)), Slot(1, Piece(kGem), 5), Slot(2, Piece(kCabbage), 5)});
        Whole(BagTag::Equipbar, 8, {Slot(6, Equipment(kSpear, 2))});
    };
    const auto sell = [](int index) {
        auto sold = std::make_shared<Msg::SellData>();
        sold->SrcIdx = index;
        Mine().ReqBagSell(BagTag::Box, {sold});
    };
    // Returns the requests about cells 0 and 1 and the worn spear that are still sent after this request.
    const auto sentAfter = [&](const std::function<void()>& request) {
        fill();
        request();
        Mine().ReqBagUseItem(BagTag::Box, 0, 1);
        sell(1);
        Mine().ReqItemLock(6, true, BagTag::Equipbar);
        std::vector<int> opcodes;
        const auto sent = Unread();
        for (size_t later = 1; later < sent.size(); ++later) opcodes.push_back(sent[later].first);
        Update({});
        Say<L2C_BagSell>();
        Say<L2C_ItemLock>();
        Update({});
        return opcodes;
    };
    constexpr int kUse = kOpcode<C2L_ReqBagUseItemCommand>, kSale = kOpcode<C2L_BagSell>, kLock = kOpcode<C2L_ItemLock>;
    EXPECT_THAT(sentAfter([] { Mine().ReqBagTakeOnEquip(0, false); }), ElementsAre(kSale));
    EXPECT_THAT(sentAfter([] { Mine().ReqBagTakeOffEquip(6); }), ElementsAre(kUse, kSale));
    EXPECT_THAT(sentAfter([] { Mine().ReqBagClickMove(BagTag::Box, BagTag::Pack, 1, false); }),
                ElementsAre(kUse, kLock));
    EXPECT_THAT(sentAfter([] { Mine().ReqBagTidy(BagTag::Box); }), ElementsAre(kLock));
    EXPECT_THAT(sentAfter([] { Mine().ReqBagTidy(BagTag::Pack); }), ElementsAre(kUse, kSale, kLock));
    const auto feedAnOrnament = [] {
        auto eaten = std::make_shared<Msg::OrnamentCostEquip>();
        eaten->SrcIdx = 0;
        Game::Get<EquipController>().ReqOrnamentIntensify({BagTag::Equipbar, 6}, {eaten}, {});
    };
    EXPECT_THAT(sentAfter(feedAnOrnament), ElementsAre(kSale, kLock));
}

TEST_F(Bags, TakeNoGiftForAnAnswerAboutAnotherCell) {
    Connect();
    Whole(BagTag::Box, 40, {Slot(0, Equipment(kSpear, 1)), Slot(1, Piece(kGem), 5)});
    const auto isSent = [this] {
        Mine().ReqBagTakeOnEquip(0, false);
        return !Unread().empty();
    };
    EXPECT_TRUE(isSent());
    Update({Slot(1, Piece(kGem), 6)});
    EXPECT_FALSE(isSent()) << "the spear may lie in the other hand by now";
    Say<C2L_RspBagUpdateCommand>([](auto& refusal) { refusal.RetCode = 1; });
    EXPECT_TRUE(isSent());
    Update({Slot(0, Equipment(kSpear, 2))});
    EXPECT_TRUE(isSent());
}

TEST_F(Bags, TakeNoGiftForAnAnswerAboutItsOwnStack) {
    Connect();
    Whole(BagTag::Box, 40, {Slot(1, Piece(kGem), 5)});
    const auto isSent = [this] {
        Mine().ReqBagUseItem(BagTag::Box, 1, 1);
        return !Unread().empty();
    };
    EXPECT_TRUE(isSent());
    Update({Slot(1, Piece(kGem), 7)});
    EXPECT_FALSE(isSent());
    Update({Slot(1, Piece(kGem), 6)});
    EXPECT_TRUE(isSent());
}

TEST_F(Bags, GiveWhatAnOfferUsesOnceTheyAreTidy) {
    constexpr int kTea = 102002;
    Connect();
    Whole(BagTag::Box, 40, {Slot(1, Piece(kTea), 1)});
    auto& offer = Game::Get<BuyingTipsController>();
    offer.UseItems(kTea, 1, [] {});
    const auto* window = Game::WindowsMgr().FindWindow<BuyingTipsWnd>();
    ASSERT_TRUE(Until([&] { return window->IsVisible(); }));
    Mine().ReqBagTidy(BagTag::Box);
    Asked<C2L_ReqBagTidyCommand>();
    offer.UseItem();
    Whole(BagTag::Box, 40, {Slot(0, Piece(kTea), 1)});
    offer.UseItem();
    EXPECT_EQ(Asked<C2L_ReqBagUseItemCommand>().Index, 0);
}

// Gives each answer twice: once refused, once granted.
TEST_F(Bags, TellListenersWhatWasGranted) {
    for (const int retCode : {1, 0}) {
        const auto answer = [retCode](auto& reply) { reply.RetCode = retCode; };
        Say<L2C_BagSell>([=](auto& reply) {
            reply.RetCode = retCode;
            reply.Count = 50;
        });
        EXPECT_THAT(Tips(), ElementsAre(retCode ? kFailed : "出售获得：50"));
        Say<L2C_DarkGoldenCompose>([=](auto& reply) {
            reply.RetCode = retCode;
            reply.Oitem = {Reward(kGem)};
        });
        EXPECT_EQ(Shown<RewardItemWnd>(), retCode == 0);
        Tips();
        Say<L2C_SkinChangeCommand>(answer);
        EXPECT_THAT(Tips(), SizeIs(retCode ? 1 : 0));
        Say<L2C_GemSynthetic>(answer);
        Say<L2C_ItemLock>(answer);
        Tips();
        Say<L2C_BagExpand>(answer);
        EXPECT_THAT(Tips(), SizeIs(retCode ? 1 : 0)) << "the larger bag tells it by itself";
        if (retCode) {
            EXPECT_THAT(Heard(), IsEmpty());
        }
    }
    Say<L2C_UseItemObtainItem>([](auto& push) { push.Oitem = {Reward(kGem)}; });
    EXPECT_TRUE(Shown<RewardItemWnd>()) << "what was in a chest";
    Say<L2C_BagSettleNotifyCommand>();
    EXPECT_THAT(Heard(), ElementsAre("sold", "dark gold", "skin", "gem", "lock", "settle"));
}

// Whoever sets out with an empty pack is asked whether to fill it, and reads what stands on each button.
TEST_F(Bags, MayBeFilledBeforeARun) {
    constexpr int kAsk = 736, kGoOn = 31103;  // ids of texts
    int gone = 0;
    Whole(BagTag::Pack, 5, {});
    Whole(BagTag::Box, 40, {Slot(0, Piece(kDish))});
    EXPECT_TRUE(IsPackEmpty());
    AskToPack(kAsk, kGoOn, [&gone] { ++gone; });
    auto* question = Game::WindowsMgr().FindWindow<MessageBoxWnd>();
    EXPECT_EQ(Reads(question->gameObject()), "提示 行囊里没有食物，是否先去准备？ 补给并出发 整理行囊");
    question->OnCancel();
    EXPECT_EQ(gone, 1);
    Whole(BagTag::Box, 40, {Slot(0, Piece(kCabbage))});
    AskToPack(kAsk, kGoOn, [&gone] { ++gone; });
    EXPECT_THAT(Reads(question->gameObject()), testing::HasSubstr("背包里也没有做好的菜可带。"));
    question->OnConfirm();
    EXPECT_TRUE(Shown<PackWnd>());
    EXPECT_EQ(gone, 1);
    Whole(BagTag::Pack, 5, {Slot(0, Piece(kDish))});
    EXPECT_FALSE(IsPackEmpty());
}

// Once the loot has left the pack, the server's notice of it no longer counts, even if the pack is filled again.
TEST_F(Bags, ForgetTheLootThatIsGoneWhenThePlayerIsHome) {
    Whole(BagTag::Pack, 5, {Slot(0, Piece(kGem))});
    Say<L2C_BagSettleNotifyCommand>();
    EXPECT_FALSE(Mine().SettleUnlessLoot());
    Whole(BagTag::Pack, 5, {});
    EXPECT_TRUE(Mine().SettleUnlessLoot());
    Whole(BagTag::Pack, 5, {Slot(0, Piece(kGem))});
    EXPECT_TRUE(Mine().SettleUnlessLoot()) << "he packs for the next run";
}

TEST_F(Bags, AreSortedByThemselvesWhereOnlyProvisionsAre) {
    constexpr int kTorch = 107001;
    Connect();
    struct Case {
        std::vector<int> pack, carriage;
        bool isLoot;
    };
    for (const auto& [pack, carriage, isLoot] :
         {Case{{kDish, kTorch}, {}, false}, {{kDish, kCabbage}, {}, true}, {{kDish}, {kDish}, true}}) {
        const auto slots = [](const std::vector<int>& items) {
            BagController::Slots held;
            for (const int item : items) held.push_back(Slot(static_cast<int>(held.size()), Piece(item)));
            return held;
        };
        Whole(BagTag::Pack, 5, slots(pack));
        Whole(BagTag::Gharry, 5, slots(carriage));
        Say<L2C_BagSettleNotifyCommand>();
        EXPECT_EQ(Mine().SettleUnlessLoot(), !isLoot);
        if (!isLoot) Asked<C2L_BagSettleCommand>();
    }
}

}  // namespace

}  // namespace VurHotfixRunTime
