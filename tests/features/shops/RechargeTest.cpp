#include "features/shops/recharge/RechargeController.h"

#include <gmock/gmock.h>

#include "clock/HeartBeatController.h"
#include "engine/system/Storage.h"
#include "features/shops/recharge/MissedOrders.h"
#include "features/shops/recharge/Pay.h"
#include "features/shops/recharge/RechargeWnd.h"
#include "framework/commands/Requests.h"
#include "login/ReconnectHelper.h"
#include "protocol/RechargeCommands.h"
#include "startup/Game.h"
#include "startup/host/AndroidPlatform.h"
#include "support/ServerFixture.h"
#include "ui/shared/JumpWndHelper.h"

namespace VurHotfixRunTime {

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

// What the game asked of the host, like "Pay 12"; sHostFails makes such calls fail.
std::vector<std::string> sHost;
bool sHostFails = false;

class PayTest : public ServerFixture {
protected:
    void SetUp() override {
        ServerFixture::SetUp();
        AndroidPlatform::SetHost([] {
            return [](const std::string& method, const std::vector<std::string>& texts) {
                sHost.push_back(method + " " + (texts.empty() ? "" : texts.front()));
                if (sHostFails) throw std::runtime_error("the host is gone");
            };
        });
        LoadProducts();
        sHostFails = false;
        sHost.clear();
        engine::Storage::Delete("C2L_RechargeMissOrder");
        ReconnectHelper::IsInGame = true;
    }
    void TearDown() override {
        ReconnectHelper::IsInGame = false;
        ServerFixture::TearDown();
    }

    static RechargeController& Recharge() { return Game::Get<RechargeController>(); }
    // Presses the pay button, and returns whether that reaches the server.
    static bool Press(int id, int type = 2) {
        const int before = Requests::Count();
        Pay({id, type});
        return Requests::Count() > before;
    }
    void Answer(const std::string& order, int code = 0) {
        Say<L2C_RechargeGet>([&](auto& reply) {
            reply.OrderId = order;
            reply.RetCode = code;
        });
    }
    void Confirm(const std::string& order) {
        Say<L2C_RechargeMissOrderCmd>([&](auto& reply) { reply.OrderData = order; });
    }
    static void HostReports(const char* message, const std::string& text) {
        ReceiveHostMessage(VurBaseFramework::Game::platform(), message, text);
    }
    // Breaks the connection, and brings the player back.
    void Cut() {
        Game::NetworkMgr().DisconnectServer(static_cast<int>(EServerType::Game));
        Game::ControllerMgr().Reset();
        Connect();
        Recharge().SendMissedOrders();
    }
};

}  // namespace

TEST_F(PayTest, ASecondPressSendsNoSecondOrder) {
    Connect();
    ASSERT_TRUE(Press(1));
    EXPECT_FALSE(Press(1));
    EXPECT_FALSE(Press(2));

    Answer("11", 5);  // refused: no money is taken, and the player may try again
    EXPECT_THAT(sHost, ElementsAre("PayError 11"));
    ASSERT_TRUE(Press(1));
    Answer("12");
    Answer("13");  // nobody asked for another order
    EXPECT_THAT(sHost, ElementsAre("PayError 11", "Pay 12"));
    EXPECT_FALSE(Press(1));
    Recharge().OnPayFailed();
    ASSERT_TRUE(Press(1));

    Answer("14");
    HostReports("onPayResult", "14");
    EXPECT_FALSE(Press(1)) << "it is paid, and on its way";
    EXPECT_TRUE(Press(2));
    Answer("15");
    Say<L2C_RechargeReward>();
    Recharge().OnPayFailed();
    EXPECT_TRUE(Press(1));
}

// An offer can be bought again as soon as its goods have come, even before the host reports the payment.
TEST_F(PayTest, AnOfferCanBeBoughtAgainOnceItsGoodsCame) {
    Connect();
    Press(1);
    Answer("21");
    Say<L2C_RechargeReward>();
    HostReports("onPayResult", "21");
    EXPECT_TRUE(Press(1));
}

// Some kinds of goods come with a notice of their own: it frees only the buttons of this kind.
TEST_F(PayTest, ANoticeOfItsOwnEndsOnlyTheWaitOfItsKind) {
    constexpr int kMoney = 2;
    const std::pair<int, void (*)()> kinds[]{{3, [] { Say<L2C_RechargeGiftRewardGet>(); }},
                                             {8, [] { Say<L2C_RechargeSeasonPassRewardGetCmd>(); }},
                                             {1, [] { Say<L2C_RechargeCardGet>(); }},
                                             {9, [] {
                                                  Say<L2C_RechargeStoreGet>([](auto& pack) {
                                                      pack.Grid = std::make_shared<Msg::RechargeStoreGrid>();
                                                      pack.Grid->Id = 2;
                                                  });
                                              }}};
    Connect();
    const auto pay = [this](int type) {
        const std::string order = "4" + std::to_string(type);
        ASSERT_TRUE(Press(2, type));
        Answer(order);
        HostReports("onPayResult", order);
    };
    pay(kMoney);
    for (const auto& kind : kinds) pay(kind.first);
    for (const auto& [type, tell] : kinds) {
        EXPECT_FALSE(Press(2, type)) << type;
        tell();
        EXPECT_TRUE(Press(2, type)) << type;
        Answer("", 5);
    }
    EXPECT_FALSE(Press(2, kMoney));
}

