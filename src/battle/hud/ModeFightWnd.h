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

// Frames a fight outside of the dungeons: who acts and his skills, the time left, who decides, how fast the fight
// plays, the way out. A mode's window implements what it sends to the mode's server:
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
    virtual void GoAway();           // called after TellLeaving: leads to the town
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
