#pragma once
#include "engine/Node.h"
#include "engine/Registered.h"
#include "framework/assets/HeldBundle.h"

namespace VurHotfixRunTime {

// The names over the town's buildings, with their red dots. The names stay above their buildings when the camera moves.
class BuildingNames : public engine::Registered<BuildingNames> {
public:
    static constexpr int kCemetery = 12;

    ~BuildingNames();
    // Makes a name plate for every building that is in the scene and in the tables.
    void Build(engine::Node* parent);
    bool IsBuilt() const { return !mPlates.empty() && mPlates.front().node; }  // false once the plates are gone
    void Follow();
    void SetVisible(int building, bool visible);
    // Returns the building whose name is at this point of the screen, or null.
    static engine::Node* BuildingAt(engine::Vec2 screen);

private:
    struct Plate {
        int building;
        engine::Ref<engine::Node> node;
    };
    std::vector<Plate> mPlates;
    VurHotfixFramework::HeldBundle mBundle;
};

}  // namespace VurHotfixRunTime
