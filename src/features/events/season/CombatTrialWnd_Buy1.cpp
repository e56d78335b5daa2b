#include "features/events/season/CombatTrialWnd_Buy1.h"

#include "features/events/season/SeasonController.h"
#include "protocol/SeasonCommands.h"
#include "rules/KnownItem.h"
#include "rules/Rules.h"
#include "tables/catalogue/Items.h"
#include "ui/Window.h"
#include "ui/boxes/HeldQuestion.h"

namespace VurHotfixRunTime {

static const auto sType = Describe<CombatTrialWnd_Buy1, WindowBase>();

static SeasonController& Season() { return Game::Get<SeasonController>(); }

void CombatTrialWnd_Buy1::AfterInit() {
    mRewards = ItemBoxes(FindByPath("CC/BagView/Viewport/Content"), FindByPath("CC/Item"));
    m_CurrentLv.Use(gameObject());
    m_CurrentLv.OnChange([this](int level) { OnLevel(level); });
    RegisterEventClick("Button_Mid", [this] { OnMid(); });
    RegisterEventClick("Button_Close", [this] { Close(); });
}

void CombatTrialWnd_Buy1::AfterShow() {
    Listen<SeasonPassLvUpCostEvent>(&CombatTrialWnd_Buy1::OnPrice);
    Listen<SeasonPassLvUpEvent>(&CombatTrialWnd_Buy1::Close);
    Listen<RefusedEvent>(&CombatTrialWnd_Buy1::OnRefused);
    mAskedLv = 0;
    m_CurrentLv.Show(Season().Level() + 1, Season().MaxLevel());
}

void CombatTrialWnd_Buy1::BeforeClose() {
    mQuestion = nullptr;
    mRewards.Clear();
}

void CombatTrialWnd_Buy1::OnLevel(int level) {
    constexpr int kTitle = 12128;
    m_Cost.reset();
    mAskedLv = mRequest = 0;
    mIsRefused = false;
    m_DeltaTime = 0;
    SetText("Title", CommonHelper::Format(kTitle, level));
    SetText("CostText", "???");
    ShowRewards(level);
}

// Shows all rewards up to this level together.
void CombatTrialWnd_Buy1::ShowRewards(int target) {
    std::vector<RewardBase::ItemData> sum;
    const auto add = [&](int reward) {
        const auto* row = reward ? RewardBaseManager::instance().FindOrLog(reward) : nullptr;
        if (!row || row->CommonItems.data.empty()) return;
        const auto& item = row->CommonItems.data.front();
        const auto same = std::ranges::find(sum, item.ItemID, &RewardBase::ItemData::ItemID);
        same == sum.end() ? sum.push_back(item) : void(same->Count += item.Count);
    };
    for (int level = Season().Level() + 1; level <= target; ++level) {
        add(Season().RewardOf(level, SeasonController::Free));
        if (Season().HasPass()) add(Season().RewardOf(level, SeasonController::Paid));
    }
    mRewards.Show(sum);
}

// ---- The price of the chosen level

void CombatTrialWnd_Buy1::Update(float deltaTime) {
    constexpr float kPause = 1.5f;
    m_DeltaTime += deltaTime;
    const int level = m_CurrentLv.Count();
    if (m_DeltaTime < kPause || m_Cost || mIsRefused || mAskingPrice.IsWaiting()) return;
    m_DeltaTime = 0;
    mAskedLv = level;
    mRequest = Requests::Count() + 1;
    mAskingPrice.SendAwaiting<L2C_SeasonPassLvUpCostCommand>([level] { Season().ReqSeasonPassLvUpCost(level); });
}

// Shows the price, unless the player has chosen another level since the request: the answer names no level.
void CombatTrialWnd_Buy1::OnPrice(const SeasonPassLvUpCostEvent& event) {
    if (mAskedLv != m_CurrentLv.Count()) return;
    m_Cost = event.Data->Cost;
    SetText("CostText", *m_Cost);
}

void CombatTrialWnd_Buy1::OnRefused(const RefusedEvent& event) { mIsRefused = mIsRefused || event.request == mRequest; }

void CombatTrialWnd_Buy1::OnMid() {
    constexpr int kTooPoor = 12120, kQuestion = 12129;
    if (!m_Cost) return;
    if (!Rules::IsEnough(KnownItem::Gold, *m_Cost)) return TipsWnd::ShowText(kTooPoor);
    const int level = m_CurrentLv.Count();
    mQuestion = HoldQuestion(CommonHelper::Format(kQuestion, *m_Cost, level),
                             [this, level] { mBuy.Press([&] { Season().ReqSeasonPassLvUp(level); }); });
}

}  // namespace VurHotfixRunTime
