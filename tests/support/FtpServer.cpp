/*
 * Answers FTP commands on a background thread, with files and folders kept in containers. The
 * thread takes one control connection after another and gives each a new Session, which reads
 * lines and answers them in Do until QUIT or the end of the connection. File bytes travel over a
 * second LoopbackServer that EPSV opens, so EPSV has to come before STOR or RETR. The session and
 * the test's thread share files, folders, home and upload action under mLock.
 */
#include "support/FtpServer.h"

#include <arpa/inet.h>
#include <sys/socket.h>
#include <unistd.h>

namespace {

// Wakes a server that waits for its next client.
void Knock(int port) {
    // Sends nothing: the arrival of the connection is enough to end the wait in Accept.
    const int visitor = socket(AF_INET, SOCK_STREAM, 0);
    sockaddr_in place{};
    place.sin_family = AF_INET;
    place.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
    place.sin_port = htons(static_cast<uint16_t>(port));
    connect(visitor, reinterpret_cast<sockaddr*>(&place), sizeof place);
    close(visitor);
}

// An empty part means that the client closed the connection or stayed silent too long. The close
// is the usual end, as FTP marks the end of a file that way.
std::string ReadAll(LoopbackServer& from) {
    std::string all;
    for (std::string part; !(part = from.Receive(1)).empty();) all += part;
    return all;
}

// Takes single bytes, so that nothing after the line end is lost to the next call. Returns the
// line without "\r\n", or nullopt when the connection ends before it is complete.
std::optional<std::string> ReadLine(LoopbackServer& from) {
    std::string line;
    while (!line.ends_with("\r\n")) {
        const auto letter = from.Receive(1);
        if (letter.empty()) return std::nullopt;
        line += letter;
    }
    return line.substr(0, line.size() - 2);
}

}  // namespace

// Serves one client until it quits.
class FtpServer::Session {
public:
    explicit Session(FtpServer& server) : mServer(server) {}

    void Run() {
        Say("220 ready");
        while (const auto line = ReadLine(mServer.mControl)) {
            // Without a space, find gives npos, which min cuts to the length: "PWD" gives 3 and an
            // empty argument. "CWD /a" also gives 3, and the argument "/a".
            const size_t space = std::min(line->find(' '), line->size());
            const std::string command = line->substr(0, space),
                              argument = line->substr(std::min(space + 1, line->size()));
            if (command == "QUIT") return Say("221 bye");
            Do(command, argument);
        }
    }

private:
    void Say(const std::string& line) { mServer.mControl.Send(line + "\r\n"); }

    std::string Path(const std::string& name) const {
        // In the folder "/x" the name "a" becomes "/x/a"; in "/" it becomes "/a", without a second
        // slash.
        return name.starts_with('/') ? name : mFolder + (mFolder.ends_with('/') ? "" : "/") + name;
    }

    void Do(const std::string& command, const std::string& argument) {
        if (command == "USER") return mUser = argument, Say("331 password?");
        if (command == "PASS") {
            mFolder = mServer.Home();
            mKnown = mUser == mServer.mUser && argument == mServer.mPassword;
            return Say(mKnown ? "230 welcome" : "530 who?");
        }
        // USER and PASS are answered above, and QUIT in Run, so these three work without a login.
        if (!mKnown) return Say("530 log in first");
        if (command == "PWD") return Say("257 \"" + mFolder + "\"");
        if (command == "TYPE") return Say("200 fine");
        if (command == "CWD") return Enter(Path(argument));
        if (command == "MKD") return MakeFolder(Path(argument));
        if (command == "EPSV") {
            // Listens before the reply names the port, so the client may connect before Accept is
            // called.
            mData = std::make_unique<LoopbackServer>();
            return Say("229 Passive (|||" + std::to_string(mData->Port()) + "|)");
        }
        if (command == "REST") return mStart = std::stoul(argument), Say("350 from there");
        if (command == "SIZE") return Size(Path(argument));
        if (command == "STOR") return Store(Path(argument));
        if (command == "RETR") return Retrieve(Path(argument));
        Say("502 not here");
    }

