/*
 * Offers the draws in tabs, with the best prizes, the guarantee counts and the prices for one and
 * for ten. Refresh decides which tab to show and ShowPool fills it; both run again whenever the
 * controller fires Changed. m_TabIndex is the tab that was asked for, or kNone, while
 * m_CurrentIndex is the one in sight, which Row, the prices and the draw buttons go by. OnDraw
 * only asks for payment and sends the request, since the controller opens the results.
 */
#include "features/events/summon/SummonWnd.h"

#include "features/events/summon/LuckyDrawController.h"
#include "features/events/summon/ProbabilityPreviewWnd.h"
#include "features/events/summon/SummonPools.h"
#include "protocol/LuckyDraw.h"
#include "tables/catalogue/Items.h"
#include "ui/Window.h"
#include "ui/shared/Checks.h"
#include "ui/shared/Hub.h"
#include "ui/shared/OpenWindow.h"
#include "ui/shared/OwnedEvent.h"

namespace VurHotfixRunTime {

static const auto sType = Describe<SummonWnd, WindowBase>();
static const HubButton sButton{
    {.name = "Button_Extract", .press = [] { OpenWindow("SummonWnd"); }, .unlock = {{ClientBuildingType::Summon}}}};

namespace {

LuckyDrawController& LuckyDraw() { return Game::Get<LuckyDrawController>(); }
const SummonPool& PoolOf(int tab) { return kSummonPools.at(static_cast<size_t>(tab)); }
// The festival's pools stand first in kSummonPools, so they are preferred while they are offered.
// If nothing is offered, the usual pool is shown all the same.
int FirstOffered() {
    const auto first = std::ranges::find_if(kSummonPools, &SummonPool::IsOffered);
    return first == kSummonPools.end() ? kUsualPool : static_cast<int>(first - kSummonPools.begin());
}

}  // namespace

// An index outside the pools becomes kNone, which leaves the choice to Refresh.
void SummonWnd::InitData(int tab) { m_TabIndex = tab >= 0 && tab < std::ssize(kSummonPools) ? tab : kNone; }

void SummonWnd::AfterInit() {
    m_Tab = std::make_unique<TagTool>(Find("Tag"), [this](auto&) {
        // Only a selection through the tabs is stored as the player's choice. A tab that Refresh
        // falls back on is not stored here by ShowPool itself.
        m_TabIndex = m_Tab->GetSelectTagIndex();
        ShowPool(m_TabIndex);
    });
    mPrizes = ItemBoxes(Find("Content"));
    mPrizes.OnClick([](ItemBox& box, int) { ShowPrizeTips(box.ItemGo, box.ItemData); });
    mOne.Use(Find("Price", Find("1")));
    mTen.Use(Find("Price", Find("10")));
    RegisterEventClick(Find("Button", Find("1")), [this] { OnDraw(false); });
    RegisterEventClick(Find("Button", Find("10")), [this] { OnDraw(true); });
    // Passes the tab in sight, because m_TabIndex may be kNone.
    RegisterEventClick("Show_Button", [this] { Game::WindowsMgr().ShowWindow<ProbabilityPreviewWnd>(m_CurrentIndex); });
    RegisterEventClick("Button_Close", [this] { Close(); });
}

void SummonWnd::AfterShow() {
    Listen<LuckyDrawController::Changed>(&SummonWnd::Refresh);
    Listen<OwnedEvent>(&SummonWnd::ShowPrices);
    mIsFestival.reset();
    // Makes ShowPool build the stage again, even if the row is the same as when the window was
    // last open.
    mStage = nullptr;
    Refresh();
    // The window is filled from the stored data first; the answer then fires Changed and refreshes
    // it.
    LuckyDraw().ReqLuckyDrawInfo();
}

// Shows the draws on offer. The chosen tab stays until the festival begins or ends.
void SummonWnd::Refresh() {
    for (int tab = 0; tab < m_Tab->Count(); ++tab) SetActive(m_Tab->Get(tab), PoolOf(tab).IsOffered());
    const bool isFestival = LuckyDraw().IsFestival();
    // With no remembered state, value_or compares isFestival with itself, so the first call never
    // drops the chosen tab.
    if (mIsFestival.value_or(isFestival) != isFestival) m_TabIndex = kNone;
    // Remembered only once the server has answered. Otherwise the first answer during a festival
    // would look like its beginning and drop the tab given to InitData.
    if (LuckyDraw().Info()) mIsFestival = isFestival;
    const bool isChosen = m_TabIndex != kNone && PoolOf(m_TabIndex).IsOffered();
    ShowPool(isChosen ? m_TabIndex : FirstOffered());
}

const ::LuckyDrawBase* SummonWnd::Row() const { return LuckyDrawController::RowOf(PoolOf(m_CurrentIndex).kind); }

void SummonWnd::ShowPool(int tab) {
    constexpr int kSure = 10, kBest = 30042;
    // Must be set before Row is called, which looks up the pool by this index.
    m_CurrentIndex = tab;
    m_Tab->Select(tab);
    const ::LuckyDrawBase* row = Row();
    if (!row) return;
    // The stage is rebuilt only for another row, so new counts after a draw don't restart the
    // figure.
    if (std::exchange(mStage, row) != row) ShowStage(*row);
    const int draws = LuckyDraw().DrawCount(*row);
    // Counts down to the next tenth draw: after 27 draws 10 - 7 = 3 are left, and after 30 it is
    // 10 again.
    SetText("GuaranteeTenText", CommonHelper::Format(PoolOf(tab).sureText, kSure - draws % kSure));
    SetText("GuaranteeHundredText", CommonHelper::Format(kBest, draws, row->keepNum2));
    for (const char* text : {"GuaranteeTenText", "GuaranteeHundredText"}) Swell(Find(text));
    const auto* info = LuckyDraw().Info();
    // Only kinds 3 and 4 have an end to show, and the dates come from the server's info, which may
    // still be null.
    const bool isFestival = row->Type > 2 && info;
    SetActive("RemainingTime", isFestival);
    if (isFestival) SetText("TextTime", DateRange(info->Start, info->End));
    ShowPrices();
}

// Shows the best prizes and, beside them, the first one large: as a figure or as a picture.
void SummonWnd::ShowStage(const ::LuckyDrawBase& row) {
    std::vector<ItemPair> prizes;
    // Prizes without a table row are left out, because the first one's ItemBase is used below
    // without a check.
    for (const auto& prize : row.BestPrize.data)
        if (ItemBaseManager::instance().FindOrLog(prize.id)) prizes.push_back({prize.id, prize.num});
    mPrizes.Show(prizes);
    // The old figure and picture go before the early return, so a pool without prizes doesn't keep
    // those of the last one.
    mFigure.Drop(*this);
    SetActive("Treasure", false);
    const ItemBox* first = mPrizes.Get(0);
    if (!first) return;
    const ::ItemBase& prize = *first->ItemData->ItemBase;
    SetText("PrizeName", prize.name);
    if (IsCard(prize)) return void(mFigure.Show(*this, prize, Find("Scaler")));
    SetActive("Treasure", true);
    SetIcon("Treasure", EIconType::Item, prize.icon);
}

void SummonWnd::ShowPrices() {
    const ::LuckyDrawBase* row = Row();
    if (!row) return;
    const auto one = LuckyDrawController::PriceOf(*row, false), ten = LuckyDrawController::PriceOf(*row, true);
    mOne.Show(one.id, one.num);
    mTen.Show(ten.id, ten.num);
}

void SummonWnd::OnDraw(bool isTen) {
    constexpr int kAsk = 30041;
    const ::LuckyDrawBase* row = Row();
    if (!row) return;
    const auto price = LuckyDrawController::PriceOf(*row, isTen);
    const auto* item = ItemBaseManager::instance().Find(price.id);
    // The reverse of KindOf and IsTen: kind 2 with ten draws gives (2 - 1) * 2 + 1 = 3, and 3 / 2
    // + 1 is 2 again, with remainder 1 for ten.
    const auto type = static_cast<Msg::LuckyDrawType>((row->Type - 1) * 2 + isTen);
    // The type is captured by value, so the draw that was asked about is the one requested,
    // whatever tab is open by then.
    AskToPay(price.id, price.num, CommonHelper::Format(kAsk, price.num, item ? item->name : ""),
             [type] { LuckyDraw().ReqLuckyDraw(type); });
}

void SummonWnd::BeforeClose() {
    WindowExtendCreateUnit::BeforeClose();
    // Forgets the choice, so that it doesn't carry over to the next opening.
    m_TabIndex = kNone;
    mPrizes.Clear();
}

}  // namespace VurHotfixRunTime
