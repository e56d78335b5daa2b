#pragma once
#include "battle/settlement/BossSettlement.h"
#include "ui/framework/WindowBase.h"
#include "ui/items/ItemBox.h"
#include "ui/lists/Rows.h"

namespace VurHotfixRunTime {

// Shows the end of a fight against a boss shared by many players: the damage, the members' experience, the rewards. A
// derived window names the text for the damage (row of MessyBase) and the request to send when the player goes home. If
// he leaves the fight early, the window opens before the results are known.
//
//   class GuildBossFinishWnd final : public BossFinishWnd {
//   public:
//       GuildBossFinishWnd() : BossFinishWnd(68, [] { Game::Get<GuildBossController>().C2L_GuildBossLeave(); }) {}
//   };
class BossFinishWnd : public WindowBase {
public:
    const char* BundleName() const override { return "WorldBossFinish"; }
    void InitData(BossSettlement settlement) { mSettlement = std::move(settlement); }

protected:
    BossFinishWnd(int damageText, void (*tellLeaving)()) : mDamageText(damageText), mTellLeaving(tellLeaving) {}
    void AfterInit() override;
    void AfterShow() override;
    void BeforeClose() override { mRewardContent.Clear(); }

private:
    void RefreshRetinue(engine::Node* row, const BossSettlement::Member& member);

    const int mDamageText;
    void (*const mTellLeaving)();
    BossSettlement mSettlement;
    Rows mRetinueContent;
    ItemBoxes mRewardContent;
};

}  // namespace VurHotfixRunTime
