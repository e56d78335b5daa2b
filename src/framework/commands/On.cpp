#include "framework/commands/On.h"

#include "engine/Log.h"
#include "framework/commands/Requests.h"
#include "startup/log/Logger.h"

namespace VurHotfixRunTime {

bool Codes::IsFine(int code) const { return code == 0 || std::ranges::find(fine, code, &Code::value) != fine.end(); }

void Codes::Refuse(std::string_view command, int code) const {
    Requests::Answering::Refuse();
    if (isQuiet) return;
    engine::RunGuarded(command, [&] { Tell(command, code); });  // an error here must not stop the reply's handler
}

void Codes::Tell(std::string_view command, int code) const {
    const auto known = std::ranges::find(texts, code, [](const auto& text) { return text.first.value; });
    const bool isKnown = known != texts.end();
    if (Requests::Answering::IsPrompted()) {
        if (isKnown) return known->second ? ShowRefusal(known->second) : void();
        if (tellsRefusals) return ShowErrorOf(code, otherwise);
    }
    Logger::LogWarningFormat("{0}: the server answers {1}", command, code);
}

}  // namespace VurHotfixRunTime
