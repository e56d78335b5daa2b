#pragma once
#include "features/remind/BubbleHint.h"
#include "startup/basics/Dictionary.h"
#include "tables/Codes.h"

namespace VurHotfixRunTime {

// Shows the bubbles of the buildings where something waits for the player, one after the other, four seconds each.
class BuildingBubbles {
public:
    // Takes the bubble from a building's name plate, unless an earlier plate still exists.
    void AddHolder(Build_Bubble main, engine::Node* plate);
    void Open(Build_Bubble main);
    void Remove(Build_Bubble main);
    void Clear() { OpenBubbles.clear(); }
    void Update(float deltaTime);

private:
    static constexpr float Interval = 4;
    void Change();
    void NextBubble();

    std::vector<Build_Bubble> OpenBubbles;
    Dictionary<Build_Bubble, BubbleHint> mBubbleAlerts;
    BubbleHint* mShowBubble = nullptr;
    size_t Index = 0;      // place of the shown bubble in OpenBubbles
    float ShowTime = 100;  // seconds since the last change; 100 lets the first bubble show at once
};

}  // namespace VurHotfixRunTime
