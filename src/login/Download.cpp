#include "login/Download.h"

#include "engine/system/Web.h"
#include "startup/log/Logger.h"

namespace VurHotfixRunTime {

engine::Task<std::optional<std::string>> Download(std::string url, int seconds) {
    const auto request = engine::WebRequest::Get(url, seconds);
    while (!request->Done()) co_await engine::NextFrame();
    if (request->Error().empty()) co_return request->Body();
    Logger::LogWarningFormat("{0}: {1}", url, request->Error());
    co_return std::nullopt;
}

}  // namespace VurHotfixRunTime
