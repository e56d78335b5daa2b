#pragma once
#include "engine/Registered.h"
#include "framework/Provided.h"

namespace VurHotfixRunTime {

// The server has refused a request, whether the player is told or not.
struct RefusedEvent {
    int request;  // its number
};

// What was asked of the server, and which answer belongs to it: those of one kind come in the order of their requests.
//
// An answer that takes long is late, not lost: a phone's line stands still for seconds, and then brings everything. Who
// asked again meanwhile would have asked twice. The server answers in order, so the answer was lost only when the
// server has answered a later question for its time, or on a new connection. Every wait for an answer is a Wait.
namespace Requests {

template <class Command>
constexpr uint16_t kOpcode = Command::kFirst << 8 | Command::kSecond;

int Count();                    // so far, sent or not; the number of the last one
void Add(uint16_t answer = 0);  // the opcode that answers it
void Forget();                  // a new connection answers nothing that was asked before
bool IsOpen(int request);       // no answer has come, and one may still come
// A message that answers it beside its own one.
void AnswerAlso(int request, uint16_t answer);

// For the next request's answer, or for what comes of it: until its owner ends it, but no longer than so many seconds,
// unless the answer is late.
//
//   mWait.Begin(3);
//   SendCommand<C2L_BagTidy>();
class Wait {
public:
    void Begin(float seconds);
    void End();
    bool IsOn() const;
    int Number() const { return mRequest; }
    // Who presses once more after its time reads why nothing happens.
    void TellIfLate() const;
    // The same at once, or after so many seconds.
    void TellIfOpen(double seconds = 0) const;

private:
    int mRequest = 0;
    double mBegin = 0, mEnd = 0;
};
inline constexpr double kDoubleTap = 0.3;  // seconds: within them a second tap asks for nothing new

// Once a frame: asks for the server's time as soon as an answer is late.
void Update();
// Asks for it without haste to be heard; false where nothing can be asked.
inline Provided<bool()> RequestTime = OrPending("HeartBeatController::RequestTime");
// The last request asks for it. Nobody else waits for that answer.
void MarkTime();
// Has an answer of this kind come that is to be shown only in its turn?
inline Provided<bool(uint16_t opcode)> IsHeldBack = OrPending("BattleQueue::Holds");
inline Provided<void()> TellLate = OrPending("TipsWnd::ShowTips");

// An answer that servers leave out when all went well. Nobody can tell which of its requests one means that comes, so
// it settles them all.
//
//   const Requests::Rare sResults{Requests::kOpcode<L2C_GuildOptRet>};   // in the feature's own .cpp
struct Rare : engine::Registered<Rare> {
    explicit Rare(uint16_t opcode) : answer(opcode) {}
    const uint16_t answer;
};

// What is asked while one of these lives the player has not asked for: its refusals only go to the log.
class Unprompted {
public:
    Unprompted();
    ~Unprompted();
    Unprompted(const Unprompted&) = delete;
    Unprompted& operator=(const Unprompted&) = delete;
};

// Lives while the handlers of an answer or a notice are called.
class Answering {
public:
    Answering(uint16_t opcode, bool isAnswer);
    ~Answering();
    Answering(const Answering&) = delete;
    Answering& operator=(const Answering&) = delete;

    static bool IsPrompted();  // the player has asked for it
    static void Refuse();      // it refuses its requests

private:
    Answering* const mOuter;
    std::vector<int> mRequests;
    bool mIsPrompted;
};

}  // namespace Requests

}  // namespace VurHotfixRunTime
