// Tests what the shops' windows show, before and after the player has bought something.
#include "clock/HeartBeatController.h"
#include "features/character/CharacterDataController.h"
#include "features/inventory/TipsItemWnd.h"
#include "features/remind/RemindController.h"
#include "features/shops/ConscriptShopWnd.h"
#include "features/shops/FarmShopWnd.h"
#include "features/shops/MallWnd.h"
#include "features/shops/QuickBuyWnd.h"
#include "features/shops/ShopWnd.h"
#include "features/shops/StoreFixture.h"
#include "protocol/TaskCommands.h"
#include "startup/basics/Spans.h"
#include "support/Seen.h"
#include "tables/catalogue/Stores.h"
#include "ui/boxes/ConfirmBoxWnd.h"
#include "ui/rewards/RewardItemWnd.h"

namespace VurHotfixRunTime {

namespace {

using engine::Node;
using testing::ElementsAre;
using testing::HasSubstr;

// The shops whose new goods are told of by a red dot.
constexpr auto kTrader = Build_Child::Subset_0, kExchange = Build_Child::Subset_6;

class ShopWindows : public StoreFixture {
protected:
    void SetUp() override {
        StoreFixture::SetUp();
        Game::Get<CharacterDataController>().SetGuideFlag(-1);  // no guide covers the shops
        ReachTask(116);                                         // all of the shops are unlocked by now
    }
    static bool IsLit(Build_Child shop) {
        return Game::Get<RemindController>().GetRemindState(Build_Bubble::Shop, shop);
    }
    static void Light() {
        for (const Build_Child shop : {kTrader, kExchange})
            Game::Get<RemindController>().OpenSign(Build_Bubble::Shop, shop);
    }
    static auto Cards(const WindowBase* window) { return RowTexts(window->gameObject()->Find("Content"), 3); }
    static void BuyFrom(const WindowBase* window, size_t card) {
        Click(window->gameObject()->Find("Content")->Child(card)->Find("Btn"));
    }
    // Lets all cards turn over.
    static void Turn() {
        for (int frame = 0; frame < 30; ++frame) Frame(0.1f);
    }
    // Lets the trader come with these goods, of which number 8 is sold. Others come half an hour after so many hours.
    static void TraderComes(const std::vector<int>& goods, int hours) {
        Say<L2C_RandomStoreInfoCommand>([&](auto& reply) {
            reply.Id = RandomStoreBaseManager::instance().Rows().front().id;
            for (const int index : goods) reply.Grid.push_back(Grid(index, index != 8));
            reply.GridNum = 6;
            reply.GoodNextRefreshTime = HeartBeatController::MSecond() + hours * kHour + kHour / 2;
        });
    }
    // Offers these goods in another shop; others come half an hour after so many hours.
    template <class Command>
    static void Offer(const std::vector<int>& goods, int refreshes, int hours) {
        Say<Command>([&](auto& reply) {
            for (const int index : goods) reply.Grid.push_back(Grid(index));
            reply.RefreshNum = refreshes;
            reply.GoodNextRefreshTime = HeartBeatController::MSecond() + hours * kHour + kHour / 2;
        });
    }
    // Returns what new goods cost, and in how many hours others come by themselves.
    static std::string Head(const WindowBase* window) {
        return Reads(window->gameObject()->Find("RefreshBtn")) + ", " +
               Reads(window->gameObject()->Find("Text_Time")).substr(0, 2);
    }
};

TEST_F(ShopWindows, TheMallTellsWhatTheNextPieceCosts) {
    constexpr int kTea = 101;
    auto* window = Open<MallWnd>();
    const Node* goods = window->gameObject()->Find("ShopView")->Find("Content");
    const auto tea = [&] { return Reads(goods->Child(1)); };
    EXPECT_EQ(tea(), "体力茶 每日 0/10 20");
    Click(goods->Child(1)->Find("Btn"));
    EXPECT_THAT(SayYes(), HasSubstr("体力茶"));
    EXPECT_EQ(Asked<C2L_StoreBuyCommand>().Index, kTea);
    Bought(kTea);
    EXPECT_EQ(tea(), "体力茶 每日 1/10 30");
    Click(goods->Child(1)->Find("Btn"));
    EXPECT_TRUE(BoxWnd::Open());
    window->Close();
    EXPECT_FALSE(BoxWnd::Open()) << "the question went with its store";
    Open<MallWnd>();
    Bought(kTea, 0, 10);
    EXPECT_EQ(tea(), "体力茶 每日 10/10 60 已售罄");
    Say<L2C_StoreInfoCommand>();
    EXPECT_EQ(tea(), "体力茶 每日 0/10 20") << "a new day has begun";
    OwnMoney(500, 70);
    EXPECT_EQ(Reads(window->gameObject()->Find("Money")), "70");
}

TEST_F(ShopWindows, TheMallSellsSeveralAtOnceWhereThePriceStaysTheSame) {
    const Node* goods = Open<MallWnd>()->gameObject()->Find("ShopView")->Find("Content");
    struct Case {
        size_t place;
        const char *one, *two;
    };
    for (const auto& [place, one, two] : {Case{0, "10000 铜币 请选择购买数量 - 1 + 共需 10", "- 2 + 共需 20"},
                                          Case{2, "粗制兵谱 请选择购买数量 - 1 + 共需 2", "- 2 + 共需 4"}}) {
        Click(goods->Child(place)->Find("Btn"));
        const auto* question = Game::WindowsMgr().FindWindow<QuickBuyWnd>();
        ASSERT_TRUE(question && Until([question] { return question->IsVisible() && !question->IsLoading(); }));
        EXPECT_THAT(Reads(question->gameObject()), HasSubstr(one));
        ComeToRest();
        Click(question->gameObject()->Find("Add_Btn"));
        EXPECT_THAT(Reads(question->gameObject()), HasSubstr(two));
        Click(question->gameObject()->Find("Button_Mid"));
        const auto order = Asked<C2L_StoreBuyWithNumCommand>();
        EXPECT_EQ(std::pair(order.Index, order.GoodNum), std::pair(100 + static_cast<int>(place), 2));
        Bought(order.Index);
    }
}

TEST_F(ShopWindows, APictureTellsMoreOfItsGoods) {
    const Node* goods = Open<MallWnd>()->gameObject()->Find("ShopView")->Find("Content");
    Node* picture = goods->Child(2)->Find("Image_Icon");
    ASSERT_TRUE(Until([picture] { return engine::VisibleLook(picture) == "follower_book_1"; }));
    Click(picture);
    const auto* tip = Game::WindowsMgr().FindWindow<TipsItemWnd>();
    ASSERT_TRUE(tip && Until([tip] { return tip->IsVisible() && !tip->IsLoading(); }));
    EXPECT_EQ(Reads(tip->gameObject()), "粗制兵谱 随从读完可以获得100点经验。") << "without buttons to use or sell it";
}

TEST_F(ShopWindows, NewGoodsAreAskedForAtTheirHours) {
    constexpr int64_t kToday = 20'000 * kDay;
    Mine();  // from now on the stores know the hours
    const auto pass = [](int64_t time) {
        Game::Get<HeartBeatController>().ResetGameTime(time - 60'000);
        Frame();
        Game::Get<HeartBeatController>().ResetGameTime(time);
        Frame();
    };
    pass(kToday + 9 * kHour);
    EXPECT_TRUE(IsLit(kExchange));
    EXPECT_FALSE(IsLit(kTrader)) << "the trader comes at noon";
    pass(kToday + kDay);
    EXPECT_TRUE(IsLit(kTrader));
    std::vector<int> asked;
    for (const auto& request : Unread()) asked.push_back(request.first);
    EXPECT_THAT(
        asked, testing::IsSupersetOf({kOpcode<C2L_StoreInfoCommand>, kOpcode<C2L_RandomStoreInfoCommand>,
                                      kOpcode<C2L_FarmStoreInfoCommand>, kOpcode<C2L_RandomExchangeStoreInfoCommand>}));
}

TEST_F(ShopWindows, TheTraderLaysOutHisNewGoods) {
    TraderComes({0, 8}, 2);
    Light();
    auto* window = Open<ShopWnd>();
    EXPECT_FALSE(IsLit(kTrader));
    EXPECT_TRUE(IsLit(kExchange)) << "that is another page's";
    EXPECT_THAT(Cards(window), ElementsAre("精铁 5 2000", "招贤帖 7折 63 已售罄", ""));
    EXPECT_EQ(Head(window), "刷新 1000, 02");

    OwnMoney(100'000, 100'000);
    Click(window->gameObject()->Find("RefreshBtn"));
    EXPECT_THAT(SayYes<ConfirmBoxWnd>(), HasSubstr("1000铜币"));
    Asked<C2L_RandomStoreRefreshCommand>();
    Say<L2C_RandomStoreRefreshCommand>([](auto& reply) {
        reply.Id = RandomStoreBaseManager::instance().Rows().front().id;
        reply.Grid = {Grid(2), Grid(3)};
        reply.RefreshNum = 2;
    });
    EXPECT_THAT(Tips(), ElementsAre("内容已刷新！"));
    Turn();
    EXPECT_THAT(Cards(window), ElementsAre("粗制兵谱 3 8折 1200", "手抄兵谱 9折 7", ""));
    EXPECT_EQ(Head(window), "刷新 10, 02");

    // A new day's goods come by themselves.
    TraderComes({4, 5}, 5);
    EXPECT_THAT(SayYes(), HasSubstr("内容已刷新"));
    Frame();
    EXPECT_THAT(Cards(window), ElementsAre("体力茶 8折 16", "羊肉炊饼 2 600", ""));
    EXPECT_EQ(Head(window), "刷新 1000, 05");
}

TEST_F(ShopWindows, TheTraderMarksWhatIsSold) {
    TraderComes({2, 3}, 2);
    auto* window = Open<ShopWnd>();
    BuyFrom(window, 1);
    EXPECT_THAT(SayYes(), HasSubstr("手抄兵谱"));
    EXPECT_EQ(Asked<C2L_RandomStoreBuyCommand>().Index, 3);
    Say<L2C_RandomStoreBuyCommand>([](auto& reply) { reply.Grid = Grid(3, false); });
    EXPECT_THAT(Cards(window), ElementsAre("粗制兵谱 3 8折 1200", "手抄兵谱 9折 7 已售罄", ""));
}

TEST_F(ShopWindows, TheFarmsShopCountsWhatThePlayerHas) {
    constexpr int kCabbage = 106001;
    Update({Slot(0, Piece(kCabbage), 30)});
    auto* window = Open<FarmShopWnd>();
    const auto owned = [&] { return Reads(window->gameObject()->Find("RC")); };
    Asked<C2L_FarmStoreInfoCommand>();
    Offer<L2C_FarmStoreInfoCommand>({7, 1, 4}, 0, 3);
    Turn();
    EXPECT_THAT(Cards(window), ElementsAre("白菜种子 5 200", "松菇种子 3 800", "鸡蛋 3 8"));
    EXPECT_EQ(owned(), "30 0 0 0 0 500 100K");
    EXPECT_EQ(Head(window), "刷新 10, 03");
    BuyFrom(window, 2);
    EXPECT_THAT(SayYes(), HasSubstr("鸡蛋"));
    const auto order = Asked<C2L_FarmStoreBuyCommand>();
    EXPECT_EQ(std::pair(order.Index, order.GoodNum), std::pair(7, 1));
    Say<L2C_FarmStoreBuyCommand>([](auto& reply) { reply.Index = 7; });
    Update({Slot(0, Piece(kCabbage), 22)});
    EXPECT_THAT(Cards(window), ElementsAre("白菜种子 5 200", "松菇种子 3 800", "鸡蛋 3 8 已售罄"));
    EXPECT_EQ(owned(), "22 0 0 0 0 500 100K");
    Click(window->gameObject()->Find("RefreshBtn"));
    EXPECT_THAT(SayYes<ConfirmBoxWnd>(), HasSubstr("10元宝"));
    Asked<C2L_FarmStoreInfoChangeCommand>();
    Offer<L2C_FarmStoreInfoCommand>({3, 2}, 1, 3);
    Turn();
    EXPECT_THAT(Cards(window), ElementsAre("萝卜种子 5 300", "麦子种子 5 500"));
    EXPECT_THAT(Head(window), HasSubstr("刷新 20"));
}

TEST_F(ShopWindows, TheExchangeMarksWhatIsGone) {
    constexpr int kTicket = 104000;
    Own(kTicket, 5000);
    Offer<L2C_RandomExchangeStoreInfoCommand>({0, 2}, 0, 4);
    Light();
    auto* window = Open<ConscriptShopWnd>();
    EXPECT_TRUE(IsLit(kTrader));
    EXPECT_FALSE(IsLit(kExchange));
    EXPECT_EQ(Head(window), "刷新 20, 04");
    EXPECT_THAT(Cards(window), ElementsAre("阿灰的信物 5 600", "柳算盘的信物 3 9折 360"));
    BuyFrom(window, 1);
    EXPECT_THAT(SayYes(), HasSubstr("柳算盘的信物"));
    EXPECT_EQ(Asked<C2L_RandomExchangeStoreBuyWithNumCommand>().Index, 2);
    Say<L2C_RandomExchangeStoreBuyWithNumCommand>([](auto& reply) {
        reply.Grid = Grid(2, false);
        reply.Oitem = {Reward(132003, 3)};
    });
    EXPECT_TRUE(Shown<RewardItemWnd>());
    EXPECT_THAT(Cards(window), ElementsAre("阿灰的信物 5 600", "柳算盘的信物 3 9折 360 已售罄"));

    Click(window->gameObject()->Find("RefreshBtn"));
    EXPECT_THAT(SayYes<ConfirmBoxWnd>(), HasSubstr("20旧物票"));
    Asked<C2L_RandomExchangeStoreChangeCommand>();
    Light();
    Tips();
    Offer<L2C_RandomExchangeStoreInfoCommand>({5, 8}, 1, 4);
    EXPECT_FALSE(IsLit(kExchange)) << "the player sees them come";
    EXPECT_THAT(Tips(), ElementsAre("内容已刷新！"));
    Turn();
    EXPECT_THAT(Cards(window), ElementsAre("石敢的绒毛 5 8折 560", "心灯 9折 450"));
    EXPECT_THAT(Head(window), HasSubstr("刷新 50"));
}

}  // namespace

}  // namespace VurHotfixRunTime
