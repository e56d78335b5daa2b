#pragma once
#include "engine/Object.h"
#include "features/remind/RemindKeys.h"

namespace engine {
class Node;
}

namespace VurHotfixRunTime {

// The red dots of a whole feature: lit while a part's red dot is lit, the main one also while the feature is new.
class MainTab {
public:
    void AddMarker(engine::Node* marker, bool isSub);
    void OpenHint(Build_Child child, bool isBubble, bool all);
    void CloseHint(Build_Child child, bool isBubble, bool remove);
    void CloseBubble() { IsOpenBubble = false; }
    void SetFirstTimeOpen(bool isNew);
    bool IsNew() const { return FirstTimeOpen; }
    void Reset();

    Build_Bubble MainTAB{};

private:
    void Active(bool active, bool all);
    void Send();

    std::vector<Build_Child> ChildTABs;  // the parts whose red dot is on
    bool SendOpen = false;               // whether the markers were lit for ChildTABs
    bool IsOpenBubble = false;           // whether there is a reason to show the building's bubble
    bool FirstTimeOpen = false;
    engine::Ref<engine::Node> mSign_Main;
    std::vector<engine::Ref<engine::Node>> mSign_SubMains;  // more markers, on other widgets
};

}  // namespace VurHotfixRunTime
