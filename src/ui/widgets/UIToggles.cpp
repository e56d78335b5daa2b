#include "ui/widgets/UIToggles.h"

#include "startup/basics/Utility.h"
#include "ui/framework/PointerListener.h"

namespace VurHotfixRunTime {

void UISimpleToggle::Init(engine::Node* toggleGo) {
    if (!toggleGo) return;
    mMaskGo = toggleGo->Find("mask");
    SetValue(mValue);
    PointerListener::Get(toggleGo)->click.Add([this](auto&) { SetValue(!mValue); });
}

void UISimpleToggle::SetValue(bool value) {
    mValue = value;
    Utility::GameObj::SetActive(mMaskGo.get(), value);
}

SelectQuality::SelectQuality(engine::Node* itemGo, int quality, SelectQualityDelegate qualityDelegate)
    : Quality(quality), m_QualityDelegate(std::move(qualityDelegate)) {
    if (!itemGo) return;
    m_Select = itemGo->Find("Select");
    Active(false);
    PointerListener::Get(itemGo)->click.Set([this](auto&) {
        if (m_QualityDelegate) Active(m_QualityDelegate(Quality, mInSelect));
    });
}

void SelectQuality::Active(bool selected) {
    mInSelect = selected;
    if (m_Select) m_Select->SetLocalScale(selected ? engine::Vec3::One() : engine::Vec3{});
}

}  // namespace VurHotfixRunTime
