// Sample data of a run with a fight under way, to look at its windows without a server.
#include "battle/hud/SampleFight.h"

#include "battle/fight/FightingController.h"
#include "battle/hud/FightMainBaseWnd.h"
#include "battle/hud/FightMainWndEvents.h"
#include "battle/hud/pages/FightMainWnd_RoleInfo.h"
#include "battle/hud/pages/FightMainWnd_Skill.h"
#include "battle/hud/tips/FightTipsWnd.h"
#include "battle/run/PveBattleController.h"
#include "framework/commands/ReceiveCommand.h"
#include "protocol/BagCommands.h"
#include "protocol/Items.h"
#include "protocol/PVECommands.h"
#include "protocol/Units.h"
#include "tables/catalogue/Skills.h"
#include "ui/framework/WindowPreview.h"
#include "world/events/FightingEvents.h"

namespace VurHotfixRunTime {

namespace {

auto SampleUnit(int64_t uuid, uint32_t unitID, const std::string& name) {
    auto unit = std::make_shared<Msg::BattleUnitData>();
    unit->Uuid = uuid;
    unit->UnitId = unitID;
    unit->Name = name;
    unit->Level = 46;
    unit->LeaderFlag = uuid == 1;
    unit->OwnerId = 1;
    unit->UnitAttr = std::make_shared<Msg::UnitAttr>();
    unit->UnitAttr->MaxHp = 4260;
    unit->UnitAttr->Hp = 3180;
    unit->UnitAttr->MaxPressure = 100;
    unit->UnitAttr->Pressure = 35;
    unit->UnitAttr->MaxSatiation = 100;
    unit->UnitAttr->Satiation = 24;
    return unit;
}

// Adds a skill in each state: ready, chosen, resting, without a target, used up.
void AddSkills(Msg::BattleUnitData& hero) {
    for (const int id : {101001, 101002, 101003, 101005, 101006}) {
        auto skill = std::make_shared<Msg::SkillData>();
        skill->SkillId = id;
        skill->Level = 1;
        skill->IsNotLimitCount = id != 101006;
        skill->Cd = id == 101003 ? 2 : 0;
        hero.Skill.push_back(skill);
    }
}

const SampleData sRun{[] {
    auto hero = SampleUnit(1, 1010, "阿雾");
    AddSkills(*hero);
    ReceiveCommand<L2C_NoticePveBattleInfoCommand>([&](auto& notice) {
        notice.InstanceID = 1001;
        notice.MapInfo = std::make_shared<Msg::MapInfo>();
        notice.Teammates = {hero, SampleUnit(2, 2001, "阿灰"), SampleUnit(3, 2002, "贺老三")};
        notice.TaskInfo = std::make_shared<Msg::TaskInfo>();
        notice.TaskInfo->Count = 1;
        notice.CampCount = 1;
    });
    ReceiveCommand<C2L_RspBagCommand>([&](auto& reply) {
        reply.BagTag = Msg::BagTag::Pack;
        reply.Bag = std::make_shared<Msg::Bag>();
        reply.Bag->CurSize = 16;
        for (const int id : {107001, 107002, 106001, 107006}) {
            auto slot = std::make_shared<Msg::Slot>();
            slot->Index = static_cast<int>(reply.Bag->Info.size());
            slot->Count = 2;
            slot->Item = std::make_shared<Msg::Item>();
            slot->Item->ItemId = id;
            reply.Bag->Info.push_back(slot);
        }
    });
}};

template <class Window>
void ShowInFight() {
    BeginSampleFight({{3002, "纸人"}, {3002, "纸人"}});
    Game::WindowsMgr().CreateWindow<Window>()->SetShowHandle([](WindowBase&) {
        Game::EventMgr().FireNow(FightingEvents::FightingStartEvent{});
        Game::EventMgr().FireNow(FightingEvents::ReleaseSkillCountdownEvent{30});
        Game::EventMgr().FireNow(FightingEvents::OpenSkillClickEvent{3, 2});
        const SkillBase* chosen = SkillBaseManager::instance().Find(101002);
        Game::EventMgr().FireNow(FightMainSkillWndEvent::SelectSkillEvent{chosen});
    });
    Game::WindowsMgr().ShowWindow<Window>();
}

const SampleWindow<FightMainWnd_Skill> sSkills{&ShowInFight<FightMainWnd_Skill>};
const SampleWindow<FightMainWnd_RoleInfo> sRole{&ShowInFight<FightMainWnd_RoleInfo>};
const SampleWindow<FightMainBaseWnd> sFight{&ShowInFight<FightMainBaseWnd>};
const SampleWindow<FightTipsWnd> sTips{[] {
    using enum FightTips::EPos;
    static std::vector<FightTips::Held> shown;
    for (const auto& [pos, text] :
         {std::pair{CTTips, "再往前走就要离开房间了"}, {SkillTip_Left, "横戟"}, {AutoTips, ""}})
        shown.push_back(FightTips::ShowAt(pos, text));
}};

}  // namespace

void BeginSampleFight(const std::vector<std::pair<uint32_t, std::string>>& enemies) {
    constexpr int64_t kFirst = 11;
    FightState::Units others;
    for (const auto& [unit, name] : enemies) others.push_back(SampleUnit(kFirst + std::ssize(others), unit, name));
    auto& fighting = Game::Get<FightingController>();
    fighting.Continue(FightState(Game::Get<PveBattleController>().UnitDatas(), others));
    fighting.mCurRole = 1;
}

}  // namespace VurHotfixRunTime
