#include "engine/FrameLoop.h"

#include "engine/Log.h"
#include "engine/Scene.h"
#include "engine/Time.h"

namespace engine {

namespace {
float fixedRest = 0;
}  // namespace

// Made on first use and never destroyed: components join while the program loads.
Signal<>& FrameLoop::Polling() {
    static Signal<>& polling = *new Signal<>;
    return polling;
}
Signal<>& FrameLoop::Listening() {
    static Signal<>& listening = *new Signal<>;
    return listening;
}
Signal<>& FrameLoop::Arranging() {
    static Signal<>& arranging = *new Signal<>;
    return arranging;
}
Signal<>& FrameLoop::Drawing() {
    static Signal<>& drawing = *new Signal<>;
    return drawing;
}

void FrameLoop::Step(float delta) {
    Time::Advance(delta);
    Scene::BeginFrame();
    Guarded("polling", [] { Polling()(); });
    Guarded("input", [] { Listening()(); });
    // A long frame (a load, a laptop lid) is not caught up on step by step.
    fixedRest = std::min(fixedRest + Time::Delta(), Time::FixedDelta() * 8);
    for (; fixedRest >= Time::FixedDelta(); fixedRest -= Time::FixedDelta()) Scene::FixedUpdate();
    Scene::Update();
    Guarded("waiting", [] { ResumeWaiting(); });
    Scene::LateUpdate();
    Guarded("layout", [] { Arranging()(); });
    Guarded("drawing", [] { Drawing()(); });
    Guarded("end of frame", [] { ResumeEndOfFrame(); });
    Scene::EndFrame();
}

}  // namespace engine
