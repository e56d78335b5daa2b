#include "practice/Server.h"

#include <fmt/format.h>

#include <filesystem>
#include <fstream>
#include <random>

namespace practice {

namespace {

asio::ip::tcp::endpoint At(const Options& options, int next) {
    return {asio::ip::make_address(options.address), static_cast<uint16_t>(options.port + next)};
}

const std::unordered_map<std::string_view, std::string_view> kTexts{
    {"/notice/user_agreement.txt",
     "用户协议\n\n这是练习服务器。这里的一切都只为练手：角色、物品和金币不值一文，关掉服务器也不会有人难过。\n\n请善待雁回镇的居民。"},
    {"/notice/privacy_policy.txt",
     "隐私政策\n\n练习服务器只在您自己的机器上运行。账号与角色存放在本机的一个文件里，不会离开这台机器。"},
};

constexpr std::string_view kNotice =
    R"([{"title":"欢迎来到雁回镇","content":"雾散了一点，港口的钟又响了。\n\n这里是练习服务器：随意尝试，不必害怕失败。"},)"
    R"({"title":"半盏灯的告示","content":"今日特供：铜锅鱼汤。\n旅团招人，不问来处，只问去处。"}])";

}  // namespace

Server::Server(const Options& options)
    : store(options.data), mOptions(options), mWeb(mContext, At(options, 0)), mPlatform(mContext, At(options, 1)),
      mGame(mContext, At(options, 2)) {
    Accept(mWeb, [this](auto socket) { Serve(std::move(socket)); });
    Accept(mPlatform, [this](auto socket) { Welcome(std::move(socket)); });
    Accept(mGame, [this](auto socket) { Welcome(std::move(socket)); });
}

void Server::Run() {
    asio::signal_set signals(mContext, SIGINT, SIGTERM);
    signals.async_wait([this](std::error_code, int) { mContext.stop(); });
    while (!mContext.stopped()) {
        try {
            mContext.run();
        } catch (const std::exception& error) {  // one bad request costs only its answer
            fmt::print("{}\n", error.what());
        }
    }
}

void Server::Accept(Acceptor& acceptor, std::function<void(asio::ip::tcp::socket)> take) {
    acceptor.async_accept([this, &acceptor, take](std::error_code error, asio::ip::tcp::socket socket) {
        if (!error) take(std::move(socket));
        Accept(acceptor, take);
    });
}

void Server::Welcome(asio::ip::tcp::socket socket) {
    if (mIsAway) return;  // the socket closes
    mSessions.push_back(std::make_shared<Session>(*this, std::move(socket)));
    mSessions.back()->Start();
}

void Server::Leave(Session* session) {
    std::erase_if(mSessions, [session](const auto& one) { return one.get() == session; });
}

void Server::Control(std::string_view what) {
    if (what == "cut" || what == "away")
        for (const auto& session : std::exchange(mSessions, {})) session->Close();
    if (what == "away" || what == "back") mIsAway = what == "away";
    if (what == "silent" || what == "back") mIsSilent = what == "silent";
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

// ---- The web

std::string Server::Page(const std::string& path, std::string& status) {
    if (path == "/gateway") return fmt::format("{}:{}", mOptions.address, mOptions.port + 1);
    if (const auto text = kTexts.find(path); text != kTexts.end()) return std::string(text->second);
    if (path.starts_with("/notice")) return std::string(kNotice);
    if (path.starts_with("/control/")) {
        Control(std::string_view(path).substr(9));
        return "ok";
    }
    constexpr std::string_view updates = "/UpdateRes/";
    if (path.starts_with(updates) && !mOptions.update.empty() && path.find("..") == std::string::npos) {
        std::ifstream file(std::filesystem::path(mOptions.update) / path.substr(updates.size()), std::ios::binary);
        if (file) return {std::istreambuf_iterator<char>(file), {}};
    }
    status = "404 Not Found";
    return "not here";
}

void Server::Serve(asio::ip::tcp::socket socket) {
    struct Exchange {
        asio::ip::tcp::socket socket;
        std::string text;
    };
    auto exchange = std::make_shared<Exchange>(Exchange{std::move(socket), {}});
    asio::async_read_until(exchange->socket, asio::dynamic_buffer(exchange->text, 16 * 1024), "\r\n\r\n",
                           [this, exchange](std::error_code error, size_t) {
                               if (error) return;
                               const size_t from = exchange->text.find(' ') + 1;
                               const size_t end = exchange->text.find_first_of(" ?\r", from);
                               std::string status = "200 OK";
                               const std::string body = Page(exchange->text.substr(from, end - from), status);
                               exchange->text = fmt::format("HTTP/1.1 {}\r\nContent-Length: {}\r\nConnection: close\r\n\r\n{}",
                                                            status, body.size(), body);
                               asio::async_write(exchange->socket, asio::buffer(exchange->text),
                                                 [exchange](std::error_code, size_t) {});
                           });
}

}  // namespace practice
