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

// Frames a dungeon run, in and out of fights. Its pages follow the run and the fight by themselves.
class FightMainBaseWnd final : public WindowBase {
public:
    FightMainBaseWnd() { SetWindowType(EWindowType::Main); }
    void InitData(const PVEGameBuilder* builder) { mPVEGameBuilder = builder; }

    // Lifts the chat button over what covers the screen: this many orders above the window.
    void setCanvas(int order);
    void ShowMovingTips(bool show) { SetActive("MovingTips", show); }
    // Explains to the player, once, what to do in a first turn.
    static void Explain();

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
