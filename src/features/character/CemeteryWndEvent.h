#pragma once

namespace VurHotfixRunTime::CemeteryWndEvent {

struct RefreshEquipEvent {};  // what former lives left behind changed, or another class's was chosen

}  // namespace VurHotfixRunTime::CemeteryWndEvent
