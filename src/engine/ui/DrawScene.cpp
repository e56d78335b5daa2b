#include "engine/ui/DrawScene.h"

#include "engine/Asset.h"
#include "engine/Node.h"
#include "engine/Time.h"
#include "engine/draw/Font.h"
#include "engine/ui/Stage.h"
#include "engine/world/Camera.h"

namespace engine {

namespace {

void Gather(DrawList& list, const Stage& stage, const Camera& camera) {
    const View view = camera.GetView();
    list.Begin(view);
    list.SetGrey(camera.grey || camera.oldFilm);
    int mask = -1;
    for (const Stage::Item& item : stage.Items()) {
        if (item.opacity <= 0 || !camera.Shows(item.drawable->node()->Layer())) continue;
        if (item.mask != std::exchange(mask, item.mask)) list.Clip(stage.Clip(item, view));
        list.SetOpacity(item.opacity);
        item.drawable->Draw(list);
    }
}

// Adds a brown tint, dark edges and a few scratches that jump about.
void AddOldFilm(DrawList& list, Vec2 screen) {
    list.Begin({{}, screen * 0.5f, false});
    const float width = screen.x / 2, height = screen.y / 2;
    list.Quad({-width, -height, screen.x, screen.y}, {}, {0.45f, 0.3f, 0.1f, 0.25f});
    const auto edge = [&list](Vec2 a, Vec2 b, Vec2 c, Vec2 d) {
        const Color dark{0, 0, 0, 0.45f}, clear{0, 0, 0, 0};
        const std::array<DrawVertex, 4> corners{{{a, {}, dark}, {b, {}, dark}, {c, {}, clear}, {d, {}, clear}}};
        const std::array<uint16_t, 6> indices{0, 1, 2, 0, 2, 3};
        list.Triangles(corners, indices);
    };
    const float inner = 0.75f;
    const Vec2 a{-width, -height}, b{-width, height}, c{width, height}, d{width, -height};
    edge(a, b, b * inner, a * inner);
    edge(b, c, c * inner, b * inner);
    edge(c, d, d * inner, c * inner);
    edge(d, a, a * inner, d * inner);
    auto random = static_cast<uint32_t>(Time::UnscaledNow() * 12) * 2654435761u;
    for (int scratch = 0; scratch < 3; ++scratch, random = random * 1664525u + 1013904223u) {
        const float x = (static_cast<float>(random >> 16) / 65536 - 0.5f) * screen.x;
        list.Quad({x, -height, 1, screen.y}, {}, {1, 1, 0.9f, 0.2f});
    }
}

}  // namespace

void DrawScene(Renderer& renderer) {
    static DrawList& list = *new DrawList;
    Font::BeginPicture(renderer.WaitsForPictures());
    Texture::BeginPicture();
    const Stage stage;
    bool cleared = false;
    for (const Camera* camera : Camera::All()) {
        if (camera->background || !cleared) renderer.Clear(camera->background.value_or(Color{0, 0, 0, 1}));
        cleared = true;
        Gather(list, stage, *camera);
        renderer.Draw(list);
        if (camera->blur) renderer.Blur();
        if (!camera->oldFilm) continue;
        AddOldFilm(list, camera->GetView().centre * 2);
        renderer.Draw(list);
    }
    if (!cleared) renderer.Clear({0, 0, 0, 1});
}

}  // namespace engine
