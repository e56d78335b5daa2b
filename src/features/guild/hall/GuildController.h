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

// Functions of the guild war that GuildController calls when a guild was received, or was left.
namespace Features {
inline Provided<void()> ReqGuildWarInfo = OrPending("GuildWarController::ReqGuildWarInfo");      // guild was received
inline Provided<void()> ClearGuildWarInfo = OrPending("GuildWarController::ClearGuildWarInfo");  // guild was left
}  // namespace Features

// Keeps the player's guild: its members, who wants to join, the donations. Skills that he learned in a guild stay when
// he leaves it. The server decides who may do what.
class GuildController final : public VurHotfixFramework::ControllerBase {
public:
    using Guild = std::shared_ptr<const Msg::GuildMsg>;
    using Member = std::shared_ptr<const Msg::GuildMember>;

    void Init() override;
    void Reset() override;

    // ---- The player's own guild; without one the answers are null, 0 or empty
    const Guild& GetGuildInfo() const { return MyGuildInfo; }
    bool IsJoinGuild() const { return MyGuildInfo != nullptr; }
    int GetGuildLevel() const;
    const RecordList<Msg::GuildMember>& GetGuildMembers() const { return mMembers; }
    Member GetSingleMembers(int64_t playerId) const;
    Msg::GuildPosition MyPosition() const;  // the player's own office
    int CountOf(Msg::GuildPosition position) const;
    const RecordList<Msg::GuildApplyer>& GetApplyers() const { return mApplyers; }
    // The player's donations of today, and the ways to donate.
    const std::shared_ptr<const Msg::GuildContributeInfo>& GetGuildCBInfo() const { return mGuildCbinfo; }
    bool GetRewardStatus() const;  // true if the player can fetch the guild's gift (welfare)

    // ---- Other guilds, from the last list or search
    const RecordList<Msg::GuildMsg>& GetGuildList() const { return mGuildList; }

    // ---- Levels of the learned guild skills, by id in GuildSkillBase
    const Dictionary<int, int>& GetGuildSkill() const { return mSkills; }
    int GetGuildSkillLv(int skillId) const;  // -1: not learned

    // ---- Requests
    void ReqGuildList();
    void ReqGuildSearch(const std::string& name);
    void ReqGuildCreate(const std::string& name, const std::string& notice, int logo);
    void ReqGuildApplyBeMember(int64_t guildId);  // 0: any guild that takes the player
    void ReqGuildInfo();
    void ReqGuildApplyList();
    void ReqGuildAgreeMember(int64_t playerId, bool isAgreed);
    // Both return false when nothing was sent: the last of these requests is still unanswered.
    bool ReqGuioldPositionModify(int64_t playerId, Msg::GuildPosition position);
    bool ReqGuildDelMember(int64_t playerId);
    void TellWhenDone(int64_t playerId, std::string words);  // shows the words once the server has changed the member
    void ReqGuildQuit();
    void ReqGuildNoticeModify(const std::string& notice);
    void ReqGuildLogoModify(int logo);
    void ReqGuildApplyerListClear();
    void ReqGuildContribute(int index);  // index: place in the list of ways to donate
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
    int64_t mReceiveTime = 0;  // when the guild's next gift is due, on the server's clock
    Dictionary<int, int> mSkills;
    std::map<int64_t, SendOnce> mApplies, mAnswers;  // mApplies by guild, mAnswers by applicant
    std::pair<int64_t, std::string> mDeed;           // a member, and the text to show once the server has changed him
    SendOnce mQuitting{SendOnce::Tells::AtOnce};
    SendOnce mMemberRequest{SendOnce::Tells::AtOnce};  // to dismiss a member or change his office, one at a time
};

}  // namespace VurHotfixRunTime
