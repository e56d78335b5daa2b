#include "engine/FrameLoop.h"

#include "engine/Log.h"
#include "engine/Scene.h"
#include "engine/Time.h"

namespace engine {

namespace {
Signal<>& polling = *new Signal<>;
Signal<>& arranging = *new Signal<>;
Signal<>& drawing = *new Signal<>;
float fixedRest = 0;
}  // namespace

Signal<>& FrameLoop::Polling() { return polling; }
Signal<>& FrameLoop::Arranging() { return arranging; }
Signal<>& FrameLoop::Drawing() { return drawing; }

void FrameLoop::Step(float delta) {
    Time::Advance(delta);
    Scene::BeginFrame();
    Guarded("polling", [] { polling(); });
    // A long frame (a load, a laptop lid) is not caught up on step by step.
    fixedRest = std::min(fixedRest + Time::Delta(), Time::FixedDelta() * 8);
    for (; fixedRest >= Time::FixedDelta(); fixedRest -= Time::FixedDelta()) Scene::FixedUpdate();
    Scene::Update();
    Guarded("waiting", [] { ResumeWaiting(); });
    Scene::LateUpdate();
    Guarded("layout", [] { arranging(); });
    Guarded("drawing", [] { drawing(); });
    Guarded("end of frame", [] { ResumeEndOfFrame(); });
    Scene::EndFrame();
}

}  // namespace engine
