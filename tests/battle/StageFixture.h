#pragma once
#include "battle/fight/FightingController.h"
#include "support/ServerFixture.h"
#include "world/camera/CameraHelper.h"

// Sets up a scene that can show fights, with the game's own assets.
class StageFixture : public ServerFixture {
protected:
    void SetUp() override {
        using namespace VurHotfixRunTime;
        ServerFixture::SetUp();
        LoadProducts();
        std::filesystem::create_directory_symlink(Products() / "skill", folder / "products/RunTimeResources/skill");
        CommandHelper::Init();
        CameraHelper::Init(Copy("MainCamera"));
        CameraHelper::InitHudCamera(Copy("HUD"));
        Game::ResourcesMgr().LoadBundleByType(EABType::Misc, "FightingRoot");
        Game::Get<FightingController>();
    }
};
