#include "login/account/NoticeHost.h"

#include "engine/system/Web.h"
#include "engine/ui/Graphic.h"
#include "startup/GameSetup.h"
#include "startup/log/Logger.h"

namespace VurHotfixRunTime {

engine::Task<std::optional<std::string>> Download(std::string url, int seconds) {
    const auto request = engine::WebRequest::Get(url, seconds);
    while (!request->Done()) co_await engine::NextFrame();
    if (request->Error().empty()) co_return request->Body();
    Logger::LogWarningFormat("{0}: {1}", url, request->Error());
    co_return std::nullopt;
}

engine::Task<std::optional<std::string>> FetchNotice(std::string name) {
    const std::string& address = GameSetup::instance().NoticeUrl;
    const size_t host = address.find("://");
    const size_t end = address.find('/', host == std::string::npos ? 0 : host + 3);
    co_return co_await Download(address.substr(0, end) + "/notice/" + name);
}

engine::Task<> ShowNotice(std::string name, engine::Ref<engine::Text> text) {
    static int sAsked = 0;
    const int asked = ++sAsked;
    const auto notice = co_await FetchNotice(std::move(name));
    if (notice && text && asked == sAsked) text->SetText(*notice);
}

}  // namespace VurHotfixRunTime
