#pragma once
#include "engine/RectTransform.h"
#include "framework/Game.h"
#include "ui/framework/WindowsManager.h"

namespace VurHotfixRunTime {

// Makes the touched node for a tip's sample; `at` is its distance from the middle of the screen.
inline engine::Node* SampleTouch(engine::Vec2 at = {-300, 120}) {
    engine::Node* touched = engine::Node::Create("touched", Game::WindowsMgr().WindowsRoot());
    touched->Add<engine::RectTransform>()->SetAnchoredPosition(at);
    return touched;
}

}  // namespace VurHotfixRunTime
