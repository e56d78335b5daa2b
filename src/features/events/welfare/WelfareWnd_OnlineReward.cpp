#include "features/events/welfare/WelfareWnd_OnlineReward.h"

#include "features/events/welfare/OnlineRewardController.h"
#include "features/events/welfare/WelfareEvents.h"
#include "features/guide/FunctionController.h"
#include "features/remind/RemindController.h"
#include "tables/catalogue/Events.h"
#include "ui/Window.h"
#include "ui/framework/TabPage.h"
#include "ui/pictures/WndPlayEffectComponent.h"
#include "ui/rewards/ClaimCell.h"

namespace VurHotfixRunTime {

static const auto sType = Describe<WelfareWnd_OnlineReward, WindowBase>();
static const TabPage sPage{"WelfareWnd_OnlineReward",
                           "WelfareWnd",
                           2,
                           {.isShown = IsFunctionOpen<ClientBuildingType::Welfare, 3>,
                            .mark = MarkTab<Build_Bubble::Welfare, Build_Child::Subset_2>}};

namespace {

OnlineRewardController& OnlineRewards() { return Game::Get<OnlineRewardController>(); }

// How full the bar is where each reward stands.
constexpr std::array kPlaces{0.125f, 0.25f, 0.375f, 0.625f, 0.75f, 0.865f};

float Progress() {
    const int next = OnlineRewards().NextReward();
    if (next < 0 || next >= std::ssize(kPlaces)) return 1;
    const auto& rows = OnLineRewardbaseManager::instance().Rows();
    const auto place = static_cast<size_t>(next);
    const int from = next ? rows[place - 1].time : 0;
    const float begin = next ? kPlaces[place - 1] : 0;
    const float part =
        static_cast<float>(OnlineRewards().OnlineTime() - from) / static_cast<float>(rows[place].time - from);
    return begin + std::clamp(part, 0.0f, 1.0f) * (kPlaces[place] - begin);
}

}  // namespace

void WelfareWnd_OnlineReward::AfterInit() {
    mEffects = AddComponent<WndPlayEffectComponent>();
    RegisterEventClick("Bg2", [this] {
        if (OnlineRewards().UnclaimedReward()) mTakeAll.Press([] { OnlineRewards().ReqOnlineRewardGetAll(); });
    });
}

void WelfareWnd_OnlineReward::AfterShow() {
    Listen<WelfareEvents::Online>(&WelfareWnd_OnlineReward::RefrehReward);
    RefrehReward();
}

void WelfareWnd_OnlineReward::RefrehReward() {
    constexpr int kWaits = 22;
    constexpr ClaimCell::Marks kMarks{.ready = "RewardTips", .taken = "Out"};
    const auto& rows = OnLineRewardbaseManager::instance().Rows();
    const auto& cells = Find("RewardItems")->Children();
    mEffects->ClearAllEffect();
    for (size_t index = 0; index < cells.size(); ++index) {
        engine::Node* cell = cells[index].get();
        SetActive(cell, index < rows.size());
        if (index >= rows.size()) continue;
        const int number = static_cast<int>(index);
        const EClaim state = OnlineRewards().StateOf(number);
        ClaimCell::Show(cell,
                        {.state = state,
                         .reward = rows[index].rewardId,
                         .claim = [number] { OnlineRewards().ReqOnlineRewardGet(number); }},
                        kMarks);
        SetActive("Point", state != EClaim::NotYet, cell);
        SetText("Time", engine::Format("{0}分钟", rows[index].time / 60), cell);
        if (state == EClaim::Ready) mEffects->PlayEffect(kWaits, Find("RewardTips", cell));
    }
    const bool canReceive = OnlineRewards().UnclaimedReward(), isMoreToCome = OnlineRewards().NextReward() >= 0;
    SetActive("CanReceive", canReceive);
    SetActive("LaterAvailable", isMoreToCome && !canReceive);
    SetActive("Text", !isMoreToCome && !canReceive);
    SetActive("Aureole", canReceive);
    UpdateOneSecond(0);
}

void WelfareWnd_OnlineReward::UpdateOneSecond(float) {
    ShowRatio(Find<engine::Image>("Bar"), Progress(), 1);
    SetText("TimeText", OnlineRewards().TimeToNext());
}

}  // namespace VurHotfixRunTime
