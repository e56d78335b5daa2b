#include "battle/hud/FormationWnd.h"

#include "battle/hud/pages/ActingUnit.h"
#include "battle/run/PveBattleController.h"
#include "battle/run/PveBattleCtrlEvents.h"
#include "features/character/TopGradeController.h"
#include "protocol/Units.h"
#include "tables/catalogue/Units.h"
#include "ui/Window.h"
#include "ui/lists/DragCopy.h"

namespace VurHotfixRunTime {

static const auto sType = Describe<FormationWnd, WindowBase>();

// Takes the window's slots in reverse order: the party looks to the right, so its first member stands in the last slot.
void FormationWnd::AfterInit() {
    mUnitItemList.clear();
    RegisterEventClick("Button_Sure", [this] { OnClickReAlign(); });
    RegisterEventClick("Button_Close", [this] { Close(); });
    const auto& slots = Find("RolePart")->Children();
    for (auto slot = slots.rbegin(); slot != slots.rend(); ++slot) {
        mUnitItemList.push_back({slot->get()});
        RegistDrag(static_cast<int>(mUnitItemList.size()) - 1);
    }
}

void FormationWnd::AfterShow() {
    Listen<PveBattleCtrlEvents::SrvNotifyUpdateMemberEvent>(&FormationWnd::Close);
    InitAlignList();
    Refresh();
}

void FormationWnd::BeforeClose() {
    WindowExtendCreateUnit::BeforeClose();
    for (UnitItem& place : mUnitItemList) place.mUnit = nullptr;
}

void FormationWnd::InitAlignList() {
    mAlignUUIDList.clear();
    for (const auto& member : Game::Get<PveBattleController>().UnitDatas()) mAlignUUIDList.push_back(member->Uuid);
}

void FormationWnd::Refresh() {
    for (size_t place = 0; place < mUnitItemList.size(); ++place)
        ShowMember(mUnitItemList[place], place < mAlignUUIDList.size() ? mAlignUUIDList[place] : 0);
}

void FormationWnd::ShowMember(UnitItem& place, int64_t uuid) {
    if (place.mUnit) DestroyUnit(std::exchange(place.mUnit, nullptr));
    const auto member = Game::Get<PveBattleController>().GetUnitDataByUUID(uuid);
    SetActive("RoleInfo", member != nullptr, place.RootGo);
    if (!member) return;
    constexpr int kFollower = 31;  // value of UnitBase::Type
    const UnitBase* row = UnitBaseManager::instance().Find(static_cast<int>(member->UnitId));
    SetText("NameText", row && row->Type == kFollower ? row->Name : NameOf(*member), place.RootGo);
    TopGradeController::RefreshTextFont(Find<engine::Text>("LvlText", place.RootGo), static_cast<int>(member->Level),
                                        member->NorAttr ? static_cast<int>(member->NorAttr->TopGrade) : 0, true);
    SetActive("Leader", member->LeaderFlag == 1, place.RootGo);
    if (row) place.mUnit = CreateUnit(member->UnitId, Find("Scaler", place.RootGo), member->SkinId);
}

// ---- Dragging members

void FormationWnd::RegistDrag(int place) {
    engine::Node* slot = mUnitItemList[static_cast<size_t>(place)].RootGo;
    OnDragFigure(slot, Find("Scaler", slot), [=, this](engine::Node* over) { DropOn(place, over); });
}

void FormationWnd::DropOn(int place, const engine::Node* target) {
    const auto members = std::min(mAlignUUIDList.size(), mUnitItemList.size());
    const auto from = static_cast<size_t>(place);
    for (size_t other = 0; other < members && from < members; ++other) {
        if (other == from || !target || !target->IsBelow(mUnitItemList[other].RootGo)) continue;
        std::swap(mAlignUUIDList[from], mAlignUUIDList[other]);
        return Refresh();
    }
}

void FormationWnd::OnClickReAlign() const {
    constexpr int kInFight = 407, kOnlyTheLeader = 222, kNothingNew = 405;
    auto& run = Game::Get<PveBattleController>();
    if (PveBattleController::IsFighting()) return TipsWnd::ShowText(kInFight);
    if (!run.IsLeader()) return TipsWnd::ShowText(kOnlyTheLeader);
    if (std::ranges::equal(mAlignUUIDList, run.UnitDatas(), {}, {}, [](const auto& member) { return member->Uuid; }))
        return TipsWnd::ShowText(kNothingNew);
    run.ReqPveFormation(mAlignUUIDList);
}

}  // namespace VurHotfixRunTime
