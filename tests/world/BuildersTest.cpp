#include <SDL.h>
#include <gmock/gmock.h>

#include <ranges>

#include "engine/FrameLoop.h"
#include "support/Finger.h"
#include "support/GameFixture.h"
#include "world/builders/PreLoader.h"
#include "world/builders/SequenceCommad.h"
#include "world/builders/TouchHelper.h"

using namespace VurHotfixRunTime;
using testing::ElementsAre;

namespace {

class Builders : public GameFixture {
protected:
    void Pass(float seconds) {
        for (; seconds > 0.001f; seconds -= 0.1f) {
            engine::FrameLoop::Step(0.1f);
            each();
        }
    }
    std::function<void()> each = [] {};
    std::vector<int> ran;
};

using Touches = engine::FingerTest;

}  // namespace

TEST_F(Builders, StepsFollowEachOther) {
    SequenceCommad sequence;
    const engine::Completion<> arrived;
    sequence.Start([&]() -> engine::Task<> {
        ran.push_back(1);
        co_return;
    });
    sequence.Start([&]() -> engine::Task<> {
        ran.push_back(2);
        co_await arrived.GetTask();
        throw std::runtime_error("on purpose");
    });
    sequence.Start([&]() -> engine::Task<> {
        ran.push_back(3);
        co_return;
    });
    EXPECT_TRUE(ran.empty());
    sequence.Update();
    sequence.Update();
    EXPECT_THAT(ran, ElementsAre(1, 2));
    arrived.Set();
    sequence.Update();
    EXPECT_THAT(ran, ElementsAre(1, 2, 3));
    EXPECT_TRUE(sequence.IsEmpty());
}

TEST_F(Builders, StepsEndWithTheirScene) {
    const auto held = std::make_shared<int>();
    const auto work = [&](std::shared_ptr<int> inHand) -> engine::Task<> {
        co_await engine::Seconds(1);
        ran.push_back(*inHand);
    };
    {
        SequenceCommad sequence;
        sequence.Start([&]() -> engine::Task<> {
            co_await work(held);
            ran.push_back(1);
        });
        sequence.Update();
        EXPECT_GT(held.use_count(), 1);
    }
    EXPECT_EQ(held.use_count(), 1);
    Pass(2);
    EXPECT_TRUE(ran.empty());
}

TEST_F(Builders, AStepThatNeverEndsIsLeftAfterAWhile) {
    SequenceCommad sequence;
    each = [&] { sequence.Update(); };
    const auto stay = [this](int step) {
        return [this, step]() -> engine::Task<> {
            ran.push_back(step);
            co_await engine::Seconds(1000);
        };
    };
    sequence.Start(stay(1));
    sequence.Start(stay(2))->IngnoreDog();
    sequence.Start(stay(3));
    Pass(14);
    EXPECT_THAT(ran, ElementsAre(1));
    Pass(30);
    EXPECT_THAT(ran, ElementsAre(1, 2));
}

TEST_F(Builders, AllIsLoadedEvenWhenSomethingIsMissing) {
    const auto comes = [](const std::function<bool()>& holds) {
        return Until([&] {
            engine::FrameLoop::Step(0.01f);
            return holds();
        });
    };
    const auto loads = [](const char* name) {
        return VurBaseFramework::ResourcesManager::Instance().RefCount(
            VurHotfixFramework::ResourcesManager::GetBundleNameByType(EABType::House, name));
    };
    PreLoader loader;
    EXPECT_TRUE(loader.StartLoad().Done());  // nothing is to be loaded
    loader.AddPreLoadRes(EABType::House, "nowhere");
    loader.AddPreLoadRes(EABType::House, "nowhere");
    const auto first = loader.StartLoad();
    EXPECT_TRUE(comes([&] { return first.Done(); }));
    EXPECT_EQ(loads("nowhere"), 1);
    loader.AddPreLoadRes(EABType::House, "late");  // the scene is left before this bundle comes
    const auto second = loader.StartLoad();
    loader.Release();
    EXPECT_TRUE(comes([&] { return loads("nowhere") + loads("late") == 0; }));
    EXPECT_FALSE(second.Done());
    // Files load one after the other: once the next one has come, the late one can log no more errors.
    loader.AddPreLoadRes(EABType::House, "next");
    const auto third = loader.StartLoad();
    EXPECT_TRUE(comes([&] { return third.Done(); }));
}

// A frame may take long for many reasons. The finger that left meanwhile has still only tapped.
TEST_F(Touches, AShortPressIsATapAtAnyFrameRate) {
    struct Case {
        std::vector<float> frames;  // seconds of the frames after the press; the finger leaves in the last one
        bool isCancelled;
        int taps;
    };
    for (const auto& [frames, isCancelled, taps] : {Case{{0.02f}, false, 1},
                                                    {{0.8f}, false, 1},
                                                    {{0.1f, 0.8f}, false, 1},
                                                    {{0.3f, 0.3f, 0.02f}, false, 0},
                                                    {{0.02f}, true, 0}}) {
        int tapped = 0;
        const auto pass = [&](float seconds) {
            engine::FrameLoop::Step(seconds);
            TouchHelper::CheckTouchEx([&](engine::Vec2) { ++tapped; });
        };
        engine::Input::Press({600, 300});
        pass(0.02f);
        for (const float seconds : frames | std::views::take(frames.size() - 1)) pass(seconds);
        SDL_Event away{};
        away.type = SDL_APP_WILLENTERBACKGROUND;
        isCancelled ? engine::Input::Handle(away) : engine::Input::Release();
        pass(frames.back());
        EXPECT_EQ(tapped, taps) << testing::PrintToString(frames);
    }
}
