#pragma once
#include "standard.h"

namespace engine {

// What goes on by itself while it is active: the frame loop ticks it after all updates and before drawing.
class Moving {
public:
    Moving() = default;
    Moving(const Moving&) {}
    Moving& operator=(const Moving&) { return *this; }
    virtual ~Moving() { StopMoving(); }
    virtual void Advance(float seconds) = 0;
    virtual void Tick();  // Advance by the frame's scaled time

protected:
    void StartMoving();
    void StopMoving();

private:
    bool mListed = false;
};

}  // namespace engine
