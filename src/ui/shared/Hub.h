#pragma once
#include "engine/Registered.h"
#include "framework/Game.h"
#include "tables/Codes.h"

// What a feature adds to the hub over the town, each in its own .cpp; the hub itself knows none of them.
namespace VurHotfixRunTime {

// Marks a button while the feature has something new to show:
//
//   const RedDot sUnread{"RT/ButtonList/Button_Email/Alert", [] { return Game::Get<MailController>().HasUnread(); }};
struct RedDot : engine::Registered<RedDot> {
    RedDot(const char* path, bool (*isOn)()) : path(path), isOn(isOn) {}
    // Whoever may have changed one calls this; an open hub asks them all again.
    static void Refresh() { Game::EventMgr().Fire(Changed{}); }

    struct Changed {};
    const char* path;  // below the hub
    bool (*isOn)();
};

// A feature's button, named as its node. It is hidden while its part of the game is locked, and while the feature says
// so; an open hub asks once a second:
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
    struct Ways {
        const char* name;
        void (*press)() = nullptr;
        std::optional<Unlock> unlock = {};
        std::optional<Build_Bubble> reminder = {};  // what its red dot tells
        bool (*isShown)() = nullptr;                // while there is something behind it
        std::string (*text)() = nullptr;            // what there is to say, in its "Text"
        bool (*isCalling)() = nullptr;              // its "EffectRoot" shines
    };
    explicit HubButton(Ways ways) : ways(std::move(ways)) {}

    const Ways ways;
};

// Runs whenever the player is back in the town:
//
//   const InTown sIdle{[] { Game::Get<TaskController>().IdleTask(); }};
struct InTown : engine::Registered<InTown> {
    explicit InTown(void (*wake)()) : wake(wake) {}

    void (*wake)();
};

// Opens a window that nobody has asked for. The hub asks who has a reason when the player comes back to the town, and
// lets one after the other greet him while he has nothing else before him; greet tells whether its window opened:
//
//   const Greeting sGreeting{[] { return Sign().IsDue(); }, [] { return Sign().OpenSign(); }};
struct Greeting : engine::Registered<Greeting> {
    Greeting(bool (*isDue)(), bool (*greet)()) : isDue(isDue), greet(greet) {}
    struct Changed {};  // fired when there may be a reason while the player is in the town

    bool (*isDue)();
    bool (*greet)();
};

}  // namespace VurHotfixRunTime
