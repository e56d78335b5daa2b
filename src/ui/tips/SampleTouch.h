#pragma once
#include "engine/RectTransform.h"
#include "framework/Game.h"
#include "ui/framework/WindowsManager.h"

namespace VurHotfixRunTime {

// What a tip's sample stands beside, from the middle of the screen.
inline engine::Node* SampleTouch(engine::Vec2 at = {-300, 120}) {
    engine::Node* touched = engine::Node::Create("touched", Game::WindowsMgr().WindowsRoot());
    touched->Add<engine::RectTransform>()->SetAnchoredPosition(at);
    return touched;
}

}  // namespace VurHotfixRunTime
