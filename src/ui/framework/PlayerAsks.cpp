#include "ui/framework/PlayerAsks.h"

#include "startup/Pending.h"
#include "ui/boxes/TipsWnd.h"

namespace VurHotfixRunTime {

void PlayerAsks::Miss(std::string_view operation) {
    Pending(operation);
    if (sAsking > 0) TipsWnd::ShowText(31030);
}

}  // namespace VurHotfixRunTime
