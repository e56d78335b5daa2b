// Shows a sample farm in the afternoon, to look at without a server.
#include "clock/HeartBeatController.h"
#include "engine/Asset.h"
#include "engine/Time.h"
#include "features/home/farm/FarmBaseWnd.h"
#include "features/home/farm/FarmGameBuilder.h"
#include "framework/Records.h"
#include "framework/commands/ReceiveCommand.h"
#include "protocol/ManorCommands.h"
#include "ui/framework/WindowPreview.h"

namespace VurHotfixRunTime {

namespace {

void Grow(std::vector<std::shared_ptr<Msg::FarmLandInfo>>& lands, int index, int seed, int minutesLeft) {
    auto& land = Records::Add(lands);
    land.Index = index;
    land.ItemId = seed;
    land.HarvestTime = HeartBeatController::MSecond() + minutesLeft * kMinute;
}

const SampleData sFarm{[] {
    ReceiveCommand<L2C_ManorSysInfoCommand>([](auto& reply) {
        reply.FarmInfo = std::make_shared<Msg::FarmInfo>();
        reply.FarmInfo->FarmLandNum = 6;
        reply.FarmInfo->StoleNum = 2;
        Grow(reply.FarmInfo->LandInfo, 0, 106201, -1);
        Grow(reply.FarmInfo->LandInfo, 1, 106202, 50);
        Grow(reply.FarmInfo->LandInfo, 2, 106203, 20);
        Grow(reply.FarmInfo->LandInfo, 4, 106205, 400);
    });
    ReceiveCommand<L2C_FarmRecordCommand>([](auto& reply) {
        for (const auto type : {Msg::FRType::Enter, Msg::FRType::Water, Msg::FRType::Steal}) {
            auto& record = Records::Add(reply.Frdata);
            record.PlayerName = "白露";
            record.FrType = type;
            record.ItemId = 106001;
            record.Num = 1;
        }
    });
}};

// Builds the farm behind its window.
class SampleFarm final : public engine::Copied<SampleFarm, engine::Behaviour> {
public:
    void Start() override { Build(mBuilder).Forget(); }
    void Update() override { mBuilder->Update(engine::Time::Delta()); }

private:
    static engine::Task<> Build(std::shared_ptr<FarmGameBuilder> builder) {
        co_await Game::ResourcesMgr().LoadBundleByTypeAsync(EABType::Scene, "Farm");
        Game::ResourcesMgr().GetAssetByType<engine::TemplateAsset>(EABType::Scene, "Farm")->Instantiate();
        co_await builder->PreLoadRes();
        builder->Start();
    }
    std::shared_ptr<FarmGameBuilder> mBuilder = std::make_shared<FarmGameBuilder>();
};

void Gather() {
    ReceiveCommand<L2C_FarmPlayerInfoCommand>([](auto& push) {
        push.ManorPlayerId = 1;
        for (const auto& [id, name, role] : {std::tuple{1, "阿雾", 1010}, {2, "白露", 1020}, {3, "听雨", 1070}}) {
            auto& player = Records::Add(push.PlayerInfo);
            player.PlayerId = id;
            player.PlayerName = name;
            player.RoleId = role;
        }
    });
}

const SampleWindow<FarmBaseWnd> sWindow{[] {
    Gather();
    [[maybe_unused]] static const bool sStands = engine::Node::Create("SampleFarm")->Add<SampleFarm>();
    Game::WindowsMgr().ShowWindow<FarmBaseWnd>();
}};

}  // namespace

}  // namespace VurHotfixRunTime
