#include "engine/journey/Sight.h"
#include "engine/ui/Graphic.h"
#include "features/FeatureFixture.h"
#include "features/Items.h"
#include "features/pets/NewPetWnd.h"
#include "features/pets/PetController.h"
#include "features/pets/PetEvents.h"
#include "features/pets/PetWnd.h"
#include "features/pets/PetWnd_FidelityTips.h"
#include "features/pets/PetWnd_Info.h"
#include "features/pets/PetWnd_Intensify.h"
#include "features/pets/PetWnd_List.h"
#include "features/pets/PetWnd_Summon.h"
#include "features/pets/PetWnd_lair.h"
#include "features/pets/StarUpWnd_Pet.h"
#include "framework/Records.h"
#include "protocol/BagCommands.h"
#include "protocol/ItemSysCountCommands.h"
#include "protocol/PetCommands.h"
#include "protocol/TaskCommands.h"
#include "support/Seen.h"
#include "ui/boxes/MessageBoxWnd.h"
#include "ui/items/HoldToFeed.h"

namespace VurHotfixRunTime {

namespace {

using Msg::PListType;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::Not;
using testing::StartsWith;

// Pets and items of the sample tables.
constexpr int kFox = 101, kLion = 102, kKite = 103, kMeat = 105001, kKiteNest = 120033, kFoxNest = 120031;

class Pets : public FeatureFixture {
protected:
    void SetUp() override {
        FeatureFixture::SetUp();
        Say<L2C_RspTaskListCommand>();
        Enter(3);
    }
    // Lets the player enter the game; no guide covers his windows.
    static void EnterUnguided(int level) {
        Enter(level, [](auto& character) { character.GuideFlag = -1; });
    }
    static PetController& Mine() { return Game::Get<PetController>(); }
    static std::shared_ptr<Msg::PetData> Pet(int64_t pid, int kind, int level = 1) {
        auto pet = std::make_shared<Msg::PetData>();
        pet->Pid = pid;
        pet->BaseId = kind;
        pet->Level = level;
        pet->Star = 1;
        return pet;
    }
    static void List(const std::vector<std::shared_ptr<Msg::PetData>>& pets) {
        Say<L2C_PetList>([&](auto& reply) { reply.Petdatas = pets; });
    }
    static void Update(int64_t pid, PListType kind, const std::function<void(Msg::L2C_PetListUpdate&)>& fill) {
        Say<L2C_PetListUpdate>([&](auto& update) {
            update.Pltype = kind;
            update.Pid = pid;
            fill(update);
        });
    }
    static std::vector<int> First(int count) {
        std::vector<int> kinds;
        for (int index = 0; index < count; ++index) kinds.push_back(Mine().GetDataByIndex(index)->PetID());
        return kinds;
    }
    // Opens the house. The first three pets are the player's: a kite, a lion, and a fox that fights.
    void OpenHouse() {
        EnterUnguided(30);
        Connect();
        auto fox = Pet(7, kFox, 3);
        fox->Star = 3;
        List({fox, Pet(8, kKite), Pet(9, kLion, 2)});
        Asked<C2L_PetTeam>();
        Say<L2C_PetTeam>([](auto& reply) { reply.Pid = {7, 0, 0}; });
        Open<PetWnd>();
        ASSERT_TRUE(Until([] { return Sees("PetWnd_List/PetBagView/Pet[4]"); }));
    }
    // Returns the name and the level of the pet that the house shows.
    static std::string ShownPet() { return Reads("PetWnd_Info/NameText") + " " + Reads("PetWnd_Info/LvText"); }
};

TEST_F(Pets, StandBeforeThoseThatThePlayerLacks) {
    List({Pet(7, kFox), Pet(8, kKite), Pet(9, 9999)});
    EXPECT_EQ(Mine().PackShowCount(), 6);
    EXPECT_EQ(Mine().PetCount(), 2);
    EXPECT_THAT(First(2), ElementsAre(kKite, kFox));
    Mine().SetShowData(1);
    Update(10, PListType::PetAdd, [](auto& update) { update.PetData = Pet(10, kLion); });
    EXPECT_THAT(First(3), ElementsAre(kKite, kFox, kLion));
    EXPECT_TRUE(Mine().IsSelect(kFox));

    Say<L2C_PetTeam>([](auto& reply) { reply.Pid = {0, 10, 0}; });
    EXPECT_TRUE(Mine().IsIntoBattlePet(kLion));
    List({Pet(7, kFox)});  // the other pets are gone
    EXPECT_EQ(Mine().PetCount(), 1);
    EXPECT_FALSE(Mine().GetDataByBaseID(kKite)->Hold());
    EXPECT_FALSE(Mine().IntoBattlePet());
}

TEST_F(Pets, FollowWhatTheServerTells) {
    Hear<PetListUpdateEvent>("numbers");
    Hear<PetStarEvent>("star");
    List({Pet(7, kFox)});
    const PetData& fox = *Mine().GetPetdataByPid(7);
    Update(7, PListType::PetLv, [](auto& update) { update.Level = 60; });
    EXPECT_EQ(fox.Lv(), 60);
    EXPECT_FALSE(fox.NextPetAttributeBase);
    Update(7, PListType::PetStar, [](auto& update) { update.Star = 10; });
    EXPECT_FALSE(fox.NextPetStartBase);
    EXPECT_TRUE(fox.NextPhase()->isLevelMet && fox.NextPhase()->isStarMet);
    Update(7, PListType::PetEvolve, [](auto& update) { update.IconIdx = 2; });
    EXPECT_FALSE(fox.NextPhase());
    Update(99, PListType::PetLv, [](auto& update) { update.Level = 2; });
    EXPECT_EQ(fox.Lv(), 60);
    EXPECT_THAT(Heard(), ElementsAre("numbers", "numbers", "star", "numbers", "numbers"));
}

TEST_F(Pets, AreToldOfTheirOwnNewStars) {
    EnterUnguided(3);
    List({Pet(7, kFox), Pet(8, kKite)});
    const auto* house = Open<PetWnd>();
    const auto* page = house->GetChildWindow<PetWnd_Info>();
    ASSERT_TRUE(Until([page] { return page->IsVisible() && !page->IsLoading(); }));
    Update(Mine().ShowData()->Pid(), PListType::PetStar, [](auto& update) { update.Star = 3; });
    Mine().SetShowData(1);  // the player looks at the next pet already
    Frame();
    Frame(1.2f);
    const auto* notice = Game::WindowsMgr().FindWindow<StarUpWnd_Pet>();
    ASSERT_TRUE(notice && Until([notice] { return notice->IsVisible() && !notice->IsLoading(); }));
    EXPECT_EQ(std::ranges::count_if(notice->gameObject()->Find("StarPart")->Children(),
                                    [](const auto& star) { return star->ActiveSelf(); }),
              3);
}

TEST_F(Pets, EvolveWhenTheyHaveTheLevelAndTheStars) {
    EnterUnguided(30);
    Connect();
    const auto* page = Open<PetWnd_Info>();
    const auto grow = [&, page](int level, int star) {
        auto fox = Pet(7, kFox, level);
        fox->Star = star;
        List({fox});
        Asked<C2L_PetTeam>();
        Say<L2C_PetTeam>();
        return page->gameObject()->Find("EvolutionTips")->ActiveInHierarchy();
    };
    EXPECT_FALSE(grow(19, 3));
    EXPECT_FALSE(grow(20, 2));
    EXPECT_TRUE(grow(20, 3));
    Click(page->gameObject()->Find("EvolutionTips"));
    EXPECT_EQ(Asked<C2L_PetEvolve>().Pid, 7);
    Update(7, PListType::PetEvolve, [](auto& update) { update.IconIdx = 1; });
    EXPECT_TRUE(Sees("PetWnd_Info/Effects/E_ui_pet_star_burst"));
    EXPECT_FALSE(Sees("EvolutionTips"));
}

// The fox's bonus is 230 at level 1. Loyalty multiplies it by the sum of its stages' numbers: 0, 500, 500 and so on.
TEST_F(Pets, DoMoreForMastersWhomTheyLike) {
    for (const auto& [stage, bonus] : {std::pair(0, ""), {1, "（忠诚加成+0.115%）"}, {2, "（忠诚加成+0.23%）"}})
        EXPECT_EQ(LoyaltyBonus(kFox, 1, stage), bonus);
}

TEST_F(Pets, AreCalledOnAPageOfTheirHouse) {
    EnterUnguided(30);
    Open<PetWnd>(1);  // asks for this page
    ASSERT_TRUE(Until([] { return Sees("PetWnd_Summon"); }));
    Click(NodeAt("PetWnd2.0/Button_Close"));
    EXPECT_FALSE(Sees("PetWnd2.0"));
}

TEST_F(Pets, AreShownOneAfterTheOther) {
    OpenHouse();
    EXPECT_EQ(ShownPet(), "纸鸢 Lv.1");
    EXPECT_FALSE(Sees("PetWnd_Info/IntoBattle") || Sees("PetWnd_Info/Change"));
    Click(NodeAt("PetBagView/Pet[3]"));
    EXPECT_EQ(ShownPet(), "雪团 Lv.3");
    EXPECT_EQ(Reads("PetWnd_Info/FightText"), "216");
    EXPECT_TRUE(Sees("PetWnd_Info/IntoBattle") && Sees("PetBagView/Pet[3]/Battle") && Sees("Button_Out"));
    EXPECT_FALSE(Sees("Button_Battle") || Sees("PetWnd_Info/Lock"));
    EXPECT_TRUE(Sees("PetBagView/Pet[3]/Select_Bg") && !Sees("PetBagView/Pet[1]/Select_Bg"));
    EXPECT_TRUE(Sees("PetWnd_Info/StarPart/Star3") && !Sees("PetWnd_Info/StarPart/Star4"));
    Click(NodeAt("Button_Out"));
    EXPECT_THAT(Asked<C2L_PetTeamSet>().Pid, ElementsAre(0, 0, 0));
    Say<L2C_PetTeam>();
    EXPECT_FALSE(Sees("PetWnd_Info/IntoBattle") || Sees("PetBagView/Battle") || Sees("Button_Out"));
}

// The fourth pet is not the player's: it has no level and no loyalty, and its face is grey.
TEST_F(Pets, AreGreyUntilThePlayerHasThem) {
    OpenHouse();
    EXPECT_THAT(Pictures(NodeAt("PetBagView/Pet[4]/Image_Icon")), StartsWith("-pet_"));
    EXPECT_THAT(Pictures(NodeAt("PetBagView/Pet[1]/Image_Icon")), StartsWith("pet_"));
    EXPECT_FALSE(Sees("PetBagView/Pet[4]/LvBG") || Sees("PetBagView/Pet[7]/PetInfo"));
    EXPECT_THAT(Looks("PetBagView/Pet[4]/BG (1)"), HasSubstr("grey"));
    EXPECT_THAT(Looks("PetBagView/Pet[1]/BG (1)"), Not(HasSubstr("grey")));
    Click(NodeAt("PetBagView/Pet[4]"));
    EXPECT_EQ(Reads("PetWnd_Info/LvText"), "");
    EXPECT_TRUE(Until([] { return Sees("PetWnd_Info/Lock"); }));
    EXPECT_THAT(Looks("Button_Battle"), HasSubstr("grey"));

    Click(NodeAt("PetWnd_Info/Fidelity"));
    EXPECT_FALSE(Sees("PetWnd_FidelityTips"));
    Click(NodeAt("PetBagView/Pet[1]"));
    Click(NodeAt("PetWnd_Info/Fidelity"));
    EXPECT_TRUE(Until([] { return Sees("PetWnd_FidelityTips/Button_Close"); }));
    ComeToRest();
    Click(NodeAt("PetWnd_FidelityTips/Button_Close"));
    EXPECT_FALSE(Sees("PetWnd_FidelityTips"));
}

// The page that feeds shows only the player's own pets. Its arrows lead through them, round and round.
TEST_F(Pets, AreFedOneAfterTheOther) {
    OpenHouse();
    Click(NodeAt("PetBagView/Pet[4]"));
    Click(NodeAt("PetWnd_Info/Tab/Tab[2]"));
    ASSERT_TRUE(Until([] { return Sees("PetWnd_Intensify/Now"); }));
    EXPECT_EQ(ShownPet(), "纸鸢 Lv.1");
    Click(NodeAt("Button_Next"));
    EXPECT_EQ(ShownPet(), "石敢 Lv.2");
    EXPECT_EQ(Reads("Level/LvlText"), "2");
    EXPECT_THAT(Reads("PetWnd_Intensify/Now"), HasSubstr("镇宅"));
    Click(NodeAt("Button_Next"));
    Click(NodeAt("Button_Next"));
    EXPECT_EQ(ShownPet(), "纸鸢 Lv.1");
    Click(NodeAt("Button_Before"));
    EXPECT_EQ(ShownPet(), "雪团 Lv.3");
    EXPECT_THAT(Reads("PetWnd_Intensify/Now"), HasSubstr("雪藏：主人闪避提高2.9%"));
    EXPECT_THAT(Reads("PetWnd_Intensify/Next"), HasSubstr("雪藏：主人闪避提高3.2%"));
    List({Pet(7, kFox), Pet(8, kKite)});
    Asked<C2L_PetTeam>();
    Say<L2C_PetTeam>();
    Click(NodeAt("PetWnd_Info/Tab/Tab[3]"));
    EXPECT_TRUE(Sees("Button_Next")) << "two pets are enough for arrows";
}

TEST_F(Pets, NeedMaterialsForAStar) {
    constexpr int kHair = 133001;
    EnterUnguided(30);
    Connect();
    auto fox = Pet(7, kFox);
    fox->Star = 3;
    List({fox});
    Asked<C2L_PetTeam>();
    Open<PetWnd_Intensify>(false);
    EXPECT_THAT(Pictures(NodeAt("PetItem/Image_Icon")), StartsWith("-"));
    EXPECT_EQ(Reads("NeedNumText"), "<color=#E37C6B>0</color>/20");
    Click(NodeAt("Promote"));
    EXPECT_THAT(Tips(), testing::SizeIs(1)) << "there are too few";
    Own(kHair, 25);
    Frame();
    EXPECT_EQ(Reads("NeedNumText"), "20/20");
    EXPECT_FALSE(Sees("PetWnd_Intensify/Star/Max") || Sees("PetWnd_Intensify/Level"));
    EXPECT_THAT(Pictures(NodeAt("PetItem/Image_Icon")), Not(StartsWith("-")));
    EXPECT_EQ(Reads("PetWnd_Intensify/Text/Now"), "现在 打滚：全队生命提高9%。");
    EXPECT_EQ(Reads("PetWnd_Intensify/Text/Next"), "之后 打滚：全队生命提高12%。 4星解锁");
    EXPECT_THAT(Reads("Evolution/LvText"), HasSubstr("20级"));
    EXPECT_THAT(Reads("Evolution/StarText"), HasSubstr("3星"));
    Click(NodeAt("Promote"));
    const auto request = Asked<C2L_PetStarUp>();
    ASSERT_EQ(request.Costs.size(), 1u);
    EXPECT_EQ(std::tuple(request.Pid, request.Costs[0]->ItemId, request.Costs[0]->Num), std::tuple(7, kHair, 20));
}

// An evolved pet wins a star: the notice shows its present face, and what its skill did and does.
TEST_F(Pets, TellWhatANewStarBrings) {
    const auto notice = [](int star) {
        auto fox = Pet(7, kFox, 20);
        fox->Star = star;
        fox->IconIdx = 1;
        List({fox});
        Open<StarUpWnd_Pet>(kFox);
        EXPECT_EQ(Pictures(NodeAt("HeadBg/HeadIcon")), "pet_fox_2");
        EXPECT_EQ(Reads("StarUpWnd_Pet/Skill"), "打滚");
        const std::string words = Reads("past/1") + (Sees("past/Arrow") ? "|" : "") + "|" + Reads("past/2");
        Frame(2.1f);
        EXPECT_FALSE(Sees("StarUpWnd_Pet")) << "it goes by itself";
        return words;
    };
    EXPECT_EQ(notice(2), "|3星解锁：全队生命提高9%。");
    EXPECT_EQ(notice(3), "|全队生命提高9%。");
    EXPECT_EQ(notice(4), "全队生命提高9%。||全队生命提高12%。");
}

TEST_F(Pets, EatWhileTheButtonIsHeld) {
    Connect();
    List({Pet(7, kFox)});
    Asked<C2L_PetTeam>();
    Say<C2L_RspBagCommand>([](auto& reply) {
        reply.BagTag = Msg::BagTag::Box;
        reply.Bag = std::make_shared<Msg::Bag>();
        reply.Bag->CurSize = 10;
        Msg::Slot& slot = Records::Add(reply.Bag->Info);
        slot.Count = 50;
        slot.Item = std::make_shared<Msg::Item>();
        slot.Item->ItemId = kMeat;
    });
    const auto* window = Open<PetWnd_lair>();
    Press(window->gameObject()->Find("LevelUpBtn"));
    const auto first = Asked<C2L_PetLvUp>();
    EXPECT_EQ(first.Cost->ItemId, kMeat);
    EXPECT_EQ(first.Cost->Num, 1);
    const auto answer = [](int exp) {
        Say<L2C_PetLvUp>();
        Update(7, PListType::PetLv, [exp](auto& update) {
            update.Level = 3;
            update.Exp = exp;
        });
    };
    for (int step = 0; step < 20; ++step) Frame(0.21f);  // one request at a time
    answer(1);
    for (int step = 0; step < 2; ++step) Frame(0.21f);
    EXPECT_EQ(Asked<C2L_PetLvUp>().Cost->Num, 1);
    answer(2);
    for (int step = 0; step < 2; ++step) Frame(0.21f);
    EXPECT_EQ(Asked<C2L_PetLvUp>().Cost->Num, 2) << "the longer, the more";
    Tips();
    answer(3);
    EXPECT_THAT(Tips(), ElementsAre("经验+100")) << "for both together";
    EXPECT_EQ(Reads("LvlText") + " " + Reads("Exp/Text"), "3 3/110");
    for (int step = 0; step < 2; ++step) Frame(0.21f);
    Asked<C2L_PetLvUp>();
    Say<L2C_PetLvUp>([](auto& reply) { reply.RetCode = 1; });
    engine::Input::Release();
    Frame();
    EXPECT_THAT(Tips(), ElementsAre(kFailed)) << "nothing was eaten";

    answer(109);  // one point below the next level, which the master has not reached yet
    Tips();
    Press(window->gameObject()->Find("LevelUpBtn"));
    engine::Input::Release();
    EXPECT_THAT(Tips(), ElementsAre("再喂就浪费了，无需继续！"));

    // The answer comes while the window is closed.
    answer(1);
    const auto touch = [window] {
        Press(window->gameObject()->Find("LevelUpBtn"));
        engine::Input::Release();
        Frame();
    };
    touch();
    Asked<C2L_PetLvUp>();
    Game::WindowsMgr().CloseWindow<PetWnd_lair>();
    answer(2);
    Open<PetWnd_lair>();
    touch();
    Asked<C2L_PetLvUp>();

    // The answer is still due when the player feeds the pet in another window.
    Game::WindowsMgr().CloseWindow<PetWnd_lair>();
    const auto* other = Open<PetWnd_Intensify>();
    Unread();
    Tips();
    Press(other->gameObject()->Find("LevelUpBtn"));
    for (int step = 0; step < 3; ++step) Frame(0.21f);
    engine::Input::Release();
    EXPECT_THAT(AllAsked<C2L_PetLvUp>(), testing::IsEmpty());
    EXPECT_EQ(Tips().size(), 1u) << "that the answer is on its way";
    answer(3);
    Press(other->gameObject()->Find("LevelUpBtn"));
    engine::Input::Release();
    EXPECT_THAT(AllAsked<C2L_PetLvUp>(), testing::SizeIs(1));
}

TEST_F(Pets, AreMetOneByOne) {
    const auto call = [](int nest) {
        Say<L2C_PetCall>([nest](auto& reply) {
            reply.Oitem = {Reward(kMeat, 3), Reward(nest, 1)};
            reply.NewPetTag = {1};
        });
        const auto* window = Game::WindowsMgr().FindWindow<NewPetWnd>();
        EXPECT_TRUE(Until([window] { return window->IsVisible() && !window->IsLoading(); }));
        return window;
    };
    const auto* window = call(kKiteNest);
    engine::Node* view = window->gameObject();
    EXPECT_EQ(TextOf(view, "PetName"), "纸鸢");
    EXPECT_TRUE(Sees("NewPetWnd/Pet/E_ui_model_appear"));
    Click(view->Find("Bg"));
    EXPECT_TRUE(view->Find("Pet")->ActiveSelf()) << "it wants to be looked at";
    Frame(2.1f);
    Click(view->Find("Bg"));
    EXPECT_TRUE(view->Find("All")->ActiveSelf());
    Click(view->Find("Bg"));
    EXPECT_FALSE(window->IsVisible());
    call(kFoxNest);
    EXPECT_TRUE(view->Find("Pet")->ActiveSelf());
    EXPECT_EQ(TextOf(view, "PetName"), "雪团");

    // Of two new pets, each has its own name; they are marked among all that came.
    Say<L2C_PetCall>([](auto& reply) {
        reply.Oitem = {Reward(kKiteNest, 1), Reward(kMeat, 3), Reward(kFoxNest, 1)};
        reply.NewPetTag = {0, 2};
    });
    EXPECT_EQ(TextOf(view, "PetName"), "纸鸢");
    Frame(2.1f);
    Click(view->Find("Bg"));
    EXPECT_EQ(TextOf(view, "PetName"), "雪团");
    Frame(2.1f);
    Click(view->Find("Bg"));
    EXPECT_FALSE(Sees("NewPetWnd/Pet"));
    EXPECT_TRUE(Sees("PetItem/New") && !Sees("PetItem1/New") && Sees("PetItem2/New"));
    EXPECT_EQ(Pictures(NodeAt("PetItem/Image_Icon")), "pet_kite_1");
    EXPECT_EQ(Reads("PetItem1/Text_Num") + Reads("PetItem2/Text_Num"), "3");
}

TEST_F(Pets, AnswerOnlySoManyCallsForCopperADay) {
    Connect();
    Enter(30, [](auto& character) {
        character.GameMoney = std::make_shared<Msg::GameMoney>();
        character.GameMoney->CopperVal = 50'000;
    });
    engine::Node* calls = Open<PetWnd_Summon>()->gameObject()->Find("CopperSummon");
    const auto call = [&](int before, const char* button) {
        Say<L2C_PetInfo>([=](auto& reply) { reply.CopperCallNum = before; });
        Tips();
        Click(calls->Find(button)->Find("Button"));
        Game::WindowsMgr().FindWindow<MessageBoxWnd>()->OnConfirm();
    };
    call(11, "10");
    EXPECT_THAT(Tips(), ElementsAre("今日铜币召唤次数不足！"));
    call(19, "1");
    EXPECT_EQ(Asked<C2L_PetCall>().PetCallType, Msg::PetCallType::CallCopper1);
    EXPECT_EQ(Reads("CopperCallNumText"), "19/20");
    Say<L2C_PetCall>([](auto& reply) {
        reply.CopperCallNum = 20;
        reply.Oitem = {Reward(kMeat, 3)};
    });
    EXPECT_EQ(Reads("CopperCallNumText"), "20/20");

    // Without a whistle, the player is asked whether he wants to buy one.
    EXPECT_EQ(Reads("ItemSummon/10/Price/Num"), "<color=#E37C6B>0</color>/10");
    Game::WindowsMgr().CloseWindow<NewPetWnd>();
    Click(NodeAt("ItemSummon/1/Button"));
    EXPECT_THAT(TextOf(Game::WindowsMgr().FindWindow<MessageBoxWnd>(), "Text_Content"), HasSubstr("唤宠哨不足"));
}

TEST_F(Pets, SayWhatTheirLoyaltyStillNeeds) {
    EnterUnguided(3);
    auto fox = Pet(7, kFox);
    fox->Loyalty = 130;
    fox->DayLoyalty = 5;
    fox->LoyaltyIdx = 1;
    List({fox});
    Say<L2C_RspTaskListCommand>([](auto& list) {
        for (const auto& [task, state] : {std::pair(301, 2), {302, 1}, {303, 0}}) {
            Msg::TaskData& one = Records::Add(list.DailyTask);
            one.TaskId = task;
            one.State = state;
        }
    });
    const auto* window = Open<PetWnd_FidelityTips>();
    EXPECT_EQ(TextOf(window, "DailyTaskText"), "今日任务：1/3");
    EXPECT_EQ(TextOf(window, "NameText"), "雪团的忠诚度");
    EXPECT_THAT(Reads("ItemQuantity/Num"), HasSubstr("0</color>/1"));
    EXPECT_EQ(TextOf(window, "AdvanceText"), "170");
    EXPECT_EQ(TextOf(window, "GrowthDegreeText"), "5/30");
    engine::Node* stages = window->gameObject()->Find("Attri");
    EXPECT_EQ(TextOf(stages->Child(0), "Text"), "<color=#B9D2D9FF>天赋加成+5%</color>");
    EXPECT_EQ(TextOf(stages->Child(1), "Text"), "<color=#677983FF>天赋加成+5%</color>");
    EXPECT_EQ(engine::VisibleLook(stages->Child(0)->Find("Activate")), "dian1");
    EXPECT_EQ(engine::VisibleLook(stages->Child(1)->Find("Activate")), "dian2");
    EXPECT_FLOAT_EQ(window->gameObject()->Find<engine::Image>("Fill")->FillAmount(), 1.15f / 4);

    Update(7, PListType::PetLoyalty, [](auto& update) {
        update.Loyalty = 130;
        update.LoyaltyIdx = 1;
        update.DayLoyalty = 9;
    });
    EXPECT_EQ(TextOf(window, "GrowthDegreeText"), "9/30");

    engine::Node* page = Open<PetWnd_Info>()->gameObject();
    EXPECT_EQ(TextOf(page->Find("Fidelity"), "Text"), "1");
    EXPECT_FLOAT_EQ(page->Find("Fidelity")->Find<engine::Image>("Fill")->FillAmount(), 0.15f);
    EXPECT_THAT(TextOf(page->Find("LevelSkill"), "SkillObtain"), HasSubstr(LoyaltyBonus(kFox, 1, 1)));
}

// The last stage opens only after a breakthrough, which the player begins at a bubble.
TEST_F(Pets, OpenTheLastStageOfTheirLoyalty) {
    constexpr int kKnot = 105010;
    EnterUnguided(3);
    engine::Node* stages = Open<PetWnd_FidelityTips>()->gameObject()->Find("Attri");
    const auto last = [&](int loyalty, bool isBroken) {
        auto fox = Pet(7, kFox);
        fox->Loyalty = loyalty;
        fox->LoyaltyIdx = isBroken ? 4 : 3;
        fox->IsBreak = isBroken;
        List({fox});
        Say<L2C_PetTeam>();
        engine::Node* stage = stages->Child(3);
        return std::pair(stage->Find("Tips_Bubble")->ActiveSelf(), engine::VisibleLook(stage->Find("Activate")));
    };
    EXPECT_EQ(last(999, false), std::pair(false, std::string("dian2")));
    EXPECT_EQ(last(1000, false), std::pair(true, std::string("dian2")));
    Own(kKnot, 1);
    Connect();
    Click(stages->Child(3)->Find("Tips_Bubble"));
    EXPECT_THAT(SayYes(), HasSubstr("同心结"));
    EXPECT_EQ(Asked<C2L_PetBreak>().Pid, 7);
    EXPECT_EQ(last(1000, true), std::pair(false, std::string("dian1")));
    EXPECT_EQ(TextOf(stages->Child(1), "Needed") + " " + TextOf(stages->Child(3), "Needed"), "300 1000");
}

TEST_F(Pets, NeedNothingMoreAtTheTop) {
    EnterUnguided(60);
    auto fox = Pet(7, kFox, 60);
    fox->Star = 10;
    fox->IconIdx = 2;
    List({fox});
    auto* window = Open<PetWnd_Intensify>(true);
    engine::Node* view = window->gameObject();
    EXPECT_EQ(TextOf(view->Find("Exp"), "Text"), "已满级");
    EXPECT_THAT(Looks("Level/Exp"), HasSubstr("100%"));
    const auto feed = [] {
        Tips();
        Click(NodeAt("LevelUpBtn"));
        return Tips();
    };
    EXPECT_THAT(feed(), ElementsAre("宠物已达到最高等级！"));
    List({Pet(7, kFox, 4)});
    Say<L2C_PetTeam>();
    EXPECT_THAT(feed(), ElementsAre("经验道具已用完！")) << "there is no food";
    List({fox});
    Say<L2C_PetTeam>();
    EXPECT_EQ(TextOf(view->Find("Text")->Find("Next"), "Result"), "已达到最高等级");
    EXPECT_EQ(TextOf(view->Find("Evolution"), "NoneText"), "已进化到最高阶段");

    window->Close();
    Open<PetWnd_Intensify>(false);
    EXPECT_TRUE(view->Find("Max")->ActiveSelf());
    EXPECT_FALSE(view->Find("NeedMaterials")->ActiveSelf());
    EXPECT_FALSE(Sees("PetWnd_Intensify/Level"));
    EXPECT_EQ(TextOf(view->Find("Text")->Find("Next"), "Result"), "已达到最高星级");
}

TEST_F(Pets, UnlockTheirSkillWithTheThirdStar) {
    EnterUnguided(30);
    engine::Node* page = Open<PetWnd_Info>()->gameObject();
    const auto skill = [&](int star) {
        auto fox = Pet(7, kFox);
        fox->Star = star;
        List({fox});
        Say<L2C_PetTeam>();
        engine::Node* row = page->Find("StarSkill");
        return TextOf(row, "SkillObtain") + TextOf(row, "Unlock");
    };
    EXPECT_EQ(skill(2), "<color=#677983FF>全队生命提高9%。</color>3星解锁");
    EXPECT_EQ(skill(3), "<color=#B9D2D9FF>全队生命提高9%。</color>");
}

TEST_F(Pets, LookOlderInTheListOnceTheyHaveEvolved) {
    auto fox = Pet(7, kFox, 20);
    fox->IconIdx = 1;
    List({fox, Pet(8, kKite)});
    engine::Node* cells = Open<PetWnd_List>()->gameObject()->Find("PetBagView");
    const auto look = [&](const char* icon) {
        return Until([=] { return engine::VisibleLook(cells).find(icon) != std::string::npos; });
    };
    EXPECT_TRUE(look("pet_fox_2"));
    EXPECT_TRUE(look("pet_kite_1"));
}

}  // namespace

}  // namespace VurHotfixRunTime
