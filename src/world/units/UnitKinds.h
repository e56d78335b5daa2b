#pragma once
#include "world/units/Unit.h"

namespace engine {
class Animator;
}

namespace VurHotfixRunTime {

// Each kind has a name plate of its own.

class Player : public Unit {
protected:
    void InnerInit(uint32_t unitID, int64_t uuid, bool isUiUnit) override;
};

// The player's own character.
class LocalPlayer final : public Player {
public:
    static inline LocalPlayer* sCurrent = nullptr;
    void Dispose() override;

protected:
    void InnerInit(uint32_t unitID, int64_t uuid, bool isUiUnit) override;
};

class Retinue final : public Unit {
protected:
    void InnerInit(uint32_t unitID, int64_t uuid, bool isUiUnit) override;
};

class Monster final : public Unit {
protected:
    void InnerInit(uint32_t unitID, int64_t uuid, bool isUiUnit) override;
};

// It has no skeleton: a picture, and clips that move it.
class Corpse final : public Unit {
public:
    void SetOrder(int order) override;
    void SetColor(engine::Color color) override;
    void PlayAnimation(const std::string& animationName, bool isAction, float timeScale) override;
    void Dispose() override;

protected:
    void InnerInit(uint32_t unitID, int64_t uuid, bool isUiUnit) override;

private:
    engine::Ref<engine::SpriteRenderer> mIdleSpr;
    engine::Ref<engine::Animator> mAnimation;
};

class WorldBoss final : public Unit {
protected:
    void InnerInit(uint32_t unitID, int64_t uuid, bool isUiUnit) override;
};

class GuildBoss final : public Unit {
protected:
    void InnerInit(uint32_t unitID, int64_t uuid, bool isUiUnit) override;
};

}  // namespace VurHotfixRunTime
