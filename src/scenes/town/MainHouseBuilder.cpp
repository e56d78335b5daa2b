#include "scenes/town/MainHouseBuilder.h"

#include <fast_float/fast_float.h>

#include "engine/Asset.h"
#include "engine/system/Bundle.h"
#include "engine/world/Particles.h"
#include "features/character/CharacterDataController.h"
#include "features/character/CharacterDataCtrlEvents.h"
#include "features/guide/FunctionController.h"
#include "features/home/BuildingController.h"
#include "features/tasks/TaskEvent.h"
#include "framework/Game.h"
#include "framework/assets/ResourcesManager.h"
#include "protocol/CreateRoleCommands.h"
#include "startup/log/Logger.h"
#include "tables/catalogue/Tasks.h"
#include "ui/shared/CommonHelper.h"

namespace VurHotfixRunTime {

namespace {

constexpr int kPlaces = 13;

ClientBuildingType GetBuildingType(int place) {
    if (place == 11) return ClientBuildingType::Infinite;
    if (place == 12) return ClientBuildingType::Cemetery;
    return static_cast<ClientBuildingType>(place);
}

// Returns one of the numbers in a parameter like "300|120"; 0 where there is none.
float NumberOf(const std::string& text, size_t index) {
    size_t from = 0;
    for (; index > 0; --index) {
        from = text.find('|', from);
        if (from == std::string::npos) return 0;
        ++from;
    }
    float number = 0;
    fast_float::from_chars(text.data() + from, text.data() + text.size(), number);
    return number;
}

const engine::AssetList* BuildingResData() {
    return Game::ResourcesMgr().GetAssetByType<engine::AssetList>(EABType::House, "BuildingResData");
}

}  // namespace

void MainHouseBuilder::Init() {
    const auto* root = Game::ResourcesMgr().GetAssetByType<engine::TemplateAsset>(EABType::House, "HouseRoot");
    if (!root) return Logger::LogErrorFormat("资源未加载 -> {0}", "HouseRoot");
    mHouseRootGO = root->Instantiate();
    PlaceBuildings();
    RefreshTransferGo();
    mHouseEveningBG = mHouseRootGO->Find("House_BG_Evening");
    const std::string lengths = CommonHelper::GetMessyBase(6);
    mDaytime = NumberOf(lengths, 0);
    mNighttime = NumberOf(lengths, 1);
    mDoTime = CommonHelper::GetNumber(39, 0.0f);
    mIsMonrning = true;
    mDownTime = 0;
    SetHouseMorning();
}

void MainHouseBuilder::PlaceBuildings() {
    auto& buildings = Game::Get<BuildingController>();
    buildings.mBuildingList.clear();
    buildings.mBuildingNameTransforms.clear();
    for (int place = 0; place < kPlaces; ++place) {
        engine::Node* node = mHouseRootGO->Find(engine::Format("Building_{0}", place));
        buildings.mBuildingList.emplace_back(GetBuildingType(place), node);
        engine::Node* name = node ? node->Find("NamePos") : nullptr;
        buildings.mBuildingNameTransforms.emplace_back(name ? name : node);
    }
}

void MainHouseBuilder::Start() {
    if (!mHouseRootGO) return;
    m_ShakeTheTree.Init(mHouseRootGO->Find("TreeRoot"));
    RefeshBuilding();
    Listen<TaskEvent::TaskDoneEvent>(&MainHouseBuilder::OnEventTaskDone);
    Listen<CharacterDataCtrlEvents::NotifyModifyCharacterDataEvent>(&MainHouseBuilder::RefreshTransferGo);
}

void MainHouseBuilder::RefeshBuilding() {
    mLevel = Game::Get<CharacterDataController>().Level();
    const engine::AssetList* looks = BuildingResData();
    if (!looks) return Logger::LogErrorFormat("资源未加载  id = {0}", "BuildingResData");
    Particles.clear();
    for (const auto& building : std::exchange(mBuildingObj, {}))
        if (building) building->Destroy();
    const auto& places = Game::Get<BuildingController>().mBuildingList;
    for (size_t place = 0; place < places.size(); ++place) {
        const auto& [type, parent] = places[place];
        const engine::TemplateAsset* look = looks->At<engine::TemplateAsset>("BuildingObjects", place);
        engine::Node* state =
            look ? look->Root()->Child(Game::Get<FunctionController>().GetFunctionOpen(type)) : nullptr;
        if (!state || !parent) continue;
        engine::Node* building = state->Clone(parent);
        // Collects the lights that only shine in the evening. The first building's lights shine at all hours.
        if (!mBuildingObj.empty())
            for (auto* particles : building->GetAllBelow<engine::Particles>()) Particles.emplace_back(particles);
        mBuildingObj.emplace_back(building);
    }
    PlayParticles();
}

// Shows the cemetery if the player's character has had an earlier life.
void MainHouseBuilder::RefreshTransferGo() {
    if (engine::Node* cemetery = Game::Get<BuildingController>().GetBuildingObj(ClientBuildingType::Cemetery))
        cemetery->SetActive(Game::Get<CharacterDataController>().IsTransfer());
}

void MainHouseBuilder::OnEventTaskDone(const TaskEvent::TaskDoneEvent& event) {
    const TaskBase* task = TaskBaseManager::instance().Find(event.TaskID);
    if (task && task->tag == static_cast<int>(TaskType::MainTask)) RefeshBuilding();
}

void MainHouseBuilder::Update(float deltaTime) {
    if (mHouseRootGO && mLevel != Game::Get<CharacterDataController>().Level()) RefeshBuilding();
    const float length = mIsMonrning ? mDaytime : mNighttime;
    if (length <= 0) return;
    mDownTime = std::fmod(mDownTime + deltaTime, mDaytime + mNighttime);  // of a long absence only the rest counts
    if (mDownTime < length) return;
    mDownTime -= length;
    mIsMonrning = !mIsMonrning;
    SetHouseMorning();
    PlayParticles();
}

void MainHouseBuilder::SetHouseMorning() { engine::FadeTo(mHouseEveningBG, mIsMonrning ? 0 : 1, mDoTime); }

void MainHouseBuilder::PlayParticles() {
    for (const auto& particles : Particles) {
        if (!particles) continue;
        if (mIsMonrning)
            particles->Stop();
        else
            particles->Play();
    }
}

void MainHouseBuilder::Release() {
    m_ShakeTheTree.Dispose();
    StopListening();
}

}  // namespace VurHotfixRunTime
