#pragma once
#include "ui/framework/WindowBase.h"
#include "ui/lists/Rows.h"

namespace Msg {
struct BattlePetData;
}  // namespace Msg

namespace VurHotfixRunTime {

// Shows the pet that goes along into fights; a touch tells what it does.
class FightMainWnd_Pet final : public WindowBase {
public:
    FightMainWnd_Pet() { SetWindowType(EWindowType::Main); }
    void InitData(const std::shared_ptr<Msg::BattlePetData>& pet) { petdata = pet; }

protected:
    void AfterInit() override;
    void AfterShow() override;

private:
    std::shared_ptr<Msg::BattlePetData> petdata;
};

// Lists the two skills of the pet that goes along.
class BuffTipsWndPet final : public WindowBase {
public:
    const char* BundleName() const override { return "BuffTipsWnd_Pet"; }
    void InitData(const std::shared_ptr<Msg::BattlePetData>& pet) { PetData = pet; }

protected:
    void AfterInit() override;
    void AfterShow() override;

private:
    std::shared_ptr<Msg::BattlePetData> PetData;
    Rows mSkills;
};

}  // namespace VurHotfixRunTime
