#include "features/home/tavern/TavernWnd.h"

#include "features/guide/FunctionController.h"
#include "features/remind/RemindController.h"
#include "ui/Window.h"

namespace VurHotfixRunTime {

static const auto sType = Describe<TavernWnd, WindowBase>();

static const TabPage sPage{
    "TavernWnd",
    "BuildingWnd",
    1,
    {.isShown = IsFunctionOpen<ClientBuildingType::Jiulou>, .mark = MarkTab<Build_Bubble::Tavern, true>}};

}  // namespace VurHotfixRunTime
