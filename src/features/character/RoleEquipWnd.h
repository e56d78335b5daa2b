#pragma once
#include "features/character/CharacterDataCtrlEvents.h"
#include "features/equipment/WornEquip.h"
#include "features/inventory/BagWndEvent.h"
#include "ui/pictures/WindowExtendCreateUnit.h"
#include "ui/shared/WaitButton.h"

namespace engine {
class InputField;
}

namespace VurHotfixRunTime {

// A page of the bag: the player's figure, the equipment that he wears, his name and his fight value. The name can be
// changed here.
class RoleEquipWnd final : public WindowExtendCreateUnit {
public:
    const char* BundleName() const override { return "RoleEequipWnd"; }

protected:
    void AfterInit() override;
    void AfterShow() override;
    void BeforeClose() override;

private:
    void RefreshRole();
    void ShowFigure();
    void OnModify(const CharacterDataCtrlEvents::NotifyModifyCharacterDataEvent& event);
    void OnBagUpdate(const BagWndEvent::BagUpdateData& event);
    void ShowWorn() { mWorn.Show(EquipOwner::kPlayer); }

    void OpenRename(bool isOpen);
    void OnRenameAffirm();
    void OnChangeName(const CharacterDataCtrlEvents::ChangeNameEvent& event);

    WornEquip mWorn;
    WindowModel* mUnit = nullptr;
    engine::InputField* mNewName = nullptr;
    WaitButton mRename;
};

}  // namespace VurHotfixRunTime
