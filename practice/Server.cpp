#include "practice/Server.h"

#include <fmt/format.h>

#include <charconv>
#include <random>

#include "practice/Clock.h"
#include "practice/Group.h"
#include "practice/Guilds.h"
#include "practice/Moments.h"
#include "practice/Neighbours.h"
#include "practice/Orders.h"
#include "practice/Results.h"
#include "practice/Say.h"
#include "practice/WorldBoss.h"
#include "protocol/Server.h"

namespace practice {

namespace {
constexpr int kClosed = 3;
constexpr std::string_view kCutOne = "cut:";   // followed by a character's name
constexpr std::string_view kStall = "stall:";  // followed by seconds, and perhaps by a character's name

// Decodes a page's path: Chinese words come as "%e9%9b%be".
std::string Decoded(std::string_view path) {
    std::string text;
    for (size_t at = 0; at < path.size(); ++at) {
        unsigned char byte = 0;
        const char* digits = path.data() + at + 1;
        const bool isCode =
            path[at] == '%' && at + 2 < path.size() && std::from_chars(digits, digits + 2, byte, 16).ptr == digits + 2;
        text += isCode ? static_cast<char>(byte) : path[at];
        if (isCode) at += 2;
    }
    return text;
}
}  // namespace

Server::Server(const Options& options)
    : store(options.data),
      mOptions(options),
      mGames{{"1", "雁回镇", 0, true}, {"2", "雾港", 1}, {"3", "钟山", 2}, {"4", "九曲回廊", kClosed}} {
    Do([this] {
        const int64_t kept = Group(*this, 0).State<Msg::ServerClock>().Ahead;
        if (kept && !mOptions.isClockSet) Ahead = kept;
        SettleNeighbours(*this);
        FoundGuilds(*this);
        AwaitWorldBoss(*this);
    });
    Open(options.port, [this](auto socket) { Serve(std::move(socket)); });
    Open(0, [this](auto socket) { Welcome(std::move(socket), ""); });
    for (Game& game : mGames)
        if (game.state != kClosed)
            game.port = Open(0, [this, id = game.id](auto socket) { Welcome(std::move(socket), id); }).place.port();
    SetWhims(*this, mOptions.whims);
}

Server::~Server() {
    pace.End();
    for (const auto& session : std::vector(mSessions)) session->Close();
}

void Server::Run() {
    asio::signal_set signals(mContext, SIGINT, SIGTERM);
    signals.async_wait([this](std::error_code, int) { Stop(); });
    while (!mContext.stopped()) {
        try {
            mContext.run();
        } catch (const std::exception& error) {  // drops the faulty request: the server itself goes on
            Say("{}", error.what());
        } catch (const Refusal&) {  // drops the refusal: no request waits for its code
        }
    }
}

void Server::Stop() { mContext.stop(); }

Server::Door& Server::Open(uint16_t port, std::function<void(asio::ip::tcp::socket)> take) {
    const asio::ip::tcp::endpoint place(asio::ip::make_address(mOptions.address), port);
    mDoors.push_back(std::make_unique<Door>(Door{place, std::move(take), asio::ip::tcp::acceptor(mContext)}));
    Listen(*mDoors.back());
    return *mDoors.back();
}

void Server::Listen(Door& door) {
    door.keeper.reset();
    door.acceptor = asio::ip::tcp::acceptor(mContext, door.place);
    door.place = door.acceptor.local_endpoint();
    Accept(door);
}

// Refuses connections, but keeps the port: another server could be given it meanwhile.
void Server::Shut(Door& door) {
    door.acceptor.close();
    std::error_code error;
    auto& keeper = door.keeper.emplace(mContext, door.place.protocol());
    keeper.set_option(asio::socket_base::reuse_address(true), error);
    keeper.bind(door.place, error);
}

void Server::Accept(Door& door) {
    door.acceptor.async_accept([this, &door](std::error_code error, asio::ip::tcp::socket socket) {
        if (error == asio::error::operation_aborted) return;  // the server has shut this door
        if (!error) door.take(std::move(socket));
        Accept(door);
    });
}

void Server::Welcome(asio::ip::tcp::socket socket, const std::string& game) {
    mSessions.push_back(std::make_shared<Session>(*this, std::move(socket), game));
    pace.Opened(mSessions.back()->Port());
    mSessions.back()->Start();
    pace.Check();
}

void Server::Leave(Session* session) {
    const auto found = std::ranges::find(mSessions, session, [](const auto& one) { return one.get(); });
    if (found == mSessions.end()) return;
    pace.Closed(session->Port());
    const auto gone = *found;
    mSessions.erase(found);
    if (gone->character) Do([&] { Happen(Moment::Leaves, PlayerOf(gone->character)); });
}

void Server::Do(const std::function<void()>& work) {
    try {
        store.Begin();
        work();
        for (const auto& [id, player] : mPlayers) player->TellNews();
        records.Keep();
        store.Commit();
    } catch (...) {
        for (const auto& session : mSessions) session->Forget();
        mPlayers.clear();
        records.Forget();
        store.Undo();
        throw;
    }
    mPlayers.clear();
    records.Forget();
    for (const auto& session : std::vector(mSessions)) session->Confirm();
}

void Server::DoLater(std::chrono::milliseconds wait, std::function<void()> work) {
    CallLater(wait, [this, work = std::move(work)] { Do(work); });
}

void Server::CallLater(std::chrono::milliseconds wait, std::function<void()> work) {
    if (pace.IsOn()) return pace.After(wait, std::move(work));
    const auto timer = std::make_shared<asio::steady_timer>(mContext, wait);
    timer->async_wait([timer, work = std::move(work)](std::error_code error) {
        if (!error) work();
    });
}

Player& Server::PlayerOf(int64_t id) {
    auto& player = mPlayers[id];
    if (!player) player = std::make_unique<Player>(*this, id);
    return *player;
}

Player* Server::Find(int64_t id) { return store.Exists(id) ? &PlayerOf(id) : nullptr; }

std::vector<Player*> Server::Playing(const std::string& game) {
    std::vector<Player*> players;
    for (const auto& session : mSessions)
        if (session->character && session->game == game) players.push_back(session->Character());
    return players;
}

std::vector<Player*> Server::AllPlayers(const std::string& game) {
    std::vector<Player*> players;
    for (const int64_t id : store.Characters(game)) players.push_back(&PlayerOf(id));
    return players;
}

void Server::Remove(int64_t character) {
    Happen(Moment::Vanishes, PlayerOf(character));
    records.Forget(character);
    store.RemoveCharacter(character);
}

Player* Server::Find(const std::string& name) {
    const auto id = store.Find(name);
    return id ? &PlayerOf(*id) : nullptr;
}

Session* Server::LineOf(int64_t character) const {
    const auto found = std::ranges::find(mSessions, character, [](const auto& session) { return session->character; });
    return found == mSessions.end() ? nullptr : found->get();
}

void Server::Stall(std::chrono::milliseconds time, int64_t character) {
    const auto stalled = mStalled.insert(character);
    CallLater(time, [this, stalled] {
        mStalled.erase(stalled);
        for (const auto& session : std::vector(mSessions)) session->GoOn();
    });
}

bool Server::Control(std::string_view what) {
    const std::span doors = std::span(mDoors).subspan(1);  // all doors but the web's
    if (what == "cut" || what == "away") {
        for (const auto& session : std::vector(mSessions)) session->Close();  // also makes the line's player leave
        for (const auto& door : doors)
            if (what == "away") Shut(*door);
    } else if (what.starts_with(kCutOne)) {
        const auto character = store.Find(std::string(what.substr(kCutOne.size())));
        Session* line = character ? LineOf(*character) : nullptr;
        if (!line) return false;
        line->Close();
    } else if (what == "back") {
        mIsSilent = false;
        for (const auto& door : doors)
            if (!door->acceptor.is_open()) Listen(*door);
    } else if (what == "silent") {
        mIsSilent = true;
    } else if (what.starts_with(kStall)) {
        const std::string about(what.substr(kStall.size()));
        const size_t colon = about.find(':');
        const auto character = colon == about.npos ? 0 : store.Find(about.substr(colon + 1));
        if (!character) return false;
        Stall(std::chrono::milliseconds(std::lround(std::atof(about.c_str()) * 1000)), *character);
    } else if (what == "forget") {
        mTokens.clear();
    } else {
        const size_t end = std::min(what.find(':'), what.size());
        const auto order = Order::All().find(what.substr(0, end));
        if (order == Order::All().end()) return false;
        const std::string about(what.substr(std::min(end + 1, what.size())));
        const Ordered ordered;
        for (const auto& session : std::vector(mSessions))
            if (session->character) Do([&] { order->second(PlayerOf(session->character), about); });
    }
    return true;
}

std::string Server::NewToken(int64_t account) {
    std::random_device random;
    std::string token;
    for (int part = 0; part < 4; ++part) token += fmt::format("{:08x}", random());
    mTokens[token] = account;
    return token;
}

int64_t Server::AccountOf(const std::string& token) const {
    const auto found = mTokens.find(token);
    return found == mTokens.end() ? 0 : found->second;
}

// Returns the status and the text of a page. An order that is refused says why.
std::pair<std::string_view, std::string> Server::Respond(const std::string& path) {
    std::string why;
    try {
        auto page = Page(path);
        return page ? std::pair("200 OK", std::move(*page)) : std::pair("404 Not Found", "");
    } catch (const Refusal& refusal) {
        why = WhyOf(refusal);
    } catch (const std::exception& error) {
        why = error.what();
    }
    Say("{}: {}", path, why);
    return {"409 Conflict", why};
}

void Server::Serve(asio::ip::tcp::socket socket) {
    struct Exchange {
        asio::ip::tcp::socket socket;
        std::string text;
    };
    constexpr size_t kLongestRequest = 16 * 1024;
    auto exchange = std::make_shared<Exchange>(Exchange{std::move(socket), {}});
    const auto answer = [this, exchange](std::error_code error, size_t) {
        if (error) return;
        const size_t from = exchange->text.find(' ') + 1;
        const size_t end = exchange->text.find_first_of(" ?\r", from);
        const std::string path = Decoded(exchange->text.substr(from, end - from));
        if (path == "/pace") return pace.Begin(std::move(exchange->socket));
        const auto [status, page] = Respond(path);
        exchange->text =
            fmt::format("HTTP/1.1 {}\r\nContent-Length: {}\r\nConnection: close\r\n\r\n{}", status, page.size(), page);
        asio::async_write(exchange->socket, asio::buffer(exchange->text), [exchange](std::error_code, size_t) {});
    };
    asio::async_read_until(exchange->socket, asio::dynamic_buffer(exchange->text, kLongestRequest), "\r\n\r\n", answer);
}

}  // namespace practice
