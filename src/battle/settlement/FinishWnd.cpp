#include "battle/settlement/FinishWnd.h"

#include "battle/settlement/LootGrid.h"
#include "engine/Tween.h"
#include "engine/ui/TextLayout.h"
#include "features/character/TopGradeController.h"
#include "protocol/PVE.h"
#include "protocol/Units.h"
#include "startup/log/Logger.h"
#include "tables/catalogue/Characters.h"
#include "tables/catalogue/Followers.h"
#include "tables/catalogue/Units.h"
#include "ui/Window.h"
#include "ui/pictures/AtlasHelper.h"

namespace VurHotfixRunTime {

using Msg::MembersSettleInfo;

namespace {

// Returns the experience that the member needs at this level; 0 if the tables lack the level.
int NeededExp(const MembersSettleInfo& member) {
    const bool isFollower = member.MemberType == MembersSettleInfo::Types::MemberType::Follow;
    const auto* follower =
        isFollower ? RetinueAttributeBaseManager::instance().Find(member.RoleId, member.Level) : nullptr;
    const auto* player =
        isFollower ? nullptr : PlayerAttributeBaseManager::instance().Find(member.RoleId, member.Level);
    if (!follower && !player) Logger::LogErrorFormat("no attributes of {0} at level {1}", member.RoleId, member.Level);
    return follower ? follower->Exp : player ? player->Exp : 0;
}

bool IsExperience(const ItemData& item) {
    constexpr int kExp = 3;
    return item.MainType() == static_cast<int>(ItemMainType::Devise) && item.SubType() == kExp;
}

}  // namespace

void FinishWnd::AfterInit() {
    mMembers.Use(Find("PlayerContent"), Find("PlayerInfoTemplate"));
    mReward = ItemBoxes(Find("Content", Find("Reward")), Find("Item2"));
    AddComponent<LootGrid>();
}

void FinishWnd::BeforeClose() {
    mReward.Clear();
    Features::ClearGuildWarTax();
}

// Shows the members with their experience, and all rewards other than experience.
void FinishWnd::RefreshDisplay(const Members& members, const Rewards& rewards) {
    Listen<GuildWarTaxEvent>(&FinishWnd::OnGuildWarTaxEvent);
    OnGuildWarTaxEvent();
    mMembers.Fill(members, [this](engine::Node* row, const MembersSettleInfo& member) { RefreshRoleI(row, member); });
    std::vector<ItemBoxes::Item> items;
    for (const auto& reward : rewards) {
        const auto item = ItemData::Spawn();
        item->Init(reward);
        if (!IsExperience(*item)) items.push_back(item);
    }
    mReward.Show(items);
}

void FinishWnd::RefreshRoleI(engine::Node* row, const MembersSettleInfo& member) {
    using enum MembersSettleInfo::Types::MemberStatus;
    const bool isFollower = member.MemberType == MembersSettleInfo::Types::MemberType::Follow;
    const auto* follower = isFollower ? RetinueBaseManager::instance().Find(member.RoleId) : nullptr;
    const auto* unit = UnitBaseManager::instance().Find(member.RoleId);
    SetPicture("Exp", AtlasHelper::PveInstanceFinish, follower ? follower->ResultFrame : "exp_bg2", row);
    SetText("NameText", isFollower && unit ? unit->Name : engine::PlainWords(member.Name), row);
    SetText("ExpText", engine::Format("+{0}", member.AddExp), row);
    SetActive("Leader", member.IsLeader, row);
    SetActive("Dead", member.Status == IsDead, row);
    SetActive("Leave", member.Status == IsLeave && IsLeaveShown(), row);

    constexpr uint32_t kGreat = 100;
    const uint32_t topGrade = member.NorAttr ? member.NorAttr->TopGrade : 0;
    SetActive("BeyondBg2", topGrade > 0 && topGrade < kGreat, row);
    SetActive("BeyondBg1", topGrade >= kGreat, row);
    TopGradeController::RefreshTextFont(Find<engine::Text>("LvlText", row), member.Level, static_cast<int>(topGrade),
                                        false);

    const auto* skin = SkinOf(member.RoleId, member.SkinId);
    SetIcon("HeadIcon", EIconType::Unit, skin ? skin->icon : "", row);

    const auto needed = static_cast<float>(std::max(NeededExp(member), 1));
    auto* bar = Find<engine::Slider>("Bar", row);
    const auto from = static_cast<float>(member.CurrentExp), gain = static_cast<float>(member.AddExp);
    engine::TweenValue(bar->node(), "exp", 2, [bar, from, gain, needed](float part) {
        ShowRatio(bar, from + gain * part, needed);
    }).SetRealTime();
}

void FinishWnd::OnGuildWarTaxEvent() {
    constexpr int kTax = 31020;
    const auto tax = Features::GetGuildWarTax.Missing() ? Features::GuildTax() : Features::GetGuildWarTax();
    SetText("ContributionText",
            tax.guildName.empty() ? "" : CommonHelper::Format(kTax, engine::PlainWords(tax.guildName), tax.tax));
}

}  // namespace VurHotfixRunTime
