#pragma once
#include "practice/Speaker.h"
#include "practice/fight/Fight.h"
#include "protocol/Units.h"

namespace Msg {
struct BattleOwnerInfo;
struct FightInfoDef;
}  // namespace Msg

namespace practice {

class Player;
class Server;

// A fight and its players. A round is played as soon as every player has chosen, and all players hear of it. A dungeon
// run is a Battle; any other mode calls LetFight with both sides, and says what the outcome brings. Where players stand
// on both sides, each sees his own side as the attackers.
//
//   LetFight(player, Team(player), {Monster(3002, 10, 1'000'001)}, [](Player& player, const Fight& fight) {
//       if (fight.GetState() == Fight::State::Won) ...  // the fight is over, its player has heard of it
//   });
struct Battle : Speaker {
    // A player's part in the battle.
    struct Share {
        Msg::SetModeType mode{};  // how much the player decides himself
        bool isReady = false;     // the player has loaded the map, or leaves the round to his units
        bool isPaused = false;    // the player is in the town and may come back
    };
    virtual ~Battle() = default;
    virtual Share& Of(const Player& player) = 0;
    // Returns the players whose characters take part, without neighbours.
    virtual std::vector<Player*> Players() const = 0;
    virtual void Finish(Player& player, const Fight& fight) = 0;
    virtual void GiveUp(Player& player) {}
    // Continues after a player has left or gone to the town: nobody waits for him. Without players the battle pauses.
    virtual void GoOn();
    // Returns the player who owns a side, as clients show him; null: they show nobody.
    virtual std::shared_ptr<Msg::BattleOwnerInfo> LeaderOf(const Fight::Side& side) const { return nullptr; }

    bool IsThere(const Player& player);
    std::vector<Player*> Present();
    void Pause(Player& player);

    using Speaker::Send;
    void Send(uint8_t first, uint8_t second, const Msg::Message& message) override;

    void Begin(Server& server, const Fight::Side& attackers, const Fight::Side& defenders);
    std::shared_ptr<Msg::FightInfoDef> SeenBy(const Player& player) const;  // shows only units that still stand
    // Plays a round if every player has chosen. `player` was the last to choose.
    void PlayRound(Player& player);
    // Makes the next round one of this kind (practice/fight/Kinds.h), or makes the server do something odd; false when
    // the word is unknown.
    bool OrderRound(const std::string& kind);

    std::unique_ptr<Fight> fight;  // null between fights

private:
    std::shared_ptr<Msg::FightInfoDef> Seen(bool isAttacker) const;  // the fight as attackers or defenders see it
    const Fight::Side& SideOf(const Player& player) const;
    Fight::Side Standing(const Player& player) const;  // the player's units that still fight
    bool HasDecided(const Player& player);
    bool IsOnlyWatched();
    void TellAbsent();
    void TellEnd();
};

// Returns the battle to which the player's choices go, or null.
std::shared_ptr<Battle> BattleOf(const Player& player);
// Says whether the player fights the world's or the guild's boss.
bool IsAtBoss(const Player& player);

using Outcome = std::function<void(Player&, const Fight&)>;
// Begins a fight. How much the player decides himself can change during it: BattleOf(player)->Of(player).mode.
void LetFight(Player& player, const Fight::Side& own, const Fight::Side& enemies, Outcome outcome,
              Msg::SetModeType mode = Msg::SetModeType::SemiManual);
// Plays all rounds at once, for a client that only shows them.
void LetWatch(Player& player, const Fight::Side& own, const Fight::Side& enemies, Outcome outcome);
// Gives up the player's fight; returns false if he has none.
bool LeaveFight(Player& player);

}  // namespace practice
