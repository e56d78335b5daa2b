#pragma once
#include "framework/ControllerBase.h"

namespace VurHotfixRunTime {

struct ItemSysCountUpdateEvent;

// Dark-golden equipment is composed of fragments. They lie in no bag: only their number is kept. Tells which fragments
// the player's class collects for each part of the body, and when there are enough of them.
class DarkGoldenController final : public VurHotfixFramework::ControllerBase {
public:
    void Init() override;

    static constexpr int kAllParts = 0;
    std::vector<int> DarkGolden(int part);     // the part's fragments, as the book lists them
    static int GetComposeNum(int fragmentId);  // how many fragments make a piece; 0: they make none
    static bool CanCompose(int fragmentId);
    bool CanComposeAny(int part);

    // Composes a piece if the player agrees; tells him if he lacks fragments.
    void ReqDarkGoldenCompose(int fragmentId);
    void SynthesisRemind();  // lights the book's red dot while a piece can be composed
    void CloseRemind();      // clears the dot: the player has seen the book

private:
    void OnItemSysCountUpdate(const ItemSysCountUpdateEvent& event);
};

}  // namespace VurHotfixRunTime
