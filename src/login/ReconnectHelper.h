#pragma once
#include "standard.h"

namespace VurHotfixRunTime {

struct L2C_ReEnterGame;

// What happens when the game server is back after a loss: into the game again with the same role, or to the login. And
// the one way out of a game, whoever ends it.
class ReconnectHelper {
public:
    // From the server's consent to enter the game until the log-out.
    static inline bool IsInGame = false;

    static void StartReEnterGame();
    static void ReEnterGameSucceed();
    static void ReEnterGameFail(const std::string& token);
    // The server does not take the proof of the login, or no more: it may have run out. Leads to a new login.
    static void LoginRefused();
    // The server does not let the role in: nobody waits any longer. True when that ended a game and leads to the login.
    static bool EnterRefused();
    // To the login. Nothing of the player and his account stays but what this device keeps.
    static void Leave();
    // The player gives up on the server: out of the game, or back to the list of servers if there is one yet.
    static void GiveUp();
    static bool CanGiveUp();
    // A scene was to be entered that there is not.
    static void ReUnknownErrorOccurs();

private:
    static void Ask(int textId, std::function<void()> goOn);
    static void TryReEnterGame(const std::string& token);
    static void BackToLogin(int textId);
};

}  // namespace VurHotfixRunTime
