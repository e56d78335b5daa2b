#pragma once
#include "features/equipment/tips/Tips_EquipWnd.h"

namespace VurHotfixRunTime {

// A Tips_EquipWnd for callers that set its buttons in one call and the compared piece in another.
class TipsEquipWnd : public Tips_EquipWnd {
public:
    const char* BundleName() const override { return "Tips_EquipWnd"; }
    void SetBtn(TipsAction putOn, TipsAction putOut, TipsAction forging, TipsAction sell);
    void SetEquipCompared(EquipCompared compared) override;  // uses only comparedData, which may be null

protected:
    void AfterShow() override;

private:
    EquipCompared mCompared;
};

// The tip of a piece alone, without buttons.
class TipsEquipComparedWnd final : public TipsEquipWnd {};

}  // namespace VurHotfixRunTime
