#pragma once
#include "ui/framework/WindowBase.h"

namespace VurHotfixRunTime {

// Says for a moment that a story of the tavern runs here, or stamps it when it begins or is over.
class GossipTipsWnd final : public WindowBase {
public:
    GossipTipsWnd() { SetWindowType(EWindowType::Tips); }
    void InitData(bool state) { m_state = state; }

protected:
    void AfterShow() override;
    void Update(float deltaTime) override;

private:
    bool m_state = false;  // a stamp, not a notice
    float m_closeTime = 0;
};

// The story of this dungeon run, to read again.
class MessageTipsWnd_Gossip final : public WindowBase {
public:
    MessageTipsWnd_Gossip() { SetWindowType(EWindowType::Tips); }

protected:
    void AfterInit() override;
    void AfterShow() override;
};

}  // namespace VurHotfixRunTime
