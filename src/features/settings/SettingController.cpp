#include "features/settings/SettingController.h"

#include "clock/HeartBeatController.h"
#include "framework/commands/AtLogin.h"
#include "framework/commands/On.h"
#include "framework/commands/SendCommand.h"
#include "protocol/SettingCommands.h"
#include "startup/basics/Spans.h"
#include "startup/log/Logger.h"
#include "ui/boxes/ConfirmBoxWnd.h"

namespace VurHotfixRunTime {

namespace {

const AtLogin<L2C_SettingInfoCommand, &SettingController::ReqSettingInfo> sSettingInfoAtLogin{4};

using Msg::SettingModule;

int64_t NextMidnight() { return (HeartBeatController::MSecond() / kDay + 1) * kDay; }

// Returns new settings, valid until midnight, by which every question is asked.
std::shared_ptr<Msg::TipsSetting> AllTips() {
    auto tips = std::make_shared<Msg::TipsSetting>();
    tips->UpdateTime = NextMidnight();
    tips->ShopTipState = tips->FarmTipState = tips->DrawTipState = 1;
    return tips;
}

const Provides sSilenceTip(Features::SilenceTip, [](int kind) { Game::Get<SettingController>().ReqSetting(kind); });

}  // namespace

struct SettingController::Replies {
    static inline const Handlers sAll{
        On<L2C_SettingInfoCommand>{[](SettingController& me, const auto& reply) {
            me.mChatSetting = reply.ChatSetting;
            me.mTipsSetting = reply.TipsSetting;
            me.mRetinueSetting = reply.RetinueSetting;
            me.SetOther(reply.OtherSetting);
        }},
        On<L2C_SettingCommand>{
            {.isQuiet = true},
            [](SettingController& me, const auto& reply) {
                switch (reply.SettingModule) {
                    case SettingModule::ChatSetting: me.mChatSetting = reply.ChatSetting; break;
                    case SettingModule::DailyTips: me.mTipsSetting = reply.TipsSetting; break;
                    case SettingModule::Retinue: me.mRetinueSetting = reply.RetinueSetting; break;
                    case SettingModule::OtherSetting: me.SetOther(reply.OtherSetting); break;
                    default: Logger::LogErrorFormat("SettingModule:{0} is null", reply.SettingModule);
                }
            },
        },
    };
};

void SettingController::Reset() {
    ControllerBase::Reset();
    mChatSetting = nullptr;
    mTipsSetting = nullptr;
    mRetinueSetting = nullptr;
}

void SettingController::ReqSettingInfo() {
    Logger::Log("ReqSettingInfo");
    SendCommand<C2L_SettingInfoCommand>();
}

void SettingController::ReqSetting(SettingModule module, std::shared_ptr<Msg::ChatSetting> chatSetting,
                                   std::shared_ptr<Msg::TipsSetting> tipsSetting,
                                   std::shared_ptr<Msg::RetinueSetting> retinueSetting) {
    Logger::Log("ReqSetting");
    SendCommand<C2L_SettingCommand>([&](auto& message) {
        message.SettingModule = module;
        if (module == SettingModule::ChatSetting) message.ChatSetting = chatSetting;
        if (module == SettingModule::DailyTips) message.TipsSetting = tipsSetting;
        if (module == SettingModule::Retinue) message.RetinueSetting = retinueSetting;
    });
}

void SettingController::ReqSetting(int key) {
    switch (key) {
        case ShopTip:
        case FarmTip:
            mTipsSetting = TipsSetRefreshTimer(key) ? std::make_shared<Msg::TipsSetting>(*mTipsSetting) : AllTips();
            (key == ShopTip ? mTipsSetting->ShopTipState : mTipsSetting->FarmTipState) = 0;
            return ReqSetting(SettingModule::DailyTips, {}, mTipsSetting);
        case Retinue:
            mRetinueSetting = mRetinueSetting ? std::make_shared<Msg::RetinueSetting>(*mRetinueSetting)
                                              : std::make_shared<Msg::RetinueSetting>();
            mRetinueSetting->UpdateTime = NextMidnight();
            mRetinueSetting->CharacterTipState = 0;
            return ReqSetting(SettingModule::Retinue, {}, {}, mRetinueSetting);
        default: break;
    }
    OtherSetting().Data[key] = key == SkipGuide ? HeartBeatController::MSecond() + 365 * kDay : NextMidnight();
    SendCommand<C2L_SettingCommand>([&](auto& message) {
        message.SettingModule = SettingModule::OtherSetting;
        message.OtherSetting = mOtherSetting;
    });
}

Msg::OtherSetting& SettingController::OtherSetting() {
    if (!mOtherSetting) mOtherSetting = std::make_shared<Msg::OtherSetting>();
    return *mOtherSetting;
}

void SettingController::SetOther(const std::shared_ptr<Msg::OtherSetting>& other) {
    mOtherSetting = other ? std::make_shared<Msg::OtherSetting>(*other) : nullptr;
}

bool SettingController::TipState(int key) {
    switch (key) {
        case None: return true;
        // Without valid settings the questions are asked: nothing is spent without a question.
        case ShopTip: return !TipsSetRefreshTimer(key) || mTipsSetting->ShopTipState == 1;
        case FarmTip: return !TipsSetRefreshTimer(key) || mTipsSetting->FarmTipState == 1;
        case Retinue: return !TipsSetRefreshTimer(key) || mRetinueSetting->CharacterTipState == 1;
        default: break;
    }
    const int64_t* silentUntil = OtherSetting().Data.Find(key);
    return !silentUntil || HeartBeatController::MSecond() > *silentUntil;
}

bool SettingController::TipsSetRefreshTimer(int key) const {
    const int64_t now = HeartBeatController::MSecond();
    if (key == Retinue) return mRetinueSetting && now < mRetinueSetting->UpdateTime;
    return mTipsSetting && now < mTipsSetting->UpdateTime;
}

}  // namespace VurHotfixRunTime
