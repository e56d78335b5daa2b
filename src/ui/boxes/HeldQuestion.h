#pragma once
#include "standard.h"

namespace VurHotfixRunTime {

// Asks a question with both buttons of a MessageBoxWnd. The question closes as soon as nobody keeps the returned
// pointer: drop the pointer when the question makes no sense any more.
//
//   mQuestion = HoldQuestion("前往下一层吗？", [this] { GoOn(); });
[[nodiscard]] std::shared_ptr<const void> HoldQuestion(const std::string& content, std::function<void()> confirm);

}  // namespace VurHotfixRunTime
