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

struct SearchMapTouchOptionEvent {  // the server has answered the player's choice on a block
    std::shared_ptr<const Msg::L2C_SearchMapTouchOption> cmd;
};

// The wilds, searched block by block. Element scripts run this mode and keep all its state: this class sends their
// requests, gives them every answer as an event, and does what else they ask for.
class SearchMapController final : public VurHotfixFramework::ControllerBase, private IconOwner {
public:
    void Init() override;
    void Reset() override;

    // ---- Requests. Blocks are known by their numbers on the map.
    void C2L_SearchMapStartGame();
    void C2L_SearchMapMove(int toIdx);
    void C2L_SearchMapStop(int toIdx);  // stops the party at a block; sends the same block again only after a second
    void C2L_SearchMapTouch();          // touches the block where the party stands
    // Sends what the player has chosen on a block. Returns false while an earlier choice is unanswered.
    bool C2L_SearchMapTouchOption(Msg::SMType dataType, int goodsIdx, int resultChoose);
    void C2L_SearchMapLeaveGame();
    // Leaves the map and enters it again: since a lost connection, the server still has the player there.
    void StartAnew();
    // Call it when the player has left the map. After StartAnew, enters again and returns true.
    bool EnterAgain();
    void C2L_SearchMapChangeTeam(const std::vector<int64_t>& ids);
    void C2L_SearchMapTeleportInfo();
    void C2L_SearchMapTeleport(int id);

    // ---- Called by the element scripts
    static bool IsOnMap();
    void ChooseTeam(const std::vector<int64_t>& ids);  // lets the player change this party, and sends it to the server
    int SkinOf(int64_t member) const;  // member: the player or a follower. Returns a row of SkinBase, or 0
    std::vector<TalkId> GetTalkIds(int talkId) const;           // talkId: a row of MessyBase
    std::vector<TalkId> GetSearchMapTalkIds(int dataId) const;  // dataId: a row of AreaBossBase
    void PlayBackgroundMusic(const std::string& audioName);
    void StopBackgroundMusic();
    void popTips(engine::Node* go, const std::shared_ptr<Msg::Item>& item);
    void SetQulity(engine::Image* SpBg, const std::shared_ptr<Msg::Item>& Item);
    void SetQulitySettle(engine::Image* SpBg, const std::shared_ptr<Msg::Item>& Item);  // frame for a run's results
    void RewardWnd(const std::vector<std::shared_ptr<Msg::ItemData>>& oitem);
    const engine::AssetList* GetMazeMapResData(int type);
    // Sets whether the scripts are told when the character changes.
    void RecevicedMessage(bool flag) { mTellsChanges = flag; }

private:
    void OnTalkEnd();
    void OnModify();

    int preIdx = -1;
    TimeManager::Expire expire;
    SendOnce mStart;
    std::map<Msg::SMType, SendOnce> mOptions;  // unanswered choices, by type of what stands on the block
    bool mTellsChanges = false, mStartsAnew = false;
};

}  // namespace VurHotfixRunTime
