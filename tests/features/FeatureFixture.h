#pragma once
#include "protocol/CreateRoleCommands.h"
#include "protocol/Skill.h"
#include "protocol/Units.h"
#include "support/ServerFixture.h"

// The player in the game, as a soldier.
class FeatureFixture : public ServerFixture {
protected:
    static void Enter(int level, const std::function<void(Msg::CharacterData&)>& fill = {}) {
        Say<VurHotfixRunTime::L2C_EnterGameCommand>([&](auto& reply) {
            reply.CharacterData = std::make_shared<Msg::CharacterData>();
            reply.CharacterData->UnitId = 1010;
            reply.CharacterData->Level = static_cast<uint32_t>(level);
            if (fill) fill(*reply.CharacterData);
        });
    }
};
