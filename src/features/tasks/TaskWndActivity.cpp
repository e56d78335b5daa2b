#include "features/tasks/TaskWndActivity.h"

#include "engine/RectTransform.h"
#include "engine/ui/RecyclingList.h"
#include "features/guide/GuideController.h"
#include "features/remind/RemindController.h"
#include "features/tasks/AchievementController.h"
#include "features/tasks/AchievementEvents.h"
#include "features/tasks/TaskController.h"
#include "features/tasks/TaskEvent.h"
#include "protocol/Achievement.h"
#include "protocol/TaskCommands.h"
#include "startup/log/Logger.h"
#include "tables/catalogue/Chapters.h"
#include "tables/catalogue/Tasks.h"
#include "ui/Window.h"
#include "ui/shared/Hub.h"
#include "ui/shared/JumpWndHelper.h"
#include "ui/shared/OpenWindow.h"

namespace VurHotfixRunTime {

static const auto sType = Describe<TaskWndActivity, WindowBase>();
static const HubButton sButton{
    {.name = "Button_Act", .press = [] { OpenWindow("TaskWndActivity"); }, .reminder = Build_Bubble::Dailytask}};

namespace {

constexpr int kBoxes = 4, kRowsAlone = 5, kRowsBelowChapters = 4;
constexpr ClaimCell::Marks kChest{.ready = "Message", .taken = "Open", .closed = "Close"};

TaskController& Tasks() { return Game::Get<TaskController>(); }
AchievementController& AchievementList() { return Game::Get<AchievementController>(); }

// Returns false during a run, and tells the player that he cannot act.
bool CheckOperate() {
    constexpr int kNotNow = 543;
    if (!Tasks().CanOperate) TipsWnd::ShowText(kNotNow);
    return Tasks().CanOperate;
}

// The tables and requests for the goals of the normal chapters.
struct Normal {
    using Table = ChapterRewardBaseManager;
    static constexpr auto kBoxReward = &ChapterBase::firstReward;
    static constexpr auto kTake = &AchievementController::ReqChapterRewardGet;
};
struct Hard {  // the tables and requests for the goals of the nightmare chapters
    using Table = ChapterRewardHrBaseManager;
    static constexpr auto kBoxReward = &ChapterBase::HrfirstReward;
    static constexpr auto kTake = &AchievementController::ReqChapterRewardHrGet;
};

}  // namespace

void TaskWndActivity::AfterInit() {
    engine::Node* tabs = FindByPath("CC/Tag");
    m_Tag = std::make_unique<TagTool>(tabs, [this](auto&) { Tag(m_Tag->GetSelectTagIndex()); });
    for (int page = 0; page < m_Tag->Count(); ++page)
        Game::Get<RemindController>().CommonType(m_Tag->Get(page), Build_Bubble::Dailytask,
                                                 static_cast<Build_Child>(page));
    RegisterEventClick("Button_Close", [this] { Close(); });

    engine::Node* day = FindByPath("CC/DailyTask");
    mDailys.Use(Find("Content", Find("ActView", day)), Find("ActInfo", day));
    m_ActBoxes.clear();
    for (int box = 1; box <= kBoxes; ++box)
        m_ActBoxes.push_back(Find("Box" + std::to_string(box), Find("ActExp", day)));

    engine::Node* stage = FindByPath("CC/Achievement/Stage/StageView");
    mAchievements.Use(stage);
    m_CellHeight = stage->Get<engine::RecyclingList>()->Template()->Rect()->Size().y;
    const auto& chapters = FindByPath("CC/Achievement/ChapterExp/ClothingView/Content")->Children();
    m_ChapterBoxes.clear();
    for (size_t chapter = 1; chapter < chapters.size(); ++chapter) m_ChapterBoxes.push_back(chapters[chapter].get());
}

void TaskWndActivity::AfterShow() {
    Listen<TaskEvent::TaskInfoEvent>(&TaskWndActivity::RefreshDay);
    Listen<TaskEvent::TaskUpdateEvent>(&TaskWndActivity::OnTaskUpdate);
    Listen<TaskEvent::DailyTaskRewardUpdateEvent>(&TaskWndActivity::OnDailyRefresh);
    Listen<AchievementInfoEvent>(&TaskWndActivity::RefreshAchievement);
    Listen<AchievementGetEvent>(&TaskWndActivity::RefreshAchievement);
    Listen<ChapterRewardInfoEvent>(&TaskWndActivity::RefreshAchievement);
    Listen<ChapterRewardGetEvent>(&TaskWndActivity::RefreshAchievement);
    AchievementList().ReqAchievementInfo();  // the server does not tell when the player reaches a goal in the town
    m_Tag->Select(Daily);
    Tag(Daily);
    Game::Get<GuideController>().CheckAndStartActionGuide(EActionGuideType::TaskWndActivity);
}

void TaskWndActivity::BeforeClose() {
    m_CurrentIndex = -1;
    mDailys.Clear();
    mAchievements.Clear();
}

void TaskWndActivity::Tag(int page) {
    if (std::exchange(m_CurrentIndex, page) == page) return;
    SetActive("DailyTask", page == Daily);
    SetActive("Achievement", page != Daily);
    if (page == Daily) return RefreshDay();
    const bool isChapter = page != Achievements;
    SetActive("Bg1", isChapter);
    SetActive("Bg2", !isChapter);
    SetActive("ChapterExp", isChapter);
    engine::RectTransform* list = Find("StageView")->Rect();
    list->SetSizeDelta({list->SizeDelta().x, m_CellHeight * (isChapter ? kRowsBelowChapters : kRowsAlone)});
    mAchievements.Clear();  // the new page's list then begins at its top
    RefreshAchievement();
}

// ---- Daily tasks

// Shows the daily tasks, also when they are renewed.
void TaskWndActivity::RefreshDay() {
    if (m_CurrentIndex != Daily) return;
    RefreshList();
    RefreshLiveness();
    RefreshBoxs();
}

void TaskWndActivity::RefreshList() {
    Tasks().DailyTaskSort();
    const auto tasks = Tasks().DailyTasks().All();
    SetActive("NoTask", tasks.empty());
    mDailys.Fill(tasks, &TaskInfo::TaskId,
                 [this](engine::Node* row, const TaskInfo& task) { GoalRow::Show(row, GoalOf(task)); });
    Find<engine::ScrollView>("ActView")->ScrollToTop();
}

GoalRow::Goal TaskWndActivity::GoalOf(const TaskInfo& task) {
    const ::TaskBase* row = task.mTaskBase;
    if (!row || !task.mTaskData) return {};
    return {.name = row->name,
            .text = engine::Format(row->goalDescribe, task.mTaskData->CurP, row->num),
            .state = EClaim{task.mTaskData->State},
            .reward = row->rewardBaseId,
            .claim =
                [this, id = task.TaskId] {
                    const TaskInfoPtr done = Tasks().DailyTasks().Find(id);
                    WaitButton& wait = mHandingIn[id];
                    if (!wait.CheckReady() || !Tasks().CheckReady(id) || !CheckOperate() || !done) return;
                    wait.Begin();
                    Tasks().ReqTaskSubmit(*done, true);
                },
            .go =
                [this, row] {
                    if (CheckOperate())
                        JumpWndHelper::JumpWnd(row->JumpTo.wndId.Id, row->JumpTo.close ? this : nullptr);
                }};
}

void TaskWndActivity::RefreshLiveness() {
    constexpr double kFull = 100;
    engine::Node* day = Find("ActExp");
    ShowRatio(Find<engine::Slider>("Exp", day), Tasks().Liveness, kFull);
    SetText("ExpText", Tasks().Liveness, day);
}

void TaskWndActivity::RefreshBoxs() {
    const auto& boxes = Tasks().DailyBoxes;
    if (boxes.size() < kBoxes) return Logger::LogFormat("DailyBoxes error in quantity :{0}", boxes.size());
    for (size_t place = 0; place < m_ActBoxes.size(); ++place) {
        const Msg::DailyBox& box = *boxes[place];
        const auto* row = TaskDailyRewardBaseManager::instance().FindOrLog(box.Idx + 1);
        const EClaim state{box.State};
        ClaimCell::Show(m_ActBoxes[place],
                        {.state = state,
                         .reward = row && state == EClaim::NotYet ? row->rewardBaseId : 0,
                         .claim =
                             [index = box.Idx] {
                                 if (Tasks().CanOperate) Tasks().ReqDailyTaskRewardGet(index);
                             }},
                        kChest);
    }
}

void TaskWndActivity::OnTaskUpdate(const TaskEvent::TaskUpdateEvent&) {
    if (m_CurrentIndex == Daily) RefreshList();
}

void TaskWndActivity::OnDailyRefresh(const TaskEvent::DailyTaskRewardUpdateEvent& event) {
    if (m_CurrentIndex != Daily || event.cmd->RetCode != 0) return;
    event.cmd->Type == Msg::TaskRewardType::Rewardbox ? RefreshBoxs() : RefreshLiveness();
}

// ---- Achievements and chapters

void TaskWndActivity::RefreshAchievement() {
    switch (m_CurrentIndex) {
        case Achievements: return RefreshAchievements();
        case Chapters: return RefreshChapter<Normal>(AchievementList().Chapters);
        case Nightmare: return RefreshChapter<Hard>(AchievementList().NightmareChapters);
        default: return;
    }
}

void TaskWndActivity::RefreshAchievements() {
    AchievementList().AchievementSort();
    std::vector<AchievementController::Item> entries;
    for (int index = 0; index < AchievementList().AchievementInfoCount(); ++index)
        entries.push_back(AchievementList().GetAchievementInfo(index));
    mAchievements.Fill(entries, &Msg::RewardListItem::Id, [this](engine::Node* cell, const Msg::RewardListItem& entry) {
        const auto* row = AchievementEventManager::instance().FindOrLog(entry.Id);
        if (!row) return;
        GoalRow::Goal goal{.name = row->title,
                           .text = engine::Format(row->desc, entry.Count, row->param),
                           .state = EClaim{entry.State},
                           .reward = row->reward,
                           .claim = [id = entry.Id] { AchievementList().ReqAchievementGet(id); }};
        const bool leadsThere = !row->GoTo.ID.empty() && row->GoTo.ID.front() != 0;
        if (leadsThere) goal.go = [this, row] { JumpWndHelper::JumpWnd(row->GoTo.ID, this); };
        GoalRow::Show(cell, goal);
    });
}

template <class Goals>
void TaskWndActivity::RefreshChapter(ChapterRewards& rewards) {
    using Tag = AchievementController::Tag;
    const auto take = [](int id, Tag tag) { return [id, tag] { (AchievementList().*Goals::kTake)(id, tag); }; };
    rewards.Sort();
    std::vector<ChapterRewards::Item> entries;
    for (int index = 0; index < rewards.Count(); ++index) entries.push_back(rewards.Get(index));
    mAchievements.Fill(entries, &Msg::RewardListItem::Id, [take](engine::Node* cell, const Msg::RewardListItem& entry) {
        const auto* row = Goals::Table::instance().FindOrLog(entry.Id);
        if (!row) return;
        GoalRow::Show(cell, {.name = row->title,
                             .text = row->desc,
                             .state = EClaim{entry.State},
                             .reward = row->firstReward,
                             .claim = take(entry.Id, Tag::Goal)});
    });

    for (size_t place = 0; place < m_ChapterBoxes.size(); ++place) {
        const auto entry = rewards.GetBox(static_cast<int>(place));
        const auto* chapter = ChapterBaseManager::instance().Find(static_cast<int>(place) + 1);
        if (!entry || !chapter) continue;
        ClaimCell::Show(
            m_ChapterBoxes[place],
            {.state = EClaim{entry->State}, .reward = chapter->*Goals::kBoxReward, .claim = take(entry->Id, Tag::Box)},
            kChest);
    }
    ShowRatio(Find<engine::Slider>("Exp", Find("ChapterExp")), rewards.FinishProgress(),
              ChapterBaseManager::instance().Size());
}

}  // namespace VurHotfixRunTime
