#pragma once
#include "battle/dungeon/objects/TeamDecisionWnd.h"

namespace Msg {
enum class ResultTrap : int32_t;
struct L2C_NoticeTrapResult;
}  // namespace Msg

namespace VurHotfixRunTime {

namespace PveBattleCtrlEvents {
struct SrvNoticeTrapResultEvent;
}

// Shows a dial of fortunes before locks, traps and altars: the player stops the pointer, which decides his luck.
class DivinationWnd final : public TeamDecisionWnd {
public:
    void InitData(int mapObjID, int sceneObjID);
    void OnClickStopBtn() { SettleResult(); }

    // Returns the result at this angle: degrees from straight up, positive to the left. The dial's ends are the worst.
    static Msg::ResultTrap ResultByAngle(float angle, float luck);

protected:
    void AfterInit() override;
    void AfterShow() override;
    void BeforeClose() override;
    void Update(float deltaTime) override;

private:
    void ShowLuck();
    float SecondsOfOneWay() const;
    void ShowPointer();
    float PointerAngle() const { return 90 - 180 * mSwing.Place(); }
    void SettleResult();
    engine::Task<> ShowTeamResults(Msg::ResultTrap own);
    void ShowResult(engine::Node* portrait, Msg::ResultTrap result);
    void DisplayAllRoleResult();
    void OnResult(const PveBattleCtrlEvents::SrvNoticeTrapResultEvent& event);

    int mMapObjID = 0, mSceneObjectID = 0;
    float mLuck = 0;  // angle of the middle of the lucky part
    Swing mSwing;
    bool mIsRoleRootGoShowFinish = false;
    std::shared_ptr<Msg::L2C_NoticeTrapResult> mTrapResults;
    engine::TaskScope mTasks;
};

}  // namespace VurHotfixRunTime
