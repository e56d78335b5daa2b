#pragma once
#include "framework/commands/Requests.h"

namespace VurHotfixRunTime {

// Tells an answer from news of another follower or task, which come in messages of the same kind. Names the field that
// holds the id: such a message answers only a request with the same id in its field of that name. Where one of them
// has no id, the message answers as any other.
//
//   const AnswerById sUpdates{Requests::kOpcode<L2C_RetinueListUpdateCommand>, "RId"};   // in the feature's own .cpp
class AnswerById final : public engine::Registered<AnswerById> {
public:
    AnswerById(uint16_t answer, std::string_view field);
    // Notes the id in the last request, which awaits this answer.
    static void Note(uint16_t answer, const Msg::Message& request);

private:
    bool IsFor(int request, const Msg::Message& message) const;

    const std::string_view mField;
    const Requests::News mNews;
    mutable std::map<int, int64_t> mIds;  // the ids in open requests, by the requests' numbers
};

}  // namespace VurHotfixRunTime
