#pragma once

namespace practice {

class Server;

// At the server's start: what the last opening has earned still comes, at its end or at once.
void AwaitWorldBoss(Server& server);

}  // namespace practice
