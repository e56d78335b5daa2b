#pragma once

namespace VurHotfixRunTime {

class WindowBase;

// For a window that stands beside the hub as a part of it: what covers the hub covers it, too.
void LieOnHub(const WindowBase& panel);

}  // namespace VurHotfixRunTime
