/*
 * Decides whether the player may enter a team battle and builds the title it is shown under.
 * CheckEntry tests progress first and the price second, so a player who fails both hears only
 * about progress. DungeonTitle uses the plain name unless a treasure is given, and then leaves the
 * wording to TreasureTitle.
 */
#include "features/teams/TeamDungeon.h"

#include "engine/Format.h"
#include "features/dungeons/ChapterController.h"
#include "framework/Game.h"
#include "protocol/Chapter.h"
#include "protocol/NewTeam.h"
#include "tables/catalogue/Battles.h"
#include "tables/catalogue/Chapters.h"
#include "tables/catalogue/Presentation.h"
#include "tables/catalogue/Towers.h"
#include "ui/boxes/TipsWnd.h"
#include "ui/shared/Checks.h"

namespace VurHotfixRunTime {

namespace {

// Returns whether the player has reached this tier of a mystery realm, or a later one.
bool HasReached(const ::BattleBase& battle) {
    const auto* chapter = ChapterBaseManager::instance().Find(battle.chapterId);
    if (!chapter || chapter->LevelID.ID.empty()) return false;
    const auto& tiers = chapter->LevelID.ID;
    // The realm is looked up by the id of its first tier, which is why an empty list has to be
    // ruled out before front().
    const auto realm = Game::Get<ChapterController>().GetSecretStatus(tiers.front());
    if (!realm || realm->CurLevel < 1) return false;
    const size_t tier = std::min(static_cast<size_t>(realm->CurLevel), tiers.size());  // never beyond the last tier
    // Relies on tier ids rising with the tier. With tiers 501, 502, 503 and CurLevel 2, battles
    // 501 and 502 pass and 503 does not; CurLevel 9 counts as 3.
    return tiers[tier - 1] >= battle.id;
}

}  // namespace

bool CheckEntry(int battleId) {
    constexpr int kNotReached = 961, kLocked = 793, kTooLittle = 821;
    const auto* battle = BattleBaseManager::instance().Find(battleId);
    const bool isTier = battle && battle->levelType == BattleBase::RealmTier;
    // An unknown battle id is no tier, so it is refused with the text for locked battles.
    if (battle && (isTier ? HasReached(*battle) : Game::Get<ChapterController>().BattleStatus(battleId)))
        return CheckPrice(*battle, kTooLittle);
    TipsWnd::ShowText(isTier ? kNotReached : kLocked);
    return false;
}

bool CheckPrice(const ::BattleBase& battle, int textId) {
    // Stops at the first cost the player cannot pay, so later ones are not checked. A battle
    // without costs passes.
    return std::ranges::all_of(battle.cost.cost,
                               [textId](const auto& cost) { return CheckAfford(cost.Id, cost.Num, textId); });
}

std::string TreasureTitle(const Msg::TeamTreasureData& treasure, const std::string& battle) {
    const auto* quality = ItemImageBaseManager::instance().Find(treasure.TreasureQuality);
    const auto* affix = TreasureAffixBaseManager::instance().Find(treasure.TreasureTag);
    std::string title = battle;
    if (affix) title = affix->AffixName + "•" + title;
    if (treasure.TreasureLv > 0) title = engine::Format("Lv{0} {1}", treasure.TreasureLv, title);
    if (treasure.TreasureAddLv > 0) title += engine::Format("+{0}", treasure.TreasureAddLv);
    // The colour goes on last to cover the whole title: "Cave" with affix "Fire", level 12 and
    // bonus 3 becomes "Lv12 Fire•Cave+3" inside the tags.
    return engine::Format(quality ? quality->color : "<color=#ffffff>{0}</color>", title);
}

std::string DungeonTitle(const ::BattleBase& battle, const std::shared_ptr<Msg::TeamTreasureData>& treasure) {
    return treasure ? TreasureTitle(*treasure, battle.name) : battle.name;
}

}  // namespace VurHotfixRunTime
