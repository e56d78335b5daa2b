#include "world/units/UnitAvatarComponent.h"

#include "engine/Node.h"
#include "engine/world/Skeleton.h"
#include "framework/Game.h"
#include "framework/ResourcesManager.h"
#include "startup/Logger.h"
#include "world/units/Facades.h"
#include "world/units/Unit.h"
#include "world/units/UnitAnimationComponent.h"

namespace VurHotfixRunTime {

static const ObjectEventFacadeAttribute<Ticked<UnitAvatarComponent>> sFacade;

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
    for (const AvatarElementData& old : mWorn) skeleton->SetPicture(old.SlotName, nullptr);

    auto& resources = Game::ResourcesMgr();
    for (const AvatarElementData& element : mAvatarElemDataList) {
        resources.LoadBundleByType(EABType::Skin, element.SpriteName);
        const auto picture = skeleton->data->PictureOf(element.SlotName);
        if (!picture)
            Logger::LogErrorFormat("找不到插槽. Animation = {0}  SlotName = {1}", skeleton->node()->Name(),
                                   element.SlotName);
        else if (*picture != element.AttachmentName)
            Logger::LogErrorFormat("找不到插槽附件. Animation = {0}  SlotName = {1} attach = {2}",
                                   skeleton->node()->Name(), element.SlotName, element.AttachmentName);
        else
            skeleton->SetPicture(element.SlotName,
                                 resources.GetAssetByType<engine::Sprite>(EABType::Skin, element.SpriteName));
    }
    Unload(std::exchange(mWorn, mAvatarElemDataList));
}

void UnitAvatarComponent::Unload(const std::vector<AvatarElementData>& dress) const {
    for (const AvatarElementData& element : dress)
        Game::ResourcesMgr().UnLoadBundleByType(EABType::Skin, element.SpriteName);
}

void UnitAvatarComponent::Dispose() {
    Component::Dispose();
    Unload(std::exchange(mWorn, {}));
    mAvatarElemDataList.clear();
    mIsGenerated = true;
    mUnitAnimaComponent = nullptr;
}

}  // namespace VurHotfixRunTime
