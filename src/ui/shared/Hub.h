#pragma once
#include "engine/Registered.h"
#include "framework/Game.h"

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

// Shows a button only while its feature has something behind it, writes in its "Text" what there is to say, and lets
// its "EffectRoot" shine while the player is called there. An open hub asks once a second:
//
//   const HubSight sSeven{"Button_Seven", [] { return Game::Get<SevenDayController>().IsSevenDay; }};
struct HubSight : engine::Registered<HubSight> {
    HubSight(const char* button, bool (*isShown)(), std::string (*text)() = nullptr, bool (*isCalling)() = nullptr)
        : button(button), isShown(isShown), text(text), isCalling(isCalling) {}

    const char* button;
    bool (*isShown)();
    std::string (*text)();
    bool (*isCalling)();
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
