#include "clock/HeartBeatController.h"
#include "features/FeatureFixture.h"
#include "features/Followers.h"
#include "features/character/CharacterDataController.h"
#include "features/character/CharacterDataCtrlEvents.h"
#include "features/character/EquipStatsHold.h"
#include "features/character/FightTipsWnd_EquipStats.h"
#include "features/character/LevelUpWnd.h"
#include "features/followers/RetinueEvent.h"
#include "framework/commands/SendCommand.h"
#include "support/Seen.h"
#include "tables/catalogue/Characters.h"
#include "tables/catalogue/Units.h"

namespace VurHotfixRunTime {

namespace {

using Flag = Msg::EMdfCharDataFlag;
using testing::ElementsAre;
using testing::IsEmpty;

constexpr Flag operator|(Flag a, Flag b) { return static_cast<Flag>(static_cast<int>(a) | static_cast<int>(b)); }

class Character : public FeatureFixture {
protected:
    void SetUp() override {
        FeatureFixture::SetUp();
        Hear<CharacterDataCtrlEvents::NotifyModifyCharacterDataEvent>("changed");
        Hear<CharacterDataCtrlEvents::ChangeNameEvent>("name");
    }
    static CharacterDataController& Mine() { return Game::Get<CharacterDataController>(); }

    static void Enter() {
        FeatureFixture::Enter(9, [](auto& data) {
            data.PlayerId = 5'000'000'001;
            data.Name = "阿灯";
            data.UnitAttr = std::make_shared<Msg::UnitAttr>();
            data.GameMoney = std::make_shared<Msg::GameMoney>();
            data.GameMoney->GoldVal = 100;
            data.GameMoney->UbGoldVal = 25;
            data.GameMoney->CopperVal = 7;
        });
    }
};

TEST_F(Character, ComesWithItsRowsWhenTheGameIsEntered) {
    EXPECT_EQ(Mine().Level(), 0);
    EXPECT_EQ(Mine().Gold(), 0);
    EXPECT_EQ(Mine().Name(), "");
    EXPECT_FALSE(Mine().IsTransfer());
    ChangeCharacter(Flag::Level, [](auto& data) { data.Level = 3; });
    EXPECT_THAT(Heard(), IsEmpty());

    Enter();
    EXPECT_EQ(Mine().UUID(), 5'000'000'001);
    EXPECT_EQ(Mine().Gold(), 125);
    EXPECT_EQ(Mine().LastLevel, 9);
    ASSERT_TRUE(Mine().UnitBase() && Mine().SkinBase() && Mine().PlayerAttrBase());
    EXPECT_EQ(Mine().SkinBase()->id, 101000);
    EXPECT_EQ(Mine().PlayerAttrBase(), PlayerAttributeBaseManager::instance().Find(1010, 9));

    Say<L2C_ReEnterGame>([](auto& reply) {
        reply.Result = 1;
        reply.Token = "another try";
    });
    EXPECT_EQ(Mine().Level(), 9);
    Say<L2C_QuitGame>();
    EXPECT_FALSE(Mine().CharacterData());
    EXPECT_THAT(log->lines, IsEmpty());
}

TEST_F(Character, TakesFromANoticeWhatItsFlagsName) {
    Enter();
    const auto attributes = Mine().CharacterData()->UnitAttr;
    const CharacterDataController& mine = Mine();
    std::vector<int> levels, reached;
    Game::EventMgr().Subscribe<CharacterDataCtrlEvents::NotifyModifyCharacterDataEvent>([&](const auto& event) {
        levels = {static_cast<int>(event.Data->MdfFlag), mine.LastLevel, mine.Level()};
        Mine().LastLevel = mine.Level();
    });
    Game::EventMgr().Subscribe<CharacterDataCtrlEvents::LevelChangedEvent>(
        [&](const auto& event) { reached.push_back(event.To); });

    ChangeCharacter(Flag::Level | Flag::Exp, [](auto& data) {
        data.Level = 10;
        data.Exp = 40;
        data.FightVal = 999;
    });
    EXPECT_THAT(levels, ElementsAre(3, 9, 10));
    EXPECT_THAT(reached, ElementsAre(10)) << "although the hub has shown it by then";
    EXPECT_EQ(mine.Exp(), 40);
    EXPECT_EQ(mine.FightVal(), 0);
    EXPECT_EQ(mine.PlayerAttrBase(), PlayerAttributeBaseManager::instance().Find(1010, 10));

    ChangeCharacter(Flag::UnitAttr | Flag::GameMoney, [](auto& data) {
        data.UnitAttr = std::make_shared<Msg::UnitAttr>();
        data.UnitAttr->MaxHp = 300;
        data.GameMoney = std::make_shared<Msg::GameMoney>();
        data.GameMoney->CopperVal = 8;
    });
    EXPECT_EQ(attributes->MaxHp, 300u) << "who holds the attributes sees the new ones";
    EXPECT_EQ(mine.GameMoney()->CopperVal, 8);
    EXPECT_EQ(mine.Gold(), 0);

    ChangeCharacter(Flag::Skin, [](auto& data) { data.SkinId = 1; });
    EXPECT_EQ(mine.SkinBase()->id, 101001);
    ChangeCharacter(Flag::Exp, [](auto& data) { data.Exp = 55; });
    EXPECT_EQ(mine.Exp(), 55);

    // A new life begins at a lower level: no rise of the level is to be shown.
    ChangeCharacter(Flag::Level | Flag::Transfer, [](auto& data) {
        data.Level = 1;
        data.UnitId = 1020;
    });
    EXPECT_EQ(mine.LastLevel, 1);
    EXPECT_THAT(reached, ElementsAre(10, 1));
    EXPECT_EQ(mine.UnitBase()->ID, 1020);
    EXPECT_THAT(Heard(), ElementsAre("changed", "changed", "changed", "changed", "changed"));
}

// LastLevel stays the level that the player was shown last, even if several rises come before one is shown.
TEST_F(Character, KnowsTheLevelThatWasShownLast) {
    Enter();
    for (const uint32_t level : {12u, 15u, 15u})
        ChangeCharacter(Flag::Level | Flag::Exp, [level](auto& data) { data.Level = level; });
    EXPECT_EQ(Mine().LastLevel, 9);
    EXPECT_EQ(Mine().Level(), 15);
    const auto* window = Open<LevelUpWnd>();
    // The attributes of the level that was shown last, those of the new level, and the skills of all levels between.
    EXPECT_EQ(Reads(window->gameObject()->Find("CC")),
              "等级提升 15 生命 攻击 精准 防御 260 23-31 94 18 357 34-45 97 26 学会技能 掩护 巡夜");
    EXPECT_EQ(Mine().LastLevel, 15);
    ChangeCharacter(Flag::Level, [](auto& data) { data.Level = 8; });
    EXPECT_EQ(Mine().LastLevel, 8) << "a fall is no rise to be shown";
}

TEST_F(Character, SeesAtMostThreeSkillsOfANewLevel) {
    Enter();
    const auto open = [](int shownLast, uint32_t level) {
        ChangeCharacter(Flag::Level, [=](auto& data) { data.Level = level; });
        Mine().LastLevel = shownLast;
        return Open<LevelUpWnd>();
    };
    const auto* window = open(15, 16);
    EXPECT_FALSE(Sees(window, "SkillText")) << "this level brings no skill";
    for (int frame = 0; frame < 9; ++frame) Frame(0.1f);
    EXPECT_TRUE(window->IsVisible());
    for (int frame = 0; frame < 5; ++frame) Frame(0.1f);
    EXPECT_FALSE(window->IsVisible()) << "it closes by itself";
    open(4, 20);
    EXPECT_EQ(Reads(window->gameObject()->Find("Skills")), "掩护 巡夜 断岳");  // the last three
}

TEST_F(Character, AsksForAnotherName) {
    Connect();
    Enter();
    Mine().ReqChangeName("小满");
    EXPECT_EQ(Asked<C2L_ChangeName>().Name, "小满");

    std::string nameThen;
    Game::EventMgr().Subscribe<CharacterDataCtrlEvents::ChangeNameEvent>([&] { nameThen = Mine().Name(); });
    Say<L2C_ChangeName>([](auto& reply) {
        reply.RetCode = 1;
        reply.Name = "小满";
    });
    EXPECT_EQ(nameThen, "阿灯");
    Say<L2C_ChangeName>([](auto& reply) { reply.Name = "小满"; });
    EXPECT_EQ(nameThen, "小满");
    EXPECT_THAT(Heard(), ElementsAre("name", "name"));
}

// The client asks for stamina when it is due by the server's clock, and asks again as long as none comes.
TEST_F(Character, AsksForStaminaWhenItIsDue) {
    constexpr int64_t kNow = 1'000'000'000'000;
    Connect();
    FeatureFixture::Enter(5, [](auto& character) {
        character.VP = 1;
        character.NextVpUpdateTime = kNow + 25'000;
    });
    auto& clock = Game::Get<HeartBeatController>();
    clock.ResetGameTime(kNow);
    Mine().IsInMainScene = true;
    const auto askedAfter = [&](int seconds) {
        clock.ResetGameTime(kNow + seconds * 1000);
        Frame();
        int asked = 0;
        SendCommand<C2L_ChangeName>();  // marks the end of the requests
        for (int opcode = -1; opcode != 0 && opcode != kOpcode<C2L_ChangeName>; opcode = NextRequest().first)
            asked += opcode == kOpcode<C2L_UpdateVp>;
        return asked;
    };
    EXPECT_EQ(askedAfter(15), 0);
    EXPECT_EQ(askedAfter(30), 1);
    EXPECT_EQ(askedAfter(32), 0);
    EXPECT_EQ(askedAfter(60), 1);
    Mine().IsInMainScene = false;
}

// Quick changes of a fight value are shown as one. Changes of the line-up's fight value aren't added to those of the
// player's.
TEST_F(Character, TellsHowFightValuesChange) {
    Enter();
    Say<L2C_RetinueListInfoCommand>([](auto& list) { list.RetinueList = {Follower(7, 2001, 5)}; });
    auto* news = Game::WindowsMgr().ShowWindow<FightTipsWnd_EquipStats>(1000.0f);
    const auto change = [](int value) { ChangeCharacter(Flag::FightVal, [=](auto& data) { data.FightVal = value; }); };
    const auto told = [&] {
        Frame(0.6f);
        Frame(0.6f);
        return news->IsVisible() ? TextOf(news, "FightText") + " " + TextOf(news, "ChangeText") : "";
    };
    EXPECT_EQ(told(), "");
    change(1200);
    EXPECT_EQ(told(), "1200 +200");
    change(1250);
    EXPECT_EQ(told(), "1250 +250");

    Frame(2);
    Say<L2C_RetinueListUpdateCommand>([](auto& update) {
        update.RId = 7;
        update.Rltype = Msg::RListType::UpdateAttr;
        update.FightVal = 600;
    });
    EXPECT_EQ(told(), "600 +100");  // the follower's
    Frame(2);

    const auto fire = [](const auto& event) {
        Game::EventMgr().Fire(event);
        Frame();
    };
    fire(FightMainEvents::ShowFllowTeamEvent{{1, 1}});
    fire(FightMainEvents::ChangeFllowTeamEvent{{1, 1, 1}});
    EXPECT_EQ(told(), "3750 +1250");
    Frame(2);
    EXPECT_EQ(told(), "");

    // The next change opens the window again, whatever closed it. During an EquipStatsHold, no change is shown until it
    // ends.
    Game::WindowsMgr().CloseWindow(WindowBase::EWindowType::Tips);
    change(1300);
    EXPECT_EQ(told(), "1300 +50");
    Frame(2);
    {
        const EquipStatsHold hold;
        change(1200);
        EXPECT_EQ(told(), "");
    }
    EXPECT_EQ(told(), "1200 <color=#E37C6B>-100</color>");

    // An EquipStatsHold that ends without a change closes the window; the next change is then shown alone.
    { const EquipStatsHold hold; }
    Frame(2);
    change(1150);
    EXPECT_EQ(told(), "1150 <color=#E37C6B>-50</color>");
}

TEST_F(Character, HasNoFightValueToCompareALineUpWithAtFirst) {
    Enter();
    const auto* news = Game::WindowsMgr().ShowWindow<FightTipsWnd_EquipStats>(1000.0f);
    Game::EventMgr().Fire(FightMainEvents::ChangeFllowTeamEvent{{1}});
    Frame();
    EXPECT_FALSE(news->IsVisible());
}

}  // namespace

}  // namespace VurHotfixRunTime
