#pragma once
#include "standard.h"

namespace engine {
class InputField;
class Node;
}  // namespace engine

namespace VurHotfixRunTime {

// Lets the player choose a number: in a field to type in, or with plus and minus buttons that repeat while held.
//
//   mCount.Use(gameObject());                                     // "InputField", "Add_Btn" and "Less_Btn" below it
//   mCount.OnChange([this](int count) { SetText("CostText", count * mPrice); });
//   mCount.Show(1, held);                                         // in AfterShow; tells the first count at once
class CountPicker {
public:
    CountPicker() = default;
    CountPicker(const CountPicker&) = delete;  // the buttons hold a pointer to this picker
    CountPicker& operator=(const CountPicker&) = delete;

    void Use(engine::Node* below);
    void OnChange(std::function<void(int count)> changed) { mChanged = std::move(changed); }
    // Sets a handler that runs once when plus is pressed at the largest number. A hold that reaches it just ends there.
    void OnTooMany(std::function<void()> tooMany) { mTooMany = std::move(tooMany); }

    // Lets the player choose from `least` to `most`. Begins with `count`, or with `least`.
    void Show(int least, int most) { Show(least, most, least); }
    void Show(int least, int most, int count);
    int Count() const { return mCount; }

private:
    void Step(int by);
    void OnTyped(const std::string& text);
    void Set(int count);
    void Write();

    engine::InputField* mField = nullptr;
    int mLeast = 0, mMost = 0, mCount = 0;
    bool mMayTell = false;  // true while a hold that began at the largest number has not told so
    std::function<void(int count)> mChanged;
    std::function<void()> mTooMany;
};

}  // namespace VurHotfixRunTime
