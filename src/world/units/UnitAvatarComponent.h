#pragma once
#include "framework/assets/HeldBundle.h"
#include "framework/objects/Entity.h"

namespace VurHotfixRunTime {

class UnitAnimationComponent;

// One piece of dress: a picture from a bundle, in place of what a slot of the skeleton shows.
struct AvatarElementData {
    std::string SlotName, AttachmentName, SpriteName;
};

// Dresses a unit's skeleton, as soon as the skeleton is loaded. Not in use: the game's units wear their skeleton's own
// dress.
class UnitAvatarComponent final : public VurHotfixFramework::Component {
public:
    void Awake();
    void Update() override;
    void Dispose() override;
    void GenerateAvatar(std::vector<AvatarElementData> avatarElemList);

private:
    void LoadAndGenerateAvatar();
    UnitAnimationComponent* mUnitAnimaComponent = nullptr;
    std::vector<AvatarElementData> mAvatarElemDataList;
    std::vector<std::pair<std::string, HeldBundle>> mWorn;  // pictures worn, each with its slot
    bool mIsGenerated = true;
};

}  // namespace VurHotfixRunTime
