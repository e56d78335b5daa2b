// Sample data for the tower.
#include "clock/HeartBeatController.h"
#include "features/character/CharacterDataController.h"
#include "features/followers/RetinueController.h"
#include "features/followers/RetinueInfo.h"
#include "features/modes/tower/ChooseReFollowWnd.h"
#include "features/modes/tower/LingLongTowerWnd.h"
#include "features/modes/tower/TowerFinishWnd.h"
#include "features/modes/tower/TowerWnd_ChooseThree.h"
#include "framework/commands/ReceiveCommand.h"
#include "protocol/DailyTowerCommands.h"
#include "protocol/Items.h"
#include "ui/framework/WindowPreview.h"
#include "ui/items/SampleItem.h"
#include "ui/shared/OpenWindow.h"

namespace VurHotfixRunTime {

namespace {

std::shared_ptr<Msg::TowerGameSate> State(int64_t id, int hp, int pressure) {
    auto state = std::make_shared<Msg::TowerGameSate>();
    state->Id = id;
    state->Hp = hp;
    state->Pressure = pressure;
    state->Dead = hp == 0;
    return state;
}

void ShowAt(int layer) {
    ReceiveCommand<L2C_DailyTowerInfoCommand>([&](auto& info) {
        info.CurLayer = layer;
        info.HisLayer = 9;
        info.BoxSate = {5};
        info.SkillFlag = info.CanReset = true;
        info.ResetTime = info.UpdateTime = HeartBeatController::MSecond() + 12'000'000;
        info.DisplayList = {Game::Get<CharacterDataController>().UUID()};
        info.State = {State(info.DisplayList.front(), 80, 20)};
        for (const RetinueInfo* follower : Game::Get<RetinueController>().InfosForFightVal()) {
            if (info.DisplayList.size() == 3) break;
            info.State.push_back(State(follower->RId(), info.State.size() == 1 ? 45 : 0, 60));
            info.DisplayList.push_back(follower->RId());
        }
        info.DisplayList.resize(4);
        for (const int id : {3004, 3101, 3009}) {
            auto& monster = info.Mstate.emplace_back(std::make_shared<Msg::TowerMonsterState>());
            monster->Id = id;
            monster->Lv = 12;
            monster->Hp = id == 3101 ? 60 : 100;
        }
    });
}

WindowBase* OpenAt(int layer) {
    ShowAt(layer);
    return OpenWindow("LingLongTowerWnd");
}

const SampleWindow<LingLongTowerWnd> sFight{[] { return OpenAt(5); }};
const SampleWindow<TowerWnd_ChooseThree> sBoons{[] {
    WindowBase* window = OpenAt(7);
    WindowPreview::Settle();
    ReceiveCommand<L2C_DailyTowerRandomCommand>([](auto& reply) { reply.BaseId = {1, 2, 4}; });
    return window;
}};
const SampleWindow<ChooseReFollowWnd> sRevival{[] {
    ShowAt(7);
    std::vector<int64_t> fallen{Game::Get<CharacterDataController>().UUID()};
    for (const RetinueInfo* follower : Game::Get<RetinueController>().InfosForFightVal())
        if (fallen.size() < 3) fallen.push_back(follower->RId());
    Game::WindowsMgr().ShowWindow<ChooseReFollowWnd>(0, fallen);
}};
const SampleWindow<TowerFinishWnd> sFinish{[] {
    const auto settlement = std::make_shared<Msg::L2C_DailyTowerSettle>();
    settlement->IsWin = true;
    settlement->CurLevel = 6;
    settlement->HostoryMaxLevel = 9;
    for (const int unit : {1010, 2001, 2003}) {
        auto& member = settlement->Info.emplace_back(std::make_shared<Msg::TowerSettleInfo>());
        member->RoleId = unit;
        member->MaxHp = 300;
        member->CurrentHp = unit == 2003 ? 0 : 210;
        member->IsDead = member->CurrentHp == 0;
        member->CurPressure = 35;
        member->MaxPressure = 100;
    }
    for (const auto& [id, count] : {std::pair{101001, 320}, {101004, 48}, {106001, 3}})
        settlement->Oitem.push_back(SampleItem(id, count));
    Game::WindowsMgr().ShowWindow<TowerFinishWnd>(settlement);
}};

}  // namespace

}  // namespace VurHotfixRunTime
