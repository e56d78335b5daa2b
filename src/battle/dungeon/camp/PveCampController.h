#pragma once
#include "framework/ControllerBase.h"
#include "world/events/PveCampCtrlEvents.h"

struct SkillBase;

namespace Msg {
struct SkillData;
}  // namespace Msg

namespace VurHotfixRunTime {

namespace PveCampWndEvent {
// The player has picked a camp skill and now chooses a target. Null: he has dropped the skill.
struct SelectSkillEvent {
    const SkillBase* SelectedSkill;
};
}  // namespace PveCampWndEvent

// Keeps a rest during a dungeon run: the time left, the camp skills, and the action points that pay for them.
class PveCampController final : public VurHotfixFramework::ControllerBase {
public:
    void Update(float deltaTime) override;

    bool IsCamping = false;
    int ActionPoint = 0;
    float Time = 0;  // seconds until the rest ends
    std::vector<std::shared_ptr<Msg::SkillData>> CampSkillList;

    void ReqCampStart();
    void ReqCampStop();
    void ReqUseSkill(int skillID, int64_t targetUUID);
    void ReqUseItem(int slot, int64_t dstUUID);  // slot: the item's place in the pack

    // Begins a rest, or continues one after a lost connection. endTime: milliseconds on the server's clock.
    void InitStartCamp(int actionPoint, std::vector<std::shared_ptr<Msg::SkillData>> campSkills, int64_t endTime);
    void End();

private:
    struct Replies;
};

}  // namespace VurHotfixRunTime
