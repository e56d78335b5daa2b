#include "Messages.h"

namespace VurHotfixRunTime {

namespace {

template <class T>
std::unique_ptr<CommandBaseBase> Make() {
    return std::make_unique<T>();
}

const CommandInfo kCommands[] = {
    {"C2L_WriteNote", "Note", typeid(C2L_WriteNote), CommandDirection::Request, 200, 1, Make<C2L_WriteNote>},
    {"L2C_WriteNote", "Note", typeid(L2C_WriteNote), CommandDirection::Response, 200, 2, Make<L2C_WriteNote>},
    {"L2C_NoteBattle", "Note", typeid(L2C_NoteBattle), CommandDirection::Response, 201, 1, Make<L2C_NoteBattle>},
};
const CommandRegistration sRegistration(kCommands);

}  // namespace

}  // namespace VurHotfixRunTime
