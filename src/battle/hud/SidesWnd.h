#pragma once
#include "ui/framework/WindowBase.h"

namespace VurHotfixRunTime {

enum class EFightSide;
namespace UnitEvents {
struct AlterAttribute;
}

// Shows over a fight between players who leads each side, and how much health the whole side has left. It fills the
// nodes "AttackPlayer" and "DefensePlayer", made from the shared template FightSide; a mode's window adds other nodes.
class SidesWnd : public WindowBase {
public:
    bool IsLoadAsync() const override { return false; }

protected:
    SidesWnd() { SetWindowType(EWindowType::Main); }
    void AfterShow() override;

private:
    void InitFightingInfo();
    void RefreshHp();
    void OnAlterAttribute(const UnitEvents::AlterAttribute& event);

    std::array<int64_t, 2> mMaxHp{};  // health of each side when the fight began
};

}  // namespace VurHotfixRunTime
