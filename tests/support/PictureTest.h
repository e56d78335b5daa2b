#pragma once
#include <SDL.h>
#include <gtest/gtest.h>

#include "engine/RectTransform.h"
#include "engine/Scene.h"
#include "engine/system/Application.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/DrawScene.h"
#include "engine/ui/Graphic.h"

// Sets up a small screen whose canvas has one unit a pixel: tests draw there and look at single pixels.
class PictureTest : public testing::Test {
protected:
    static constexpr int kWidth = 200, kHeight = 100;

    void SetUp() override {
        engine::Application::SetScreenSize(kWidth, kHeight);
        canvas = engine::Canvas::CreateScreen("Canvas", engine::Layers::Number("UI"), {kWidth, kHeight})->node();
    }
    void TearDown() override {
        engine::Scene::Clear();
        engine::Application::SetScreenSize(1280, 720);
    }

    // Adds a node whose lower left corner stands at this place of its parent.
    engine::Node* Add(engine::Rect place, engine::Node* parent = nullptr) {
        engine::Node* node = engine::Node::Create("node", parent ? parent : canvas);
        auto* rect = node->Add<engine::RectTransform>();
        rect->SetAnchors({}, {});
        rect->SetPivot({});
        rect->SetSizeDelta(place.Size());
        rect->SetAnchoredPosition(place.Min());
        return node;
    }
    engine::Image* AddImage(engine::Rect place, std::string_view color, engine::Node* parent = nullptr) {
        auto* image = Add(place, parent)->Add<engine::Image>();
        image->color = *engine::Color::Parse(color);
        return image;
    }

    void Draw() {
        const auto renderer = engine::Renderer::Create(nullptr, kWidth, kHeight);
        engine::DrawScene(*renderer);
        picture.reset(renderer->Picture());
    }
    // Returns the colour as "#RRGGBB" at a place counted from the lower left corner.
    std::string At(int x, int y) const {
        const auto* pixel =
            static_cast<const uint8_t*>(picture->pixels) + (picture->h - 1 - y) * picture->pitch + x * 3;
        char text[8];
        std::snprintf(text, sizeof text, "#%02X%02X%02X", pixel[0], pixel[1], pixel[2]);
        return text;
    }

    struct Free {
        void operator()(SDL_Surface* surface) const { SDL_FreeSurface(surface); }
    };
    std::unique_ptr<SDL_Surface, Free> picture;
    engine::Node* canvas = nullptr;
};

// Paints a texture: the function takes the place from the upper left corner and returns 0xAARRGGBB.
inline std::unique_ptr<engine::Texture> Paint(int width, int height, const std::function<uint32_t(int, int)>& color) {
    SDL_Surface* surface = SDL_CreateRGBSurfaceWithFormat(0, width, height, 32, SDL_PIXELFORMAT_ARGB8888);
    for (int y = 0; y < height; ++y)
        for (int x = 0; x < width; ++x)
            reinterpret_cast<uint32_t*>(static_cast<uint8_t*>(surface->pixels) + y * surface->pitch)[x] = color(x, y);
    return std::make_unique<engine::Texture>("painted", surface);
}
