#pragma once
#include "framework/assets/HeldBundle.h"
#include "framework/objects/Entity.h"

namespace VurHotfixRunTime {

class UnitAnimationComponent;

// One piece of dress: a picture of its own bundle in place of what a slot of the skeleton shows.
struct AvatarElementData {
    std::string SlotName, AttachmentName, SpriteName;
};

// Dresses a unit's skeleton; as soon as it is loaded, when it is not yet.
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
    std::vector<std::pair<std::string, HeldBundle>> mWorn;  // by slot
    bool mIsGenerated = true;
};

}  // namespace VurHotfixRunTime
