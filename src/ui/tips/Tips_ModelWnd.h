#pragma once
#include "ui/tips/CardFigure.h"

struct ItemBase;

namespace VurHotfixRunTime {

// Shows what the card of a follower or a pet gives: figure, name, skills. ShowWindow<Tips_ModelWnd>(itemBase).
class Tips_ModelWnd final : public WindowExtendCreateUnit {
public:
    Tips_ModelWnd() { SetWindowType(EWindowType::Tips); }
    void InitData(const ::ItemBase* itemBase) { m_ItemBase = itemBase; }

protected:
    void AfterInit() override;
    void AfterShow() override;

private:
    void ShowSkills(int key);

    const ::ItemBase* m_ItemBase = nullptr;
    CardFigure mFigure;
    std::vector<engine::Node*> m_SkillGOs;
};

}  // namespace VurHotfixRunTime
