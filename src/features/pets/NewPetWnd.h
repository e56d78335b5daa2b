#pragma once
#include "ui/items/ItemBox.h"
#include "ui/pictures/WindowExtendCreateUnit.h"

namespace Msg {
struct L2C_PetCall;
}

namespace VurHotfixRunTime {

class WndPlayEffectComponent;

// Shows what summoning pets has brought: each new pet by itself, then everything together.
class NewPetWnd final : public WindowExtendCreateUnit {
public:
    NewPetWnd() { SetWindowType(EWindowType::Tips); }
    void InitData(const std::shared_ptr<const Msg::L2C_PetCall>& call) { m_PetCall = call; }

protected:
    void AfterInit() override;
    void AfterShow() override;
    void BeforeClose() override;
    void Update(float deltaTime) override;

private:
    void ShowItems();
    void RefreshPetModle();  // shows the next new pet; after the last one, everything that came
    void OnSkipOrClose();

    std::shared_ptr<const Msg::L2C_PetCall> m_PetCall;
    ItemBoxes mItems;
    std::vector<int> mNewPets;  // rows of PetBase
    size_t m_CurrentIndex = 0;  // place of the next pet in mNewPets
    float m_DeltaTime = 0;      // seconds since the shown pet appeared
    const WindowModel* m_PetAnimation = nullptr;
    WndPlayEffectComponent* WndPlayEffect = nullptr;
};

}  // namespace VurHotfixRunTime
