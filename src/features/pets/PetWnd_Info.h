#pragma once
#include "ui/lists/TagTool.h"
#include "ui/pictures/WindowExtendCreateUnit.h"

namespace VurHotfixRunTime {

class PetData;
struct PetEvolveEvent;
struct PetStarEvent;
class WndPlayEffectComponent;

// The shown pet: its figure, what it can do, and beside it the pages where it is chosen, fed and raised.
class PetWnd_Info final : public WindowExtendCreateUnit {
public:
    void InitData(int tab) { m_TabIndex = tab; }

protected:
    void AfterInit() override;
    void InitSubWindow() override;
    void AfterShow() override;
    void BeforeClose() override;
    void Update(float deltaTime) override;
    void OnPetAnimationLoaded(WindowModel& model) override;

private:
    void OpenState();
    void ShowChildWnd(int tab);
    void TabPetData(int step);
    void CreatPet();
    void RefreshBaseData();
    void RefreshFidelity(const PetData& pet);
    void RefreshSkills(const PetData& pet);
    void OnPetChange();
    void OnPetStar(const PetStarEvent& event);
    void OnPetEvolve(const PetEvolveEvent& event);
    void OnEvolution();

    std::optional<TagTool> m_Tab;
    int m_TabIndex = 0;
    const WindowModel* m_PetAnimation = nullptr;
    WndPlayEffectComponent* m_EffectComponent = nullptr;
    float mNoticeIn = 0;  // seconds until the new star is announced
    int mRisen = 0;       // the pet that has won the star
};

}  // namespace VurHotfixRunTime
