#pragma once
#include "ui/boxes/ILoadingWnd.h"
#include "ui/boxes/LoadingBar.h"
#include "ui/framework/WindowBase.h"

namespace engine {
enum class Ease;
}
namespace Msg {
struct FighterInfoDef;
}

namespace VurHotfixRunTime {

// Shows both players and their fighters on the way into a duel. Fades when the duel's scene is shown.
class CompetitionWnd_Loading final : public WindowBase, public ILoadingWnd {
public:
    CompetitionWnd_Loading() { SetWindowType(EWindowType::SystemNotice); }
    bool IsLoadAsync() const override { return false; }
    bool IsFinish() const override { return mProgress.IsFull(); }
    void SetIsResLoaded(bool isLoaded) override { mIsResLoaded = isLoaded; }

protected:
    void AfterInit() override;
    void AfterShow() override;
    void Update(float deltaTime) override;

private:
    void RefreshFighterInfo();
    void ShowFighter(engine::Node* block, const Msg::FighterInfoDef& fighter);
    void Slide(float from, float to, engine::Ease ease);
    void OnClose();

    float mPlace = 0;  // distance of the fighters' blocks from the middle
    LoadingBar mProgress;
    bool mIsResLoaded = false, mAreFightersShown = false;
};

}  // namespace VurHotfixRunTime
