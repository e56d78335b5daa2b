#pragma once
#include "world/units/PoAttachGoBase.h"

namespace engine {
class Image;
}

namespace VurHotfixRunTime {

class Unit;

// Shows marks at a unit's feet: who acts, who is hit, who can be chosen, whose player has not chosen yet.
class HudFlag : public PoAttachGoBase {
public:
    enum class EMarkType { Attacker, Hit, Friend };
    static constexpr const char *MARKER_NODE = "Image_Marker", *HIGHLIGHT_NODE = "Image_Highlight",
                                *OPERATION_NODE = "Image_Time";

    void Init(Unit* owner);
    void Update();
    void DisplayMarker(bool enable, EMarkType type);
    void DisplayHighlight(bool enable);
    void DisplayWaiting(bool enable);

    EABType ResType() const override { return EABType::Misc; }
    std::string ResName() const override { return "HUD_Flag"; }
    bool IsLoadResAsync() const override { return false; }
    void OnUnspawn() override;

protected:
    void OnResLoaded() override;
    virtual const char* MarkerSprite(EMarkType type) const;

private:
    void Attach();
    Unit* mOwner = nullptr;
    engine::Ref<engine::Image> mMarkerImage, mHighlightImage, mOperationImg;
};

// Shows the larger marks of bosses.
class BossHudFlag : public HudFlag {
protected:
    const char* MarkerSprite(EMarkType type) const override;
};
class WorldBossHudFlag final : public BossHudFlag {
public:
    std::string ResName() const override { return "HUDWorldBoss_Flag"; }
};
class GuildBossHudFlag final : public BossHudFlag {
public:
    std::string ResName() const override { return "HUDGuildBoss_Flag"; }
};

}  // namespace VurHotfixRunTime
