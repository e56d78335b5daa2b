#pragma once
#include "ui/framework/WindowBase.h"
#include "ui/widgets/UITypewriter.h"

namespace VurHotfixRunTime {

// The way into another life. After a story the player chooses: a lineage begins anew with any class, a break keeps his
// class and level for a price. In the first life there is only the lineage.
class lineageWnd final : public WindowBase {
public:
    lineageWnd() { SetWindowType(EWindowType::Tips); }
    bool IsLoadAsync() const override { return false; }

protected:
    void AfterInit() override;
    void AfterShow() override;
    void Update(float deltaTime) override { mWriter.Update(deltaTime); }

private:
    void OnClick();
    void ShowLine();
    void AskPlayer();
    void Confirm(bool isBreak);
    void Decline();

    UITypewriter mWriter{0.05f};
    int mStep = 0;  // the story's line that is shown
};

}  // namespace VurHotfixRunTime
