#include "world/builders/GameBuilderBase.h"

#include "engine/system/Input.h"

namespace VurHotfixRunTime {

void GameToucherBase::Update(float deltaTime) {
    const engine::Vec2 position = engine::Input::PointerPosition();
    if (engine::Input::PointerDown() && !engine::Input::OverUI(position))
        Touched(position);
    else if (engine::Input::PointerUp())
        TouchEnd();
}

}  // namespace VurHotfixRunTime
