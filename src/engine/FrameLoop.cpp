#include "engine/FrameLoop.h"

#include "engine/FrameWatch.h"
#include "engine/Log.h"
#include "engine/Outside.h"
#include "engine/Scene.h"
#include "engine/Time.h"

namespace engine {

namespace {
float fixedRest = 0;
}  // namespace

// The signals are made on first use, because components join while the program loads, and never destroyed.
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

Signal<>& FrameLoop::Resting() {
    static Signal<>& resting = *new Signal<>;
    return resting;
}

namespace {

// Runs one part of the frame. An error that escapes it is logged, and the frame goes on.
void Do(std::string_view part, const std::function<void()>& work) {
    RunGuarded(part, work);
    FrameWatch::EndPart(part);
}

// Runs eight fixed steps at most: of a longer frame (a load, a closed laptop) the rest of the time is dropped.
void TakeFixedSteps() {
    fixedRest = std::min(fixedRest + Time::Delta(), Time::FixedDelta() * 8);
    for (; fixedRest >= Time::FixedDelta(); fixedRest -= Time::FixedDelta()) Scene::FixedUpdate();
}

}  // namespace

void FrameLoop::Step(float delta) {
    constexpr double kLittle = 0.5;  // milliseconds of work: a shorter frame has time left for Resting
    const double began = FrameWatch::WorkTime();
    FrameWatch::BeginFrame();
    Time::Advance(delta);
    Do("change of scene", Scene::BeginFrame);
    Do("polling", [] { Polling()(); });
    Do("input", [] { Listening()(); });
    Do("fixed steps", TakeFixedSteps);
    Do("update", Scene::Update);
    Do("waiting", ResumeWaiting);
    Do("late update", Scene::LateUpdate);
    Do("layout", [] { Arranging()(); });
    Do("drawing", [] { Drawing()(); });
    Do("end of frame", ResumeEndOfFrame);
    Do("what was destroyed", Scene::EndFrame);
    if (Outside::IsSimulated() || FrameWatch::WorkTime() - began < kLittle)
        Do("what can be done ahead", [] { Resting()(); });
    FrameWatch::EndFrame();
}

}  // namespace engine
