#pragma once
#include "features/dungeons/ChapterController.h"
#include "features/dungeons/DeclaredWar.h"
#include "ui/framework/TabWindowBase.h"
#include "ui/lists/UIGridTool.h"

namespace engine {
class ScrollView;
}

namespace VurHotfixRunTime {

// The map of the chapters. Over it lies the page of the chosen tab: the battles, or the guild war, which fills the node
// "GuildWarInfo" in each chapter.
class DungeonWnd_Map final : public TabWindowBase {
public:
    using Info = ChapterController::Info;
    // Sets the tab, unless it is below 0, and the battle to show with its chapter; 0: the main task's battle.
    void InitData(int tab, int battleId);

    // ---- Called by the page of the battles
    engine::Node* ChapterNode(int chapterId) const;  // null for an unknown chapter
    void SwitchingMode(Info mode);
    void ScrollTo(int chapterId);

protected:
    void AfterInit() override;
    void InitSubWindow() override;
    void AfterShow() override;
    int TabFor(int wanted) override;
    void BeforeClose() override;

private:
    void ShowChapters();
    void RefreshOccupy();
    void OnSelectChapter(int index);
    void GuildSelect(int index);
    void ShowGuildTips(int chapterId, engine::Node* flag);

    engine::ScrollView* mStrip = nullptr;
    UIGridTool m_ChapterItems;
    engine::Node* m_Tips_Guild = nullptr;
    Info m_Mode = Info::Player;
    int m_BattleId = 0;
    int m_ChapterIndex = -1;  // the chapter chosen on the guild's tab; -1: none
};

}  // namespace VurHotfixRunTime
