#pragma once
#include "protocol/Units.h"
#include "ui/framework/WindowBase.h"
#include "ui/items/ItemBox.h"
#include "ui/lists/Rows.h"

namespace VurHotfixRunTime {

// What a fight against a boss has brought, as every mode's settlement tells it.
struct BossSettlement {
    struct Member {
        int unitId = 0, level = 0, topGrade = 0;
        uint32_t skinId = 0;
        int learned = 0, known = 0;  // experience, and what he had before
    };
    BossSettlement() = default;
    template <class Settlement>
    explicit BossSettlement(const Settlement& settlement) : items(settlement.Item), damage(settlement.HurtHp) {
        for (const auto& one : settlement.List)
            members.push_back({one->RoleId, one->Level, one->NorAttr ? static_cast<int>(one->NorAttr->TopGrade) : 0,
                               one->SkinId, one->AddExp, one->CurExp});
    }

    static BossSettlement Sample();

    std::vector<Member> members;
    std::vector<std::shared_ptr<Msg::ItemData>> items;
    int damage = 0;
};

// The end of a fight against a boss that many fight: the damage, what each one learned, the rewards. A mode's window
// names the text for the damage (MessyBase) and what the server hears when the player goes home:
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
