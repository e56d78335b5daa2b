#pragma once
#include "framework/commands/SendOnce.h"
#include "ui/framework/WindowBase.h"
#include "ui/widgets/UITypewriter.h"

namespace VurHotfixRunTime {

struct StoryGetEvent;

// The tavern's page for stories: two people sell them, one knows how they end.
class GossipWnd final : public WindowBase {
public:
    void InitData(int) {}  // ignores the tab that a caller names: this page has none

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
    std::array<std::string, 3> mTalkIcons;  // names of the speakers' pictures
    engine::Node* m_message = nullptr;      // shows the story just bought
    UITypewriter mTyping{0.05f};
    SendOnce mBuying;
};

}  // namespace VurHotfixRunTime
