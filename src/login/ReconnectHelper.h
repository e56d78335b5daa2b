#pragma once
#include "standard.h"

namespace VurHotfixRunTime {

struct L2C_ReEnterGame;

// What happens when the game server is back after a loss: into the game again with the same role, or to the login.
class ReconnectHelper {
public:
    // From the server's consent to enter the game until the log-out.
    static inline bool IsInGame = false;

    static void StartReEnterGame();
    static void ReEnterGameSucceed();
    static void ReEnterGameFail(const std::string& token);
    // The server does not let the role in: nobody waits any longer. True when that ended a game and leads to the login.
    static bool EnterRefused();
    // The player gives up on the server: out of the game to the login, out of that altogether.
    static void Leave();
    // A scene was to be entered that there is not.
    static void ReUnknownErrorOccurs();

    // A box with one button and a text by its id.
    static void Ask(int textId, std::function<void()> confirmed = {});

private:
    static void TryReEnterGame(const std::string& token);
    static void BackToLogin(int textId);
};

}  // namespace VurHotfixRunTime
