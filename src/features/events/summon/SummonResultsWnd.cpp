/*
 * Plays the results of one draw as a chain of timed tasks, all run in mSteps. AfterShow fills the
 * covered cells and starts Reveal, which waits for ShowFigures and then runs one Uncover for each
 * cell and one Replace for each prize that turns into another. OnAgain leads through the price
 * check and an optional question to Again, whose request brings a new answer that shows this
 * window afresh. InitData must supply the draw first, and m_LuckyDrawBase, set in AfterShow, is
 * needed by nearly everything after it.
 */
#include "features/events/summon/SummonResultsWnd.h"

#include "engine/Time.h"
#include "engine/world/Animator.h"
#include "features/equipment/EquipName.h"
#include "features/events/summon/LuckyDrawController.h"
#include "features/events/summon/SummonPools.h"
#include "features/settings/SettingController.h"
#include "protocol/Items.h"
#include "protocol/LuckyDraw.h"
#include "rules/KnownItem.h"
#include "tables/catalogue/Items.h"
#include "ui/Window.h"
#include "ui/boxes/ConfirmBoxWnd.h"
#include "ui/pictures/WndPlayEffectComponent.h"
#include "ui/shared/Checks.h"
#include "ui/shared/OwnedEvent.h"

namespace VurHotfixRunTime {

namespace {

const auto sType = Describe<SummonResultsWnd, WindowBase>();

LuckyDrawController& LuckyDraw() { return Game::Get<LuckyDrawController>(); }

enum Effect { kAppears = 8, kRare = 48, kCommon = 49, kAlone = 50, kTurns = 51, kTurnsRare = 54 };

// Seconds after the covered prizes appear: when the first is uncovered, when some turn into others, and when the player
// may go on (endsLate: if some have turned into others).
struct Course {
    float uncovered, turns, ends, endsLate;
};
// With ten prizes the last cover opens at 1 + 9 * 0.1 = 1.9 seconds, before any prize turns at
// 2.5. A turn takes 0.35 + 0.65 = 1 second, so it is over at 3.5, before the buttons come at 4.
constexpr Course kOne{0.7f, 2, 1.5f, 2.5f}, kTen{1, 2.5f, 2, 4};

}  // namespace

void SummonResultsWnd::AfterInit() {
    m_WndPlayEffect = AddComponent<WndPlayEffectComponent>();
    m_SummonAnim = Find<engine::Animator>("Prizes");
    m_Summons = ItemBoxes(Find("PetContent"));
    m_Summons.OnClick([](ItemBox& box, int) { ShowPrizeTips(box.ItemGo, box.ItemData); });
    mCost.Use(Find("Price"));
    // Only sets a flag, which ShowFigures looks at in each frame.
    RegisterEventClick("ShowModel", [this] { mIsTouched = true; });
    RegisterEventClick("Button_Exit", [this] { Close(); });
    RegisterEventClick("Button_Again", [this] { OnAgain(); });
}

void SummonResultsWnd::AfterShow() {
    // After a repeated draw, Again may still be waiting for its answer. If it went on, it would
    // show the buttons in the middle of the new reveal.
    mSteps.Clear();
    m_WndPlayEffect->ClearAllEffect();
    SpreadPrizes();
    m_LuckyDrawBase =
        m_LuckyDraw ? LuckyDrawController::RowOf(LuckyDrawController::KindOf(m_LuckyDraw->Ltype)) : nullptr;
    // Without a draw, or without a row for the character's level, there is nothing to show. The
    // steps below use both pointers unchecked.
    if (!m_LuckyDrawBase) return Close();
    Listen<OwnedEvent>(&SummonResultsWnd::ShowCosts);  // the last ticket may leave the bag only after the answer
    ShowCells();
    ShowCosts();
    SetActive("End", false);
    mSteps.Run(Reveal());
}

void SummonResultsWnd::BeforeClose() {
    // Comes before the cells are cleared, because waiting Uncover and Replace steps hold pointers
    // to them.
    mSteps.Clear();
    WindowExtendCreateUnit::BeforeClose();
    m_Summons.Clear();
}

// ---- Showing the prizes one by one

engine::Task<> SummonResultsWnd::Reveal() {
    constexpr float kNext = 0.1f;
    // The course of the covered prizes starts only when the last figure has gone.
    co_await ShowFigures();
    SetActive("Prizes", true);
    const bool isTen = LuckyDrawController::IsTen(m_LuckyDraw->Ltype);
    const Course& course = isTen ? kTen : kOne;
    // The tasks run side by side and count from the same moment, so the delay grows with the cell:
    // in a draw of ten, cell 3 opens at 1 + 0.3 = 1.3 seconds.
    for (int cell = 0; cell < m_Summons.Count(); ++cell)
        mSteps.Run(Uncover(cell, course.uncovered + kNext * static_cast<float>(cell)));
    if (!isTen) Play(kAlone, 0, "Effects2");
    for (const auto& change : m_LuckyDraw->OitemChange) mSteps.Run(Replace(change->Index, change->Oitem, course.turns));
    // Waits a fixed time instead of waiting for the tasks, so a change to their durations has to
    // be matched in kOne and kTen.
    co_await engine::Seconds(m_LuckyDraw->OitemChange.empty() ? course.ends : course.endsLate);
    Swell(Find("GuaranteeHundredText"));
    SetActive("End", true);
}

// Shows each new follower or pet until the player touches it, or for five seconds.
engine::Task<> SummonResultsWnd::ShowFigures() {
    constexpr double kLongest = 5;
    SetActive("Prizes", false);
    const auto newcomers = Newcomers();
    for (const ::ItemBase* card : newcomers) {
        SetActive("ShowModel", true);
        mFigure.Show(*this, *card, Find("Scaler"), Find<engine::Text>("ModelName"));
        m_WndPlayEffect->PlayEffect(kAppears, Find("EffectRoot"));
        // Cleared for each figure, so that one touch skips one figure and not all that follow.
        mIsTouched = false;
        for (const double end = engine::Time::UnscaledNow() + kLongest;
             !mIsTouched && engine::Time::UnscaledNow() < end;)
            co_await engine::NextFrame();
    }
    mFigure.Drop(*this);
    m_WndPlayEffect->ClearAllEffect();
    SetActive("ShowModel", false);
}

// Returns drawn followers and pets, each kind once, without those that turn into something else.
std::vector<const ::ItemBase*> SummonResultsWnd::Newcomers() const {
    std::vector<const ::ItemBase*> cards;
    for (int place = 0; place < std::ssize(m_LuckyDraw->Oitem); ++place) {
        const auto& prize = m_LuckyDraw->Oitem[static_cast<size_t>(place)];
        const auto* row = prize->Item ? ItemBaseManager::instance().Find(prize->Item->ItemId) : nullptr;
        const bool turns = std::ranges::any_of(m_LuckyDraw->OitemChange,
                                               [place](const auto& change) { return change->Index == place; });
        // Rows are compared by address, so the same card drawn twice gives one figure. Index
        // counts places from 0, like Oitem.
        if (row && IsCard(*row) && !turns && !std::ranges::count(cards, row)) cards.push_back(row);
    }
    return cards;
}

engine::Task<> SummonResultsWnd::Uncover(int cell, float after) {
    constexpr float kOpens = 0.35f;
    const ItemBox* box = m_Summons.Get(cell);
    // The cover goes at the time given in after, and the effect starts 0.35 seconds sooner: for
    // 0.7 it starts at 0.35.
    co_await engine::Seconds(after - kOpens);
    Play(IsRare(box->ItemData->ID()) ? kRare : kCommon, cell);
    co_await engine::Seconds(kOpens);
    SetActive("Cover", false, box->ItemGo);
}

// The prize is passed by value so that the coroutine keeps it alive through its waits.
engine::Task<> SummonResultsWnd::Replace(int cell, std::shared_ptr<Msg::ItemData> prize, float after) {
    constexpr float kTurned = 0.35f, kSeen = 0.65f;
    ItemBox* box = m_Summons.Get(cell);
    // An Index that has no cell is ignored.
    if (!box) co_return;
    co_await engine::Seconds(after);
    Play(kTurns, cell);
    co_await engine::Seconds(kTurned);
    const auto item = ItemData::Spawn();
    item->Init(prize);
    // The new prize appears while the turning effect plays, 0.35 seconds after its start; a rare
    // one gets a second effect 0.65 seconds later.
    box->RefreshByData(item);
    SetActive(box->ItemGo, item->ItemBase != nullptr);  // the first prize may have been unknown, and so hidden
    co_await engine::Seconds(kSeen);
    if (IsRare(item->ID())) Play(kTurnsRare, cell);
}

void SummonResultsWnd::Play(int effect, int cell, const char* place) {
    if (const ItemBox* box = m_Summons.Get(cell)) m_WndPlayEffect->PlayEffect(effect, Find(place, box->ItemGo));
}

// Rarity depends on the draw's row and not on the item alone, so m_LuckyDrawBase must be set.
bool SummonResultsWnd::IsRare(int itemId) const {
    return std::ranges::count(m_LuckyDrawBase->RarePrize.ID, itemId) > 0;
}

// ---- The cells and the price

void SummonResultsWnd::ShowCells() {
    m_Summons.Show(m_LuckyDraw->Oitem);
    for (int cell = 0; cell < m_Summons.Count(); ++cell) {
        const ItemBox& box = *m_Summons.Get(cell);
        // Uncover has hidden the covers of an earlier draw, so they are put back for each new one.
        SetActive("Cover", true, box.ItemGo);
        if (box.ItemData->IsEquip()) SetText(box.NameText, EquipName(*box.ItemData));
    }
}

void SummonResultsWnd::ShowCosts() {
    constexpr int kBest = 30042, kTreasures = 1, kFollowers = 2;
    SetActive("PropGuaranteeImage", m_LuckyDrawBase->Type == kTreasures);
    SetActive("RetinueGuaranteeImage", m_LuckyDrawBase->Type == kFollowers);
    // Worked out anew on each call, because the price changes from tickets to the other currency
    // once the tickets run out.
    const auto price = LuckyDrawController::PriceOf(*m_LuckyDrawBase, LuckyDrawController::IsTen(m_LuckyDraw->Ltype));
    mCost.Show(price.id, price.num);
    SetText("GuaranteeHundredText",
            CommonHelper::Format(kBest, LuckyDraw().DrawCount(*m_LuckyDrawBase), m_LuckyDrawBase->keepNum2));
}

// ---- Drawing again

// Draws again. The question before it can be switched off separately for tickets and for gold.
void SummonResultsWnd::OnAgain() {
    constexpr int kAsk = 30041;
    const auto price = LuckyDrawController::PriceOf(*m_LuckyDrawBase, LuckyDrawController::IsTen(m_LuckyDraw->Ltype));
    if (!CheckAfford(price.id, price.num)) return;
    const int setting = price.id == KnownItem::Gold ? SettingController::SummonForGold : SettingController::Summon;
    // A question that is switched off leads straight to the draw.
    if (!Game::Get<SettingController>().TipState(setting)) return mSteps.Run(Again());
    const auto* item = ItemBaseManager::instance().Find(price.id);
    ConfirmBoxWnd::ShowConFirmBox(CommonHelper::Format(kAsk, price.num, item ? item->name : ""), setting,
                                  [this] { mSteps.Run(Again()); });
}

// Requests another draw, whose answer shows the window anew. Without an answer, the buttons return after some seconds.
engine::Task<> SummonResultsWnd::Again() {
    constexpr float kGathers = 0.8f, kPatience = 5;
    // Hides the buttons first, so that a second press can't start another draw during the
    // animation or the wait.
    SetActive("End", false);
    m_WndPlayEffect->ClearAllEffect();
    // Kind 1 has types 0 and 1, so the gathering animation plays for kinds 2 and up; kind 1 sends
    // its request at once.
    if (m_LuckyDraw->Ltype > Msg::LuckyDrawType::Type1Draw10) {
        m_SummonAnim->Play("summon_again");
        co_await engine::Seconds(kGathers);
    }
    // If the request is refused because another is awaited, the buttons return without the wait.
    // If the answer arrives in time, AfterShow clears this task and the lines below don't run.
    if (LuckyDraw().ReqLuckyDraw(m_LuckyDraw->Ltype)) co_await engine::Seconds(kPatience);
    SpreadPrizes();
    SetActive("End", true);
}

// Puts the prizes back where they were before the animation gathered them.
void SummonResultsWnd::SpreadPrizes() {
    m_SummonAnim->Stop();
    m_SummonAnim->Rewind();
}

}  // namespace VurHotfixRunTime
