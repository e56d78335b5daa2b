#pragma once
#include "ui/items/CostLine.h"
#include "ui/lists/Rows.h"
#include "ui/pictures/WindowExtendCreateUnit.h"
#include "ui/shared/WaitButton.h"

namespace VurHotfixRunTime {

class PetData;

// Shows the loyalty of the shown pet: the stages, what each adds to its talent, and how much was gained today.
class PetWnd_FidelityTips final : public WindowExtendCreateUnit {
public:
    PetWnd_FidelityTips() { SetWindowType(EWindowType::Tips); }

protected:
    void AfterInit() override;
    void AfterShow() override;

private:
    void Refresh();
    void RefreshByPetData(const PetData& pet);
    void RefreshByAddition(const PetData& pet);
    void OnBreak();

    Rows m_FidelityStages;
    CostLine m_BreakItem;
    WaitButton mWait;
};

}  // namespace VurHotfixRunTime
