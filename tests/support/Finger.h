/*
 * Gives a test a canvas to put pictures on and helpers that act as one finger. Each touch helper
 * changes the Input state and then steps one frame, so two changes never fall into the same frame.
 * Box hangs its nodes below mScreen unless the test names a parent, so SetUp has to run first.
 */
#pragma once
#include <gtest/gtest.h>

#include "engine/FrameLoop.h"
#include "engine/RectTransform.h"
#include "engine/Scene.h"
#include "engine/system/Application.h"
#include "engine/system/Input.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Pointer.h"

namespace engine {

// Sets up a canvas of 1280 x 720 units and pixels, and a finger.
class FingerTest : public testing::Test {
protected:
    void SetUp() override {
        Application::SetScreenSize(1280, 720);
        mScreen = Canvas::CreateScreen("Screen", Layers::Number("UI"))->node();
    }
    void TearDown() override {
        // Lifts a finger that the test may have left down, and lets a frame pass while its nodes
        // still exist.
        Input::Release();
        Frame();
        Scene::Clear();
    }

    // Adds a picture whose lower left corner stands at (x, y) of the screen, or of its parent.
    Node* Box(const std::string& name, Rect place, Node* parent = nullptr) {
        Node* node = Node::Create(name, parent ? parent : mScreen);
        auto* rect = node->Add<RectTransform>();
        rect->SetAnchors({0, 0}, {0, 0});
        rect->SetOffsets(place.Min(), place.Max());
        node->Add<Image>();
        return node;
    }
    static void Frame(int count = 1) {
        while (count-- > 0) FrameLoop::Step(1.0f / 60);
    }
    static void Press(Vec2 place) {
        Input::Press(place);
        Frame();
    }
    static void MoveTo(Vec2 place) {
        Input::Move(place);
        Frame();
    }
    static void Release() {
        Input::Release();
        Frame();
    }
    static void Click(Vec2 place) {
        Press(place);
        Release();
    }
    static void Drag(Vec2 from, Vec2 to, int frames = 6) {
        Press(from);
        // Starts at 1 because Press already stood at `from`: 6 frames give 1/6, 2/6 and so on up
        // to 6/6, which is `to`.
        for (int frame = 1; frame <= frames; ++frame)
            MoveTo(Lerp(from, to, static_cast<float>(frame) / static_cast<float>(frames)));
        Release();
    }

    Node* mScreen = nullptr;
};

}  // namespace engine
