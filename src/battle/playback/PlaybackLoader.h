#pragma once
#include <set>

#include "engine/Task.h"
#include "framework/ResourcesManager.h"

namespace Msg {
struct RoundReport;
}

namespace VurHotfixRunTime {

// Bundles that playbacks need, loaded before they begin and held until Release: a round itself loads nothing.
class PlaybackLoader {
public:
    using Bundles = std::set<std::pair<EABType, std::string>>;

    ~PlaybackLoader() { Release(); }
    // Ends when all are there that can be.
    engine::Task<> Load(Bundles wanted);
    void Release();

    static void AddUnit(Bundles& bundles, uint32_t unitId);
    static void AddSkill(Bundles& bundles, int skillId);
    static Bundles Of(const Msg::RoundReport& report);

private:
    struct Held {
        Bundles bundles;  // asked for
        Bundles loaded;
        bool isReleased = false;
    };
    static engine::Task<> LoadOne(std::shared_ptr<Held> held, EABType type, std::string name);
    std::shared_ptr<Held> mHeld = std::make_shared<Held>();
};

}  // namespace VurHotfixRunTime
