#pragma once
#include "framework/Provided.h"
#include "ui/boxes/MessageBoxWnd.h"

namespace engine {
class Toggle;
}

namespace VurHotfixRunTime {

// What this window asks of the features above (Provided.h).
namespace Features {
// Silences a kind of question for today: 1 the shop's, 2 the farm's, 3 the followers', any other number a new kind.
inline Provided<void(int kind)> SilenceTip = OrPending("SettingController::ReqSetting");
}  // namespace Features

// A question that the player can silence for the rest of the day.
//
//   ConfirmBoxWnd::ShowConFirmBox("花费 20 金币刷新商店？", ConfirmBoxWnd::Shop, [this] { ReqRefresh(); }, [] {});
class ConfirmBoxWnd final : public BoxWnd {
public:
    using EStyle = VurHotfixRunTime::EStyle;
    // The kind of question that the toggle silences; any other number is a kind of its own in the player's settings.
    static constexpr int None = 0, Shop = 1, Farm = 2, Follower = 3;

    bool IsLoadAsync() const override { return true; }
    // Asks a question. The cancel button shows only when a cancel handle is given.
    static void ShowConFirmBox(const std::string& content, int setting = None, Handle confirmHandle = {},
                               Handle cancelHandle = {}, EStyle style = EStyle::All,
                               const std::string& hint = "今日不再提示");

protected:
    void AfterInit() override;

private:
    engine::Toggle* mHint = nullptr;
    engine::Text* mHintText = nullptr;
};

}  // namespace VurHotfixRunTime
