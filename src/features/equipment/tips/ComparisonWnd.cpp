#include "features/equipment/tips/ComparisonWnd.h"

#include "features/equipment/OwnerColumn.h"
#include "features/equipment/PutOn.h"
#include "features/followers/RetinueController.h"
#include "features/followers/RetinueEvent.h"
#include "features/inventory/BagController.h"
#include "features/inventory/BagWndEvent.h"
#include "protocol/Bag.h"
#include "protocol/Items.h"
#include "ui/Window.h"

namespace VurHotfixRunTime {

static const auto sType = Describe<ComparisonWnd, WindowBase>();

namespace {

constexpr const char* kButtons[]{"SellBtn", "ForgingBtn", "ComparisonBtn", "RemoveBtn", "EquipBtn"};

// Returns the fight value of a piece as it was made: comparisons leave its strengthening out.
int64_t Worth(const std::shared_ptr<ItemData>& piece) {
    return piece && piece->Item && piece->Item->EquipData ? piece->Item->EquipData->InitFv : 0;
}

}  // namespace

bool ComparisonWnd::CanCompare(const ItemData& piece) {
    constexpr int kWeapon = 1, kFirstOrnament = 7, kSecondOrnament = 8;
    return piece.Part != kWeapon && piece.Part != kFirstOrnament && piece.Part != kSecondOrnament;
}

void ComparisonWnd::AfterInit() {
    mRows.clear();
    mTips.Use(Find("EquipPanel"));
    for (const char* button : kButtons) mTips.SetButton(button, {});
    mOwners.Use(Find("Owners"), Find("Owner"));
    RegisterEventClick("Button_Close", [this] { Close(); });
}

void ComparisonWnd::AfterShow() {
    constexpr int kNoSuchPiece = 31102;
    if (!mPiece || !mPiece->Part) {
        TipsWnd::ShowText(kNoSuchPiece);
        return Close();
    }
    Listen<BagWndEvent::BagData>(&ComparisonWnd::Close);  // the piece may lie in another cell now
    Listen<BagWndEvent::BagUpdateData>(&ComparisonWnd::OnChange);
    Listen<RetinueEvent::RetinueUpdateEvent>(&ComparisonWnd::OnChange);
    Refresh();
}

void ComparisonWnd::BeforeClose() {
    mPiece = nullptr;
    mTips.Show({}, OpenBuildingType::Bag);
    mOwners.Clear();
    for (const auto& [node, row] : mRows) row->worn.Clear();
}

// Closes the window once the piece has left the bag: then somebody wears it.
void ComparisonWnd::OnChange() {
    constexpr int kPutOn = 818;
    if (!mPiece) return;
    if (Game::Get<BagController>().GetItemBagType(mPiece->slot.get())) return Refresh();
    TipsWnd::ShowText(kPutOn);
    Close();
}

void ComparisonWnd::Refresh() {
    mTips.Show(mPiece, OpenBuildingType::Role);
    const auto& retinue = Game::Get<RetinueController>();
    std::vector<int64_t> owners{EquipOwner::kPlayer};
    for (const int64_t rid : retinue.Formation())
        if (rid != RetinueController::kPlayer && retinue.GetRetinueInfo(rid)) owners.push_back(rid);
    mOwners.Fill(
        owners, [](int64_t owner) { return owner; },
        [this](engine::Node* node, int64_t owner) { ShowOwner(node, owner); });
}

void ComparisonWnd::ShowOwner(engine::Node* node, int64_t owner) {
    auto& row = mRows[node];
    if (!row) {
        row = std::make_unique<Row>(UnitItem(Find("UnitCell", node)), ItemBox());
        row->worn.InitElem(Find("EquipItem", node));
    }
    row->unit.RefreshData(owner);
    SetText("Name", OwnerName(owner), node);
    const auto worn = WornPiece(owner, mPiece->Part);
    worn ? row->worn.RefreshByData(worn) : row->worn.Clear();
    const int64_t gain = Worth(mPiece) - Worth(worn);
    SetActive("AttriUp", gain > 0 || !worn, node);
    SetActive("AttriDown", gain < 0, node);
    SetText("FightText", std::abs(gain), node);
    RegisterEventClick(Find("EquipItem", node),
                       [this, owner, cell = Find("EquipItem", node)] { ShowWorn(cell, owner); });
    RegisterEventClick(Find("Button_Replace", node), [this, owner] { PutOn(mPiece, owner); });
}

void ComparisonWnd::ShowWorn(engine::Node* cell, int64_t owner) {
    if (const auto worn = WornPiece(owner, mPiece->Part))
        TipsHelper::ShowEquipComparisonTips(cell, worn, OpenBuildingType::Role, mPiece, SlotsOf(owner), 0);
}

}  // namespace VurHotfixRunTime
