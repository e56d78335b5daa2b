// Opens the character's pages of the bag, to look at without a server.
#include "features/character/RoleAttriWnd.h"
#include "features/character/RoleEquipWnd.h"
#include "ui/framework/WindowPreview.h"
#include "ui/shared/OpenWindow.h"

namespace VurHotfixRunTime {

static const SampleWindow<RoleEquipWnd> sEquipment{[] { return OpenWindow("PackWnd", 0, 0); }};
static const SampleWindow<RoleAttriWnd> sAttributes{[] { return OpenWindow("PackWnd", 0, 0); }};

}  // namespace VurHotfixRunTime
