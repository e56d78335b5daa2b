#pragma once
#include "ui/framework/WindowBase.h"
#include "ui/lists/Rows.h"

namespace VurHotfixRunTime {

// All pets that there are; the chosen one may go along into dungeons.
class PetWnd_List final : public WindowBase {
protected:
    void AfterInit() override;
    void AfterShow() override;

private:
    void OnPetUpdate();
    void ShowPet(engine::Node* cell, int index);
    void OnIntoBattle();
    void OnOutBattle();

    Rows m_PetScrollRect;
};

}  // namespace VurHotfixRunTime
