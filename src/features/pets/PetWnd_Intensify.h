#pragma once
#include "features/pets/AuraSkill.h"
#include "features/pets/PetFeeding.h"
#include "ui/framework/WindowBase.h"
#include "ui/items/ItemBox.h"
#include "ui/shared/WaitButton.h"

namespace VurHotfixRunTime {

class PetData;

// The page that raises the shown pet: by feeding it, or by a star.
class PetWnd_Intensify final : public WindowBase {
public:
    void InitData(bool isLevel) { m_IsLevel = isLevel; }

protected:
    void AfterInit() override;
    void AfterShow() override;
    void BeforeClose() override;

private:
    void ShowIntensifyByData();
    void ShowStarIntensify(const PetData& pet);
    void RefreshBaseData(const PetData& pet);  // shows the next phase and the skill
    void OnStarUp();

    bool m_IsLevel = true;
    PetFeeding mFeeding;
    ItemBoxes m_StarMaterials;
    std::vector<std::pair<int, int>> m_SelectMaterialsDict;  // items and how many of each the next star takes
    AuraSkill m_AuraSkill;
    WaitButton mWait;
};

}  // namespace VurHotfixRunTime
