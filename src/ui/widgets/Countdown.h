#pragma once
#include "standard.h"

namespace engine {
class Text;
}

namespace VurHotfixRunTime {

// Counts down to a time of the server in a text, once a second, and acts once at its end: in a later frame, even if
// that time has passed already. It stops when the text is hidden or another countdown begins there: start it where you
// show, and forget it.
//
//   CountDownTo(mTimeText, activity->EndTime, [this] { Close(); });
//   CountDownTo(mTimeText, end, {}, [](int64_t left) { return engine::Format("剩余{0}天", left / 86400); });
using TimeText = std::function<std::string(int64_t secondsLeft)>;
void CountDownTo(engine::Text* text, int64_t serverTime, std::function<void()> ended = {}, TimeText format = {});
void StopCountDown(engine::Text* text);

// "5月1日-5月7日": the days of an event, from moments of the server in milliseconds.
std::string DateRange(int64_t begin, int64_t end);

}  // namespace VurHotfixRunTime
