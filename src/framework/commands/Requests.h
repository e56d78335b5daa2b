#pragma once
#include "engine/Registered.h"
#include "framework/Provided.h"
#include "framework/messages/Message.h"

namespace VurHotfixRunTime {

// The server has refused a request, whether the player is told or not.
struct RefusedEvent {
    int request;  // the request's number
};

// Keeps open requests and finds the one that an answer belongs to: answers of one kind come in the requests' order.
//
// An answer that takes long is late, not lost: a phone's connection stands still for seconds, and then brings
// everything. A request sent again would count twice. The server answers in order, so an answer is lost only when the
// server has answered a later heartbeat (a request for its time), or on a new connection. Every wait for an answer is a
// Wait.
namespace Requests {

template <class Command>
constexpr uint16_t kOpcode = Command::kFirst << 8 | Command::kSecond;

int Count();  // how many requests were made, sent or not; also the last one's number
// Notes a new request: its opcode, that of its answer, and its message.
void Add(uint16_t opcode = 0, uint16_t answer = 0, const Msg::Message* request = nullptr);
void Forget();                   // drops all requests: a new connection answers none of them
bool IsOpen(int request);        // true while no answer has come and one may still come
bool IsSettled(int request);     // true once it was sent and no answer is due any more, except a Rare one
uint16_t OpcodeOf(int request);  // 0 once the request is answered
// Names a second message that answers the request, beside its own one.
void AnswerAlso(int request, uint16_t answer);

// Waits for the next request's answer, or for its effect. IsOn returns true until End is called; after the given
// seconds, only while the answer is still missing.
//
//   mWait.Begin(3);
//   SendCommand<C2L_BagTidy>();
class Wait {
public:
    void Begin(float seconds);
    void End();
    bool IsOn() const;
    int Number() const { return mRequest; }
    // Tells the player that the answer is late, if the wait's seconds are over. Call it when he presses again.
    void TellIfLate() const;
    // Tells the player that no answer has come, if the wait began at least so many seconds ago.
    void TellIfOpen(double seconds = 0) const;

private:
    int mRequest = 0;
    double mBegin = 0, mEnd = 0;
};
inline constexpr double kDoubleTap = 0.3;  // seconds; a second press this soon shows no "waiting for the server"

// Runs once a frame. When an answer is late, requests the server's time: that shows whether the answer is lost.
void Update();
// Requests the server's time; returns false when the request cannot be sent.
inline Provided<bool()> RequestTime = OrPending("HeartBeatController::RequestTime");
// Notes that the last request is the one for the server's time.
void MarkTimeRequest();
// Returns true when an answer with this opcode has come, but has to wait for its turn to be shown.
inline Provided<bool(uint16_t opcode)> IsHeldBack = OrPending("BattleQueue::Holds");
inline Provided<void()> TellLate = OrPending("TipsWnd::ShowTips");

// Names an answer that servers leave out on success. When one comes, nobody can tell which of its requests it means, so
// it settles them all.
//
//   const Requests::Rare sResults{Requests::kOpcode<L2C_GuildOptRet>};   // in the feature's own .cpp
struct Rare : engine::Registered<Rare> {
    explicit Rare(uint16_t opcode) : answer(opcode) {}
    const uint16_t answer;
};

// Names an answer that servers also send unasked, as news, and tells whether such a message, if it is no refusal,
// answers a request. Where a field of both holds an id, its name is enough: it answers no request with another id.
//
//   const Requests::News sBags{Requests::kOpcode<C2L_RspBagUpdateCommand>, [](int request, const auto& message) {...}};
//   const Requests::News sTasks{Requests::kOpcode<L2C_RspTaskUpdateCommand>, "TaskId"};
struct News : engine::Registered<News> {
    using IsFor = std::function<bool(int request, const Msg::Message& message)>;
    News(uint16_t opcode, IsFor answers) : News(opcode, {}, std::move(answers)) {}
    News(uint16_t opcode, std::string_view field, IsFor answers = {})
        : answer(opcode), id(field), isFor(std::move(answers)) {}
    const uint16_t answer;
    const std::string_view id;  // the field's name; empty: there is none
    const IsFor isFor;          // none where `id` tells it
};

// While an Unprompted lives, new requests count as the client's own, not the player's: their refusals are only logged.
class Unprompted {
public:
    Unprompted();
    ~Unprompted();
    Unprompted(const Unprompted&) = delete;
    Unprompted& operator=(const Unprompted&) = delete;
};

// Knows which requests an answer belongs to. Lives while the handlers of an answer or a notice are called.
class Answering {
public:
    Answering(uint16_t opcode, const Msg::Message& message, bool isAnswer);
    ~Answering();
    Answering(const Answering&) = delete;
    Answering& operator=(const Answering&) = delete;

    static bool IsPrompted();  // true when the player caused the request
    static void Refuse();      // fires a RefusedEvent for each answered request

private:
    Answering* const mOuter;
    std::vector<int> mRequests;
    bool mIsPrompted;
};

}  // namespace Requests

}  // namespace VurHotfixRunTime
