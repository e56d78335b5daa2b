#include <gmock/gmock.h>

#include "engine/FrameLoop.h"
#include "support/Finger.h"
#include "support/GameFixture.h"
#include "world/builders/PreLoader.h"
#include "world/builders/SequenceCommad.h"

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

}  // namespace

TEST_F(Builders, StepsFollowEachOther) {
    SequenceCommad sequence;
    std::function<void()> finish;
    sequence.Start([&](auto done) { ran.push_back(1), done(); });
    sequence.Start([&](auto done) { ran.push_back(2), finish = done; });
    sequence.Start([&](auto done) { ran.push_back(3), done(); });
    EXPECT_TRUE(ran.empty());
    sequence.Update();
    sequence.Update();
    EXPECT_THAT(ran, ElementsAre(1, 2));
    finish();
    sequence.Update();
    EXPECT_THAT(ran, ElementsAre(1, 2, 3));
    EXPECT_TRUE(sequence.IsEmpty());
}

TEST_F(Builders, AStepThatNeverEndsIsLeftAfterAWhile) {
    SequenceCommad sequence;
    each = [&] { sequence.Update(); };
    sequence.Start([&](auto) { ran.push_back(1); });
    sequence.Start([&](auto) { ran.push_back(2); })->IngnoreDog();
    sequence.Start([&](auto) { ran.push_back(3); });
    Pass(14);
    EXPECT_THAT(ran, ElementsAre(1));
    Pass(30);
    EXPECT_THAT(ran, ElementsAre(1, 2));
}

TEST_F(Builders, TellsWhenAllIsLoadedEvenWhenSomethingIsMissing) {
    PreLoader loader;
    loader.AddPreLoadRes(EABType::House, "nowhere");
    loader.AddPreLoadRes(EABType::House, "nowhere");
    loader.StartLoad([&] { ran.push_back(1); });
    EXPECT_TRUE(Until([&] {
        engine::FrameLoop::Step(0.01f);
        return !ran.empty();
    }));
    EXPECT_THAT(ran, ElementsAre(1));
    loader.AddPreLoadRes(EABType::House, "late");  // a scene that is left before it came, and loaded again
    loader.StartLoad({});
    loader.Release();
    EXPECT_TRUE(Until([] {
        engine::FrameLoop::Step(0.01f);
        const auto loads = [](const char* name) {
            return VurBaseFramework::ResourcesManager::Instance().RefCount(
                VurHotfixFramework::ResourcesManager::GetBundleNameByType(EABType::House, name));
        };
        return loads("nowhere") + loads("late") == 0;
    }));

    PreLoader nothing;
    nothing.StartLoad([&] { ran.push_back(2); });
    EXPECT_THAT(ran, ElementsAre(1, 2));
}
