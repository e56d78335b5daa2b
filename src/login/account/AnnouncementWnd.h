#pragma once
#include "ui/framework/WindowBase.h"
#include "ui/lists/Rows.h"

namespace VurHotfixRunTime {

// The news: a tab for each entry and the text of the chosen one.
class AnnouncementWnd final : public WindowBase {
public:
    bool IsLoadAsync() const override { return false; }
    // Takes a JSON array of {"title", "content"}.
    void InitData(const std::string& text) { str = text; }

protected:
    void AfterInit() override;
    void AfterShow() override;

private:
    struct AnnouncementInfo {
        std::string title, content;
    };
    static std::vector<AnnouncementInfo> Parse(const std::string& text);

    std::string str;
    std::vector<AnnouncementInfo> m_announcementInfos;
    Rows m_noticeItemTool;
};

}  // namespace VurHotfixRunTime
