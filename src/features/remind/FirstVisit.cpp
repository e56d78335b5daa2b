#include "features/remind/FirstVisit.h"

namespace VurHotfixRunTime {

namespace {
constexpr FirstVisit kVisits[] = {
    {Build_Bubble::Equip, "BuildingWnd/Building_EquipMentWnd"},
    {Build_Bubble::Tavern, "BuildingWnd/Building_TavernWnd"},
    {Build_Bubble::Manor, "FarmBaseWnd"},
    {Build_Bubble::Skill, "BuildingWnd/Building_SkillWnd"},
    {Build_Bubble::Guild, "BuildingWnd/Building_GuildWnd"},
    {Build_Bubble::Shop, "BuildingWnd/Building_ShopWnd"},
    {Build_Bubble::Notice, "AbyssWnd"},
    {Build_Bubble::Follow, "BuildingWnd/Building_FollowBuilding"},
    {Build_Bubble::Tower, "LingLongTowerWnd"},
    {Build_Bubble::Pet, "PetWnd"},
    {Build_Bubble::Team, "TeamWnd"},
    {Build_Bubble::Arena, "ArenaWnd"},
    {Build_Bubble::Infinite, "BuildingWnd/Building_InfiniteWnd"},
    {Build_Bubble::Boss, "BossWnd"},
    {Build_Bubble::Competition, "CompetitionWnd"},
    {Build_Bubble{22}, "DailyChallengeWnd"},
    {Build_Bubble::RetinueDispatch, "TaskWnd/DispatchTaskWnd"},
    {Build_Bubble::WorldBoss, "WorldBossWnd"},
    {Build_Bubble::Summon, "SummonWnd"},
    {Build_Bubble::Discovery, "DiscoveryMinMap"},
};
}  // namespace

const FirstVisit* FirstVisit::Find(Build_Bubble main) {
    const auto* found = std::ranges::find(kVisits, main, &FirstVisit::main);
    return found == std::end(kVisits) ? nullptr : found;
}

Build_Bubble FirstVisit::ReminderOf(ClientBuildingType feature) {
    switch (feature) {
        case ClientBuildingType::Infinite: return Build_Bubble::Infinite;
        case ClientBuildingType::Cemetery: return Build_Bubble::Cemetery;
        default: return static_cast<Build_Bubble>(feature);
    }
}

}  // namespace VurHotfixRunTime
