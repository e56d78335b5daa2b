#include "framework/commands/AnswerById.h"

#include "framework/messages/MessageType.h"

namespace VurHotfixRunTime {

namespace {

int64_t IdIn(const Msg::Message& message, std::string_view field) {
    const auto value = Msg::ReadField(message, field);
    const auto* id = std::get_if<int64_t>(&value);
    return id ? *id : 0;
}

}  // namespace

AnswerById::AnswerById(uint16_t answer, std::string_view field)
    : mField(field), mNews(answer, [this](int request, const auto& message) { return IsFor(request, message); }) {}

void AnswerById::Note(uint16_t answer, const Msg::Message& request) {
    for (const AnswerById* one : All()) {
        if (one->mNews.answer != answer) continue;
        std::erase_if(one->mIds, [](const auto& noted) { return !Requests::IsOpen(noted.first); });
        if (const int64_t id = IdIn(request, one->mField)) one->mIds[Requests::Count()] = id;
    }
}

bool AnswerById::IsFor(int request, const Msg::Message& message) const {
    const auto asked = mIds.find(request);
    const int64_t id = IdIn(message, mField);
    return !id || asked == mIds.end() || asked->second == id;
}

}  // namespace VurHotfixRunTime
