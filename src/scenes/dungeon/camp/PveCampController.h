#pragma once
#include "framework/ControllerBase.h"
#include "world/events/PveCampCtrlEvents.h"

struct SkillBase;

namespace Msg {
struct SkillData;
}  // namespace Msg

namespace VurHotfixRunTime {

namespace PveCampWndEvent {
// The player wants to use it: on whom? None: he has nothing in hand any more.
struct SelectSkillEvent {
    const SkillBase* SelectedSkill;
};
}  // namespace PveCampWndEvent

// A rest during a dungeon run. Until it ends, its action points pay for camp skills, and the pack's food may be shared.
class PveCampController final : public VurHotfixFramework::ControllerBase {
public:
    void Update(float deltaTime) override;

    bool IsCamping = false;
    int ActionPoint = 0;
    float Time = 0;  // seconds left
    std::vector<std::shared_ptr<Msg::SkillData>> CampSkillList;

    void ReqCampStart();
    void ReqCampStop();
    void ReqUseSkill(int skillID, int64_t targetUUID);
    void ReqUseItem(int slot, int64_t dstUUID);  // of the pack

    // The server's answer, or how a run stands that is entered again; until this time of the server in milliseconds.
    void InitStartCamp(int actionPoint, std::vector<std::shared_ptr<Msg::SkillData>> campSkills, int64_t endTime);
    void End();

private:
    struct Replies;
};

}  // namespace VurHotfixRunTime
