#include "practice/Session.h"

#include "practice/Answer.h"
#include "practice/Orders.h"
#include "practice/Say.h"
#include "practice/Server.h"

namespace practice {

namespace {

const CommandInfo* FindRequest(uint8_t first, uint8_t second) {
    for (const auto& table : CommandRegistration::All())
        for (const CommandInfo& info : table)
            if (info.direction == CommandDirection::Request && info.first == first && info.second == second)
                return &info;
    return nullptr;
}

}  // namespace

std::unordered_map<uint16_t, Answer::Call>& Answer::All() {
    static std::unordered_map<uint16_t, Call> all;
    return all;
}

std::unordered_map<uint16_t, uint16_t>& Answer::Replies() {
    static std::unordered_map<uint16_t, uint16_t> all;
    return all;
}

std::unordered_map<std::string_view, Beginning::Call>& Beginning::All() {
    static std::unordered_map<std::string_view, Call> all;
    return all;
}

Session::Session(Server& server, asio::ip::tcp::socket socket, std::string game)
    : server(server), game(std::move(game)), mSocket(std::move(socket)) {}

Player* Session::Character() { return character ? &server.PlayerOf(character) : nullptr; }

void Session::Play(int64_t id) {
    Session* other = server.LineOf(id);
    character = id;
    if (!other || other == this) return;
    other->character = 0;
    other->mIsLeaving = true;
}

void Session::Start() {
    mSocket.set_option(asio::ip::tcp::no_delay(true));
    std::error_code ignored;
    mPort = mSocket.remote_endpoint(ignored).port();
    Receive();
}

void Session::Close() {
    std::error_code ignored;
    mSocket.close(ignored);
    server.Leave(this);
}

void Session::Receive() {
    const auto room = mReader.Room();
    mSocket.async_read_some(
        asio::buffer(room.data(), room.size()), [self = shared_from_this()](std::error_code error, size_t count) {
            self->mIsGone =
                error || !self->mReader.Received(count, [&](const Frame& frame) { self->mFrames.push_back(frame); });
            self->mReceived += count;
            if (!self->server.pace.IsOn()) self->TakeReceived();
            if (self->mSocket.is_open() && !self->mIsGone) self->Receive();
            self->server.pace.Check();
        });
}

bool Session::IsStalled() const { return server.IsStalled(character); }

void Session::GoOn() {
    TakeReceived();
    Confirm();
}

void Session::TakeReceived() {
    if (IsStalled()) return;
    const auto self = shared_from_this();
    for (const Frame& frame : std::exchange(mFrames, {})) Take(frame);
    if (mIsGone) Close();
}

void Session::Take(const Frame& frame) {
    if (frame.size() < 2) return;
    const auto first = static_cast<uint8_t>(frame[0]), second = static_cast<uint8_t>(frame[1]);
    const CommandInfo* info = FindRequest(first, second);
    const auto request = info ? info->make() : nullptr;
    if (!request || !request->Body()->MergeFrom(std::string_view(frame).substr(2))) {
        Say("{}/{}: no such request", first, second);
        return;
    }
    if (server.IsSilent()) return;
    mRequest = info;
    Handle(*request->Body());
    mRequest = nullptr;
}

void Session::Handle(const Msg::Message& request) {
    const auto who = std::pair(account, character);
    try {
        server.Do([&] { Answer(*mRequest, request); });
        return;
    } catch (const Refusal& refusal) {
        if (refusal.reply)
            server.Do([&] { Send(refusal.first, refusal.second, *refusal.reply); });
        else
            Say("{}: {}", mRequest->message, WhyOf(refusal));
    } catch (const std::exception& error) {
        Say("{}: {}", mRequest->message, error.what());
    }
    std::tie(account, character) = who;
}

void Session::Answer(const CommandInfo& info, const Msg::Message& request) {
    const auto& answers = practice::Answer::All();
    const int opcode = info.first << 8 | info.second;
    if (const auto answer = answers.find(opcode); answer != answers.end()) {
        if (const Player* asker = Character(); asker && !Answer::Replies().contains(opcode))
            RefuseAtTimes(*asker, info);
        if (Character() && server.whims.deaf && AnswerTo(info) && server.whims.Ignores()) return;
        return answer->second(*this, request);
    }
    const CommandInfo* reply = AnswerTo(info);
    if (!reply) return Say("{} has no reply", info.message);
    Player* player = Character();
    if (!player) return Say("{} came before a character", info.message);
    if (!Beginning::All().contains(reply->message))
        Say("{} is answered with an empty {}", info.message, reply->message);
    player->Send(reply->first, reply->second, *player->Live(reply->make()->Body()->GetType()));
}

void Session::Send(uint8_t first, uint8_t second, const Msg::Message& message) {
    if (server.whims.Withholds(static_cast<uint16_t>(first << 8 | second), mRequest))
        return Say("{} was not asked for", message.GetType().name);
    const std::string body = server.whims.Write(message);
    const size_t length = body.size() + 2;
    if (length + 2 > MAX_BUFFER_SIZE)
        throw std::length_error(std::string(message.GetType().name) + " is too long to send");
    for (int times = server.whims.Repeats(first, message) ? 2 : 1; times > 0; --times) {
        for (const size_t byte : {length >> 8, length & 0xFF, size_t{first}, size_t{second}})
            mUnconfirmed += static_cast<char>(byte);
        mUnconfirmed += body;
    }
}

void Session::Confirm() {
    if (!mUnconfirmed.empty() && server.whims.Breaks()) return Close();
    mWaiting += std::exchange(mUnconfirmed, {});
    if (mGoingOut.empty() && !mIsHesitating) FlushLater();
}

void Session::FlushLater() {
    const auto delay = server.whims.Delay();
    if (mWaiting.empty() || delay.count() == 0) return Flush();
    mIsHesitating = true;
    server.CallLater(delay, [self = shared_from_this()] {
        self->mIsHesitating = false;
        self->Flush();
    });
}

void Session::Flush() {
    // On a stalled line, only the news that an order causes arrive: so they come before the delayed answers.
    if (IsStalled() && !Ordered::IsUnderWay()) return;
    mGoingOut = std::exchange(mWaiting, {});
    mSent += mGoingOut.size();
    if (mGoingOut.empty()) {
        if (mIsLeaving) Close();
        return;
    }
    asio::async_write(mSocket, asio::buffer(mGoingOut), [self = shared_from_this()](std::error_code error, size_t) {
        self->mGoingOut.clear();
        if (!error) self->Flush();
    });
}

}  // namespace practice
