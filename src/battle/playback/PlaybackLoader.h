#pragma once
#include <set>

#include "world/builders/PreLoader.h"

namespace Msg {
struct RoundReport;
}

namespace VurHotfixRunTime {

// Bundles that playbacks need, loaded before they begin and held until Release: a round itself loads nothing.
class PlaybackLoader {
public:
    using Bundles = std::set<std::pair<EABType, std::string>>;

    // Ends when all are there that can be.
    engine::Task<> Load(const Bundles& wanted);
    void Release() { mLoader.Release(); }

    static void AddUnit(Bundles& bundles, uint32_t unitId);
    static void AddSkill(Bundles& bundles, int skillId);
    static Bundles Of(const Msg::RoundReport& report);

private:
    PreLoader mLoader;
};

}  // namespace VurHotfixRunTime
