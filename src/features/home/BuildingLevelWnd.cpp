#include "features/home/BuildingLevelWnd.h"

#include "engine/RectTransform.h"
#include "features/character/CharacterDataController.h"
#include "features/home/BuildingController.h"
#include "features/home/BuildingWndEvent.h"
#include "protocol/Building.h"
#include "rules/Rules.h"
#include "ui/Window.h"
#include "ui/lists/ShortList.h"

namespace VurHotfixRunTime {

using Msg::BuildType;

static const auto sType = Describe<BuildingLevelWnd, WindowBase>();

namespace {
constexpr BuildType kTags[]{BuildType::Restaurant, BuildType::Training};
}  // namespace

void BuildingLevelWnd::AfterInit() {
    mMaterials = UIGridTool(Find("Costs"), nullptr);
    mTags.emplace(Find("Tags"), [this](auto&) {
        mSelectBuildType = kTags[mTags->GetSelectTagIndex()];
        RefreshInfo();
    });
    RegisterEventClick("Button_Close", [this] { Close(); });
    RegisterEventClick("Button_Leveluo", [this] { OnLevelBtn(); });
}

void BuildingLevelWnd::AfterShow() {
    Listen<BuildingWndEvent::BuildingLvUp>(&BuildingLevelWnd::OnLevelCallBack);
    mTags->Select(mSelectBuildType == BuildType::Training ? 1 : 0);
    RefreshInfo();
}

const BuildingInfo* BuildingLevelWnd::Building() const {
    return Game::Get<BuildingController>().GetBuildingInfo(mSelectBuildType);
}

void BuildingLevelWnd::RefreshInfo() {
    constexpr int kMaxLevel = 205, kHighest = 9;  // id of a text; a level
    const BuildingInfo* building = Building();
    if (!building) return;
    SetText("BuildingName", building->Name);
    SetIcon("BuildingIcon", EIconType::Item, building->BuildingIcon);

    const bool isHighest = building->Level >= kHighest || building->LevelCost.Empty();
    SetActive("MaxLevel", isHighest);
    for (const char* name : {"Level", "Consumption", "Button_Leveluo"}) SetActive(name, !isHighest);
    SetText("NameText", CommonHelper::Format(kMaxLevel, building->Level, building->Name), Find("MaxLevel"));
    SetText("InfoText", building->Des, Find("MaxLevel"));
    SetText("OldLevelText", engine::Format("Lv.{0}", building->Level));
    SetText("NewLevelText", engine::Format("Lv.{0}", building->Level + 1));
    SetText("InfoText", BuildingInfo(building->Type, building->Level + 1).Des, Find("Level"));  // the next level's text

    for (auto& [place, cost] : mCosts) cost.Hide();
    const int materials = static_cast<int>(building->LevelCost.Count());
    constexpr float kTwoRows = 130, kThreeRows = 164;  // there is no room for more rows: they scroll
    Find("Consumption")->Rect()->SetSizeDelta({0, materials > 4 ? kThreeRows : kTwoRows});
    mMaterials.GenerateElem(materials);
    int place = 0;
    for (const auto& [id, count] : building->LevelCost) {
        CostLine& cost = mCosts[place];
        cost.Use(mMaterials.Get(place++));
        cost.Show(id, count);
    }
    ScrollIfTooLong(Find("Costs"), true);
}

void BuildingLevelWnd::BeforeClose() {
    for (auto& [place, cost] : mCosts) cost.Hide();
}

void BuildingLevelWnd::OnLevelBtn() {
    constexpr int kLevelTooLow = 203, kLacksMaterial = 204;
    const BuildingInfo* building = Building();
    if (!building) return;
    if (Game::Get<CharacterDataController>().Level() < building->LevelLimit)
        return TipsWnd::ShowText(kLevelTooLow, building->LevelLimit);
    for (const auto& [id, count] : building->LevelCost)
        if (!Rules::IsEnough(id, count)) return TipsWnd::ShowText(kLacksMaterial);
    mWait.Press([&] { Game::Get<BuildingController>().ReqBuildingLvUp(building->Type); });
}

void BuildingLevelWnd::OnLevelCallBack(const BuildingWndEvent::BuildingLvUp& event) {
    constexpr int kRaised = 40, kRefused = 543;
    mWait.Free();
    TipsWnd::ShowText(event.isRaised ? kRaised : kRefused);
    RefreshInfo();
}

}  // namespace VurHotfixRunTime
