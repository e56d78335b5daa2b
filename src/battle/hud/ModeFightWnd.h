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
namespace FightingEvents {
struct ReleaseSkillCountdownEvent;
}

// Around a fight outside of the dungeons: who acts and his skills, the time left, who decides, how fast it plays, the
// way out. A mode's window says what its server wants to hear:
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
    virtual void TellLeaving() = 0;  // the player has confirmed it; he is brought to the town
    void AfterInit() override;
    void InitSubWindow() override;
    void AfterShow() override;
    void Update(float deltaTime) override;

private:
    void SetMode(Msg::SetModeType mode);
    void Refresh();
    void SwitchHosting();
    void SwitchManual();
    void SwitchSpeed();
    void AskToLeave();
    void OnCountdown(const FightingEvents::ReleaseSkillCountdownEvent& event);
    void OnFightingStart();
    void OnChat(const ChatEvent::ChatBroadcastEvent& event);

    const EProcedureType mMode;
    Msg::SetModeType mByHand{};  // before hosting
    double mNextChoice = 0;      // 0: nobody is asked to choose
};

}  // namespace VurHotfixRunTime
