#pragma once
#include "engine/Scene.h"

namespace VurHotfixRunTime {

// The places of units in the drawing order of their layer.
struct SortOrder {
    static constexpr int SortOrder_Unit = 100;      // on maps and in fights; UnitGroup adds the unit's place in its row
    static constexpr int SortOrder_Unit_UI = 1000;  // in windows
};

// The scenes' sorting layers, from the back to the front.
struct SortLayer {
    static constexpr const char *LayerName_Default = "Default", *LayerName_HouseBg = "House_Bg",
                                *LayerName_HouseBuilding = "House_Building", *LayerName_MazeBg1 = "Maze_Bg1",
                                *LayerName_MazeBg2 = "Maze_Bg2", *LayerName_MazeDoor = "Maze_Door",
                                *LayerName_MazeWall = "Maze_Wall", *LayerName_MazeRoom = "Maze_Room",
                                *LayerName_Unit = "Unit", *LayerName_MazeFg = "Maze_Fg";

    static inline const int LayerID_Default = engine::Layers::SortingNumber(LayerName_Default),
                            LayerID_HouseBg = engine::Layers::SortingNumber(LayerName_HouseBg),
                            LayerID_HouseBuilding = engine::Layers::SortingNumber(LayerName_HouseBuilding),
                            LayerID_MazeBg1 = engine::Layers::SortingNumber(LayerName_MazeBg1),
                            LayerID_MazeBg2 = engine::Layers::SortingNumber(LayerName_MazeBg2),
                            LayerID_MazeDoor = engine::Layers::SortingNumber(LayerName_MazeDoor),
                            LayerID_MazeWall = engine::Layers::SortingNumber(LayerName_MazeWall),
                            LayerID_MazeRoom = engine::Layers::SortingNumber(LayerName_MazeRoom),
                            LayerID_Unit = engine::Layers::SortingNumber(LayerName_Unit),
                            LayerID_MazeFg = engine::Layers::SortingNumber(LayerName_MazeFg);
};

}  // namespace VurHotfixRunTime
