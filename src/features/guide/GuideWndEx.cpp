#include "features/guide/GuideWndEx.h"

#include "engine/RectTransform.h"
#include "engine/system/Input.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Pointer.h"
#include "features/stories/StoryController.h"
#include "ui/Window.h"

namespace VurHotfixRunTime {

static const auto sType = Describe<GuideWndEx, WindowBase>();

void GuideWndEx::AfterShow() {
    constexpr int kBelowPopups = 399;  // lets the loot of a fight cover this window
    SetCanvsSortOrder(kBelowPopups);
    SetActive("GoOnWnd", !room);
    SetActive("Direction", !room);
    SetActive("Direction2", room);
}

// Hides all hints during a talk, as they would cover whoever speaks. Hides the arrow once it is touched; the room
// handles the same touch.
void GuideWndEx::Update(float) {
    const bool isTalking = Game::Get<StoryController>().IsTalking();
    SetActive(gameObject(), !isTalking);
    if (isTalking || !room || !engine::Input::PointerDown() || engine::Pointer::IsSecondTouch()) return;
    const engine::Node* focus = Find("Image_Focus", Find("Direction2"));
    const auto place = engine::Canvas::ScreenToLocal(focus, engine::Input::PointerPosition());
    if (place && focus->Rect()->LocalRect().Contains(*place)) SetActive("Direction2", false);
}

}  // namespace VurHotfixRunTime
