#include "world/hud/HudPopup.h"

#include "engine/ui/Graphic.h"
#include "engine/world/Animator.h"
#include "framework/Game.h"
#include "startup/basics/Utility.h"
#include "startup/log/Logger.h"
#include "tables/catalogue/Items.h"
#include "ui/pictures/ImageLoader.h"
#include "world/builders/GameDefine.h"
#include "world/camera/CameraHelper.h"
#include "world/units/Unit.h"

namespace VurHotfixRunTime {

void HudPopupBase::Initialize(Unit* owner, const std::string& asset) {
    mOwner = owner;
    mAsset = asset;
    Duration = 0;
    LoadRes();
    if (mOwner) CameraHelper::PlaceOver(Instance(), mOwner->HudTopNode());
}

void HudPopupBase::OnResLoaded() {
    Instance()->SetParent(CameraHelper::HudPopupCanvasRootGo, false);
    Instance()->SetLayer(GameLayer::Layer("HudPopup"), true);
    mPopupAnimation = Instance()->Find<engine::Animator>("Popup");
}

void HudPopupBase::OnUnspawn() {
    PoAttachGoBase::OnUnspawn();
    mAsset.clear();
    mOwner = nullptr;
    mPopupAnimation = nullptr;
}

void HudPopupBase::Update(float) {
    if (mOwner) CameraHelper::PlaceOver(Instance(), mOwner->HudTopNode());
}

void HudPopupBase::PlayAnimation() {
    if (!mPopupAnimation || mPopupAnimation->clips.empty() || !mPopupAnimation->clips[0]) return;
    const engine::AnimationClip& clip = *mPopupAnimation->clips[0];
    Duration = clip.length;
    mPopupAnimation->Play(clip.Name());
    mPopupAnimation->Rewind();
}

engine::Text* HudPopupBase::FindText(const char* node) const {
    return Utility::GameObj::Find<engine::Text>(Instance(), node);
}

// ---- Popups of numbers

void HudPopupValue::StartPopup(int value, const std::string&) {
    if (auto* text = FindText("Text_Value")) text->SetText(std::to_string(value));
    PlayAnimation();
}

// ---- Popups of used items

HudPopupUseItem::HudPopupUseItem() = default;
HudPopupUseItem::~HudPopupUseItem() = default;

void HudPopupUseItem::StartPopup(int itemId, const std::string&) {
    const ItemBase* row = ItemBaseManager::instance().Find(itemId);
    if (!row) return Logger::LogErrorFormat("找不到物品 ID -> {0}", itemId);
    auto* image = Utility::GameObj::Find<engine::Image>(Instance(), "Image");
    if (image && !row->icon.empty()) {
        mItemIconLoader = ReferencePool::Fetch<ImageLoader>();
        mItemIconLoader->Load(EIconType::Item, row->icon, image, {}, false);
    }
    PlayAnimation();
}

void HudPopupUseItem::OnUnspawn() {
    mItemIconLoader.reset();
    HudPopupBase::OnUnspawn();
}

// ---- Popups of used skills

void HudPopupUseSkill::StartPopup(int, const std::string& text) {
    Duration = 2;
    if (auto* shown = FindText("Image")) shown->SetText(text.empty() ? "请看看732有没有值" : text);
    PlayAnimation();
}

// ---- Speech bubbles

void HudPopupBubble::StartPopup(int bubbleType, const std::string& text) {
    if (text.empty() || !Instance()) return;
    static constexpr const char* kBubbles[]{"Bubble_Normal", "Bubble_Godness", "Bubble_Evil"};
    for (int type = 0; type < static_cast<int>(std::size(kBubbles)); ++type)
        Utility::GameObj::SetActive(Instance()->Find(kBubbles[type]), type == bubbleType);
    Duration = static_cast<float>(engine::CharacterCount(text)) * 0.1f + FINISH_DELAY;
    mTypewriter.Init(Utility::GameObj::Find<engine::Text>(Instance()->Find(kBubbles[bubbleType]), "TalkText"));
    mTypewriter.StartEffect(text);
}

void HudPopupBubble::Update(float deltaTime) {
    HudPopupBase::Update(deltaTime);
    mTypewriter.Update(deltaTime);
}

void HudPopupBubble::OnUnspawn() {
    mTypewriter.End();
    HudPopupBase::OnUnspawn();
}

}  // namespace VurHotfixRunTime
