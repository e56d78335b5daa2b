#pragma once
#include "ui/framework/WindowBase.h"

namespace VurHotfixRunTime {

// Shows one line of a story-teller, over his picture. A touch closes the window and calls back.
class GossipTalkWnd final : public WindowBase {
public:
    GossipTalkWnd() { SetWindowType(EWindowType::Tips); }
    void InitData(const std::string& text, std::function<void()> callBack, const std::string& background);

protected:
    void AfterInit() override;
    void AfterShow() override;

private:
    std::string m_str, m_bgName;
    std::function<void()> m_callBack;
};

}  // namespace VurHotfixRunTime
