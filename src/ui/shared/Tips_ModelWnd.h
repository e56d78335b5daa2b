#pragma once
#include "ui/widgets/WindowExtendCreateUnit.h"

struct ItemBase;

namespace engine {
class Text;
}

namespace VurHotfixRunTime {

// What the card of a follower or a pet gives: the figure, its name and skills. ShowWindow<Tips_ModelWnd>(itemBase).
class Tips_ModelWnd final : public WindowExtendCreateUnit {
public:
    Tips_ModelWnd() { SetWindowType(EWindowType::Tips); }
    void InitData(const ::ItemBase* itemBase) { m_ItemBase = itemBase; }

protected:
    void AfterInit() override;
    void AfterShow() override;
    void BeforeClose() override;

private:
    bool ShowUnit(int key);
    bool ShowPet(int key);
    void ShowSkills(int key);
    void DropModel();

    const ::ItemBase* m_ItemBase = nullptr;
    engine::Node *m_UnitScaler = nullptr, *m_PetScaler = nullptr;
    engine::Text* m_Name = nullptr;
    const WindowModel *m_Unit = nullptr, *m_PetAnim = nullptr;
    std::vector<engine::Node*> m_SkillGOs;
};

}  // namespace VurHotfixRunTime
