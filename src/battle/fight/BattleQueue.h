#pragma once
#include <deque>

#include "framework/ControllerBase.h"
#include "framework/commands/CommandHelper.h"

namespace Msg {
struct FightInfoDef;
}

namespace VurHotfixRunTime {

// Hands over what the server says of runs and fights, live or recorded, one command at a time: the next one follows
// when the one before has been shown. A handler that needs longer takes the command and holds it until all is shown:
//
//   engine::Task<> PVEGameBuilder::ClearUp(...) {            // called by the event that told of it
//       const auto shown = Game::Get<BattleQueue>().Take();  // before the first co_await
//       co_await ...
//   }
//
// A command that nobody takes is over at once. A fight's commands pass map commands that wait for the fight's end.
class BattleQueue final : public VurHotfixFramework::ControllerBase {
public:
    using Command = CommandHelper::Command;
    using Hold = std::shared_ptr<const char>;

    void Update(float deltaTime) override;
    void Reset() override;

    // Queues a command: all of modules 5 and 6, and from other modules what is to be shown in turn with these.
    void Add(const Command& command);

    // Returns a hold on the command being handed over; at any other time it holds nothing.
    Hold Take();
    // Runs the action when the command being handed over is over; at once when there is none.
    void AtEnd(std::function<void()> action);

    // Holds back all commands but the start of a new run, while a scene is set up.
    void Block(bool block);
    // Says whether a scene that shows fights stands: the start of a fight waits for one.
    void SetStage(bool stands);
    // Drops the waiting commands of a run that the player leaves; those of fights stay.
    void LeaveRun();
    // Says that a fight is on or over where no command tells it: the fight was taken up again, or left.
    void SetFighting(bool isOn) { mIsFighting = isOn; }
    // Returns true when nothing waits, and nothing is shown but a walk or a change of mode.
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
    std::deque<std::shared_ptr<Shown>> mShown;  // commands handed over and not yet over
    std::shared_ptr<Shown> mGiven;              // the command whose handlers are running
    bool mIsGoing = false, mIsBlocked = false, mHasStage = false, mIsFighting = false;
};

}  // namespace VurHotfixRunTime
