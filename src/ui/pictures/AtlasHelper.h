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

    // Returns a picture of an atlas; null, with an error in the log, when the atlas is not loaded or lacks the picture.
    static engine::Sprite* GetSprite(const std::string& atlasName, const std::string& spriteName);
};

}  // namespace VurHotfixRunTime
