#include "scenes/town/HouseGameToucher.h"

#include "engine/Tween.h"
#include "engine/world/Camera.h"
#include "engine/world/Collider.h"
#include "features/guide/FunctionController.h"
#include "features/guide/GuideController.h"
#include "features/home/BuildingController.h"
#include "features/home/BuildingWndEvent.h"
#include "features/hub/BuildingNames.h"
#include "features/teams/TeamController.h"
#include "framework/Game.h"
#include "ui/boxes/TipsWnd.h"
#include "ui/shared/CommonHelper.h"
#include "ui/shared/JumpWndHelper.h"
#include "ui/shared/OpenWindow.h"
#include "world/builders/GameDefine.h"
#include "world/units/UnitEvents.h"

namespace VurHotfixRunTime {

void HouseGameToucher::Update(float deltaTime) {
    GameToucherBase::Update(deltaTime);
    mClickTime -= deltaTime;
}

void HouseGameToucher::Touched(engine::Vec2 position) {
    if (mClickTime > 0 || !GameDefine::CurrentCamera) return;
    mClickTime = mClickNum;
    const engine::Ray ray = GameDefine::CurrentCamera->ScreenRay(position);
    std::vector<engine::Node*> touched;
    if (engine::Node* named = BuildingNames::BuildingAt(position)) touched.push_back(named);
    for (const auto& hit : engine::CastRay(ray, 20, engine::Layers::Mask({"Building"}))) touched.push_back(hit.node);
    const auto& guide = Game::Get<GuideController>();
    // While a guide frames a building, only touches on this building count, even if another building lies over it.
    if (guide.IsGuideing()) {
        std::erase_if(touched, [&guide](const engine::Node* building) { return building != guide.ClickGo(); });
        if (touched.empty()) return;
    }
    if (touched.empty()) {
        const engine::Vec3 ground = ray.origin + ray.direction * (-ray.origin.z / ray.direction.z);
        return Game::EventMgr().FireNow(UnitEvents::SceneTouchEvent{true, nullptr, ground});
    }
    for (const auto& [type, building] : Game::Get<BuildingController>().mBuildingList) {
        if (building != touched.front()) continue;
        auto& functions = Game::Get<FunctionController>();
        if (!functions.GetFunctionOpen(type)) return TipsWnd::ShowTips(functions.GetFunctionOpenText(type));
        return Bounce(building, type);
    }
}

// Bounces a building, then opens its window, unless the player has left the town meanwhile.
void HouseGameToucher::Bounce(engine::Node* building, ClientBuildingType type) {
    CommonHelper::PlaySoundByID(1);
    const engine::Vec3 size = building->LocalScale();
    engine::ScaleTo(building, size * 1.1f, 0.1f)
        .OnComplete([building = engine::Ref<engine::Node>(building), size, type] {
            engine::ScaleTo(building, size, 0.1f).OnComplete([building, type] {
                if (!building) return;
                Open(type);
                Game::EventMgr().Fire(BuildingWndEvent::BuildingTouch{type, building});
            });
        });
}

void HouseGameToucher::Open(ClientBuildingType type) {
    switch (type) {
        case ClientBuildingType::Farm:
            if (Game::Get<TeamController>().CheckAlone()) Features::EnterOwnFarm();
            break;
        case ClientBuildingType::Npc: OpenWindow("TaskWnd", 0); break;
        case ClientBuildingType::Quest: OpenWindow("AbyssWnd"); break;
        case ClientBuildingType::Tower: OpenWindow("LingLongTowerWnd"); break;
        case ClientBuildingType::Pet: OpenWindow("PetWnd"); break;
        default: OpenWindow("BuildingWnd", static_cast<int>(type), -1);  // opens the building's first tab
    }
}

}  // namespace VurHotfixRunTime
