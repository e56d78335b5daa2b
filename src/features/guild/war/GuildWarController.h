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

// The guilds' war for the chapters: every day they bid for one, wait, fight in the evening, and tax who plays in what
// they hold. The server decides it all; fights are watched later.
class GuildWarController final : public VurHotfixFramework::ControllerBase {
public:
    template <class T>
    using Record = std::shared_ptr<const T>;
    enum class Stage { Declaring, Waiting, Fighting, Over };

    void Init() override;
    void Reset() override;

    // ---- The own guild's; without a guild all is empty
    const Msg::L2C_GuildWarInfo& Info() const { return *mInfo; }
    int OccupyID() const;      // the chapter it holds; 0: none
    int DeclareWarID() const;  // the one it has bid for
    bool HasBidWon() const;    // it is known, and the guild will fight
    bool HasBidFailed() const;
    Stage m_Stage() const;  // of the day
    static int Minimum();   // the coffers must hold this much before they are handed out
    // The own guild's leader decides; others are told so.
    static bool IsPresident();

    // ---- The chapters; none: nobody told
    Record<Msg::DeclareWarInfo> GetDeclareWarInfo(int chapter) const;
    Record<Msg::DeclareWarListInfo> GetDeclareWarListInfo(int chapter) const;
    const std::vector<Record<Msg::DeclareWarListInfo>>& Pairings() const { return mPairings; }
    std::vector<Record<Msg::DeclarePriceListInfo>> Bids(int chapter) const;

    // ---- What was fought and taken
    Record<Msg::L2C_GuildWarActionList> Report(int tag) const;              // 1 the latest war, 2 the one before
    std::optional<std::vector<Record<Msg::FightAction>>> CurrentReports();  // once, by who shows them
    const Record<Msg::L2C_GuildWarTax>& Tax() const { return mTax; }
    void ClearGuildWarTax() { mTax = nullptr; }

    // ---- Requests. What is fresh is not asked for again, its event comes at once.
    void ReqGuildWarInfo();
    void ReqGuildWarMapInfo();
    void ReqGuildWarDeclareWarList();
    void ReqGuildWarDeclarePriceList(int chapter);
    void ReqGuildWarActionList(int tag);
    void ReqGuildWarMoney();
    void ReqGuildWarDeclare(int chapter, int price);
    void ReqGuildWarChangeRate(int rate);
    void ReqGuildWarAllocation(int price, const std::array<int, 4>& rates);  // by GuildPosition
    void ReqGuildWarDisplaySet(const std::vector<int64_t>& displayList);
    void ReqGuildWarAction(int tag, int no);  // the scene comes by itself
    void ReqGuildWarActionExit();

    void ClearGuildWarInfo();  // the player has left his guild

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
    int64_t mInfoEnd = 0, mChaptersEnd = 0;  // until then they are fresh, in the server's milliseconds
    bool mHasPairings = false;
    SendOnce mDeclare, mRate, mAllocation, mAction;
};

}  // namespace VurHotfixRunTime
