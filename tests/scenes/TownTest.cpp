#include "engine/Scene.h"
#include "engine/Shown.h"
#include "engine/world/Skeleton.h"
#include "features/character/CharacterDataController.h"
#include "features/dungeons/DungeonWnd_Map.h"
#include "features/home/BuildingController.h"
#include "features/home/BuildingWnd.h"
#include "features/hub/BuildingNames.h"
#include "features/stories/TalkWnd.h"
#include "features/tasks/TaskEvent.h"
#include "framework/commands/ReceiveCommand.h"
#include "protocol/CreateRoleCommands.h"
#include "protocol/PetCommands.h"
#include "protocol/TaskCommands.h"
#include "scenes/town/HouseGameBuilder.h"
#include "scenes/town/TownHub.h"
#include "scenes/town/TownPlayer.h"
#include "support/WindowFixture.h"
#include "tables/catalogue/Home.h"
#include "ui/boxes/TipsWnd.h"
#include "world/builders/GameDefine.h"
#include "world/camera/CameraHelper.h"
#include "world/hud/HudInfo.h"
#include "world/hud/UnitHudInfoComponent.h"
#include "world/units/PetAnimationComponent.h"
#include "world/units/UnitKinds.h"

using namespace VurHotfixRunTime;

namespace {

// Builds the real town from the bundles that the build packed.
class Town : public WindowFixture {
protected:
    void SetUp() override {
        WindowFixture::SetUp();
        LoadProducts();
        auto& resources = Game::ResourcesMgr();
        resources.LoadBundleByType(EABType::Misc, "MainCamera");
        CameraHelper::Init(resources.GetAssetByType<engine::TemplateAsset>(EABType::Misc, "MainCamera")->Instantiate());
        const auto load = town.PreLoadRes();
        ASSERT_TRUE(Until([&] { return load.Done(); }));
        town.Start();
    }
    void TearDown() override {
        town.Release();
        WindowFixture::TearDown();
    }
    void Pass(float seconds) {
        for (; seconds > 0; seconds -= 0.1f) {
            Frame(0.1f);
            town.Update(0.1f);
        }
    }
    static void EnterGame(uint32_t level) {
        ReceiveCommand<L2C_EnterGameCommand>([level](auto& reply) {
            reply.CharacterData = std::make_shared<Msg::CharacterData>();
            reply.CharacterData->PlayerId = 1;
            reply.CharacterData->UnitId = 1010;
            reply.CharacterData->Name = "阿雾";
            reply.CharacterData->Level = level;
        });
    }
    // Touches a building for one frame. The caller waits for what the touch opens.
    void Touch(const engine::Node* building) {
        Pass(0.2f);
        const engine::Vec3 at = GameDefine::CurrentCamera->WorldToScreen(building->PointToWorld({0, 1}));
        engine::Input::Press(at.Flat());
        Frame(0.01f);
        town.Update(0.01f);
        engine::Input::Release();
    }
    HouseGameBuilder town;
};

}  // namespace

TEST_F(Town, StandsWithAllItsBuildings) {
    Pass(1);
    for (const auto& [type, place] : Game::Get<BuildingController>().mBuildingList) {
        ASSERT_TRUE(place);
        EXPECT_TRUE(place->Find("Locked(Clone)") || place->Find("Open(Clone)")) << place->Name();
    }
    EXPECT_NE(engine::Scene::Find("Building_0")->Find("Locked(Clone)"), nullptr);  // locked for a beginner
    EXPECT_FALSE(Game::Get<BuildingController>().GetBuildingObj(ClientBuildingType::Cemetery)->ActiveSelf());
    EXPECT_NE(engine::Scene::Find("Tree0"), nullptr);
}

TEST_F(Town, EveningFallsAndDayReturns) {
    engine::Node* evening = engine::Scene::Find("House_BG_Evening");
    ASSERT_NE(evening, nullptr);
    EXPECT_LT(engine::Opacity(evening), 0.01f);
    Pass(220);
    EXPECT_LT(engine::Opacity(evening), 0.01f) << "days are longer than nights";
    Pass(100);
    EXPECT_GT(engine::Opacity(evening), 0.95f);
    Pass(130);
    EXPECT_LT(engine::Opacity(evening), 0.05f);
}

