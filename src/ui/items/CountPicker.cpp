#include "ui/items/CountPicker.h"

#include <charconv>

#include "engine/Node.h"
#include "engine/ui/Controls.h"
#include "ui/framework/PointerListener.h"
#include "ui/widgets/PressAndHold.h"

namespace VurHotfixRunTime {

void CountPicker::Use(engine::Node* below) {
    engine::Node* field = below ? below->Find("InputField") : nullptr;
    mField = field ? field->Get<engine::InputField>() : nullptr;
    if (!mField) return;
    mField->onChanged.Set([this](const std::string& text) { OnTyped(text); });
    mField->onEndEdit.Set([this](const std::string&) { Write(); });
    for (const auto& [name, by] : {std::pair("Add_Btn", 1), std::pair("Less_Btn", -1)}) {
        engine::Node* button = below->Find(name);
        if (!button) continue;
        PointerListener::SetClick(button, [this, by] { Step(by); });
        PointerListener::Get(button)->down.Set([this](auto&) { mMayTell = mCount >= mMost; });
        OnHoldRepeat(button, 0.4f, 0.06f, [this, by] {
            if (by < 0 || mCount < mMost || std::exchange(mMayTell, false)) Step(by);
        });
    }
}

void CountPicker::Show(int least, int most, int count) {
    mLeast = least;
    mMost = std::max(least, most);
    Set(std::clamp(count, mLeast, mMost));
    Write();
}

void CountPicker::Step(int by) {
    if (by > 0 && mCount >= mMost) {
        if (mTooMany) mTooMany();
        return;
    }
    Set(std::max(mCount + by, mLeast));
    Write();
}

// Takes a typed number. An empty field counts as the least one, and is filled in when the player leaves it.
void CountPicker::OnTyped(const std::string& text) {
    int64_t typed = 0;
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), typed);
    const bool isTooMany = error == std::errc::result_out_of_range || typed > mMost;
    Set(static_cast<int>(std::clamp<int64_t>(isTooMany ? mMost : typed, mLeast, mMost)));
    if (isTooMany) Write();
}

void CountPicker::Set(int count) {
    mCount = count;
    if (mChanged) mChanged(count);
}

void CountPicker::Write() {
    if (mField) mField->SetText(std::to_string(mCount), false);
}

}  // namespace VurHotfixRunTime
