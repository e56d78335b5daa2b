#include "engine/Task.h"

#include <gmock/gmock.h>

using engine::Completion;
using engine::Task;
using engine::TaskScope;
using testing::ElementsAre;

namespace {

class Tasks : public testing::Test {
public:
    struct Hand {
        Tasks& test;
        const char* name;
        ~Hand() { test.told.push_back(name); }
    };
    Task<> Inner() {
        const Hand hand{*this, "inner"};
        co_await gate.GetTask();
        if (atGate) atGate();
        co_await Completion<>().GetTask();
        told.push_back("never");
    }
    Task<> Outer() {
        const Hand hand{*this, "outer"};
        co_await Inner();
        told.push_back("never");
    }
    Completion<> gate;
    std::function<void()> atGate;
    std::vector<std::string> told;
};

}  // namespace

TEST_F(Tasks, EndWithTheirOwnerFromTheInsideOut) {
    {
        TaskScope scope;
        scope.Run(Outer());
        EXPECT_FALSE(scope.IsEmpty());
    }
    EXPECT_THAT(told, ElementsAre("inner", "outer"));
    gate.Set();
    EXPECT_EQ(told.size(), 2u);
}

TEST_F(Tasks, MayEndTheirOwner) {
    TaskScope scope;
    atGate = [&] {
        scope.Clear();
        told.push_back("to the next wait");
    };
    scope.Run(Outer());
    gate.Set();
    EXPECT_THAT(told, ElementsAre("to the next wait", "inner", "outer"));
}

TEST_F(Tasks, GoOnWhileSomebodyElseWaits) {
    const auto tell = [](Task<> after, const char* name, std::vector<std::string>& told) -> Task<> {
        co_await after;
        told.push_back(name);
    };
    const Task<> shared = tell(gate.GetTask(), "shared", told);
    const Task<> other = tell(shared, "other", told);
    TaskScope scope;
    scope.Run(tell(shared, "never", told));
    scope.Clear();
    gate.Set();
    EXPECT_THAT(told, ElementsAre("shared", "other"));
}
