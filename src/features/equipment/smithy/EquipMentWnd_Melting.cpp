#include "features/equipment/smithy/EquipMentWnd_Melting.h"

#include "engine/ui/Graphic.h"
#include "features/equipment/EquipController.h"
#include "features/equipment/EquipWndEvent.h"
#include "features/guide/FunctionController.h"
#include "features/guide/GuideController.h"
#include "features/inventory/BagWndEvent.h"
#include "protocol/Items.h"
#include "tables/catalogue/Equipment.h"
#include "tables/catalogue/Items.h"
#include "ui/Window.h"
#include "ui/framework/TabPage.h"
#include "ui/pictures/WndPlayEffectComponent.h"
#include "ui/widgets/UIHelper.h"

namespace VurHotfixRunTime {

static const auto sType = Describe<EquipMentWnd_Melting, WindowBase>();

static const TabPage sPage{
    "EquipMentWnd_Melting", "EquipMentWnd", 4, {.isShown = IsFunctionOpen<ClientBuildingType::Tiejiangpu, 5>}};

void EquipMentWnd_Melting::AfterInit() {
    constexpr int kRules = 661;
    mTabs.emplace(Find("Tab"), [this](auto&) {
        mList.BeginAnew();
        ShowTab(mTabs->GetSelectTagIndex());
    });
    mList.Use(Find("EquipView"));
    mList.OnClick(
        [this](ItemBox& box) { mChosen.AskToUseUp(box.ItemData, [this](const Item& piece) { SelectEquip(piece); }); });
    mList.OnHold(0.4f, [](ItemBox& box) { ShowPieceTips(box); });
    mMaterials.Use(Find("Equip"), [this](int part) { ClickEquipSlot(part); });
    mEffects = AddComponent<WndPlayEffectComponent>();
    SetText("Desc_Text", CommonHelper::GetTranslate(kRules));
    RegisterEventClick("AddBtn", [this] { OnAdd(); });
    RegisterEventClick("FusionBtn", [this] { OnFusionBtn(); });
    RegisterEventClick("ResInfo", [this] { SetActive("Message", true); });
    RegisterEventClick("bgmask", [this] { SetActive("Message", false); });
}

void EquipMentWnd_Melting::AfterShow() {
    Listen<BagWndEvent::BagData>(&EquipMentWnd_Melting::OnChange);
    Listen<BagWndEvent::BagUpdateData>(&EquipMentWnd_Melting::OnChange);
    mChosen.Follow([this] { return mMaterials.Pieces(); });
    Listen<EquipWndEvent::EquipMelting>(&EquipMentWnd_Melting::OnMelting);
    SetActive("Message", false);
    mMaterials.Clear();
    ShowTab(0);
    CalculationNum();
    Game::Get<GuideController>().CheckAndStartActionGuide(EActionGuideType::SmeltingEquipment);
}

void EquipMentWnd_Melting::BeforeClose() {
    mMaterials.Clear();
    mList.Clear();
}

void EquipMentWnd_Melting::Update(float) {
    if (std::exchange(mIsStale, false)) Refresh();
}

// Removes materials that have left the bag: the next request must not name the items that lie in their cells now.
void EquipMentWnd_Melting::Refresh() {
    mMaterials.DropGone();
    ShowTab(mTabs->GetSelectTagIndex());
    CalculationNum();
}

void EquipMentWnd_Melting::ShowTab(int tab) {
    mTabs->Select(tab);
    auto pieces = UsablePieces();
    std::erase_if(pieces, [&](const Item& piece) {
        return (tab != 0 && piece->Part != tab) || mMaterials.CellOf(*piece) != PieceCells::kNone;
    });
    mList.Show(std::move(pieces), ItemList::kFullRows);
}

void EquipMentWnd_Melting::CalculationNum() {
    constexpr int kBest = 6;
    const bool isFull = mMaterials.FirstFree() == PieceCells::kNone;
    int quality = kBest;
    for (const Item& piece : mMaterials.Pieces()) quality = std::min(quality, piece->Quality);
    const auto* row = EquipMeltingBaseManager::instance().Find(quality);
    const auto* material = row ? ItemBaseManager::instance().Find(row->num.ID) : nullptr;
    engine::Node* product = Find("Product");
    SetText("Text_Num", isFull && row ? std::to_string(row->num.Num) : "???", product);
    SetIcon("Image_Icon", EIconType::Item, material ? material->icon : "", product);
    UIHelper::GreyImage(Find<engine::Image>("Image_Icon", product), !isFull);
    UIHelper::GreyImage(Find<engine::Image>("FusionBtn"), !isFull);
}

// Lays the piece into the cell for its part of the body, in place of an earlier piece.
void EquipMentWnd_Melting::SelectEquip(const Item& piece) {
    mMaterials.Lay(piece->Part, piece);
    Refresh();
}

// Empties the cell; if it is empty already, lists the pieces that fit.
void EquipMentWnd_Melting::ClickEquipSlot(int part) {
    if (!mMaterials.At(part)) {
        mList.BeginAnew();
        return ShowTab(part);
    }
    mMaterials.Lay(part, nullptr);
    Refresh();
}

// Fills free cells with pieces of the lowest quality that are neither locked nor improved.
void EquipMentWnd_Melting::OnAdd() {
    constexpr int kBestToTake = 3;
    for (const Item& piece : UsablePieces())
        if (!mMaterials.At(piece->Part) && piece->Quality <= kBestToTake && !piece->Item->IsLock && !IsWorkedOn(*piece))
            mMaterials.Lay(piece->Part, piece);
    Refresh();
}

void EquipMentWnd_Melting::OnFusionBtn() {
    constexpr int kNotFull = 659;
    if (mMaterials.FirstFree() != PieceCells::kNone) return TipsWnd::ShowText(kNotFull);
    mWait.Press([&] { Game::Get<EquipController>().ReqEqiupMelting(mMaterials.BagCells()); });
}

void EquipMentWnd_Melting::OnMelting() {
    constexpr int kMelted = 38;
    mWait.Free();
    mMaterials.Clear();
    OnChange();
    mEffects->PlayEffect(kMelted, Find("EffectRoot"));
}

}  // namespace VurHotfixRunTime
