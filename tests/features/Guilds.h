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

    static constexpr int64_t kMe = 7;

    void SetUp() override {
        FeatureFixture::SetUp();
        Enter(30, [](auto& character) { character.PlayerId = kMe; });
        Game::Get<HeartBeatController>().ResetGameTime(1'000'000);
    }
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
    static void Belong(std::vector<std::shared_ptr<Msg::GuildMember>> members, int64_t welfare = 2'000'000) {
        Say<L2C_GuildInfo>([&](auto& reply) {
            reply.Guildmsg = std::make_shared<Msg::GuildMsg>();
            reply.Guildmsg->GuildName = "半盏灯";
            reply.Guildmsg->GuildLevel = 2;
            reply.Guildmsg->MemberNum = static_cast<int>(members.size());
            reply.MemberList = members;
            reply.GuildCbInfo = std::make_shared<Msg::GuildContributeInfo>();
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
        Say<Command>([code](auto& reply) { reply.RetCode = static_cast<int>(code); });
    }
    static void Change(GMType type, int64_t id, const std::function<void(Msg::L2C_GuildMemberModify&)>& fill = {}) {
        Say<L2C_GuildMemberModify>([&](auto& push) {
            push.GmType = type;
            push.PlayerId = id;
            if (fill) fill(push);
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
            push.Applyer->RoleId = id % 2 ? 1030 : 1010;
        });
    }
    static void Answered(int64_t id) {
        Say<L2C_GuildApplyerModify>([id](auto& push) {
            push.GaType = Msg::GAType::Gadel;
            push.PlayerId = id;
        });
    }
};

}  // namespace VurHotfixRunTime
