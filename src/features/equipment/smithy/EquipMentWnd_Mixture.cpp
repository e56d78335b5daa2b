#include "features/equipment/smithy/EquipMentWnd_Mixture.h"

#include "engine/ui/Graphic.h"
#include "features/equipment/EquipController.h"
#include "features/guide/FunctionController.h"
#include "features/guide/GuideController.h"
#include "features/inventory/BagWndEvent.h"
#include "protocol/Bag.h"
#include "protocol/Items.h"
#include "ui/Window.h"
#include "ui/framework/TabPage.h"
#include "ui/widgets/UIHelper.h"

namespace VurHotfixRunTime {

static const auto sType = Describe<EquipMentWnd_Mixture, WindowBase>();

static const TabPage sPage{
    "EquipMentWnd_Mixture", "EquipMentWnd", 6, {.isShown = IsFunctionOpen<ClientBuildingType::Tiejiangpu, 4>}};

void EquipMentWnd_Mixture::AfterInit() {
    mTabs.emplace(Find("Tab"), [this](auto&) { ShowTab(mTabs->GetSelectTagIndex()); });
    mList.Use(Find("EquipView"));
    mList.SayWhenEmpty(Find("NoItem"));
    mList.OnClick([this](ItemBox& box) { Touch(box.ItemData); });
    mList.OnHold(0.4f, [](ItemBox& box) { ShowPieceTips(box); });
    mList.OnShow(
        [this](ItemBox& box) { box.Mark(EItemMark::Picked, mMaterials.CellOf(*box.ItemData) != PieceCells::kNone); });
    mMaterials.Use(Find("ItemList"), [this](int cell) {
        mMaterials.Lay(cell, nullptr);
        RefreshEquipView();
    });
    mProduct.InitElem(Find("Product"));
    RegisterEventClick("Product", [this] {
        if (mProduct.ItemData) ShowPieceTips(mProduct);
    });
    RegisterEventClick("Btn", [this] { OnMix(); });
}

void EquipMentWnd_Mixture::AfterShow() {
    Listen<BagWndEvent::BagData>(&EquipMentWnd_Mixture::OnChange);
    Listen<BagWndEvent::BagUpdateData>(&EquipMentWnd_Mixture::OnChange);
    mChosen.Follow([this] { return mMaterials.Pieces(); });
    Listen<BagWndEvent::EquipMixture>(&EquipMentWnd_Mixture::OnMixture);
    ShowTab(0);
    Game::Get<GuideController>().CheckAndStartActionGuide(EActionGuideType::EquippedSynthetic);
}

void EquipMentWnd_Mixture::BeforeClose() {
    mMaterials.Clear();
    mList.Clear();
    ShowProduct(nullptr);
}

void EquipMentWnd_Mixture::Update(float) {
    if (std::exchange(mIsStale, false)) RefreshEquipView();
}

void EquipMentWnd_Mixture::ShowTab(int quality) {
    mTabs->Select(quality);
    mMaterials.Clear();
    ShowProduct(nullptr);
    mList.BeginAnew();
    RefreshEquipView();
}

// Lists the pieces of the tab's quality; pieces of the same kind stand together.
void EquipMentWnd_Mixture::RefreshEquipView() {
    mMaterials.DropGone();
    auto pieces = UsablePieces();
    std::erase_if(pieces, [&](const Item& piece) { return piece->Quality != mTabs->GetSelectTagIndex(); });
    std::ranges::stable_sort(pieces, {}, &ItemData::ID);
    mList.Show(std::move(pieces), ItemList::kFullRows);
    UIHelper::GreyImage(Find<engine::Image>("Btn"), mMaterials.FirstFree() != PieceCells::kNone);
}

void EquipMentWnd_Mixture::ShowProduct(Item product) {
    SetActive("image", !product);
    if (product)
        mProduct.RefreshByData(product);
    else
        mProduct.Clear();
}

// Adds the piece to the materials, or takes it out if it is one of them.
void EquipMentWnd_Mixture::Touch(const Item& piece) {
    const int cell = mMaterials.CellOf(*piece);
    if (cell == PieceCells::kNone) return mChosen.AskToUseUp(piece, [this](const Item& asked) { PutIn(asked); });
    mMaterials.Lay(cell, nullptr);
    RefreshEquipView();
}

void EquipMentWnd_Mixture::PutIn(const Item& piece) {
    constexpr int kFull = 654;
    ShowProduct(nullptr);
    const int cell = mMaterials.FirstFree();
    if (cell == PieceCells::kNone) return TipsWnd::ShowText(kFull);
    mMaterials.Lay(cell, piece);
    RefreshEquipView();
}

void EquipMentWnd_Mixture::OnMix() {
    constexpr int kNotFull = 655;
    if (mMaterials.FirstFree() != PieceCells::kNone) return TipsWnd::ShowText(kNotFull);
    mWait.Press([&] { Game::Get<EquipController>().ReqEquipMix(mMaterials.BagCells()); });
}

// Removes the materials and shows the product, unless the server has refused the mixing.
void EquipMentWnd_Mixture::OnMixture(const BagWndEvent::EquipMixture& event) {
    constexpr int kMixed = 656;
    mWait.Free();
    if (event.cmd->RetCode != 0) return;
    TipsWnd::ShowText(kMixed);
    mMaterials.Clear();
    RefreshEquipView();
    if (event.cmd->Oitem.empty()) return;
    const Item product = ItemData::Spawn();
    product->Init(event.cmd->Oitem.front());
    ShowProduct(product);
}

}  // namespace VurHotfixRunTime
