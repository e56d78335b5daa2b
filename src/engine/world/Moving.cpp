#include "engine/world/Moving.h"

#include "engine/FrameLoop.h"
#include "engine/Time.h"

namespace engine {

namespace {

// Those that stop while all are ticked leave a gap, closed afterwards.
std::vector<Moving*>& All() {
    static std::vector<Moving*>& all = *new std::vector<Moving*>;
    return all;
}

void TickAll() {
    for (size_t index = 0; index < All().size(); ++index)
        if (All()[index]) All()[index]->Tick();
    std::erase(All(), nullptr);
}

const int joined = FrameLoop::Moving().Add(TickAll);

}  // namespace

void Moving::Tick() { Advance(Time::Delta()); }

void Moving::StartMoving() {
    if (!std::exchange(mListed, true)) All().push_back(this);
}

void Moving::StopMoving() {
    if (std::exchange(mListed, false)) std::replace(All().begin(), All().end(), this, static_cast<Moving*>(nullptr));
}

}  // namespace engine
