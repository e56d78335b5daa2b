#pragma once
#include "ui/framework/WindowBase.h"
#include "world/builders/ProcedureTypes.h"

namespace Msg {
enum class SetModeType : int32_t;
}

namespace VurHotfixRunTime {

namespace ChatEvent {
struct ChatBroadcastEvent;
}

// Shows the controls around a fight outside of dungeons: the acting unit's skills, the time left, mode, speed and exit.
// Each kind of fight derives its own window, which sends the mode and the player's leaving to the server:
//
//   class TowerFightMainBaseWnd final : public ModeFightWnd {
//   public:
//       TowerFightMainBaseWnd() : ModeFightWnd(EProcedureType::ExquisiteTower) {}
//   protected:
//       void TellMode(Msg::SetModeType mode) override { Game::Get<TowerController>().C2L_DailyTowerSetMode(mode); }
//       void TellLeaving() override { Game::Get<TowerController>().ReqLeaveDailyTowerFight(); }
//   };
class ModeFightWnd : public WindowBase {
public:
    explicit ModeFightWnd(EProcedureType mode) : mMode(mode) { SetWindowType(EWindowType::Main); }
    const char* BundleName() const override { return "PVPRealFightMainBaseWnd"; }

protected:
    virtual void TellMode(Msg::SetModeType mode) = 0;
    virtual void TellLeaving() = 0;  // called when the player has confirmed to leave
    virtual void GoAway();           // called after TellLeaving: goes to the town
    void AfterInit() override;
    void InitSubWindow() override;
    void AfterShow() override;
    void BeforeClose() override;

private:
    void Refresh();
    void SwitchManual();
    void SwitchSpeed();
    void AskToLeave();
    void OnFightingStart();
    void OnChat(const ChatEvent::ChatBroadcastEvent& event);

    const EProcedureType mMode;
};

}  // namespace VurHotfixRunTime
