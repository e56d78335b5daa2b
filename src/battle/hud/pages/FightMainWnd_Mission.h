#pragma once
#include "ui/framework/WindowBase.h"

namespace VurHotfixRunTime {

// Shows the run's aim, the progress towards it, and the exit button.
class FightMainWnd_Mission final : public WindowBase {
public:
    bool IsLoadAsync() const override { return false; }

protected:
    void AfterInit() override;
    void AfterShow() override;
    void BeforeClose() override { EndQuestion(); }

private:
    void RefreshTask();
    void AskToLeave();
    void EndQuestion() { mQuestion = nullptr; }
    static void OnConfirmLeave();

    std::shared_ptr<const void> mQuestion;  // asks whether the player wants to leave
};

}  // namespace VurHotfixRunTime
