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

// PERF_FRAMES=FILE: for every frame above PERF_MS (0.5) its begin and end on the monotonic clock, milliseconds of this
// thread's work, and those of each part.
struct Watch {
    static double At(clockid_t clock) {
        timespec t;
        clock_gettime(clock, &t);
        return static_cast<double>(t.tv_sec) * 1e3 + static_cast<double>(t.tv_nsec) * 1e-6;
    }
    static FILE* File() {
        static FILE* file = std::getenv("PERF_FRAMES") ? std::fopen(std::getenv("PERF_FRAMES"), "w") : nullptr;
        return file;
    }
    double begin = 0, cpu = 0, last = 0;
    std::array<double, 11> parts{};
    size_t count = 0;
    Watch() {
        if (!File()) return;
        begin = At(CLOCK_MONOTONIC);
        cpu = last = At(CLOCK_THREAD_CPUTIME_ID);
    }
    void Part() {
        if (!File()) return;
        const double now = At(CLOCK_THREAD_CPUTIME_ID);
        parts[count++] = now - std::exchange(last, now);
    }
    ~Watch() {
        static const double least = std::getenv("PERF_MS") ? std::atof(std::getenv("PERF_MS")) : 0.5;
        if (!File() || last - cpu < least) return;
        std::fprintf(File(), "%.3f %.3f %.3f %.2f", begin, At(CLOCK_MONOTONIC), last - cpu, Time::UnscaledNow());
        for (size_t i = 0; i < count; ++i) std::fprintf(File(), " %.2f", parts[i]);
        std::fprintf(File(), "\n"), std::fflush(File());
    }
};

void FrameLoop::Step(float delta) {
    Watch watch;
    Time::Advance(delta);
    Scene::BeginFrame();
    watch.Part();
    Guarded("polling", [] { Polling()(); });
    watch.Part();
    Guarded("input", [] { Listening()(); });
    watch.Part();
    // A long frame (a load, a laptop lid) is not caught up on step by step.
    fixedRest = std::min(fixedRest + Time::Delta(), Time::FixedDelta() * 8);
    for (; fixedRest >= Time::FixedDelta(); fixedRest -= Time::FixedDelta()) Scene::FixedUpdate();
    watch.Part();
    Scene::Update();
    watch.Part();
    Guarded("waiting", [] { ResumeWaiting(); });
    watch.Part();
    Scene::LateUpdate();
    watch.Part();
    Guarded("layout", [] { Arranging()(); });
    watch.Part();
    Guarded("drawing", [] { Drawing()(); });
    watch.Part();
    Guarded("end of frame", [] { ResumeEndOfFrame(); });
    watch.Part();
    Scene::EndFrame();
    watch.Part();
}

}  // namespace engine
