#pragma once
#include "framework/objects/Entity.h"
#include "tables/Codes.h"
#include "world/hud/HudPopup.h"

namespace VurHotfixRunTime {

// Shows popups over one unit: unit->HudPopupComponent()->Popup(EPopupType::Damage, 1234).
class UnitHudPopupComponent final : public VurHotfixFramework::Component {
public:
    void Awake(Unit* owner) { mOwner = owner; }
    void Update() override;
    void Dispose() override;
    void Popup(EPopupType type, int intValue = 0, const std::string& strValue = {});
    // Returns the assets of all popups, to be loaded with a scene (EABType::Misc).
    static std::vector<std::string> Assets();

private:
    Unit* mOwner = nullptr;
    std::vector<std::shared_ptr<HudPopupBase>> mHudPopupList;
};

}  // namespace VurHotfixRunTime
