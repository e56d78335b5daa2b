// Tests what the player sees and touches in a run and its fights, with the game's own assets and tables.
#include "PlayerData.h"
#include "battle/dungeon/camp/PveCampController.h"
#include "battle/dungeon/map/DungeonMap.h"
#include "battle/fight/BattleQueue.h"
#include "battle/fight/FightMode.h"
#include "battle/fight/FightingController.h"
#include "battle/hud/FightMainWndEvents.h"
#include "battle/hud/FormationWnd.h"
#include "battle/hud/GuideFightWnd.h"
#include "battle/hud/ShowOwnPet.h"
#include "battle/hud/map/MiniMapView.h"
#include "battle/hud/pages/ActingUnit.h"
#include "battle/hud/pages/FightMainWnd_Bag.h"
#include "battle/hud/pages/FightMainWnd_Functions.h"
#include "battle/hud/pages/FightMainWnd_OtherInfo.h"
#include "battle/hud/pages/FightMainWnd_Pet.h"
#include "battle/hud/pages/FightMainWnd_PowerOfGod.h"
#include "battle/hud/pages/FightMainWnd_PveCamp.h"
#include "battle/hud/pages/FightMainWnd_RoleInfo.h"
#include "battle/hud/pages/FightMainWnd_Skill.h"
#include "battle/hud/tips/FightActionTipsWnd.h"
#include "battle/hud/tips/Tips_FightSkillWnd2.h"
#include "battle/run/PveBattleController.h"
#include "battle/run/PveBattleCtrlEvents.h"
#include "clock/HeartBeatController.h"
#include "engine/ui/Controls.h"
#include "features/FeatureFixture.h"
#include "features/Followers.h"
#include "features/chat/ChatEvent.h"
#include "features/chat/ChatMessage.h"
#include "framework/commands/ReceiveCommand.h"
#include "protocol/BagCommands.h"
#include "protocol/FightCommands.h"
#include "protocol/HeartBeatCommands.h"
#include "protocol/PVECommands.h"
#include "protocol/Units.h"
#include "scenes/procedures/ProcedureBase.h"
#include "tables/catalogue/Skills.h"
#include "ui/shared/OpenWindow.h"
#include "world/ExtraParams.h"
#include "world/events/FightingCtrlEvents.h"
#include "world/events/FightingEvents.h"
#include "world/units/Gathering.h"
#include "world/units/UnitEvents.h"

namespace VurHotfixRunTime {

namespace {

using testing::ElementsAre;
using testing::IsEmpty;

constexpr int64_t kHero = 1, kFollower = 2, kEnemy = 11;
constexpr float kFaint = 0.6f;  // the skills' opacity while nobody may choose

struct Skill {
    int id, cooldown, uses;  // uses below 0: without limit
};

class FightHud : public FeatureFixture {
protected:
    void SetUp() override {
        FeatureFixture::SetUp();
        CommandHelper::Init();
        EnterAs(kHero);
        Game::EventMgr().Subscribe<FightMainSkillWndEvent::SelectSkillEvent>(
            [this](const FightMainSkillWndEvent::SelectSkillEvent& event) {
                chosen.push_back(event.SelectedSkill->ID);
            });
        Game::EventMgr().Subscribe<FightMainBagWndEvent::SelectItemEvent>(
            [this](const FightMainBagWndEvent::SelectItemEvent& event) { chosen.push_back(event.SlotIndex); });
    }

    static auto Unit(int64_t uuid, const std::vector<Skill>& skills = {}) {
        auto unit = std::make_shared<Msg::BattleUnitData>();
        unit->Uuid = uuid;
        unit->UnitId = 1010;
        unit->UnitAttr = std::make_shared<Msg::UnitAttr>();
        unit->UnitAttr->Hp = unit->UnitAttr->MaxHp = 100;
        unit->UnitAttr->Pressure = 99;
        for (const auto& [id, cooldown, uses] : skills) {
            auto skill = unit->Skill.emplace_back(std::make_shared<Msg::SkillData>());
            skill->SkillId = id;
            skill->Level = 1;
            skill->Cd = cooldown;
            skill->IsNotLimitCount = uses < 0;
            skill->BattleCount = uses;
        }
        return unit;
    }
    static void Turn(int64_t uuid) {
        Game::EventMgr().FireNow(FightingCtrlEvents::NoticeRoleChange{uuid});
        Game::EventMgr().FireNow(FightingEvents::ReleaseSkillCountdownEvent{30});
        Game::EventMgr().FireNow(FightingEvents::OpenSkillClickEvent{2, 2});
    }
    std::vector<int> Chosen() { return std::exchange(chosen, {}); }
    // Returns the names of those children that are shown.
    static std::vector<std::string> ShownBelow(const engine::Node* parent) {
        std::vector<std::string> names;
        for (const auto& child : parent->Children())
            if (child->ActiveInHierarchy()) names.push_back(child->Name());
        return names;
    }
    // Begins a run of the hero, who leads, and his follower.
    static void BeginRun() {
        const auto hero = Unit(kHero), follower = Unit(kFollower);
        hero->Name = "阿雾";
        hero->LeaderFlag = 1;
        hero->Level = follower->Level = 7;
        follower->UnitId = 2001;
        follower->OwnerId = kHero;
        constexpr int kCamps = 1;
        Game::Get<PveBattleController>().InitPveBattleInfo(
            {1001, std::make_shared<Msg::MapInfo>(), {hero, follower}, std::make_shared<Msg::TaskInfo>(), kCamps});
    }

