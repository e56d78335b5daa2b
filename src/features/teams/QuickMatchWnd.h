#pragma once
#include "ui/framework/WindowBase.h"

namespace VurHotfixRunTime {

// While the server looks for team mates: who was found, the rings of the free places turning, how long it has taken.
class QuickMatchWnd final : public WindowBase {
protected:
    void AfterInit() override;
    void AfterShow() override;
    void Update(float deltaTime) override;

private:
    void MatchInfo();

    int64_t mBegan = 0;  // server time
    float mTurned = 0;   // seconds that the rings have turned
};

}  // namespace VurHotfixRunTime
