#pragma once
#include "framework/ControllerBase.h"
#include "framework/Provided.h"
#include "framework/Records.h"
#include "framework/commands/SendOnce.h"
#include "startup/basics/Dictionary.h"

namespace Msg {
struct GuildApplyer;
struct GuildContributeInfo;
struct GuildMember;
struct GuildMsg;
enum class GuildPosition : int32_t;
}  // namespace Msg

namespace VurHotfixRunTime {

// What it tells the guild war.
namespace Features {
inline Provided<void()> ReqGuildWarInfo = OrPending("GuildWarController::ReqGuildWarInfo");      // the guild is known
inline Provided<void()> ClearGuildWarInfo = OrPending("GuildWarController::ClearGuildWarInfo");  // there is none
}  // namespace Features

// The player's guild: its members, who wants to join it, what can be donated. What he has learned in guilds stays his
// when he leaves. The server decides who may do what.
class GuildController final : public VurHotfixFramework::ControllerBase {
public:
    using Guild = std::shared_ptr<const Msg::GuildMsg>;
    using Member = std::shared_ptr<const Msg::GuildMember>;

    void Init() override;
    void Reset() override;

    // ---- The player's own guild: none, 0 and empty without one
    const Guild& GetGuildInfo() const { return MyGuildInfo; }
    bool IsJoinGuild() const { return MyGuildInfo != nullptr; }
    int GetGuildLevel() const;
    const RecordList<Msg::GuildMember>& GetGuildMembers() const { return mMembers; }
    Member GetSingleMembers(int64_t playerId) const;
    Msg::GuildPosition MyPosition() const;  // the player's own office
    int CountOf(Msg::GuildPosition position) const;
    const RecordList<Msg::GuildApplyer>& GetApplyers() const { return mApplyers; }
    // His donations of today, and what can be given.
    const std::shared_ptr<const Msg::GuildContributeInfo>& GetGuildCBInfo() const { return mGuildCbinfo; }
    bool GetRewardStatus() const;  // the guild's welfare is due

    // ---- Other guilds: the last list, or what a search has found
    const RecordList<Msg::GuildMsg>& GetGuildList() const { return mGuildList; }

    // ---- Skills, by row of GuildSkillBase
    const Dictionary<int, int>& GetGuildSkill() const { return mSkills; }
    int GetGuildSkillLv(int skillId) const;  // -1: not learned

    // ---- Requests
    void ReqGuildList();
    void ReqGuildSearch(const std::string& name);
    void ReqGuildCreate(const std::string& name, const std::string& notice, int logo);
    void ReqGuildApplyBeMember(int64_t guildId);  // 0: any guild that takes him
    void ReqGuildInfo();
    void ReqGuildApplyList();
    void ReqGuildAgreeMember(int64_t playerId, bool isAgreed);
    void ReqGuioldPositionModify(int64_t playerId, Msg::GuildPosition position);
    void ReqGuildDelMember(int64_t playerId);
    void TellWhenDone(int64_t playerId, std::string words);  // once the last of these two has changed him
    void ReqGuildQuit();
    void ReqGuildNoticeModify(const std::string& notice);
    void ReqGuildLogoModify(int logo);
    void ReqGuildApplyerListClear();
    void ReqGuildContribute(int index);  // which of the ways offered
    void ReqGetGuildWelfare();
    void ReqGuildSkillsInfo();
    void ReqLearnGuildSkill(int skillId);

private:
    struct Replies;
    void ForgetGuild();
    void Remind() const;

    Guild MyGuildInfo;
    RecordList<Msg::GuildMember> mMembers;
    RecordList<Msg::GuildApplyer> mApplyers;
    RecordList<Msg::GuildMsg> mGuildList;
    std::shared_ptr<const Msg::GuildContributeInfo> mGuildCbinfo;
    int64_t mReceiveTime = 0;  // when the next welfare is due, on the server's clock
    Dictionary<int, int> mSkills;
    std::map<int64_t, SendOnce> mApplies, mAnswers;  // by guild; by who wants to join
    std::pair<int64_t, std::string> mDeed;           // upon a member, which the server has not done so far
};

}  // namespace VurHotfixRunTime
