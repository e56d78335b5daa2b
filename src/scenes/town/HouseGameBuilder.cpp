#include "scenes/town/HouseGameBuilder.h"

#include "features/character/CharacterDataController.h"
#include "protocol/CreateRole.h"
#include "world/units/Unit.h"

#include "framework/Game.h"
#include "framework/assets/ResourcesManager.h"
#include "scenes/town/HouseGameToucher.h"
#include "scenes/town/MainHouseBuilder.h"
#include "scenes/town/TownPlayer.h"
#include "startup/bundles/ResourcesManager.h"
#include "world/camera/CameraHelper.h"

namespace VurHotfixRunTime {

namespace {

// clang-format off
constexpr std::array kWindows{
    "WelfareWnd", "WelfareWnd_OnlineReward", "WelfareWnd_DailyCheck", "WelfareWnd_LevelReward", "BuildingWnd",
    "Building_FollowBuilding", "FollowWnd_AllFollow", "FollowBuilding_Illustration", "FollowWnd_Star",
    "FollowWnd_Skill", "Building_ShopWnd", "ShopWnd", "MallWnd", "Building_GuildWnd", "GuildWnd_Base",
    "GuildWnd_Devote", "GuildWnd_Shop", "GuildSkillWnd", "Building_SkillWnd", "SkillWnd_FightSkill",
    "SkillWnd_CampSkill", "Building_TavernWnd", "RestaurantWnd_Relax", "RestaurantWnd_Cook", "Building_EquipMentWnd",
    "EquipMentWnd_Forging", "EquipMentWnd_Mosaic", "EquipMentWnd_Recover", "EquipMentWnd_Mixture",
    "EquipMentWnd_Melting", "TeamWnd", "TeamWnd_Ordinary", "TeamWnd_Boss", "DailyGrowWnd", "DungeonChildWnd_Battle",
    "AnnouncementWnd", "LingLongTowerWnd_MapInfo", "TowerWnd_ChooseThree", "TowerWnd_ChallengeLayer", "RewardWnd",
    "Tips_FightSkillWnd2", "FightTipsWnd_EquipStats", "MessageBoxWnd", "PromptWnd", "MailWnd", "TaskWnd",
    "BattleInfoWnd", "FormationWnd_Follow", "BagWnd", "PackBagWnd", "RoleEequipWnd", "WorldBossWnd", "BossWnd",
    "LingLongTowerWnd", "CompetitionWnd", "CompetitionWnd_Pk", "CompetitionWnd_Shop", "CompetitionWnd_Rank",
    "RewardItemWnd2.0", "TeamMessageWnd", "CookChildWnd_EatInfo", "MainWnd",
    "MainWnd_Mission", "MainWnd_Chat", "MainWnd_Money"};
// clang-format on

}  // namespace

HouseGameBuilder::HouseGameBuilder() = default;
HouseGameBuilder::~HouseGameBuilder() = default;

engine::Task<> HouseGameBuilder::PreLoadRes() {
    for (const char* name : {"HouseRoot", "BuildingResData", "BuildingName"})
        mPreLoader.AddPreLoadRes(EABType::House, name);
    for (const char* window : kWindows)
        if (VurBaseFramework::ResourcesManager::Instance().Exists(
                VurHotfixFramework::ResourcesManager::GetBundleNameByType(EABType::UI, window)))
            mPreLoader.AddPreLoadRes(EABType::UI, window);
    for (const char* figure : {"building_bg", "4"})  // the trees, and the pet that runs about
        mPreLoader.AddPreLoadRes(EABType::UnitSkeletonInfo, figure);
    for (const char* plate : {"HUD_Player", "HUD_Flag"}) mPreLoader.AddPreLoadRes(EABType::Misc, plate);
    if (const auto& hero = Game::Get<CharacterDataController>().CharacterData())
        mPreLoader.AddUnit(Unit::PutSkinID(hero->UnitId, hero->SkinId));
    return mPreLoader.StartLoad();
}

void HouseGameBuilder::Start() {
    mMainHouseBuilder = std::make_unique<MainHouseBuilder>();
    mMainHouseBuilder->Init();
    mGameToucher = std::make_unique<HouseGameToucher>();
    mMainHouseBuilder->Start();
    CameraHelper::ShowAllHeight(true);
}

void HouseGameBuilder::Update(float deltaTime) {
    GameBuilderBase::Update(deltaTime);
    if (mMainHouseBuilder) mMainHouseBuilder->Update(deltaTime);
    if (!mPlayer) mPlayer = std::make_unique<TownPlayer>();
}

void HouseGameBuilder::Release() {
    GameBuilderBase::Release();
    CameraHelper::ShowAllHeight(false);
    mPlayer.reset();
    if (mMainHouseBuilder) mMainHouseBuilder->Release();
    mPreLoader.Release();
}

}  // namespace VurHotfixRunTime
