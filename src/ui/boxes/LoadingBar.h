#pragma once

namespace VurHotfixRunTime {

// Moves the bar of a loading screen, whose wait has an unknown length: the bar creeps up to some point and stays there
// until everything is loaded; then it fills.
class LoadingBar {
public:
    void Start();
    float Step(bool isLoaded);  // runs once a frame; returns 1 for a full bar
    bool IsFull() const;        // true when the player has seen the full bar

private:
    float mProgress = 0, mCreepsTo = 0;  // percent: what the bar shows, and where it waits
};

}  // namespace VurHotfixRunTime
