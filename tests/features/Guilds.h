/*
 * Plays the server's side of guild life: each helper fills one message and passes it to the client
 * through Say. SetUp enters the game as player kMe and sets the clock; a test then usually sends a
 * guild with Belong and alters it through pushes such as Change, Rise or Donate. The results are
 * read from the controllers, through Mine and HasDot.
 */
#pragma once
#include "clock/HeartBeatController.h"
#include "features/FeatureFixture.h"
#include "features/guild/hall/GuildController.h"
#include "features/remind/RemindController.h"
#include "protocol/ErrorCode.h"
#include "protocol/GuildCommands.h"

namespace VurHotfixRunTime {

// Tells the client of the player's guild, as the server does.
class GuildFixture : public FeatureFixture {
protected:
    using ErrorCode = Msg::ErrorCode;
    using GMType = Msg::GMType;
    using GUType = Msg::GUType;
    using GuildPosition = Msg::GuildPosition;

    // A member made with this id is the player, since SetUp and EnterWithCopper enter with it.
    static constexpr int64_t kMe = 7;

    void SetUp() override {
        FeatureFixture::SetUp();
        Enter(30, [](auto& character) { character.PlayerId = kMe; });
        // Gives the clock a known value, so that tests can choose times before or after it.
        Game::Get<HeartBeatController>().ResetGameTime(1'000'000);
    }
    // The name follows from the id, so Somebody(9) is called "P9". Everyone is online and has the
    // same role unless the test changes the returned record.
    static std::shared_ptr<Msg::GuildMember> Somebody(int64_t id, GuildPosition position = GuildPosition::GuildNormal) {
        auto member = std::make_shared<Msg::GuildMember>();
        member->PlayerId = id;
        member->PlayerName = "P" + std::to_string(id);
        member->RoleId = 1010;
        member->Position = position;
        member->IsOnline = true;
        return member;
    }
    static GuildController& Mine() { return Game::Get<GuildController>(); }

    // Lets the player enter again, with so much copper and nothing else.
    static void EnterWithCopper(int64_t copper) {
        Enter(30, [copper](auto& character) {
            character.PlayerId = kMe;
            character.GameMoney = std::make_shared<Msg::GameMoney>();
            character.GameMoney->CopperVal = copper;
        });
    }
    // The member count is taken from the list, so the two agree. A test that wants the player in
    // the guild has to put a member with kMe into the list.
    static void Belong(std::vector<std::shared_ptr<Msg::GuildMember>> members, int64_t welfare = 2'000'000) {
        Say<L2C_GuildInfo>([&](auto& reply) {
            reply.Guildmsg = std::make_shared<Msg::GuildMsg>();
            reply.Guildmsg->GuildName = "半盏灯";
            reply.Guildmsg->GuildLevel = 2;
            reply.Guildmsg->MemberNum = static_cast<int>(members.size());
            reply.MemberList = members;
            reply.GuildCbInfo = std::make_shared<Msg::GuildContributeInfo>();
            // The three ways to donate have the indices 0, 1 and 2, and each starts at row 1 of
            // the price table.
            for (int way = 0; way < 3; ++way) {
                reply.GuildCbInfo->CbInfo.push_back(std::make_shared<Msg::CbGroupInfo>());
                reply.GuildCbInfo->CbInfo.back()->Id = 1;
                reply.GuildCbInfo->CbInfo.back()->Index = way;
            }
            reply.GetNextCBTime = welfare;
        });
    }
    template <class Command>
    static void Refuse(ErrorCode code) {
        // Only the code is set and the rest of the reply keeps its defaults. Command can be any
        // message with a RetCode.
        Say<Command>([code](auto& reply) { reply.RetCode = static_cast<int>(code); });
    }
    // Reports a change to one member. Without fill, the push holds just the kind and the player's
    // id.
    static void Change(GMType type, int64_t id, const std::function<void(Msg::L2C_GuildMemberModify&)>& fill = {}) {
        Say<L2C_GuildMemberModify>([&](auto& push) {
            push.GmType = type;
            push.PlayerId = id;
            if (fill) fill(push);
        });
    }
    // Reports a change to the guild itself. Here fill is called unchecked, so an empty function
    // would throw std::bad_function_call.
    static void Change(GUType type, const std::function<void(Msg::L2C_GuildMsgModify&)>& fill) {
        Say<L2C_GuildMsgModify>([&](auto& push) {
            push.GuType = type;
            fill(push);
        });
    }
    // The push carries both values, so leaving out the experience sends 0 and not the former
    // amount.
    static void Rise(int level, int experience = 0) {
        constexpr auto kLevelAndExperience = static_cast<GUType>(6);  // the protocol has no name for this kind
        Change(kLevelAndExperience, [=](auto& push) {
            push.GuildLevel = level;
            push.GuildCurExp = experience;
        });
    }
    struct Donation {
        int way = 0;
        int allToday = 1, alikeToday = 1;  // how often the player has donated today, in all ways and in this one
        int nextRow = 1;                   // the table's row with the next donation's price
    };
    // The way goes into both the push and its CbInfo, which have to name the same one. For {.way =
    // 1, .allToday = 3, .alikeToday = 2, .nextRow = 3} the push has GcbCount 3 and Index 1, and
    // its CbInfo has Id 3, Index 1 and Count 2.
    static void Donate(const Donation& donation) {
        Change(GUType::GcbInfo, [&](auto& push) {
            push.GcbCount = donation.allToday;
            push.Index = donation.way;
            push.CbInfo = std::make_shared<Msg::CbGroupInfo>();
            push.CbInfo->Id = donation.nextRow;
            push.CbInfo->Index = donation.way;
            push.CbInfo->Count = donation.alikeToday;
        });
    }
    // Sends a single skill as the reply to learning it, whereas KnowOnly sends a whole list that
    // has just one entry.
    static void Learn(int skill, int level) {
        Say<L2C_LearnGuildSkill>([=](auto& reply) {
            reply.Skill = std::make_shared<Msg::GuildSkill>();
            reply.Skill->SkillId = skill;
            reply.Skill->SkillLv = level;
        });
    }
    // Tells that the player has learned this skill, and no other.
    static void KnowOnly(int skill, int level) {
        Say<L2C_GuildSkillsInfo>([=](auto& reply) {
            reply.Skills.push_back(std::make_shared<Msg::GuildSkill>());
            reply.Skills.back()->SkillId = skill;
            reply.Skills.back()->SkillLv = level;
        });
    }
    static bool HasDot() {
        return Game::Get<RemindController>().GetRemindState(Build_Bubble::Guild, Build_Child::Subset_0);
    }
    static void Apply(int64_t id) {
        Say<L2C_GuildApplyerModify>([id](auto& push) {
            push.GaType = Msg::GAType::Gaadd;
            push.Applyer = std::make_shared<Msg::GuildApplyer>();
            push.Applyer->PlayerId = id;
            push.Applyer->PlayerName = "P" + std::to_string(id);
            // Odd ids get role 1030 and even ones 1010, so two neighbouring ids give applicants
            // who differ in role.
            push.Applyer->RoleId = id % 2 ? 1030 : 1010;
        });
    }
    // A removal names the applicant by PlayerId alone; Apply puts the id into an Applyer record
    // instead.
    static void Answered(int64_t id) {
        Say<L2C_GuildApplyerModify>([id](auto& push) {
            push.GaType = Msg::GAType::Gadel;
            push.PlayerId = id;
        });
    }
};

}  // namespace VurHotfixRunTime
