#pragma once
#include "ui/framework/WindowBase.h"
#include "ui/lists/TagTool.h"

struct ChapterBase;

namespace VurHotfixRunTime {

// The guild's war among the guild's pages: its coffers, the chapter it holds, the one it has bid for, what was fought.
class GuildWnd_Fight final : public WindowBase {
protected:
    void AfterInit() override;
    void AfterShow() override;

private:
    void Refresh();
    void ShowChapter(engine::Node* place, const ::ChapterBase* chapter);
    void RefreshByOccupyInfo();
    void RefreshByDeclareWarInfo();
    void ShowMessage(int page);

    std::optional<TagTool> mRules;
};

// Lets the president hand the coffers out, and tells everybody else that only he may.
void OpenAllocation();

}  // namespace VurHotfixRunTime
