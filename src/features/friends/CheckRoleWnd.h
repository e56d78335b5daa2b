/*
 * Declares a tips window that is handed one L2C_ViewPlayerData message through InitData and keeps
 * it for the hooks that run as the window opens and closes.
 */
#pragma once
#include "features/equipment/WornEquip.h"
#include "features/friends/StartTalk.h"
#include "ui/pictures/WindowExtendCreateUnit.h"

namespace Msg {
struct L2C_ViewPlayerData;
}

namespace VurHotfixRunTime {

// Shows another player: his figure, what he wears, his state and his attributes.
class CheckRoleWnd final : public WindowExtendCreateUnit {
public:
    using Player = std::shared_ptr<Msg::L2C_ViewPlayerData>;
    CheckRoleWnd() { SetWindowType(EWindowType::Tips); }
    void InitData(const Player& player) { PlayerData = player; }

protected:
    void AfterInit() override;
    void AfterShow() override;
    void BeforeClose() override;

private:
    void AskToBeFriend();

    // Shared ownership: the message lives at least as long as the window holds it.
    Player PlayerData;
    PersonInfo mPerson;
    WornEquip mEquips;
    WindowModel* mUnit = nullptr;
    StartTalk mTalk{this};
};

}  // namespace VurHotfixRunTime
