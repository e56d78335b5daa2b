#pragma once
#include "ui/framework/WindowBase.h"

namespace engine {
class Canvas;
}

namespace VurHotfixRunTime {

class PVEGameBuilder;
namespace ChatEvent {
struct ChatBroadcastEvent;
}

// Holds the pages that lie over a dungeon run and its fights. Each page updates itself.
class FightMainBaseWnd final : public WindowBase {
public:
    FightMainBaseWnd() { SetWindowType(EWindowType::Main); }
    void InitData(const PVEGameBuilder* builder) { mPVEGameBuilder = builder; }

    // Draws the chat button this many sorting orders above the window, so that nothing covers it.
    void setCanvas(int order);
    void ShowMovingTips(bool show) { SetActive("MovingTips", show); }
    // Starts a guide for new players if one is due: to the first turn, or to a character that breaks down or excels.
    static void StartFightGuide();

protected:
    void AfterInit() override;
    void InitSubWindow() override;
    void AfterShow() override;
    void BeforeClose() override;
    void BeforeDestory() override { mTasks.Clear(); }

private:
    engine::Task<> ShowPages();
    void OnFightingStart();
    void OnFightingFinish();
    void OnBroadcast(const ChatEvent::ChatBroadcastEvent& event);
    bool TeachFirstFight();
    const PVEGameBuilder* mPVEGameBuilder = nullptr;
    engine::Ref<engine::Canvas> mChat;
    bool mIsTaught = false;
    std::vector<WindowBase*> mPages;
    engine::TaskScope mTasks;
};

}  // namespace VurHotfixRunTime
