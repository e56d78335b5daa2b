#pragma once
#include "engine/Math.h"
#include "engine/Node.h"
#include "framework/assets/HeldBundle.h"

namespace VurHotfixRunTime {

// A small pet that walks its round beside a building of the town: it runs to a point, rests there and runs to the next.
class TownPet {
public:
    struct Behavio {
        engine::Vec3 Point;              // offset from the building
        std::string animaName;           // clip that plays while the pet rests
        float delay = 0;                 // seconds that the pet rests
        float sr = 0, acceleration = 0;  // their product is the part of the way run in a frame
        int Order = 0;
        float size = 1;
    };
    // Reads the points of the round from a table's text; returns an empty list if the text is invalid.
    static std::vector<Behavio> ReadRoute(const std::string& text);

    ~TownPet() { Stop(); }
    void Start(engine::Node* anchor, std::vector<Behavio> route);
    void Stop();
    bool IsWalking() const { return mRoot; }
    void Update(float deltaTime);

    size_t Index() const { return mIndex; }
    engine::Node* Root() const { return mRoot; }

private:
    void Play(const std::string& clip, const Behavio& at);
    void RunTowards(engine::Vec3 target, const Behavio& to, float deltaTime);

    std::vector<Behavio> mRoute;
    engine::Ref<engine::Node> mAnchor, mRoot, mPet;
    size_t mIndex = 0;
    bool isRun = true, isMove = true, isanimaName = true;  // still to do: start running, arrive, start resting
    float mDelay = 0;
    HeldBundle mFigure;
};

}  // namespace VurHotfixRunTime
