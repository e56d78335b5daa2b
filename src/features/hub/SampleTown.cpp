// Sample data: a hero in his town, his tasks and some red dots.
#include "engine/Time.h"
#include "features/hub/GoldTipsWnd.h"
#include "features/hub/MainWnd.h"
#include "features/remind/RemindController.h"
#include "framework/commands/ReceiveCommand.h"
#include "protocol/CreateRoleCommands.h"
#include "protocol/TaskCommands.h"
#include "protocol/Units.h"
#include "scenes/town/HouseGameBuilder.h"
#include "ui/framework/WindowPreview.h"

namespace VurHotfixRunTime {

namespace {

// Satiation is below its maximum and pressure above zero; these are the two values from which
// OfferMeal works out its price.
Msg::UnitAttr Attributes() {
    Msg::UnitAttr sum;
    sum.Satiation = 48;
    sum.MaxSatiation = 100;
    sum.Pressure = 35;
    sum.Hp = 4120;
    sum.MaxHp = 5260;
    sum.MinAttack = 1180;
    sum.MaxAttack = 1460;
    sum.Defense = 640;
    sum.Agility = 132;
    sum.Precision = 310;
    sum.Dodge = 185;
    sum.Penetration = 96;
    sum.Crit = 1550;
    sum.CiritResist = sum.StunResist = sum.IllResist = 2200;
    sum.DeadlyResist = sum.BleedResist = sum.CorrosionResist = 3400;
    sum.DebuffResist = sum.TrapResist = 1800;
    return sum;
}

// The hero arrives through L2C_EnterGameCommand, like a reply, instead of being written into a
// controller.
const SampleData sHero{[] {
    auto hero = std::make_shared<Msg::CharacterData>();
    hero->PlayerId = 1;
    hero->UnitId = 1010;
    hero->Name = "阿雾";
    hero->Level = 46;
    hero->Exp = 14000;
    hero->FightVal = 86420;
    hero->GuideFlag = -1;  // all guides are done
    // If the most stamina is above 4, the money bar shows its countdown as well.
    hero->VP = 4;
    hero->UnitAttr = std::make_shared<Msg::UnitAttr>(Attributes());
    hero->GameMoney = std::make_shared<Msg::GameMoney>();
    // Below the limit in CopperText, so it is written in full except in English.
    hero->GameMoney->CopperVal = 128400;
    hero->GameMoney->GoldVal = 6480;
    hero->GameMoney->UbGoldVal = 300;
    ReceiveCommand<L2C_EnterGameCommand>([&](auto& reply) { reply.CharacterData = hero; });
}};

const SampleData sTasks{[] {
    const auto task = [](int id, int state) {
        auto data = std::make_shared<Msg::TaskData>();
        data->TaskId = id;
        data->State = state;
        return data;
    };
    // The side tasks carry both states used here, 0 and 1. The ids in ShowTaskId differ from those
    // of the listed tasks.
    ReceiveCommand<L2C_RspTaskListCommand>([&](auto& list) {
        list.MainTask = {task(114, 0)};
        list.SubTask = {task(202, 1), task(204, 0)};
        list.ItemTask = {task(401, 0)};
        list.ShowTaskId = {207, 208};
    });
}};

const SampleData sReminders{[] {
    // Unlike the samples above, this one calls the controller directly.
    auto& remind = Game::Get<RemindController>();
    remind.OpenSign(Build_Bubble::Welfare, Build_Child::Subset_1);
    remind.OpenSign(Build_Bubble::Friend, Build_Child::None);
    remind.OpenSign(Build_Bubble::Tavern, Build_Child::Subset_0);
    remind.OpenSign(Build_Bubble::Equip, Build_Child::Subset_1);
}};

// Shows the town behind the hub.
class SampleTown final : public engine::Copied<SampleTown, engine::Behaviour> {
public:
    void Start() override {
        mBuilder = std::make_shared<HouseGameBuilder>();
        Build(mBuilder).Forget();
    }
    // This runs while the resources are still loading too, so the builder can get updates before
    // its own Start.
    void Update() override { mBuilder->Update(engine::Time::Delta()); }

private:
    // Nobody awaits this task, and the node may go before loading ends. It is therefore static and
    // holds its own pointer, which keeps the builder alive until the task is done.
    static engine::Task<> Build(std::shared_ptr<HouseGameBuilder> builder) {
        co_await builder->PreLoadRes();
        builder->Start();
    }
    std::shared_ptr<HouseGameBuilder> mBuilder;
};

// The position is the world point that ShowGoldTips otherwise works out from a touch.
const SampleWindow<GoldTipsWnd> sGoldTips{engine::Vec3{3, 2, 0}};

const SampleWindow<MainWnd> sHub{[] {
    engine::Node::Create("SampleTown")->Add<SampleTown>();
    Game::WindowsMgr().ShowWindow<MainWnd>();
    // Settling comes before the search: the hub opens WelfareWnd by itself, and a search made too
    // early could find nothing to close.
    WindowPreview::Settle();
    if (WindowBase* gifts = Game::WindowsMgr().FindWindowByName("WelfareWnd")) gifts->Close();  // opened by the hub
}};

}  // namespace

}  // namespace VurHotfixRunTime
