#include "features/dungeons/EntryCost.h"

#include "features/shops/BuyingTipsController.h"
#include "features/teams/TeamController.h"
#include "framework/Game.h"
#include "protocol/CreateRole.h"
#include "rules/KnownItem.h"
#include "rules/Rules.h"
#include "tables/catalogue/Battles.h"
#include "ui/shared/Checks.h"

namespace VurHotfixRunTime {

void WithEntryCost(int itemId, int64_t needed, const std::function<void()>& then) {
    if (itemId != KnownItem::Stamina) return WithEnough(itemId, needed, then);
    if (Rules::IsEnough(itemId, needed)) return then();
    const auto again = [=] { WithEntryCost(itemId, needed, then); };
    Game::Get<BuyingTipsController>().UseItems(KnownItem::Tea, 1, again, Msg::EMdfCharDataFlag::Vp);
}

void WithEntryCost(const BattleBase& battle, const std::function<void()>& then) {
    if (!Game::Get<TeamController>().CheckAlone()) return;
    for (const auto& cost : battle.cost.cost)
        if (!Rules::IsEnough(cost.Id, cost.Num))
            return WithEntryCost(cost.Id, cost.Num, [&battle, then] { WithEntryCost(battle, then); });
    then();
}

}  // namespace VurHotfixRunTime
