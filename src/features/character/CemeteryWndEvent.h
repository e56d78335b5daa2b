#pragma once

namespace VurHotfixRunTime::CemeteryWndEvent {

struct RefreshEquipEvent {};  // the equipment of former lives has changed, or another class was chosen

}  // namespace VurHotfixRunTime::CemeteryWndEvent
