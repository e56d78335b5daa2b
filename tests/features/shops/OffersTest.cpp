#include "clock/HeartBeatController.h"
#include "features/remind/RemindController.h"
#include "features/shops/recharge/RechargeController.h"
#include "framework/commands/Requests.h"
#include "protocol/RechargeCommands.h"
#include "startup/basics/Spans.h"
#include "support/ServerFixture.h"

namespace VurHotfixRunTime {

namespace {

constexpr int64_t kToday = 20'000 * kDay;

class OffersTest : public ServerFixture {
protected:
    void SetUp() override {
        ServerFixture::SetUp();
        LoadProducts();
        Connect();
        SetTime(0);
    }
    static RechargeController& Offers() { return Game::Get<RechargeController>(); }
    static void SetTime(double hour) {
        Game::Get<HeartBeatController>().ResetGameTime(kToday + static_cast<int64_t>(hour * kHour));
    }
    static bool IsLit(Build_Child page) {
        return Game::Get<RemindController>().GetRemindState(Build_Bubble::Welfare, page);
    }
    static std::shared_ptr<Msg::RechargeCountBox> Box(int state) {
        auto box = std::make_shared<Msg::RechargeCountBox>();
        box->State = state;
        return box;
    }
    static void SayPlan(int64_t start, std::vector<int32_t> states, int daily = 0) {
        Say<L2C_InvestInfo>([&](auto& info) {
            info.IsShow = true;
            auto& plan = info.Invest.emplace_back(std::make_shared<Msg::InvestMsg>());
            plan->Id = 1;
            plan->StartTime = start;
            plan->State = std::move(states);
            plan->DayRewaredState = daily;
        });
    }
    static void SayGifts(const std::vector<int>& ids) {
        Say<L2C_RechargeLimitGiftInfoCmd>([&](auto& info) {
            for (const int id : ids) {
                auto& gift = info.Gifts.emplace_back(std::make_shared<Msg::LimitGift>());
                gift->Id = id;
                gift->EndTime = kToday + id * kHour;
            }
        });
    }
};

}  // namespace

TEST_F(OffersTest, ADotIsLitWhileSomethingCanBeTaken) {
    const auto surprise = [](std::vector<int32_t> states, int free, int paid, bool isShown = true) {
        Say<L2C_RechargeCountReward>([&](auto& info) {
            info.IsShow = isShown;
            info.State = std::move(states);
            info.FreeReward = Box(free);
            info.PayReward = Box(paid);
        });
        return IsLit(Build_Child::Subset_5);
    };
    EXPECT_FALSE(surprise({0, 2, 0}, 2, 0));
    EXPECT_TRUE(surprise({0, 1, 0}, 2, 0));
    EXPECT_TRUE(surprise({}, 1, 0));
    EXPECT_TRUE(surprise({}, 0, 1));
    EXPECT_FALSE(surprise({1}, 1, 1, false)) << "it is over: there is no page to take it from";

    const auto packs = [](int freeTaken) {
        Say<L2C_RechargeStoreInfo>([&](auto& info) {
            for (const int id : {2, 1}) {
                auto& pack = info.Grid.emplace_back(std::make_shared<Msg::RechargeStoreGrid>());
                pack->Id = id;  // pack 1 is free once a day
                pack->Count = id == 1 ? freeTaken : 0;
            }
        });
        return IsLit(Build_Child::Subset_7);
    };
    EXPECT_TRUE(packs(0));
    EXPECT_FALSE(packs(1));

    SetTime(12);
    SayPlan(kToday, {1, 0, 0});
    EXPECT_FALSE(IsLit(Build_Child::Subset_6));
    SetTime(25);
    SayPlan(kToday, {1, 0, 0});
    EXPECT_TRUE(IsLit(Build_Child::Subset_6));
    SayPlan(kToday, {1, 1, 1}, 2);
    EXPECT_FALSE(IsLit(Build_Child::Subset_6));
    SayPlan(kToday, {1, 1, 1}, 1);
    EXPECT_TRUE(IsLit(Build_Child::Subset_6));
}

TEST_F(OffersTest, WhatWasTakenIsAskedForAnew) {
    Say<L2C_RechargeCountRewardGet>();
    Asked<C2L_RechargeCountReward>();
    Asked<C2L_RechargeStoreInfo>();
    Say<L2C_InvestUpdate>();
    Asked<C2L_InvestInfo>();
}

TEST_F(OffersTest, MealsAreAskedForWhenOneBeginsOrEnds) {
    const auto asks = [](double hour) {
        SetTime(hour);
        const int before = Requests::Count();
        Offers().C2L_PowerReturnInfo();
        return Requests::Count() > before;
    };
    EXPECT_TRUE(asks(13));
    EXPECT_TRUE(asks(13.1)) << "there was no answer yet";
    Say<L2C_PowerReturnInfo>([](auto& info) { info.State = {0, 1, 0}; });
    EXPECT_TRUE(IsLit(Build_Child::Subset_3));
    EXPECT_FALSE(asks(13.5));
    EXPECT_TRUE(asks(14));
    EXPECT_FALSE(asks(17));
    EXPECT_TRUE(asks(18.5));
    Say<L2C_PowerReturnGet>([](auto& reply) { reply.Index = 1; });
    EXPECT_FALSE(IsLit(Build_Child::Subset_3));
}

TEST_F(OffersTest, AGiftThatEndsIsGoneBeforeTheServerSaysSo) {
    SetTime(2);
    SayGifts({3, 4});
    EXPECT_EQ(Offers().LimitGiftEnd(), kToday + 3 * kHour);
    SetTime(3);
    EXPECT_EQ(Offers().LimitGifts().size(), 1u);
    EXPECT_EQ(Offers().LimitGiftEnd(), kToday + 4 * kHour);
    SetTime(5);
    EXPECT_EQ(Offers().LimitGiftEnd(), 0);
}

}  // namespace VurHotfixRunTime
