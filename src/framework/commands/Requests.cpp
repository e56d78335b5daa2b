#include "framework/commands/Requests.h"

#include "engine/Time.h"
#include "framework/Game.h"

namespace VurHotfixRunTime::Requests {

namespace {

struct Request {
    int number;
    uint16_t answer;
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
    ++sCount;
    while (!sOpen.empty() && sOpen.front().time + kPatience < now) sOpen.pop_front();
    if (answer) sOpen.push_back({sCount, answer, sUnprompted == 0, now});
}

void Forget() { sOpen.clear(); }

Unprompted::Unprompted() { ++sUnprompted; }
Unprompted::~Unprompted() { --sUnprompted; }

Answering::Answering(uint16_t opcode, bool isAnswer) : mOuter(std::exchange(sAnswering, this)), mIsPrompted(isAnswer) {
    const auto request = std::ranges::find(sOpen, opcode, &Request::answer);
    if (request == sOpen.end()) return;
    mRequest = request->number;
    mIsPrompted = request->isPrompted;
    sOpen.erase(request);
}
Answering::~Answering() { sAnswering = mOuter; }

bool Answering::IsPrompted() { return !sAnswering || sAnswering->mIsPrompted; }

void Answering::Refuse() {
    if (!sAnswering) return;
    if (const int request = std::exchange(sAnswering->mRequest, 0)) Game::EventMgr().FireNow(RefusedEvent{request});
}

}  // namespace VurHotfixRunTime::Requests
