#include "engine/system/Web.h"
#include "practice/Clock.h"
#include "practice/PracticeClient.h"
#include "protocol/ActStoreCommands.h"
#include "protocol/Items.h"
#include "protocol/MailCommands.h"
#include "protocol/RechargeCommands.h"
#include "protocol/SeasonCommands.h"

using namespace VurHotfixRunTime;

namespace {

class PaymentsTest : public OneCharacterTest {
protected:
    static constexpr int kCard = 1, kMoney = 2, kPlan = 4;

    // Places an order and returns its number; empty when the server refuses it.
    std::string Order(int type, int offer, uint32_t count = 1) const {
        const auto reply = client->Request<C2L_RechargeGet, L2C_RechargeGet>([&](auto& request) {
            request.RechargeType = type;
            request.RechargeId = offer;
            request.Count = count;
        });
        return reply->RetCode ? "" : reply->OrderId;
    }
    std::string Pay(const std::string& order) const {
        const auto page =
            engine::WebRequest::Get("http://127.0.0.1:" + std::to_string(server->WebPort()) + "/pay/" + order, 5);
        while (!page->Done()) std::this_thread::sleep_for(std::chrono::milliseconds(1));
        return page->Body();
    }
    int Delivered() const {
        const auto goods = client->Receive<L2C_RechargeReward>();
        return goods && !goods->Oitem.empty() ? goods->Oitem.front()->Count : 0;
    }
    int Gold() const {
        const auto money = Enter(*client, character->PlayerId)->GameMoney;
        return money->GoldVal + money->UbGoldVal;
    }
    std::string Report(const std::string& order) const {
        return client
            ->Request<C2L_RechargeMissOrderCmd, L2C_RechargeMissOrderCmd>(
                [&](auto& request) { request.OrderData = order; })
            ->OrderData;
    }
};

}  // namespace

TEST_F(PaymentsTest, DeliverOnceWhatWasPaid) {
    const int gold = Gold();
    const std::string order = Order(kMoney, 3);
    ASSERT_NE(order, "");
    EXPECT_EQ(Report(order), order) << "it is not paid: nothing comes of it";
    EXPECT_EQ(Pay(order), "paid");
    EXPECT_EQ(Delivered(), 2 * 680) << "the first time it is doubled";
    EXPECT_EQ(Pay(order), "refused");
    EXPECT_EQ(Report(order), order);
    EXPECT_EQ(Pay(Order(kMoney, 3, 2)), "paid");
    EXPECT_EQ(Delivered(), 2 * (680 + 136));
    EXPECT_EQ(Pay("nobody's"), "refused");
    EXPECT_EQ(Gold() - gold, 2 * 680 + 2 * (680 + 136));
    EXPECT_EQ(Pay(Order(kMoney, 2, 3)), "paid");
    EXPECT_EQ(Delivered(), 2 * 300 + 2 * (300 + 45)) << "as if bought one by one";
}

TEST_F(PaymentsTest, BringALostOrderWithItsSecondReport) {
    const std::string order = Order(kMoney, 1);
    Command("pay lost");
    client->Request<C2L_RechargeInfoCMD, L2C_RechargeInfo>();
    EXPECT_EQ(Pay(order), "lost");
    client->Send<C2L_RechargeMissOrderCmd>([&](auto& request) { request.OrderData = order; });
    client->Send<C2L_RechargeMissOrderCmd>([&](auto& request) { request.OrderData = order; });
    EXPECT_EQ(Delivered(), 2 * 60);
    EXPECT_EQ(client->Receive<L2C_RechargeMissOrderCmd>()->OrderData, order);
}

TEST_F(PaymentsTest, SellNothingTwiceThatIsOwnedForGood) {
    constexpr int kForGood = 3;
    EXPECT_EQ(Pay(Order(kCard, kForGood)), "paid");
    EXPECT_EQ(Order(kCard, kForGood), "");
    EXPECT_EQ(Pay(Order(kPlan, 1)), "paid");
    EXPECT_EQ(Order(kPlan, 1), "");
    EXPECT_EQ(Order(99, 1), "");
    EXPECT_EQ(Order(kMoney, 1, 0), "");
    EXPECT_EQ(Order(kMoney, 99), "");
}

// The player orders the card, the plan and the pass twice before he pays: the second payment of each brings gold.
TEST_F(PaymentsTest, BringGoldForWhatIsOwnedAndWasPaidForTwice) {
    constexpr int kForGood = 3, kPass = 8, kMostLevels = 30;
    const std::string card = Order(kCard, kForGood), plan = Order(kPlan, 1), pass = Order(kPass, 2);
    const std::string cardAgain = Order(kCard, kForGood), planAgain = Order(kPlan, 1), passAgain = Order(kPass, 1);
    EXPECT_EQ(Pay(card), "paid");
    Delivered();
    EXPECT_EQ(Pay(cardAgain), "paid");
    EXPECT_EQ(Delivered(), 980);
    EXPECT_EQ(Pay(plan), "paid");
    EXPECT_EQ(Delivered(), 0) << "it pays back day by day";
    EXPECT_EQ(Pay(planAgain), "paid");
    EXPECT_EQ(Delivered(), 980);

    Command("give 101002 10000");
    client->Request<C2L_SeasonPassLvUpCommand, L2C_SeasonPassLvUpCommand>([](auto& levels) {
        levels.Tag = 2;
        levels.Level = kMostLevels - 4;
    });
    const auto gold = [&] { return client->Receive<L2C_RechargeSeasonPassRewardGetCmd>()->Oitem.front()->Count; };
    EXPECT_EQ(Pay(pass), "paid");
    EXPECT_EQ(gold(), 500 + 6 * 50) << "four levels were left of the ten";
    EXPECT_EQ(Pay(passAgain), "paid");
    EXPECT_EQ(gold(), 680);
}

