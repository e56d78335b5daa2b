#pragma once
#include "engine/Task.h"
#include "world/units/UnitKinds.h"

namespace Msg {
struct L2C_WbStart;
}

namespace VurHotfixRunTime {

// Those who wait before the world's boss: others stroll about, the player walks towards his finger.
class Gathering {
public:
    explicit Gathering(const Msg::L2C_WbStart& start);
    Gathering(const Gathering&) = delete;
    ~Gathering();
    void Update();

private:
    std::shared_ptr<Unit> Add(int64_t uuid, uint32_t packedId, float x);
    static engine::Task<> Stroll(std::weak_ptr<Unit> unit);
    void WalkTo(engine::Vec2 finger);

    std::shared_ptr<Unit> mOwn;
    std::vector<std::shared_ptr<Unit>> mUnits;
    engine::TaskScope mStrolls;
    bool mIsHeld = false;
};

}  // namespace VurHotfixRunTime
