#pragma once
#include "framework/Provided.h"
#include "tables/Codes.h"

namespace Msg {
class Message;
}

namespace VurHotfixRunTime {

// What jumps ask of the features above (Provided.h).
namespace Features {
inline Provided<void(int taskId)> ReqTransferFight = OrPending("TransferController::ReqTransferFight");
inline Provided<void()> EnterOwnFarm = OrPending("ManorController::ReqEnterFarm");
inline Provided<void(int64_t friendId)> VisitFarm = OrPending("ManorController::ReqEnterFarm");
inline Provided<bool()> IsJoinGuild = OrPending("GuildController::IsJoinGuild");
// Starts the tutorial dungeon if the player's main task asks for it, and returns whether it did.
inline Provided<bool()> StartGuidePve = OrPending("GuideController::ReqStartGuidePve");
inline Provided<void(int childWnd)> ShowCompetition = OrPending("PVPUIController::ReqPvpUIInfo");
// Tells the element scripts of an event, with the message that caused it, or null.
inline Provided<void(int event, std::shared_ptr<const Msg::Message> message)> TriggerEvent =
    OrPending("ElementHelper::TriggerEvent");
}  // namespace Features

class WindowBase;

// The places to which tables and buttons can send the player.
enum class JumpMainWnd {
    Farm = 2,
    FarmShop = 3,
    Npc = 6,
    Building = 10,
    Chat = 11,
    Bag = 101,
    Friend = 102,
    Dungeon = 103,
    Task = 105,
    Team = 106,
    Arena = 107,
    Summon = 108,
    Boss = 201,
    DailyChallenges = 202,
    Tower = 203,
    DailyTask = 204,
    Recharge = 205,
    GoldShop = 206,
    Pet = 207,
    Infinite = 208,
    Recast = 209,
    ItemSynthesisIntensify = 210,
    ItemSynthesisChange = 211,
    Fight = 212,  // followed by a task's id
    SearchMap = 213,
    Abyss = 214,
    Cemetery = 215,
    Special_CookWnd_1 = 1001,
    Special_Competition = 1002,
};

// Opens the window that a jump list names: main window, tab, page within it. The window that the jump starts from is
// closed first, also when the target turns out to be locked.
//
//   JumpWndHelper::JumpWnd(item->ObtainWnd.Index, this);
//   JumpWndHelper::JumpWnd(JumpMainWnd::Bag, 1);
class JumpWndHelper {
public:
    static constexpr int None = -1;
    static void JumpWnd(const std::vector<int32_t>& wndId, WindowBase* window = nullptr);
    static void JumpWnd(JumpMainWnd mainWnd, int childWnd1 = None, int childWnd2 = None, WindowBase* window = nullptr);
    // Returns whether the player has unlocked a feature; if not, a tip says so.
    static bool FunctionOpen(ClientBuildingType type, int index = 0);
};

}  // namespace VurHotfixRunTime
