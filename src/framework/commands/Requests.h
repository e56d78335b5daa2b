#pragma once
#include "standard.h"

namespace VurHotfixRunTime {

// The server has refused a request, whether the player is told or not.
struct RefusedEvent {
    int request;  // its number
};

// What was asked of the server, and which answer belongs to it: those of one kind come in the order of their requests.
namespace Requests {

int Count();                    // so far, sent or not; the number of the last one
void Add(uint16_t answer = 0);  // the opcode that answers it
void Forget();                  // a new connection answers nothing that was asked before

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
    static void Refuse();      // it refuses its request

private:
    Answering* const mOuter;
    int mRequest = 0;
    bool mIsPrompted;
};

}  // namespace Requests

}  // namespace VurHotfixRunTime
