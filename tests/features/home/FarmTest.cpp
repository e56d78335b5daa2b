// Tests the farm: its plots, its window, and what the server tells of both.
#include "clock/HeartBeatController.h"
#include "engine/Scene.h"
#include "engine/world/SpriteRenderer.h"
#include "features/Bags.h"
#include "features/home/farm/FarmBaseWnd.h"
#include "features/home/farm/FarmGameBuilder.h"
#include "features/home/farm/HudLandTimer.h"
#include "features/home/farm/ManorController.h"
#include "features/home/farm/ManorEvent.h"
#include "features/remind/RemindController.h"
#include "framework/Records.h"
#include "protocol/FriendCommands.h"
#include "protocol/HeartBeatCommands.h"
#include "protocol/ManorCommands.h"
#include "protocol/TaskCommands.h"
#include "startup/basics/Spans.h"
#include "support/Seen.h"
#include "ui/boxes/ConfirmBoxWnd.h"
#include "ui/shared/OpenWindow.h"
#include "world/camera/CameraHelper.h"

namespace VurHotfixRunTime {

namespace {

using testing::ElementsAre;

constexpr int64_t kOwn = 1, kFriend = 7;
constexpr int kCabbage = 106201, kRadish = 106202, kWheat = 106203;  // seeds
constexpr int kHarvest = 5, kWatering = 6;                           // effects

class Farm : public BagFixture {
protected:
    void SetUp() override {
        BagFixture::SetUp();
        Say<L2C_RspTaskListCommand>();  // no main task is left: every feature is unlocked
        Enter(30, [](auto& hero) { hero.PlayerId = kOwn; });
        Hear<ManorEvent::EnterFarmEvent>("entered");
        Hear<ManorEvent::FarmPlayerInfoEvent>("people");
        Game::EventMgr().Subscribe<ManorEvent::UpdateFarmLandEvent>(
            [this](const auto& event) { heard.push_back("land " + std::to_string(event.Index)); });
    }
    static ManorController& Mine() { return Game::Get<ManorController>(); }
    static std::shared_ptr<Msg::FarmLandInfo> Crop(int index, int64_t harvestTime = 0, int seed = kCabbage) {
        auto land = std::make_shared<Msg::FarmLandInfo>();
        land->Index = index;
        land->ItemId = seed;
        land->HarvestTime = harvestTime;
        return land;
    }
    static void OwnPlots(int plots, const std::vector<std::shared_ptr<Msg::FarmLandInfo>>& lands) {
        Say<L2C_ManorSysInfoCommand>([&](auto& reply) {
            reply.FarmInfo = std::make_shared<Msg::FarmInfo>();
            reply.FarmInfo->FarmLandNum = plots;
            reply.FarmInfo->LandInfo = lands;
        });
    }
    static void Visit(int64_t master, int retCode = 0, bool canTake = false) {
        Say<L2C_EnterFarmCommand>([&](auto& reply) {
            reply.RetCode = retCode;
            reply.Master = std::make_shared<Msg::FarmPlayerInfo>();
            reply.Master->PlayerId = master;
            reply.Master->PlayerName = "P" + std::to_string(master);
            reply.FarmLandNum = 3;
            reply.LandInfo = {Crop(0)};
            reply.LandInfo.front()->CanStole = canTake;
        });
    }
    static void Change(int64_t master, int index) {
        Say<L2C_UpdateFarmLandCommand>([&](auto& push) {
            push.ManorPlayerId = master;
            push.LandInfo = Crop(index);
        });
    }
    // Tells that nothing grows on this plot any more.
    static void Clear(int64_t master, int index) {
        Say<L2C_UpdateFarmLandCommand>([=](auto& push) {
            push.ManorPlayerId = master;
            push.LandInfo = std::make_shared<Msg::FarmLandInfo>();
            push.LandInfo->Index = index;
        });
    }
};

TEST_F(Farm, FindsTheFirstFreePlot) {
    OwnPlots(5, {Crop(0), Crop(1), Crop(3)});
    EXPECT_EQ(Mine().NullLand(), 2);
    Change(kOwn, 2);
    EXPECT_EQ(Mine().NullLand(), 4);
    Change(kOwn, 4);
    EXPECT_EQ(Mine().NullLand(), -1);
    Say<L2C_PlantDelCommand>([](auto& reply) {
        reply.ManorPlayerId = kOwn;
        reply.Index = 1;
    });
    EXPECT_EQ(Mine().NullLand(), 1);
    OwnPlots(12, {});
    for (int plot = 0; plot < ManorController::mMaxLand; ++plot) Change(kOwn, plot);
    EXPECT_EQ(Mine().NullLand(), -1);  // a farm has no tenth plot
}

TEST_F(Farm, NewsChangesTheFarmThatItNames) {
    OwnPlots(3, {});
    Visit(kFriend);
    EXPECT_FALSE(Mine().IsInOwnFarm());
    Heard();
    Change(kOwn, 1);
    Change(kFriend, 2);
    Change(99, 2);
    EXPECT_THAT(Heard(), ElementsAre("land 2"));
    EXPECT_FALSE(Mine().Land(1));
    EXPECT_TRUE(Mine().Land(2));
    Visit(kOwn);
    EXPECT_TRUE(Mine().IsInOwnFarm());
    EXPECT_EQ(Mine().MasterId(), kOwn);
    Visit(kFriend, 1);
    EXPECT_TRUE(Mine().IsInOwnFarm());  // the visit was refused
    Visit(kFriend);
    Mine().ExitScene();
    EXPECT_TRUE(Mine().IsInOwnFarm()) << "from the town";
}

TEST_F(Farm, OpensOnePlotForOneAnswer) {
    Connect();
    OwnPlots(3, {});
    Mine().ReqOpenFarmLand();
    Mine().ReqOpenFarmLand();  // not sent: this plot would cost more than the player was told
    Asked<C2L_OpenFarmLandCommand>();
    EXPECT_EQ(Tips().size(), 0u) << "a double tap";
    Frame(0.4f);
    EXPECT_FALSE(Mine().CheckReadyForLand());
    EXPECT_EQ(Tips().size(), 1u) << "that the answer is on its way";
    Mine().ReqFarmRecord();
    Asked<C2L_FarmRecordCommand>();  // no other request was sent before this one
    Say<L2C_OpenFarmLandCommand>([](auto& reply) { reply.FarmLandNum = 4; });
    Mine().ReqOpenFarmLand();
    Asked<C2L_OpenFarmLandCommand>();
}

TEST_F(Farm, CallsWhenACropIsRipe) {
    auto& remind = Game::Get<RemindController>();
    const auto isLit = [&] { return remind.GetRemindState(Build_Bubble::Manor, Build_Child::Subset_0); };
    constexpr int64_t now = 1'000'000;
    const auto pass = [](int64_t time) {
        Say<L2C_RspGameServerTimeClock>([time](auto& reply) { reply.ServerTime = time; });
        Frame();
    };
    Connect();
    pass(now);
    OwnPlots(3, {Crop(0, now + 60'000), Crop(1, now + 90'000)});
    EXPECT_FALSE(isLit());
    pass(now + 70'000);
    Asked<C2L_ManorSysInfoCommand>();
    OwnPlots(3, {Crop(0, now + 60'000)});
    EXPECT_TRUE(isLit());

    // On the farm, the player sees for himself; what he leaves there is told of once he is back in the town.
    remind.EnterBubble(Build_Bubble::Manor);
    Mine().EnterScene();
    OwnPlots(3, {Crop(0, now + 60'000)});
    EXPECT_FALSE(isLit());
    Mine().ExitScene();
    EXPECT_TRUE(isLit());
}

// Entering a farm from the town also asks for today's waterings and thefts, and for friends with ripe crops.
TEST_F(Farm, TellsHowThingsStandWhenItIsEntered) {
    Connect();
    Mine().ReqEnterFarm(kFriend);
    Asked<C2L_ManorSysInfoCommand>();
    Asked<C2L_EnterFarmCommand>();
    OwnPlots(3, {});
    Visit(kFriend);
    OwnPlots(3, {});  // the two answers may come in either order
    EXPECT_EQ(Mine().MasterId(), kFriend);
}

TEST_F(Farm, APlotShowsHowFarItsCropIsGrown) {
    constexpr int64_t kNow = 10'000'000, kWhole = 1'800'000;  // milliseconds; a cabbage grows for half an hour
    Game::Get<HeartBeatController>().ResetGameTime(kNow);
    const VurHotfixFramework::HeldBundle pictures(EABType::Atlas, "FarmAltas");
    engine::Node* plot = engine::Node::Create("Land");
    for (const char* stage : {"Lv1Icon", "Lv2Icon", "Lv3Icon"})
        engine::Node::Create(stage, plot)->Add<engine::SpriteRenderer>();
    HudLandTimer timer;
    timer.InitInfo(plot, 0);
    for (const auto& [percent, picture] : {std::pair(0, "cabbage_seed"), {50, "cabbage_grow"}, {100, "cabbage_ripe"}}) {
        OwnPlots(3, {Crop(0, kNow + kWhole * (100 - percent) / 100)});
        timer.Show();
        std::vector<std::string> shown;
        for (const auto* one : plot->GetAllBelow<engine::SpriteRenderer>())
            if (one->node()->ActiveInHierarchy() && one->sprite) shown.push_back(one->sprite->Name());
        EXPECT_THAT(shown, ElementsAre(picture));
    }
}

TEST_F(Farm, ItsLogTellsWhatGuestsDidTheLatestFirst) {
    Say<L2C_FarmRecordCommand>([](auto& reply) {
        for (const auto deed : {Msg::FRType::Enter, Msg::FRType::Water, Msg::FRType::Steal}) {
            reply.Frdata.push_back(std::make_shared<Msg::FarmRecordData>());
            reply.Frdata.back()->PlayerName = "阿福";
            reply.Frdata.back()->FrType = deed;
            reply.Frdata.back()->ItemId = 106001;
            reply.Frdata.back()->Num = 2;
        }
    });
    const WindowBase* window = OpenWindow("FarmTIpsWnd");
    ASSERT_TRUE(Until([&] { return window->IsVisible(); }));
    std::vector<std::string> lines;
    for (const auto* text : window->gameObject()->Find("MessageView")->GetAllBelow<engine::Text>())
        if (text->node()->ActiveInHierarchy()) lines.push_back(text->Value());
    EXPECT_THAT(lines, ElementsAre("阿福偷走了白菜x2", "阿福帮您浇了水", "阿福来过您的农场"));
}

// ---- The window over the farm

TEST_F(Farm, MarksTheSeedsThatCanBeSown) {
    Whole(BagTag::Box, 20, {Slot(0, Piece(kCabbage), 2)});
    OwnPlots(1, {});
    const auto* window = Open<FarmBaseWnd>();
    engine::Node* seeds = window->gameObject()->Find("ItemView")->Find("Content");
    // Returns two signs for each of the first two seeds: "!" if it can be sown now, and "+" if the player has any or
    // "-" if it is grey.
    const auto marks = [&] {
        Frame();
        std::string shown;
        for (size_t seed = 0; seed < 2; ++seed)
            shown += std::string(Sees(seeds->Child(seed), "Alert") ? "!" : "_") +
                     (IsGrey(seeds->Child(seed)->Find("Image_Icon")) ? "- " : "+ ");
        return shown;
    };
    EXPECT_EQ(marks(), "!+ _- ");
    Change(kOwn, 0);
    EXPECT_EQ(marks(), "_+ _- ") << "no plot is free";
    Say<L2C_OpenFarmLandCommand>([](auto& reply) { reply.FarmLandNum = 2; });
    EXPECT_THAT(Tips(), ElementsAre("土地开垦成功！"));
    EXPECT_EQ(marks(), "!+ _- ");
    Change(kOwn, 1);
    Clear(kOwn, 0);
    EXPECT_EQ(marks(), "!+ _- ") << "the first plot was harvested";
    Update({Slot(1, Piece(kRadish), 1)});
    EXPECT_EQ(marks(), "!+ !+ ");
    Visit(kFriend);
    EXPECT_EQ(marks(), "_+ _+ ") << "nobody sows on a friend's farm";
}

TEST_F(Farm, SowsTheTouchedSeedOnTheFirstFreePlot) {
    Whole(BagTag::Box, 20, {Slot(0, Piece(kCabbage), 2), Slot(1, Piece(kRadish), 2)});
    OwnMoney(7, 40);  // less than the seed costs: the server decides
    OwnPlots(3, {Crop(0)});
    Connect();
    const auto* window = Open<FarmBaseWnd>();
    EXPECT_EQ(TextOf(window, "TongBiText"), "7");
    EXPECT_EQ(TextOf(window, "YuanBaoText"), "40");
    engine::Node* seeds = window->gameObject()->Find("ItemView")->Find("Content");
    Click(seeds->Child(2));
    EXPECT_THAT(Tips(), ElementsAre("种子数量不足！"));
    Click(seeds->Child(1));
    EXPECT_EQ(SayYes<ConfirmBoxWnd>(), "确定花费10铜币种植萝卜吗？");
    const auto request = SkipTo<C2L_PlantAddCommand>();
    EXPECT_EQ(std::pair(request.Index, request.ItemId), std::pair(1, kRadish));
    Say<L2C_PlantAddCommand>();
    EXPECT_THAT(Tips(), ElementsAre("种植成功！"));
}

TEST_F(Farm, ListsFriendsWhoseCropsCanBeTaken) {
    engine::Node* view = Open<FarmBaseWnd>()->gameObject();
    engine::Node* tabs = view->Find("Tags");
    EXPECT_FALSE(Sees(view, "Nofri"));
    Click(tabs->Child(1));
    EXPECT_TRUE(Sees(view, "Nofri"));
    EXPECT_FALSE(Sees(view, "ItemView"));
    Say<L2C_FriendDataCommand>([](auto& reply) {
        for (const int64_t id : {kFriend, kFriend + 1}) {
            Msg::OtherPlayerBaseData& one = Records::Add(reply.FriendList);
            one.PlayerId = id;
            one.Name = "P" + std::to_string(id);
            one.RoleId = 1010;
            one.Online = true;
        }
    });
    const auto know = [](int stolen) {
        Say<L2C_ManorSysInfoCommand>([=](auto& reply) {
            reply.FarmInfo = std::make_shared<Msg::FarmInfo>();
            reply.FarmInfo->StoleNum = stolen;
            for (const int64_t id : {kFriend, kFriend + 1}) {
                Msg::FriendFarmData& farm = Records::Add(reply.FarmInfo->Ffdata);
                farm.PlayerId = id;
                farm.CanStole = true;
            }
        });
    };
    know(0);
    EXPECT_FALSE(Sees(view, "Nofri"));
    engine::Node* friends = view->Find("FriView")->Find("Content");
    // Tells of both friends whether the player is there (@) and whether there is something to take (!).
    const auto marks = [&] {
        std::string shown;
        for (size_t place = 0; place < 2; ++place)
            shown += TextOf(friends->Child(place), "NameText") + (Sees(friends->Child(place), "SelectBg") ? "@" : "") +
                     (Sees(friends->Child(place), "Reward") ? "!" : "") + " ";
        return shown;
    };
    EXPECT_EQ(marks(), "P7! P8! ");

    // A touch leads to the friend's farm; there, the mark tells of the crops that the player sees.
    Connect();
    Click(friends->Child(1));
    EXPECT_TRUE(Sees(view, "Flush_Text"));
    EXPECT_EQ(TextOf(view, "Flush_Text"), "正在前往农场……");
    EXPECT_EQ(SkipTo<C2L_EnterFarmCommand>().ManorPlayerId, kFriend + 1);
    Visit(kFriend + 1);
    EXPECT_FALSE(Sees(view, "Flush_Text"));
    EXPECT_EQ(marks(), "P7! P8@ ") << "his crop cannot be taken";
    Click(friends->Child(1));
    EXPECT_THAT(Tips(), ElementsAre("您已经在该好友的农场了！"));
    Visit(kFriend, 0, true);
    EXPECT_EQ(marks(), "P7@! P8 ");
    EXPECT_EQ(TextOf(view, "FarmName"), "P7的农场");
    EXPECT_EQ(TextOf(view, "PlayerName"), "P7");
    Clear(kFriend, 0);
    EXPECT_EQ(marks(), "P7@ P8 ") << "the last ripe crop is gone";

    // After the fifth theft of the day, nothing can be taken anywhere.
    know(4);
    EXPECT_EQ(marks(), "P7@! P8! ");
    Say<L2C_StoleCommand>([](auto& reply) { reply.StoleNum = 5; });
    EXPECT_EQ(marks(), "P7@ P8 ");

    Visit(kOwn);
    EXPECT_EQ(TextOf(view, "FarmName"), "我的农场");
    Game::WindowsMgr().CloseWindow<FarmBaseWnd>();
    Open<FarmBaseWnd>();
    EXPECT_TRUE(Sees(view, "ItemView")) << "it opens with the seeds";
}

TEST_F(Farm, CountsTheHelpsOfADay) {
    const auto* window = Open<FarmBaseWnd>();
    const auto left = [&] {
        Frame();
        return TextOf(window, "WaterNumText") + " " + TextOf(window, "StoleNumText");
    };
    EXPECT_EQ(left(), "5 5");
    Say<L2C_WaterCommand>([](auto& reply) {
        reply.WaterNum = 2;
        reply.ItemId = 101001;
        reply.Num = 60;
    });
    EXPECT_THAT(Tips(), ElementsAre("获得铜币x60"));
    EXPECT_EQ(left(), "3 5");
    Say<L2C_StoleCommand>([](auto& reply) {
        reply.StoleNum = 1;
        reply.FarmProduce = std::make_shared<Msg::FarmProduce>();
        reply.FarmProduce->ItemId = 106001;
        reply.FarmProduce->Num = 3;
    });
    EXPECT_THAT(Tips(), ElementsAre("获得白菜x3"));
    EXPECT_EQ(left(), "3 4");
    Game::Get<HeartBeatController>().ResetGameTime(20'000 * kDay - kHour);
    Frame();
    Game::Get<HeartBeatController>().ResetGameTime(20'000 * kDay + kHour * 20);
    Frame();
    EXPECT_EQ(left(), "5 5") << "a new day";
    Say<L2C_ManorSysInfoCommand>([](auto& reply) {
        reply.FarmInfo = std::make_shared<Msg::FarmInfo>();
        reply.FarmInfo->WaterNum = 1;
        reply.FarmInfo->StoleNum = 2;
    });
    EXPECT_EQ(left(), "4 3");
}

TEST_F(Farm, ItsButtonsLeadAround) {
    auto& remind = Game::Get<RemindController>();
    remind.OpenSign(Build_Bubble::Manor, Build_Child::Subset_0);
    Connect();
    const auto* window = Open<FarmBaseWnd>();
    EXPECT_FALSE(remind.GetRemindState(Build_Bubble::Manor, Build_Child::Subset_0)) << "the player sees for himself";
    const auto click = [&](const char* button) { Click(window->gameObject()->Find(button)); };
    for (const auto& [button, name] :
         {std::pair("ShopBtn", "FarmShopWnd"), {"ChatBtn", "ChatWnd"}, {"TipsBtn", "FarmTIpsWnd"}}) {
        click(button);
        auto* opened = Game::WindowsMgr().FindWindowByName(name);
        ASSERT_TRUE(opened) << name;
        EXPECT_TRUE(Until([&] { return opened->IsVisible(); })) << name;
        Game::WindowsMgr().Close(opened);
    }
    click("BackBtn");
    EXPECT_THAT(Tips(), ElementsAre("您已经在自己的农场了！"));
    Visit(kFriend);
    click("BackBtn");
    EXPECT_EQ(SkipTo<C2L_EnterFarmCommand>().ManorPlayerId, kOwn);
    click("ExitBtn");
    SkipTo<C2L_ExitFarmCommand>();
}

TEST_F(Farm, ShowsMoneyAndEffectsAsTheyCome) {
    const auto* window = Open<FarmBaseWnd>();
    OwnMoney(690, 0);
    EXPECT_EQ(TextOf(window, "TongBiText"), "690");
    engine::Node* place = engine::Node::Create("Place", window->gameObject());
    Game::EventMgr().Fire(ManorEvent::LandEffectEvent{kWatering, place});
    EXPECT_TRUE(Until([&] { return place->ChildCount() == 1; }));
    EXPECT_EQ(place->Child(0)->Name(), "E_ui_water(Clone)");
}

TEST_F(Farm, ItsOpenLogFollowsTheAnswer) {
    Connect();
    const WindowBase* window = OpenWindow("FarmTIpsWnd");
    ASSERT_TRUE(Until([&] { return window->IsVisible(); }));
    SkipTo<C2L_FarmRecordCommand>();
    EXPECT_TRUE(Sees(window, "Nothing"));
    Say<L2C_FarmRecordCommand>([](auto& reply) { Records::Add(reply.Frdata).PlayerName = "阿福"; });
    EXPECT_FALSE(Sees(window, "Nothing"));
    EXPECT_EQ(TextOf(window->gameObject()->Find("MessageView"), "Text"), "阿福帮您浇了水");
    Frame(1);
    Click(window->gameObject()->Find("Button_Cloese"));
    EXPECT_FALSE(window->IsVisible());
}

// ---- The scene

// Builds the farm with its plots, as the player sees and touches them.
class FarmScene : public Farm {
protected:
    static constexpr int64_t kNow = 10'000'000;

    void SetUp() override {
        Farm::SetUp();
        Game::Get<HeartBeatController>().ResetGameTime(kNow);
        CameraHelper::Init(Copy("MainCamera"));
        CameraHelper::InitHudCamera(Copy("HUD"));
        Game::EventMgr().Subscribe<ManorEvent::LandEffectEvent>(
            [this](const auto& event) { effects.push_back(event.EffectID); });
        const auto loaded = farm.PreLoadRes();
        ASSERT_TRUE(Until([&] { return loaded.Done(); }));
        farm.Start();
    }
    void TearDown() override {
        farm.Release();
        Farm::TearDown();
    }
    static engine::Node* Plot(int index) { return engine::Scene::Find("SceneObj")->Child(static_cast<size_t>(index)); }
    // Names what a plot shows besides its soil.
    static std::string Shown(int index) {
        Frame();
        std::string parts;
        for (const auto& part : Plot(index)->Children())
            if (part->ActiveSelf() && part->Name() != "Soil" && part->Name() != "buttom") parts += part->Name() + " ";
        return parts;
    }
    void Touch(int index, const char* part) {
        const engine::Node* node = Plot(index)->Find(part);
        engine::Input::Press(CameraHelper::MainCamera->WorldToScreen(node->Position()).Flat());
        Frame();
        farm.Update(0.02f);
        engine::Input::Release();
        Frame();
        farm.Update(0.02f);
    }
    static std::shared_ptr<Msg::FarmLandInfo> Help(std::shared_ptr<Msg::FarmLandInfo> land, bool take, bool water) {
        land->CanStole = take;
        land->CanWater = water;
        return land;
    }

    FarmGameBuilder farm;
    std::vector<int> effects;
};

TEST_F(FarmScene, ThePlayerWorksOnHisPlots) {
    OwnMoney(10'000, 0);
    OwnPlots(3, {Crop(0, kNow - 1), Crop(1, kNow + 91 * kMinute - 20'000, kWheat)});
    EXPECT_EQ(Shown(0), "Lv3Icon GainBtn ");
    EXPECT_EQ(Shown(1), "Lv1Icon Harvest ");
    EXPECT_EQ(Shown(2), "");
    EXPECT_EQ(Shown(3), "UnOpen ");
    std::vector<std::string> times;
    for (const auto* text : CameraHelper::HudInfoCanvasRootGo->GetAllBelow<engine::Text>())
        if (text->node()->ActiveInHierarchy()) times.push_back(text->Value());
    EXPECT_THAT(times, ElementsAre("1小时30分"));

    Connect();
    Touch(1, "Lv1Icon");
    EXPECT_EQ(SayYes(), "作物尚未成熟，确定铲除吗？");
    EXPECT_EQ(SkipTo<C2L_PlantDelCommand>().Index, 1);
    Touch(3, "UnOpen");
    EXPECT_EQ(SayYes(), "是否花费8000个铜币开垦这块土地？");
    SkipTo<C2L_OpenFarmLandCommand>();
    Say<L2C_OpenFarmLandCommand>([](auto& reply) { reply.FarmLandNum = 4; });
    EXPECT_EQ(Shown(3), "");
    EXPECT_EQ(Shown(4), "UnOpen ");
    Tips();
    Touch(4, "UnOpen");
    EXPECT_THAT(Tips(), ElementsAre("所需道具不足,无法开垦土地")) << "the next one costs 12500";
    Touch(0, "GainBtn");
    EXPECT_EQ(SkipTo<C2L_PlantGetCommand>().Index, 0);
    Say<L2C_PlantGetCommand>([](auto& reply) {
        Msg::FarmProduce& crop = Records::Add(reply.FarmProduce);
        crop.ItemId = 106001;
        crop.Num = 4;
    });
    EXPECT_THAT(Tips(), ElementsAre("获得白菜x4"));
    Clear(kOwn, 0);
    EXPECT_EQ(Shown(0), "");
    EXPECT_THAT(effects, ElementsAre(kHarvest));
}

TEST_F(FarmScene, ACropGrowsBeforeThePlayersEyes) {
    OwnPlots(1, {Crop(0, kNow + 30 * kMinute + 20'000)});
    engine::Node* growth = CameraHelper::HudInfoCanvasRootGo->Find("CropGrowth(Clone)");
    const struct {
        int minutes;
        std::string parts, time;
        float grown;
    } kCases[]{{1, "Lv1Icon Harvest ", "29分", 0.02f},
               {15, "Lv2Icon Harvest ", "15分", 0.49f},
               {30, "Lv2Icon Harvest ", "即将成熟", 0.99f},
               {31, "Lv3Icon GainBtn ", "", 1}};
    for (const auto& one : kCases) {
        Game::Get<HeartBeatController>().ResetGameTime(kNow + one.minutes * kMinute);
        farm.Update(1.1f);
        EXPECT_EQ(Shown(0), one.parts);
        EXPECT_EQ(Sees(growth, "Time"), !one.time.empty());
        if (one.time.empty()) continue;
        EXPECT_THAT(TextOf(growth, "TimeText"), testing::StartsWith(one.time));
        EXPECT_NEAR(growth->Find<engine::Slider>("SkillExp")->Value(), one.grown, 0.01f);
    }
    EXPECT_EQ(Plot(0)->Find<engine::SpriteRenderer>("Harvest")->sprite->Name(), "cabbage_mark");
}

TEST_F(FarmScene, AGuestWatersAndTakes) {
    const auto plots = [](int64_t ripe, bool take, bool water) {
        return std::vector{Help(Crop(0, kNow - 1), take, false), Help(Crop(1, kNow + ripe), false, water),
                           Help(Crop(2, kNow + 20 * kMinute), false, false)};
    };
    const auto visit = [&] {
        Say<L2C_EnterFarmCommand>([&](auto& reply) {
            reply.Master = std::make_shared<Msg::FarmPlayerInfo>();
            reply.Master->PlayerId = kFriend;
            reply.FarmLandNum = 3;
            reply.LandInfo = plots(25 * kMinute, true, true);
        });
    };
    const auto change = [&](const std::shared_ptr<Msg::FarmLandInfo>& land) {
        Say<L2C_UpdateFarmLandCommand>([&](auto& push) {
            push.ManorPlayerId = kFriend;
            push.LandInfo = land;
        });
    };
    visit();
    EXPECT_EQ(Shown(0), "Lv3Icon GainBtn ");
    EXPECT_EQ(Shown(1), "Lv1Icon WaterBtn ");
    EXPECT_EQ(Shown(2), "Lv1Icon Harvest ");
    const auto* button = Plot(1)->Find<engine::SpriteRenderer>("WaterBtn");
    for (const bool isButton : {true, false, true}) {  // the button and the crop's picture take turns
        EXPECT_EQ(button->Enabled(), isButton);
        EXPECT_EQ(Sees(Plot(1), "Harvest"), !isButton);
        for (int second = 0; second < 5; ++second) farm.Update(1);
    }
    Connect();
    Touch(1, "WaterBtn");
    EXPECT_EQ(SkipTo<C2L_WaterCommand>().Index, 1);
    Say<L2C_WaterCommand>([](auto& reply) { reply.WaterNum = 1; });
    change(plots(15 * kMinute, false, false)[1]);
    EXPECT_EQ(Shown(1), "Lv2Icon Harvest ");
    Touch(0, "GainBtn");
    EXPECT_EQ(SkipTo<C2L_StoleCommand>().Index, 0);
    change(plots(15 * kMinute, false, false)[0]);
    EXPECT_EQ(Shown(0), "Lv3Icon ");
    EXPECT_THAT(effects, ElementsAre(kWatering, kHarvest));

    visit();
    Say<L2C_StoleCommand>([](auto& reply) { reply.StoleNum = 5; });
    EXPECT_EQ(Shown(0), "Lv3Icon ") << "no more today";
    EXPECT_EQ(Shown(1), "Lv1Icon WaterBtn ") << "but he can still water";
    Touch(0, "Lv3Icon");
    EXPECT_THAT(Tips(), ElementsAre("今日次数已用完！"));
    Touch(1, "WaterBtn");
    EXPECT_EQ(SkipTo<C2L_WaterCommand>().Index, 1);
    Say<L2C_WaterCommand>([](auto& reply) { reply.WaterNum = 5; });
    EXPECT_EQ(Shown(1), "Lv1Icon Harvest ") << "and that five times, too";
}

TEST_F(FarmScene, GuestsComeAndGo) {
    const engine::Node* ground = engine::Scene::Find("TouchGround")->Parent()->Find("Ground");
    const auto people = [&] {
        farm.Update(0.02f);
        return ground->ChildCount();
    };
    const auto guest = [](int64_t id) {
        auto one = std::make_shared<Msg::FarmPlayerInfo>();
        one->PlayerId = id;
        one->RoleId = 1010;
        return one;
    };
    const size_t before = people();
    Say<L2C_FarmPlayerInfoAddCommand>([&](auto& push) {
        push.ManorPlayerId = kOwn;
        push.PlayerInfo = guest(kFriend);
    });
    EXPECT_TRUE(Until([&] { return people() > before; }));
    Say<L2C_FarmPlayerInfoDelCommand>([](auto& push) {
        push.ManorPlayerId = kOwn;
        push.PlayerId = kFriend;
    });
    EXPECT_TRUE(Until([&] { return people() == before; }));
    Say<L2C_FarmPlayerInfoCommand>([&](auto& push) {
        push.ManorPlayerId = kOwn;
        push.PlayerInfo = {guest(kFriend), guest(kFriend + 1)};
    });
    EXPECT_TRUE(Until([&] { return people() == before + 2; }));
    Say<L2C_EnterFarmCommand>([&](auto& reply) {
        reply.Master = guest(kFriend);
        reply.PlayerInfo = {guest(kFriend)};
    });
    EXPECT_TRUE(Until([&] { return people() == before + 1; })) << "who is on the friend's farm";
}

}  // namespace

}  // namespace VurHotfixRunTime
