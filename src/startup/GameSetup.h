#pragma once
#include "standard.h"

// The start-up configuration: defaults, which the packed text "setting" replaces.
class GameSetup {
public:
    static GameSetup& instance();
    // Reads the packed text "setting"; returns false, and keeps the defaults, when the application has none.
    static bool Load();
    // Reads the configuration's XML; throws std::runtime_error when it lacks an element.
    void Read(const std::string& xml);
    // Replaces the host and port of every server address, to play on another machine's servers.
    static void UseServer(std::string hostAndPort);

    std::string DNS;        // URL that tells the gateway's address
    bool IsPublish = true;  // files come from the package and the update folder, not from the source tree
    bool IsResUpdate = true;
    bool IsCodeUpdate = true;
    std::string UpdateUrl = "http://127.0.0.1:8080/UpdateRes/";  // ends with "/"
    std::string clientUrl;                                       // the page where players get a new client
    std::string NoticeUrl;
    std::string GmCode;  // opens the console for the game masters; empty: it stays closed

    // The server that gets the players' logs, to look for faults. Without a host the logs stay on the device.
    struct LogServer {
        std::string host, username, password;
    } logServer;
};