TEST_F(Town, IsRebuiltForANewLevelOrChapterOnly) {
    constexpr int kMainTask = 101, kErrand = 201;  // rows of TaskBase
    EnterGame(5);
    Pass(0.3f);
    const auto forge = [] {
        engine::Node* place = engine::Scene::Find("Building_0");
        engine::Node* locked = place->Find("Locked(Clone)");
        return engine::Ref<engine::Node>(locked ? locked : place->Find("Open(Clone)"));
    };
    const auto tell = [&](Msg::EMdfCharDataFlag flag) {
        ReceiveCommand<L2C_NotifyModifyCharacterDataCommand>([&](auto& notice) {
            notice.MdfFlag = static_cast<decltype(notice.MdfFlag)>(flag);
            notice.Data = std::make_shared<Msg::CharacterData>();
            notice.Data->Level = 6;
            notice.Data->VP = 3;
        });
        Pass(0.3f);
    };
    const auto before = forge();
    ASSERT_TRUE(before);
    tell(Msg::EMdfCharDataFlag::Level);
    EXPECT_FALSE(before);
    const auto after = forge();
    ASSERT_TRUE(after);
    tell(Msg::EMdfCharDataFlag::Vp);
    EXPECT_TRUE(after);
    for (const auto& [task, isOfMainLine] : {std::pair{kErrand, false}, {kMainTask, true}}) {
        Game::EventMgr().FireNow(TaskEvent::TaskDoneEvent{task});
        Pass(0.1f);
        EXPECT_EQ(!after, isOfMainLine);
    }
}

TEST_F(Town, AClosedBuildingTellsWhatItTakes) {
    Touch(Game::Get<BuildingController>().GetBuildingObj(ClientBuildingType::Tiejiangpu));
    Pass(0.4f);
    EXPECT_NE(Game::WindowsMgr().FindWindow<TipsWnd>(), nullptr);
}

// A touch on a building's name finds the building, also where the name hangs over a neighbour's roof.
TEST_F(Town, ANameStandsForItsOwnBuilding) {
    BuildingNames names;
    names.Build(screen);
    Pass(0.1f);
    for (const float beside : {-14.0f, 0.0f, 14.0f})
        for (const auto& plate : screen->Children()) {
            if (!plate->Find("NameText")) continue;
            const auto& rows = BuildingBaseManager::instance().Rows();
            const auto row = std::ranges::find(rows, TextOf(plate.get(), "NameText"), &BuildingBase::name);
            const auto& buildings = Game::Get<BuildingController>().mBuildingList;
            const engine::Vec2 finger = engine::Canvas::WorldToScreen(plate->Position(), plate->Layer());
            EXPECT_EQ(BuildingNames::BuildingAt(finger + engine::Vec2{0, beside}),
                      buildings[static_cast<size_t>(row - rows.begin())].second)
                << row->name;
        }
}

TEST_F(Town, ABuildingOpensNothingOnceTheTownIsLeft) {
    EnterGame(60);
    ReceiveCommand<L2C_RspTaskListCommand>([](auto& reply) {
        reply.MainTask = {std::make_shared<Msg::TaskData>()};
        reply.MainTask.front()->TaskId = 130;
    });
    const auto isOpen = [] { return Game::WindowsMgr().FindWindowByName("TaskWnd") != nullptr; };
    engine::Node* board = Game::Get<BuildingController>().GetBuildingObj(ClientBuildingType::Npc);
    Touch(board);
    board->Destroy();
    Pass(0.5f);
    EXPECT_FALSE(isOpen());
    Game::Get<BuildingController>().mBuildingList.clear();
}

