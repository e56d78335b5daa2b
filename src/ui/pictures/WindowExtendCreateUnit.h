#pragma once
#include "ui/framework/WindowBase.h"
#include "ui/pictures/WindowModel.h"

namespace VurHotfixRunTime {

// The base of windows that show units and pets. They stand above the window's pictures, fade in once they are loaded
// and go when it closes: make them in AfterShow.
//
//   mHero = CreateUnit(unitId, Find("Unit_Root"), skinId);
class WindowExtendCreateUnit : public WindowBase {
public:
    enum class ECreateUnitType { Invalid = 0, CreateTeam = 1, CreateRole = 2 };
    static constexpr int UNIT_ORDER = 5, PET_ORDER = 5;

    WindowModel* CreateUnit(uint32_t unitId, engine::Node* parentGo, uint32_t skinId = 0,
                            ECreateUnitType createUnitType = ECreateUnitType::Invalid,
                            const std::string& animationName = "idle_nat");
    // Shows a pet in one of its stages of evolution, counted from 0.
    WindowModel* CreatePet(int petId, int phase, engine::Node* parentGo);
    void DestroyUnit(const WindowModel* unit);
    void DestroyPet(const WindowModel* pet);

protected:
    // These run when a figure has loaded; the base lets it appear.
    virtual void OnUnitAnimationLoaded(WindowModel& unit) { unit.FadeIn(); }
    virtual void OnPetAnimationLoaded(WindowModel& pet) { pet.FadeIn(); }
    void ReSortOrder() override;
    void BeforeClose() override;
    void BeforeDestory() override;

private:
    std::vector<std::unique_ptr<WindowModel>> mUnitList, mPetList;
};

}  // namespace VurHotfixRunTime
