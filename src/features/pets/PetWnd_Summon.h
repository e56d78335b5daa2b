#pragma once
#include "ui/framework/WindowBase.h"
#include "ui/items/CostLine.h"
#include "ui/shared/WaitButton.h"

struct PetCallBase;

namespace Msg {
enum class PetCallType : int32_t;
}

namespace VurHotfixRunTime {

// The page where pets are summoned: for copper, a few times a day, or with a whistle.
class PetWnd_Summon final : public WindowBase {
protected:
    void AfterInit() override;
    void AfterShow() override;

private:
    struct Call {
        Msg::PetCallType type;
        int calls, itemId, price;
    };
    void AddCall(const char* card, const char* row, Msg::PetCallType type);
    static Call CallOf(Msg::PetCallType type);
    void Refresh();
    void Ask(const Call& call);
    void OnPetSummon(const Call& call);

    std::vector<std::pair<Msg::PetCallType, std::unique_ptr<CostLine>>> mPrices;
    WaitButton mWait;
};

}  // namespace VurHotfixRunTime
