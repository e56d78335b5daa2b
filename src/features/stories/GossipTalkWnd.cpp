#include "features/stories/GossipTalkWnd.h"

#include "ui/Window.h"

namespace VurHotfixRunTime {

static const auto sType = Describe<GossipTalkWnd, WindowBase>();

void GossipTalkWnd::InitData(const std::string& text, std::function<void()> callBack, const std::string& background) {
    m_str = text;
    m_callBack = std::move(callBack);
    m_bgName = background.empty() ? "NPC-bugua" : background;
}

void GossipTalkWnd::AfterInit() {
    RegisterEventClick("Image_Mask", [this] {
        const auto callBack = std::exchange(m_callBack, {});
        Close();  // closes before the callback, which may open this window again
        if (callBack) callBack();
    });
}

void GossipTalkWnd::AfterShow() {
    SetText("Text_Content", m_str);
    SetPicture("bg (1)", "BuildingAltas3", m_bgName);
}

}  // namespace VurHotfixRunTime
