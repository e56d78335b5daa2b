#pragma once
#include "engine/Math.h"

namespace VurHotfixRunTime {

// Cells of the room or road on the screen, and where they lie.
struct MapHelper {
    static inline float GridWidth = 1, HalfGridWidth = 0.5f;

    static void Init(float gridWidth) {
        GridWidth = gridWidth;
        HalfGridWidth = gridWidth / 2;
    }
    static int Position2Grid(engine::Vec3 position) { return static_cast<int>(position.x / GridWidth); }
    // A road counts its cells from the room with the lower number, from 1 on. Walked back it is seen the other way
    // round.
    static int Mirrored(int grid, int length) { return length - grid + 1; }
    static float Grid2PosX(int grid) { return static_cast<float>(grid) * GridWidth + HalfGridWidth; }
};

}  // namespace VurHotfixRunTime
