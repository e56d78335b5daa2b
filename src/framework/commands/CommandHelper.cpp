#include "framework/commands/CommandHelper.h"

#include <typeindex>

#include "engine/Log.h"
#include "engine/Lower.h"
#include "framework/commands/Requests.h"
#include "framework/registry/TypeName.h"
#include "startup/LoadAhead.h"
#include "startup/log/Logger.h"

namespace VurHotfixRunTime {

using VurHotfixFramework::FullName;

namespace {

using HandlerList = std::vector<const CommandHelper::Handler*>;

struct Registry {
    std::unordered_map<uint16_t, const CommandInfo*> responses;
    struct Request {
        const CommandInfo* info;
        uint16_t answer;
    };
    std::unordered_map<std::type_index, Request> requests;
    std::unordered_set<uint16_t> answers;  // opcodes that answer a request; other opcodes are notices
    std::unordered_map<uint16_t, HandlerList> opcodeHandlers;
    std::unordered_map<uint8_t, HandlerList> moduleHandlers;
} sRegistry;

uint16_t Opcode(const CommandInfo& info) { return static_cast<uint16_t>(info.first << 8 | info.second); }

// Returns "mailcontroller" for "MailController::L2C_MailList".
std::string HandlerClass(std::string_view name) { return engine::Lower(name.substr(0, name.rfind("::"))); }

void CollectCommands() {
    size_t count = 0;
    for (const auto commands : CommandRegistration::All()) count += commands.size();
    sRegistry.responses.reserve(count);
    sRegistry.requests.reserve(count);
    for (const auto& table : CommandRegistration::All())
        for (const CommandInfo& info : table) {
            if (info.direction == CommandDirection::Response) {
                sRegistry.responses.try_emplace(Opcode(info), &info);
                continue;
            }
            const CommandInfo* answer = AnswerTo(info);
            if (answer) sRegistry.answers.insert(Opcode(*answer));
            sRegistry.requests.try_emplace(info.type, Registry::Request{&info, answer ? Opcode(*answer) : uint16_t{0}});
        }
}

// Several classes may handle one opcode: they are called in the order of their names.
void CollectHandlers() {
    std::vector<std::pair<std::string, const CommandHelper::Handler*>> ordered;
    for (const auto* handlers : Handlers::All())
        for (const auto& handler : handlers->all) ordered.emplace_back(HandlerClass(handler.name), &handler);
    std::ranges::stable_sort(
        ordered, {}, [](auto& entry) -> auto& { return entry.first; });

    std::unordered_map<std::type_index, std::vector<uint16_t>> opcodes;
    for (const auto& [opcode, info] : sRegistry.responses) opcodes[info->type].push_back(opcode);
    for (const auto& [name, handler] : ordered) {
        if (!handler->commandType) {
            sRegistry.moduleHandlers[handler->module].push_back(handler);
            continue;
        }
        const auto& bound = opcodes[*handler->commandType];
        if (bound.empty()) Logger::LogErrorFormat("{0} handles a command without an opcode", handler->name);
        for (const uint16_t opcode : bound) sRegistry.opcodeHandlers[opcode].push_back(handler);
    }
}

// Calls all handlers of a key. When a handler fails, the next ones are still called, and later frames still read.
template <class Key>
bool Call(const std::unordered_map<Key, HandlerList>& all, Key key, const CommandHelper::Command& command) {
    const auto handlers = all.find(key);
    if (handlers == all.end()) return false;
    for (const auto* handler : handlers->second) engine::RunGuarded(handler->name, [&] { handler->call(command); });
    return true;
}

}  // namespace

bool CommandHelper::IsReady() { return !sRegistry.responses.empty(); }

void CommandHelper::Init() {
    sRegistry = {};
    CollectCommands();
    CollectHandlers();
}

namespace {

// Does the same as Init, spread over a few frames while other things load in the background.
engine::Task<> InitAhead() {
    for (int frame = 0; frame < 2; ++frame) co_await engine::NextFrame();
    sRegistry = {};
    CollectCommands();
    co_await engine::NextFrame();
    CollectHandlers();
}
const VurBaseFramework::LoadAhead sAhead{InitAhead};

}  // namespace

bool CommandHelper::Serialize(BufferWriter& writer, CommandBaseBase& command) {
    const auto found = sRegistry.requests.find(typeid(command));
    if (found == sRegistry.requests.end()) {
        Logger::LogErrorFormat("此协议没有设置协议号! type = {0}", FullName(typeid(command)));
        return false;
    }
    const CommandInfo& info = *found->second.info;
    writer.Write(info.first).Write(info.second);
    if (const Msg::Message* body = command.Body()) body->WriteTo(writer.Bytes());
    return true;
}

CommandHelper::Command CommandHelper::Process(BufferReader& reader) {
    uint8_t first, second;
    reader.Read(first).Read(second);
    const auto opcode = static_cast<uint16_t>(first << 8 | second);
    const auto found = sRegistry.responses.find(opcode);
    if (found == sRegistry.responses.end()) {
        Logger::LogErrorFormat("找不到相应的协议包. First = {0} Second = {1}", first, second);
        return nullptr;
    }
    const CommandInfo& info = *found->second;
    const Command command = info.make();
    if (!command->Body()->MergeFrom(reader.Rest())) {
        Logger::LogErrorFormat("协议反序列化异常. type:{0}  异常信息:{1}", info.name,
                               "the bytes are not such a message");
        return nullptr;
    }
    command->First = first;
    command->Second = second;
    command->Opcode = opcode;
    if (!ProcessCmd2ModuleHandler(command)) ProcessCmd2Handler(command);
    return command;
}

bool CommandHelper::ProcessCmd2ModuleHandler(const Command& command) {
    return Call(sRegistry.moduleHandlers, command->First, command);
}

CommandHelper::Opcodes CommandHelper::OpcodesOf(const CommandBaseBase& request) {
    const auto found = sRegistry.requests.find(typeid(request));
    return found == sRegistry.requests.end() ? Opcodes{} : Opcodes{Opcode(*found->second.info), found->second.answer};
}

bool CommandHelper::ProcessCmd2Handler(const Command& command) {
    const Requests::Answering answering(command->Opcode, *command->Body(), sRegistry.answers.contains(command->Opcode));
    return Call(sRegistry.opcodeHandlers, command->Opcode, command);
}

}  // namespace VurHotfixRunTime
