#include "battle/hud/ModeFightWnd.h"
#include "features/modes/worldboss/WorldBossController.h"
#include "ui/Window.h"
#include "world/events/FightingEvents.h"

namespace VurHotfixRunTime {

namespace {
WorldBossController& Boss() { return Game::Get<WorldBossController>(); }
}  // namespace

// The window with the controls on the square before the world's boss, and in the fight against the boss.
class WorldBossMainBaseWnd final : public ModeFightWnd {
public:
    WorldBossMainBaseWnd() : ModeFightWnd(EProcedureType::WorldBoss) {}

protected:
    void TellMode(Msg::SetModeType mode) override { Boss().C2L_WbSetMode(mode); }
    void TellLeaving() override { Boss().C2L_LeaveWb(); }
    void AfterShow() override {
        ModeFightWnd::AfterShow();
        Listen<FightingEvents::FightingStartEvent>(&WorldBossMainBaseWnd::ShowParts);
        Listen<WbStartEvent>(&WorldBossMainBaseWnd::ShowPlayer);
        for (const char* part : kParts) SetActive(part, false);
    }

private:
    static constexpr const char* kParts[]{"ChildWnd", "Corners"};  // nodes hidden before the fight
    void ShowParts() {
        for (const char* part : kParts) SetActive(part, true);
    }
    // Fills the window again, as the player's data may come only after it has opened.
    void ShowPlayer() { Show(); }
};
static const auto sType = Describe<WorldBossMainBaseWnd, WindowBase>();

}  // namespace VurHotfixRunTime
