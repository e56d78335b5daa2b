#include "world/units/UnitAvatarComponent.h"

#include "engine/Node.h"
#include "engine/world/Skeleton.h"
#include "startup/log/Logger.h"
#include "world/units/Unit.h"
#include "world/units/UnitAnimationComponent.h"

namespace VurHotfixRunTime {

void UnitAvatarComponent::Awake() {
    auto* unit = GetParent<Unit>();
    mUnitAnimaComponent = unit ? unit->AnimationComponent() : nullptr;
}

void UnitAvatarComponent::Update() {
    if (!mIsGenerated && mUnitAnimaComponent && mUnitAnimaComponent->IsLoaded()) LoadAndGenerateAvatar();
}

void UnitAvatarComponent::GenerateAvatar(std::vector<AvatarElementData> avatarElemList) {
    mAvatarElemDataList = std::move(avatarElemList);
    mIsGenerated = false;
    Update();
}

void UnitAvatarComponent::LoadAndGenerateAvatar() {
    Logger::Log("UnitAvatarComponent.LoadAndGenerateAvatar");
    mIsGenerated = true;
    engine::Skeleton* skeleton = mUnitAnimaComponent->Animation();
    if (!skeleton || !skeleton->data) return;
    // The former pictures are released only after the new ones are loaded: some may be the same.
    const auto former = std::exchange(mWorn, {});
    for (const auto& [slot, picture] : former) skeleton->SetPicture(slot, nullptr);
    for (const AvatarElementData& element : mAvatarElemDataList) {
        const auto& [slot, dress] = mWorn.emplace_back(element.SlotName, HeldBundle(EABType::Skin, element.SpriteName));
        const auto picture = skeleton->data->PictureOf(slot);
        if (!picture)
            Logger::LogErrorFormat("找不到插槽. Animation = {0}  SlotName = {1}", skeleton->node()->Name(), slot);
        else if (*picture != element.AttachmentName)
            Logger::LogErrorFormat("找不到插槽附件. Animation = {0}  SlotName = {1} attach = {2}",
                                   skeleton->node()->Name(), slot, element.AttachmentName);
        else
            skeleton->SetPicture(slot, dress.Asset<engine::Sprite>());
    }
}

void UnitAvatarComponent::Dispose() {
    Component::Dispose();
    mWorn.clear();
    mUnitAnimaComponent = nullptr;
}

}  // namespace VurHotfixRunTime
