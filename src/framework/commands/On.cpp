#include "framework/commands/On.h"

#include "startup/log/Logger.h"

namespace VurHotfixRunTime {

bool Codes::IsFine(int code) const {
    return isAll || code == 0 || std::ranges::find(fine, code, &Code::value) != fine.end();
}

void Codes::Tell(std::string_view command, int code) const {
    if (isQuiet) return;
    const auto known = std::ranges::find(texts, code, [](const auto& text) { return text.first.value; });
    const bool isKnown = known != texts.end();
    if (const int text = isKnown ? known->second : otherwise) return ShowRefusal(text);
    if (isKnown) return;
    if (isTold) return ShowErrorOf(code);
    Logger::LogWarningFormat("{0}: the server answers {1}", command, code);
}

}  // namespace VurHotfixRunTime