    void Enter(const std::string& folder) {
        const std::lock_guard lock(mServer.mLock);
        if (!mServer.mFolders.contains(folder)) return Say("550 no such folder");
        mFolder = folder;
        Say("250 there");
    }

    void MakeFolder(const std::string& folder) {
        const std::lock_guard lock(mServer.mLock);
        // insert reports in `second` whether the folder is new, so the test and the creation are
        // one step.
        Say(mServer.mFolders.insert(folder).second ? "257 made" : "550 there already");
    }

    void Size(const std::string& path) {
        const std::lock_guard lock(mServer.mLock);
        const auto file = mServer.mFiles.find(path);
        Say(file == mServer.mFiles.end() ? "550 no such file" : "213 " + std::to_string(file->second.size()));
    }

    void Store(const std::string& path) {
        if (mServer.mRefuse) return Say("553 no room");
        std::function<void()> during;
        {
            const std::lock_guard lock(mServer.mLock);
            // Copied here and called after the lock is released, as the action may itself call
            // Files or Put, which take the same lock.
            during = mServer.mOnUpload;
        }
        Say("150 go on");
        if (during) during();
        // Reads without holding the lock, since a slow client would otherwise block the test's
        // calls.
        std::string bytes = mData->Accept() ? ReadAll(*mData) : "";
        {
            const std::lock_guard lock(mServer.mLock);
            mServer.mFiles[path] = std::move(bytes);
        }
        Say("226 stored");
    }

    void Retrieve(const std::string& path) {
        std::string bytes;
        {
            const std::lock_guard lock(mServer.mLock);
            const auto file = mServer.mFiles.find(path);
            if (file == mServer.mFiles.end()) return Say("550 no such file");
            // After "REST 4" a file of 10 bytes yields its last 6. An offset past the end is cut
            // to the size and yields nothing. The exchange sets the offset back to 0 for the next
            // download.
            bytes = file->second.substr(std::min(std::exchange(mStart, 0), file->second.size()));
        }
        Say("150 here it comes");
        if (mData->Accept()) mData->Send(bytes);
        // Closes the data connection, which tells the client that the file is complete.
        mData = nullptr;
        Say("226 done");
    }

    FtpServer& mServer;
    std::string mUser, mFolder = "/";
    bool mKnown = false;
    size_t mStart = 0;
    std::unique_ptr<LoopbackServer> mData;
};

FtpServer::FtpServer(std::string user, std::string password) : mUser(std::move(user)), mPassword(std::move(password)) {
    // Starts in the body, when the members it uses are ready. mEnding is checked again after
    // Accept, because the last visitor may be Knock and no client.
    mServing = std::thread([this] {
        while (!mEnding)
            if (mControl.Accept() && !mEnding) Session(*this).Run();
    });
}

FtpServer::~FtpServer() {
    // Has to be set before the knock, or the woken thread could miss it and wait again. The join
    // also waits for a session that still runs.
    mEnding = true;
    Knock(mControl.Port());
    mServing.join();
}

void FtpServer::SetHome(std::string folder) {
    const std::lock_guard lock(mLock);
    // Home also joins the known folders, so that CWD finds it; insert copies the name before the
    // move below empties it.
    mFolders.insert(folder);
    mHome = std::move(folder);
}

std::string FtpServer::Home() const {
    const std::lock_guard lock(mLock);
    return mHome;
}

std::map<std::string, std::string> FtpServer::Files() const {
    const std::lock_guard lock(mLock);
    return mFiles;
}

std::set<std::string> FtpServer::Folders() const {
    const std::lock_guard lock(mLock);
    return mFolders;
}

void FtpServer::Put(const std::string& path, std::string bytes) {
    const std::lock_guard lock(mLock);
    mFiles[path] = std::move(bytes);
}

void FtpServer::OnUpload(std::function<void()> action) {
    const std::lock_guard lock(mLock);
    mOnUpload = std::move(action);
}
