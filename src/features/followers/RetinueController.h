#pragma once
#include "features/followers/RetinueInfo.h"
#include "framework/ControllerBase.h"
#include "framework/commands/SendOnce.h"

namespace Msg {
struct CharacterBuffer;
struct L2C_RetinueListUpdate;
struct RetinueCharacter;
struct SkillData;
struct Slot;
}  // namespace Msg

namespace VurHotfixRunTime {

namespace RetinueEvent {
struct RetinueUpdateEvent;
}
class ItemData;

// The followers: which ones the player has, which one the windows show, and which ones fight beside the player.
//
//   auto& retinue = Game::Get<RetinueController>();
//   if (const RetinueInfo* follower = retinue.GetRetinueInfo(rid)) ShowLevel(follower->LV());
//
// Keep ids, not pointers to a RetinueInfo: the next list or a log-out deletes it.
class RetinueController final : public VurHotfixFramework::ControllerBase {
public:
    using SlotPtr = std::shared_ptr<const Msg::Slot>;
    using ItemDataPtr = std::shared_ptr<ItemData>;
    static constexpr int64_t kPlayer = 1, kNobody = 0;  // the player and a free place in a line-up of RIds

    void Init() override;
    void Reset() override;

    // ---- The followers. A search returns null if it finds nobody.
    const RetinueInfo* GetRetinueInfo(int unitId) const;   // also finds a follower that the player lacks
    const RetinueInfo* GetRetinueInfo(int64_t rid) const;  // by the server's id: only one that the player has
    const std::vector<int>& ExistingRntourage() const {
        return mExisting;
    }                                                          // unit ids of the player's followers, oldest first
    std::vector<const RetinueInfo*> InfosForFightVal() const;  // the player's followers, the strongest first

    // ---- The roster. First come the player's own followers, or, with IsAllRetinueInfo, those whom he can summon now;
    // within each group, the best followers come first.
    bool IsAllRetinueInfo() const { return mIsAll; }
    void SetIsAllRetinueInfo(bool isAll);
    std::vector<const RetinueInfo*> SortRoster();  // sorts anew; the functions below count places in this order
    int ExistingCount() const { return static_cast<int>(mExisting.size()); }
    int FollowCount() const;  // cells of a window's list: all followers, or the player's own and a cell to add one
    const RetinueInfo* GetRetinue(int index);  // the follower in this cell, or null
    const RetinueInfo* GetExistingRetinueInfo(int index);

    // ---- The follower that the windows show: the first of the roster until the player chooses another.
    const RetinueInfo* ShowRetinueInfo();  // the shown follower; chooses one if needed
    const RetinueInfo* OwnShownRetinue();  // returns the shown follower if the player has him
    void SetShowRetinue(int unitId);       // tells all windows to show this follower
    bool Accord(int unitId);               // whether this follower is the shown one

    // ---- The followers' equipment
    ItemDataPtr GetRetinueEquip(int part);  // what the shown follower wears
    SlotPtr GetRetinueEquip(int64_t rid, int part) const;
    std::vector<ItemDataPtr> GetBag() const;  // the main bag's pieces that followers can wear
    // Puts a piece of the main bag on a follower. Returns false if the request was not sent.
    bool ReqRetinueTakeOnEquip(int64_t rid, int srcIdx, bool isInherit);
    void ReqRetinueTakeOffEquip(int64_t rid, int srcIdx);  // takes a piece off, or tells that the main bag is full

    // ---- The line-up: for each place an RId, kPlayer or kNobody
    const std::vector<int64_t>& Formation() const { return mBattleFormation; }
    bool Inquire(const std::vector<int64_t>& formation) const;  // whether a place is free and a follower is left for it
    bool Inquire() const { return Inquire(mBattleFormation); }
    static bool PressureBuff(const Msg::CharacterBuffer* buffer);  // whether the buff is a breakdown under pressure
    void RetinueTeamAlert();                                       // a breakdown in the line-up lights the tavern's dot
    void ReqRetinueTeam(std::vector<int64_t> team);

    // ---- Other requests to the server
    void ReqRetinueListInfo();
    void ReqRetinueTeamInfo();
    void ReqRetinueSummon(int retinueId);  // retinueId: the follower's unit id
    // Gives a follower books to read. Returns false, and tells the player, while an earlier such request is unanswered.
    bool ReqRetinueLvUp(int64_t rid, int itemId, int num);
    void ReqRetinueStarUp(int64_t rid);
    void ReqRetinueFeed(int64_t rid);
    void ReqRetinueSkillTraining(int64_t rid, int skillId);
    void ReqRetinueWeaponLvUp(int64_t rid);
    void ReqRetinueWeaponResetAtt(int64_t rid);
    void ReqRetinueCharacterChange(int64_t rid, int index, bool isChange);
    void ReqRetinueCharacterLock(int64_t rid, int index, bool isLock);
    void ReqRetinueInherit(int64_t rid, int64_t tid, int tag);
    void ReqRetinueBreach(int64_t rid);
    void ReqRetinueChoiceOpt(int index, int itemId);

    // Replaces a follower's skill that turned into another one.
    void SetSkill(int64_t rid, int formerId, std::shared_ptr<Msg::SkillData> skill);

private:
    struct Replies;
    using Data = std::shared_ptr<const Msg::RetinueData>;
    void SetRetinueInfo(const std::vector<std::shared_ptr<Msg::RetinueData>>& list);
    void AddRetinueData(Data data);
    bool Apply(const Msg::L2C_RetinueListUpdate& update, RetinueEvent::RetinueUpdateEvent& event);
    void SetFormation(const std::vector<int64_t>& formation);
    void RetinueAlert();
    RetinueInfo* Find(int64_t rid) const;
    // Replaces the follower's record by a changed copy. Returns false if the player has no such follower.
    bool Change(int64_t rid, const std::function<void(Msg::RetinueData&)>& change);
    template <class Weapon>
    void SetWeapon(const Weapon& weapon);

    std::vector<std::unique_ptr<RetinueInfo>> mInfos;  // all followers, in the roster's last order
    std::vector<int> mExisting;
    std::vector<int64_t> mBattleFormation;
    int mShown = 0;
    int64_t mTrainedFollower = 0;  // follower whose skill was trained last
    int mTrainedSkill = 0;
    SendOnce mReading{SendOnce::Tells::AtOnce};
    bool mIsAll = false;
};

}  // namespace VurHotfixRunTime
