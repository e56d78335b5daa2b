/*
 * Runs a team vote on one question. AfterShow fills the options from the notice, a click goes
 * through OnOption to ReqOption, and each result event updates the portraits until the server ends
 * the vote and the window closes after a short pause. A choice made while an earlier one is still
 * being decided waits in mNext, from where Update sends it. Data is read through virtual getters,
 * so that derived windows can replace the notice.
 */
#include "battle/dungeon/objects/PveChooseWnd.h"

#include "battle/fight/BattleQueue.h"
#include "battle/run/PveBattleController.h"
#include "battle/run/PveBattleCtrlEvents.h"
#include "protocol/PVE.h"
#include "startup/log/Logger.h"
#include "tables/catalogue/Scenes.h"
#include "ui/Window.h"

namespace VurHotfixRunTime {

static const auto sType = Describe<PveChooseWnd, WindowBase>();

constexpr float kToRead = 0.5f;  // seconds to read the result

void PveChooseWnd::InitData(std::shared_ptr<Msg::L2C_NoticeTriggerMapObj> notice) { mNotice = std::move(notice); }

// This getter and the next ones read mNotice unchecked, so CheckData() has to hold before they are
// called.
int PveChooseWnd::GetTopicId() const { return mNotice->TopicId; }
int64_t PveChooseWnd::GetTimeStamp() const { return mNotice->TimeStamp; }
int PveChooseWnd::GetDataCount() const { return static_cast<int>(mNotice->ChooseItem.size()); }
int PveChooseWnd::GetTranslateId(int index) const {
    return mNotice->ChooseItem[static_cast<size_t>(index)]->TranslateId;
}
const ::TopicBase* PveChooseWnd::GetTopicBase() const { return TopicBaseManager::instance().Find(GetTopicId()); }
void PveChooseWnd::InitRole() { ShowTeam({"ChoiceBg"}); }

void PveChooseWnd::AfterInit() {
    // Starts from an empty list; options added a second time would shift the indices.
    mOptions.clear();
    TeamDecisionWnd::AfterInit();
    // The order of the child nodes matters: an option's position here is also the position of its
    // answer in ChooseItem.
    for (const auto& option : Find("ChoiceView")->Children()) mOptions.push_back(option.get());
    for (int index = 0; index < static_cast<int>(mOptions.size()); ++index)
        RegisterEventClick(mOptions[static_cast<size_t>(index)], [this, index] { OnOption(index); });
}

void PveChooseWnd::AfterShow() {
    if (!CheckData()) return;
    TeamDecisionWnd::AfterShow();
    const auto* topic = GetTopicBase();
    if (!topic) return Logger::LogErrorFormat("题目找不到配置 tipicID -> {0}", GetTopicId());
    SetText("Text_Question", CommonHelper::GetTranslate(topic->ContentID));
    // Options without an answer are hidden: with two answers and three nodes, index 2 is switched
    // off.
    for (int index = 0; index < static_cast<int>(mOptions.size()); ++index) {
        engine::Node* option = mOptions[static_cast<size_t>(index)];
        option->SetActive(CheckOptionIdx(index));
        SetActive("Select", false, option);
        if (CheckOptionIdx(index)) SetText("Text_Option", CommonHelper::GetTranslate(GetTranslateId(index)), option);
    }
    InitRole();
    mIsCanChoose = true;
    // Forgets a choice left waiting from an earlier showing, which Update would otherwise send for
    // this question.
    mNext.reset();
    CountDown(SecondsUntil(GetTimeStamp()));
    Listen<PveBattleCtrlEvents::SrvNoticeChooseResultEvent>(&PveChooseWnd::OnResult);
}

void PveChooseWnd::OnOption(int index) {
    if (!mIsCanChoose || !CheckOptionIdx(index)) return;
    // The frame moves only if the choice was accepted, since an override of ReqOption may return
    // false.
    if (ReqOption(index)) FrameOption(index);
}

void PveChooseWnd::FrameOption(int index) {
    for (engine::Node* option : mOptions) SetActive("Select", option == mOptions[static_cast<size_t>(index)], option);
}

bool PveChooseWnd::ReqOption(int index) {
    auto& run = Game::Get<PveBattleController>();
    // Only the latest choice waits. If the player clicks 0 and then 2 while the first is being
    // decided, mNext is 2 and Update sends it later. When nothing is being decided, mNext is
    // emptied, so an older choice can't follow this one.
    mNext = run.IsDeciding(mNotice->MapObjectID) ? std::optional(index) : std::nullopt;
    run.ReqClearupMapObj(mNotice->MapObjectID, [&](auto& request) {
        request.ResultChoose = mNotice->ChooseItem[static_cast<size_t>(index)]->ChooseId;
    });
    return true;
}

// Sends a choice that had to wait, unless the server has ended the vote.
void PveChooseWnd::Update(float deltaTime) {
    TeamDecisionWnd::Update(deltaTime);
    if (!mNext || !mIsCanChoose || !LetTryAgain() || !Game::Get<BattleQueue>().IsIdle()) return;
    // mNext is emptied before ReqOption runs. As IsDeciding has just returned false, ReqOption
    // leaves it empty, and the choice isn't sent again in the next frame.
    if (!Game::Get<PveBattleController>().IsDeciding(mNotice->MapObjectID)) ReqOption(*std::exchange(mNext, {}));
}

void PveChooseWnd::OnResult(const PveBattleCtrlEvents::SrvNoticeChooseResultEvent& event) {
    // Once the vote has ended, this blocks both new clicks and a choice still waiting in mNext.
    mIsCanChoose = !event.Data->IsFinish;
    for (const auto& vote : event.Data->ChooseResult) {
        engine::Node* portrait = vote ? PortraitOf(vote->PlayerId) : nullptr;
        if (!portrait) continue;
        SetActive("ChoiceBg", true, portrait);
        SetText("ChoiceText", vote->ResultChoose, portrait);
        // The frame is corrected only at the end. Doing it on earlier results could move it away
        // from a newer click whose vote isn't counted yet.
        if (event.Data->IsFinish && portrait == OwnPortrait()) FrameCounted(vote->ResultChoose);
    }
    if (event.Data->IsFinish) CloseAfter(kToRead);
}

// Frames the answer that the server has counted for the player: his last choice may have come too late.
void PveChooseWnd::FrameCounted(int choice) {
    const auto& items = mNotice->ChooseItem;
    // The server names a ChooseId, while the frame needs a position. With the ids 1, 2, 3, choice
    // 3 gives position 2. An unknown id leaves the frame as it is.
    const auto counted = std::ranges::find(items, choice, &Msg::ChooseItem::ChooseId);
    if (counted != items.end()) FrameOption(static_cast<int>(counted - items.begin()));
}

void PveChooseWnd::BeforeClose() {
    TeamDecisionWnd::BeforeClose();
    // After this CheckData() fails in this class, so later clicks and LetTryAgain are turned down
    // before they read the notice.
    ResetData();
}

}  // namespace VurHotfixRunTime
