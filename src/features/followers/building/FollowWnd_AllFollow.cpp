#include "features/followers/building/FollowWnd_AllFollow.h"

#include "features/followers/RetinueController.h"
#include "features/followers/RetinueEvent.h"
#include "features/followers/building/Building_FollowBuilding.h"
#include "protocol/Retinue.h"
#include "ui/Window.h"
#include "ui/shared/Checks.h"
#include "ui/shared/JumpWndHelper.h"
#include "ui/shared/OwnedEvent.h"

namespace VurHotfixRunTime {

using namespace RetinueEvent;

static const auto sType = Describe<FollowWnd_AllFollow, WindowBase>();

static constexpr int kAdd = 0;  // stands for the cell that leads to the book

void FollowWnd_AllFollow::AfterInit() {
    mLoopFollowView.Use(Find("FollowView"));
    mLoopFollowView.OnSelect([this](int64_t unitId) { OnClick(static_cast<int>(unitId)); });
}

void FollowWnd_AllFollow::AfterShow() {
    Listen<RetinueUpdateEvent>(&FollowWnd_AllFollow::OnUpdateInfo);
    Listen<AllFollowEvent>(&FollowWnd_AllFollow::RefreshCell);
    Listen<ClickRetinueCompoundEvent>(&FollowWnd_AllFollow::MarkShown);
    Listen<OwnedEvent>(&FollowWnd_AllFollow::RefreshCell);  // the cells' red dots depend on what the player owns
    RefreshCell();
}

void FollowWnd_AllFollow::BeforeClose() {
    mLoopFollowView.Clear();
    mHeads.Dispose();
}

// Lists the followers by unit id, not by record: a record may be replaced while its cell is in view.
void FollowWnd_AllFollow::RefreshCell() {
    auto& retinue = Game::Get<RetinueController>();
    std::vector<int> units;
    for (const RetinueInfo* follower : retinue.SortRoster())
        if (retinue.IsAllRetinueInfo() || follower->UnHave()) units.push_back(follower->rid());
    if (!retinue.IsAllRetinueInfo()) units.push_back(kAdd);
    mLoopFollowView.Fill(units, std::identity(), [this](engine::Node* cell, int unitId) { ShowCell(cell, unitId); });
    MarkShown();
}

void FollowWnd_AllFollow::MarkShown() {
    const RetinueInfo* shown = Game::Get<RetinueController>().ShowRetinueInfo();
    if (shown && mLoopFollowView.Selected() != shown->rid()) mLoopFollowView.Select(shown->rid());
}

void FollowWnd_AllFollow::ShowCell(engine::Node* cell, int unitId) {
    auto& retinue = Game::Get<RetinueController>();
    const RetinueInfo* follower = retinue.GetRetinueInfo(unitId);
    UnitItem& head = mHeads.Of(cell);
    SetActive("AddIcon", !follower, cell);
    if (follower)
        head.ShowFollower(follower->Look());
    else
        head.RefreshData(RetinueController::kNobody);
    const bool hasStars = !Features::IsLocked(ClientBuildingType::Follow, Building_FollowBuilding::Star + 1);
    head.Mark(EUnitMark::Dot,
              follower && (retinue.IsAllRetinueInfo() ? follower->mDebrisMeet() : hasStars && follower->CanPromote()));
    head.Mark(EUnitMark::InLineUp, follower && follower->InTheFormation);
}

void FollowWnd_AllFollow::OnClick(int unitId) {
    auto& retinue = Game::Get<RetinueController>();
    if (unitId != kAdd) {
        if (!retinue.Accord(unitId)) retinue.SetShowRetinue(unitId);
    } else if (JumpWndHelper::FunctionOpen(ClientBuildingType::Follow, 1)) {
        static_cast<Building_FollowBuilding*>(ParentWindow())->TabIndex(Building_FollowBuilding::Illustration);
    } else {
        MarkShown();
    }
}

void FollowWnd_AllFollow::OnUpdateInfo(const RetinueUpdateEvent& event) {
    if (!event.Is(Msg::RListType::UpdateEquip)) RefreshCell();
}

}  // namespace VurHotfixRunTime
