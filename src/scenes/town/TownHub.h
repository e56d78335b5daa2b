#pragma once

namespace VurHotfixRunTime {

// Keeps the hub over the town whenever neither the buildings' pages nor the dungeons' map cover it. Code that opens or
// closes those, or many windows at once, need not think of the hub.
class TownHub {
public:
    static void Update();
};

}  // namespace VurHotfixRunTime
