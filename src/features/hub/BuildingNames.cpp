#include "features/hub/BuildingNames.h"

#include "engine/RectTransform.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Graphic.h"
#include "engine/world/Camera.h"
#include "features/home/BuildingController.h"
#include "features/remind/RemindController.h"
#include "framework/Game.h"
#include "framework/assets/ResourcesManager.h"
#include "tables/Codes.h"
#include "tables/catalogue/Home.h"
#include "ui/widgets/Show.h"

namespace VurHotfixRunTime {

namespace {

constexpr const char* kTemplate = "BuildingName";

// Returns the key of the red dot over a building.
Build_Bubble ReminderOf(int building) {
    if (building == 11) return Build_Bubble::Infinite;
    if (building == BuildingNames::kCemetery) return Build_Bubble::Cemetery;
    return static_cast<Build_Bubble>(building);
}

}  // namespace

BuildingNames::~BuildingNames() {
    for (const Plate& plate : mPlates)
        if (plate.node) plate.node->Destroy();
}

void BuildingNames::Build(engine::Node* parent) {
    if (!mBundle) mBundle = VurHotfixFramework::HeldBundle(EABType::House, kTemplate);
    const auto* made = mBundle.Asset<engine::TemplateAsset>();
    if (!made) return;
    mPlates.clear();
    const auto& anchors = Game::Get<BuildingController>().mBuildingNameTransforms;
    for (int building = 0; building < static_cast<int>(anchors.size()); ++building) {
        const BuildingBase* row = BuildingBaseManager::instance().Find(building);
        if (!row || !anchors[building]) continue;
        engine::Node* plate = made->Instantiate(parent);
        plate->SetLayer(parent->Layer(), true);
        plate->Find<engine::Text>("NameText")->SetText(row->name);
        mPlates.push_back({building, plate});
        Game::Get<RemindController>().AddSign(plate, ReminderOf(building));
    }
    Follow();
}

// Moves the plates to their buildings. Looks the buildings up each time: every return to the town loads new ones.
void BuildingNames::Follow() {
    const auto& anchors = Game::Get<BuildingController>().mBuildingNameTransforms;
    for (const Plate& plate : mPlates) {
        const engine::Node* anchor =
            static_cast<size_t>(plate.building) < anchors.size() ? anchors[plate.building] : nullptr;
        const engine::Camera* camera = anchor ? engine::Camera::ForLayer(anchor->Layer()) : nullptr;
        if (camera && plate.node) PlaceAt(plate.node, camera->WorldToScreen(anchor->Position()).Flat());
    }
}

void BuildingNames::SetVisible(int building, bool visible) {
    for (const Plate& plate : mPlates)
        if (plate.building == building && plate.node) plate.node->SetActive(visible);
}

engine::Node* BuildingNames::BuildingAt(engine::Vec2 screen) {
    constexpr float kReach = 14;  // how far above or below a name a touch still counts
    const auto& buildings = Game::Get<BuildingController>().mBuildingList;
    engine::Node* named = nullptr;
    float distance = kReach;
    for (const BuildingNames* names : All())
        for (const Plate& plate : names->mPlates) {
            const bool isSeen = plate.node && plate.node->ActiveInHierarchy();
            const auto place = isSeen ? engine::Canvas::ScreenToLocal(plate.node, screen) : std::nullopt;
            if (!place || static_cast<size_t>(plate.building) >= buildings.size()) continue;
            const engine::Rect rect = plate.node->Rect()->LocalRect();
            const float beside = std::max({rect.y - place->y, place->y - rect.y - rect.height, 0.0f});
            if (place->x < rect.x || place->x > rect.x + rect.width || beside >= distance) continue;
            named = buildings[static_cast<size_t>(plate.building)].second;
            distance = beside;
        }
    return named;
}

}  // namespace VurHotfixRunTime
