#pragma once
#include "framework/ControllerBase.h"
#include "framework/Records.h"
#include "framework/commands/SendOnce.h"

struct BattleBase;
struct ChapterBase;

namespace Msg {
struct CheckPointMijing;
struct L2C_CheckPointInfo;
struct MijingRankData;
}  // namespace Msg

namespace VurHotfixRunTime {

// How far the player has come in the chapters and their mystery realms, and the way into a battle.
//
//   auto& chapters = Game::Get<ChapterController>();
//   if (chapters.BattleStatus(battleId)) chapters.OnCheckPointStart(battleId);
class ChapterController final : public VurHotfixFramework::ControllerBase {
public:
    enum class Info { Player, CustomsPass, Nightmare };  // BattleBase::battleMode: normal, hard, nightmare
    using Mijing = std::shared_ptr<const Msg::CheckPointMijing>;
    using RankEntry = std::shared_ptr<const Msg::MijingRankData>;

    void Reset() override;

    // ---- Which battles and chapters are unlocked
    // Whether the player has reached the battle's level, in any life, and passed one of the battles before it.
    bool BattleStatus(int battleId) const;
    bool BattleStatus(const std::vector<int32_t>& before) const;
    // Returns the battle, or the first battle that has to be won on the way to it; null for an unknown id.
    const BattleBase* NextOnWayTo(int battleId) const;
    bool BattleStatus2(const ::BattleBase& battle) const;  // whether the battle is passed
    // Tells the player why a battle is locked: his level is too low (levelText), or he has to pass an earlier battle.
    static void TellWhyLocked(const ::BattleBase& battle, int levelText);
    // Whether the chapter's first battle is unlocked, or any of its battles passed.
    bool ChapterStatus(int chapterId, Info mode) const;
    static const std::vector<int32_t>& Battles(const ChapterBase& chapter, Info mode);

    // ---- The way into a battle: a start first asks whether to fill an incomplete line-up or an empty pack
    void OnCheckPointStart(int battleId);
    void OnCheckPointStop();
    // Clears a passed battle at once, for stamina.
    void C2L_PveBattleFast(int battleId);
    // Again offers to clear the last battle once more without a fight; AgainFast calls it.
    std::function<void()> Again;
    void AgainFast() const;

    // ---- Mystery realms, each named by the id of its first battle
    void OnCheckPointInfo();
    void OnCheckPointMijingRank(int battleId);
    void OnResetMijing(int battleId);
    Mijing GetSecretStatus(int battleId) const;
    void SetMysteryBase(const ::BattleBase& battle);  // sets the realm that is shown
    const ::BattleBase* MysteryBase = nullptr;
    int Tier = 0;                                // the tier that is shown, counted from 0
    int ChallengeTier = 0;                       // the tier to be fought next, counted from 1
    int StartStageIndex = 0, EndStageIndex = 0;  // first and last tier of the phase that is shown, counted from 0
    int MijingRankCount() const { return static_cast<int>(mRanks.size()); }
    RankEntry GetMijingRankData(int index) const;  // in the order received; null past the end
    RankEntry RankData(int64_t playerId) const;

private:
    struct Replies;
    void SetBattleState(const Msg::L2C_CheckPointInfo& info);
    void CheckPack(int battleId);
    void PointStart(int battleId);

    SendOnce mStart, mSweep;
    std::unordered_set<int> mPassed;
    RecordList<Msg::CheckPointMijing> mSecrets;
    RecordList<Msg::MijingRankData> mRanks;
};

}  // namespace VurHotfixRunTime