TEST_F(Town, TheHubStandsWheneverNothingCoversIt) {
    EnterGame(60);
    const auto shown = [&] {
        Pass(0.2f);
        TownHub::Update();
        for (int panel = 0; panel < 15; ++panel) {  // panels come one after the other, on a slow machine later
            Until([] { return !engine::RealWait::Any(); });
            Pass(0.1f);
        }
        std::string names;
        for (const char* name : {"MainWnd", "MainWnd_Mission", "MainWnd_Money", "MainWnd_Chat", "BuildingWnd"})
            if (const auto* window = Game::WindowsMgr().FindWindowByName(name); window && window->IsVisible())
                names += names.empty() ? name : std::string(" ") + name;
        return names;
    };
    const std::string all = "MainWnd MainWnd_Mission MainWnd_Money MainWnd_Chat";
    EXPECT_EQ(shown(), all);
    int greetings = 0;
    Game::WindowsMgr().FindWindowByName("MainWnd")->SetShowHandle([&](auto&) { ++greetings; });
    Game::WindowsMgr().CloseWindow(WindowBase::EWindowType::AllButMain);
    EXPECT_EQ(shown(), all);
    EXPECT_EQ(greetings, 0) << "only its panels were gone";

    Open<DungeonWnd_Map>();
    EXPECT_EQ(shown(), "MainWnd_Money MainWnd_Chat") << "below the map";
    Open<BuildingWnd>(static_cast<int>(ClientBuildingType::Jiulou), -1);
    EXPECT_EQ(shown(), "MainWnd_Money MainWnd_Chat BuildingWnd") << "beside its pages";
    Game::WindowsMgr().CloseWindow<BuildingWnd>();
    EXPECT_EQ(shown(), "") << "the map is still there";
    Open<TalkWnd>(std::vector<TalkId>{{1010, 1}});
    Game::WindowsMgr().CloseWindow(WindowBase::EWindowType::AllButMain);
    EXPECT_EQ(shown(), "") << "it would lie over the talk";
    Game::WindowsMgr().CloseWindow<TalkWnd>();
    EXPECT_EQ(shown(), all);
}

TEST_F(Town, ThePlayerChangesWithHisSkinAndName) {
    EnterGame(60);
    const TownPlayer player;
    ASSERT_TRUE(LocalPlayer::sCurrent);
    engine::Node* plate = LocalPlayer::sCurrent->HudInfoComponent()->HudInfo()->Instance();
    EXPECT_FALSE(plate->Find("Slider_Hp")->ActiveSelf()) << "nobody fights in the town";
    ReceiveCommand<L2C_NotifyModifyCharacterDataCommand>([&](auto& notice) {
        notice.MdfFlag = Msg::EMdfCharDataFlag::Skin;
        notice.Data = std::make_shared<Msg::CharacterData>();
        notice.Data->SkinId = 1;
    });
    Pass(0.2f);
    EXPECT_EQ(LocalPlayer::sCurrent->PackedID(), Unit::PutSkinID(1010, 1));
    EXPECT_FLOAT_EQ(LocalPlayer::sCurrent->Transform()->LocalScale().x, 0.5f);
    ReceiveCommand<L2C_ChangeName>([](auto& reply) { reply.Name = "阿云"; });
    EXPECT_EQ(LocalPlayer::sCurrent->Name(), "阿云");
}

TEST_F(Town, ThePetThatWasChosenLastFollowsThePlayer) {
    constexpr int kFox = 101, kKite = 103;
    EnterGame(60);
    ReceiveCommand<L2C_PetList>([&](auto& reply) {
        for (const int kind : {kFox, kKite}) {
            auto& pet = *reply.Petdatas.emplace_back(std::make_shared<Msg::PetData>());
            pet.Pid = pet.BaseId = kind;
            pet.Level = pet.Star = 1;
        }
    });
    const TownPlayer player;
    const auto follower = [&](int chosen) {
        ReceiveCommand<L2C_PetTeam>([&](auto& reply) { reply.Pid = {chosen}; });
        Pass(0.2f);
        const auto* pets = LocalPlayer::sCurrent->GetComponent<PetAnimationComponent>();
        EXPECT_TRUE(Until([&] { return pets && pets->Pet(0); }));
        return pets->Pet(0)->Get<engine::Skeleton>()->data;
    };
    EXPECT_NE(follower(kFox), follower(kKite));
}
