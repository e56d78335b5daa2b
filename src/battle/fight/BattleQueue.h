#pragma once
#include <deque>

#include "framework/ControllerBase.h"
#include "framework/commands/CommandHelper.h"

namespace Msg {
struct FightInfoDef;
}

namespace VurHotfixRunTime {

// What the server says of runs and fights, live or recorded: handed over one at a time, each when the one before has
// been shown. Who shows something takes the command for as long as that lasts; it lets go of it however it ends:
//
//   engine::Task<> PVEGameBuilder::ClearUp(...) {            // called by the event that told of it
//       const auto shown = Game::Get<BattleQueue>().Take();  // before the first co_await
//       co_await ...
//   }
//
// What nobody takes is over at once. A fight's commands pass those of the map that wait for its end.
class BattleQueue final : public VurHotfixFramework::ControllerBase {
public:
    using Command = CommandHelper::Command;
    using Hold = std::shared_ptr<const char>;

    void Update(float deltaTime) override;
    void Reset() override;

    // What comes by itself: modules 5 and 6. Another module may put in what is to be shown in its turn among these.
    void Add(const Command& command);

    // The command that is being handed over. Outside of that nothing is held.
    Hold Take();
    // Once, when that command is over, in whatever way; in the order of the calls.
    void AtEnd(std::function<void()> action);

    // Nothing passes, except what begins a new run: while a run that is entered again is being set up.
    void Block(bool block);
    // A scene that shows fights stands, or is gone. A fight waits for its scene.
    void SetStage(bool stands);
    // A run is left: nobody will see what it has not shown yet.
    void LeaveRun();
    // A fight is on, or over, without the server's word: it was taken up again, or left.
    void SetFighting(bool isOn) { mIsFighting = isOn; }
    // Nothing waits, and nothing is shown beside a walk.
    bool IsIdle() const;

    // The fight that waits for its scene, if one does.
    std::shared_ptr<const Msg::FightInfoDef> ComingFight() const;

    // A command of this kind has come and waits for its turn.
    bool Holds(uint16_t opcode) const;
    // Something waits that the player must not run away from.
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
    std::deque<std::shared_ptr<Shown>> mShown;  // handed over, and not yet over
    std::shared_ptr<Shown> mGiven;              // the one that its handlers are looking at
    bool mIsGoing = false, mIsBlocked = false, mHasStage = false, mIsFighting = false;
};

}  // namespace VurHotfixRunTime
