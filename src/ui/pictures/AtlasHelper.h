#pragma once
#include "engine/Asset.h"

namespace VurHotfixRunTime {

// Finds pictures in atlases that are loaded already. IconOwner::SetPicture loads an atlas first.
class AtlasHelper {
public:
    static constexpr const char *CommonButton = "commonbutton", *CommonImage = "commonimage",
                                *CreateRole = "createrole", *FightMain = "fightmain", *Loading = "loading",
                                *PveInstanceFinish = "pveinstancefinish", *SceneUI = "sceneui",
                                *WareHouse = "wareHouse", *City = "city", *PvPAltas = "PvPAltas",
                                *DailyChallenge = "DailyChallenge";

    // Returns null and logs an error when the atlas is not loaded or has no such picture.
    static engine::Sprite* GetSprite(const std::string& atlasName, const std::string& spriteName);
};

}  // namespace VurHotfixRunTime
