#pragma once
#include "framework/commands/SendOnce.h"
#include "ui/framework/WindowBase.h"
#include "ui/widgets/UITypewriter.h"

namespace VurHotfixRunTime {

struct StoryGetEvent;

// The corner of the tavern where stories are told: two sell them, one knows how they end.
class GossipWnd final : public WindowBase {
public:
    void InitData(int) {}  // the wanted page of the tavern, which has only this one

protected:
    void AfterInit() override;
    void AfterShow() override;
    void BeforeClose() override;
    void Update(float deltaTime) override { mTyping.Update(deltaTime); }

private:
    void RefreshWnd();
    void ShowNpc(int kind, bool isFinished);
    void OnClickNpc(int kind);
    void AskToBuy(int kind);
    void OnStoryGet(const StoryGetEvent& event);

    std::array<engine::Node*, 3> m_npcs{};
    std::array<std::string, 3> mTalkIcons;  // who stands behind his words
    engine::Node* m_message = nullptr;      // the story just bought
    UITypewriter mTyping{0.05f};
    SendOnce mBuying;
};

}  // namespace VurHotfixRunTime
