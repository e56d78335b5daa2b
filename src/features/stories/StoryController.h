#pragma once
#include <deque>

#include "features/tasks/TaskEvent.h"
#include "framework/ControllerBase.h"

namespace Msg {
struct BattleUnitData;
}

namespace VurHotfixRunTime {

// What one speaker says on a page: a UnitBase id (1: the player himself) and the id of the text.
struct TalkId {
    int mUnitId, mTalkId;
};

// Plays the talks of tasks and dungeons, then does what waited for them: hands in a task, resumes a fight, opens an
// object in the dungeon. TaskEvent::TaskTalkEvent asks for a talk; a running guide holds talks back.
class StoryController final : public VurHotfixFramework::ControllerBase {
public:
    void Init() override;
    void Reset() override;
    bool IsTalking() const { return mTalk.has_value(); }
    // Drops the talks of objects in the dungeon when the party goes on; the objects stay unopened.
    void DropObjectTalks();

    // ---- Talks of the main task, in the dungeon that the task asks for
    void FightTalk(bool isReEnter);  // called when the map begins: plays the task's talk, unless isReEnter
    void EnterTheCopy(bool state);   // called when the run is shown: notes which monster will talk; false: none
    void CheckFightTalk(const std::vector<std::shared_ptr<Msg::BattleUnitData>>& defenders);  // plays the noted talk
    bool SelfMotion = false;                                                                  // true: no monster talks

private:
    void OnTalkEvent(const TaskEvent::TaskTalkEvent& event);
    void BeginDialogue();  // begins the next talk, if nothing holds it back
    void OnTalkEnd();
    std::vector<TalkId> PagesOf(const TaskEvent::TaskTalkEvent& talk) const;

    std::deque<TaskEvent::TaskTalkEvent> mTaskTalkEvents;  // talks that wait to be played
    std::optional<TaskEvent::TaskTalkEvent> mTalk;         // the talk that is being played
    int FightMonsterID = 0, FightTalkID = 0;               // the monster that talks when he is met, and his talk
    bool mIsGuideNext = false;                             // a guide follows the talk that is being played
};

}  // namespace VurHotfixRunTime
