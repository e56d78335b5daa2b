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

// Plays the talks of tasks and dungeons, and goes on with what they stood before: a task is handed in, a fight resumes,
// a thing in the dungeon is opened. They are asked for by TaskEvent::TaskTalkEvent; a running guide holds them back.
class StoryController final : public VurHotfixFramework::ControllerBase {
public:
    void Init() override;
    void Reset() override;
    bool IsTalking() const { return mTalk.has_value(); }
    // The party has other things to do than to hear what a thing has to say: it stays unopened.
    void LeaveThings();

    // ---- Talks of the main task, for the dungeon that it asks for
    void FightTalk(bool isReEnter);  // its map begins
    void EnterTheCopy(bool state);   // the run is shown, or over: a talk may wait for a monster
    void CheckFightTalk(const std::vector<std::shared_ptr<Msg::BattleUnitData>>& defenders);  // a fight begins
    bool SelfMotion = false;                                                                  // no talks with monsters

private:
    void OnTalkEvent(const TaskEvent::TaskTalkEvent& event);
    void BeginDialogue();  // the next one, when nothing holds it back
    void OnTalkEnd();
    std::vector<TalkId> PagesOf(const TaskEvent::TaskTalkEvent& talk) const;

    std::deque<TaskEvent::TaskTalkEvent> mTaskTalkEvents;  // wait to be played
    std::optional<TaskEvent::TaskTalkEvent> mTalk;         // is being played
    int FightMonsterID = 0, FightTalkID = 0;               // who talks when he is met, and what
    bool mIsGuideNext = false;                             // the first talk leads to a guide
};

}  // namespace VurHotfixRunTime
