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

// A fight and its players: a round is played as soon as none of them is waited for, and all hear of it. A dungeon run
// is one. Any other mode sets both sides against each other when its own request asks for it, and says what comes of
// it. Where players stand on both sides, each sees his own attack.
//
//   LetFight(player, Team(player), {Monster(3002, 10, 1'000'001)}, [](Player& player, const Fight& fight) {
//       if (fight.GetState() == Fight::State::Won) ...  // the fight is over, its player has heard of it
//   });
struct Battle : Speaker {
    // How a player takes part.
    struct Share {
        Msg::SetModeType mode{};  // how much he decides himself
        bool isReady = false;     // he has loaded the map, or leaves the round to his units
        bool isPaused = false;    // he is in the town and may come back
    };
    virtual ~Battle() = default;
    virtual Share& Of(const Player& player) = 0;
    // Whose characters take part; neighbours' and followers' have no player.
    virtual std::vector<Player*> Players() const = 0;
    virtual void Finish(Player& player, const Fight& fight) = 0;
    virtual void GiveUp(Player& player) {}
    // Somebody has gone, or is in the town: the others wait for him no more. Where nobody is left, the battle waits.
    virtual void GoOn();
    // Who leads a side, where the other one is to know.
    virtual std::shared_ptr<Msg::BattleOwnerInfo> LeaderOf(const Fight::Side& side) const { return nullptr; }

    bool IsThere(const Player& player);
    std::vector<Player*> Present();
    void Pause(Player& player);

    using Speaker::Send;
    void Send(uint8_t first, uint8_t second, const Msg::Message& message) override;

    void Begin(Server& server, const Fight::Side& attackers, const Fight::Side& defenders);
    std::shared_ptr<Msg::FightInfoDef> SeenBy(const Player& player) const;  // those who stand by now
    // If nobody is waited for. Player: whose word was the last.
    void PlayRound(Player& player);
    // The next round is of this kind (practice/fight/Kinds.h), or the server does something odd; false when it knows
    // neither.
    bool Expect(const std::string& kind);

    std::unique_ptr<Fight> fight;  // none between fights

private:
    std::shared_ptr<Msg::FightInfoDef> Seen(bool isAttacker) const;  // without players it is a record of the attackers'
    const Fight::Side& SideOf(const Player& player) const;
    Fight::Side Standing(const Player& player) const;  // his units that still fight
    bool HasDecided(const Player& player);
    bool IsOnlyWatched();
    void TellAbsent();
    void TellEnd();
};

// The one that the player's choices are for, or null.
std::shared_ptr<Battle> BattleOf(const Player& player);
// Whether he fights the world's or the guild's boss.
bool IsAtBoss(const Player& player);

using Outcome = std::function<void(Player&, const Fight&)>;
// The player chooses, as his mode has it: BattleOf(player)->Of(player).mode.
void LetFight(Player& player, const Fight::Side& own, const Fight::Side& enemies, Outcome outcome,
              Msg::SetModeType mode = Msg::SetModeType::SemiManual);
// All rounds at once, for a client that only shows them.
void LetWatch(Player& player, const Fight::Side& own, const Fight::Side& enemies, Outcome outcome);
// He gives up; nothing comes of it. False when he fights nowhere.
bool LeaveFight(Player& player);

}  // namespace practice
