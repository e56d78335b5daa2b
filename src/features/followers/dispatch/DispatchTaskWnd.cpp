#include "features/followers/dispatch/DispatchTaskWnd.h"

#include "clock/HeartBeatController.h"
#include "features/followers/RetinueController.h"
#include "features/followers/RetinueEvent.h"
#include "features/followers/dispatch/RetinueDispatchController.h"
#include "features/guide/FunctionController.h"
#include "features/guide/GuideController.h"
#include "features/remind/RemindController.h"
#include "protocol/Retinue.h"
#include "rules/DispatchRules.h"
#include "startup/basics/Utility.h"
#include "tables/catalogue/Followers.h"
#include "tables/catalogue/Items.h"
#include "tables/catalogue/Tasks.h"
#include "ui/Window.h"
#include "ui/framework/TabPage.h"
#include "ui/people/UnitItem.h"
#include "ui/pictures/WndPlayEffectComponent.h"
#include "ui/shared/Checks.h"
#include "ui/shared/Hub.h"
#include "ui/shared/OpenWindow.h"

namespace VurHotfixRunTime {

using namespace RetinueEvent;

namespace {

const auto sType = Describe<DispatchTaskWnd, WindowBase>();
const HubButton sButton{{.name = "Button_Dispatch",
                         .press = [] { OpenWindow("TaskWnd", 1); },
                         .unlock = {{ClientBuildingType::Npc, 2}},
                         .reminder = Build_Bubble::RetinueDispatch}};
const TabPage sPage{"DispatchTaskWnd",
                    "TaskWnd",
                    1,
                    {.isShown = IsFunctionOpen<ClientBuildingType::Npc, 2>,
                     .mark = MarkTab<Build_Bubble::RetinueDispatch, Build_Child::Subset_0>}};

constexpr const char* kPictures = "paiqian";  // name of an atlas
constexpr int kSentEffect = 20;
constexpr int kExperience = 809, kChangeIt = 810, kCallBack = 813, kHurry = 814, kNoMore = 937, kIsOut = 938;  // texts

RetinueDispatchController& Errands() { return Game::Get<RetinueDispatchController>(); }

// Returns the errands under way, the next to end first, and then the offers, the longest first.
std::vector<const RetinueDispatchData*> DispatchSort() {
    std::vector<const RetinueDispatchData*> errands;
    for (const auto& [id, errand] : Errands().GetAllDispatchInfo())
        if (errand.TaskBse) errands.push_back(&errand);
    std::ranges::stable_sort(errands, {}, [](const RetinueDispatchData* errand) {
        const bool isOffer = errand->EndTime() == 0;
        return std::pair(isOffer, isOffer ? -int64_t{errand->TaskBse->time} : errand->EndTime());
    });
    return errands;
}

}  // namespace

void DispatchTaskWnd::AfterInit() {
    mTasks.Use(Find("TaskTabContent"), Find("TaskTabItem"));
    mTasks.OnSelect([this](int64_t id) {
        if (id != mTaskId) Choose(static_cast<int>(id));
    });
    mFollowers.Use(Find("DispatchView"));
    mRewards = ItemBoxes(Find("Reward"), Find("Item", Find("Reward")));
    mConditions.Use(Find("TaskCondition"), Find("ConditionItem"));
    mStand.clear();
    for (const auto& child : Find("StandingBy")->Children()) {
        engine::Node* place = child.get();
        RegisterEventClick(place, [this, index = mStand.size()] { Drop(index); });
        mStand.push_back(std::make_unique<UnitItem>(place));
    }
    mWndPlayEffect = AddComponent<WndPlayEffectComponent>();
    RegisterEventClick("Button_Send", [this] { OnSend(); });
    RegisterEventClick("Button_Receive", [this] { Errands().ReqRetinueDispatchGetReward(mTaskId); });
    RegisterEventClick("Button_Report", [this] { Errands().ReqRetinueDispatchTaskInfo(mTaskId); });
    RegisterEventClick("Button_Flush", [this] { OnFlush(); });
    RegisterEventClick("Button_Recall", [this] { OnRecall(); });
    RegisterEventClick("Button_Sending", [this] { OnSending(); });
}

void DispatchTaskWnd::AfterShow() {
    Listen<DispatchTaskEvent>(&DispatchTaskWnd::RefreshUi);
    Listen<DispatchCancelEvent>(&DispatchTaskWnd::RefreshUi);
    Listen<DispatchChangeEvent>(&DispatchTaskWnd::OnChange);
    Listen<DispatchEvent>(&DispatchTaskWnd::OnDispatch);
    Listen<RetinueUpdateEvent>(&DispatchTaskWnd::OnUpdateInfo);
    mSelectIndex = 0;
    ShowTasks(0);
    Game::Get<GuideController>().CheckAndStartActionGuide(EActionGuideType::DispatchTaskWnd);
}

void DispatchTaskWnd::BeforeClose() {
    mFollowers.Clear();
    mRewards.Clear();
    for (const auto& unit : mStand) unit->Dispose();
    mHeads.Dispose();
}

// ---- The lists of errands and followers

void DispatchTaskWnd::RefreshUi() { ShowTasks(mTaskId); }

void DispatchTaskWnd::ShowTasks(int chosen) {
    const auto errands = DispatchSort();
    mTasks.Fill(errands, &RetinueDispatchData::TaskID,
                [this](engine::Node* row, const RetinueDispatchData& errand) { ShowTask(row, errand); });
    SetActive("DispatchTask", !errands.empty());
    mTaskId = 0;
    if (!errands.empty()) {
        const bool isThere = std::ranges::count(errands, chosen, &RetinueDispatchData::TaskID) > 0;
        const auto place = static_cast<size_t>(std::clamp(mSelectIndex, 0, mTasks.Count() - 1));
        mTasks.Select(isThere ? chosen : errands[place]->TaskID());
    }
    RefreshCell();
}

void DispatchTaskWnd::ShowTask(engine::Node* row, const RetinueDispatchData& errand) {
    SetPicture("TaskIcon", kPictures, errand.TaskBse->missionIcon, row);
    SetText("TitleNameText", errand.TaskBse->name, row);
    ShowState(row, errand);
}

void DispatchTaskWnd::ShowState(engine::Node* row, const RetinueDispatchData& errand) {
    SetActive("Accept", errand.Dispatching() && !errand.IsDone(), row);
    SetActive("Red", errand.IsDone(), row);
}

// Shows each errand's state anew: any may have ended.
void DispatchTaskWnd::UpdateOneSecond(float) {
    for (const auto& [id, errand] : Errands().GetAllDispatchInfo())
        if (engine::Node* row = mTasks.Of(id)) ShowState(row, errand);
}

void DispatchTaskWnd::RefreshCell() {
    std::vector<int64_t> followers;
    for (const RetinueInfo* follower : Errands().GetDispatchRetinue()) followers.push_back(follower->RId());
    SetActive("Nobody", followers.empty());
    mFollowers.Fill(followers, std::identity(), [this](engine::Node* cell, int64_t rid) { ShowFollower(cell, rid); });
}

void DispatchTaskWnd::ShowFollower(engine::Node* cell, int64_t rid) {
    mHeads.Of(cell).RefreshData(rid);
    SetActive("Select", std::ranges::count(Errands().GetRetinuePreview(), rid) > 0, cell);
    RegisterEventClick(cell, [this, rid] { Pick(rid); });
}

void DispatchTaskWnd::OnDispatch() {
    mWndPlayEffect->PlayEffect(kSentEffect, Find("EffectRoot"));
    RefreshUi();
}

// Chooses the new errand if the player had chosen the one that it replaces.
void DispatchTaskWnd::OnChange(const DispatchChangeEvent& event) {
    ShowTasks(Errands().GetDispatchInfo(mTaskId) ? mTaskId : event.TaskID);
}

void DispatchTaskWnd::OnUpdateInfo(const RetinueUpdateEvent& event) {
    if (!event.Is(Msg::RListType::UpdateEquip)) RefreshCell();
}

// ---- The chosen errand

const RetinueDispatchData* DispatchTaskWnd::Chosen() const {
    const RetinueDispatchData* errand = Errands().GetDispatchInfo(mTaskId);
    return errand && errand->TaskBse ? errand : nullptr;
}

void DispatchTaskWnd::Choose(int taskId) {
    mTaskId = taskId;
    const auto errands = DispatchSort();
    mSelectIndex = static_cast<int>(std::ranges::find(errands, taskId, &RetinueDispatchData::TaskID) - errands.begin());
    RefreshInfoData();
}

void DispatchTaskWnd::RefreshInfoData() {
    const RetinueDispatchData* errand = Chosen();
    if (!errand) return;
    const ::RetinueDispatchBase& row = *errand->TaskBse;
    SetPicture("TaskBg", kPictures, row.missionBG);
    SetText("TaskName", row.name);
    SetText("TaskStory", row.story);
    SetText("EXPText", CommonHelper::Format(kExperience, row.exp));
    std::vector<std::shared_ptr<ItemData>> rewards;
    if (const RewardBase* reward = RewardBaseManager::instance().Find(row.rewardId1))
        for (const auto& one : reward->CommonItems.data) rewards.emplace_back(ItemData::Spawn())->Init(one.ItemID);
    mRewards.Show(rewards);
    ShowConditions(row);
    ShowButtons(*errand);
    for (const int64_t rid : std::exchange(Errands().GetRetinuePreview(), {}))
        SetActive("Select", false, mFollowers.Of(rid));
    RefreshPreview();
}

void DispatchTaskWnd::ShowConditions(const ::RetinueDispatchBase& row) {
    mConditions.Fill(row.missionCondition.Data, [this](engine::Node* line, const auto& wish) {
        constexpr int kFeature = 1;
        const auto* condition = RetinueDispConditionBaseManager::instance().Find(wish.ID);
        if (!condition) return;
        std::string threshold = std::to_string(condition->num.Num);
        if (condition->type == kFeature)
            if (const auto* feature = RetinueFeaturesBaseManager::instance().Find(condition->num.Num))
                threshold = feature->name;
        const std::string words = engine::Format(condition->name, condition->num.ID, threshold);
        SetText("NormalTitle", words, line);
    });
}

void DispatchTaskWnd::ShowButtons(const RetinueDispatchData& errand) {
    const bool isDone = errand.IsDone(), isOut = errand.Dispatching() && !isDone, isOffer = !errand.Dispatching();
    SetActive("Button_Send", isOffer);
    SetActive("Button_Flush", isOffer);
    SetActive("Button_Recall", isOut);
    SetActive("Button_Sending", isOut);
    SetActive("Button_Receive", isDone);
    SetActive("Button_Report", !isOffer);
}

std::vector<int64_t> DispatchTaskWnd::ErrandFollowers() const {
    const RetinueDispatchData* errand = Chosen();
    return errand && errand->Dispatching() ? errand->RetinueList() : Errands().GetRetinuePreview();
}

void DispatchTaskWnd::RefreshPreview() {
    const RetinueDispatchData* errand = Chosen();
    if (!errand) return;
    const std::vector<int64_t> sent = ErrandFollowers();
    std::vector<std::shared_ptr<const Msg::RetinueData>> followers;
    for (const int64_t rid : sent)
        if (const RetinueInfo* follower = Game::Get<RetinueController>().GetRetinueInfo(rid))
            followers.push_back(follower->mRetinueData);
    for (size_t place = 0; place < mStand.size(); ++place) {
        mStand[place]->RefreshData(place < sent.size() ? sent[place] : 0);
        SetActive("Button_Alert", place < sent.size() && !errand->Dispatching(), mStand[place]->UnitGo);
    }

    const DispatchRules::Odds odds = DispatchRules::OddsOf(*errand->TaskBse, followers);
    const auto& conditions = errand->TaskBse->missionCondition.Data;
    for (size_t index = 0; index < conditions.size(); ++index)
        SetActive("ActiveObj", odds.isMet[index], mConditions.Of(static_cast<int64_t>(index)));
    SetText("Probability", engine::Format("{0}%", odds.rate / 100));
    RefreshTime(*errand, odds.rate);
}

void DispatchTaskWnd::RefreshTime(const RetinueDispatchData& errand, int rate) {
    auto* text = Find<engine::Text>("timeText");
    if (errand.Dispatching()) {
        const auto ended = [this] {
            Errands().UpdateRetinueRed();
            RefreshUi();
        };
        return CountDownTo(text, errand.EndTime(), errand.IsDone() ? std::function<void()>() : ended);
    }
    StopCountDown(text);
    const auto& row = *errand.TaskBse;
    const int64_t time = ErrandFollowers().empty() ? row.time * int64_t{1000} : DispatchRules::Duration(row, rate);
    SetText(text, Utility::TimeStrBySecond(time / 1000));
}

// ---- Picking followers for the errand

void DispatchTaskWnd::Pick(int64_t rid) {
    const RetinueDispatchData* errand = Chosen();
    if (!errand) return;
    auto& picked = Errands().GetRetinuePreview();
    if (picked.size() >= mStand.size()) return TipsWnd::ShowText(kNoMore);
    if (errand->Dispatching()) return TipsWnd::ShowText(kIsOut);
    if (std::ranges::count(picked, rid)) return;
    picked.push_back(rid);
    SetActive("Select", true, mFollowers.Of(rid));
    RefreshPreview();
}

void DispatchTaskWnd::Drop(size_t place) {
    auto& picked = Errands().GetRetinuePreview();
    if (place >= picked.size()) return;
    SetActive("Select", false, mFollowers.Of(picked[place]));
    picked.erase(picked.begin() + static_cast<std::ptrdiff_t>(place));
    RefreshPreview();
}

// ---- The buttons. Questions keep the errand's id: another errand may be chosen when the player answers. The server
// decides on the final price and whether the player can pay.

void DispatchTaskWnd::OnSend() {
    constexpr int kChooseFirst = 31090;
    if (Errands().GetRetinuePreview().empty()) return TipsWnd::ShowText(kChooseFirst);
    Errands().ReqRetinueDispatch(mTaskId);
}

void DispatchTaskWnd::OnFlush() {
    const RetinueDispatchData* errand = Chosen();
    if (!errand) return;
    MessageBoxWnd::ShowMsgBox(EStyle::All, CommonHelper::Format(kChangeIt, errand->TaskBse->item.Num),
                              [id = mTaskId] { Errands().ReqRetinueDispatchChange(id); });
}

void DispatchTaskWnd::OnRecall() {
    MessageBoxWnd::ShowMsgBox(EStyle::All, CommonHelper::GetTranslate(kCallBack), [id = mTaskId] {
        const RetinueDispatchData* errand = Errands().GetDispatchInfo(id);
        if (errand && !errand->IsDone()) Errands().ReqRetinueDispatchCancel(id);  // the errand may be done by now
    });
}

void DispatchTaskWnd::OnSending() {
    const RetinueDispatchData* errand = Chosen();
    if (!errand) return;
    if (errand->IsDone()) return Errands().ReqRetinueDispatchGetReward(mTaskId);
    const int64_t price = DispatchRules::HurryPrice(*errand->TaskBse, errand->TimeLeft());
    const int currency = errand->TaskBse->item.ID;
    if (!CheckAfford(currency, price)) return;
    MessageBoxWnd::ShowMsgBox(EStyle::All, CommonHelper::Format(kHurry, price), [currency, price, id = mTaskId] {
        CheckAfford(currency, price);  // tells a player who cannot pay
        Errands().ReqRetinueDispatchDone(id);
    });
}

}  // namespace VurHotfixRunTime
