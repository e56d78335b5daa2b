#pragma once
#include "engine/Registered.h"
#include "framework/Game.h"
#include "tables/Codes.h"

// The parts that features add to the hub over the town, each in its own .cpp; the hub itself names no feature.
namespace VurHotfixRunTime {

// Shows a red dot on a button of the hub while the feature has something new. Several features may share a dot:
//
//   const RedDot sUnread{"RT/ButtonList/Button_Email/Alert", [] { return Game::Get<MailController>().HasUnread(); }};
struct RedDot : engine::Registered<RedDot> {
    RedDot(const char* path, bool (*isOn)()) : path(path), isOn(isOn) {}
    // Makes an open hub ask for all red dots again. Call it when one may have changed.
    static void Refresh() { Game::EventMgr().Fire(Changed{}); }

    struct Changed {};
    const char* path;  // the path of the red dot's node below the hub
    bool (*isOn)();
};

// A feature's button in the hub, found by its node's name. It is hidden while its part of the game is locked, or while
// isShown returns false; an open hub asks once a second:
//
//   const HubButton sMail{{.name = "Button_Email", .press = [] { OpenWindow("MailWnd"); }}};
//   const HubButton sArena{{.name = "Button_Arena",
//                           .press = [] { OpenWindow("ArenaWnd"); },
//                           .unlock = {{ClientBuildingType::Arena}},
//                           .reminder = Build_Bubble::Arena}};
struct HubButton : engine::Registered<HubButton> {
    struct Unlock {
        ClientBuildingType type;
        int part = 0;
    };
    struct Options {
        const char* name;
        void (*press)() = nullptr;
        std::optional<Unlock> unlock = {};
        std::optional<Build_Bubble> reminder = {};  // the reminder that lights its red dot
        bool (*isShown)() = nullptr;                // false hides the button
        std::string (*text)() = nullptr;            // the words for its node "Text"
        bool (*isCalling)() = nullptr;              // true shows its node "EffectRoot"
    };
    explicit HubButton(Options options) : options(std::move(options)) {}

    const Options options;
};

// Runs whenever the player is back in the town:
//
//   const InTown sIdle{[] { Game::Get<TaskController>().IdleTask(); }};
struct InTown : engine::Registered<InTown> {
    explicit InTown(void (*wake)()) : wake(wake) {}

    void (*wake)();
};

// Opens a window that the player has not asked for. When he comes back to the town, the hub runs all greetings that are
// due, one after the other, while no other window is open; greet returns whether its window opened:
//
//   const Greeting sGreeting{[] { return Sign().IsDue(); }, [] { return Sign().OpenSign(); }};
struct Greeting : engine::Registered<Greeting> {
    Greeting(bool (*isDue)(), bool (*greet)()) : isDue(isDue), greet(greet) {}
    struct Changed {};  // fired in the town when a greeting may have become due

    bool (*isDue)();
    bool (*greet)();
};

}  // namespace VurHotfixRunTime
