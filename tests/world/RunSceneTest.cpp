// The scene of a dungeon run with everything that belongs to it, and a server that may say anything.
#include "battle/fight/BattleQueue.h"
#include "battle/hud/FightMainBaseWnd.h"
#include "battle/run/PveBattleController.h"
#include "framework/ReceiveCommand.h"
#include "protocol/CreateRoleCommands.h"
#include "protocol/FightCommands.h"
#include "protocol/PVECommands.h"
#include "protocol/Units.h"
#include "support/Noise.h"
#include "support/ServerFixture.h"
#include "tables/catalogue/Texts.h"
#include "world/ExtraParams.h"
#include "world/dungeon/PVEGameBuilder.h"
#include "world/hud/CameraHelper.h"

namespace VurHotfixRunTime {

namespace {

constexpr int64_t kOwn = 3;

template <class Piece>
void PutThings(Piece& piece, int& last) {
    for (const uint32_t kind : {21u, 30u, 10u}) {  // rows of SceneObjectBase
        auto object = piece.Obstacles.emplace_back(std::make_shared<Msg::MapObjectData>());
        object->MapObjectID = ++last;
        object->SceneObjectID = kind;
        object->Pos = std::make_shared<Msg::MapPosition>();
        object->Pos->XGrid = 4 * last;
    }
}

// Two rooms and the road between them.
std::shared_ptr<Msg::MapInfo> Map() {
    auto map = std::make_shared<Msg::MapInfo>();
    map->MapID = 101;
    map->BornRoomID = 1;
    int last = 0;
    for (const int id : {1, 2}) {
        auto room = map->Rooms.emplace_back(std::make_shared<Msg::MapRoomData>());
        room->RoomID = id;
        room->Direction2RoadID[id] = 1;
        room->Direction2RoomID[id] = 3 - id;
        PutThings(*room, last);
    }
    auto road = map->Roads.emplace_back(std::make_shared<Msg::MapRoadData>());
    road->RoadID = 1;
    road->SectionNum = 3;
    PutThings(*road, last);
    return map;
}

class RunScene : public ServerFixture {
protected:
    void SetUp() override {
        ServerFixture::SetUp();
        LoadProducts();
        std::filesystem::create_directory_symlink(Products() / "skill", folder / "products/RunTimeResources/skill");
        CommandHelper::Init();
        ExtraParams::Init(ExtraParamBaseManager::instance().Get(0));
        CameraHelper::Init(Copy("MainCamera"));
        CameraHelper::InitHudCamera(Copy("HUD"));
        ReceiveCommand<L2C_EnterGameCommand>([](auto& reply) {
            reply.CharacterData = std::make_shared<Msg::CharacterData>();
            reply.CharacterData->PlayerId = kOwn;
        });
        Begin();
    }
    void TearDown() override {
        scene.Release();
        ExtraParamBase none;  // as before the tables are read
        none.ActionCameraViewRotate = 5;
        ExtraParams::Init(&none);
        ServerFixture::TearDown();
    }
    // A new run, in whatever state the last one was.
    void Begin() {
        scene.Release();
        Say<L2C_NoticePveBattleInfoCommand>([](auto& notice) {
            notice.InstanceID = 1001;
            notice.MapInfo = Map();
            for (const int64_t id : {kOwn, int64_t{4}}) {
                auto unit = notice.Teammates.emplace_back(std::make_shared<Msg::BattleUnitData>());
                unit->Uuid = id;
                unit->UnitId = id == kOwn ? 1010 : 2001;
                unit->LeaderFlag = id == kOwn;
                unit->UnitAttr = std::make_shared<Msg::UnitAttr>();
                unit->UnitAttr->Hp = unit->UnitAttr->MaxHp = 100;
            }
        });
        const auto loaded = scene.PreLoadRes();
        ASSERT_TRUE(Until([&] { return loaded.Done(); }));
        Game::WindowsMgr().ShowWindow<FightMainBaseWnd>(&scene);
        scene.Start();
    }
    void Play(float seconds) {
        constexpr float kFrame = 0.05f;
        for (float passed = 0; passed < seconds; passed += kFrame) {
            scene.Update(kFrame);
            Frame(kFrame);
        }
    }
    // As a player who wants to see none of it.
    static void CloseWindows() { Game::WindowsMgr().CloseWindow(WindowBase::EWindowType::AllButMain); }

    PVEGameBuilder scene;
};

}  // namespace

TEST_F(RunScene, GoesOnWhateverANoticeHolds) {
    constexpr uint8_t kModules[]{5, 6, 20};  // runs, fights, camps
    std::vector<std::string> notices;  // how their bytes begin
    for (const auto commands : CommandRegistration::All())
        for (const CommandInfo& command : commands)
            if (command.direction == CommandDirection::Response &&
                std::ranges::find(kModules, command.first) != std::end(kModules))
                notices.push_back({static_cast<char>(command.first), static_cast<char>(command.second)});
    std::mt19937 dice(11);
    for (int run = 0; run < 30; ++run) {
        std::ranges::shuffle(notices, dice);
        for (const std::string& notice : notices) {
            const std::string bytes = notice + Noise(dice, 3);
            BufferReader reader(bytes);
            CommandHelper::Process(reader);
            Play(0.1f);
        }
        Say<L2C_NoticeEndFightCommand>();  // else one may go on for ever
        const auto& queue = Game::Get<BattleQueue>();
        for (int second = 0; second < 60 && !queue.IsIdle(); ++second) {
            CloseWindows();
            Until([] { return !engine::RealWait::Any(); });  // loads
            Play(1);
        }
        ASSERT_TRUE(queue.IsIdle()) << "after run " << run;
        Begin();
    }
}

}  // namespace VurHotfixRunTime
