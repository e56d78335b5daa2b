#pragma once
#include "features/dungeons/ChapterController.h"
#include "features/followers/lineup/Embattle.h"
#include "ui/framework/WindowBase.h"
#include "ui/lists/UIGridTool.h"

namespace VurHotfixRunTime {

namespace CharacterDataCtrlEvents {
struct NotifyModifyCharacterDataEvent;
}
namespace ChapterEvent {
struct SelectChapterEvent;
}
class DungeonWnd_Map;

// The page of the battles over the map of the chapters: the battles of the chosen chapter hang below its picture.
// Around them stand the mode (normal, hard, nightmare), the line-up and the stamina.
class DungeonChildWnd_Battle final : public WindowBase {
public:
    using Info = ChapterController::Info;
    bool IsLoadAsync() const override { return false; }
    // Sets the battle to begin with; 0: the one that the main task leads to.
    void InitData(int battleId);
    // Deselects the battle; called when the player leaves the mystery realm.
    void CloseMysteryWnd() { Deselect(); }

protected:
    void AfterInit() override;
    void AfterShow() override;
    void BeforeClose() override;

private:
    struct BattleID {
        const ::BattleBase* battle = nullptr;
        bool IsSecretArea = false;  // the last entry: the chapter's mystery realm
        bool Open = false;
    };
    DungeonWnd_Map* Map() const;  // null if the page is shown without the map
    void RefreshChapter();
    void RefreshBattles();  // lists the battles; shows the button to the wilds once these are unlocked
    void ShowBattle(engine::Node* item, const BattleID& entry, int index);
    engine::Task<> OpenBattle(int index);
    void OnSelectBattle(int index);
    void Deselect();
    void Mark(int index, bool selected);
    void OnModeTab(Info mode);
    void OnModeTab1(Info mode);
    void OnSelectChapter(const ChapterEvent::SelectChapterEvent& event);
    void OnModify(const CharacterDataCtrlEvents::NotifyModifyCharacterDataEvent& event);
    void RefreshFollowTeamn();
    void RefreshTili();
    void RefreshMiJingBi();

    engine::Node *mBattleData = nullptr, *mLoadBg = nullptr;
    UIGridTool mGrid;
    std::vector<BattleID> m_BattleIDs;
    std::vector<std::unique_ptr<Embattle>> m_Embattles;
    int m_ChapterID = 1;
    std::optional<int> m_BattleIndex;  // battle to choose when the page shows; empty: keeps the present choice
    int m_AtBattle = -1;               // place of the chosen battle; -1: none
    Info m_CurrentModeIndex = Info::Player;
    engine::TaskScope mTasks;
};

}  // namespace VurHotfixRunTime
