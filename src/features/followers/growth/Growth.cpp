#include "features/followers/growth/Growth.h"

#include "features/followers/RetinueInfo.h"
#include "framework/Records.h"
#include "protocol/Retinue.h"
#include "protocol/Units.h"
#include "rules/Rules.h"
#include "startup/log/Logger.h"
#include "tables/catalogue/Followers.h"
#include "tables/catalogue/Skills.h"
#include "ui/shared/CommonHelper.h"

namespace VurHotfixRunTime {

int NeededExp(const RetinueInfo& follower) {
    const auto& levels = RetinueAttributeBaseManager::instance();
    const auto* row = levels.Find(follower.rid(), follower.LV());
    const bool canRise = follower.LV() < static_cast<int>(follower.mRetinueData->LvLimit);
    return row && canRise && levels.Find(follower.rid(), follower.LV() + 1) ? row->Exp : 0;
}

std::vector<std::shared_ptr<const Msg::SkillData>> SkillsOf(const RetinueInfo& follower) {
    std::vector<std::shared_ptr<const Msg::SkillData>> skills;
    const auto* row = UnitSkillBaseManager::instance().Find(follower.rid());
    if (!row || !follower.UnHave()) return skills;
    for (const int id : row->skillGroup.data) {
        const auto& known = follower.mRetinueData->SkillInfo;
        const auto skill =
            std::ranges::find_if(known, [id](const auto& one) { return one->SkillId == id || one->OldSkillId == id; });
        if (skill != known.end())
            skills.push_back(*skill);
        else
            Logger::LogErrorFormat("未找到替换显示的技能ID：{0}", id);
    }
    return skills;
}

std::vector<AttributeRow> StarAttributes(const ::RetinueStarBase* now, const ::RetinueStarBase* next) {
    const auto listed = [](const ::RetinueStarBase* row) {
        std::vector<std::pair<int, int64_t>> attributes;
        if (row)
            for (const auto& one : row->Attri.attribute) attributes.emplace_back(one.Type, one.Num);
        return attributes;
    };
    return AttributeRows(listed(now), listed(next));
}

const ::RetinueStarBase* StepBefore(const RetinueInfo& follower) {
    return follower.UnHave() ? RetinueStarBaseManager::instance().Find(
                                   follower.rid(), static_cast<int>(follower.mRetinueData->Star) - 1)
                             : nullptr;
}

std::vector<TraitSlot> TraitSlots(const RetinueInfo& follower) {
    constexpr int kAtLevel = 781, kByStars = 31074;  // ids of texts
    std::vector<TraitSlot> slots;
    const auto add = [&](const std::string& opens) {
        const int place = static_cast<int>(slots.size());
        slots.push_back({place, opens});
        if (follower.UnHave())
            slots.back().trait = Records::Find(follower.mRetinueData->Character, &Msg::RetinueCharacter::Idx, place);
    };
    for (size_t innate = 0; innate < follower.RetinueBase->InitialCharacter.CharacterId.size(); ++innate) add("");
    for (const int level : follower.RetinueBase->LvCharacter.CharacterId) add(CommonHelper::Format(kAtLevel, level));
    add(CommonHelper::Format(kByStars, follower.RetinueBase->StarCharacer));
    return slots;
}

TraitPrice PriceOfTraits(const RetinueInfo& follower, bool isAwakening) {
    const auto& row = *follower.RetinueBase;
    const auto& steps = row.RetinueCost.Replace;
    if (isAwakening || steps.empty() || !follower.UnHave()) return {row.AwakeningItem.itemId, row.AwakeningItem.num};
    const auto locked = static_cast<size_t>(
        std::ranges::count_if(follower.mRetinueData->Character, [](const auto& trait) { return trait->IsLock == 1; }));
    return {row.AwakeningItem.itemId, steps[std::min(locked, steps.size() - 1)].CostNum};
}

std::vector<TraitLine> TraitLines(const ::RetinueCharacterBase& row) {
    constexpr int kMinAttack = 2, kMaxAttack = 3;
    const auto isAttack = [](const auto& one) { return one.type == kMinAttack || one.type == kMaxAttack; };
    const auto& all = row.Attri.attribute;
    std::vector<TraitLine> lines;
    for (auto one = all.begin(); one != all.end(); ++one) {
        if (isAttack(*one) && std::any_of(one + 1, all.end(), isAttack)) continue;  // one line shows both attack values
        lines.push_back({AttributeRow{.type = one->type}.Name(), (one->num < 0 ? "" : "+") + Rules::Percent(one->num)});
    }
    return lines;
}

}  // namespace VurHotfixRunTime
