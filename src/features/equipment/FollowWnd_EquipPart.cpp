#include "features/equipment/FollowWnd_EquipPart.h"

#include "features/equipment/PiecePlace.h"
#include "features/equipment/PutOn.h"
#include "features/followers/RetinueController.h"
#include "features/followers/RetinueEvent.h"
#include "features/followers/building/SampleFollower.h"
#include "features/inventory/BagWndEvent.h"
#include "protocol/RetinueCommands.h"
#include "rules/Rules.h"
#include "ui/Window.h"
#include "ui/framework/TabPage.h"
#include "ui/tips/TipsHelper.h"

namespace VurHotfixRunTime {

static const auto sType = Describe<FollowWnd_EquipPart, WindowBase>();
static const TabPage sPage{"FollowWnd_EquipPart", "FollowWnd_Info", 1};
static const SampleWindow<FollowWnd_EquipPart> sSample{[] { return ShowSampleFollower(1); }};

void FollowWnd_EquipPart::AfterInit() {
    mEquipView.Use(Find("EquipView"));
    mEquipView.OnClick([this](ItemBox& box) { ShowTips(box); });
    mEquipView.OnShow([](ItemBox& box) {
        const RetinueInfo* follower = Follower();
        const ItemData& piece = *box.ItemData;
        SetActive(box.Limit.get(), follower && !Rules::MayFollowerWear(piece.ID(), piece.Quality, follower->LV()));
    });
    RegisterEventClick("WearBtn", [this] { OnWearBtn(); });
    RegisterEventClick("Button_Reset2", [this] {
        isEquipQualitySort = !isEquipQualitySort;
        mEquipView.BeginAnew();
        SetEquipData();
    });
}

void FollowWnd_EquipPart::AfterShow() {
    Listen<RetinueEvent::RetinueUpdateEvent>(&FollowWnd_EquipPart::OnUpdateEquip);
    Listen<RetinueEvent::ClickRetinueCompoundEvent>(&FollowWnd_EquipPart::OnRetinue);
    Listen<BagWndEvent::BagData>(&FollowWnd_EquipPart::SetEquipData);
    Listen<BagWndEvent::BagUpdateData>(&FollowWnd_EquipPart::SetEquipData);
    SetEquipData();
}

void FollowWnd_EquipPart::BeforeClose() {
    mDressing.Stop();
    mEquipView.Clear();
}

const RetinueInfo* FollowWnd_EquipPart::Follower() { return Game::Get<RetinueController>().OwnShownRetinue(); }

void FollowWnd_EquipPart::SetEquipData() {
    constexpr int kLeastCells = 24;
    auto pieces = Game::Get<RetinueController>().GetBag();
    std::ranges::stable_sort(pieces, std::greater(), isEquipQualitySort ? &ItemData::Quality : &ItemData::Level);
    engine::Node* order = Find("Button_Reset2");
    SetActive("Text", isEquipQualitySort, order);
    SetActive("Text (1)", !isEquipQualitySort, order);
    const int cells = std::max(kLeastCells, (static_cast<int>(pieces.size()) + 3) / 4 * 4);
    mEquipView.Show(std::move(pieces), cells);
}

void FollowWnd_EquipPart::ShowTips(ItemBox& box) {
    const RetinueInfo* follower = Follower();
    if (!follower) return TipsHelper::ShowEquipTips(box.ItemGo.get(), box.ItemData, OpenBuildingType::Bag);
    EquipCompared compared;
    compared.comparedData = WornPiece(follower->RId(), box.ItemData->Part);
    compared.putOn = [piece = box.ItemData, owner = follower->RId()] { PutOn(piece, owner); };
    TipsHelper::ShowEquipTips(box.ItemGo.get(), box.ItemData, OpenBuildingType::Bag, std::move(compared));
}

void FollowWnd_EquipPart::OnRetinue() {
    mDressing.Stop();  // puts no more pieces on: they were chosen for the follower shown before
    mEquipView.Refresh();
}

// ---- Putting on all better pieces at once

void FollowWnd_EquipPart::OnUpdateEquip(const RetinueEvent::RetinueUpdateEvent& event) {
    const bool isRefused = event.cmd->RetCode != 0;
    if (isRefused || event.Is(Msg::RListType::UpdateEquip)) mDressing.OnAnswer(isRefused);
}

// Puts on the best pieces up to the follower's own level, and the ornaments that past lives allow beyond it.
void FollowWnd_EquipPart::OnWearBtn() {
    const RetinueInfo* follower = Follower();
    if (mDressing.IsOn() || !follower) return;
    auto pieces = mEquipView.Items();
    std::erase_if(pieces, [level = follower->LV()](const auto& piece) {
        return IsOrnament(*piece) ? !Rules::MayFollowerWear(piece->ID(), piece->Quality, level) : piece->Level > level;
    });
    mDressing.Begin(DressBest(PiecesOf(follower->RId()), pieces), follower->RId());
}

}  // namespace VurHotfixRunTime
