#pragma once
#include "framework/ControllerBase.h"
#include "framework/commands/SendOnce.h"
#include "framework/events/EventListener.h"

namespace Msg {
struct DeclarePriceListInfo;
struct DeclareWarInfo;
struct DeclareWarListInfo;
struct FightAction;
struct L2C_GuildWarActionList;
struct L2C_GuildWarInfo;
struct L2C_GuildWarTax;
}  // namespace Msg

namespace VurHotfixRunTime {

// Keeps the guilds' war for the chapters. Every day guilds bid for a chapter, wait, and fight in the evening; the
// winner taxes what others earn there. The server decides it all; fights can be watched later.
class GuildWarController final : public VurHotfixFramework::ControllerBase {
public:
    template <class T>
    using Record = std::shared_ptr<const T>;
    enum class Stage { Declaring, Waiting, Fighting, Over };

    void Init() override;
    void Reset() override;

    // ---- The own guild's war; empty without a guild
    const Msg::L2C_GuildWarInfo& Info() const { return *mInfo; }
    int OccupyID() const;      // the chapter that the guild holds; 0: none
    int DeclareWarID() const;  // the chapter that the guild has bid for; 0: none
    bool HasBidWon() const;    // the result is known, and the guild will fight
    bool HasBidFailed() const;
    Stage m_Stage() const;  // stage of the day's war
    static int MinMoney();  // the guild needs this much money to hand any out
    // Whether the player leads his guild: only the president decides about the war.
    static bool IsPresident();

    // ---- The chapters; null or empty until the server has sent them
    Record<Msg::DeclareWarInfo> GetDeclareWarInfo(int chapter) const;
    Record<Msg::DeclareWarListInfo> GetDeclareWarListInfo(int chapter) const;
    const std::vector<Record<Msg::DeclareWarListInfo>>& Pairings() const { return mPairings; }
    std::vector<Record<Msg::DeclarePriceListInfo>> Bids(int chapter) const;

    // ---- Past fights, and the tax that was taken
    Record<Msg::L2C_GuildWarActionList> Report(int tag) const;              // 1: the latest war; 2: the war before it
    std::optional<std::vector<Record<Msg::FightAction>>> CurrentReports();  // returns the fight to play, and forgets it
    const Record<Msg::L2C_GuildWarTax>& Tax() const { return mTax; }
    void ClearGuildWarTax() { mTax = nullptr; }

    // ---- Requests. Lists that are fresh are not asked for again: their event is fired at once.
    void ReqGuildWarInfo();
    void ReqGuildWarMapInfo();
    void ReqGuildWarDeclareWarList();
    void ReqGuildWarDeclarePriceList(int chapter);
    void ReqGuildWarActionList(int tag);
    void ReqGuildWarMoney();
    void ReqGuildWarDeclare(int chapter, int price);
    void ReqGuildWarChangeRate(int rate);
    void ReqGuildWarAllocation(int price, const std::array<int, 4>& rates);  // rates by GuildPosition
    void ReqGuildWarDisplaySet(const std::vector<int64_t>& displayList);
    void ReqGuildWarAction(int tag, int no);  // plays a recorded fight: the server sends its scene
    void ReqGuildWarActionExit();

    void ClearGuildWarInfo();  // forgets what the server has sent about the war

private:
    struct Replies;
    void OnDeadline();
    void RequestAgain();
    template <class F>
    void Change(F change);

    Record<Msg::L2C_GuildWarInfo> mInfo;
    std::vector<Record<Msg::DeclareWarInfo>> mChapters;
    std::vector<Record<Msg::DeclareWarListInfo>> mPairings;
    std::map<int, std::vector<Record<Msg::DeclarePriceListInfo>>> mBids;  // by chapter
    std::map<int, Record<Msg::L2C_GuildWarActionList>> mReports;          // by tag
    std::optional<std::vector<Record<Msg::FightAction>>> mCurrentReports;
    Record<Msg::L2C_GuildWarTax> mTax;
    int64_t mInfoEnd = 0, mChaptersEnd = 0;  // when mInfo and mChapters stop being fresh, in the server's milliseconds
    bool mHasPairings = false;
    SendOnce mDeclare, mChangingRate, mAllocation, mAction;
};

}  // namespace VurHotfixRunTime
