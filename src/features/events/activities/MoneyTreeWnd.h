#pragma once
#include "framework/commands/SendOnce.h"
#include "ui/framework/WindowBase.h"
#include "ui/lists/Rows.h"

namespace VurHotfixRunTime {

struct ActTreePayEvent;

// The money tree: the player puts gold in and turns one of the cards, which says how many times the gold comes back.
class MoneyTreeWnd final : public WindowBase {
public:
    MoneyTreeWnd() { SetWindowType(EWindowType::Tips); }

protected:
    void AfterInit() override;
    void AfterShow() override;

private:
    void RefreshWnd();
    void RefreshMoney();
    void RefreshRecord();
    void ShowTimeLeft();
    void SetInputState(bool isIn);
    engine::Node* Card(size_t place) const;
    void ShowCards(const char* side, bool isShown);
    void OnInput();
    void OnPick(int card);
    void OnActTreePay(const ActTreePayEvent& event);

    Rows mSteps;
    bool InputState = false;  // true once gold is put in, until a card is chosen
    SendOnce mPick;           // ignores a second card, which would cost gold again
};

}  // namespace VurHotfixRunTime
