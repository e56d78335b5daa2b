#include "practice/Player.h"

#include "practice/Answer.h"
#include "practice/Neighbours.h"
#include "practice/Server.h"
#include "protocol/CreateRole.h"

namespace practice {

std::shared_ptr<Msg::Message> Player::Live(const Msg::MessageType& type, int part) {
    Records::State& state = server.records.Of(id, type, part);
    if (state.kept) return state.message;
    state.kept = "";
    if (const auto first = Beginning::All().find(type.name); first != Beginning::All().end())
        first->second(*this, *state.message, part);
    return state.message;
}

Msg::CharacterData& Player::Character() { return State<Msg::CharacterData>(); }

Session* Player::Line() const { return server.LineOf(id); }

bool Player::IsNeighbour() const { return FindNeighbour(id) != nullptr; }

bool Player::IsHere() const {
    const Neighbour* neighbour = FindNeighbour(id);
    return neighbour ? neighbour->isHere : IsPlayed();
}

std::string Player::Game() const { return server.store.ServerOf(id); }

void Player::Send(uint8_t first, uint8_t second, const Msg::Message& message) {
    if (!server.whims.late) TellNews();
    if (Session* line = Line()) line->Send(first, second, message);
}

Msg::Message& Player::Gather(uint8_t first, uint8_t second, int part, const Msg::MessageType& type) {
    const auto found = std::ranges::find_if(
        mNews, [&](const Gathered& one) { return one.first == first && one.second == second && one.part == part; });
    if (found != mNews.end()) return *found->message;
    mNews.push_back({first, second, part, type.Make()});
    return *mNews.back().message;
}

void Player::TellNews() {
    for (const Gathered& news : std::exchange(mNews, {})) Send(news.first, news.second, *news.message);
}

}  // namespace practice
