#pragma once
#include "features/Items.h"
#include "framework/commands/ReceiveCommand.h"
#include "protocol/BagCommands.h"
#include "protocol/CreateRoleCommands.h"

// Tells the client which units are the player's: those with this number, and those that follow them.
inline void EnterAs(int64_t player) {
    VurHotfixRunTime::ReceiveCommand<VurHotfixRunTime::L2C_EnterGameCommand>([player](auto& reply) {
        reply.CharacterData = std::make_shared<Msg::CharacterData>();
        reply.CharacterData->PlayerId = player;
    });
}

// Gives the hero a pack with one piece of each item, in these places.
inline void Carry(const std::vector<std::pair<int, int>>& placesAndItems) {
    VurHotfixRunTime::ReceiveCommand<VurHotfixRunTime::C2L_RspBagCommand>([&](auto& reply) {
        reply.BagTag = Msg::BagTag::Pack;
        reply.Bag = std::make_shared<Msg::Bag>();
        reply.Bag->CurSize = 4;
        for (const auto& [place, item] : placesAndItems) reply.Bag->Info.push_back(Slot(place, Piece(item)));
    });
}
