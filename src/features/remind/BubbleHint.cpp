/*
 * Finds the bubble on a name plate, sets its text and runs its fades. The node is held by a
 * reference that is tested before use, also in the callbacks, because the plate may vanish while a
 * fade is running.
 */
#include "features/remind/BubbleHint.h"

#include "engine/Node.h"
#include "engine/Tween.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Graphic.h"

namespace VurHotfixRunTime {

BubbleHint::BubbleHint(engine::Node* plate, const std::string& text) : mBubbleItemGo(plate->Find("Bubble")) {
    if (!mBubbleItemGo) return;
    mBubbleItemGo->GetOrAdd<engine::CanvasGroup>()->alpha = 0;
    if (auto* label = mBubbleItemGo->Find<engine::Text>("Text")) label->SetText(text);
}

void BubbleHint::UnShow(bool show) {
    engine::Node* bubble = mBubbleItemGo;
    if (!bubble) return;
    // Ends the fades of an earlier call first; otherwise they would go on changing alpha against
    // the new state.
    engine::KillTweens(bubble);
    bubble->SetActive(show);
    if (!show) {
        bubble->Get<engine::CanvasGroup>()->alpha = 0;
        return;
    }
    // The second fade changes nothing: it keeps the bubble visible for a second.
    FadeTo(bubble, 1, 1.5f).OnComplete([bubble = mBubbleItemGo] {
        if (!bubble) return;
        FadeTo(bubble, 1, 1).OnComplete([bubble] {
            if (bubble) FadeTo(bubble, 0, 1.5f);
        });
    });
}

}  // namespace VurHotfixRunTime
