#pragma once
#include "standard.h"

namespace Msg {
struct L2C_ChangeName;
struct L2C_NotifyCharacterDataMdf;
enum class EMdfCharDataFlag : int32_t;
}  // namespace Msg

namespace VurHotfixRunTime {

namespace CharacterDataCtrlEvents {

// The server changed parts of the character.
struct NotifyModifyCharacterDataEvent {
    bool Has(Msg::EMdfCharDataFlag part) const;

    std::shared_ptr<const Msg::L2C_NotifyCharacterDataMdf> Data;
};

// The character has reached another level, or has begun another life at level 1.
struct LevelChangedEvent {
    int From, To;
};

// The server has answered a change of the name, or refused it.
struct ChangeNameEvent {
    std::shared_ptr<const Msg::L2C_ChangeName> Data;
};

}  // namespace CharacterDataCtrlEvents

}  // namespace VurHotfixRunTime
