#pragma once
#include "standard.h"

namespace engine {
class Node;
}

namespace VurHotfixRunTime {

// Describes what skills do.
class SkillHelper {
public:
    // Returns the skill's description with the numbers of this level.
    static std::string GetSkillDes(int SkillID, int SkillLevel);
    // Returns one number of the description, as SkillBase::DesData names it; buffPos from 0. Empty if there is none.
    static std::string GetSkillNum(int skillID, int skillLevel, int desType, int buffPos);
    // Shows on a picture of the formation where the skill can strike; positions count from 1.
    static void SetSkillAims(const std::vector<engine::Node*>& point, const std::vector<engine::Node*>& line,
                             const std::vector<int32_t>& aimsPos, const std::vector<int32_t>& aimsLine);
};

}  // namespace VurHotfixRunTime
