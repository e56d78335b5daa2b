#include "login/account/AnnouncementWnd.h"

#include <nlohmann/json.hpp>

#include "startup/log/Logger.h"
#include "ui/Window.h"

namespace VurHotfixRunTime {

namespace {

const auto sType = Describe<AnnouncementWnd, WindowBase>();
const SampleWindow<AnnouncementWnd> sSample{std::string(R"([
    {"title": "灯塔点亮", "content": "雾港的灯塔重新亮起，旅团即日启程。\n\n一、新手七日礼开放领取；\n二、雁回镇酒馆每晚备有热汤。"},
    {"title": "维护公告", "content": "周四凌晨四点至六点停服维护。"}])")};

}  // namespace

// Reads the entries of the announcement. Any other text becomes one entry without a title.
std::vector<AnnouncementWnd::AnnouncementInfo> AnnouncementWnd::Parse(const std::string& text) {
    const auto read = nlohmann::json::parse(text, nullptr, false);
    if (!read.is_array()) {
        Logger::LogWarning("the announcement is no list of entries");
        return {{"", text}};
    }
    std::vector<AnnouncementInfo> entries;
    const auto member = [](const auto& entry, const char* name) {
        const auto found = entry.find(name);
        return found != entry.end() && found->is_string() ? found->template get<std::string>() : std::string();
    };
    for (const auto& entry : read)
        if (entry.is_object()) entries.push_back({member(entry, "title"), member(entry, "content")});
    return entries;
}

void AnnouncementWnd::AfterInit() {
    m_noticeItemTool.Use(Find("Node/NoticeView/Content"), Find("NoticeItem"), "Image_Page_Normal (1)");
    m_noticeItemTool.OnSelect([this](int64_t index) {
        SetText("Info", m_announcementInfos.at(static_cast<size_t>(index)).content);
        Find<engine::ScrollView>("MailView")->ScrollToTop();
    });
    RegisterEventClick("Close", [this] { Close(); });
}

void AnnouncementWnd::AfterShow() {
    m_announcementInfos = Parse(str);
    m_noticeItemTool.Fill(m_announcementInfos, [this](engine::Node* tab, const AnnouncementInfo& entry) {
        for (const char* look : {"Image_Page_Normal", "Image_Page_Normal (1)"})
            SetText("MissionNameText", entry.title, Find(look, tab));
    });
    m_noticeItemTool.SelectFirst();
}

}  // namespace VurHotfixRunTime
