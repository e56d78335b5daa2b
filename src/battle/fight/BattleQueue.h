#pragma once
#include <deque>

#include "framework/ControllerBase.h"
#include "framework/commands/CommandHelper.h"

namespace Msg {
struct FightInfoDef;
}

namespace VurHotfixRunTime {

// Hands the server's commands about runs and fights, live or recorded, to their handlers, one at a time: the next
// follows when the one before has been shown. A handler that needs longer takes the command and holds it until then:
//
//   engine::Task<> PVEGameBuilder::ClearUp(...) {            // called while the command is handed over
//       const auto shown = Game::Get<BattleQueue>().Take();  // before the first co_await
//       co_await ...
//   }
//
// A command that no handler takes is over at once. A fight's commands overtake map commands that wait for its end.
class BattleQueue final : public VurHotfixFramework::ControllerBase {
public:
    using Command = CommandHelper::Command;
    using Hold = std::shared_ptr<const char>;

    void Update(float deltaTime) override;
    void Reset() override;

    // Queues a command about runs or fights, or another command that has to be shown in order with these.
    void Add(const Command& command);

    // Returns a hold on the command being handed over; if there is none, a hold that delays nothing.
    Hold Take();
    // Runs the action once the command being handed over has been shown; at once if there is none.
    void AfterCommand(std::function<void()> action);

    // Holds back (true) or releases all commands but the start of a new run: used while a scene loads.
    void Block(bool block);
    // Tells the queue whether a scene that can show fights is loaded: until then, the start of a fight waits.
    void SetSceneLoaded(bool isLoaded);
    // Drops the waiting commands of a run that the player leaves, but keeps those of fights.
    void LeaveRun();
    // Tells the queue that a fight goes on after a reconnection, or that the player has left it.
    void SetFighting(bool isOn) { mIsFighting = isOn; }
    // Returns true if no command waits and none is being shown, except for a walk or a change of mode.
    bool IsIdle() const;

    // Returns the fight that waits for its scene; null if none does.
    std::shared_ptr<const Msg::FightInfoDef> ComingFight() const;

    // Returns true when a command with this opcode waits for its turn.
    bool Holds(uint16_t opcode) const;
    // Returns true when a waiting command needs the party to stand still.
    bool IsOperationForbidden() const;
    int RoundsWaiting() const;

private:
    struct Replies;
    struct Shown {
        Command command;
        std::weak_ptr<const char> hold;
        std::vector<std::function<void()>> atEnd;
    };
    void GoOn();
    std::deque<Command>::iterator Next();
    bool MayPass(const CommandBaseBase& command, std::deque<Command>::const_iterator place) const;
    void ForgetRun(std::deque<Command>::iterator& next);
    void HandOver(const Command& command);
    void End(Shown& shown);

    std::deque<Command> mWaiting;
    std::deque<std::shared_ptr<Shown>> mShown;  // commands handed over, but not fully shown yet
    std::shared_ptr<Shown> mGiven;              // the command whose handlers are running
    bool mIsGoing = false, mIsBlocked = false, mHasScene = false, mIsFighting = false;
};

}  // namespace VurHotfixRunTime
