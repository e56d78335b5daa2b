#include "features/dungeons/EntryCost.h"

#include "features/shops/BuyingTipsController.h"
#include "features/teams/TeamController.h"
#include "framework/Game.h"
#include "protocol/CreateRole.h"
#include "rules/KnownItem.h"
#include "rules/Rules.h"
#include "tables/catalogue/Battles.h"

namespace VurHotfixRunTime {

void WithEntryCost(int itemId, int64_t needed, const std::function<void()>& then) {
    if (Rules::IsEnough(itemId, needed)) return then();
    const auto again = [=] { WithEntryCost(itemId, needed, then); };
    auto& buying = Game::Get<BuyingTipsController>();
    if (itemId == KnownItem::Stamina)
        buying.UseItems(KnownItem::Tea, 1, again, Msg::EMdfCharDataFlag::Vp);
    else
        buying.UseItems(itemId, static_cast<int>(needed), again);
}

void WithEntryCost(const BattleBase& battle, const std::function<void()>& then) {
    if (!Game::Get<TeamController>().CheckAlone()) return;
    for (const auto& cost : battle.cost.cost)
        if (!Rules::IsEnough(cost.Id, cost.Num))
            return WithEntryCost(cost.Id, cost.Num, [&battle, then] { WithEntryCost(battle, then); });
    then();
}

}  // namespace VurHotfixRunTime
