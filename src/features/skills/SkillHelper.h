#pragma once
#include "standard.h"

namespace engine {
class Node;
}

namespace VurHotfixRunTime {

// What skills say of themselves.
class SkillHelper {
public:
    // The description with the numbers of this level.
    static std::string GetSkillDes(int SkillID, int SkillLevel);
    // One of these numbers, as SkillBase::DesData names it; buffPos from 0. Empty for what the level does not have.
    static std::string GetSkillNum(int skillID, int skillLevel, int desType, int buffPos);
    // Shows on a picture of the formation where the skill can strike; positions count from 1.
    static void SetSkillAims(const std::vector<engine::Node*>& point, const std::vector<engine::Node*>& line,
                             const std::vector<int32_t>& aimsPos, const std::vector<int32_t>& aimsLine);
};

}  // namespace VurHotfixRunTime
