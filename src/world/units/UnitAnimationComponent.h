#pragma once
#include "engine/Node.h"
#include "engine/Task.h"
#include "framework/assets/HeldBundle.h"
#include "framework/objects/Entity.h"

namespace engine {
class Skeleton;
}

namespace VurHotfixRunTime {

class Unit;

// Loads and animates a unit's skeleton. Settings made before it is loaded are applied then, except colours.
class UnitAnimationComponent final : public VurHotfixFramework::Component {
public:
    using LoadedHandler = std::function<void(Unit*)>;

    void Awake();
    void Dispose() override;

    // Plays a clip of the skeleton. scale: true follows the game's time scale, false plays in real time.
    void PlayAnimation(const std::string& animationName, bool loop, bool scale = true);
    const std::string& AnimationName() const { return mAnimationName; }
    void SetOrder(int order);
    void SetFlipX(bool flip);
    void SetColor(engine::Color color);
    void MakeGray(bool enable);

    engine::Skeleton* Animation() const;  // null until it is loaded
    bool IsLoaded() const { return mIsLoaded; }
    LoadedHandler LoadedHandle;  // runs once, when the skeleton is loaded

private:
    engine::Task<> LoadAnimationData();

    HeldBundle mBundle;
    engine::Ref<engine::Skeleton> mAnimation;
    std::string mAnimationName = "idle_atk";
    bool mFlipX = false, mIsLoaded = false;
    int mOrder = 0;
    engine::TaskScope mLoad;
};

}  // namespace VurHotfixRunTime
