/*
 * Shows the prizes and chances of one draw at a time, with a tab for each entry of kSummonPools.
 * RefreshList goes from the tab to its pool, from the pool's kind to the table row for the
 * character's level, and from there to the chances, which ShowChance puts into cells. InitData has
 * to set the first tab before the window is shown.
 */
#include "features/events/summon/ProbabilityPreviewWnd.h"

#include "features/events/summon/LuckyDrawController.h"
#include "features/events/summon/SummonPools.h"
#include "tables/catalogue/Items.h"
#include "ui/Window.h"

namespace VurHotfixRunTime {

static const auto sType = Describe<ProbabilityPreviewWnd, WindowBase>();

// Rounds to two decimals, which print without trailing zeros: 0.12, 5.
static double Rounded(float percent) { return std::nearbyint(double{percent} * 100) / 100; }

void ProbabilityPreviewWnd::AfterInit() {
    m_Tab = std::make_unique<TagTool>(Find("Tag"), [this](auto&) { RefreshList(m_Tab->GetSelectTagIndex()); });
    m_PrizeView.Use(Find("PrizeView"));
    RegisterEventClick("Close", [this] { Close(); });
}

void ProbabilityPreviewWnd::AfterShow() {
    // Tabs and kSummonPools share their index, so the window must not have more tabs than there
    // are pools: at() throws beyond the last.
    for (int tab = 0; tab < m_Tab->Count(); ++tab)
        SetActive(m_Tab->Get(tab), kSummonPools.at(static_cast<size_t>(tab)).IsOffered());
    m_Tab->Select(m_CurrentType);
    RefreshList(m_CurrentType);
}

void ProbabilityPreviewWnd::RefreshList(int tab) {
    const SummonPool& pool = kSummonPools.at(static_cast<size_t>(tab));
    const ::LuckyDrawBase* row = LuckyDrawController::RowOf(pool.kind);
    SetText("Title", CommonHelper::GetTranslate(pool.titleText));
    m_PrizeView.Clear();  // shows the new list from its top
    // Without a row for this level the list stays empty under its title.
    if (row)
        m_PrizeView.Fill(LuckyDrawController::ChancesOf(*row),
                         [this](engine::Node* cell, const auto& chance) { ShowChance(cell, chance); });
}

void ProbabilityPreviewWnd::ShowChance(engine::Node* cell, const LuckyDrawController::Chance& chance) {
    constexpr int kChance = 30043;
    const auto item = ItemData::Spawn();
    item->Init(chance.itemId, chance.count);
    // The text below needs the item's name, so an item without a table row ends here.
    if (!item->ItemBase) return;
    ItemBoxes& box = mBoxes.In(Find("Prize", cell));
    box.OnClick([](ItemBox& touched, int) { ShowPrizeTips(touched.ItemGo, touched.ItemData); });
    box.Show(std::array{item});
    SetText("ChanceText", CommonHelper::Format(kChance, item->ItemBase->name, Rounded(chance.percent)), cell);
}

}  // namespace VurHotfixRunTime
