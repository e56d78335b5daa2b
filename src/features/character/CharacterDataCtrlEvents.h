#pragma once
#include "standard.h"

namespace VurHotfixRunTime {

struct L2C_ChangeName;
struct L2C_NotifyModifyCharacterDataCommand;

namespace CharacterDataCtrlEvents {

// The server changed parts of the character; the notice's MdfFlag tells which.
struct NotifyModifyCharacterDataEvent {
    const L2C_NotifyModifyCharacterDataCommand& Command;
};

// The answer to a change of the name, refused ones too.
struct ChangeNameEvent {
    const L2C_ChangeName& Command;
};

}  // namespace CharacterDataCtrlEvents

}  // namespace VurHotfixRunTime
