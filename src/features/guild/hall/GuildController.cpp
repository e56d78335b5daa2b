#include "features/guild/hall/GuildController.h"

#include "clock/HeartBeatController.h"
#include "features/character/CharacterDataController.h"
#include "features/guild/hall/GuildWndEvent.h"
#include "features/remind/RemindController.h"
#include "framework/commands/AtLogin.h"
#include "framework/commands/On.h"
#include "framework/commands/Requests.h"
#include "framework/commands/SendCommand.h"
#include "protocol/ErrorCode.h"
#include "protocol/GuildCommands.h"
#include "protocol/Items.h"
#include "startup/log/Logger.h"
#include "ui/boxes/TipsWnd.h"
#include "ui/rewards/RewardItemWnd.h"
#include "ui/shared/JumpWndHelper.h"

namespace VurHotfixRunTime {

using Msg::ErrorCode, Msg::GMType, Msg::GuildApplyer, Msg::GuildMember, Msg::GuildMsg, Msg::GuildPosition, Msg::GUType;

namespace {

const AtLogin<L2C_GuildInfo, &GuildController::ReqGuildInfo> sInfoAtLogin{15};
const AtLogin<L2C_GuildSkillsInfo, &GuildController::ReqGuildSkillsInfo> sSkillsAtLogin{16};
const AtLogin<L2C_GuildAppLyList, &GuildController::ReqGuildApplyList> sApplyersAtLogin{17};
const Requests::Rare sResults{Requests::kOpcode<L2C_GuildOptRet>};
// Only the player's own donation changes the ways to donate. Another member's brings the guild experience.
const Requests::News sDonations{Requests::kOpcode<L2C_GuildMsgModify>, [](int, const Msg::Message& message) {
                                    return static_cast<const Msg::L2C_GuildMsgModify&>(message).GuType ==
                                           GUType::GcbInfo;
                                }};
// Only an applicant who is taken off the list answers the officer, not a new one.
const Requests::News sApplyers{
    Requests::kOpcode<L2C_GuildApplyerModify>, "PlayerId", [](int, const Msg::Message& message) {
        return static_cast<const Msg::L2C_GuildApplyerModify&>(message).GaType == Msg::GAType::Gadel;
    }};

bool IsDeed(const Msg::L2C_GuildMemberModify& push) {
    return push.GmType == GMType::Mdel || push.GmType == GMType::Mposition;
}
// Only a dismissal or a change of office answers the officer, not other news of a member.
const Requests::News sDeeds{Requests::kOpcode<L2C_GuildMemberModify>, "PlayerId", [](int, const Msg::Message& message) {
                                return IsDeed(static_cast<const Msg::L2C_GuildMemberModify&>(message));
                            }};

const Provides sIsJoinGuild(Features::IsJoinGuild, [] { return Game::Get<GuildController>().IsJoinGuild(); });

// A kind of push, and the function that changes a record when such a push comes.
template <class Kind, class Record, class Push>
struct Change {
    Kind kind;
    void (*apply)(Record& record, const Push& push);
};
constexpr Change<GMType, GuildMember, Msg::L2C_GuildMemberModify> kMemberChanges[]{
    {GMType::MonlineState,
     [](auto& member, const auto& push) {
         member.IsOnline = push.IsOnline;
         member.OfflineTime = push.OfflineTime;
     }},
    {GMType::Mlevel, [](auto& member, const auto& push) { member.PlayerLv = push.PlayerLv; }},
    {GMType::Mposition, [](auto& member, const auto& push) { member.Position = push.Position; }},
    {GMType::Mcontribution, [](auto& member, const auto& push) { member.Contribution = push.Contribution; }},
};
constexpr auto kLevelAndExp = static_cast<GUType>(6);  // the push that changes level and experience together
constexpr Change<GUType, GuildMsg, Msg::L2C_GuildMsgModify> kGuildChanges[]{
    {GUType::Gnotice, [](auto& guild, const auto& push) { guild.Notice = push.Notice; }},
    {GUType::Glogo, [](auto& guild, const auto& push) { guild.GuildLogo = push.GuildLogo; }},
    {kLevelAndExp,
     [](auto& guild, const auto& push) {
         guild.GuildLevel = push.GuildLevel;
         guild.GuildCurExp = push.GuildCurExp;
     }},
};
template <class Changes, class Kind, class Record, class Push>
void Apply(const Changes& changes, Kind kind, Record& record, const Push& push) {
    for (const auto& change : changes)
        if (change.kind == kind) change.apply(record, push);
}

}  // namespace

struct GuildController::Replies {
    static void OnList(GuildController& me, const std::vector<std::shared_ptr<GuildMsg>>& guilds) {
        me.mGuildList.assign(guilds.begin(), guilds.end());
        Game::EventMgr().Fire(GuildWndEvent::GuildList{});
    }

