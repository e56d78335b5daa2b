#pragma once
#include "clock/OpenHours.h"

namespace Msg {
enum class SetModeType : int32_t;
struct L2C_WbStart;
struct L2C_WbUIinfo;
}  // namespace Msg

namespace VurHotfixRunTime {

struct WbUIinfoEvent {};  // the boss, the ranking or the player's fights have changed
struct WbStartEvent {};   // the player may enter; Data() says whom he meets
struct BossInfoEvent {
    float health;  // 0 to 1
};

// The world's boss: at fixed hours everybody may fight it. The server keeps its health, the ranking, and how often the
// player may still enter.
class WorldBossController final : public VurHotfixFramework::ControllerBase {
public:
    void Init() override;
    void Reset() override;

    // ---- The state of the boss; null before the server's first answer
    const std::shared_ptr<const Msg::L2C_WbUIinfo>& WbUiInfo() const { return mInfo; }
    const std::shared_ptr<const Msg::L2C_WbStart>& Data() const { return mStart; }  // players met at the latest entry
    static OpenHours Hours();
    static bool IsButtonShown();  // whether the town shows the boss's button
    // Seconds until the player may enter again after he has left.
    int64_t SecondsToWait() const;

    // ---- Requests
    void C2L_WbUIInfo();
    void C2L_WbStart();
    void C2L_WbReady();
    void C2L_WbFight();
    void C2L_WbSetMode(Msg::SetModeType mode);
    void C2L_LeaveWb();
    void OnLeft();  // called by the scene: begins the player's pause

private:
    struct Replies;
    std::shared_ptr<const Msg::L2C_WbUIinfo> mInfo;
    std::shared_ptr<const Msg::L2C_WbStart> mStart;
    int64_t CD = 0;  // when the player left, in the server's milliseconds
};

}  // namespace VurHotfixRunTime
