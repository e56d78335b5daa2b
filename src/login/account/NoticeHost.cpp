#include "login/account/NoticeHost.h"

#include "engine/ui/Graphic.h"
#include "login/Download.h"
#include "startup/GameSetup.h"

namespace VurHotfixRunTime {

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
