#include "login/SettingController.h"

#include "clock/HeartBeatController.h"
#include "framework/AtLogin.h"
#include "framework/OnCommand.h"
#include "framework/SendCommand.h"
#include "protocol/SettingCommands.h"
#include "startup/Logger.h"
#include "ui/shared/Features.h"

namespace VurHotfixRunTime {

struct SettingController::Replies {
    static inline const OnCommand<&SettingController::OnSettingInfo> sSettingInfo;
    static inline const OnCommand<&SettingController::OnSetting> sSetting;
};

namespace {

const AtLogin<L2C_SettingInfoCommand, &SettingController::ReqSettingInfo> sSettingInfoAtLogin{4};

using Msg::SettingModule;
constexpr int64_t kDay = 86'400'000;  // milliseconds

const Provides sSilenceTip(Features::SilenceTip, [](int kind) { Game::Get<SettingController>().ReqSetting(kind); });

}  // namespace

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

void SettingController::OnSettingInfo(const L2C_SettingInfoCommand& reply) {
    Logger::Log("OnSettingInfo");
    mChatSetting = reply.Data->ChatSetting;
    mTipsSetting = reply.Data->TipsSetting;
    mRetinueSetting = reply.Data->RetinueSetting;
    SetOther(reply.Data->OtherSetting);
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
    Logger::Log("ReqSetting");
    const int64_t now = HeartBeatController::MSecond();
    OtherSetting().Data[key] = key == SkipGuide ? now + 365 * kDay : (now / kDay + 1) * kDay;
    SendCommand<C2L_SettingCommand>([&](auto& message) {
        message.SettingModule = SettingModule::OtherSetting;
        message.OtherSetting = mOtherSetting;
    });
}

void SettingController::OnSetting(const L2C_SettingCommand& reply) {
    Logger::Log("OnSetting");
    const auto& answer = *reply.Data;
    if (answer.RetCode != 0) return;
    switch (answer.SettingModule) {
        case SettingModule::ChatSetting: mChatSetting = answer.ChatSetting; break;
        case SettingModule::DailyTips: mTipsSetting = answer.TipsSetting; break;
        case SettingModule::Retinue: mRetinueSetting = answer.RetinueSetting; break;
        case SettingModule::OtherSetting: SetOther(answer.OtherSetting); break;
        default: Logger::LogErrorFormat("SettingModule:{0} is null", answer.SettingModule);
    }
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
        // Until the settings have arrived, nothing is spent without a question.
        case ShopTip: return !mTipsSetting || (mTipsSetting->ShopTipState == 1 && TipsSetRefreshTimer(key));
        case FarmTip: return !mTipsSetting || (mTipsSetting->FarmTipState == 1 && TipsSetRefreshTimer(key));
        case Retinue: return !mRetinueSetting || (mRetinueSetting->CharacterTipState == 1 && TipsSetRefreshTimer(key));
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