TEST_F(PayTest, ALostAnswerOrHostLeavesTheButtonAlive) {
    Press(1);  // there is no connection
    Connect();
    ASSERT_TRUE(Press(1));
    Game::ControllerMgr().Reset();  // the connection breaks before the answer
    ASSERT_TRUE(Press(1));
    engine::Time::Advance(16);  // the server has forgotten the order
    Answer("30");
    EXPECT_THAT(sHost, IsEmpty()) << "nobody waits for it any more";
    ASSERT_TRUE(Press(2)) << "but it has come";
    engine::Time::Advance(16);
    EXPECT_FALSE(Press(1)) << "a late answer would be taken for this one's";
    engine::Time::Advance(45);
    ASSERT_TRUE(Press(1)) << "none will come";
    sHostFails = true;
    Answer("31");
    engine::Time::Advance(6);
    EXPECT_TRUE(Press(1));
}

// A paid order is kept until the server confirms it, whatever fails before that.
TEST_F(PayTest, PaidOrdersAreKeptUntilTheServerConfirmsThem) {
    const std::string first = R"({"order": 1})", second = "second", third = "third";
    Recharge().C2L_RechargeMissOrder(first);  // kept without a connection
    Recharge().C2L_RechargeMissOrder(second);
    Recharge().C2L_RechargeMissOrder(second);  // the host reports the order again
    EXPECT_THAT(MissedOrders::All(), ElementsAre(first, second));
    EXPECT_EQ(engine::Storage::GetText("C2L_RechargeMissOrder", "").find("order"), std::string::npos) << "sealed";

    Game::ControllerMgr().Reset();  // the player comes back
    Connect();
    Recharge().SendMissedOrders();
    EXPECT_EQ(Asked<C2L_RechargeMissOrderCmd>().OrderData, first);
    EXPECT_EQ(Asked<C2L_RechargeMissOrderCmd>().OrderData, second);
    Recharge().C2L_RechargeMissOrder(third);

    Confirm(second);
    Confirm(second);  // it was reported twice
    EXPECT_THAT(MissedOrders::All(), ElementsAre(first, third));
    EXPECT_EQ(sHost.back(), "MissOrderComplete second");

    sHostFails = true;  // the host misses the confirmation, and reports the order again
    Confirm(third);
    EXPECT_THAT(MissedOrders::All(), ElementsAre(first));
    Recharge().C2L_RechargeMissOrder(third);
    Confirm(third);
    Confirm(first);
    EXPECT_THAT(MissedOrders::All(), IsEmpty());
    EXPECT_EQ(engine::Storage::GetText("C2L_RechargeMissOrder", ""), "");

    Recharge().C2L_RechargeMissOrder("fourth");
    Cut();
    Confirm(first);  // the answer to one of its earlier reports
    EXPECT_THAT(MissedOrders::All(), ElementsAre("fourth"));
}

// Some servers confirm an order without its text.
TEST_F(PayTest, AConfirmationThatNamesNoOrderAnswersTheNextReport) {
    Connect();
    Recharge().C2L_RechargeMissOrder("first");
    Recharge().SendMissedOrders();  // the town reports it again
    Recharge().C2L_RechargeMissOrder("second");
    Confirm("");
    Confirm("");
    EXPECT_THAT(MissedOrders::All(), ElementsAre("second")) << "the first order was confirmed twice";
    Cut();  // the next answer is lost, and the order is reported again
    Recharge().C2L_RechargeMissOrder("third");
    Confirm("order no. 2");
    EXPECT_THAT(MissedOrders::All(), ElementsAre("third"));
    Confirm("order no. 3");
    EXPECT_THAT(MissedOrders::All(), IsEmpty());
}

// A payment that may have been lost is reported again before the next order: the server then refuses to sell the same
// twice.
TEST_F(PayTest, WhatMayBePaidAlreadyIsReportedBeforeTheNextOrder) {
    Connect();
    Recharge().C2L_RechargeMissOrder("lost");
    Asked<C2L_RechargeMissOrderCmd>();
    ASSERT_TRUE(Press(1));
    EXPECT_EQ(Asked<C2L_RechargeMissOrderCmd>().OrderData, "lost");
    Asked<C2L_RechargeGet>();
}

