#pragma once
#include "world/hud/UnitHudFlagComponent.h"
#include "world/units/Unit.h"

namespace engine {
class Animator;
}

namespace VurHotfixRunTime {

// A unit with the name plate kPlate.
template <EHudInfoType kPlate>
class UnitWithPlate : public Unit {
protected:
    void InnerInit(uint32_t unitID, int64_t uuid, bool isUiUnit) override {
        Unit::InnerInit(unitID, uuid, isUiUnit);
        AddHudInfoComponent(kPlate);
    }
};

class Player : public UnitWithPlate<EHudInfoType::Player> {};
class Retinue final : public UnitWithPlate<EHudInfoType::Player> {};
class Monster final : public UnitWithPlate<EHudInfoType::Monster> {};

// A boss that many players fight: a unit with its own kind of name plate and larger marks.
template <EHudInfoType kPlate, class Flag>
class GreatBoss : public UnitWithPlate<kPlate> {
protected:
    void InnerInit(uint32_t unitID, int64_t uuid, bool isUiUnit) override {
        UnitWithPlate<kPlate>::InnerInit(unitID, uuid, isUiUnit);
        this->template RemoveComponent<UnitHudFlagComponent>();
        this->template AddComponent<Flag>(this);
    }
};
class WorldBoss final : public GreatBoss<EHudInfoType::WorldBoss, UnitHudFlagWorldBossComponent> {};
class GuildBoss final : public GreatBoss<EHudInfoType::GuildBoss, UnitHudFlagGuildBossComponent> {};

// The unit of the player's own character.
class LocalPlayer final : public Player {
public:
    static inline LocalPlayer* sCurrent = nullptr;
    void Dispose() override;

protected:
    void InnerInit(uint32_t unitID, int64_t uuid, bool isUiUnit) override;
};

// A corpse is shown by a picture and clips that move it, as it has no skeleton.
class Corpse final : public Unit {
public:
    void SetOrder(int order) override;
    void SetColor(engine::Color color) override;
    void PlayAnimation(const std::string& animationName, bool isAction, float timeScale) override;

protected:
    void InnerInit(uint32_t unitID, int64_t uuid, bool isUiUnit) override;

private:
    engine::Ref<engine::SpriteRenderer> mIdleSpr;
    engine::Ref<engine::Animator> mAnimation;
};

}  // namespace VurHotfixRunTime
