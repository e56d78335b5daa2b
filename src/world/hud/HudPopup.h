#pragma once
#include "ui/widgets/UITypewriter.h"
#include "world/units/PoAttachGoBase.h"

namespace engine {
class Animator;
}

namespace VurHotfixRunTime {

class Unit;

// What rises over a unit's head.
enum class EPopupType {
    AddBlood,
    Damage,
    CritDamage,
    CritAddBlood,
    Dodge,
    BuffApply,
    UseItem,
    PressureIncrease,
    PressureReduce,
    Bubble,
    BleedDamage,
    PoisonDamage,
    AddHungry,
    LowHungry,
    UseSkill,
    Parasitism,
    Infection,
    Burn,
    PetProtect,
    Max,
    Invalid,
};

// One popup: its asset's child "Popup" moves it, and its clip's length is the time that it lives.
class HudPopupBase : public PoAttachGoBase {
public:
    void Initialize(Unit* owner) { mOwner = owner; }
    virtual void StartPopup(int value, const std::string& text) = 0;
    virtual void Update(float deltaTime);
    float Duration = 0;  // seconds left

    EABType ResType() const override { return EABType::Misc; }

protected:
    void OnResLoaded() override;
    void PlayAnimation();
    void Write(const char* node, const std::string& text) const;
    Unit* Owner() const { return mOwner; }

private:
    Unit* mOwner = nullptr;
    engine::Ref<engine::Animator> mPopupAnimation;
};

}  // namespace VurHotfixRunTime
