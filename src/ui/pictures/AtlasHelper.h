#pragma once
#include "engine/Asset.h"

namespace VurHotfixRunTime {

// Pictures of the atlases that came with a window's bundle. It loads nothing: IconOwner::SetPicture does.
class AtlasHelper {
public:
    static constexpr const char *CommonButton = "commonbutton", *CommonImage = "commonimage",
                                *CreateRole = "createrole", *FightMain = "fightmain", *Loading = "loading",
                                *PveInstanceFinish = "pveinstancefinish", *SceneUI = "sceneui",
                                *WareHouse = "wareHouse", *City = "city", *PvPAltas = "PvPAltas",
                                *DailyChallenge = "DailyChallenge";

    // None, and a line in the log, when the atlas is not loaded or has no such picture.
    static engine::Sprite* GetSprite(const std::string& atlasName, const std::string& spriteName);
};

}  // namespace VurHotfixRunTime
