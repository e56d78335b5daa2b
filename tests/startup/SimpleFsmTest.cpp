#include "startup/basics/SimpleFsm.h"

#include <gtest/gtest.h>

using VurBaseFramework::SimpleFsm;

namespace {

struct Machine : testing::Test {
    SimpleFsm fsm;
    std::string told;
    std::unique_ptr<SimpleFsm::State> Make(uint32_t id, SimpleFsm::State* owner = nullptr) {
        auto state = std::make_unique<SimpleFsm::State>(id, fsm, owner);
        state->SetEnterFunction([this](auto& entered) { told += "+" + entered.Name(); });
        state->SetExitFunction([this](auto& left) { told += "-" + left.Name(); });
        state->SetUpdateFunction([this](auto& updated) { told += "." + updated.Name(); });
        return state;
    }
};

}  // namespace

TEST_F(Machine, FollowsAnEventOnce) {
    const auto a = Make(1), b = Make(2), c = Make(3);
    EXPECT_FALSE(fsm.React(1));
    a->AddTransition(1, *b);
    a->AddTransition(1, *c);
    fsm.SetCurState(*a);
    fsm.SetCurState(*b);
    EXPECT_TRUE(fsm.React(1));
    EXPECT_FALSE(fsm.React(1));
    EXPECT_EQ(fsm.GetCurState(), b.get());
    EXPECT_EQ(told, "+1-1+2");
}

TEST_F(Machine, OffersAnEventToTheWholeChain) {
    const auto top = Make(1), other = Make(2);
    const auto sub1 = Make(11, top.get()), sub2 = Make(12, top.get());
    top->SetChild(*sub1);
    sub1->AddTransition(5, *sub2);
    sub1->AddTransition(6, *other);
    fsm.SetCurState(*top);
    fsm.Update();
    EXPECT_FALSE(fsm.CanReact(6));
    EXPECT_FALSE(fsm.React(6));
    EXPECT_TRUE(fsm.CanReact(5));
    EXPECT_TRUE(fsm.React(5));
    EXPECT_EQ(top->GetChild(), sub2.get());
    EXPECT_EQ(told, "+1+11.1.11-11+12");
}
