#include "practice/Neighbours.h"

#include "practice/Character.h"
#include "practice/Clock.h"
#include "practice/Server.h"
#include "protocol/CreateRole.h"

namespace practice {

void SettleNeighbours(Server& server) {
    constexpr int64_t kNobodysAccount = 0;
    constexpr unsigned kDice = 57;
    WithSeed(kDice, [&] {
        for (const Neighbour& one : kNeighbours) {
            if (server.store.Exists(one.id)) continue;
            const std::string name(one.name);
            server.store.AddCharacter(kNobodysAccount, "", name, one.id);
            Player& player = server.PlayerOf(one.id);
            BeginCharacter(player, one.role, name, one.level);
            RoleInfo(player)->LastLoginTime = Now() - 3 * kHour;
        }
    });
}

Player& NeighbourAt(Server& server, size_t index) { return server.PlayerOf(kNeighbours[index].id); }

std::vector<Player*> Neighbours(Server& server) {
    std::vector<Player*> players;
    for (const Neighbour& one : kNeighbours) players.push_back(&server.PlayerOf(one.id));
    return players;
}

const Neighbour* FindNeighbour(int64_t id) {
    const auto found = std::ranges::find(kNeighbours, id, &Neighbour::id);
    return found == std::end(kNeighbours) ? nullptr : &*found;
}

}  // namespace practice