    static void OnInfo(GuildController& me, const Msg::L2C_GuildInfo& reply) {
        me.MyGuildInfo = reply.Guildmsg;
        me.mMembers.assign(reply.MemberList.begin(), reply.MemberList.end());
        me.mGuildCbinfo = reply.GuildCbInfo;
        me.mReceiveTime = reply.GetNextCBTime;
        me.Remind();
        Game::EventMgr().Fire(GuildWndEvent::GuildInfo{});
        Features::ReqGuildWarInfo();
    }

    static void OnExit(GuildController& me) {
        me.ForgetGuild();
        Game::EventMgr().Fire(GuildWndEvent::GuildInfo{});
        Features::ClearGuildWarInfo();
    }

    static void OnMember(GuildController& me, const Msg::L2C_GuildMemberModify& push) {
        const bool isOwn = push.PlayerId == Game::Get<CharacterDataController>().UUID();
        if (isOwn && push.GmType == GMType::Mdel) return OnExit(me);                   // the player was dismissed
        if (push.GmType == GMType::Madd && !me.MyGuildInfo) return me.ReqGuildInfo();  // the player was taken in
        if (push.GmType != GMType::Madd && me.mMembers.empty()) return;  // the list of members is still to come
        if (push.GmType == GMType::Mdel && !me.GetSingleMembers(push.PlayerId)) return;  // removed by an earlier push
        if (push.GmType != GMType::Madd && !me.GetSingleMembers(push.PlayerId))
            return Logger::LogErrorFormat("公会成员更新出现错误 GmType={0}  PlayerID={1}", push.GmType, push.PlayerId);
        if (push.GmType == GMType::Madd) Records::Put(me.mMembers, &GuildMember::PlayerId, Member(push.Member));
        if (push.GmType == GMType::Mdel) Records::Remove(me.mMembers, &GuildMember::PlayerId, push.PlayerId);
        Records::Change(me.mMembers, &GuildMember::PlayerId, push.PlayerId,
                        [&](GuildMember& member) { Apply(kMemberChanges, push.GmType, member, push); });
        Records::Replace(me.MyGuildInfo,
                         [&](GuildMsg& guild) { guild.MemberNum = static_cast<int>(me.mMembers.size()); });
        Game::EventMgr().Fire(GuildWndEvent::GUildMemberInfoUpdate{push.PlayerId});
        // After a change of the player's office, asks who wants to join: the server tells only officers.
        if (isOwn && push.GmType == GMType::Mposition) {
            me.mApplyers.clear();
            TakeApplyers(me);
            me.ReqGuildApplyList();
        }
        if (IsDeed(push) && push.PlayerId == me.mDeed.first) TipsWnd::ShowTips(std::exchange(me.mDeed, {}).second);
    }

    static void OnGuild(GuildController& me, const Msg::L2C_GuildMsgModify& push) {
        if (push.GuType == GUType::GnextCbtime) {
            me.mReceiveTime = push.GetNextCBTime;
            me.Remind();
            return Game::EventMgr().Fire(GuildWndEvent::GUildCBTimeUpdate{});
        }
        if (!me.MyGuildInfo) return;
        if (push.GuType == GUType::GcbInfo) return OnDonation(me, push);
        const int level = me.GetGuildLevel();
        Records::Replace(me.MyGuildInfo, [&](GuildMsg& guild) { Apply(kGuildChanges, push.GuType, guild, push); });
        Game::EventMgr().Fire(GuildWndEvent::GuildBaseInfo{.IsLvUp = me.GetGuildLevel() > level});
    }

    static void OnDonation(GuildController& me, const Msg::L2C_GuildMsgModify& push) {
        Records::Replace(me.mGuildCbinfo, [&](Msg::GuildContributeInfo& donations) {
            if (!Records::At(donations.CbInfo, push.Index) || !push.CbInfo) return;
            donations.GcbCount = push.GcbCount;
            donations.CbInfo[static_cast<size_t>(push.Index)] = push.CbInfo;
        });
        Game::EventMgr().Fire(GuildWndEvent::GUildContribute{});
    }

