#pragma once
#include "engine/Math.h"
#include "framework/events/EventListener.h"

namespace VurHotfixRunTime {

class LocalPlayer;
namespace UnitEvents {
struct SceneTouchEvent;
}

// Shows the player's character in the town: it walks to where the ground is touched, as far as the houses leave room.
// The pet chosen for dungeons follows it.
class TownPlayer final : public VurHotfixFramework::EventListener {
public:
    TownPlayer();
    ~TownPlayer() override;

private:
    void Appear(engine::Vec3 place);
    void Refresh();
    void OnSceneTouch(const UnitEvents::SceneTouchEvent& event);
    void ShowPet();
    std::shared_ptr<LocalPlayer> mUnit;
};

}  // namespace VurHotfixRunTime
