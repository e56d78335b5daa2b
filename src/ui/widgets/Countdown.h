#pragma once
#include "standard.h"

namespace engine {
class Text;
}

namespace VurHotfixRunTime {

// Counts down to a server time in a text, once a second, and runs `ended` once at its end: in a later frame, even if
// the time has passed already. A countdown stops when its text is hidden or gets another countdown: start it where you
// show the text; nobody has to stop it.
//
//   CountDownTo(mTimeText, activity->EndTime, [this] { Close(); });
//   CountDownTo(mTimeText, end, {}, [](int64_t left) { return engine::Format("剩余{0}天", left / 86400); });
using TimeText = std::function<std::string(int64_t secondsLeft)>;
void CountDownTo(engine::Text* text, int64_t serverTime, std::function<void()> ended = {}, TimeText format = {});
void StopCountDown(engine::Text* text);

// Returns "5月1日-5月7日": the days of an event, from server times in milliseconds.
std::string DateRange(int64_t begin, int64_t end);

}  // namespace VurHotfixRunTime
