#pragma once
#include "engine/Registered.h"

namespace VurHotfixRunTime {

// The server has refused a request, whether the player is told or not.
struct RefusedEvent {
    int request;  // its number
};

// What was asked of the server, and which answer belongs to it: those of one kind come in the order of their requests.
namespace Requests {

template <class Command>
constexpr uint16_t kOpcode = Command::kFirst << 8 | Command::kSecond;

int Count();                    // so far, sent or not; the number of the last one
void Add(uint16_t answer = 0);  // the opcode that answers it
void Forget();                  // a new connection answers nothing that was asked before
void Forget(int request);       // nobody waits for it any more
bool IsOpen(int request);       // no answer has come yet
// A message that answers it beside its own one.
void AnswerAlso(int request, uint16_t answer);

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
