// The character's pages of the bag, to look at without a server.
#include "features/character/RoleAttriWnd.h"
#include "features/character/RoleEquipWnd.h"
#include "ui/framework/WindowPreview.h"
#include "ui/shared/OpenWindow.h"

namespace VurHotfixRunTime {

static const struct InTheBag {
    InTheBag() {
        for (const std::type_info* page : {&typeid(RoleEquipWnd), &typeid(RoleAttriWnd)})
            AddSampleWindow(*page, [] { return OpenWindow("PackWnd", 0, 0); });
    }
} sPages;

}  // namespace VurHotfixRunTime
