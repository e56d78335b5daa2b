#pragma once
#include "ui/framework/WindowBase.h"
#include "ui/lists/TagTool.h"

struct ChapterBase;

namespace VurHotfixRunTime {

// The guild's page about the war: the guild's money, the chapter it holds, the chapter it has bid for, the last fights.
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

// Opens the window in which the president hands out the guild's money; tells others that only he may.
void OpenAllocation();

}  // namespace VurHotfixRunTime
