#pragma once
#include "features/equipment/WornEquip.h"
#include "ui/widgets/WindowExtendCreateUnit.h"

namespace engine {
class InputField;
}

namespace VurHotfixRunTime {

namespace CharacterDataCtrlEvents {
struct ChangeNameEvent;
struct NotifyModifyCharacterDataEvent;
}  // namespace CharacterDataCtrlEvents

// The character with what he wears, who can be given another name here: a page of PackWnd.
class RoleEquipWnd final : public WindowExtendCreateUnit {
public:
    const char* BundleName() const override { return "RoleEequipWnd"; }
    void RefreshDate();

protected:
    void AfterInit() override;
    void AfterShow() override;
    void BeforeClose() override;

private:
    void OnModify(const CharacterDataCtrlEvents::NotifyModifyCharacterDataEvent& event);
    void RefreshRole();
    void CreateUnit();
    void EquipTips(const WornEquip::Item& piece);

    void OpenRename(bool isOpen);
    void OnRenameAffirm();
    void OnChangeName(const CharacterDataCtrlEvents::ChangeNameEvent& event);

    WornEquip mEquips;
    WindowModel* mUnit = nullptr;
    engine::InputField* mNewName = nullptr;
};

}  // namespace VurHotfixRunTime
