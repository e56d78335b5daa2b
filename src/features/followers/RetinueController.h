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

// The player's followers: who there is, which one the windows show, and who fights beside the player.
//
//   auto& retinue = Game::Get<RetinueController>();
//   if (const RetinueInfo* follower = retinue.GetRetinueInfo(rid)) ShowLevel(follower->LV());
//
// Keep ids, not records: the next list or a log-out drops them.
class RetinueController final : public VurHotfixFramework::ControllerBase {
public:
    using SlotPtr = std::shared_ptr<const Msg::Slot>;
    using ItemDataPtr = std::shared_ptr<ItemData>;
    static constexpr int64_t kPlayer = 1, kNobody = 0;  // in a line-up, beside the followers' RIds

    void Init() override;
    void Reset() override;

    // ---- Who there is; none for one who is not there.
    const RetinueInfo* GetRetinueInfo(int unitId) const;   // the player may lack him
    const RetinueInfo* GetRetinueInfo(int64_t rid) const;  // by the server's id: the player has him
    const std::vector<int>& ExistingRntourage() const {
        return mExisting;
    }                                                          // unit ids, in the order in which they came
    std::vector<const RetinueInfo*> InfosForFightVal() const;  // those the player has, the strongest first

    // ---- The roster, best ones first: those the player has and then the others; or all together, with those who can
    // be summoned at its head.
    bool IsAllRetinueInfo() const { return mIsAll; }
    void SetIsAllRetinueInfo(bool isAll);
    std::vector<const RetinueInfo*> SortRoster();  // what is told by places below follows it, too
    int ExistingCount() const { return static_cast<int>(mExisting.size()); }
    int FollowCount() const;  // cells of a list that follows the mode; one to add, unless all stand there
    const RetinueInfo* GetRetinue(int index);  // of such a cell
    const RetinueInfo* GetExistingRetinueInfo(int index);

    // ---- The one that the followers' windows show: the first of the roster until one was chosen.
    const RetinueInfo* ShowRetinueInfo();  // chooses him
    const RetinueInfo* OwnShownRetinue();  // if the player has him
    void SetShowRetinue(int unitId);       // tells it to all of them
    bool Accord(int unitId);               // it is this one

    // ---- What they wear
    ItemDataPtr GetRetinueEquip(int part);  // the shown one
    SlotPtr GetRetinueEquip(int64_t rid, int part) const;
    std::vector<ItemDataPtr> GetBag() const;  // what lies in the main bag for them
    // False: it did not go out.
    bool ReqRetinueTakeOnEquip(int64_t rid, int srcIdx, bool isInherit);
    void ReqRetinueTakeOffEquip(int64_t rid, int srcIdx);  // tells the player when the main bag is full

    // ---- Who fights: RIds by places, kPlayer and kNobody
    const std::vector<int64_t>& Formation() const { return mBattleFormation; }
    bool Inquire(const std::vector<int64_t>& formation) const;  // a place is free and a follower is left
    bool Inquire() const { return Inquire(mBattleFormation); }
    static bool PressureBuff(const Msg::CharacterBuffer* buffer);  // broken down under pressure
    void RetinueTeamAlert();                                       // the tavern's dot, when someone of the line-up is
    void ReqRetinueTeam(std::vector<int64_t> team);

    // ---- Further requests
    void ReqRetinueListInfo();
    void ReqRetinueTeamInfo();
    void ReqRetinueSummon(int retinueId);  // by his unit
    // False while the last books are unanswered, whichever window gave them: the player was told.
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

    // A skill turned into another one.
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
    // A changed copy takes the record's place. False when the player has no such follower.
    bool Change(int64_t rid, const std::function<void(Msg::RetinueData&)>& change);
    template <class Weapon>
    void SetWeapon(const Weapon& weapon);

    std::vector<std::unique_ptr<RetinueInfo>> mInfos;  // as the roster was sorted last
    std::vector<int> mExisting;
    std::vector<int64_t> mBattleFormation;
    int mShown = 0;
    int64_t mTrainedFollower = 0;  // asked for last
    int mTrainedSkill = 0;
    SendOnce mReading{SendOnce::Tells::AtOnce};
    bool mIsAll = false;
};

}  // namespace VurHotfixRunTime
