#pragma once

namespace practice {

class Server;

// Call it when the server starts: sends missing rewards for the world boss's last hour, at once or when it ends.
void AwaitWorldBoss(Server& server);

}  // namespace practice
