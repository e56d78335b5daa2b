#pragma once
#include "standard.h"

namespace Msg {
enum class EMdfCharDataFlag : int32_t;
}

namespace VurHotfixRunTime {

struct L2C_ChangeName;
struct L2C_NotifyModifyCharacterDataCommand;

namespace CharacterDataCtrlEvents {

// The server changed parts of the character.
struct NotifyModifyCharacterDataEvent {
    bool Has(Msg::EMdfCharDataFlag part) const;

    const L2C_NotifyModifyCharacterDataCommand& Command;
};

// The answer to a change of the name, refused ones too.
struct ChangeNameEvent {
    const L2C_ChangeName& Command;
};

}  // namespace CharacterDataCtrlEvents

}  // namespace VurHotfixRunTime
