#pragma once
#include "framework/commands/Requests.h"
#include "ui/items/ItemBox.h"
#include "ui/lists/Rows.h"
#include "ui/people/UnitItem.h"
#include "ui/pictures/WindowExtendCreateUnit.h"

namespace VurHotfixRunTime {

// A member's health and pressure, in a mode that keeps values of its own for them.
struct LineUpState {
    float hp = 1, pressure = 0;  // from 0 to 1, where 1 is full
    bool isFallen = false;
};
// Shows a member's state on his portrait (template StateCell) or at his place; without a state, hides the bars.
void ShowLineUpState(engine::Node* node, const std::optional<LineUpState>& state);

// The rules that differ from mode to mode. Members are 1 or the character's own number for the player, else followers'
// RIds, and 0 where nobody stands.
struct LineUpMode {
    std::function<std::vector<int64_t>()> team;                    // returns the mode's line-up; empty while unknown
    std::function<void(const std::vector<int64_t>& team)> affirm;  // called when the player confirms this line-up
    bool mayPlayerLeave = false;                                   // the player can be removed, and is also listed
    bool asksBeforeClose = false;                                  // asks before changes are lost
    std::function<std::optional<LineUpState>(int64_t member)> state;
    std::string name;  // tells apart the modes that share one window
};

// The window where the player sets who fights beside him. A touch on a head in the list lets a follower join, the
// button at his place sends him away, and a figure dragged onto another one changes places with it. The window's
// template includes the shared template LineUp. A mode's window only states the mode's rules:
//
//   class ArenaFollowWnd final : public LineUpWnd {
//   public:
//       ArenaFollowWnd()
//           : LineUpWnd({.team = [] { return Game::Get<ArenaUIController>().Info().Displays; },
//                        .affirm = [](const auto& team) { Game::Get<ArenaUIController>().ReqArenaDisplaySet(team); }})
//                        {}
//   };
class LineUpWnd : public WindowExtendCreateUnit {
public:
    explicit LineUpWnd(LineUpMode mode) : mMode(std::move(mode)) {}

protected:
    void AfterInit() override;
    void AfterShow() override;
    void BeforeClose() override;
    void Update(float deltaTime) override;

    LineUpMode mMode;

private:
    struct Place {
        engine::Node* node;
        int64_t member = 0;  // the member shown at this place
        const WindowModel* figure = nullptr;
    };
    // The line-up that the player confirmed last. Until it is answered, the window shows it in place of the mode's.
    struct Affirmed {
        Requests::Wait answer;
        std::vector<int64_t> team;
    };
    void OnRefused(const RefusedEvent& event);
    void Refresh();
    void ShowPlace(Place& place, int64_t member);
    void ShowFollowers();
    void ShowHead(engine::Node* cell, int64_t member);
    std::optional<LineUpState> StateOf(int64_t member) const;
    bool Contains(int64_t member) const;

    void Add(int64_t member);
    void Remove(int64_t member);
    void DropOn(size_t from, const engine::Node* over);
    void OnTeamChange();
    void Affirm();
    void OnClose();

    std::vector<Place> mPlaces;                 // the first one stands in front
    std::vector<int64_t> mTeam;                 // members by place; free places come last
    std::vector<int64_t> mModeTeam;             // what mMode.team returned when the line-up was last shown
    std::map<std::string, Affirmed> mAffirmed;  // by the mode's name
    Rows mFollowers;
    UnitItems mHeads;
    bool mIsChanged = false;
};

}  // namespace VurHotfixRunTime
