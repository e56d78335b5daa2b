#pragma once
#include "framework/ControllerBase.h"

namespace VurHotfixRunTime {

struct ItemSysCountUpdateEvent;

// Dark-golden equipment is composed of fragments, which the player only counts: which ones his class collects, by parts
// of the body, and when there are enough of them.
class DarkGoldenController final : public VurHotfixFramework::ControllerBase {
public:
    void Init() override;

    static constexpr int kAllParts = 0;
    std::vector<int> DarkGolden(int part);     // its fragments, as the book lists them
    static int GetComposeNum(int fragmentId);  // how many make a piece; 0: it makes none
    static bool CanCompose(int fragmentId);
    bool CanComposeAny(int part);

    // Tells the player when he lacks some, else asks him first.
    void ReqDarkGoldenCompose(int fragmentId);
    void SynthesisRemind();  // the book's red dot
    void CloseRemind();      // he has looked into it

private:
    void OnItemSysCountUpdate(const ItemSysCountUpdateEvent& event);
};

}  // namespace VurHotfixRunTime
