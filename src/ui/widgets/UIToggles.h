#pragma once
#include "engine/Node.h"

// Switches made of plain pictures. Not in use: the game's switches are engine::Toggle.
namespace VurHotfixRunTime {

// A switch that is on while its picture "mask" shows.
class UISimpleToggle {
public:
    UISimpleToggle() = default;
    UISimpleToggle(const UISimpleToggle&) = delete;
    UISimpleToggle& operator=(const UISimpleToggle&) = delete;

    void Init(engine::Node* toggleGo);
    bool Value() const { return mValue; }
    void SetValue(bool value);

private:
    engine::Ref<engine::Node> mMaskGo;
    bool mValue = false;
};

// A button for one quality in a filter. At a click the delegate returns whether the button is selected from now on.
class SelectQuality {
public:
    using SelectQualityDelegate = std::function<bool(int quality, bool select)>;
    SelectQuality(engine::Node* itemGo, int quality, SelectQualityDelegate qualityDelegate);
    SelectQuality(const SelectQuality&) = delete;
    SelectQuality& operator=(const SelectQuality&) = delete;

    const int Quality;
    bool InSelect() const { return mInSelect; }
    void Active(bool selected);
    void Reset() { Active(false); }

private:
    engine::Ref<engine::Node> m_Select;
    SelectQualityDelegate m_QualityDelegate;
    bool mInSelect = false;
};

}  // namespace VurHotfixRunTime
