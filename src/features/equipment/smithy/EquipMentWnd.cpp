#include "features/equipment/smithy/EquipMentWnd.h"

#include "features/guide/FunctionController.h"
#include "features/remind/RemindController.h"
#include "ui/Window.h"

namespace VurHotfixRunTime {

static const auto sType = Describe<EquipMentWnd, WindowBase>();

static const TabPage sPage{
    "EquipMentWnd",
    "BuildingWnd",
    0,
    {.isShown = IsFunctionOpen<ClientBuildingType::Tiejiangpu>, .mark = MarkTab<Build_Bubble::Equip, true>}};

}  // namespace VurHotfixRunTime
