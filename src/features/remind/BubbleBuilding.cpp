/*
 * Holds the buildings that have bubbles and finds out whether the window at the end of a path is
 * on screen. IsEntered hands a building's own path to IsWindowOpen, which walks from the top
 * window down through its children.
 */
#include "features/remind/BubbleBuilding.h"

#include "framework/Game.h"
#include "ui/framework/WindowsManager.h"

namespace VurHotfixRunTime {

namespace {
constexpr BubbleBuilding kBuildings[] = {
    {Build_Bubble::Tavern, true, 671, "BuildingWnd/Building_TavernWnd"},
    {Build_Bubble::Guild, true, 672, "BuildingWnd/Building_GuildWnd/GuildWnd_Base"},
    {Build_Bubble::Shop, false, 673, "BuildingWnd/Building_ShopWnd/ShopWnd"},
    {Build_Bubble::Task, true, 674, "TaskWnd/TaskWndPlot"},
    {Build_Bubble::Infinite, true, 0, "BuildingWnd/Building_InfiniteWnd"},
    {Build_Bubble::Cemetery, true, 0, "BuildingWnd/Building_CemeteryWnd"},
};
}  // namespace

const BubbleBuilding* BubbleBuilding::Find(Build_Bubble main) {
    const auto* found = std::ranges::find(kBuildings, main, &BubbleBuilding::main);
    return found == std::end(kBuildings) ? nullptr : found;
}

bool BubbleBuilding::IsEntered() const { return IsWindowOpen(window); }

bool IsWindowOpen(std::string_view way) {
    // Cuts the first name off the path: "A/B" returns "A" and leaves "B". The last name has no
    // slash after it, so std::min keeps the cut within the text.
    const auto next = [&way] {
        const std::string_view name = way.substr(0, way.find('/'));
        way.remove_prefix(std::min(way.size(), name.size() + 1));
        return name;
    };
    const WindowBase* shown = Game::WindowsMgr().FindWindowByName(next());
    while (shown && shown->IsVisible() && !way.empty()) shown = shown->GetChildWndByName(next());
    // A missing or hidden window ends the walk early, so a child under a hidden parent counts as
    // closed.
    return shown && shown->IsVisible();
}

}  // namespace VurHotfixRunTime
