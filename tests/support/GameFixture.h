#pragma once
#include <gtest/gtest.h>

#include "engine/FrameLoop.h"
#include "engine/Scene.h"
#include "engine/Time.h"
#include "framework/Game.h"

// Starts the game's managers for the time of one test, without window or server.
class GameFixture : public testing::Test {
protected:
    void SetUp() override { VurHotfixRunTime::Game::InitGameModule(); }
    void TearDown() override {
        VurHotfixFramework::GameModuleManager::Shutdown();
        engine::Scene::Clear();
    }
    // Runs one frame of the engine and of all managers.
    static void Frame(float seconds = 0.02f) {
        engine::FrameLoop::Step(seconds);
        VurHotfixFramework::GameModuleManager::Update(engine::Time::Delta());
        VurHotfixFramework::GameModuleManager::LateUpdate(engine::Time::Delta());
    }
    // Runs frames until the condition holds; returns false when it does not within half a minute.
    static bool Until(const std::function<bool()>& holds);
};
