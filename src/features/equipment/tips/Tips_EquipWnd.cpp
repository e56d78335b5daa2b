/*
 * Fills the panels of a touched piece, a compared piece and their suits, and gives the buttons
 * their actions. InitData has to run before SetEquipCompared, which closes the window if there is
 * no item. SetEquipCompared does all the drawing, also for SetEquipComparison. In it, each piece
 * is shown before its suit, because the suit panel takes its SuitID from the piece's panel.
 */
#include "features/equipment/tips/Tips_EquipWnd.h"

#include "engine/RectTransform.h"
#include "engine/ui/Layout.h"
#include "features/equipment/PiecePlace.h"
#include "features/equipment/tips/ComparisonWnd.h"
#include "features/inventory/BagController.h"
#include "protocol/Bag.h"
#include "protocol/Items.h"
#include "ui/Window.h"

namespace VurHotfixRunTime {

static const auto sType = Describe<Tips_EquipWnd, WindowBase>();

void Tips_EquipWnd::InitData(std::shared_ptr<ItemData> itemData, OpenBuildingType OpType, engine::Node* aimsObj) {
    m_ItemData = std::move(itemData);
    m_OpenBuildingType = OpType;
    m_ItemGo = aimsObj;
}

void Tips_EquipWnd::AfterInit() {
    m_ComparisonEquipTips.Use(Find("ComparedEquip"));
    m_ComparisonSuitTips.Use(Find("ComparedSuit"));
    m_EquipTips.Use(Find("Equip"));
    m_SuitTips.Use(Find("Suit"));
    // The compared piece is there to be read, so its buttons are given no action; the window's
    // actions go to m_EquipTips only.
    for (const char* button : {"SellBtn", "ForgingBtn", "ComparisonBtn", "RemoveBtn", "EquipBtn"})
        m_ComparisonEquipTips.SetButton(button, {});
    m_EquipTips.OnLock([this] { OnLockBtn(); });
    RegisterEventClick("Close", [this] { Close(); });
}

void Tips_EquipWnd::SetEquipCompared(EquipCompared compared) {
    if (!m_ItemData) return Close();
    const auto& other = compared.comparedData;
    m_ComparisonEquipTips.Show(other, OpenBuildingType::Equip, m_ItemData);
    // Slots from the caller take precedence. Only when there are none is the compared piece
    // located, and its owner's slots are then used for its suit. If it has no place either, the
    // empty list is passed on.
    const auto worn = other && compared.slots.empty() ? PlaceOf(*other) : std::nullopt;
    m_ComparisonSuitTips.Show(m_ComparisonEquipTips.SuitID(), worn ? SlotsOf(OwnerOf(*worn)) : compared.slots,
                              compared.unitId);
    m_EquipTips.Show(m_ItemData, m_OpenBuildingType, other);
    m_SuitTips.Show(m_EquipTips.SuitID(), compared.slots, compared.unitId);

    SetButton("EquipBtn", compared.putOn);
    SetButton("RemoveBtn", compared.putOut);
    SetButton("ForgingBtn", compared.forging);
    SetButton("SellBtn", compared.sell);
    // Comparing needs all three: the caller allows it, the tip was opened from the bag, and
    // ComparisonWnd accepts the piece. A tip with OpenBuildingType::Equip therefore never offers
    // it.
    const bool isComparable =
        compared.comparison && m_OpenBuildingType == OpenBuildingType::Bag && ComparisonWnd::CanCompare(*m_ItemData);
    SetButton("ComparisonBtn", isComparable ? TipsAction([this] { OnComparison(); }) : nullptr);

    engine::Node* panels = Find("Tips");
    // Runs after all panels and buttons are set and before the anchoring, so that the position is
    // worked out from the new layout rather than the previous one.
    engine::RebuildLayout(panels);
    TipsHelper::AnchorPosition(panels->Rect(), m_ItemGo.get());
}

// Shows the tip without buttons. The tip that opened this one stays below it: the last parameter is ignored.
void Tips_EquipWnd::SetEquipComparison(std::shared_ptr<ItemData> comparedData,
                                       std::vector<std::shared_ptr<Msg::Slot>> slots, int64_t unitId, bool) {
    SetEquipCompared(
        {.comparedData = std::move(comparedData), .slots = std::move(slots), .unitId = unitId, .comparison = false});
}

// Gives the button its action. A press closes the window before the action, which may open it again.
void Tips_EquipWnd::SetButton(std::string_view name, const TipsAction& action) {
    if (!action) return m_EquipTips.SetButton(name, {});
    m_EquipTips.SetButton(name, [this, action] {
        // The copy lives on the stack, so the call after Close does not depend on this handler or
        // its captures still existing.
        const TipsAction chosen = action;
        Close();
        chosen();
    });
}

void Tips_EquipWnd::OnComparison() { Game::WindowsMgr().ShowWindow<ComparisonWnd>(m_ItemData); }

void Tips_EquipWnd::OnLockBtn() {
    constexpr int kOnlyInTheBag = 30046;
    const auto place = PlaceOf(*m_ItemData);
    // A piece opened elsewhere, or one that PlaceOf cannot find, gets a text instead, and the tip
    // stays open.
    if (m_OpenBuildingType != OpenBuildingType::Bag || !place) return TipsWnd::ShowText(kOnlyInTheBag);
    // Asks for the opposite of the present lock state. The tip closes at once, without waiting for
    // the answer.
    Game::Get<BagController>().ReqItemLock(place->index, !m_ItemData->Item->IsLock, place->bagTag);
    Close();
}

}  // namespace VurHotfixRunTime
