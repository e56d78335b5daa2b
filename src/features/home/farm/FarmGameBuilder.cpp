#include "features/home/farm/FarmGameBuilder.h"

#include "engine/Asset.h"
#include "engine/system/Bundle.h"
#include "features/home/farm/FarmGameToucher.h"
#include "features/home/farm/HudLandTimer.h"
#include "features/home/farm/ManorController.h"
#include "features/home/farm/ManorEvent.h"
#include "protocol/Manor.h"
#include "startup/log/Logger.h"
#include "ui/shared/CommonHelper.h"
#include "world/camera/CameraHelper.h"
#include "world/units/Unit.h"

namespace VurHotfixRunTime {

static ManorController& Manor() { return Game::Get<ManorController>(); }

engine::Task<> FarmGameBuilder::PreLoadRes() {
    for (const char* name : {"FarmRoot", "FarmResData", "CropGrowth"}) mPreLoader.AddPreLoadRes(EABType::Farm, name);
    for (const auto& player : Manor().mCurrentFarmInfo().mFarmPlayerInfos)
        mPreLoader.AddUnit(Unit::PutSkinID(static_cast<uint32_t>(player->RoleId), player->SkinId));
    return mPreLoader.StartLoad();
}

void FarmGameBuilder::Start() {
    CameraHelper::ShowAllHeight(true);
    Listen<ManorEvent::ManorSysInfoEvent>(&FarmGameBuilder::RefreshFarm);
    Listen<ManorEvent::EnterFarmEvent>(&FarmGameBuilder::RefreshFarm);
    Listen<ManorEvent::FarmPlayerInfoEvent>(&FarmGameBuilder::RefreshFarmPlayer);
    Listen<ManorEvent::UpdateFarmLandEvent>(&FarmGameBuilder::OnUpdateFarmLand);
    Listen<ManorEvent::OpenFarmLandEvent>(&FarmGameBuilder::RefreshLands);
    Listen<ManorEvent::DailyCountsEvent>(&FarmGameBuilder::RefreshLands);
    const auto* root = Game::ResourcesMgr().GetAssetByType<engine::TemplateAsset>(EABType::Farm, "FarmRoot");
    if (!root) return Logger::LogErrorFormat("资源未加载 -> {0}", "FarmRoot");
    mFarmRoot = root->Instantiate();
    AddLands(mFarmRoot->Find("SceneObj"));
    mPeople.emplace(Gathering::Place{.root = mFarmRoot->Find("Ground")});
    mGameToucher = std::make_unique<FarmGameToucher>(mLands, *mPeople);
    RefreshFarm();
}

void FarmGameBuilder::AddLands(engine::Node* place) {
    constexpr int kDistance = 18;  // row of MessyBase: the plots' distance, in hundredths
    const float distance = static_cast<float>(CommonHelper::GetNumber(kDistance, 250)) / 100;
    const auto* looks = Game::ResourcesMgr().GetAssetByType<engine::AssetList>(EABType::Farm, "FarmResData");
    const auto* plot = looks ? looks->At<engine::TemplateAsset>("FarmObjects", 0) : nullptr;
    if (!plot) return Logger::LogError("找不到农作物预制");
    for (int index = 0; index < ManorController::mMaxLand; ++index) {
        engine::Node* land = plot->Instantiate(place);
        land->SetLocalPosition({static_cast<float>(index) * distance, 0, 0});
        mLands.push_back(Game::PoolMgr().GetObjectPool<HudLandTimer>().Spawn());
        mLands.back()->InitInfo(land, index);
    }
}

void FarmGameBuilder::RefreshFarm() {
    const bool isOther = std::exchange(mShownMaster, Manor().MasterId()) != Manor().MasterId();
    for (const auto& land : mLands) isOther ? land->Show() : land->Refresh();
    RefreshFarmPlayer();
}

void FarmGameBuilder::RefreshFarmPlayer() {
    if (!mPeople) return;
    std::vector<Gathering::Person> people;
    for (const auto& player : Manor().mCurrentFarmInfo().mFarmPlayerInfos)
        people.push_back({player->PlayerId, Unit::PutSkinID(static_cast<uint32_t>(player->RoleId), player->SkinId),
                          player->PlayerName});
    mPeople->Set(people);
}

void FarmGameBuilder::RefreshLands() {
    for (const auto& land : mLands) land->Refresh();
}

void FarmGameBuilder::OnUpdateFarmLand(const ManorEvent::UpdateFarmLandEvent& event) {
    for (const auto& land : mLands)
        if (land->Index() == event.Index) land->Refresh();
}

void FarmGameBuilder::Update(float deltaTime) {
    GameBuilderBase::Update(deltaTime);
    if (mPeople) mPeople->Update();
    mDeltaTime += deltaTime;
    if (mDeltaTime < 1) return;
    for (const auto& land : mLands) land->Update(mDeltaTime);
    mDeltaTime = 0;
}

void FarmGameBuilder::Release() {
    StopListening();
    GameBuilderBase::Release();
    CameraHelper::ShowAllHeight(false);
    mGameToucher.reset();
    mPeople.reset();
    for (const auto& land : mLands) land->Dispose();
    mLands.clear();
    mPreLoader.Release();
    mShownMaster = 0;
}

}  // namespace VurHotfixRunTime
