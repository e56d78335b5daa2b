#pragma once
#include "standard.h"

namespace VurHotfixRunTime {

struct L2C_ReEnterGame;

// Brings the player back when the game server is there again after a loss: into the game with the same role, or to the
// login. LeaveGame is the one way out of a game, whoever ends it.
class ReconnectHelper {
public:
    // True from the server's consent to enter the game until the log-out.
    static inline bool IsInGame = false;

    static void StartReEnterGame();
    static void ReEnterGameSucceed();
    static void ReEnterGameFail(const std::string& token);
    // Leads to a new login, because the server does not accept the token of the last login: it may have run out.
    static void OnLoginRefused();
    // Closes the waiting window, as the server refuses the role. In a game, also opens the login and returns true.
    static bool OnEnterRefused();
    // Leads to the login, and forgets all of the player and his account but what is stored on this device.
    static void LeaveGame();
    // Leaves the game, or goes back to the list of servers, because the player gives up on the server.
    static void GiveUp();
    static bool CanGiveUp();
    // Leads to the login, because the game was sent to a scene that does not exist.
    static void ReUnknownErrorOccurs();

private:
    static void Ask(int textId, std::function<void()> goOn);
    static void TryReEnterGame(const std::string& token);
    static void BackToLogin(int textId);
};

}  // namespace VurHotfixRunTime
