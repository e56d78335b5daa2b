// Tests the player's settings, and the console of the game masters.
#include <gmock/gmock.h>

#include "clock/HeartBeatController.h"
#include "features/guide/GuideController.h"
#include "features/settings/GMController.h"
#include "features/settings/GMWnd.h"
#include "features/settings/SettingController.h"
#include "features/settings/SettingWnd.h"
#include "framework/assets/AudioManager.h"
#include "login/LoginFixture.h"
#include "protocol/GMCommands.h"
#include "protocol/GuideCommands.h"
#include "protocol/SettingCommands.h"
#include "startup/basics/Spans.h"

namespace VurHotfixRunTime {

class Settings : public LoginFixture {
protected:
    static constexpr int64_t kElevenPm = 20'000 * kDay + 23 * kHour;
    void SetUp() override {
        LoginFixture::SetUp();
        Connect(EServerType::Game);
        At(kElevenPm);
    }
    static void At(int64_t time) { Game::Get<HeartBeatController>().ResetGameTime(time); }
    static SettingController& Mine() { return Game::Get<SettingController>(); }
};

TEST_F(Settings, SilenceAQuestionUntilMidnightOrForAYear) {
    EXPECT_TRUE(Mine().TipState(SettingController::Summon));
    Mine().ReqSetting(SettingController::Summon);
    const auto summon = Asked<C2L_SettingCommand>();
    EXPECT_EQ(summon.SettingModule, Msg::SettingModule::OtherSetting);
    EXPECT_EQ(*summon.OtherSetting->Data.Find(4), 20'001 * kDay);
    EXPECT_FALSE(Mine().TipState(SettingController::Summon));
    At(20'001 * kDay + 2);
    EXPECT_TRUE(Mine().TipState(SettingController::Summon));

    At(kElevenPm);
    Mine().ReqSetting(SettingController::SkipGuide);
    EXPECT_NEAR(*Asked<C2L_SettingCommand>().OtherSetting->Data.Find(5), kElevenPm + 365 * kDay, 1000);
}

TEST_F(Settings, SilenceQuestionsThatHaveARecordInIt) {
    Mine().ReqSetting(SettingController::ShopTip);
    const auto shop = Asked<C2L_SettingCommand>();
    EXPECT_EQ(shop.SettingModule, Msg::SettingModule::DailyTips);
    ASSERT_TRUE(shop.TipsSetting);
    EXPECT_EQ(shop.TipsSetting->ShopTipState, 0);
    EXPECT_FALSE(Mine().TipState(SettingController::ShopTip));
    EXPECT_TRUE(Mine().TipState(SettingController::FarmTip));
    Mine().ReqSetting(SettingController::FarmTip);
    EXPECT_EQ(Asked<C2L_SettingCommand>().TipsSetting->FarmTipState, 0);
    EXPECT_FALSE(Mine().TipState(SettingController::FarmTip) || Mine().TipState(SettingController::ShopTip));
    Mine().ReqSetting(SettingController::Retinue);
    const auto follower = Asked<C2L_SettingCommand>();
    EXPECT_EQ(follower.SettingModule, Msg::SettingModule::Retinue);
    ASSERT_TRUE(follower.RetinueSetting);
    EXPECT_EQ(follower.RetinueSetting->CharacterTipState, 0);
    EXPECT_EQ(follower.RetinueSetting->UpdateTime, 20'001 * kDay);
    EXPECT_FALSE(Mine().TipState(SettingController::Retinue));
}

TEST_F(Settings, AskBeforeSpendingAsTheServerSays) {
    EXPECT_TRUE(Mine().TipState(SettingController::ShopTip));  // nothing is known yet
    const auto says = [&](int state, int64_t until) {
        Say<L2C_SettingInfoCommand>([&](auto& reply) {
            reply.TipsSetting = std::make_shared<Msg::TipsSetting>();
            reply.TipsSetting->ShopTipState = state;
            reply.TipsSetting->UpdateTime = until;
        });
        return Mine().TipState(SettingController::ShopTip);
    };
    EXPECT_TRUE(says(1, kElevenPm + kDay));
    EXPECT_TRUE(says(1, kElevenPm - kDay));
    EXPECT_TRUE(says(0, kElevenPm - kDay));  // yesterday's silence is over
    EXPECT_FALSE(says(0, kElevenPm + kDay));

    // A change that the server refuses changes nothing.
    const auto answers = [&](int result, int state) {
        Say<L2C_SettingCommand>([&](auto& reply) {
            reply.RetCode = result;
            reply.SettingModule = Msg::SettingModule::DailyTips;
            reply.TipsSetting = std::make_shared<Msg::TipsSetting>();
            reply.TipsSetting->ShopTipState = state;
        });
        return Mine().TipsSetting()->ShopTipState;
    };
    EXPECT_EQ(answers(1, 7), 0);
    EXPECT_EQ(answers(0, 7), 7);
}

TEST_F(Settings, StaySilentAfterTheNextLogin) {
    const std::array kinds{SettingController::ShopTip, SettingController::Retinue, SettingController::Summon};
    const auto silent = [&] { return std::ranges::count_if(kinds, [](int kind) { return !Mine().TipState(kind); }); };
    EXPECT_EQ(silent(), 0);
    Say<L2C_SettingInfoCommand>([](auto& reply) {
        reply.TipsSetting = std::make_shared<Msg::TipsSetting>();
        reply.RetinueSetting = std::make_shared<Msg::RetinueSetting>();
        reply.TipsSetting->UpdateTime = reply.RetinueSetting->UpdateTime = 20'001 * kDay;
        reply.OtherSetting = std::make_shared<Msg::OtherSetting>();
        reply.OtherSetting->Data[SettingController::Summon] = 20'001 * kDay;
    });
    EXPECT_EQ(silent(), 3);
    At(20'001 * kDay + 2);
    EXPECT_EQ(silent(), 0);
}

TEST_F(Settings, SwitchTheSound) {
    Game::AudioMgr().SetVolume(0);
    auto* window = Game::WindowsMgr().ShowWindow<SettingWnd>();
    ASSERT_TRUE(Shown<SettingWnd>());
    engine::Node* voice = window->gameObject()->Find("Voice");
    EXPECT_TRUE(voice->Find("Cloes")->ActiveSelf());
    EXPECT_FALSE(voice->Find("Open")->ActiveSelf());
    for (const float volume : {1.0f, 0.0f, 1.0f}) {
        Click(voice);
        EXPECT_EQ(AudioManager::SoundVolume(), volume);
        EXPECT_EQ(voice->Find("Open")->ActiveSelf(), volume > 0);
        EXPECT_EQ(voice->Find("Cloes")->ActiveSelf(), volume == 0);
    }
    Click(window->gameObject()->Find("Button_Cloese"));
    EXPECT_FALSE(window->IsVisible());
}

TEST_F(Settings, OpenTheConsoleToWhoKnowsTheCode) {
    GameSetup::instance().GmCode = "lantern";
    auto& console = Game::Get<GMController>();
    EXPECT_FALSE(console.SetState(2002, "lantern") || console.SetState(2001, "Lantern") || console.OpenGm);
    EXPECT_TRUE(console.SetState(2001, "lantern") && console.OpenGm);
    GameSetup::instance().GmCode.clear();
    console.Reset();
    EXPECT_FALSE(console.SetState(2001, "") || console.OpenGm);
}

TEST_F(Settings, SendWhatTheConsoleDoesNotKnowItself) {
    auto* window = Game::WindowsMgr().ShowWindow<GMWnd>();
    const auto stays = [&](const std::string& line) {
        if (!window->IsVisible()) Game::WindowsMgr().ShowWindow<GMWnd>();
        EXPECT_TRUE(Shown<GMWnd>());
        window->gameObject()->Find<engine::InputField>("InputField")->SetText(line);
        Click(window->gameObject()->Find("Button_Mid"));
        return window->IsVisible();
    };
    auto& clock = Game::Get<HeartBeatController>();
    EXPECT_TRUE(stays("heart stop") && clock.DebugStopHeart);
    EXPECT_TRUE(stays("heart") && !clock.DebugStopHeart);
    for (const char* line : {"guide:abc", "guide:1:x", "guide:action:", "guide:99999999999"})
        EXPECT_TRUE(stays(line)) << line;
    for (const char* line : {"guide:12", "guide:12:3", "guide:action:52"}) {
        EXPECT_FALSE(stays(line)) << line;
        Game::Get<GuideController>().ResetGuide();
    }
    EXPECT_FALSE(stays("guide:clear"));
    Asked<C2L_SetGuideFlagCommand>();
    EXPECT_TRUE(stays(" add 5 "));
    EXPECT_EQ(Asked<C2L_GMTool>().GmParam, " add 5 ");
}

}  // namespace VurHotfixRunTime
