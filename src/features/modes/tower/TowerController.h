#pragma once
#include "features/modes/tower/TowerEvent.h"
#include "framework/ControllerBase.h"
#include "framework/Records.h"
#include "framework/commands/SendOnce.h"

struct DailyTowerBase;

namespace Msg {
enum class SetModeType : int32_t;
struct L2C_DailyTowerInfo;
struct L2C_DailyTowerSettle;
struct TowerGameSate;
}  // namespace Msg

namespace VurHotfixRunTime {

// The tower: layer above layer, each a fight or a choice of boons, climbed with what the last fight left of the team.
// The server decides everything; its day is over at an hour of its own.
class TowerController final : public VurHotfixFramework::ControllerBase {
public:
    void Init() override;
    void Reset() override;

    // ---- What is known. Before the first answer: nothing climbed, nobody in the team.
    const Msg::L2C_DailyTowerInfo& Info() const { return *mInfo; }
    const std::vector<int64_t>& DisplayList() const;  // the line-up: the character's id, RIds, 0 for an empty place
    bool IsJoinDisplay(int64_t id) const;
    std::shared_ptr<const Msg::TowerGameSate> GetTowerGameSate(int64_t id) const;  // none: unhurt
    std::vector<int64_t> DeadId() const;                                           // who has fallen
    bool BoxSate(int layer) const;                                                 // its chest was not opened yet
    static int Height();
    int ChallengeLayer() const;  // the one to climb next, else the top

    // ---- Requests
    void ReqDailyTowerInfo();  // only if what is known is out of date; TowerEvents tell either way
    void ReqDailyTowerPlay(bool isQuick);
    void ReqDailyTowerReset();
    void ReqDailyTowerRandom();
    // The boon at this place of those offered, for this follower if it revives. Done: when it took effect.
    void ReqDailyTowerRandomUse(int index, int64_t id, std::function<void()> done);
    void ReqDailyTowerBox(int layer);
    void ReqDailyTowerDisplaySet(const std::vector<int64_t>& team);
    void C2L_DailyTowerFightReady();
    void ReqLeaveDailyTowerFight();
    void C2L_DailyTowerSetMode(Msg::SetModeType mode);

    // Once after its fights, won, lost or left, the window stands open again in the town.
    void OnFight() { mOpenState = true; }
    void OpenWnd();

private:
    struct Replies;
    template <class F>
    void Change(F change);

    std::shared_ptr<const Msg::L2C_DailyTowerInfo> mInfo;
    std::function<void()> mTowerRandomAction;
    std::map<int, SendOnce> mChests;  // of each layer
    bool mOpenState = false;
};

}  // namespace VurHotfixRunTime
