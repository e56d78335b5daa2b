#pragma once
#include "battle/playback/tree/BTNode.h"

namespace Msg {
struct BTSkillData;
struct BTSkillNodeData;
}  // namespace Msg

namespace VurHotfixRunTime {

// The files that tell how skills, buffs and the clearing of map objects are played; assets/skills/ holds them as text.
class BTSkillDataMgr {
public:
    // A new tree each time; none without a usable file: then the rest of the report plays without it.
    static BT::BTNodePtr GetBTSkillRootNode(int skillID);
    // Read once. Never none.
    static std::shared_ptr<const Msg::BTSkillData> GetBTSkillData(int skillID);
    static BT::BTNodePtr SkillData2BTNode(const Msg::BTSkillData& data);
    // The file of the scene that comes with a state (BuffEffectBase); 0: it has none.
    static int SceneOfBuff(int buffType);
};

}  // namespace VurHotfixRunTime
