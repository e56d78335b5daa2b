/*
 * Runs the training window, whose two tabs share one list and one details panel: one trains the
 * chosen skill step by step for a price, the other lets a single skill train for some hours. Both
 * buttons lead to OnBtn, which acts by the open tab. Requests go to SkillController, and its
 * events call Refresh, which draws the cells and then the chosen skill. The state of the timed
 * lesson is read anew from the controller whenever it is needed.
 */
#include "features/skills/TrainingSkillWnd.h"

#include "clock/HeartBeatController.h"
#include "features/character/CharacterDataController.h"
#include "features/skills/SkillCell.h"
#include "features/skills/SkillController.h"
#include "features/skills/SkillTariningBoxWnd.h"
#include "features/skills/skillWndEvent.h"
#include "protocol/Skill.h"
#include "protocol/Units.h"
#include "tables/catalogue/Skills.h"
#include "ui/Window.h"
#include "ui/shared/Checks.h"

namespace VurHotfixRunTime {

namespace {

const auto sType = Describe<TrainingSkillWnd, WindowBase>();

SkillController& Skills() { return Game::Get<SkillController>(); }

// The skill that trains by itself, and the time when it is done.
struct Lesson {
    int skill = 0;
    int64_t end = 0;
    // An empty Lesson has the end 0 and so counts as over. Callers therefore test skill before
    // they ask this. The end has to be in milliseconds, like the clock.
    bool IsOver() const { return end <= HeartBeatController::MSecond(); }
};
Lesson LessonNow() {
    const auto skills = Skills().Skills();
    // Skill 0 in the result means that nothing trains by itself; this covers skill data that has
    // not arrived as well as data without a timed lesson.
    return skills && skills->Hangup ? Lesson{skills->Hangup->SkillId, skills->Hangup->FinishTime} : Lesson();
}

}  // namespace

void TrainingSkillWnd::AfterInit() {
    mTags.emplace(Find("Tags"), [this](auto&) { Refresh(); });
    mSkills.Use(Find("Content"));
    mSkills.OnSelect([this](int64_t) { ShowChosen(); });
    mPanel.Use(Find("Skilldetailed"), [this] { OnBtn(); });
    RegisterEventClick("HangUpBtn", [this] { OnBtn(); });
    RegisterEventClick("Button_Close", [this] { Close(); });
}

void TrainingSkillWnd::AfterShow() {
    Listen<skillWndEvent::SkillTraining>(&TrainingSkillWnd::Refresh);
    Listen<skillWndEvent::SkillInfo>(&TrainingSkillWnd::Refresh);
    // The tab is set before the last Refresh because cells and buttons depend on it. With the old
    // choice dropped as well, the window opens with the first skill on the step by step tab.
    mTags->Select(Training);
    mSkills.Deselect();
    Refresh();
}

void TrainingSkillWnd::Refresh() {
    constexpr int kOver = 319;
    mSkills.Fill(Skills().FightSkills(), std::identity(), [this](engine::Node* cell, int id) {
        ShowSkillCell(*this, cell, id, Skills().Find(id).get());
        const Lesson lesson = LessonNow();
        const bool isLearning = IsHangUpTab() && lesson.skill == id;
        SetActive("Tarining", isLearning, cell);
        auto* time = Find<engine::Text>("Text_Time", cell);
        // Cells are filled again and again, so a countdown that an earlier filling started must be
        // stopped, or it would go on writing into this text.
        if (!isLearning) return StopCountDown(time);
        if (lesson.IsOver()) return SetText(time, CommonHelper::GetTranslate(kOver));
        // At the end of the time the cell's text changes and the button turns from cancelling to
        // claiming, without a new drawing of the list.
        CountDownTo(time, lesson.end, [this, time] {
            SetText(time, CommonHelper::GetTranslate(kOver));
            RefreshSkillBtn();
        });
    });
    if (mSkills.Selected() == Rows::kNone)
        mSkills.SelectFirst();
    else
        ShowChosen();
}

void TrainingSkillWnd::ShowChosen() {
    const int id = static_cast<int>(mSkills.Selected());
    // No limit is passed, so the training button stays as long as the tables have a next level;
    // OnBtn then tells why a step is refused.
    mPanel.Show(id, Skills().Find(id).get());
    SetActive("Warming", IsHangUpTab());
    SetActive("HangUpBtn", IsHangUpTab());
    // Must follow mPanel.Show, which switches the button on for a skill that can rise: timed
    // training has its own price and its own button.
    if (IsHangUpTab()) {
        SetActive("Cost", false);
        SetActive("Button", false, Find("Skilldetailed"));
    }
    RefreshSkillBtn();
}

void TrainingSkillWnd::RefreshSkillBtn() {
    constexpr int kBegin = 174, kClaim = 175, kCancel = 195;  // ids of texts
    const Lesson lesson = LessonNow();
    // The button speaks of the chosen skill: while another one trains it still says begin, and
    // OnHangUpBtn explains the refusal.
    const bool isThis = lesson.skill && lesson.skill == mSkills.Selected();
    SetText("Text",
            CommonHelper::GetTranslate(!isThis           ? kBegin
                                       : lesson.IsOver() ? kClaim
                                                         : kCancel),
            Find("HangUpBtn"));
}

void TrainingSkillWnd::OnBtn() {
    const int id = static_cast<int>(mSkills.Selected());
    if (IsHangUpTab()) return OnHangUpBtn(id);
    // Any answer but 0 is the id of a text with the reason. The next line reads the record without
    // a test, so 0 must also mean that the skill has one.
    if (const int why = Skills().WhyNotTrained(id)) return TipsWnd::ShowText(why);
    // The price stands in the row of the present level: the step from 3 to 4 is paid by row 3.
    const auto* row = SkillAttributeBaseManager::instance().Find(id, Skills().Find(id)->Level);
    constexpr int kTooLittle = 152;
    if (row && CheckAfford(row->tariningCost.ID, row->tariningCost.Num, kTooLittle)) Skills().ReqSkillTraining(id);
}

void TrainingSkillWnd::OnHangUpBtn(int skillID) {
    constexpr int kNotLearnt = 148, kAtTheLimit = 149, kAnotherLearns = 153, kStop = 187;  // ids of texts
    const Lesson lesson = LessonNow();
    // The order of these tests matters. A lesson of another skill blocks this one even when its
    // time is over, until its experience is claimed there. After that, a lesson still set belongs
    // to this skill and is either claimed or, once the player agrees, cancelled.
    if (lesson.skill && lesson.skill != skillID) return TipsWnd::ShowText(kAnotherLearns);
    if (lesson.skill && lesson.IsOver()) return Skills().ReqSkillExp();
    if (lesson.skill)
        return MessageBoxWnd::ShowMsgBox(EStyle::All, CommonHelper::GetTranslate(kStop),
                                         [] { Skills().ReqCancelSkillTrainingHangUp(); });
    const auto skill = Skills().Find(skillID);
    if (!skill || !skill->IsOpen) return TipsWnd::ShowText(kNotLearnt);
    // The lower of the two limits counts: with a limit of 60 and a character of level 45, a skill
    // of level 44 may start and one of level 45 may not.
    if (skill->Level >= std::min(Skills().LevelLimit(), Game::Get<CharacterDataController>().Level()))
        return TipsWnd::ShowText(kAtTheLimit);
    Game::WindowsMgr().ShowWindow<SkillTariningBoxWnd>(skillID);
}

}  // namespace VurHotfixRunTime