TEST_F(PayTest, WhatOneCharacterBuysHindersNoOther) {
    const auto offer = [](std::vector<int> gifts) {
        Say<L2C_RechargeLimitGiftInfoCmd>([&](auto& list) {
            for (const int gift : gifts) (list.Gifts.emplace_back(std::make_shared<Msg::LimitGift>()))->Id = gift;
        });
    };
    Connect();
    offer({});
    offer({2});
    ASSERT_TRUE(Press(1));
    Answer("51");
    HostReports("onPayResult", "51");
    ASSERT_TRUE(Press(2));
    Cut();
    EXPECT_FALSE(Press(1)) << "it is still his";
    EXPECT_TRUE(Recharge().HasPopup());
    ASSERT_TRUE(Press(2));
    Answer("52");

    ReconnectHelper::IsInGame = false;  // the player logs out
    Cut();
    EXPECT_FALSE(Recharge().HasPopup());
    EXPECT_TRUE(Press(1));
}

// When a card or a gift ends, the client asks for them again, so that an open page no longer offers them.
TEST_F(PayTest, CardsAndGiftsAreAskedForAgainWhenOneEnds) {
    constexpr int64_t kNow = 1'772'971'200'000;
    Connect();
    Game::Get<HeartBeatController>().ResetGameTime(kNow);
    Say<L2C_RechargeCardInfo>([](auto& cards) { cards.MonthlyCardZEndTime = kNow + 50; });
    EXPECT_TRUE(Recharge().MonthlyCardZActivate());
    ASSERT_TRUE(Until([] { return !Recharge().MonthlyCardZActivate(); }));
    Frame();
    Asked<C2L_RechargeCardInfo>();
    Game::Get<HeartBeatController>().ResetGameTime(kNow);
    Say<L2C_RechargeLimitGiftInfoCmd>([](auto& list) {
        list.Gifts = {std::make_shared<Msg::LimitGift>()};
        list.Gifts.front()->Id = 1;
        list.Gifts.front()->EndTime = kNow + 50;
    });
    ASSERT_TRUE(Until([] { return Recharge().LimitGifts().empty(); }));
    Frame();
    Asked<C2L_RechargeLimitGiftInfoCmd>();
}

TEST_F(PayTest, AJumpOpensTheWantedPage) {
    JumpWndHelper::JumpWnd(JumpMainWnd::Recharge, 1);
    const auto* window = Game::WindowsMgr().FindWindow<RechargeWnd>();
    ASSERT_TRUE(window && Until([window] { return window->IsVisible(); }));
    EXPECT_EQ(window->CurrentTabIndex(), 1);
}

// Plays all steps of an order whose payment the server did not hear of, and lets each step fail in turn.
TEST_F(PayTest, WhereverTheWayBreaksTheGoodsComeOnce) {
    enum Point { Request, Reply, Till, PaidWord, Report, Delivery, Thanks, Points };
    Connect();
    for (int broken = Request; broken < Points; ++broken) {
        SCOPED_TRACE(broken);
        const std::string order = "order " + std::to_string(broken);
        const auto fails = [broken](Point point) { return broken == point; };
        sHost.clear();

        // Until money was taken the player can press again.
        ASSERT_TRUE(Press(1));
        if (fails(Request) || fails(Reply)) {
            Cut();
            ASSERT_TRUE(Press(1));
        }
        sHostFails = fails(Till);
        Answer(order);
        if (std::exchange(sHostFails, false)) {
            engine::Time::Advance(6);
            ASSERT_TRUE(Press(1));
            Answer(order);
        }
        EXPECT_EQ(sHost.back(), "Pay " + order);

        // When money was taken, the order is kept from the host's report on, and sent whenever there is a connection.
        fails(PaidWord) ? Cut() : HostReports("onPayResult", order);
        EXPECT_FALSE(Press(1));
        if (fails(Report)) Game::NetworkMgr().DisconnectServer(static_cast<int>(EServerType::Game));
        Recharge().C2L_RechargeMissOrder(order);
        if (fails(Report) || fails(Delivery)) Cut();
        EXPECT_THAT(MissedOrders::All(), ElementsAre(order));
        int opcode = 0;
        while (opcode != kOpcode<C2L_RechargeMissOrderCmd>) {
            opcode = NextRequest().first;
            ASSERT_NE(opcode, 0) << "the server never hears of it";
        }

        Say<L2C_RechargeReward>();
        sHostFails = fails(Thanks);
        Confirm(order);
        if (std::exchange(sHostFails, false)) {
            Recharge().C2L_RechargeMissOrder(order);
            Confirm(order);
        }
        EXPECT_EQ(sHost.back(), "MissOrderComplete " + order);
        EXPECT_THAT(MissedOrders::All(), IsEmpty());
        EXPECT_TRUE(Press(1)) << "he can buy it again";
        Answer("", 5);
    }
}

}  // namespace VurHotfixRunTime
