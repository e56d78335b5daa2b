#pragma once

namespace VurHotfixRunTime {

// Shows the hub in the town while neither the buildings' pages nor the dungeons' map are open. Code that opens or
// closes windows there need not care about the hub.
class TownHub {
public:
    static void Update();
};

}  // namespace VurHotfixRunTime
