#pragma once
#include "engine/Node.h"
#include "engine/Registered.h"
#include "framework/assets/HeldBundle.h"

namespace VurHotfixRunTime {

// The names over the town's buildings, with their red dots. They keep above their buildings wherever the eye goes.
class BuildingNames : public engine::Registered<BuildingNames> {
public:
    static constexpr int kCemetery = 12;

    ~BuildingNames();
    // Of every building that stands in the scene and in the tables.
    void Build(engine::Node* parent);
    bool IsBuilt() const { return !mPlates.empty() && mPlates.front().node; }  // not in a view that is gone
    void Follow();
    void SetVisible(int building, bool visible);
    // The one whose name a finger meets there, whatever lies behind it; none beside them all.
    static engine::Node* Named(engine::Vec2 screen);

private:
    struct Plate {
        int building;
        engine::Ref<engine::Node> node;
    };
    std::vector<Plate> mPlates;
    VurHotfixFramework::HeldBundle mBundle;
};

}  // namespace VurHotfixRunTime
