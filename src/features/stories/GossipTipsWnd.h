#pragma once
#include "ui/framework/WindowBase.h"

namespace VurHotfixRunTime {

// Tells for a moment that the run has a story of the tavern, or shows a stamp when the story begins or is over.
class GossipTipsWnd final : public WindowBase {
public:
    GossipTipsWnd() { SetWindowType(EWindowType::Tips); }
    void InitData(bool state) { m_state = state; }

protected:
    void AfterShow() override;
    void Update(float deltaTime) override;

private:
    bool m_state = false;  // true: shows the stamp; false: shows the notice
    float m_closeTime = 0;
};

// Shows the text of this dungeon run's story again.
class MessageTipsWnd_Gossip final : public WindowBase {
public:
    MessageTipsWnd_Gossip() { SetWindowType(EWindowType::Tips); }

protected:
    void AfterInit() override;
    void AfterShow() override;
};

}  // namespace VurHotfixRunTime
