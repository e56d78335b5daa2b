#pragma once
#include "login/roles/ClassSlot.h"
#include "ui/framework/WindowBase.h"

namespace VurHotfixRunTime {

namespace CharacterDataCtrlEvents {
struct NotifyModifyCharacterDataEvent;
}

// The page of the roles' window where the class of the next life is chosen.
class CreateRole_Reincarnation final : public WindowBase {
protected:
    void AfterInit() override;
    void AfterShow() override;
    void BeforeClose() override;

private:
    void OnModify(const CharacterDataCtrlEvents::NotifyModifyCharacterDataEvent& event);
    void Select(size_t index);
    void OnReincarnation();

    std::vector<ClassSlot> mCreateRoles;
    int SelectID = 0;
};

}  // namespace VurHotfixRunTime
