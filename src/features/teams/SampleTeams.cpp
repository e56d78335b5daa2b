// Sample data: open teams and a full room.
#include "clock/HeartBeatController.h"
#include "features/character/CharacterDataController.h"
#include "features/teams/QuickMatchWnd.h"
#include "features/teams/TeamCheckInfoWnd.h"
#include "features/teams/TeamController.h"
#include "features/teams/TeamInfoWnd.h"
#include "features/teams/TeamInviteWnd.h"
#include "features/teams/TeamMessageWnd.h"
#include "framework/commands/ReceiveCommand.h"
#include "protocol/NewTeamCommands.h"
#include "ui/Window.h"

namespace VurHotfixRunTime {

namespace {

struct Person {
    const char* name;
    int role, level;
};
constexpr Person kPeople[]{{"沈三更", 1010, 42}, {"白露", 1020, 38}, {"燕小七", 1030, 35}};

std::shared_ptr<Msg::TeamJudgeMember> Member(int seat) {
    auto member = std::make_shared<Msg::TeamJudgeMember>();
    const Person& person = kPeople[seat];
    member->IsHuman = true;
    member->MemberId = seat == 0 ? Game::Get<CharacterDataController>().UUID() : 9000 + seat;
    member->MemberName = person.name;
    member->MemberLv = person.level;
    member->RoleId = person.role;
    member->Index = seat;
    member->Satiation = 80;
    member->Pressure = seat * 7;
    member->IsReady = seat == 1;
    return member;
}

// Fills only the list of teams: a room's message would open its window at once.
const SampleData sTeams{[] {
    ReceiveCommand<L2C_TeamJudgeListCommand>([](auto& list) {
        for (const int battle : {1031, 1032, 2031, 5501, 8001, 11001}) {
            auto& team = Records::Add(list.Infos);
            const Person& leader = kPeople[battle % 3];
            team.CheckPoint = battle;
            team.TeamId = battle;
            team.Name = leader.name;
            team.Plv = leader.level;
            team.Num = 1 + battle % 3;
            if (battle != 11001) continue;
            team.TeamTreasureData = std::make_shared<Msg::TeamTreasureData>();
            team.TeamTreasureData->TreasureQuality = 4;
            team.TeamTreasureData->TreasureLv = 22;
            team.TeamTreasureData->TreasureAddLv = 3;
            team.TeamTreasureData->TreasureTag = 1;
        }
    });
}};

void FillRoom() {
    ReceiveCommand<L2C_TeamJudgeInfoCommand>([](auto& room) {
        room.TeamId = 1;
        room.CheckPoint = 1031;
        for (int seat = 0; seat < 3; ++seat) room.TeamMember.push_back(Member(seat));
        room.LeaderId = room.TeamMember.front()->MemberId;
    });
}

const SampleWindow<TeamMessageWnd> sRoom{[] { FillRoom(); }};
const SampleWindow<TeamCheckInfoWnd> sCard{[] {
    FillRoom();
    WindowPreview::Settle();
    const auto* room = Game::WindowsMgr().FindWindow<TeamMessageWnd>();
    Game::WindowsMgr().ShowWindow<TeamCheckInfoWnd>(int64_t{9001}, room->gameObject()->Find("Players")->Child(1));
}};
const SampleWindow<TeamInfoWnd> sPanel{[] {
    FillRoom();
    WindowPreview::Settle();
    Game::WindowsMgr().CloseWindow<TeamMessageWnd>();
    Game::WindowsMgr().ShowWindow<TeamInfoWnd>();
}};
const SampleWindow<TeamInviteWnd> sInvite{[] {
    FillRoom();
    WindowPreview::Settle();
    Game::WindowsMgr().ShowWindow<TeamInviteWnd>();
}};
const SampleWindow<QuickMatchWnd> sMatch{[] {
    ReceiveCommand<L2C_TeamJudgeMatchInfoCommand>([](auto& match) {
        for (int seat = 0; seat < 2; ++seat) {
            auto& mate = Records::Add(match.Infos);
            mate.Idx = seat;
            mate.IsHuman = true;
            mate.RoleId = kPeople[seat].role;
        }
    });
}};

}  // namespace

}  // namespace VurHotfixRunTime
