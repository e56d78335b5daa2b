#include "features/shops/StoreController.h"

#include "engine/ui/Controls.h"
#include "features/character/CharacterDataController.h"
#include "features/inventory/BagController.h"
#include "features/settings/SettingController.h"
#include "features/shops/Buying.h"
#include "features/shops/BuyingTipsController.h"
#include "features/shops/BuyingTipsWnd.h"
#include "features/shops/QuickBuyWnd.h"
#include "features/shops/ShopWnd.h"
#include "features/shops/StoreFixture.h"
#include "features/shops/StoreWndEvent.h"
#include "protocol/SettingCommands.h"
#include "support/Seen.h"
#include "tables/catalogue/Stores.h"
#include "ui/boxes/ConfirmBoxWnd.h"
#include "ui/boxes/MessageBoxWnd.h"
#include "ui/rewards/RewardItemWnd.h"
#include "ui/shared/Checks.h"

namespace VurHotfixRunTime {

namespace {

using engine::Node;
using testing::ElementsAre;
using testing::IsEmpty;

constexpr int kCopper = 101001, kIron = 109001, kTea = 102002;

class Stores : public StoreFixture {
protected:
    // Returns the texts of the window that offers what is missing.
    static std::string Offer() { return Reads(Game::WindowsMgr().FindWindow<BuyingTipsWnd>()->gameObject()); }
    static void Buy(const char* button) {
        auto* window = Game::WindowsMgr().FindWindow<BuyingTipsWnd>();
        ASSERT_TRUE(window && window->IsVisible());
        for (int frame = 0; frame < 5; ++frame) Frame(0.1f);
        Click(window->gameObject()->Find(button));
    }
};

TEST_F(Stores, KeepWhatTheServerSays) {
    const auto& row = RandomStoreBaseManager::instance().Rows().front();
    const auto& prices = row.refreshCosts.Num;
    Say<L2C_RandomStoreInfoCommand>([&](auto& reply) {
        reply.Id = row.id;
        reply.Grid = {Grid(3), Grid(1)};
        reply.RefreshNum = 99;
    });
    const auto& store = Mine().RandomStore();
    EXPECT_EQ(store.refreshNum, static_cast<int>(prices.size()) - 1);
    EXPECT_EQ(store.cost, prices.back().cost);
    EXPECT_EQ(store.goods->goods.size(), row.Goods1010.Shop.size());  // the goods for a soldier
    Say<L2C_RandomStoreBuyCommand>([](auto& reply) {
        reply.Grid = Grid(3, false);
        reply.Oitem = {Reward(kIron)};
    });
    EXPECT_THAT(Tips(), ElementsAre("购买成功！")) << "though no store is open by now";
    EXPECT_TRUE(Shown<RewardItemWnd>());
    EXPECT_FALSE(store.grids[0]->CanBuy);
    EXPECT_TRUE(store.grids[1]->CanBuy);
    Say<L2C_RandomStoreRefreshCommand>([](auto& reply) { reply.RetCode = 10002; });
    EXPECT_EQ(store.grids.size(), 2u);
    EXPECT_THAT(Tips(), ElementsAre("货币不足，无法刷新！"));

    Say<L2C_FarmStoreInfoCommand>([](auto& reply) { reply.Grid = {Grid(3), Grid(1), Grid(2)}; });
    Say<L2C_FarmStoreBuyCommand>([](auto& reply) { reply.Index = 2; });
    EXPECT_THAT(Tips(), ElementsAre("购买成功！"));
    std::vector<std::pair<int, bool>> farm;
    for (const auto& grid : Mine().FarmStore().grids) farm.emplace_back(grid->Index, grid->CanBuy);
    EXPECT_THAT(farm, ElementsAre(std::pair(1, true), std::pair(2, false), std::pair(3, true)));
}

TEST_F(Stores, OfferTheNextLifeWhatItsClassNeeds) {
    constexpr size_t kWeapon = 10;  // the weapon's place in the lists
    const auto& row = RandomStoreBaseManager::instance().Rows().front();
    const int former = row.Goods1010.Shop.at(kWeapon).goodsId, next = row.Goods1020.Shop.at(kWeapon).goodsId;
    const auto tell = [&row] { Say<L2C_RandomStoreInfoCommand>([&](auto& reply) { reply.Id = row.id; }); };
    const auto weapon = [] { return Mine().RandomStore().goods->goods.at(kWeapon).goodsId; };
    ASSERT_NE(former, next);
    tell();
    EXPECT_EQ(weapon(), former);
    ChangeCharacter(Msg::EMdfCharDataFlag::Transfer, [](auto& character) { character.UnitId = 1020; });
    Asked<C2L_RandomStoreInfoCommand>();
    tell();
    EXPECT_EQ(weapon(), next);
}

TEST_F(Stores, SayWhyTheySellNothing) {
    ShopData goods;
    goods.Init(Shop{{{kIron, 1, kCopper, 600, 8}, {kIron, 1, kCopper, 600}}}, 0);
    EXPECT_TRUE(CheckBuy(goods)) << "480 of 500";
    EXPECT_THAT(Tips(), IsEmpty());
    Whole(BagTag::Box, 1, {Slot(0, Piece(kIron), 1)});
    EXPECT_FALSE(CheckBuy(goods));
    EXPECT_THAT(Tips(), ElementsAre("背包已满，请先整理背包！"));
    goods.Init(Shop{{{kCopper, 1, kCopper, 480}}}, 0);
    EXPECT_TRUE(CheckBuy(goods)) << "that lies in no bag";
    goods.Init(Shop{{{kIron, 1, kCopper, 600}}}, 0);
    EXPECT_FALSE(CheckBuy(goods));
    EXPECT_THAT(Tips(), ElementsAre("货币不足！"));
    const auto* tea = Mine().GetStorBase(StoreController::Mall, kTea);
    goods.Init(*tea, tea->LimitNum);
    EXPECT_FALSE(CheckBuy(goods));
    EXPECT_THAT(Tips(), ElementsAre("已达到购买上限！"));
}

TEST_F(Stores, SellWhatIsMissingAndGoOn) {
    int gone = 0;
    const auto goOn = [&gone] { ++gone; };
    const auto* iron = Mine().GetStorBase(StoreController::Mall, kIron);
    Update({Slot(0, Piece(kIron), 1)});
    WithEnough(kIron, 1, goOn);
    EXPECT_EQ(gone, 1);
    WithEnough(kIron, 3, goOn);
    Update({Slot(5, Piece(kTea), 1)});
    Update({Slot(5)});
    EXPECT_EQ(gone, 1) << "something else came";
    const WindowBase* offer = Game::WindowsMgr().FindWindow<BuyingTipsWnd>();
    EXPECT_EQ(TextOf(offer, "Text_Num"), "1/3");
    EXPECT_EQ(TextOf(offer, "Text_Cost"), "10") << "the price of both missing pieces";
    Buy("Button_Buy");
    Buy("Button_Buy");  // not sent before the answer
    const auto purchase = Asked<C2L_StoreBuyWithNumCommand>();
    EXPECT_EQ(std::pair(purchase.Index, purchase.GoodNum), std::pair(iron->id, 2));
    Bought(iron->id);
    Update({Slot(0, Piece(kIron), 3)});
    EXPECT_EQ(gone, 2);
    EXPECT_FALSE(Game::WindowsMgr().FindWindow<BuyingTipsWnd>()->IsVisible());

    // When the player holds none, a bought item is used at once; a refused purchase may be tried again.
    const auto* tea = Mine().GetStorBase(StoreController::Mall, kTea);
    Game::Get<BuyingTipsController>().UseItems(kTea, 1, goOn);
    Buy("Button_Buy");
    EXPECT_EQ(Asked<C2L_StoreBuyCommand>().Index, tea->id);
    Bought(tea->id, 10002);
    Tips();
    Buy("Button_Buy");
    Asked<C2L_StoreBuyCommand>();
    Update({Slot(1, Piece(kTea), 1)});
    Bought(tea->id);
    EXPECT_EQ(Asked<C2L_ReqBagUseItemCommand>().Index, 1);
    EXPECT_EQ(gone, 2);
    Update({Slot(1)});
    EXPECT_EQ(gone, 3);

    // The player holds 500 copper.
    WithEnough(kCopper, 2000, goOn);
    EXPECT_EQ(TextOf(offer, "Text_Cost"), "2");
    Buy("Button_Buy");
    EXPECT_EQ(Asked<C2L_ExchangeCopper>().Count, 2);
    Say<L2C_ExchangeCopper>();  // the money comes later: until then nothing is bought again
    for (int second = 0; second < 5; ++second) Frame(1);
    Buy("Button_Buy");
    EXPECT_EQ(gone, 3);
    OwnMoney(2500, 99'998);
    EXPECT_EQ(gone, 4);
    WithEnough(kIron, 5, goOn);
    Buy("Button_Buy");
    EXPECT_EQ(Asked<C2L_StoreBuyWithNumCommand>().GoodNum, 2);
}

TEST_F(Stores, SayWhatTheyOfferAndWhatItCosts) {
    Update({Slot(0, Piece(kIron), 1), Slot(1, Piece(kTea), 3)});
    WithEnough(kIron, 3, [] {});
    EXPECT_EQ(Offer(), "补充 1/3 是否购买2个精铁？ 花费 10 购买");
    OwnMoney(500, 10);
    Whole(BagTag::Box, 1, {Slot(0, Piece(kIron), 1)});
    Buy("Button_Buy");
    EXPECT_THAT(Tips(), ElementsAre("背包已满，请先整理背包！"));
    Whole(BagTag::Box, 60, {Slot(0, Piece(kIron), 1), Slot(1, Piece(kTea), 3)});
    Buy("Button_Buy");
    EXPECT_EQ(Asked<C2L_StoreBuyWithNumCommand>().GoodNum, 2) << "for all of his gold";
    Bought(Mine().GetStorBase(StoreController::Mall, kIron)->id);
    Tips();
    OwnMoney(500, 100'000);
    WithEnough(kCopper, 1700, [] {});
    EXPECT_EQ(Offer(), "补充 2000 可兑换2000铜币 花费 2 购买");
    Game::Get<BuyingTipsController>().UseItems(kTea, 3, [] {});
    EXPECT_EQ(Offer(), "补充 3/3 是否使用3个体力茶？ 使用");
    Buy("Button_Use");
    EXPECT_EQ(Asked<C2L_ReqBagUseItemCommand>().Num, 3);
}

// The price of tea grows with each piece, and the mall sells only ten a day.
TEST_F(Stores, SellTeaPieceByPiece) {
    const int tea = Mine().GetStorBase(StoreController::Mall, kTea)->id;
    Update({Slot(1, Piece(kTea), 3)});
    Bought(tea, 0, 8);
    Game::Get<BuyingTipsController>().UseItems(kTea, 5, [] {});
    EXPECT_EQ(Offer(), "补充 3/5 是否购买1个体力茶？ 花费 60 购买");
    Buy("Button_Buy");
    Asked<C2L_StoreBuyCommand>();
    Update({Slot(1, Piece(kTea), 4)});
    Bought(tea, 0, 9);
    EXPECT_EQ(Offer(), "补充 4/5 是否购买1个体力茶？ 花费 60 购买");
    Buy("Button_Buy");
    Asked<C2L_StoreBuyCommand>();
}

TEST_F(Stores, OfferNoMoreThanIsStillMissing) {
    int gone = 0;
    const auto goOn = [&gone] { ++gone; };
    WithEnough(kCopper, 4000, goOn);
    OwnMoney(2500, 100'000);
    Buy("Button_Buy");
    EXPECT_EQ(Asked<C2L_ExchangeCopper>().Count, 2);
    Say<L2C_ExchangeCopper>([](auto& reply) { reply.RetCode = 10002; });
    OwnMoney(4000, 100'000);
    EXPECT_EQ(gone, 1) << "nothing is missing any more";

    const int iron = Mine().GetStorBase(StoreController::Mall, kIron)->id;
    WithEnough(kIron, 5, goOn);
    Update({Slot(0, Piece(kIron), 2)});
    Buy("Button_Buy");
    EXPECT_EQ(Asked<C2L_StoreBuyWithNumCommand>().GoodNum, 3);
    OwnMoney(4000, 99'985);
    Update({Slot(0, Piece(kIron), 5)});
    EXPECT_EQ(gone, 1) << "not before the answer";
    Bought(iron);
    EXPECT_EQ(gone, 2);
}

// Items that the player did not buy here are used only after a press.
TEST_F(Stores, OfferToUseWhatHasCome) {
    int gone = 0;
    const auto goOn = [&gone] { ++gone; };
    auto& offers = Game::Get<BuyingTipsController>();
    offers.UseItems(kIron, 2, goOn);  // offers to use two pieces of iron, in place of a follower's books
    Update({Slot(0, Piece(kIron), 2)});
    Update({Slot(5, Piece(kIron), 1)});
    EXPECT_EQ(gone, 0);
    Buy("Button_Use");
    EXPECT_EQ(gone, 1);

    Update({Slot(1, Piece(kTea), 1)});
    offers.UseItems(kTea, 1, goOn, Msg::EMdfCharDataFlag::Vp);
    Buy("Button_Use");
    Asked<C2L_ReqBagUseItemCommand>();
    Update({}, BagTag::Box, 10003);
    Buy("Button_Use");
    Asked<C2L_ReqBagUseItemCommand>();
    Update({Slot(1)});
    EXPECT_EQ(gone, 1) << "it has no effect yet";
    ChangeCharacter(Msg::EMdfCharDataFlag::Vp);
    EXPECT_EQ(gone, 2);
}

// The purchase goes on even if its goods and its answer come in the same frame, as they mostly do.
TEST_F(Stores, GoOnWhenTheGoodsAndTheAnswerComeInOneFrame) {
    const auto bring = [](int count) {
        Deliver<C2L_RspBagUpdateCommand>([=](auto& update) {
            update.BagTag = BagTag::Box;
            update.Info = {Slot(1, Piece(kTea), count)};
        });
        Bought(Mine().GetStorBase(StoreController::Mall, kTea)->id);
    };
    Game::Get<BuyingTipsController>().UseItems(
        kTea, 1, [] {}, Msg::EMdfCharDataFlag::Vp);
    Buy("Button_Buy");
    Asked<C2L_StoreBuyCommand>();
    bring(1);
    EXPECT_EQ(Asked<C2L_ReqBagUseItemCommand>().Index, 1);

    WithEnough(kTea, 3, [] {});  // its price grows, so it is bought one by one
    for (const int count : {2, 3}) {
        Buy("Button_Buy");
        Asked<C2L_StoreBuyCommand>();
        bring(count);
    }
    EXPECT_FALSE(Game::WindowsMgr().FindWindow<BuyingTipsWnd>()->IsVisible());
}

// While the bag is tidied, the bought item can't be used yet. The window must not offer to buy it again.
TEST_F(Stores, SellNothingTwiceWhileTheBagIsTidied) {
    Game::Get<BuyingTipsController>().UseItems(kTea, 1, [] {});
    Game::Get<BagController>().ReqBagTidy(BagTag::Box);
    Asked<C2L_ReqBagTidyCommand>();
    Buy("Button_Buy");
    Asked<C2L_StoreBuyCommand>();
    Update({Slot(1, Piece(kTea), 1)});
    Bought(Mine().GetStorBase(StoreController::Mall, kTea)->id);
    Node* window = Game::WindowsMgr().FindWindow<BuyingTipsWnd>()->gameObject();
    EXPECT_FALSE(window->Find("Button_Buy")->ActiveSelf());
    EXPECT_TRUE(window->Find("Button_Use")->ActiveSelf());
}

// Bought tea is drunk at once, and no second one is sold meanwhile. If the answer is lost, the player may drink it
// again.
TEST_F(Stores, SellNoSecondTeaWhileOneIsDrunk) {
    int gone = 0;
    Game::Get<BuyingTipsController>().UseItems(
        kTea, 1, [&gone] { ++gone; }, Msg::EMdfCharDataFlag::Vp);
    Buy("Button_Buy");
    Asked<C2L_StoreBuyCommand>();
    Frame(1);
    Update({Slot(1, Piece(kTea), 1)});
    Bought(Mine().GetStorBase(StoreController::Mall, kTea)->id);
    Asked<C2L_ReqBagUseItemCommand>();
    Click(Game::WindowsMgr().FindWindow<BuyingTipsWnd>()->gameObject()->Find("Button_Use"));
    EXPECT_THAT(Tips(), IsEmpty()) << "the request has only just gone out";
    Buy("Button_Use");
    EXPECT_THAT(Tips(), testing::SizeIs(1)) << "the answer is late";
    EXPECT_THAT(Unread(), IsEmpty());
    Frame(4);
    Say<L2C_RspGameServerTimeClock>();
    Buy("Button_Buy");
    Buy("Button_Use");
    Asked<C2L_ReqBagUseItemCommand>();
    ChangeCharacter(Msg::EMdfCharDataFlag::Vp);
    EXPECT_EQ(gone, 1);
}

// The player closes each window before its purchase is answered: the late answer must not end another offer.
TEST_F(Stores, TakeALateAnswerForNoOtherOffer) {
    const auto drop = [] { Game::WindowsMgr().CloseWindow<BuyingTipsWnd>(); };
    const int iron = Mine().GetStorBase(StoreController::Mall, kIron)->id;
    int gone = 0;
    WithEnough(kIron, 1, [] {});
    Buy("Button_Buy");
    Asked<C2L_StoreBuyWithNumCommand>();
    drop();
    WithEnough(kCopper, 1000, [] {});
    drop();
    WithEnough(kTea, 1, [&gone] { ++gone; });
    Update({Slot(0, Piece(kIron), 1)});
    Bought(iron);
    EXPECT_THAT(Tips(), ElementsAre("购买成功！")) << "nothing else goes on there";
    Say<L2C_ExchangeCopper>();
    Buy("Button_Buy");
    Asked<C2L_StoreBuyCommand>();
    drop();
    Update({Slot(1, Piece(kTea), 1)});

    // A late answer brings the same goods, but fewer than are wanted now: the rest is offered.
    WithEnough(kCopper, 1000, [] {});
    Buy("Button_Buy");
    EXPECT_EQ(Asked<C2L_ExchangeCopper>().Count, 1);
    drop();
    WithEnough(kCopper, 4000, [&gone] { ++gone; });
    OwnMoney(1500, 99'000);
    Say<L2C_ExchangeCopper>();
    Buy("Button_Buy");
    EXPECT_EQ(Asked<C2L_ExchangeCopper>().Count, 3);
    EXPECT_EQ(gone, 0);
    OwnMoney(4500, 99'000);
    Say<L2C_ExchangeCopper>();
    EXPECT_EQ(gone, 1);
}

TEST_F(Stores, SellAsManyAsStandInTheField) {
    const auto goods = std::make_shared<ShopData>();
    goods->Init(*Mine().GetStorBase(StoreController::Mall, kIron), 0);
    Node* window = Open<QuickBuyWnd>(goods)->gameObject();
    for (const char* count : {"0", "", "3"}) {
        Frame(1);
        window->Find<engine::InputField>("InputField")->SetText(count);
        Click(window->Find("Button_Mid"));
    }
    EXPECT_EQ(Asked<C2L_StoreBuyWithNumCommand>().GoodNum, 3);
}

// If the player opens the window again before his purchase is answered, its button sends no second purchase.
TEST_F(Stores, SellOnceWhoeverComesAgainBeforeTheAnswer) {
    const auto* iron = Mine().GetStorBase(StoreController::Mall, kIron);
    const auto goods = std::make_shared<ShopData>();
    goods->Init(*iron, 0);
    const auto buy = [&] {
        auto* window = Open<QuickBuyWnd>(goods);
        Frame(1);
        Click(window->gameObject()->Find("Button_Mid"));
        return !window->IsVisible();
    };
    EXPECT_TRUE(buy());
    Asked<C2L_StoreBuyWithNumCommand>();
    Tips();
    EXPECT_FALSE(buy());
    EXPECT_THAT(Unread(), IsEmpty());
    EXPECT_EQ(Tips().size(), 1u) << "that the answer is on its way";
    int gone = 0;
    WithEnough(kIron, 3, [&gone] { ++gone; });
    Buy("Button_Buy");
    EXPECT_THAT(Unread(), IsEmpty()) << "from another window";
    Update({Slot(0, Piece(kIron), 1)});
    Bought(iron->id);
    EXPECT_EQ(gone, 0) << "one of three";
    Buy("Button_Buy");
    EXPECT_EQ(Asked<C2L_StoreBuyWithNumCommand>().GoodNum, 2) << "the rest is offered";
    Bought(iron->id);
    EXPECT_TRUE(buy());
}

// The next shelf can be unlocked even if the server lists only the unlocked shelves.
TEST_F(Stores, OpenAFurtherShelf) {
    const auto tell = [](int shelves) {
        Say<L2C_RandomStoreInfoCommand>([=](auto& reply) {
            reply.Id = RandomStoreBaseManager::instance().Rows().front().id;
            for (int index = 0; index < shelves; ++index) reply.Grid.push_back(Grid(index));
            reply.GridNum = shelves;
        });
    };
    const auto isAsked = [] {
        const auto* box = Game::WindowsMgr().FindWindow<MessageBoxWnd>();
        return box && box->IsVisible();
    };
    Game::Get<CharacterDataController>().SetGuideFlag(-1);  // no guide covers the shop
    tell(6);
    Node* cards = Open<ShopWnd>()->gameObject()->Find("Content");
    ASSERT_EQ(cards->ChildCount(), 12u);
    EXPECT_EQ(Reads(cards->Child(6)) + " " + Reads(cards->Child(7)), "50 100") << "what the next shelves cost";
    Click(cards->Child(6)->Find("Lock"));
    EXPECT_THAT(SayYes(), testing::HasSubstr("50元宝"));
    Asked<C2L_RandomStoreOpenGridCommand>();
    Say<L2C_RandomStoreOpenGridCommand>([](auto& reply) { reply.GridNum = 7; });
    Asked<C2L_RandomStoreInfoCommand>();
    tell(7);
    EXPECT_FALSE(isAsked()) << "it is no news";
    EXPECT_TRUE(Until([cards] { return cards->Child(6)->Find("Btn")->ActiveInHierarchy(); }));
    EXPECT_FALSE(cards->Child(7)->Find("Btn")->ActiveInHierarchy());
}

TEST_F(Stores, AskAgainBeforeOtherGoodsCostGold) {
    constexpr int kForGold = 2;  // after two refreshes for copper, the next one costs gold
    const auto change = [](int refreshes) {
        Say<L2C_RandomStoreRefreshCommand>([=](auto& reply) {
            reply.Id = RandomStoreBaseManager::instance().Rows().front().id;
            reply.RefreshNum = refreshes;
        });
        Frame(1);
        Click(Game::WindowsMgr().FindWindow<ShopWnd>()->gameObject()->Find("RefreshBtn"));
        const auto* question = Game::WindowsMgr().FindWindow<ConfirmBoxWnd>();
        return question && Until([&] { return question->IsVisible(); });
    };
    Game::Get<CharacterDataController>().SetGuideFlag(-1);
    OwnMoney(100'000, 100'000);
    Game::Get<SettingController>().ReqSetting(SettingController::ShopTip);
    Asked<C2L_SettingCommand>();
    Open<ShopWnd>();
    EXPECT_FALSE(change(0));
    Asked<C2L_RandomStoreRefreshCommand>();
    EXPECT_TRUE(change(kForGold));
}

// If the trader's goods change while the player is asked, his yes must not buy the new goods of the same number.
TEST_F(Stores, SellOnlyWhatThePlayerWasAskedFor) {
    constexpr int kWeapon = 10;  // here each trader has other goods
    const auto& traders = RandomStoreBaseManager::instance().Rows();
    const auto tell = [](int trader) {
        Say<L2C_RandomStoreInfoCommand>([=](auto& reply) {
            reply.Id = trader;
            reply.Grid.push_back(Grid(kWeapon));
            reply.GridNum = 1;
        });
    };
    const auto confirm = [] {
        Frame(1);
        Click(Game::WindowsMgr().FindWindow<MessageBoxWnd>()->gameObject()->Find("Button_Mid"));
    };
    Game::Get<CharacterDataController>().SetGuideFlag(-1);
    OwnMoney(100'000, 100'000);
    tell(traders.front().id);
    Node* goods = Open<ShopWnd>()->gameObject()->Find("Content")->Child(0);
    Click(goods->Find("Btn"));
    tell(traders.back().id);
    confirm();
    EXPECT_THAT(Tips(), ElementsAre("内容已刷新！"));
    confirm();  // closes the box that tells of new goods
    Click(goods->Find("Btn"));
    confirm();
    EXPECT_EQ(Asked<C2L_RandomStoreBuyCommand>().Index, kWeapon);
}

TEST_F(Stores, OfferNoMoreThanTheyMaySell) {
    const auto* tea = Mine().GetStorBase(StoreController::Mall, kTea);
    Say<L2C_StoreBuyCommand>([=](auto& reply) {
        reply.Index = tea->id;
        reply.BuyCount = tea->LimitNum;
    });
    Tips();
    Game::Get<BuyingTipsController>().UseItems(kTea, 1, [] {});
    Buy("Button_Buy");
    EXPECT_THAT(Tips(), ElementsAre("已达到购买上限！"));
}

TEST_F(Stores, ForgetWhatThePlayerDropped) {
    int gone = 0;
    WithEnough(kIron, 3, [&gone] { ++gone; });
    Game::WindowsMgr().CloseWindow<BuyingTipsWnd>();
    Update({Slot(0, Piece(kIron), 3)});
    EXPECT_EQ(gone, 0);
    WithEnough(106001, 1, [&gone] { ++gone; });  // cabbage is grown, not sold
    EXPECT_THAT(Tips(), ElementsAre("白菜不足！"));
    EXPECT_THAT(log->lines, IsEmpty());
}

}  // namespace

}  // namespace VurHotfixRunTime
