// Measures events from firing to delivery: 100,000 of them are to take 20 ms at most.
#include <benchmark/benchmark.h>

#include "framework/events/EventManager.h"

namespace {

struct Moved {
    int64_t unit;
    float x, y;
};

void QueuedEvents(benchmark::State& state) {
    VurHotfixFramework::EventManager events;
    int64_t sum = 0;
    events.Subscribe<Moved>([&](const Moved& event) { sum += event.unit; });
    for (auto _ : state) {
        for (int64_t i = 0; i < state.range(0); ++i) events.Fire(Moved{i, 1, 2});
        events.Update(0);
    }
    benchmark::DoNotOptimize(sum);
}
BENCHMARK(QueuedEvents)->Arg(100'000)->Unit(benchmark::kMillisecond);

}  // namespace
