#pragma once
#include "ui/framework/WindowBase.h"

namespace VurHotfixRunTime {

// Shows the search for team mates: who was found, turning rings on the free places, and how long it has taken.
class QuickMatchWnd final : public WindowBase {
protected:
    void AfterInit() override;
    void AfterShow() override;
    void Update(float deltaTime) override;

private:
    void MatchInfo();

    int64_t mBegan = 0;  // when the search began, in server time
    float mTurned = 0;   // seconds that the rings have turned
};

}  // namespace VurHotfixRunTime
