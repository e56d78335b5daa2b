#include "features/arena/competition/Segments.h"

#include "ui/Window.h"

namespace VurHotfixRunTime {

void ShowSegmentExp(engine::Node* bar, int segment, int experience) {
    const auto* next = SegmentBaseManager::instance().Find(segment + 1);
    auto* slider = bar->Get<engine::Slider>();
    auto* text = bar->Find<engine::Text>("Text");
    if (next && next->exp > 0) return ShowRatio(slider, experience, next->exp, text);
    ShowRatio(slider, 1, 1);
    text->SetText(engine::Format("{0}", experience));
}

}  // namespace VurHotfixRunTime
