#pragma once

namespace VurHotfixRunTime {

// The hub stands over the town whenever neither the buildings' pages nor the dungeons' map cover it. Who opens or
// closes those, or many windows at once, need not think of it.
class TownHub {
public:
    static void Update();
};

}  // namespace VurHotfixRunTime
