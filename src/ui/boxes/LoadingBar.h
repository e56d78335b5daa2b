#pragma once

namespace VurHotfixRunTime {

// How full a bar is that stands before a wait of unknown length: it creeps up to some point and stays there until
// everything is loaded; then it fills.
class LoadingBar {
public:
    void Start();
    float Step(bool isLoaded);  // once a frame; 1 is full
    bool IsFull() const;        // and was seen to be

private:
    float mProgress = 0, mCreepsTo = 0;  // percent
};

}  // namespace VurHotfixRunTime
