#include "battle/fight/BattleQueue.h"

#include "engine/Log.h"
#include "framework/commands/On.h"
#include "framework/commands/Requests.h"
#include "protocol/FightCommands.h"
#include "protocol/PVECommands.h"

namespace VurHotfixRunTime {

namespace {

constexpr uint8_t kRuns = 5, kFights = 6;  // numbers of the server's modules

const Provides sHeldBack(Requests::IsHeldBack, [](uint16_t opcode) { return Game::Get<BattleQueue>().Holds(opcode); });

template <class Kind>
bool Is(const CommandBaseBase& command) {
    return typeid(command) == typeid(Kind);
}

bool BeginsRun(const CommandBaseBase& command) {
    return Is<L2C_PveBattleCommand>(command) || Is<L2C_NoticePveBattleInfoCommand>(command);
}

bool ForbidsOperation(const CommandBaseBase& command) {
    if (Is<L2C_NotifyMoveBufferCommand>(command))
        return !static_cast<const L2C_NotifyMoveBufferCommand&>(command).Data->PressureBuffs.empty();
    return Is<L2C_NoticeClearupMapObjCommand>(command) || Is<L2C_NoticeStartFightCommand>(command);
}

bool IsLight(const CommandBaseBase& shown) {
    return Is<L2C_NoticeMoveCommand>(shown) || Is<L2C_SetModetCommand>(shown);
}

// Returns whether a shown command holds up the next one. A walk or a change of mode holds up only commands for which
// the party must stand still.
bool HoldsUp(const CommandBaseBase& shown, const CommandBaseBase& next) {
    return !IsLight(shown) || ForbidsOperation(next);
}

}  // namespace

struct BattleQueue::Replies {
    static void Add(BattleQueue& me, const Command& command) { me.Add(command); }
    static inline const Handlers sAll{OnModule<kRuns>{&Add}, OnModule<kFights>{&Add}};
};

void BattleQueue::Add(const Command& command) {
    // Drops the waiting commands of older fights if no scene for fights is loaded: the next scene shows the new fight.
    if (!mHasScene && Is<L2C_NoticeStartFightCommand>(*command))
        std::erase_if(mWaiting, [](const Command& older) { return older->First == kFights; });
    mWaiting.push_back(command);
    GoOn();
}

void BattleQueue::Update(float) { GoOn(); }

// Forgets all commands, waiting or being shown. Code that still holds one of them no longer delays the next ones.
void BattleQueue::Reset() {
    ControllerBase::Reset();
    mWaiting.clear();
    mShown.clear();
    mIsBlocked = mIsFighting = false;
}

// ---- Functions for handlers that show a command

BattleQueue::Hold BattleQueue::Take() {
    Hold hold = mGiven ? mGiven->hold.lock() : nullptr;
    if (!hold) hold = std::make_shared<const char>();
    if (mGiven) mGiven->hold = hold;
    return hold;
}

void BattleQueue::AfterCommand(std::function<void()> action) {
    if (mGiven)
        mGiven->atEnd.push_back(std::move(action));
    else
        action();
}

// ---- Which waiting command may be handed over now

void BattleQueue::Block(bool block) {
    mIsBlocked = block;
    GoOn();
}

void BattleQueue::SetSceneLoaded(bool isLoaded) {
    mHasScene = isLoaded;
    if (!isLoaded) mIsFighting = false;
    GoOn();
}

// Drops the run's waiting commands, but keeps those of fights: the next scene may show that fight.
void BattleQueue::LeaveRun() {
    std::erase_if(mWaiting, [](const Command& command) { return command->First != kFights; });
}

bool BattleQueue::Holds(uint16_t opcode) const {
    return std::ranges::count(mWaiting, opcode, &CommandBaseBase::Opcode);
}

bool BattleQueue::IsOperationForbidden() const {
    return std::ranges::any_of(mWaiting, [](const Command& command) { return ForbidsOperation(*command); });
}

bool BattleQueue::IsIdle() const {
    return mWaiting.empty() && std::ranges::all_of(mShown, [](const auto& shown) { return IsLight(*shown->command); });
}

std::shared_ptr<const Msg::FightInfoDef> BattleQueue::ComingFight() const {
    const auto start = std::ranges::find_if(
        mWaiting, [](const Command& command) { return Is<L2C_NoticeStartFightCommand>(*command); });
    return start == mWaiting.end() ? nullptr : static_cast<const L2C_NoticeStartFightCommand&>(**start).Data->FightInfo;
}

int BattleQueue::RoundsWaiting() const {
    return static_cast<int>(std::ranges::count_if(
        mWaiting, [](const Command& command) { return Is<L2C_NoticeRoundReportCommand>(*command); }));
}

bool BattleQueue::MayPass(const CommandBaseBase& command, std::deque<Command>::const_iterator place) const {
    if (BeginsRun(command)) return true;
    if (mIsBlocked || (Is<L2C_NoticeStartFightCommand>(command) && !mHasScene)) return false;
    // Lets this command overtake all others, as the scene waits for it.
    if (Is<L2C_NoticePveGameStartCommand>(command)) return true;
    const bool passesMap = mIsFighting && command.First == kFights;
    const auto isAhead = [&](const CommandBaseBase& other) { return !passesMap || other.First == kFights; };
    return std::none_of(mWaiting.begin(), place, [&](const Command& other) { return isAhead(*other); }) &&
           std::ranges::none_of(mShown, [&](const auto& shown) {
               return isAhead(*shown->command) && HoldsUp(*shown->command, command);
           });
}

std::deque<BattleQueue::Command>::iterator BattleQueue::Next() {
    auto next = mWaiting.begin();
    while (next != mWaiting.end() && !MayPass(**next, next)) ++next;
    return next;
}

// ---- Handing over the commands, one after the other

void BattleQueue::GoOn() {
    if (mIsGoing) return;  // a handler has called this: the loop under way also takes the new commands
    mIsGoing = true;
    for (;;) {
        const auto over = std::ranges::find_if(mShown, [](const auto& shown) { return shown->hold.expired(); });
        if (over != mShown.end()) {
            const auto shown = *over;
            mShown.erase(over);
            End(*shown);
            continue;
        }
        auto next = Next();
        if (next == mWaiting.end()) break;
        const Command command = *next;
        if (Is<L2C_NoticePveBattleInfoCommand>(*command)) ForgetRun(next);
        mWaiting.erase(next);
        HandOver(command);
    }
    mIsGoing = false;
}

// Drops all commands that came before the start of another run, also those being shown.
void BattleQueue::ForgetRun(std::deque<Command>::iterator& next) {
    next = mWaiting.erase(mWaiting.begin(), next);
    mShown.clear();
    mIsFighting = false;
}

void BattleQueue::HandOver(const Command& command) {
    if (Is<L2C_NoticeStartFightCommand>(*command)) mIsFighting = true;
    const auto shown = mShown.emplace_back(std::make_shared<Shown>(Shown{command, {}, {}}));
    mGiven = shown;
    CommandHelper::ProcessCmd2Handler(command);
    mGiven = nullptr;
}

void BattleQueue::End(Shown& shown) {
    if (Is<L2C_NoticeEndFightCommand>(*shown.command)) mIsFighting = false;
    for (const auto& action : shown.atEnd) engine::RunGuarded("the end of a command", action);
}

}  // namespace VurHotfixRunTime
