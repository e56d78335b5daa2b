#include "framework/commands/Requests.h"

#include "engine/Time.h"
#include "framework/Game.h"
#include "framework/net/NetworkManager.h"

namespace VurHotfixRunTime::Requests {

namespace {

struct Request {
    int number;
    std::array<uint16_t, 2> answers;
    bool isPrompted;
    double time;
};
std::deque<Request> sOpen;  // the oldest first
int sCount = 0, sUnprompted = 0;
Answering* sAnswering = nullptr;

}  // namespace

int Count() { return sCount; }

void Add(uint16_t answer) {
    constexpr double kPatience = 30;  // seconds: some answers never come
    const double now = engine::Time::UnscaledNow();
    while (!sOpen.empty() && sOpen.front().time + kPatience < now) sOpen.pop_front();
    sOpen.push_back({++sCount, {answer}, sUnprompted == 0, now});
}

void Forget() { sOpen.clear(); }
void Forget(int request) {
    std::erase_if(sOpen, [request](const Request& one) { return one.number == request; });
}

bool IsOpen(int request) { return std::ranges::count(sOpen, request, &Request::number) != 0; }

void AnswerAlso(int request, uint16_t answer) {
    const auto found = std::ranges::find(sOpen, request, &Request::number);
    if (found != sOpen.end()) found->answers[1] = answer;
}

Unprompted::Unprompted() { ++sUnprompted; }
Unprompted::~Unprompted() { --sUnprompted; }

Answering::Answering(uint16_t opcode, bool isAnswer) : mOuter(std::exchange(sAnswering, this)), mIsPrompted(isAnswer) {
    const bool isForAll = std::ranges::count(Rare::All(), opcode, &Rare::answer) != 0;
    std::erase_if(sOpen, [&](const Request& request) {
        const bool isMeant = (isForAll || mRequests.empty()) && std::ranges::count(request.answers, opcode) != 0;
        if (!isMeant) return false;
        mRequests.push_back(request.number);
        mIsPrompted = request.isPrompted;
        return true;
    });
    if (!mRequests.empty()) Game::EventMgr().FireNow(AnsweredEvent{});
}
Answering::~Answering() { sAnswering = mOuter; }

bool Answering::IsPrompted() { return !sAnswering || sAnswering->mIsPrompted; }

void Answering::Refuse() {
    if (!sAnswering) return;
    for (const int request : std::exchange(sAnswering->mRequests, {})) Game::EventMgr().FireNow(RefusedEvent{request});
}

}  // namespace VurHotfixRunTime::Requests
