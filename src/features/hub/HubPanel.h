#pragma once

namespace VurHotfixRunTime {

class WindowBase;

// Draws a window just above the hub, as a part of the hub: what covers the hub covers this window, too.
void LieOnHub(const WindowBase& panel);

}  // namespace VurHotfixRunTime
