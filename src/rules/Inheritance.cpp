#include "rules/Inheritance.h"

#include "protocol/Retinue.h"
#include "protocol/Units.h"
#include "rules/Rules.h"
#include "tables/catalogue/Followers.h"
#include "tables/catalogue/Skills.h"
#include "tables/catalogue/Texts.h"

namespace VurHotfixRunTime::Inheritance {

namespace {

const RetinueAttributeBase* LevelRow(const Msg::RetinueData& follower, int level) {
    return RetinueAttributeBaseManager::instance().Find(static_cast<int>(follower.RetinueId), level);
}

}  // namespace

int Share(Payment payment, const std::array<bool, 4>& cards) {
    constexpr int kShares = 95;
    constexpr size_t kPlaces[]{2, 3, 5, 4};  // where the row holds each card's share: the row has another order
    const auto* row = MixedBaseManager::instance().Find(kShares);
    auto shares = ParseNumbers(row ? row->content : "");
    shares.resize(6);  // the shares for gold and props, then one for each card
    int64_t share = shares[payment];
    for (size_t card = 0; card < cards.size(); ++card)
        if (cards[card]) share += shares[kPlaces[card]];
    return static_cast<int>(std::min<int64_t>(share, 100));
}

int64_t Experience(const Msg::RetinueData& giver, int share) {
    const auto* former = LevelRow(giver, static_cast<int>(giver.Level) - 1);
    return Rules::Inherited((former ? former->TotalExp : 0) + int64_t{giver.Exp}, share);
}

int LevelAfter(const Msg::RetinueData& receiver, const Msg::RetinueData& giver, int share) {
    int level = static_cast<int>(receiver.Level);
    const auto* row = LevelRow(receiver, level);
    if (!row) return level;
    const int64_t total = int64_t{row->TotalExp} - row->Exp + receiver.Exp + Experience(giver, share);
    while (row && total >= row->TotalExp) row = LevelRow(receiver, ++level);
    return row ? level : level - 1;
}

std::vector<ItemPair> Returned(const Msg::RetinueData& giver, int share) {
    std::vector<ItemPair> returned;
    const auto add = [&](int id, int count) {
        const auto found = std::ranges::find(returned, id, &ItemPair::id);
        if (found == returned.end())
            returned.push_back({id, count});
        else
            found->count += count;
    };
    const int weapon = giver.Weapon ? static_cast<int>(giver.Weapon->Level) : 0;
    for (int level = 0; level < weapon; ++level)
        if (const auto* row =
                RetinueWeaponUpgradeBaseManager::instance().Find(static_cast<int>(giver.RetinueId), level))
            add(row->item1.ItemId, row->item1.Num);
    for (const auto& skill : giver.SkillInfo)
        for (int level = 1; level < static_cast<int>(skill->Level); ++level)
            if (const auto* row = SkillAttributeBaseManager::instance().Find(skill->SkillId, level))
                add(row->tariningCost.ID, row->tariningCost.Num);
    for (ItemPair& one : returned) one.count = Rules::Inherited(one.count, share);
    return returned;
}

ItemPair Price(const Msg::RetinueData& giver, Payment payment) {
    const auto* row = LevelRow(giver, static_cast<int>(giver.Level));
    if (!row) return {};
    const auto& cost = payment == Gold ? row->goldcost : row->itemcost;
    return {cost.ID, cost.Num};
}

}  // namespace VurHotfixRunTime::Inheritance
