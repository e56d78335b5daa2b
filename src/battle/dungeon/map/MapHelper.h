#pragma once
#include "engine/Math.h"

namespace VurHotfixRunTime {

// Turns cells of the room or road on the screen into positions, and back.
struct MapHelper {
    static inline float GridWidth = 1, HalfGridWidth = 0.5f;

    static void Init(float gridWidth) {
        GridWidth = gridWidth;
        HalfGridWidth = gridWidth / 2;
    }
    static int Position2Grid(engine::Vec3 position) { return static_cast<int>(position.x / GridWidth); }
    // Returns a cell's number as seen from the other end. A road counts its cells from
    // 1, beginning at the room with the lower number.
    static int Mirrored(int grid, int length) { return length - grid + 1; }
    static float Grid2PosX(int grid) { return static_cast<float>(grid) * GridWidth + HalfGridWidth; }
};

}  // namespace VurHotfixRunTime
