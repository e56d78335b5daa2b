#pragma once
#include "framework/commands/SendOnce.h"
#include "ui/framework/WindowBase.h"
#include "ui/items/CostLine.h"
#include "ui/lists/Rows.h"

namespace VurHotfixRunTime {

namespace GuildWndEvent {
struct GuildLearnSkill;
}

// Shows the guild's skills, which members can learn.
class GuildSkillWnd final : public WindowBase {
protected:
    void AfterInit() override;
    void AfterShow() override;

private:
    void RefreshUI();
    void RefreshInfo(int skillId);
    void ShowContribution();
    void OnLearnGuildSkill();

    Rows mSkills;
    CostLine mCost;
    SendOnce mStudy;
};

// Lists what each guild skill adds at the player's level.
class GuildSkillInfoWnd final : public WindowBase {
public:
    GuildSkillInfoWnd() { SetWindowType(EWindowType::Tips); }
    const char* BundleName() const override { return "Tips_GuildSkillInfo"; }

protected:
    void AfterInit() override;
    void AfterShow() override;

private:
    Rows mLines;
};

}  // namespace VurHotfixRunTime
