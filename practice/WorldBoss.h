#pragma once

namespace practice {

class Server;

// Sees to the last opening's rewards after the server has started anew: they come at the opening's end, or at once.
void AwaitWorldBoss(Server& server);

}  // namespace practice
