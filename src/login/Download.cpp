#include "login/Download.h"

#include "engine/system/Web.h"
#include "startup/log/Logger.h"
#include "startup/update/WebRequestAsync.h"

namespace VurHotfixRunTime {

engine::Task<std::optional<std::string>> Download(std::string url, int seconds) {
    const auto request = engine::WebRequest::Get(url, seconds);
    while (!request->Done()) co_await engine::NextFrame();
    const bool isPage = VurBaseFramework::IsWebPage(request->Body());
    if (request->Error().empty() && !isPage) co_return request->Body();
    Logger::LogWarningFormat("{0}: {1}", url, isPage ? "a web page" : request->Error());
    co_return std::nullopt;
}

}  // namespace VurHotfixRunTime
