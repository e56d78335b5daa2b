#pragma once
#include "engine/Scene.h"

namespace engine {
class Camera;
}

namespace VurHotfixRunTime {

// Measures of the scenes, in world units.
struct GameDefine {
    static constexpr float DesignWidth = 10.24f, DesignHeight = 7.68f;
    static constexpr float HalfDesignWidth = 5.12f, HalfDesignHeight = 3.84f;
    static constexpr float CameraFollowOffset = 1;                         // how far the camera looks beyond the leader
    static constexpr float UnitMoveSpeed = 2, UnitMoveBackSpeed = -1.05f;  // world units a second
    static constexpr float MapBgMoveSpeed = 0.015f, MapBg2MoveSpeed = 0.03f, MapFgMoveSpeed = 0.25f;
    static constexpr int DoorNum = 2;               // sections of a road that are doors
    static constexpr int RoomInvalidGridCount = 2;  // cells at a room's far end where nobody may be sent
    static constexpr int RoomTipsGridCount = 10;

    static inline engine::Ref<engine::Camera> CurrentCamera;  // the camera that shows the scene now
};

// Gives the game's layers by name; masks of several come from engine::Layers::Mask({"Unit", "Building"}).
struct GameLayer {
    static int Layer(std::string_view name) { return engine::Layers::Number(name); }
    static uint32_t GetMask(int layer) { return 1u << (layer % 32); }
};

}  // namespace VurHotfixRunTime
