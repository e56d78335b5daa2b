#pragma once
#include "engine/Math.h"
#include "ui/lists/UIGridTool.h"
#include "ui/widgets/UIBars.h"
#include "world/units/PoAttachGoBase.h"

namespace engine {
class Image;
class Slider;
class Text;
}  // namespace engine

namespace VurHotfixRunTime {

class ImageLoader;
class Unit;

// Shows the name plate over a unit: name, health, pressure, buffs, and marks for a leader, for targets that a skill
// hits together, and for the heir of an earlier life.
class HudInfoBase : public PoAttachGoBase {
public:
    static constexpr const char *NAME_NODE = "Text_Name", *HP_BAR_NODE = "Slider_Hp",
                                *PRESSUE_BAR_NODE = "Slider_Pressure", *PRESSUE_BAR_FILL1 = "Fill1",
                                *PRESSUE_BAR_FILL2 = "Fill2", *BUFF_NODE = "Buff", *BUFF_ICON_IMAGE = "Image_Icon",
                                *LEADER_NODE = "Leader", *LINK_NODE = "Link";
    static constexpr float UPDATE_DISPLAY_INTERVAL = 0.1f;
    static constexpr int MAX_BUFF_COUNT = 5;

    HudInfoBase();
    ~HudInfoBase() override;
    virtual void InitInfo(Unit* owner);
    virtual void Update(float deltaTime);

    bool Visible() const { return mVisible; }
    void SetVisible(bool visible);
    void SetIsLeader(bool isLeader);
    void DisplayLink(bool enable);
    void EnablemHpBar(bool enable);  // shows or hides the health and pressure bars
    void SetNameColor(engine::Color color);
    void AddBuff(int buffType);
    void RemoveBuff(int buffType);

    EABType ResType() const override { return EABType::Misc; }
    bool IsLoadResAsync() const override { return false; }  // loads at once: marks and buffs are set next
    void OnSpawn() override;
    void OnUnspawn() override;

protected:
    void OnResLoaded() override;

private:
    struct BuffItem;
    void FindBuffItems(engine::Node* buffs);
    void UpdateDisplay(bool init);
    bool IsLoaded() const;
    int FindBuff(int buffType) const;
    void OnBuffBtnClick();

    Unit* mOwner = nullptr;
    engine::Ref<engine::Text> mNameText;
    engine::Ref<engine::Slider> mHpBar;
    engine::Ref<engine::Node> mPressueBarGo, mLeaderGo, mLinkGo, mInheritor_Bg;
    UIDoubleBar mPressueBar;
    UIGridTool mBuffGT;
    std::vector<std::unique_ptr<BuffItem>> mBuffItemList;  // the shown items come first
    int mCurrentBuffCount = 0;
    float mUpdateDisplayDelta = 0;
    bool mVisible = true, mIsNew = true;
};

class HudInfoPlayer final : public HudInfoBase {
public:
    static constexpr engine::Color sNameColorNormal{198 / 255.0f, 212 / 255.0f, 221 / 255.0f, 1};
    static constexpr engine::Color sNameColorOwner{59 / 255.0f, 237 / 255.0f, 172 / 255.0f, 1};
    std::string ResName() const override { return "HUD_Player"; }
    void InitInfo(Unit* owner) override;
};
class HudInfoMonster final : public HudInfoBase {
public:
    std::string ResName() const override { return "HUD_Monster"; }
};
class HudInfoWorldBoss final : public HudInfoBase {
public:
    std::string ResName() const override { return "HUD_WorldBoss"; }
};
class HudInfoGuildBoss final : public HudInfoBase {
public:
    std::string ResName() const override { return "HUD_GuildBoss"; }
};

}  // namespace VurHotfixRunTime
