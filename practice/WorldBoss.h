#pragma once

namespace practice {

class Server;

// After a server's restart, sends the rewards for the world boss's last opening at its end, or at once if it is over.
void AwaitWorldBoss(Server& server);

}  // namespace practice
