#include <benchmark/benchmark.h>

#include "engine/FrameLoop.h"
#include "engine/RectTransform.h"
#include "engine/Scene.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/RecyclingList.h"

using namespace engine;

namespace {

Node* Add(Node* parent, Rect place) {
    Node* node = Node::Create("node", parent);
    auto* rect = node->Add<RectTransform>();
    rect->SetAnchors({0, 0}, {0, 0});
    rect->SetOffsets(place.Min(), place.Max());
    node->Add<Image>();
    return node;
}

// Finds what a moving finger touches among 2,000 visible nodes: needed once a frame.
void FindWhatIsTouched(benchmark::State& state) {
    Node* canvas = Canvas::CreateScreen("Screen", Layers::Number("UI"))->node();
    for (int index = 0; index < 2000; ++index)
        Add(canvas, {static_cast<float>(index % 50) * 25, static_cast<float>(index / 50) * 18, 24, 17});
    float x = 0;
    for (auto _ : state) benchmark::DoNotOptimize(HitTest({x = x > 1200 ? 0 : x + 7, 360}));
    Scene::Clear();
}
BENCHMARK(FindWhatIsTouched)->Unit(benchmark::kMicrosecond);

// Draws a frame of a list of 10,000 rows that scrolls fast.
void ScrollLongList(benchmark::State& state) {
    Node* node = Add(Canvas::CreateScreen("Screen", Layers::Number("UI"))->node(), {0, 0, 600, 700});
    const auto cell = Node::CreateTemplate("cell");
    cell->Add<RectTransform>()->SetSize({600, 60});
    for (int part = 0; part < 5; ++part) cell->Add<Image>();
    auto* list = node->Add<RecyclingList>();
    list->SetTemplate(cell.get());
    list->Fill(10000);
    float place = 0;
    for (auto _ : state) {
        node->Get<ScrollView>()->SetPosition({0, place = place > 1 ? 0 : place + 0.0004f});
        FrameLoop::Step(1.0f / 60);
    }
    Scene::Clear();
}
BENCHMARK(ScrollLongList)->Unit(benchmark::kMicrosecond);

}  // namespace
