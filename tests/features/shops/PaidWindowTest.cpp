// Tests what the windows show that sell for real money, before and after a purchase.
#include "clock/HeartBeatController.h"
#include "engine/ui/Controls.h"
#include "features/FeatureFixture.h"
#include "features/Items.h"
#include "features/shops/coupons/CouponCashWnd.h"
#include "features/shops/recharge/ContinuousRechargeWnd.h"
#include "features/shops/recharge/FirstRechargeWnd.h"
#include "features/shops/recharge/QuickRechange.h"
#include "features/shops/recharge/RandomRechargeWnd.h"
#include "features/shops/recharge/RechargeCardWnd.h"
#include "features/shops/recharge/RechargeController.h"
#include "features/shops/recharge/RechargeTipsWnd.h"
#include "features/shops/recharge/RechargeWnd.h"
#include "protocol/AchievementCommands.h"
#include "protocol/ActDropExchangeCommands.h"
#include "protocol/CreateRoleCommands.h"
#include "protocol/RechargeCommands.h"
#include "startup/basics/Spans.h"
#include "support/Seen.h"
#include "ui/rewards/RewardItemWnd.h"

namespace VurHotfixRunTime {

namespace {

using testing::AllOf;
using testing::ElementsAre;
using testing::HasSubstr;

class PaidWindows : public FeatureFixture {
protected:
    void SetUp() override {
        FeatureFixture::SetUp();
        Enter(20);
        Connect();
    }
    static std::string Told(const WindowBase* window, const char* part = nullptr) {
        return window->IsVisible() ? Reads(part ? window->gameObject()->Find(part) : window->gameObject()) : "closed";
    }
    static void Press(const WindowBase* window, const char* button) {
        Frame(1);
        Click(window->gameObject()->Find(button));
    }
    // Returns the next order: the offer, its kind and how many.
    std::vector<int> Ordered() {
        const auto order = Asked<C2L_RechargeGet>();
        Say<L2C_RechargeGet>([](auto& reply) { reply.RetCode = 5; });  // refused: the next order may follow at once
        Tips();
        return {order.RechargeId, order.RechargeType, static_cast<int>(order.Count)};
    }
    static void SayPaid(int state, int giftState, int gift) {
        Say<L2C_RechargeStateUpdate>([=](auto& push) {
            push.RechargeState = state;
            push.RechargeGiftState = giftState;
            push.RechargeGift3Id = gift;
        });
    }
};

TEST_F(PaidWindows, CardsTellHowLongTheyLast) {
    const auto* window = Open<RechargeCardWnd>();
    const auto cards = [&] { return Told(window, "Seven") + "; " + Told(window, "Thirty"); };
    EXPECT_EQ(cards(), "永久卡 一次购买，永久有效 每天可领 60 98元购买; 月卡 未激活 每天可领 100 30元购买");
    Press(window, "Button_Seven");
    EXPECT_THAT(Ordered(), ElementsAre(3, 1, 1));
    Press(window, "Button_Thirty");
    EXPECT_THAT(Ordered(), ElementsAre(4, 1, 1));
    Say<L2C_RechargeCardInfo>([](auto& cards) {
        cards.PermanentCardOpen = true;
        cards.MonthlyCardZEndTime = HeartBeatController::MSecond() + 3 * kDay + kHour;
    });
    EXPECT_EQ(cards(), "永久卡 一次购买，永久有效 每天可领 60 已激活; 月卡 剩余3天 每天可领 100 30元续费");
}

TEST_F(PaidWindows, TheFirstPaymentIsRewardedAndOthersFollow) {
    const auto* first = Open<FirstRechargeWnd>(0);
    Press(first, "Pay");
    EXPECT_EQ(Told(first), "closed");
    EXPECT_TRUE(Shown<RechargeWnd>());
    Open<FirstRechargeWnd>(0);
    EXPECT_EQ(Told(first), "首充礼包 100 50000 20 任意充值一次，即可领取全部奖励 前往充值");
    SayPaid(1, 0, 0);
    EXPECT_EQ(Told(first), "首充礼包 100 50000 20 任意充值一次，即可领取全部奖励 领取");
    Press(first, "Reward");
    Asked<C2L_RechargeFirstGet>();
    Say<L2C_RechargeFirstGet>([](auto& reply) { reply.Oitem = {Reward(101001, 7)}; });
    EXPECT_EQ(Told(first), "closed");
    EXPECT_TRUE(Shown<RewardItemWnd>());
    Asked<C2L_RechargeState>();
    SayPaid(2, 1, 1);
    const auto* next = Open<ContinuousRechargeWnd>();
    const auto step = [next] {
        std::string lit;
        for (const auto& picture : next->gameObject()->Find("Step")->Children())
            if (picture->ActiveSelf()) lit += picture->Name();
        return lit;
    };
    EXPECT_THAT(Told(next), HasSubstr("20000 6元"));
    EXPECT_EQ(step(), "Now1");
    Press(next, "Pay2");
    EXPECT_THAT(Ordered(), ElementsAre(1, 7, 1));
    SayPaid(2, 1, 2);
    EXPECT_THAT(Told(next), HasSubstr("5 200 30元"));
    EXPECT_EQ(step(), "Now2");
    Press(next, "Pay2");
    EXPECT_THAT(Ordered(), ElementsAre(2, 7, 1));
    SayPaid(2, 2, 3);
    EXPECT_EQ(Told(next), "closed");
}

TEST_F(PaidWindows, OnlyAFirstPurchaseBringsTheDouble) {
    const auto* window = Open<RechargeWnd>();
    const auto buy = [](const std::vector<int>& packs) {
        Say<L2C_RechargeInfo>([&](auto& info) { info.IsFirstTmpId = packs; });
        Say<L2C_RechargeGiftInfo>([&](auto& info) { info.IsFirstTmpId = packs; });
    };
    const auto packs = [window] {
        const WindowBase* shown = window->CurrentChildWnd();
        EXPECT_TRUE(shown && Until([shown] { return shown->IsVisible() && !shown->IsLoading(); }));
        return RowTexts(shown->gameObject()->Find("Content"), 3);
    };
    packs();
    buy({});
    EXPECT_THAT(packs(), ElementsAre("60元宝 6元 首充双倍", "300元宝 30元 首充双倍", "680元宝 68元 首充双倍"));
    buy({1, 2});
    EXPECT_THAT(packs(), ElementsAre("60元宝 6元", "300元宝 30元 加赠45", "680元宝 68元 首充双倍"));
    Click(window->gameObject()->Find("Tag")->Child(1));
    Frame(1);
    EXPECT_THAT(packs(),
                ElementsAre("强化礼包 【精铁x100】 【铜币x50000】 30元", "招贤礼包 【招贤帖x10】 【军中兵谱x5】 68元",
                            "宝石礼包 首购双倍 【3级虎眼石x3】 【3级青金石x3】 68元"));
    buy({1, 2, 3});
    EXPECT_THAT(packs(),
                ElementsAre("强化礼包 【精铁x100】 【铜币x50000】 30元", "招贤礼包 【招贤帖x10】 【军中兵谱x5】 68元",
                            "宝石礼包 【3级虎眼石x3】 【3级青金石x3】 68元"));
    Say<L2C_RechargeGiftRewardGet>([](auto& notice) { notice.Oitem = {Reward(111023, 3)}; });
    EXPECT_TRUE(Shown<RewardItemWnd>());
}

// Each day of the event has its own packs.
TEST_F(PaidWindows, TheEventsPageSellsWhatTheDayBrings) {
    constexpr int64_t kToday = 20'000 * kDay;
    Game::Get<HeartBeatController>().ResetGameTime(kToday + kHour);
    Say<L2C_ActDropExchangeInfoCommand>([](auto& info) {
        info.IsOpen = true;
        info.ActId = 1;
        info.Start = kToday - kDay;
        info.End = kToday + 5 * kDay;
    });
    const auto* window = Open<RechargeWnd>(2);
    const WindowBase* page = window->CurrentChildWnd();
    ASSERT_TRUE(page && Until([page] { return page->IsVisible() && !page->IsLoading(); }));
    EXPECT_THAT(Told(page), HasSubstr("20雁翎 6元 200雁翎 30元 5 折 460雁翎 68元 5 折"));
}

TEST_F(PaidWindows, AGiftIsGoneOnceItIsBought) {
    const auto offer = [](const std::vector<int>& gifts) {
        Say<L2C_RechargeLimitGiftInfoCmd>([&](auto& list) {
            for (const int id : gifts) {
                list.Gifts.push_back(std::make_shared<Msg::LimitGift>());
                list.Gifts.back()->Id = id;
                list.Gifts.back()->EndTime = HeartBeatController::MSecond() + id * kHour + kHour / 2 + 30'000;
            }
        });
    };
    offer({1, 2});
    const auto* window = Open<RandomRechargeWnd>(2);
    EXPECT_THAT(Told(window), AllOf(HasSubstr("新伙伴的见面礼 5 2 剩余时间 02:30"), HasSubstr("12元")));
    Press(window, "Pay");
    EXPECT_THAT(Ordered(), ElementsAre(2, 6, 1));
    Open<RandomRechargeWnd>(1);
    EXPECT_THAT(Told(window), AllOf(HasSubstr("急人所急，机不可失 60 3 剩余时间 01:30"), HasSubstr(" 6元")));
    offer({2});
    EXPECT_EQ(Told(window), "closed");
    offer({1, 2, 3});
    Open<RandomRechargeWnd>(2);
    Press(window, "Close");
    EXPECT_THAT(Told(window), HasSubstr("30元")) << "the newest gift that the player has not seen";
    Press(window, "Close");
    Press(window, "Close");
    EXPECT_EQ(Told(window), "closed");
    ReachLevel(21);
    Asked<C2L_RechargeLimitGiftInfoCmd>();  // a new level may bring a new gift
}

TEST_F(PaidWindows, SeveralPacksArePaidTogether) {
    const auto* window = Open<QuickRechange>(PaidOffer{1, 2, PaidOffer::Batch{"60元宝", "ingots_1", 6}});
    EXPECT_EQ(Told(window), "购买 60元宝 请选择购买数量 - 1 + 共需支付（元） 6 取消 支付");
    window->gameObject()->Find("InputField")->Get<engine::InputField>()->SetText("3");
    EXPECT_EQ(Told(window), "购买 60元宝 请选择购买数量 - 3 + 共需支付（元） 18 取消 支付");
    Press(window, "Button_Mid");
    EXPECT_THAT(SayYes(), HasSubstr("18元"));
    EXPECT_THAT(Ordered(), ElementsAre(1, 2, 3));

    Say<L2C_RechargeReward>([](auto& reply) { reply.Oitem = {Reward(101002, 180)}; });
    const auto* thanks = Game::WindowsMgr().FindWindow<RechargeTipsWnd>();
    ASSERT_TRUE(thanks && Until([&] { return thanks->IsVisible() && !thanks->IsLoading(); }));
    EXPECT_EQ(Told(thanks), "支付成功 您购买的物品已经送达 180 确定");
    Asked<C2L_RechargeCardInfo>();  // and all else that a payment may change
    Press(thanks, "RewardBtn");
    Say<L2C_RechargeReward>();
    EXPECT_EQ(Told(thanks), "支付成功 您购买的服务已经生效 确定");
}

TEST_F(PaidWindows, CouponsBecomeGold) {
    const auto* window = Open<CouponCashWnd>();
    Asked<C2L_ReqCouponInfoCommand>();
    Say<L2C_RspCouponInfoCommand>([](auto& reply) { reply.Money = 30; });
    EXPECT_EQ(Told(window), "点券兑换 持有点券 30 兑换元宝 0 - 0 + 兑换");
    Press(window, "Cash");
    EXPECT_THAT(Tips(), ElementsAre(HasSubstr("请选择")));
    window->gameObject()->Find("InputField")->Get<engine::InputField>()->SetText("20");
    EXPECT_EQ(Told(window), "点券兑换 持有点券 30 兑换元宝 20 - 20 + 兑换");
    Press(window, "Cash");
    EXPECT_THAT(SayYes(), HasSubstr("20"));
    EXPECT_EQ(Asked<C2L_ReqCouponInfoChgCommand>().TarVal, 20);
    Say<L2C_RspCouponInfoChgCommand>([](auto& reply) {
        reply.Money = 10;
        reply.Oitem = {Reward(101002, 20)};
    });
    EXPECT_TRUE(Shown<RewardItemWnd>());
    EXPECT_EQ(Told(window), "点券兑换 持有点券 10 兑换元宝 0 - 0 + 兑换");
}

}  // namespace

}  // namespace VurHotfixRunTime
