#pragma once
#include "engine/Component.h"
#include "engine/Math.h"
#include "engine/Tween.h"

namespace VurHotfixRunTime {

// <PopUpWnd/> on a panel lets it grow and fade in whenever it appears. from="0 -80, 300 0" lists how far from its place
// the panel can start to move: it starts at the first when it appears, at another one after Play(index).
class PopUpWnd final : public engine::Copied<PopUpWnd> {
public:
    std::vector<engine::Vec2> GeneratePos;
    float Timer = 0.5f;
    bool DefaultStatus = true;  // plays whenever the panel appears
    engine::Ease Ease = engine::Ease::InOutBack;

    void Play(int index);
    void OnCreate() override;
    void OnEnable() override {
        if (DefaultStatus) Play(0);
    }
    void OnDisable() override;

private:
    engine::Vec3 mTargetPos;
};

}  // namespace VurHotfixRunTime