    // Opens the page of fights that belong to no run.
    static WindowBase* OpenOtherFight() {
        auto* window = OpenWindow("TowerFightMainBaseWnd");
        EXPECT_TRUE(Until([window] { return window->IsVisible() && !window->IsLoading(); }));
        Frame(1);
        return window;
    }

    std::vector<int> chosen;
};

}  // namespace

TEST_F(FightHud, OnlyASkillThatIsReadyIsChosen) {
    constexpr int kFar = 200403, kOutburst = 101008;  // kFar hits only the third place, kOutburst needs full pressure
    Game::Get<FightingController>().Continue(
        FightState({Unit(kHero, {{101001, 0, -1}, {101002, 2, -1}, {101006, 0, 0}, {kFar, 0, -1}, {kOutburst, 0, -1}})},
                   {Unit(kEnemy), Unit(kEnemy + 1)}));
    auto* page = Open<FightMainWnd_Skill>();
    const auto touchAll = [&] {
        for (int place = 1; place <= 5; ++place) Click(page->gameObject()->Find("Skill" + std::to_string(place)));
        return Chosen();
    };
    EXPECT_THAT(touchAll(), IsEmpty());  // it is nobody's turn yet
    Turn(kHero);
    EXPECT_THAT(touchAll(), ElementsAre(101001));
    EXPECT_EQ(TextOf(page->gameObject()->Find("Skill3"), "SkillNum"), "0/2");
    for (const auto& [place, isGrey] :
         {std::pair{"Skill1", false}, {"Skill2", false}, {"Skill3", true}, {"Skill4", true}}) {
        const auto* icon = page->gameObject()->Find(place)->Find("Image_Icon")->Get<engine::Image>();
        EXPECT_EQ(icon->material == engine::Material::Grey, isGrey) << place;
    }
    Game::EventMgr().FireNow(FightingEvents::OperateFinishEvent{});
    EXPECT_THAT(touchAll(), IsEmpty());
}

TEST_F(FightHud, ASkillTellsWhyItCannotBeUsed) {
    constexpr int kFar = 200403, kOutburst = 101008;
    const auto hero =
        Unit(kHero, {{kFar, 0, -1}, {kOutburst, 0, -1}, {101002, 2, -1}, {101006, 0, 0}, {101001, 0, -1}});
    Game::Get<FightingController>().Continue(FightState({hero}, {Unit(kEnemy)}));
    engine::Node* page = Open<FightMainWnd_Skill>()->gameObject();
    engine::Node* skills = page->Find("Skills");
    EXPECT_THAT(RowTexts(skills), ElementsAre("落石", "千骑", "2 破阵刺", "0/2 断岳", "横戟"));
    EXPECT_FLOAT_EQ(skills->Get<engine::CanvasGroup>()->alpha, kFaint);
    Turn(kHero);
    EXPECT_EQ(skills->Get<engine::CanvasGroup>()->alpha, 1);
    std::vector<std::string> tips;
    for (const size_t place : {0u, 2u, 3u}) {
        Click(skills->Child(place));
        std::ranges::copy(Tips(), std::back_inserter(tips));
    }
    EXPECT_THAT(tips, ElementsAre("没有可以选择的目标！", "技能冷却中!", "使用次数已用完！"));
    EXPECT_THAT(Chosen(), IsEmpty());
    hero->UnitAttr->Pressure = 100;
    Click(skills->Child(1));
    EXPECT_THAT(Chosen(), ElementsAre(kOutburst));
}

TEST_F(FightHud, ASkillIsMarkedWhileTheHeroUsesIt) {
    const auto hero = Unit(kHero, {{101002, 0, -1}, {101001, 0, -1}});
    Game::Get<FightingController>().Continue(FightState({hero}, {Unit(kEnemy)}));
    engine::Node* skills = Open<FightMainWnd_Skill>()->gameObject()->Find("Skills");
    Turn(kHero);
    const auto action = std::make_shared<Msg::ActionReport>();
    action->OwnerUUID = kHero;
    action->OperaReport = std::make_shared<Msg::OperaReport>();
    action->OperaReport->SkillReport = std::make_shared<Msg::SkillOperReport>();
    action->OperaReport->SkillReport->SkillID = 101001;
    const auto report = std::make_shared<Msg::RoundReport>();
    report->Actions = {action};
    Game::EventMgr().FireNow(FightingCtrlEvents::NoticeRoundReportEvent{report});
    for (const size_t place : {0u, 1u})
        EXPECT_EQ(skills->Child(place)->Find("Image_CheckMark")->ActiveSelf(), place == 1) << place;
    EXPECT_FLOAT_EQ(skills->Get<engine::CanvasGroup>()->alpha, kFaint);
    const auto* running = Game::WindowsMgr().FindWindow<FightActionTipsWnd>();
    EXPECT_TRUE(running && Until([running] { return running->IsVisible(); }));
    Game::EventMgr().FireNow(FightingEvents::FightingFinishEvent{});
    EXPECT_FALSE(running->IsVisible());
}

TEST_F(FightHud, ASkillMarksWhomItStrikes) {
    Game::Get<FightingController>().Continue(FightState({Unit(kHero, {{101001, 0, -1}})}, {Unit(kEnemy)}));
    engine::Node* goal = Open<FightMainWnd_Skill>()->gameObject()->Find("Skill1")->Find("SkillGoal");
    EXPECT_THAT(ShownBelow(goal), ElementsAre("Enemy"));
    std::string marks;
    for (const char* mark : {"pos1", "pos2", "pos3", "pos4", "Link1", "Link2", "Link3"})
        if (goal->Find("Enemy")->Find(mark)->ActiveInHierarchy()) marks += std::string(" ") + mark;
    EXPECT_EQ(marks, " pos1 pos2 Link1");
}

// Between fights a skill is counted for the whole run.
TEST_F(FightHud, ASkillTellsHowOftenItIsLeftInTheRun) {
    const auto hero = Unit(kHero, {{101006, 0, 1}});
    hero->Skill.front()->InstanceCount = 0;
    Game::Get<PveBattleController>().InitPveBattleInfo({1001, std::make_shared<Msg::MapInfo>(), {hero}});
    engine::Node* skill = Open<FightMainWnd_Skill>()->gameObject()->Find("Skill1");
    EXPECT_EQ(TextOf(skill, "SkillNum").substr(0, 2), "0/");
    EXPECT_EQ(skill->Find("Image_Icon")->Get<engine::Image>()->material, engine::Material::Grey);
}

TEST_F(FightHud, AChosenSkillIsDescribedAtItsLevel) {
    const auto hero = Unit(kHero, {{101002, 0, -1}});
    hero->Skill.front()->Level = 3;
    Game::Get<FightingController>().Continue(FightState({hero}, {Unit(kEnemy)}));
    auto* page = Open<FightMainWnd_Skill>();
    Turn(kHero);
    Click(page->gameObject()->Find("Skill1"));
    const auto* card = Game::WindowsMgr().FindWindow<Tips_FightSkillWnd2>();
    ASSERT_TRUE(card && Until([card] { return card->IsVisible(); }));
    EXPECT_EQ(TextOf(card, "NameText"), "破阵刺");
    EXPECT_EQ(TextOf(card, "SkillText"), "对敌方单个目标造成136%的伤害；目标陷入【破甲】：防御降低30%，持续3回合。");
}

TEST_F(FightHud, TheHeroSeesHisHealthFall) {
    const auto hero = Unit(kHero);
    hero->UnitAttr->MaxPressure = 100;
    Game::Get<FightingController>().Continue(FightState({hero}, {Unit(kEnemy)}));
    engine::Node* page = Open<FightMainWnd_RoleInfo>()->gameObject();
    const auto* health = page->Find("Slider_Hp");
    EXPECT_EQ(health->Get<engine::Slider>()->Value(), 1);
    EXPECT_EQ(TextOf(page->Find("Slider_Pressure"), "Text"), "99/100");
    hero->UnitAttr->Hp = 60;
    Game::EventMgr().FireNow(UnitEvents::AlterAttribute{kEnemy});
    EXPECT_EQ(health->Get<engine::Slider>()->Value(), 1) << "somebody else's";
    Game::EventMgr().FireNow(UnitEvents::AlterAttribute{kHero});
    EXPECT_FLOAT_EQ(health->Get<engine::Slider>()->Value(), 0.6f);
}

TEST_F(FightHud, AFigureThatOnlyStandsAboutHidesNobodysHealth) {
    Gathering square({});
    square.Add({.playerId = kHero});
    square.Update();
    ASSERT_TRUE(LocalPlayer::sCurrent);
    EXPECT_EQ(AttributesOf(*Unit(kHero)).Hp, 100u);
}

// Fights number their units anew: only the class tells which of the player's followers acts.
TEST_F(FightHud, AFollowerShowsHisOwnExperience) {
    Say<L2C_RetinueListInfoCommand>([](auto& reply) {
        reply.RetinueList = {Follower(5'000'000'001, 2001)};
        reply.RetinueList.front()->Exp = 35;
    });
    const auto mine = Unit(kFollower), lent = Unit(kFollower + 1);
    mine->UnitId = 2001;
    lent->UnitId = 2002;
    Game::Get<FightingController>().Continue(FightState({Unit(kHero), mine, lent}, {Unit(kEnemy)}));
    engine::Node* page = Open<FightMainWnd_RoleInfo>()->gameObject();
    const auto turn = [](int64_t uuid) {
        Game::Get<FightingController>().mCurRole = uuid;
        Turn(uuid);
    };
    turn(kFollower);
    EXPECT_EQ(TextOf(page, "Text_Exp"), "50%") << "level 1 needs 70";
    turn(kFollower + 1);
    EXPECT_FALSE(page->Find("Slider_Exp")->ActiveSelf());
}

TEST_F(FightHud, ThePageShinesWhileThePlayerChooses) {
    Game::Get<FightingController>().Continue(FightState({Unit(kHero)}, {Unit(kEnemy)}));
    const engine::Node* shine = Open<FightMainWnd_RoleInfo>()->gameObject()->Find("Turn");
    EXPECT_FALSE(shine->ActiveSelf());
    Turn(kHero);
    EXPECT_TRUE(shine->ActiveSelf());
    Game::EventMgr().FireNow(FightingEvents::ReleaseSkillCountdownEvent{0});
    EXPECT_FALSE(shine->ActiveSelf());
}

TEST_F(FightHud, TheLeaderHasOtherButtonsThanHisTeam) {
    BeginRun();
    engine::Node* buttons = Open<FightMainWnd_Functions>()->gameObject()->Find("Column");
    const auto look = [buttons](const char* name) { return engine::VisibleLook(buttons->Find(name)); };
    EXPECT_THAT(ShownBelow(buttons), ElementsAre("Button_Team", "Button_Camp", "Button_StateLeader", "Button_Speed"));
    EXPECT_EQ(Reads(buttons->Find("Button_Camp")), "扎营 1");
    EXPECT_EQ(look("Image_Camp"), "glyph_camp");
    ReceiveCommand<L2C_NoticeEnterRoadCommand>([](auto&) {});
    EXPECT_EQ(look("Image_Camp"), "glyph_camp grey") << "no camp on a road";
    ReceiveCommand<L2C_NoticeEnterRoomCommand>([](auto&) {});
    EXPECT_EQ(look("Image_Camp"), "glyph_camp");
    ReceiveCommand<L2C_PveNoticeUpdateMembersCommand>([](auto& notice) {
        notice.UpdateType = Msg::L2C_NoticeUpdateMembers::Types::UpdateType::LeaderChange;
        notice.LeaderId = kFollower;
    });
    EXPECT_THAT(ShownBelow(buttons), ElementsAre("Button_Leader", "Button_Camp", "Button_Speed"));
    auto& fighting = Game::Get<FightingController>();
    EXPECT_EQ(engine::Opacity(buttons->Find("Button_Speed")), 1);
    fighting.isTeam = true;
    fighting.Continue(FightState({Unit(kHero)}, {Unit(kEnemy)}));
    Game::EventMgr().FireNow(FightingEvents::FightingStartEvent{});
    EXPECT_THAT(ShownBelow(buttons), ElementsAre("Button_Speed"));
    EXPECT_EQ(engine::Opacity(buttons->Find("Button_Speed")), 0.5f);
}

TEST_F(FightHud, TheFirstOfThePartyStandsOnTheRight) {
    BeginRun();
    engine::Node* slots = Open<FormationWnd>()->gameObject()->Find("RolePart");
    EXPECT_THAT(RowTexts(slots), ElementsAre("", "", "阿灰 Lv7", "阿雾 Lv7"));
    std::vector<bool> leads;
    for (const auto& slot : slots->Children()) leads.push_back(slot->Find("Leader")->ActiveInHierarchy());
    EXPECT_THAT(leads, ElementsAre(false, false, false, true));
    auto* window = Game::WindowsMgr().FindWindow<FormationWnd>();
    Click(window->gameObject()->Find("Button_Sure"));
    EXPECT_FALSE(Tips().empty()) << "nothing has changed";
    EXPECT_TRUE(window->IsVisible());
    Game::EventMgr().FireNow(PveBattleCtrlEvents::SrvNotifyUpdateMemberEvent{});
    EXPECT_FALSE(window->IsVisible());
}

TEST_F(FightHud, TheTeamsPowersAreCounted) {
    BeginRun();
    const auto* window = Open<FightMainWnd_PowerOfGod>();
    engine::Node* page = window->gameObject();
    const auto win = [](const std::vector<int>& powers) {
        ReceiveCommand<L2C_ChooseBuffListCommand>([&](auto& list) { list.BuffId = powers; });
    };
    EXPECT_EQ(Reads(page), "");
    win({4002});
    EXPECT_EQ(Reads(page), "神力 1");
    win({4002, 4004});
    EXPECT_EQ(Reads(page), "神力 2");
    Click(page->Find("Button"));
    EXPECT_EQ(Reads(page->Find("GodBuffTipsWnd")), "神力 披甲 本次探索中防御提高10% 热茶 本次探索中压力增长降低20%");
    Game::EventMgr().FireNow(FightingCtrlEvents::NoticeStartFightEvent{});
    EXPECT_FALSE(page->Find("GodBuffTipsWnd")->ActiveSelf());
}

TEST_F(FightHud, TheCampSaysWhatToChooseNext) {
    auto& camp = Game::Get<PveCampController>();
    for (const auto& [id, level] : {std::pair{101011, 1}, {101012, 2}}) {
        camp.CampSkillList.push_back(std::make_shared<Msg::SkillData>());
        camp.CampSkillList.back()->SkillId = id;
        camp.CampSkillList.back()->Level = level;
    }
    camp.ActionPoint = 2;
    engine::Node* page = Open<FightMainWnd_PveCamp>()->gameObject();
    const auto board = [page] { return Reads(page->Find("Bg")); };
    EXPECT_EQ(board(), "请选择扎营技能");
    EXPECT_THAT(RowTexts(page->Find("SkillListContent")), ElementsAre("1 磨枪", "2 巡夜"));
    Click(page->Find("SkillListContent")->Child(0));
    EXPECT_EQ(board(), "磨枪 Lv1 使我方单个目标获得【鼓舞】：攻击提高20%，持续3回合。 请选择目标");
    engine::Node* mark = page->Find("SkillListContent")->Child(0)->Find("Image_CheckMark");
    EXPECT_TRUE(mark->ActiveSelf());
    Game::EventMgr().FireNow(FightMainBagWndEvent::SelectItemEvent{0});
    EXPECT_EQ(board(), "请选择扎营技能");
    EXPECT_FALSE(mark->ActiveSelf());
    Click(page->Find("SkillListContent")->Child(1));
    EXPECT_EQ(board(), "巡夜 Lv2 使我方全体获得【铁壁】：防御提高30%，持续3回合。 请选择目标");
    EXPECT_EQ(TextOf(page, "Text_ActionPoint"), "2");
    EXPECT_FALSE(page->Find("Countdown")->ActiveSelf()) << "nobody hurries the party";
    camp.ActionPoint = 1;
    Game::EventMgr().FireNow(PveCampCtrlEvents::SrvRspUseSkillResultEvent{});
    EXPECT_EQ(TextOf(page, "Text_ActionPoint"), "1");
    Click(page->Find("SkillListContent")->Child(1));
    EXPECT_THAT(Tips(), ElementsAre("行动点不足！"));
    EXPECT_EQ(board(), "请选择扎营技能");
}

TEST_F(FightHud, OnlyTheHerosPetGoesAlong) {
    const auto pet = [](int id, int loyalty) {
        auto data = std::make_shared<Msg::BattlePetData>();
        data->BaseId = id;
        data->Level = 12;
        data->Star = 4;
        data->LoyaltyIdx = loyalty;
        return data;
    };
    const auto hero = Unit(kHero), other = Unit(5);
    hero->PetData = {pet(101, 2)};
    other->PetData = {pet(102, 0)};
    ShowOwnPet({hero, other});
    const auto* page = Game::WindowsMgr().FindWindow<FightMainWnd_Pet>();
    ASSERT_TRUE(page && Until([page] { return page->IsVisible() && !page->IsLoading(); }));
    Frame(1);
    Click(page->gameObject()->Find("Button"));
    const auto* card = Game::WindowsMgr().FindWindow<BuffTipsWndPet>();
    ASSERT_TRUE(card && Until([card] { return card->IsVisible() && !card->IsLoading(); }));
    EXPECT_EQ(Reads(card->gameObject()),
              "宠物 雪藏 主人闪避提高5.6%（忠诚加成+0.56%） 打滚 <color=#B9D2D9FF>全队生命提高12%。</color>");
}

TEST_F(FightHud, OtherFightsSayWhoChoosesAndHowFastTheyAre) {
    engine::Node* page = OpenOtherFight()->gameObject();
    const auto buttons = [page] {
        std::string all;
        for (const char* name : {"Hosting", "Button_StateLeader", "Button_Speed"})
            all += Reads(page->Find(name)) + ", ";
        return all + (page->Find("Hosting")->Find("Active")->ActiveSelf() ? "on" : "off");
    };
    EXPECT_EQ(buttons(), "自动, 全手动, X1, off");
    for (const auto& [button, shown] : {std::pair{"Button_StateLeader", "自动, 半手动, X1, off"},
                                        {"Button_Speed", "自动, 半手动, X2, off"},
                                        {"Hosting", "自动, 半手动, X2, on"},
                                        {"Button_Speed", "自动, 半手动, X4, on"},
                                        {"Hosting", "自动, 半手动, X4, off"},
                                        {"Button_StateLeader", "自动, 全手动, X4, off"},
                                        {"Button_Speed", "自动, 全手动, X1, off"}}) {
        Click(page->Find(button));
        Frame(1);
        EXPECT_EQ(buttons(), shown) << button;
    }
}

TEST_F(FightHud, OtherFightsBeginWithNobodyOfTheLastRun) {
    struct InTheTower final : ProcedureBase {
        InTheTower() : ProcedureBase(EProcedureType::ExquisiteTower) {}
    };
    BeginRun();
    EXPECT_TRUE(ActingUnit());
    Game::ProcedureMgr().Initialize(Game::FsmMgr());
    Game::ProcedureMgr().AddProcedure<InTheTower>();
    Game::ProcedureMgr().StartProcedure<InTheTower>();
    EXPECT_FALSE(ActingUnit());
}

TEST_F(FightHud, OtherFightsMarkThatTheTeamHasSpoken) {
    engine::Node* page = OpenOtherFight()->gameObject();
    const auto message = std::make_shared<ChatMessage>();
    message->ChatEnv = ChannelType::Team;
    Game::EventMgr().FireNow(ChatEvent::ChatBroadcastEvent{message});
    EXPECT_TRUE(page->Find("New")->ActiveSelf());
    Click(page->Find("Chat"));
    EXPECT_FALSE(page->Find("New")->ActiveSelf());
}

TEST_F(FightHud, AutomaticPlayEndsWithItsFight) {
    auto* window = OpenOtherFight();
    Click(window->gameObject()->Find("Hosting"));
    EXPECT_EQ(Game::Get<FightingController>().Mode(), Msg::SetModeType::Hosting);
    window->Close();
    EXPECT_EQ(Game::Get<FightingController>().Mode(), Msg::SetModeType::SemiManual);
}

TEST_F(FightHud, EachSideShowsItsLeaderAndItsHealth) {
    const auto hero = Unit(kHero), foe = Unit(kEnemy), leader = Unit(kEnemy + 1);
    hero->Name = "阿雾";
    leader->Name = "阿云";
    leader->Level = 9;
    leader->LeaderFlag = 1;
    leader->SkinId = 1;
    const WindowBase* window = OpenWindow("PvPMainWnd");
    ASSERT_TRUE(Until([window] { return window->IsVisible() && !window->IsLoading(); }));
    const auto sides = [window] {
        return Reads(window->gameObject()->Find("AttackPlayer")) + "; " +
               Reads(window->gameObject()->Find("DefensePlayer"));
    };
    EXPECT_EQ(sides(), "; ") << "the fight has not begun";
    Game::Get<FightingController>().Continue(FightState({hero}, {foe, leader}));
    Game::EventMgr().FireNow(FightingEvents::FightingStartEvent{});
    EXPECT_EQ(sides(), "阿雾 Lv.0 100%; 阿云 Lv.9 100%");
    engine::Node* head = window->gameObject()->Find("DefensePlayer")->Find("Head");
    EXPECT_TRUE(Until([head] { return engine::VisibleLook(head) == "head_1010_1"; })) << "in what he wears";
    foe->UnitAttr->Hp = 40;
    Game::EventMgr().FireNow(UnitEvents::AlterAttribute{kEnemy, false, Msg::EAttributeType::Hp});
    EXPECT_EQ(sides(), "阿雾 Lv.0 100%; 阿云 Lv.9 70%");
}

TEST_F(FightHud, TheHeroIsWarnedBeforeHeStarves) {
    const auto hero = Unit(kHero);
    hero->UnitAttr->MaxSatiation = 200;
    Game::Get<FightingController>().Continue(FightState({hero}, {Unit(kEnemy)}));
    engine::Node* page = Open<FightMainWnd_RoleInfo>()->gameObject();
    for (const auto& [satiation, text, isWarned] : {std::tuple{31u, "16%", false}, {30u, "15%", true}}) {
        hero->UnitAttr->Satiation = satiation;
        Game::EventMgr().FireNow(UnitEvents::AlterAttribute{kHero});
        EXPECT_EQ(TextOf(page, "Text_Hunger"), text);
        EXPECT_EQ(page->Find("Warning")->ActiveSelf(), isWarned) << satiation;
    }
}

TEST_F(FightHud, ThePageShowsWhomThePlayerChoosesFor) {
    const auto follower = Unit(kFollower);
    follower->Level = 7;
    follower->UnitId = 2001;
    follower->NorAttr = std::make_shared<Msg::NorAttr>();
    follower->NorAttr->TransferCount = 1;
    Game::Get<FightingController>().Continue(FightState({Unit(kHero), follower}, {Unit(kEnemy)}));
    auto* page = Open<FightMainWnd_RoleInfo>();
    Turn(kFollower);
    EXPECT_EQ(TextOf(page, "Text_Level"), "Lv7");
    EXPECT_EQ(TextOf(page, "Text_Name"), "阿灰");
    EXPECT_FALSE(page->gameObject()->Find("Slider_Exp")->ActiveSelf()) << "another player's follower";
    EXPECT_TRUE(page->gameObject()->Find("Inheritor_Bg")->ActiveSelf()) << "he has begun another life";
    Turn(kHero);
    EXPECT_TRUE(page->gameObject()->Find("Slider_Exp")->ActiveSelf());
    EXPECT_FALSE(page->gameObject()->Find("Inheritor_Bg")->ActiveSelf());
}

TEST_F(FightHud, TheCampsSkillsTakeThePlaceOfTheHeros) {
    const engine::Node* skills = Open<FightMainWnd_RoleInfo>()->gameObject()->Find("SkillChildWnd");
    EXPECT_TRUE(skills->ActiveSelf());
    Game::Get<PveCampController>().IsCamping = true;
    Game::EventMgr().FireNow(PveCampCtrlEvents::SrvNotifyPveCampStartEvent1{});
    EXPECT_FALSE(skills->ActiveSelf());
}

TEST_F(FightHud, ABossStandsWhereverASkillAims) {
    constexpr int kFar = 200403;
    const auto hero = Unit(kHero, {{kFar, 0, -1}});
    Game::Get<FightingController>().Continue(FightState({hero}, {Unit(kEnemy)}));
    const auto state = [&](EProcedureType scene) {
        return StateOf(*hero, *hero->Skill.front(), *SkillBaseManager::instance().Find(kFar), FightMode::Of(scene));
    };
    EXPECT_EQ(state(EProcedureType::Pve), ESkillState::NobodyNear);
    EXPECT_EQ(state(EProcedureType::GuildBoss), ESkillState::Ready);
}

// The guide skips the skill kFar, which can't hit the enemy in front. The player's time begins when the guide is over.
TEST_F(FightHud, TheFirstLessonIsAboutASkillThatStrikes) {
    constexpr int kFar = 200403, kNear = 106001;
    ExtraParams::FightReleaseSkillTime = 20;
    Game::Get<FightingController>().Continue(
        FightState({Unit(kHero, {{kFar, 0, -1}, {kNear, 0, -1}})}, {Unit(kEnemy)}));
    Open<FightMainWnd_RoleInfo>();
    const engine::Node* clock = Open<FightMainWnd_OtherInfo>()->gameObject()->Find("Countdown");
    Game::EventMgr().FireNow(FightingEvents::ReleaseSkillCountdownEvent{30});
    auto* window = Open<GuideFightWnd>();
    EXPECT_FALSE(clock->ActiveSelf());
    engine::Node* lesson = window->gameObject();
    for (const char* page : {"Step0", "Step1"}) {
        Click(lesson->Find(page)->Find("bgmask"));
        EXPECT_FALSE(lesson->Find(page)->ActiveSelf());
        Frame(0.3f);
    }
    EXPECT_EQ(TextOf(lesson->Find("Step2"), "NameText"), SkillBaseManager::instance().Find(kNear)->Name);
    window->Close();  // an open guide would block all other touches
    EXPECT_TRUE(clock->ActiveSelf());
}

TEST_F(FightHud, ARoundClosesTheWindowInFrontOfIt) {
    Game::Get<BattleQueue>().SetSceneLoaded(true);
    Game::Get<FightingController>().Continue(FightState({Unit(kHero)}, {Unit(kEnemy)}));
    const WindowBase* window = OpenWindow("CarriageWnd");
    ASSERT_TRUE(Until([window] { return window->IsVisible(); }));
    ReceiveCommand<L2C_NoticeRoundReportCommand>(
        [](auto& notice) { notice.RoundReport = std::make_shared<Msg::RoundReport>(); });
    EXPECT_FALSE(window->IsVisible());
}

TEST_F(FightHud, ATalkStopsTheTimeToChoose) {
    ExtraParams::FightReleaseSkillTime = 20;
    auto* page = Open<FightMainWnd_OtherInfo>();
    engine::Node* clock = page->gameObject()->Find("Countdown");
    const auto hold = [](bool held) { Game::EventMgr().FireNow(FightingEvents::IgnoreOperateCountdownEvent{held}); };
    EXPECT_FALSE(clock->ActiveSelf());
    Game::EventMgr().FireNow(FightingEvents::ReleaseSkillCountdownEvent{30});
    Frame(10.5f);
    EXPECT_EQ(TextOf(clock, "Text_Countdown"), "20");
    EXPECT_NEAR(clock->Find("Image_Countdown")->Get<engine::Image>()->FillAmount(), 0.65f, 0.01f);
    hold(true);
    EXPECT_FALSE(clock->ActiveSelf());
    hold(false);
    EXPECT_TRUE(clock->ActiveSelf());
    Game::EventMgr().FireNow(FightingEvents::ReleaseSkillCountdownEvent{0});
    hold(true);
    hold(false);  // the time to choose is over: the countdown stays hidden
    EXPECT_FALSE(clock->ActiveSelf());
}

TEST_F(FightHud, AFightDoesNotStopTheWaitForTheLead) {
    auto& fighting = Game::Get<FightingController>();
    Game::Get<PveBattleController>().InitPveBattleInfo({1001, std::make_shared<Msg::MapInfo>(), {Unit(kHero)}});
    engine::Node* page = Open<FightMainWnd_Functions>()->gameObject();
    constexpr int kRefused = 10163;
    ReceiveCommand<L2C_ApplyLeaderCommand>([](Msg::L2C_ApplyLeader& reply) { reply.Result = kRefused; });
    EXPECT_NE(Game::WindowsMgr().FindWindow<TipsWnd>(), nullptr);  // tells the player of the refusal
    EXPECT_EQ(TextOf(page, "Cooldown"), "");
    ReceiveCommand<L2C_ApplyLeaderCommand>([](auto& reply) { reply.Time = HeartBeatController::MSecond() + 60'000; });
    EXPECT_EQ(TextOf(page, "Cooldown"), "01:00");
    fighting.Continue(FightState({Unit(kHero)}, {Unit(kEnemy)}));
    Game::EventMgr().FireNow(FightingEvents::FightingStartEvent{});
    EXPECT_FALSE(page->Find("Button_Leader")->ActiveSelf());
    fighting.LeaveFight();
    Game::EventMgr().FireNow(FightingEvents::FightingFinishEvent{});
    ReceiveCommand<L2C_RspGameServerTimeClock>(
        [](auto& time) { time.ServerTime = HeartBeatController::MSecond() + 62'000; });
    Frame();
    Frame();
    EXPECT_EQ(TextOf(page, "Cooldown"), "");
}

TEST_F(FightHud, OnlyTheHeroReachesIntoThePack) {
    constexpr int kBandage = 107002, kSword = 201001, kTorch = 107001;
    Carry({{3, kBandage}, {1, kSword}, {2, kTorch}});
    Game::Get<FightingController>().Continue(FightState({Unit(kHero), Unit(kFollower)}, {Unit(kEnemy)}));
    auto* page = Open<FightMainWnd_Bag>();
    engine::Node* content = page->gameObject()->Find("Content");
    const auto touch = [&](size_t place) {
        Click(content->Children()[place].get());
        return Chosen();
    };
    Turn(kFollower);
    EXPECT_THAT(touch(3), IsEmpty());
    EXPECT_FALSE(Tips().empty()) << "he reads why";
    Turn(kHero);
    EXPECT_THAT(touch(3), ElementsAre(3));
    EXPECT_THAT(touch(1), IsEmpty());  // the sword cannot be used here: a touch only shows its card
    ReceiveCommand<C2L_RspBagUpdateCommand>([](auto& push) {
        push.BagTag = Msg::BagTag::Pack;
        push.Info = {std::make_shared<Msg::Slot>()};
        push.Info.front()->Index = 3;
    });
    EXPECT_THAT(touch(3), IsEmpty()) << "it was the last bandage";
}

// Builds four rooms in a ring; the party walks from the last one back to the first.
TEST_F(FightHud, TheMapShowsWhatThePartyHasSeen) {
    constexpr int kUp = 0, kRight = 1, kDown = 2, kLeft = 3;
    ExtraParams::RoadSectionGridNum = 4;
    auto info = std::make_shared<Msg::MapInfo>();
    info->BornRoomID = 1;
    for (int id = 1; id <= 4; ++id) {
        info->Rooms.push_back(std::make_shared<Msg::MapRoomData>());
        info->Rooms.back()->RoomID = id;
        info->Roads.push_back(std::make_shared<Msg::MapRoadData>());
        info->Roads.back()->RoadID = 10 + id;
        info->Roads.back()->SectionNum = 5;  // two of the five sections are doors
    }
    const auto join = [&](int road, int from, int way, int to, int back) {
        for (const auto& [room, direction, other] : {std::tuple{from, way, to}, {to, back, from}}) {
            info->Rooms[static_cast<size_t>(room) - 1]->Direction2RoadID[direction] = road;
            info->Rooms[static_cast<size_t>(room) - 1]->Direction2RoomID[direction] = other;
        }
    };
    join(11, 1, kRight, 2, kLeft);
    join(12, 2, kUp, 3, kDown);
    join(13, 3, kLeft, 4, kRight);
    join(14, 4, kDown, 1, kUp);

    constexpr int kTrap = 40;  // a row of SceneObjectBase
    const auto trap = info->Roads.back()->Obstacles.emplace_back(std::make_shared<Msg::MapObjectData>());
    trap->SceneObjectID = kTrap;
    trap->Pos = std::make_shared<Msg::MapPosition>();
    trap->Pos->XGrid = 9;

    engine::Node* content = engine::Node::Create("Content", screen);
    MiniMapView view;
    engine::Node* section = engine::Node::Create("Road");
    engine::Node::Create("Road_Pass", section);
    engine::Node::Create("MapIcon", section)->Add<engine::Image>();
    view.Use(content, engine::Node::Create("Room"), section);
    DungeonMap map(info);
    map.EnterRoom(1);
    view.Show(map);
    EXPECT_EQ(content->Children().size(), 1u + 2 * 3 + 2);  // the first room, its roads, the rooms at their ends
    EXPECT_FALSE(view.RoomNode(3));

    map.EnterRoad(14, 4, 1);
    ASSERT_TRUE(view.PlaceParty(map, map.TrueGrid(4)));  // the party has just left room 4, where the road's cells end
    EXPECT_EQ(view.PartyPlace(), (engine::Vec2{0, 60}));
    EXPECT_FLOAT_EQ(view.PartyTurn().value_or(0), -90);
    EXPECT_FALSE(view.PlaceParty(map, map.TrueGrid(5)));
    ASSERT_TRUE(view.PlaceParty(map, map.TrueGrid(16)));
    EXPECT_EQ(view.PartyPlace(), (engine::Vec2{0, 24}));

    // After a look into a secret room the map still knows the walked road, though the server sends the floor anew.
    const auto walked = [content] {
        return std::ranges::count_if(content->Children(), [](const auto& piece) {
            const engine::Node* pass = piece->Find("Road_Pass");
            return pass && pass->ActiveSelf();
        });
    };
    EXPECT_EQ(walked(), 2);
    const auto secret = std::make_shared<Msg::MapInfo>();
    secret->BornRoomID = 1;
    secret->Rooms = {std::make_shared<Msg::MapRoomData>()};
    secret->Rooms[0]->RoomID = 1;
    view.Show(DungeonMap(secret));
    EXPECT_EQ(walked(), 0);
    info = std::make_shared<Msg::MapInfo>(*info);
    view.Show(DungeonMap(info));
    EXPECT_EQ(walked(), 2);

    info->IsOpenMap = true;
    view.Refresh();
    EXPECT_TRUE(view.RoomNode(3));

    // A trap is drawn when somebody has noticed it.
    const auto icons = [content] {
        return std::ranges::count_if(content->Children(), [](const auto& piece) {
            const engine::Node* icon = piece->Find("MapIcon");
            return icon && icon->ActiveSelf();
        });
    };
    EXPECT_EQ(icons(), 0);
    trap->IsShow = true;
    view.Refresh();
    EXPECT_EQ(icons(), 1);
}

}  // namespace VurHotfixRunTime
