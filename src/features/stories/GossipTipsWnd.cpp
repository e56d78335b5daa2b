#include "features/stories/GossipTipsWnd.h"

#include "engine/Tween.h"
#include "engine/ui/Canvas.h"
#include "features/stories/GossipController.h"
#include "tables/catalogue/Tasks.h"
#include "ui/Window.h"

namespace VurHotfixRunTime {

static const auto sType = Describe<GossipTipsWnd, WindowBase>();
static const auto sStoryType = Describe<MessageTipsWnd_Gossip, WindowBase>();

void GossipTipsWnd::AfterShow() {
    m_closeTime = m_state ? 3 : 2;
    SetActive("CTTips", !m_state);
    engine::Node* stamp = Find("Over");
    SetActive(stamp, m_state);
    if (!m_state || !stamp) return;
    constexpr float kStrike = 0.1f, kStands = 1.1f, kFades = 0.25f;
    stamp->SetLocalScale({5, 5, 1});
    engine::ScaleTo(stamp, engine::Vec3::One(), kStrike).SetRealTime();
    engine::SetOpacity(stamp, 0);
    engine::FadeTo(stamp, 1, kStrike).SetRealTime().OnComplete([stamp = engine::Ref(stamp)] {
        if (stamp) engine::FadeTo(stamp, 0, kFades).SetDelay(kStands).SetRealTime();
    });
}

void GossipTipsWnd::Update(float deltaTime) {
    m_closeTime -= deltaTime;
    if (m_closeTime <= 0) Close();
}

void MessageTipsWnd_Gossip::AfterInit() {
    RegisterEventClick("Button_Close", [this] { Close(); });
}

void MessageTipsWnd_Gossip::AfterShow() {
    const auto& gossip = Game::Get<GossipController>();
    const StoryBase* story = StoryBaseManager::instance().Find(gossip.StoryId());
    SetText("Text", story ? story->content : "");
    SetActive("Finish", gossip.IsStoryFinished());
}

}  // namespace VurHotfixRunTime
