#include <SDL.h>
#include <benchmark/benchmark.h>

#include "engine/FrameLoop.h"
#include "engine/RectTransform.h"
#include "engine/Scene.h"
#include "engine/Time.h"
#include "engine/draw/Font.h"
#include "engine/system/Application.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/DrawScene.h"
#include "engine/ui/Graphic.h"

using namespace engine;

// Measures one frame of a busy screen: 2,000 visible nodes of the user interface and 50 moving figures.
namespace {

constexpr int kRows = 400, kFigures = 50, kParts = 20;

// Draws as many turned pictures as a figure has.
class Figure final : public Copied<Figure, Drawable> {
public:
    Texture* texture = nullptr;
    void Draw(DrawList& list) const override {
        list.Use(texture);
        const Matrix& world = node()->ToWorld();
        for (int part = 0; part < kParts; ++part) {
            const Matrix place =
                world * Matrix::From({static_cast<float>(part % 4) * 8, static_cast<float>(part / 4) * 12, 0},
                                     Quaternion::Euler({0, 0, Turn(part)}), Vec3::One());
            list.Quad({place.Point({-8, -8}), place.Point({-8, 8}), place.Point({8, 8}), place.Point({8, -8})},
                      {0, 0, 1, 1}, {});
        }
    }

private:
    static float Turn(int part) { return static_cast<float>(Time::UnscaledNow() * 40) + static_cast<float>(part) * 9; }
};

Node* Add(Node* parent, Vec2 place, Vec2 size) {
    Node* node = Node::Create("node", parent);
    auto* rect = node->Add<RectTransform>();
    rect->SetSizeDelta(size);
    rect->SetAnchoredPosition(place);
    return node;
}

class Screen {
public:
    Screen() {
        Application::Start({.headless = true});
        mTexture =
            std::make_unique<Texture>("", SDL_CreateRGBSurfaceWithFormat(0, 48, 48, 32, SDL_PIXELFORMAT_ARGB8888));
        mSprite = std::make_unique<Sprite>("", mTexture.get(), Rect{0, 0, 48, 48});
        mSprite->left = mSprite->right = mSprite->top = mSprite->bottom = 12;
        Node* canvas = Canvas::CreateScreen("Canvas", Layers::Number("UI"))->node();
        for (int row = 0; row < kRows; ++row) AddCell(canvas, row);
        for (int figure = 0; figure < kFigures; ++figure)
            Add(canvas, {static_cast<float>(figure % 10) * 100 - 450, static_cast<float>(figure / 10) * 100 - 200}, {})
                ->Add<Figure>()
                ->texture = mTexture.get();
    }
    ~Screen() { Application::End(); }

private:
    // Adds five nodes: a cell with its frame, icon, number and a mark.
    void AddCell(Node* canvas, int row) {
        Node* cell =
            Add(canvas, {static_cast<float>(row % 20) * 62 - 590, static_cast<float>(row / 20) * 34 - 330}, {60, 32});
        auto* frame = cell->Add<Image>();
        frame->sprite = mSprite.get();
        frame->type = Image::Type::Sliced;
        Add(cell, {-15, 0}, {28, 28})->Add<Image>()->sprite = mSprite.get();
        auto* name = Add(cell, {10, 5}, {40, 16})->Add<Text>();
        name->fontSize = 12;
        name->SetText("物品" + std::to_string(row));
        auto* number = Add(cell, {10, -8}, {40, 16})->Add<Text>();
        number->fontSize = 11;
        number->outline = Color{0, 0, 0, 1};
        number->SetText("x" + std::to_string(row * 7));
        Add(cell, {26, 12}, {6, 6})->Add<Image>()->color = {1, 0, 0, 1};
    }

    std::unique_ptr<Texture> mTexture;
    std::unique_ptr<Sprite> mSprite;
};

// Counts the vertices that it is given, and draws nothing.
struct Blind final : Renderer {
    size_t vertices = 0;
    bool WaitsForPictures() const override { return true; }
    void Resize(int, int) override {}
    void Clear(Color) override {}
    void Draw(const DrawList& list) override { vertices += list.Vertices().size(); }
    void Blur() override {}
    void Present() override {}
    SDL_Surface* Picture() override { return nullptr; }
};

void UpdateAndBuild(benchmark::State& state) {
    const Screen screen;
    Blind renderer;
    for (auto _ : state) {
        Scene::BeginFrame();
        Scene::Update();
        Scene::LateUpdate();
        FrameLoop::Arranging()();
        DrawScene(renderer);
        Scene::EndFrame();
    }
    state.counters["vertices"] = static_cast<double>(renderer.vertices) / static_cast<double>(state.iterations());
}
BENCHMARK(UpdateAndBuild)->Unit(benchmark::kMillisecond);

double ProcessorSeconds() {
    timespec time;
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
    return static_cast<double>(time.tv_sec) + static_cast<double>(time.tv_nsec) * 1e-9;
}

// Opens a window that grows with 60 texts of characters never seen before: at most 4 ms for each of its frames.
void PopUp(benchmark::State& state) {
    Application::Start({.headless = true});
    Node* window = Add(Canvas::CreateScreen("Canvas", Layers::Number("UI"))->node(), {}, {1000, 700});
    for (int row = 0; row < 60; ++row) {
        std::string text;
        for (int letter = 0; letter < 10; ++letter) {
            const int character = 0x4E00 + row * 10 + letter;
            for (const int byte : {0xE0 | character >> 12, 0x80 | (character >> 6 & 0x3F), 0x80 | (character & 0x3F)})
                text += static_cast<char>(byte);
        }
        Add(window, {static_cast<float>(row % 4) * 250 - 375, static_cast<float>(row / 4) * 40 - 300}, {250, 36})
            ->Add<Text>()
            ->SetText(text);
    }
    constexpr int kFrames = 30;
    int frame = 0;
    double worst = 0;
    for (auto _ : state) {
        if (frame % kFrames == 0) Font::Clear();
        const float scale = static_cast<float>(frame++ % kFrames + 1) / kFrames;
        window->SetLocalScale({scale, scale, 1});
        const double before = ProcessorSeconds();
        FrameLoop::Step(1.0f / 60);
        worst = std::max(worst, ProcessorSeconds() - before);
    }
    state.counters["worst_ms"] = worst * 1000;
    Application::End();
}
BENCHMARK(PopUp)->Unit(benchmark::kMillisecond);

void DrawInSoftware(benchmark::State& state) {
    const Screen screen;
    const auto renderer = Renderer::Create(nullptr, 1280, 720);
    for (auto _ : state) DrawScene(*renderer);
}
BENCHMARK(DrawInSoftware)->Unit(benchmark::kMillisecond);

}  // namespace
