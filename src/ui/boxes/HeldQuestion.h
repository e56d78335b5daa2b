#pragma once
#include "standard.h"

namespace VurHotfixRunTime {

// A question that may lose its sense before it is answered, with both buttons of a MessageBoxWnd: it is taken back as
// soon as nobody keeps what he was given.
//
//   mQuestion = HoldQuestion("前往下一层吗？", [this] { GoOn(); });
[[nodiscard]] std::shared_ptr<const void> HoldQuestion(const std::string& content, std::function<void()> confirm);

}  // namespace VurHotfixRunTime
