#include "world/builders/GameBuilderBase.h"

#include "world/builders/TouchHelper.h"

namespace VurHotfixRunTime {

void GameToucherBase::Update(float deltaTime) {
    TouchHelper::CheckTouch([this](engine::Vec2 position) { Touched(position); }, [this] { TouchEnd(); });
}

}  // namespace VurHotfixRunTime