TEST_F(PaymentsTest, AreToldByLetterWhenNobodyPlays) {
    constexpr int kArrived = 15;
    const auto letters = [&] {
        const auto list = client->Request<C2L_MailList, L2C_MailList>();
        std::vector<std::string> prices;
        for (const auto& mail : list->Mail)
            if (mail->Id == kArrived) prices.push_back(mail->Description.front());
        return prices;
    };
    EXPECT_EQ(Pay(Order(kMoney, 1)), "paid");
    EXPECT_EQ(letters(), std::vector<std::string>{}) << "he has seen it";
    const std::string order = Order(kMoney, 2, 2);
    client.reset();
    Stop();
    Start();
    EXPECT_EQ(Pay(order), "paid");
    client = Join(Login("hero"));
    Enter(*client, character->PlayerId);
    EXPECT_EQ(letters(), std::vector<std::string>{"60"});
}

TEST_F(PaymentsTest, CardsWriteForEachOfTheirDays) {
    constexpr int kForever = 3, kMonth = 4, kForeverMail = 23, kMonthMail = 16;
    for (const int card : {kForever, kMonth}) ASSERT_EQ(Pay(Order(kCard, card)), "paid");
    const auto letters = [&](int days) {
        Command("day " + std::to_string(days));
        client->Request<C2L_RechargeStoreInfo, L2C_RechargeStoreInfo>();
        std::map<int, int> count;
        const auto list = client->Request<C2L_MailList, L2C_MailList>();
        for (const auto& mail : list->Mail) ++count[mail->Id];
        return std::pair(count[kForeverMail], count[kMonthMail]);
    };
    EXPECT_EQ(letters(0), std::pair(0, 0)) << "the first day's came with them";
    EXPECT_EQ(letters(1), std::pair(1, 1));
    EXPECT_EQ(letters(4), std::pair(5, 5));
    EXPECT_EQ(letters(27), std::pair(31, 28)) << "a month is over, and the first letters have run out";
}

// Boxes that a week's payments have opened come by letter after the week. Payments on the day after it open none.
TEST_F(PaymentsTest, BoxesThatNobodyOpenedComeByLetter) {
    using Goods = std::map<int, int>;
    constexpr int kSixYuan = 1, kRest = 27;
    const auto after = [&](int days) {
        Command("day " + std::to_string(days));
        client->Request<C2L_RechargeCountReward, L2C_RechargeCountReward>();
        Goods goods;
        const auto list = client->Request<C2L_MailList, L2C_MailList>();
        for (const auto& mail : list->Mail) {
            if (mail->Id != kRest || mail->Description.at(0) != "充值惊喜") continue;
            for (const auto& one : mail->Info) goods[one->Item->ItemId] += one->Count;
        }
        return goods;
    };
    ASSERT_EQ(Pay(Order(kMoney, kSixYuan)), "paid");
    EXPECT_EQ(after(6), Goods{});
    const Goods boxes{{101001, 1500 + 5000}, {101002, 20 + 60}, {102002, 1}, {109001, 5}};
    EXPECT_EQ(after(1), boxes) << "today's gift, the reward for paying, and the first box";
    ASSERT_EQ(Pay(Order(kMoney, kSixYuan)), "paid");
    EXPECT_EQ(after(1), boxes) << "the next week begins";
}

// The free gifts also come back for a player who was not there at midnight.
TEST_F(PaymentsTest, GiveEveryDayWhatIsFree) {
    using namespace practice;
    constexpr int kLunch = 1, kGift = 1;
    const auto eat = [&] {
        return client->Request<C2L_PowerReturnGet, L2C_PowerReturnGet>([](auto& request) { request.Index = kLunch; })
            ->RetCode;
    };
    const auto take = [&] {
        return client->Request<C2L_ActStoreBuy, L2C_ActStoreBuy>([](auto& request) { request.Id = kGift; })->RetCode;
    };
    const int64_t before = Ahead;
    Ahead += NextMidnight() + 12 * kHour - Now();
    const std::vector today{eat(), take()}, again{eat(), take()};
    Ahead += kDay;
    const std::vector tomorrow{eat(), take()};
    Ahead = before;
    EXPECT_EQ(today, std::vector(2, 0));
    EXPECT_EQ(std::ranges::count(again, 0), 0);
    EXPECT_EQ(tomorrow, std::vector(2, 0));
}
