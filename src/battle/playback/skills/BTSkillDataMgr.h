#pragma once
#include "battle/playback/tree/BTNode.h"

namespace Msg {
struct BTSkillData;
struct BTSkillNodeData;
}  // namespace Msg

namespace VurHotfixRunTime {

// Reads the files that tell how skills, buffs and the clearing of objects are played; assets/skills/ has them as text.
class BTSkillDataMgr {
public:
    // Makes a new tree that plays the skill; null if its file can't be used.
    static BT::BTNodePtr GetBTSkillRootNode(int skillID);
    // Returns a file's data, read only once. Never null.
    static std::shared_ptr<const Msg::BTSkillData> GetBTSkillData(int skillID);
    static BT::BTNodePtr SkillData2BTNode(const Msg::BTSkillData& data);
    // Returns the number of the file with the short scene of a kind of buff; 0: the kind has none.
    static int SceneOfBuff(int buffType);
};

}  // namespace VurHotfixRunTime
