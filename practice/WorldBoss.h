#pragma once

namespace practice {

class Server;

// Sends the last opening's rewards after a restart of the server: when the opening ends, or at once if it is over.
void AwaitWorldBoss(Server& server);

}  // namespace practice
