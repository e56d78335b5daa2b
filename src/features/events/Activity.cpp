/*
 * Decides whether a timed event is open and keeps its red dot, windows and listeners in step. Set
 * stores the server's answer, has the clock call back at begin and end, and finishes with Refresh.
 * Each callback that is still current refreshes and runs `ask`.
 */
#include "features/events/Activity.h"

#include "clock/HeartBeatController.h"
#include "features/character/CharacterDataController.h"
#include "features/remind/RemindController.h"
#include "ui/framework/WindowsManager.h"

namespace VurHotfixRunTime {

void Activity::Set(bool isOpen, int64_t begin, int64_t end, int level) {
    mIsOn = isOpen;
    mBegin = begin;
    mEnd = end;
    mLevel = level;
    RequestAtHours();
    RefreshAt(mBegin);
    RefreshAt(mEnd);
    Refresh();
}

void Activity::RequestAt(int64_t time) {
    mNext = time;
    RefreshAt(time);
}

void Activity::Reset() {
    mIsOn = mHearsHours = false;
    mTold = {};
    mAwaited.clear();
}

bool Activity::IsOpen() const {
    const int64_t now = HeartBeatController::MSecond();
    // The end is exclusive: with begin 1000 and end 2000, the event is open at 1999 and closed at
    // 2000.
    return mIsOn && mBegin <= now && now < mEnd && Game::Get<CharacterDataController>().Level() >= mLevel;
}

void Activity::RequestAtHours() {
    // The flag is set on the first call, so later answers do not add the handler again before a
    // Reset.
    if (mOptions.module && !std::exchange(mHearsHours, true))
        Game::Get<HeartBeatController>().AddHandle(mOptions.module, mOptions.ask);
}

// Refreshes the activity at this time and requests its state, unless a later answer has named another time. A time that
// several answers name is awaited only once.
void Activity::RefreshAt(int64_t time) {
    if (time <= HeartBeatController::MSecond() || !mAwaited.insert(time).second) return;
    Game::Get<HeartBeatController>().AddHandle(time, [this, time] {
        mAwaited.erase(time);
        // If the end moves from 2000 to 3000, the callback for 2000 still comes but stops here.
        if (time != mBegin && time != mEnd && time != mNext) return;
        Refresh();
        mOptions.ask();
    });
}

void Activity::Refresh() {
    const std::pair now{IsOpen(), IsCalling()};
    if (mOptions.dot) Game::Get<RemindController>().SetSign(now.second, mOptions.dot->main, mOptions.dot->child);
    if (!now.first)
        for (const char* name : mOptions.windows)
            if (WindowBase* window = Game::WindowsMgr().FindWindowByName(name)) Game::WindowsMgr().Close(window);
    // mTold is updated before the event fires, so a listener that calls Refresh does not fire the
    // same change again.
    if (std::exchange(mTold, now) != now) Game::EventMgr().Fire(Changed{});
}

}  // namespace VurHotfixRunTime
