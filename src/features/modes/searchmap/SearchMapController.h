#pragma once
#include "features/stories/StoryController.h"
#include "framework/ControllerBase.h"
#include "framework/commands/SendOnce.h"
#include "framework/registry/Registry.h"
#include "startup/basics/TimeManager.h"
#include "ui/pictures/IconOwner.h"

namespace Msg {
struct Item;
struct ItemData;
struct L2C_SearchMapTouchOption;
enum class SMType : int32_t;
}  // namespace Msg

namespace engine {
class AssetList;
class Node;
}  // namespace engine

namespace VurHotfixRunTime {

struct SearchMapTouchOptionEvent {  // what the player chose on a block has been answered
    std::shared_ptr<const Msg::L2C_SearchMapTouchOption> cmd;
};

// The wilds, searched block by block. They are played by element scripts, which keep all of the mode's state: here are
// the requests that they make, and what they ask for besides. Every answer goes to them as an event.
class SearchMapController final : public VurHotfixFramework::ControllerBase, private IconOwner {
public:
    void Init() override;
    void Reset() override;

    // ---- Requests. Blocks are known by their numbers on the map.
    void C2L_SearchMapStartGame();
    void C2L_SearchMapMove(int toIdx);
    void C2L_SearchMapStop(int toIdx);  // the same one again only after a second
    void C2L_SearchMapTouch();          // the block where the party stands
    // False when he has chosen already.
    bool C2L_SearchMapTouchOption(Msg::SMType dataType, int goodsIdx, int resultChoose);
    void C2L_SearchMapLeaveGame();
    // After a break the server still sees the player there: he leaves, and enters once more.
    void StartAnew();
    // He has left. True when that was only to enter again.
    bool EnterAgain();
    void C2L_SearchMapChangeTeam(const std::vector<int64_t>& ids);
    void C2L_SearchMapTeleportInfo();
    void C2L_SearchMapTeleport(int id);

    // ---- For the scripts
    static bool IsOnMap();
    void ChooseTeam(const std::vector<int64_t>& ids);  // the player changes this party, and asks the server for it
    int SkinOf(int64_t member) const;                  // of the player or a follower: a row of SkinBase, or 0
    std::vector<TalkId> GetTalkIds(int talkId) const;  // a row of MessyBase
    std::vector<TalkId> GetSearchMapTalkIds(int dataId) const;  // a row of AreaBossBase
    void PlayBackgroundMusic(const std::string& audioName);
    void StopBackgroundMusic();
    void popTips(engine::Node* go, const std::shared_ptr<Msg::Item>& item);
    void SetQulity(engine::Image* SpBg, const std::shared_ptr<Msg::Item>& Item);
    void SetQulitySettle(engine::Image* SpBg, const std::shared_ptr<Msg::Item>& Item);  // on a settlement
    void RewardWnd(const std::vector<std::shared_ptr<Msg::ItemData>>& oitem);
    const engine::AssetList* GetMazeMapResData(int type);
    void RecevicedMessage(bool flag) { mIsTold = flag; }  // of changes of the character

private:
    void OnTalkEnd();
    void OnModify();

    int preIdx = -1;
    TimeManager::Expire expire;
    SendOnce mStart;
    std::map<Msg::SMType, SendOnce> mOptions;  // by what stands there: he chooses once
    bool mIsTold = false, mStartsAnew = false;
};

}  // namespace VurHotfixRunTime
