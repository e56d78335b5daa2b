/*
 * Checks state machines by letting small states write each call they get into a list that their
 * owner, a Lamp, holds. The tests drive the machine through the manager and through frames of a
 * chosen length, then compare the list with the expected order of calls. A last test runs the
 * procedures, which use the same machine manager, and destroys their machine during its own
 * update.
 */
#include "framework/objects/Fsm.h"

#include <gmock/gmock.h>

#include "framework/ProcedureManager.h"
#include "support/GameFixture.h"

namespace VurHotfixRunTime {

namespace {

using testing::ElementsAre;

struct Lamp {
    std::vector<std::string> told;
};
using Machine = Fsm<Lamp>;

template <char Name>
struct State : FsmState<Lamp> {
    // The letter becomes a string first, because adding a char to a const char* would only move
    // the pointer.
    void Tell(Machine& fsm, const char* what) { fsm.Owner().told.push_back(std::string(1, Name) + what); }
    void OnInit(Machine& fsm) override { Tell(fsm, " init"); }
    void OnEnter(Machine& fsm) override { Tell(fsm, " enter"); }
    void OnLeave(Machine& fsm, bool isShutdown) override { Tell(fsm, isShutdown ? " end" : " leave"); }
    void OnDestroy(Machine& fsm) override { Tell(fsm, " destroy"); }
};
struct On : State<'1'> {
    void OnInit(Machine& fsm) override {
        State::OnInit(fsm);
        // The handler expects a std::string in the event data; std::any_cast throws
        // std::bad_any_cast for another type.
        SubscribeEvent(7, [](Machine& fsm, const void*, const std::any& data) {
            fsm.Owner().told.push_back("event " + std::any_cast<std::string>(data));
        });
    }
    void OnUpdate(Machine& fsm, float deltaTime) override;
};
struct Off : State<'0'> {};
// Is not added to a machine, so the tests can ask for a state that the machine does not have.
struct Missing : State<'?'> {};

// Stands outside the class because Off is declared after On. With frames of 0.4 seconds the first
// leaves the state alone (0.4) and the second ends it (0.8).
void On::OnUpdate(Machine& fsm, float) {
    if (fsm.CurrentStateTime() > 0.5f) ChangeState<Off>(fsm);
}

class Machines : public GameFixture {
protected:
    // Empties the list while returning it, so each check sees only the calls made since the last
    // one.
    std::vector<std::string> Told() { return std::exchange(lamp.told, {}); }
    Lamp lamp;
};

}  // namespace

TEST_F(Machines, MoveFromStateToState) {
    Machine& fsm = Game::FsmMgr().CreateFsm(lamp);
    fsm.FireEvent(nullptr, 7);  // the machine does not run yet: the event is only logged
    fsm.AddState<On>();
    // Adding a state twice, starting one that was not added and starting a second time all change
    // nothing: the list shows one init for each state and one enter.
    fsm.AddState<On>();
    fsm.AddState<Off>();
    fsm.Start<Missing>();
    fsm.Start<On>();
    fsm.Start<Off>();
    EXPECT_THAT(Told(), ElementsAre("1 init", "0 init", "1 enter"));
    fsm.FireEvent(nullptr, 7, std::string("x"));
    // A change to a state that was not added leaves On current, so the list below holds the event
    // and no leave.
    fsm.CurrentState()->ChangeState<Missing>(fsm);
    Frame(0.4f);
    EXPECT_FLOAT_EQ(fsm.CurrentStateTime(), 0.4f);
    EXPECT_THAT(Told(), ElementsAre("event x"));
    Frame(0.4f);
    EXPECT_THAT(Told(), ElementsAre("1 leave", "0 enter"));
    // The time counts from the moment a state is entered, so it starts again at zero with Off.
    EXPECT_EQ(fsm.CurrentStateTime(), 0);
}

TEST_F(Machines, OneForEachOwnerClassUntilItIsDestroyed) {
    Lamp other;
    Machine& fsm = Game::FsmMgr().CreateFsm(lamp);
    // The machine is found by the class of its owner: a second Lamp gets the existing machine,
    // which keeps its first owner.
    EXPECT_EQ(&Game::FsmMgr().CreateFsm(other), &fsm);
    EXPECT_EQ(&fsm.Owner(), &lamp);
    fsm.AddState<Off>();
    fsm.AddState<On>();
    fsm.Start<On>();
    Told();
    EXPECT_TRUE(Game::FsmMgr().DestroyFsm<Lamp>());
    // The running state is left with isShutdown set before the states are destroyed, and these go
    // in the order in which they were added.
    EXPECT_THAT(Told(), ElementsAre("1 end", "0 destroy", "1 destroy"));
    EXPECT_FALSE(Game::FsmMgr().DestroyFsm<Lamp>());
    EXPECT_FALSE(Game::FsmMgr().HasFsm<Lamp>());
}

namespace {
struct ProcedureDock final : ProcedureBase {
    void OnUpdate(Machine& fsm, float) override { Game::FsmMgr().DestroyFsm<ProcedureManager>(); }
};
}  // namespace

TEST_F(Machines, AProcedureMayEndItsOwnMachine) {
    EXPECT_FALSE(Game::ProcedureMgr().CurrentProcedure());  // the procedures have no machine yet
    Game::ProcedureMgr().Initialize(Game::FsmMgr());
    Game::ProcedureMgr().AddProcedure<ProcedureDock>();
    Game::ProcedureMgr().StartProcedure<ProcedureDock>();
    EXPECT_EQ(Game::ProcedureMgr().CurrentProcedure(), Game::ProcedureMgr().GetProcedure<ProcedureDock>());
    // The frame destroys the machine while its current procedure is still inside OnUpdate, so the
    // manager has to survive losing a machine in the middle of its round.
    Frame();
    EXPECT_EQ(Game::FsmMgr().Count(), 0u);
}

}  // namespace VurHotfixRunTime
