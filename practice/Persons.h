#pragma once
#include "practice/Character.h"
#include "practice/Clock.h"
#include "practice/Server.h"
#include "protocol/CreateRole.h"

namespace practice {

// Returns a character as others see it, in any message that shows one. Fills the fields below that the message has.
template <class Entry>
std::shared_ptr<Entry> PersonAs(Player& player) {
    const Msg::CharacterData& character = player.Character();
    auto entry = std::make_shared<Entry>();
    if constexpr (requires { entry->PlayerId; }) entry->PlayerId = player.id;
    if constexpr (requires { entry->PId; }) entry->PId = player.id;
    if constexpr (requires { entry->Uid; }) entry->Uid = character.Uid;
    if constexpr (requires { entry->Name; }) entry->Name = character.Name;
    if constexpr (requires { entry->PlayerName; }) entry->PlayerName = character.Name;
    const auto role = static_cast<int32_t>(character.UnitId);
    if constexpr (requires { entry->PRoleId; })
        entry->PRoleId = role;
    else if constexpr (requires { entry->RoleId; })
        entry->RoleId = role;
    const auto level = static_cast<int32_t>(character.Level);
    if constexpr (requires { entry->Level; }) entry->Level = level;
    if constexpr (requires { entry->PlayerLv; }) entry->PlayerLv = level;
    if constexpr (requires { entry->Plv; }) entry->Plv = level;
    if constexpr (requires { entry->Lv; }) entry->Lv = level;
    if constexpr (requires { entry->FightVal; }) entry->FightVal = character.FightVal;
    if constexpr (requires { entry->SkinId; }) entry->SkinId = character.SkinId;
    if constexpr (requires { entry->NorAttr; }) entry->NorAttr = character.NorAttr;
    if constexpr (requires { entry->Online; }) entry->Online = player.IsHere();
    if constexpr (requires { entry->IsOnline; }) entry->IsOnline = player.IsHere();
    if constexpr (requires { entry->OfflineTime; })
        if (!player.IsHere()) entry->OfflineTime = player.State<Msg::CreatedRoleInfo>().LastLoginTime;
    return entry;
}

}  // namespace practice
