#pragma once
#include "ui/framework/WindowBase.h"
#include "ui/widgets/UIGridTool.h"

namespace engine {
class ScrollView;
class Text;
}  // namespace engine

namespace VurHotfixRunTime {

// The news: a tab for each entry and the text of the chosen one.
class AnnouncementWnd final : public WindowBase {
public:
    const char* BundleName() const override { return "AnnouncementWnd"; }
    bool IsLoadAsync() const override { return false; }
    // A JSON array of {"title", "content"}.
    void InitData(const std::string& text) { str = text; }

protected:
    void AfterInit() override;
    void AfterShow() override;

private:
    struct AnnouncementInfo {
        std::string title, content;
    };
    static std::vector<AnnouncementInfo> Parse(const std::string& text);
    void RefreshInfo(int index);

    std::string str;
    std::vector<AnnouncementInfo> m_announcementInfos;
    UIGridTool m_noticeItemTool;
    engine::Text* m_text = nullptr;
    engine::ScrollView* m_DescRect = nullptr;
};

}  // namespace VurHotfixRunTime
