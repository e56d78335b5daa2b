#pragma once
#include "framework/Entity.h"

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
    void Update();
    void Dispose() override;
    void GenerateAvatar(std::vector<AvatarElementData> avatarElemList);

private:
    void LoadAndGenerateAvatar();
    void Unload(const std::vector<AvatarElementData>& dress) const;
    UnitAnimationComponent* mUnitAnimaComponent = nullptr;
    std::vector<AvatarElementData> mAvatarElemDataList, mWorn;
    bool mIsGenerated = true;
};

}  // namespace VurHotfixRunTime
