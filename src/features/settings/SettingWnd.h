#pragma once
#include "ui/framework/WindowBase.h"

namespace VurHotfixRunTime {

// The settings: logs out, and turns the sound on or off.
class SettingWnd final : public WindowBase {
protected:
    void AfterInit() override;

private:
    void ShowVoice();
    static void OnLogOut();
    engine::Node* mVoice = nullptr;
};

}  // namespace VurHotfixRunTime
