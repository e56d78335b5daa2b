#pragma once
#include "features/remind/BubbleHint.h"
#include "startup/basics/Dictionary.h"
#include "tables/Codes.h"

namespace VurHotfixRunTime {

// Shows the bubbles of the buildings that call for the player one after the other, four seconds each.
class BuildingBubbles {
public:
    // The first plate of a building that lives keeps its bubble.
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
    size_t Index = 0;      // of the one shown
    float ShowTime = 100;  // since the last change: the first bubble shows at once
};

}  // namespace VurHotfixRunTime
