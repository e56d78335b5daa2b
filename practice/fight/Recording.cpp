#include "practice/fight/Recording.h"

#include "practice/Lists.h"
#include "practice/Player.h"
#include "practice/fight/Battle.h"
#include "protocol/Fight.h"
#include "protocol/GuildWar.h"

namespace practice {

namespace {

struct Recorder final : Battle {
    Share& Of(const Player&) override { return mShare; }
    std::vector<Player*> Players() const override { return {}; }
    void Finish(Player&, const Fight& fight) override { recording.isWon = fight.GetState() == Fight::State::Won; }
    using Battle::Send;
    void Send(uint8_t first, uint8_t second, const Msg::Message& message) override {
        auto& command = Add(recording.commands);
        command.Id = static_cast<int>(recording.commands.size());
        command.Data = {static_cast<char>(first), static_cast<char>(second)};
        message.WriteTo(command.Data);
    }
    Recording recording;

private:
    Share mShare;
};

}  // namespace

Recording RecordFight(Player& attacker, const Fight::Side& attackers, const Fight::Side& defenders) {
    Recorder recorder;
    recorder.Begin(attacker.server, attackers, defenders);
    while (recorder.fight) recorder.PlayRound(attacker);
    return recorder.recording;
}

}  // namespace practice
