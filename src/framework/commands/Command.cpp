#include "framework/commands/Command.h"

namespace VurHotfixRunTime {

namespace {

// Returns "MailList" for C2L_MailList and L2C_MailList, and for C2L_ReqMailList and L2C_RspMailList.
std::string_view Subject(std::string_view name) {
    name.remove_prefix(name.find('_') + 1);
    if (name.starts_with("Req") || name.starts_with("Rsp")) name.remove_prefix(3);
    return name;
}

// Returns all responses of a module.
const std::vector<const CommandInfo*>& Responses(uint8_t module) {
    static const auto responses = [] {
        std::array<std::vector<const CommandInfo*>, 256> all;
        for (const auto& table : CommandRegistration::All())
            for (const CommandInfo& info : table)
                if (info.direction == CommandDirection::Response) all[info.first].push_back(&info);
        return all;
    }();
    return responses[module];
}

}  // namespace

const CommandInfo* AnswerTo(const CommandInfo& request) {
    for (const CommandInfo* info : Responses(request.first))
        if (request.answer.empty() ? Subject(info->name) == Subject(request.name) : info->name == request.answer)
            return info;
    return nullptr;
}

}  // namespace VurHotfixRunTime