    static void TakeApplyers(GuildController& me) {
        me.Remind();
        Game::EventMgr().Fire(GuildWndEvent::GuildApplyList{});
    }

    static inline const Handlers sAll{
        On<L2C_GuildList>{[](GuildController& me, const auto& reply) { OnList(me, reply.Guildmsg); }},
        On<L2C_GuildSearch>{[](GuildController& me, const auto& reply) { OnList(me, reply.Guildmsg); }},
        // The texts tell why a guild could not be founded. Refusals of ReqGuildInfo are only logged.
        On<L2C_GuildInfo>{
            {.texts = {{ErrorCode::GuildIsNotExist, 0},
                       {ErrorCode::GuildExist, 959},
                       {ErrorCode::IllegalWordsGuildname, 658},
                       {ErrorCode::IllegalWordsGuildnotice, 658}}},
            [](GuildController& me, const auto& reply) { OnInfo(me, reply); },
        },
        OnView<L2C_GuildAppLyList>{[](GuildController& me, const auto& reply) {
            me.mApplyers.clear();
            for (const auto& applyer : reply.ApplyerList)  // may name somebody twice
                Records::Put(me.mApplyers, &GuildApplyer::PlayerId, std::shared_ptr<const GuildApplyer>(applyer));
            TakeApplyers(me);
        }},
        On<L2C_GuildApplyerModify>{[](GuildController& me, const auto& push) {
            if (push.GaType == Msg::GAType::Gadel)
                Records::Remove(me.mApplyers, &GuildApplyer::PlayerId, push.PlayerId);
            if (push.GaType == Msg::GAType::Gaadd)
                Records::Put(me.mApplyers, &GuildApplyer::PlayerId, std::shared_ptr<const GuildApplyer>(push.Applyer));
            TakeApplyers(me);
        }},
        On<L2C_GuildMemberModify>{[](GuildController& me, const auto& push) { OnMember(me, push); }},
        On<L2C_GuildMsgModify>{[](GuildController& me, const auto& push) { OnGuild(me, push); }},
        On<L2C_GuildOptRet>{
            {.texts = {{ErrorCode::GuildMemberLimit, 840},
                       {ErrorCode::HadGuild, 462},
                       {ErrorCode::GuildJoinLimit, 419},
                       {ErrorCode::SuccessApplyGuild, 469}},
             .fine = {ErrorCode::ExitGuild}},
            [](GuildController& me, const auto& reply) {
                if (reply.RetCode == static_cast<int>(ErrorCode::ExitGuild)) OnExit(me);
            },
            [](GuildController& me, const auto&) { me.mDeed = {}; },
        },
        On<L2C_GuildSkillsInfo>{[](GuildController& me, const auto& reply) {
            me.mSkills.Clear();
            for (const auto& skill : reply.Skills) me.mSkills.Set(skill->SkillId, skill->SkillLv);
            Game::EventMgr().Fire(GuildWndEvent::GuildSkillsInfo{});
        }},
        On<L2C_LearnGuildSkill>{
            {.texts = {{ErrorCode::Insufficient, 414}}},
            [](GuildController& me, const auto& reply) {
                if (!reply.Skill) return;
                me.mSkills.Set(reply.Skill->SkillId, reply.Skill->SkillLv);
                Game::EventMgr().Fire(GuildWndEvent::GuildLearnSkill{reply.Skill->SkillId, reply.Skill->SkillLv});
            },
        },
        On<L2C_RspGuildObtainItem>{[](GuildController&, const auto& push) { RewardItemWnd::ShowRewards(push.Oitem); }},
    };
};

void GuildController::Init() {
    constexpr int kModule = 5;  // row of ModuleBase with the guild's hours
    ControllerBase::Init();
    Game::Get<HeartBeatController>().AddHandle(kModule, [this] { ReqGuildInfo(); });
}

void GuildController::Reset() {
    ControllerBase::Reset();
    mGuildList.clear();
    mSkills.Clear();
    mApplies.clear();
    mAnswers.clear();
    mDeed = {};
    ForgetGuild();
}

void GuildController::ForgetGuild() {
    MyGuildInfo = nullptr;
    mMembers.clear();
    mApplyers.clear();
    mGuildCbinfo = nullptr;
    mReceiveTime = 0;
    Remind();
}

// ---- What is known of the guild

int GuildController::GetGuildLevel() const { return MyGuildInfo ? MyGuildInfo->GuildLevel : 0; }

GuildController::Member GuildController::GetSingleMembers(int64_t playerId) const {
    return Records::Find(mMembers, &GuildMember::PlayerId, playerId);
}

GuildPosition GuildController::MyPosition() const {
    const Member me = GetSingleMembers(Game::Get<CharacterDataController>().UUID());
    return me ? me->Position : GuildPosition::GuildNormal;
}

int GuildController::CountOf(GuildPosition position) const {
    return static_cast<int>(
        std::ranges::count(mMembers, position, [](const Member& member) { return member->Position; }));
}

bool GuildController::GetRewardStatus() const {
    return IsJoinGuild() && mReceiveTime <= HeartBeatController::MSecond();
}

int GuildController::GetGuildSkillLv(int skillId) const {
    const int* level = mSkills.Find(skillId);
    return level ? *level : -1;
}

void GuildController::Remind() const {
    auto& remind = Game::Get<RemindController>();
    remind.SetSign(!mApplyers.empty(), Build_Bubble::Guild, Build_Child::Subset_0, Overlay::Once);
    remind.SetSign(GetRewardStatus(), Build_Bubble::Guild, Build_Child::Subset_0, Overlay::Second);
}

// ---- Requests

void GuildController::ReqGuildList() { SendCommand<C2L_GuildList>(); }
void GuildController::ReqGuildSearch(const std::string& name) {
    SendCommand<C2L_GuildSearch>([&](auto& request) { request.Name = name; });
}
void GuildController::ReqGuildCreate(const std::string& name, const std::string& notice, int logo) {
    SendCommand<C2L_GuildCreate>([&](auto& request) {
        request.Name = name;
        request.Notice = notice;
        request.GuildLogo = logo;
    });
}
void GuildController::ReqGuildApplyBeMember(int64_t guildId) {
    mApplies[guildId].SendAwaiting<L2C_GuildOptRet>(
        [=] { SendCommand<C2L_GuildApplyBeMember>([=](auto& request) { request.GId = guildId; }); });
}
void GuildController::ReqGuildInfo() {
    const Requests::Unprompted unprompted;
    SendCommand<C2L_GuildInfo>();
}
void GuildController::ReqGuildApplyList() { SendCommand<C2L_GuildApplyList>(); }
void GuildController::ReqGuildAgreeMember(int64_t playerId, bool isAgreed) {
    mAnswers[playerId].SendAwaiting<L2C_GuildApplyerModify>([=] {
        SendCommand<C2L_GuildAgreeMember>([=](auto& request) {
            request.PlayerId = playerId;
            request.Agree = isAgreed;
        });
    });
}
bool GuildController::ReqGuioldPositionModify(int64_t playerId, GuildPosition position) {
    return mMemberRequest.SendAwaiting<L2C_GuildMemberModify>([=] {
        SendCommand<C2L_GuildPositionModify>([=](auto& request) {
            request.PlayerId = playerId;
            request.Position = position;
        });
    });
}
bool GuildController::ReqGuildDelMember(int64_t playerId) {
    return mMemberRequest.SendAwaiting<L2C_GuildMemberModify>(
        [=] { SendCommand<C2L_GuildDelMember>([=](auto& request) { request.PlayerId = playerId; }); });
}
void GuildController::TellWhenDone(int64_t playerId, std::string words) { mDeed = {playerId, std::move(words)}; }
void GuildController::ReqGuildQuit() {
    mQuitting.SendAwaiting<L2C_GuildOptRet>([] { SendCommand<C2L_GuildQuit>(); });
}
void GuildController::ReqGuildNoticeModify(const std::string& notice) {
    SendCommand<C2L_GuildNoticeModify>([&](auto& request) { request.Notice = notice; });
}
void GuildController::ReqGuildLogoModify(int logo) {
    SendCommand<C2L_GuildLogoModify>([=](auto& request) { request.GuildLogo = logo; });
}
void GuildController::ReqGuildApplyerListClear() { SendCommand<C2L_GuildApplyerListClear>(); }
void GuildController::ReqGuildContribute(int index) {
    SendCommand<C2L_GuildContribute>([=](auto& request) { request.Index = index; });
}
void GuildController::ReqGetGuildWelfare() { SendCommand<C2L_GetGuildWelfare>(); }
void GuildController::ReqGuildSkillsInfo() { SendCommand<C2L_GuildSkillsInfo>(); }
void GuildController::ReqLearnGuildSkill(int skillId) {
    SendCommand<C2L_LearnGuildSkill>([=](auto& request) { request.SkillId = skillId; });
}

}  // namespace VurHotfixRunTime
