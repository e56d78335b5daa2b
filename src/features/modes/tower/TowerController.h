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

// The tower: each layer is a fight or a choice of boons, and the team keeps its wounds from fight to fight. The server
// decides everything, also when the tower begins anew.
class TowerController final : public VurHotfixFramework::ControllerBase {
public:
    void Init() override;
    void Reset() override;

    // ---- The state of the tower. Before the first answer: nothing climbed, nobody in the team
    const Msg::L2C_DailyTowerInfo& Info() const { return *mInfo; }
    const std::vector<int64_t>& DisplayList() const;  // the line-up: the character's id, RIds, 0 for an empty place
    bool IsJoinDisplay(int64_t id) const;
    std::shared_ptr<const Msg::TowerGameSate> GetTowerGameSate(int64_t id) const;  // null: the member is unhurt
    std::vector<int64_t> DeadId() const;                                           // the members who have fallen
    bool BoxSate(int layer) const;  // true while the layer's chest is unopened
    static int Height();
    int ChallengeLayer() const;  // the layer to climb next; at the end, the top layer

    // ---- Requests
    void ReqDailyTowerInfo();  // fires a TowerEvent: at once while the state is valid, else after the server's answer
    void ReqDailyTowerPlay(bool isQuick);
    void ReqDailyTowerReset();
    void ReqDailyTowerRandom();
    // Takes the boon at this place of the offer; id: whom it revives, or 0. Calls done once it took effect.
    void ReqDailyTowerRandomUse(int index, int64_t id, std::function<void()> done);
    void ReqDailyTowerBox(int layer);
    void ReqDailyTowerDisplaySet(const std::vector<int64_t>& team);
    void C2L_DailyTowerFightReady();
    void ReqLeaveDailyTowerFight();
    void C2L_DailyTowerSetMode(Msg::SetModeType mode);

    // After OnFight, the next OpenWnd in the town opens the tower's window; it does not matter how the fight ended.
    void OnFight() { mOpenState = true; }
    void OpenWnd();

private:
    struct Replies;
    template <class F>
    void Change(F change);

    std::shared_ptr<const Msg::L2C_DailyTowerInfo> mInfo;
    std::function<void()> mTowerRandomAction;
    std::map<int, SendOnce> mChests;  // by layer
    bool mOpenState = false;
};

}  // namespace VurHotfixRunTime
