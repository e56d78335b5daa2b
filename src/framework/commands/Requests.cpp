#include "framework/commands/Requests.h"

#include "engine/Time.h"
#include "framework/Game.h"
#include "framework/messages/MessageType.h"
#include "framework/net/NetworkManager.h"

namespace VurHotfixRunTime::Requests {

namespace {

struct Request {
    int number;
    uint16_t opcode;
    std::array<uint16_t, 2> answers;
    bool isPrompted;
    double end;  // the time from which its answer is late
    bool isAwaited = false, isForTime = false;
    std::map<std::string_view, int64_t> ids = {};  // what the fields named by News hold, by the fields' names
};
std::deque<Request> sOpen;  // open requests, the oldest first
int sCount = 0, sUnprompted = 0;
std::pair<int, double> sNext;     // the number of the request that a Wait awaits, and the wait's end
std::pair<int, double> sForTime;  // the last request for the server's time, and when another may follow
Answering* sAnswering = nullptr;

double Now() { return engine::Time::UnscaledNow(); }

Request* Find(int number) {
    const auto found = std::ranges::find(sOpen, number, &Request::number);
    return found == sOpen.end() ? nullptr : &*found;
}

// Returns true when no answer has come, not even one that still waits for its turn to be shown.
bool IsUnheard(const Request& request) {
    return std::ranges::none_of(request.answers, [](uint16_t answer) { return answer && IsHeldBack(answer); });
}

bool IsMissing(const Request& request) { return request.end <= Now() && IsUnheard(request); }

int64_t IdIn(const Msg::Message& message, std::string_view field) {
    const auto value = Msg::ReadField(message, field);
    const auto* id = std::get_if<int64_t>(&value);
    return id ? *id : 0;
}

// Returns true when the message doesn't answer the request, though its kind could. A refusal may hold nothing but its
// code: only another id shows that it means another request.
bool IsNews(const Request& request, uint16_t opcode, const Msg::Message& message) {
    const bool isRefusal = IdIn(message, "RetCode") != 0;
    return std::ranges::any_of(News::All(), [&](const News* news) {
        if (news->answer != opcode) return false;
        if (!isRefusal && news->isFor && !news->isFor(request.number, message)) return true;
        const int64_t id = IdIn(message, news->id);
        const auto own = request.ids.find(news->id);
        return id && own != request.ids.end() && id != own->second;
    });
}

// Drops late requests older than `question`, which was answered: servers answer in order, so their answers are lost.
void Settle(int question) {
    std::erase_if(sOpen, [question](const Request& one) { return one.number < question && IsMissing(one); });
    if (question >= sForTime.first) sForTime = {};
}

}  // namespace

int Count() { return sCount; }

void Add(uint16_t opcode, uint16_t answer, const Msg::Message* request) {
    constexpr double kPatience = 30;  // seconds after which an answer is late, if no Wait waits for it
    const bool isAwaited = ++sCount == sNext.first;
    sOpen.push_back(
        {sCount, opcode, {answer}, sUnprompted == 0, isAwaited ? sNext.second : Now() + kPatience, isAwaited});
    if (!request) return;
    for (const News* news : News::All())
        if (const int64_t id = IdIn(*request, news->id)) sOpen.back().ids[news->id] = id;
}

void Forget() {
    sOpen.clear();
    sForTime = {};
}

bool IsOpen(int request) { return Find(request); }

bool IsSettled(int request) {
    const auto isSure = [](uint16_t answer) {
        return answer && !std::ranges::count(Rare::All(), answer, &Rare::answer);
    };
    const Request* open = Find(request);
    return request <= sCount && (!open || std::ranges::none_of(open->answers, isSure));
}

uint16_t OpcodeOf(int request) {
    const Request* open = Find(request);
    return open ? open->opcode : uint16_t{0};
}

void AnswerAlso(int request, uint16_t answer) {
    if (Request* found = Find(request)) found->answers[1] = answer;
}

void MarkTimeRequest() {
    constexpr double kPause = 5;  // seconds until the time may be requested again
    if (!sOpen.empty()) sOpen.back().isForTime = true;
    sForTime = {sCount, Now() + kPause};
}

void Update() {
    int late = 0;
    for (const Request& request : sOpen)
        if (request.isAwaited && IsMissing(request)) late = request.number;
    const bool isAsked = late < sForTime.first && Now() < sForTime.second;
    if (late && !isAsked && !RequestTime()) Settle(sCount + 1);
}

void Wait::Begin(float seconds) {
    mRequest = sCount + 1;
    mBegin = Now();
    mEnd = mBegin + seconds;
    const bool isAwaited = sNext.first == mRequest && mBegin < sNext.second;  // the shorter of two Waits counts
    sNext = {mRequest, isAwaited ? std::min(sNext.second, mEnd) : mEnd};
}

void Wait::End() {
    if (Request* request = Find(mRequest)) request->isAwaited = false;
    *this = {};
}

bool Wait::IsOn() const { return mRequest && (Now() < mEnd || IsOpen(mRequest)); }

void Wait::TellIfLate() const {
    const Request* request = Find(mRequest);
    if (request && IsMissing(*request) && sUnprompted == 0) TellLate();
}

void Wait::TellIfOpen(double seconds) const {
    const Request* request = Find(mRequest);
    if (request && mBegin + seconds <= Now() && IsUnheard(*request) && sUnprompted == 0) TellLate();
}

Unprompted::Unprompted() { ++sUnprompted; }
Unprompted::~Unprompted() { --sUnprompted; }

Answering::Answering(uint16_t opcode, const Msg::Message& message, bool isAnswer)
    : mOuter(std::exchange(sAnswering, this)), mIsPrompted(isAnswer) {
    bool isForTime = false;
    const bool isForAll = std::ranges::count(Rare::All(), opcode, &Rare::answer) != 0;
    std::erase_if(sOpen, [&](const Request& request) {
        const bool isMeant = (isForAll || mRequests.empty()) && std::ranges::count(request.answers, opcode) != 0 &&
                             !IsNews(request, opcode, message);
        if (!isMeant) return false;
        mRequests.push_back(request.number);
        mIsPrompted = request.isPrompted;
        isForTime = request.isForTime;
        return true;
    });
    if (isForTime) {
        Settle(mRequests.front());
    } else if (!mRequests.empty()) {
        // Drops an older request for the time that got no answer: else it would take the answer of a later request.
        const auto isPassed = [&](const Request& one) { return one.isForTime && one.number < mRequests.front(); };
        std::erase_if(sOpen, isPassed);
        Game::EventMgr().FireNow(AnsweredEvent{});
    }
}
Answering::~Answering() { sAnswering = mOuter; }

bool Answering::IsPrompted() { return !sAnswering || sAnswering->mIsPrompted; }

void Answering::Refuse() {
    if (!sAnswering) return;
    for (const int request : std::exchange(sAnswering->mRequests, {})) Game::EventMgr().FireNow(RefusedEvent{request});
}

}  // namespace VurHotfixRunTime::Requests
