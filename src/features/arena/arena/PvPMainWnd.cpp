// The window around an arena fight: shows both sides, and can skip to the result.
#include "battle/fight/BattleQueue.h"
#include "battle/fight/FightingController.h"
#include "battle/hud/SampleFight.h"
#include "battle/hud/SidesWnd.h"
#include "ui/Window.h"
#include "world/events/FightingCtrlEvents.h"
#include "world/events/FightingEvents.h"

namespace VurHotfixRunTime {

class PvPMainWnd final : public SidesWnd {
public:
    const char* BundleName() const override { return "PvPAutoMainWnd"; }

protected:
    void AfterInit() override {
        RegisterEventClick("SkipBtn", [] { Game::Get<FightingController>().LeaveFight(); });
    }
    void AfterShow() override {
        SidesWnd::AfterShow();
        Listen<FightingCtrlEvents::NoticeRoundReportEvent>(&PvPMainWnd::OnRound);
        Listen<FightingEvents::FightingFinishEvent>(&PvPMainWnd::OnFightFinish);
        SetActive("SkipBtn", true);
        mRounds = 0;
        ShowRound();
    }

private:
    void OnFightFinish() { SetActive("SkipBtn", false); }
    void OnRound() {
        ++mRounds;
        ShowRound();
    }
    // Shows the number of the round, and a bar of the rounds that still wait in the queue.
    void ShowRound() {
        const int left = Game::Get<BattleQueue>().RoundsWaiting();
        SetText("Text_Countdown", mRounds);
        ShowRatio(Find<engine::Image>("Image_Countdown"), left, std::max(left + mRounds, 1));
    }

    int mRounds = 0;  // rounds shown so far
};
static const auto sType = Describe<PvPMainWnd, WindowBase>();
static const SampleWindow<PvPMainWnd> sSample{[] {
    BeginSampleFight({{1020, "白露"}, {2001, "阿灰"}});
    Game::WindowsMgr().ShowWindow<PvPMainWnd>();
}};

}  // namespace VurHotfixRunTime
