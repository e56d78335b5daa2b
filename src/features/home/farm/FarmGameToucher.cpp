#include "features/home/farm/FarmGameToucher.h"

#include "engine/world/Camera.h"
#include "engine/world/Collider.h"
#include "features/home/farm/HudLandTimer.h"
#include "features/home/farm/ManorController.h"
#include "rules/Rules.h"
#include "startup/log/Logger.h"
#include "tables/catalogue/Home.h"
#include "tables/catalogue/Items.h"
#include "ui/boxes/MessageBoxWnd.h"
#include "ui/boxes/TipsWnd.h"
#include "world/builders/GameDefine.h"
#include "world/units/Gathering.h"

namespace VurHotfixRunTime {

namespace {

constexpr int kReclaim = 321, kUproot = 322, kNoneLeft = 331;  // ids of texts

ManorController& Manor() { return Game::Get<ManorController>(); }

// Offers to unlock the next plot: plots are unlocked in order, whichever was touched, and cost more each time.
void Reclaim(int) {
    if (!Manor().IsInOwnFarm() || !Manor().CheckReadyForLand()) return;
    const auto* next = FarmBaseManager::instance().Find(Manor().mCurrentFarmInfo().FarmLandNum + 1);
    if (!next) return;
    const auto& [item, count] = next->landCostItem;
    const auto* price = ItemBaseManager::instance().Find(item);
    if (!price) return Logger::LogErrorFormat("can not find ItemBaseManager ID:{0}", item);
    if (!Rules::IsEnough(item, count)) return ManorController::TellTooLittleForLand();
    MessageBoxWnd::ShowMsgBox(EStyle::All, CommonHelper::Format(kReclaim, count, price->name),
                              [] { Manor().ReqOpenFarmLand(); });
}

void Uproot(int plot) {
    if (Manor().IsInOwnFarm())
        MessageBoxWnd::ShowMsgBox(EStyle::All, CommonHelper::GetTranslate(kUproot),
                                  [plot] { Manor().ReqPlantDel(plot); });
}

void Harvest(int plot) {
    if (Manor().IsInOwnFarm()) return Manor().ReqPlantGet(plot);
    if (Manor().StoleNum() >= ManorController::kDailyLimit) return TipsWnd::ShowText(kNoneLeft);
    Manor().ReqStole(plot);
}

void Water(int plot) {
    if (Manor().IsInOwnFarm()) return;
    if (Manor().WaterNum() >= ManorController::kDailyLimit) return TipsWnd::ShowText(kNoneLeft);
    Manor().ReqWater(plot);
}

// What a touch does, by the name of the touched part.
constexpr std::pair<std::string_view, void (*)(int plot)> kDeeds[]{
    {"UnOpen", Reclaim},  {"Lv1Icon", Uproot},  {"Lv2Icon", Uproot},
    {"Lv3Icon", Harvest}, {"GainBtn", Harvest}, {"WaterBtn", Water},
};

}  // namespace

void FarmGameToucher::Touched(engine::Vec2 position) {
    constexpr float kFar = 20;
    if (!GameDefine::CurrentCamera) return;
    const engine::Ray ray = GameDefine::CurrentCamera->ScreenRay(position);
    const auto hits = engine::CastRay(ray, kFar, engine::Layers::Mask({"SceneObj"}));
    if (hits.empty()) return mPeople.Walk(!engine::CastRay(ray, kFar, engine::Layers::Mask({"Touch"})).empty());
    for (const auto& land : mLands)
        if (land->Land() == hits.front().node->Parent())
            for (const auto& [part, deed] : kDeeds)
                if (part == hits.front().node->Name()) return deed(land->Index());
}

void FarmGameToucher::TouchEnd() { mPeople.Walk(false); }

}  // namespace VurHotfixRunTime
