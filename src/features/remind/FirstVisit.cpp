/*
 * Tells which window ends the "new" state of a feature, and which reminder belongs to a feature.
 * The table stores features only; Find translates each row through ReminderOf to compare it with
 * the reminder it was given.
 */
#include "features/remind/FirstVisit.h"

namespace VurHotfixRunTime {

namespace {
// IsWindowOpen reads these paths, where a slash leads from a window to its child:
// "TaskWnd/DispatchTaskWnd" counts as open only while both are visible.
constexpr FirstVisit kVisits[] = {
    {ClientBuildingType::Tiejiangpu, "BuildingWnd/Building_EquipMentWnd"},
    {ClientBuildingType::Jiulou, "BuildingWnd/Building_TavernWnd"},
    {ClientBuildingType::Farm, "FarmBaseWnd"},
    {ClientBuildingType::Skill, "BuildingWnd/Building_SkillWnd"},
    {ClientBuildingType::Guild, "BuildingWnd/Building_GuildWnd"},
    {ClientBuildingType::Shop, "BuildingWnd/Building_ShopWnd"},
    {ClientBuildingType::Quest, "AbyssWnd"},
    {ClientBuildingType::Follow, "BuildingWnd/Building_FollowBuilding"},
    {ClientBuildingType::Tower, "LingLongTowerWnd"},
    {ClientBuildingType::Pet, "PetWnd2.0"},
    {ClientBuildingType::Team, "TeamWnd"},
    {ClientBuildingType::Arena, "ArenaWnd"},
    {ClientBuildingType::Infinite, "BuildingWnd/Building_InfiniteWnd"},
    {ClientBuildingType::Boss, "BossWnd"},
    {ClientBuildingType::Competition, "CompetitionWnd"},
    {ClientBuildingType::DailyChanllenge, "DailyChallengeWnd"},
    {ClientBuildingType::RetinueDispatch, "TaskWnd/DispatchTaskWnd"},
    {ClientBuildingType::WorldBoss, "WorldBossWnd"},
    {ClientBuildingType::Summon, "SummonWnd"},
    {ClientBuildingType::Discovery, "DiscoveryMinMap"},
};
}  // namespace

const FirstVisit* FirstVisit::Find(Build_Bubble main) {
    const auto* found = std::ranges::find(kVisits, main, [](const FirstVisit& one) { return ReminderOf(one.feature); });
    // For null, RemindController::EndNews leaves the feature marked as new.
    return found == std::end(kVisits) ? nullptr : found;
}

Build_Bubble FirstVisit::ReminderOf(ClientBuildingType feature) {
    switch (feature) {
        case ClientBuildingType::Infinite: return Build_Bubble::Infinite;
        case ClientBuildingType::Cemetery: return Build_Bubble::Cemetery;
        // Relies on equal numbers in both enums. A feature whose numbers differ needs its own case
        // above, or its state would go to another reminder.
        default: return static_cast<Build_Bubble>(feature);
    }
}

}  // namespace VurHotfixRunTime
