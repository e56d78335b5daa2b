#pragma once
#include "framework/objects/ReferencePool.h"
#include "ui/widgets/UITypewriter.h"
#include "world/units/PoAttachGoBase.h"

namespace engine {
class Animator;
class Text;
}  // namespace engine

namespace VurHotfixRunTime {

class ImageLoader;
class Unit;

// One popup over a unit: the clip of its asset's child "Popup" moves it, and the clip's length is the popup's lifetime.
class HudPopupBase : public PoAttachGoBase {
public:
    void Initialize(Unit* owner, const std::string& asset);
    virtual void StartPopup(int value, const std::string& text) = 0;
    virtual void Update(float deltaTime);
    float Duration = 0;  // seconds until the popup ends

    EABType ResType() const override { return EABType::Misc; }
    std::string ResName() const override { return mAsset; }
    bool IsLoadResAsync() const override { return false; }  // loads at once: a late popup would be missed
    void OnUnspawn() override;

protected:
    void OnResLoaded() override;
    void PlayAnimation();
    engine::Text* FindText(const char* node) const;
    Unit* Owner() const { return mOwner; }

private:
    std::string mAsset;
    Unit* mOwner = nullptr;
    engine::Ref<engine::Animator> mPopupAnimation;
};

// Shows a number, or only the picture of its asset.
class HudPopupValue final : public HudPopupBase {
public:
    void StartPopup(int value, const std::string& text) override;
};

class HudPopupUseItem final : public HudPopupBase {
public:
    HudPopupUseItem();
    ~HudPopupUseItem() override;
    void StartPopup(int itemId, const std::string& text) override;
    void OnUnspawn() override;

private:
    VurHotfixFramework::Pooled<ImageLoader> mItemIconLoader;
};

class HudPopupUseSkill final : public HudPopupBase {
public:
    void StartPopup(int value, const std::string& text) override;
};

// Shows speech in a bubble, which looks different when a unit breaks down or excels under pressure.
class HudPopupBubble final : public HudPopupBase {
public:
    enum class EBubbleType { Normal, Godness, Evil };
    static constexpr float FINISH_DELAY = 1.5f;
    void StartPopup(int bubbleType, const std::string& text) override;
    void Update(float deltaTime) override;
    void OnUnspawn() override;

private:
    UITypewriter mTypewriter;
};

}  // namespace VurHotfixRunTime
