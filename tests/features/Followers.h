#pragma once
#include "protocol/RetinueCommands.h"
#include "support/Answers.h"

// Returns a follower's record, as the server sends it.
inline std::shared_ptr<Msg::RetinueData> Follower(int64_t rid, int unitId, int level = 1) {
    auto data = std::make_shared<Msg::RetinueData>();
    data->RId = rid;
    data->RetinueId = static_cast<uint32_t>(unitId);
    data->Level = static_cast<uint32_t>(level);
    data->FightVal = level * 100;
    return data;
}
