#include "features/Guilds.h"
#include "features/guild/hall/BuildingCreateGuildWnd.h"
#include "features/guild/hall/GuildBaseWnd.h"
#include "features/guild/hall/GuildDevoteWnd.h"
#include "features/guild/hall/GuildHelper.h"
#include "features/guild/hall/GuildInfoWnd.h"
#include "features/guild/hall/GuildSkillWnd.h"
#include "features/guild/hall/GuildWndEvent.h"
#include "features/shops/QuickBuyWnd.h"
#include "features/shops/StoreController.h"
#include "protocol/ErrorCode.h"
#include "protocol/FriendCommands.h"
#include "protocol/Items.h"
#include "startup/basics/Spans.h"
#include "ui/boxes/MessageBoxWnd.h"

namespace VurHotfixRunTime {

namespace {

using testing::ElementsAre;
using testing::IsEmpty;

using Guild = GuildFixture;

TEST_F(Guild, IsKnownUntilThePlayerLeaves) {
    EXPECT_FALSE(Mine().IsJoinGuild());
    Belong({Somebody(kMe, GuildPosition::GuildVicePresident), Somebody(8)});
    EXPECT_EQ(Mine().GetGuildLevel(), 2);
    EXPECT_EQ(Mine().MyPosition(), GuildPosition::GuildVicePresident);
    KnowOnly(3, 4);

    Hear<GuildWndEvent::GuildInfo>("guild");
    Refuse<L2C_GuildInfo>(ErrorCode::GuildIsNotExist);
    Refuse<L2C_GuildInfo>(ErrorCode::ServerError);
    EXPECT_TRUE(Mine().IsJoinGuild()) << "a refusal changes nothing";
    EXPECT_THAT(Heard(), IsEmpty());

    Refuse<L2C_GuildOptRet>(ErrorCode::ExitGuild);
    EXPECT_THAT(Heard(), ElementsAre("guild"));
    EXPECT_FALSE(Mine().IsJoinGuild());
    EXPECT_THAT(Mine().GetGuildMembers(), IsEmpty());
    EXPECT_EQ(Mine().GetGuildSkillLv(3), 4) << "what was learned stays";
    EXPECT_EQ(Mine().GetGuildSkillLv(5), -1);

    Belong({Somebody(kMe), Somebody(8)});
    Change(GMType::Mdel, kMe);
    EXPECT_FALSE(Mine().IsJoinGuild()) << "he was dismissed";
}

TEST_F(Guild, IsAskedForAnewEveryDay) {
    Belong({Somebody(kMe)});
    Game::Get<HeartBeatController>().ResetGameTime(20'000 * kDay + kHour);
    Frame();
    Connect();
    Game::Get<HeartBeatController>().ResetGameTime(20'001 * kDay + kHour);
    Frame();
    SkipTo<C2L_GuildInfo>();  // today's donations are free again
}

TEST_F(Guild, BelongsToOneAccount) {
    Belong({Somebody(kMe), Somebody(8)}, 500);
    Say<L2C_GuildAppLyList>([](auto& reply) {
        const auto twice = std::make_shared<Msg::GuildApplyer>();
        twice->PlayerId = 12;
        reply.ApplyerList = {twice, twice};
    });
    EXPECT_EQ(Mine().GetApplyers().size(), 1u);
    Say<L2C_GuildList>([](auto& reply) { reply.Guildmsg.push_back(std::make_shared<Msg::GuildMsg>()); });
    KnowOnly(3, 1);
    EXPECT_TRUE(HasDot());
    Mine().Reset();  // the player logs out
    EXPECT_FALSE(Mine().IsJoinGuild());
    EXPECT_FALSE(HasDot());
    EXPECT_THAT(Mine().GetGuildList(), IsEmpty());
    EXPECT_THAT(Mine().GetApplyers(), IsEmpty());
    EXPECT_EQ(Mine().GetGuildSkillLv(3), -1);
    EXPECT_EQ(Mine().GetGuildCBInfo(), nullptr);
}

TEST_F(Guild, FollowsItsMembers) {
    Belong({Somebody(kMe, GuildPosition::GuildPresident), Somebody(8, GuildPosition::GuildElite)});
    Hear<GuildWndEvent::GUildMemberInfoUpdate>("member");
    Change(GMType::Madd, 9, [](auto& push) { push.Member = Somebody(9); });
    EXPECT_EQ(Mine().GetGuildInfo()->MemberNum, 3);

    const auto before = Mine().GetSingleMembers(8);
    Change(GMType::Mposition, 8, [](auto& push) { push.Position = GuildPosition::GuildVicePresident; });
    EXPECT_EQ(before->Position, GuildPosition::GuildElite) << "whoever holds the old record reads on";
    EXPECT_EQ(Mine().CountOf(GuildPosition::GuildVicePresident), 1);
    EXPECT_EQ(Mine().CountOf(GuildPosition::GuildElite), 0);

    Change(GMType::Mdel, 8);
    EXPECT_EQ(Mine().GetSingleMembers(8), nullptr);
    EXPECT_EQ(Mine().GetGuildInfo()->MemberNum, 2);
    EXPECT_THAT(Heard(), ElementsAre("member", "member", "member"));
    Change(GMType::Mlevel, 8);
    EXPECT_THAT(Heard(), IsEmpty()) << "he is no member any more";
    log->lines.clear();
}

TEST_F(Guild, FollowsItsRecord) {
    Rise(3);
    Donate({});
    EXPECT_FALSE(Mine().IsJoinGuild()) << "news of a guild that was left";

    Belong({Somebody(kMe)});
    std::vector<bool> rises;
    Game::EventMgr().Subscribe<GuildWndEvent::GuildBaseInfo>([&](const auto& event) { rises.push_back(event.IsLvUp); });
    Rise(3);
    Rise(3);
    Frame();
    EXPECT_THAT(rises, ElementsAre(true, false));
    Donate({.way = 2, .alikeToday = 5});
    Donate({.way = 3, .allToday = 2});  // there is no fourth way
    EXPECT_EQ(Mine().GetGuildCBInfo()->GcbCount, 1);
    EXPECT_EQ(Mine().GetGuildCBInfo()->CbInfo[2]->Count, 5);
}

TEST_F(Guild, CallsForWelfareAndApplicants) {
    EXPECT_FALSE(Mine().GetRewardStatus());
    Belong({Somebody(kMe)}, 500);
    EXPECT_TRUE(Mine().GetRewardStatus());
    EXPECT_TRUE(HasDot());
    Change(GUType::GnextCbtime, [](auto& push) { push.GetNextCBTime = 3'000'000; });
    EXPECT_FALSE(HasDot());

    Apply(12);
    EXPECT_TRUE(HasDot());
    Answered(12);
    EXPECT_FALSE(HasDot());
    Apply(12);
    Change(GMType::Mposition, kMe);
    EXPECT_FALSE(HasDot()) << "who has lost his office sees no applicants";
}

TEST_F(Guild, TellsWhatBecameOfARequest) {
    const std::pair<ErrorCode, const char*> kAnswers[]{
        {ErrorCode::GuildMemberLimit, "公会成员已满！"},
        {ErrorCode::HadGuild, "已经加入公会！"},
        {ErrorCode::SuccessApplyGuild, "申请已发送，请等待公会审核！"},
        {ErrorCode::HadApplyExist, "已经申请过该公会！"},
    };
    for (const auto& [code, text] : kAnswers) {
        Refuse<L2C_GuildOptRet>(code);
        EXPECT_THAT(Tips(), ElementsAre(text));
    }
    Refuse<L2C_GuildSearch>(ErrorCode::GuildIsNotExist);
    EXPECT_THAT(Tips(), ElementsAre("公会不存在！"));
    Refuse<L2C_GuildInfo>(ErrorCode::GuildIsNotExist);  // the player belongs to no guild
    EXPECT_THAT(Tips(), IsEmpty());
    Game::Get<GuildController>().ReqGuildInfo();
    Refuse<L2C_GuildInfo>(ErrorCode::GuildExist);
    EXPECT_THAT(Tips(), IsEmpty()) << "the client asked by itself";
    Game::Get<GuildController>().ReqGuildCreate("雾港", "来者不拒", 0);
    Refuse<L2C_GuildInfo>(ErrorCode::GuildExist);
    EXPECT_THAT(Tips(), ElementsAre("该公会名称已存在！"));
    Refuse<L2C_LearnGuildSkill>(ErrorCode::Insufficient);
    EXPECT_THAT(Tips(), ElementsAre("公会贡献不足！"));
}

TEST_F(Guild, ShowsItsFlagsOfficesAndSkills) {
    EXPECT_EQ(GuildHelper::GuildSmallIcon().size(), GuildHelper::GuildBigIcon().size());
    EXPECT_EQ(GuildHelper::GuildSmallIcon(2), "flag_small_3");
    EXPECT_EQ(GuildHelper::GuildBigIcon(-1), "");
    EXPECT_EQ(GuildHelper::GetGuildJob(GuildPosition::GuildPresident), "会长");
    EXPECT_EQ(GuildHelper::GetGuildJob(static_cast<GuildPosition>(4)), "");
    EXPECT_EQ(GuildHelper::GetGuildSkillDes(1, 2), "生命上限提高2%");
    EXPECT_EQ(GuildHelper::GetGuildSkillDes(1, 99), "");
}

// ---- The guild's windows

TEST_F(Guild, ShowsItsPagesToMembers) {
    auto* hall = Open<BuildingCreateGuildWnd>(0);
    const auto page = [&] {
        const auto* shown = hall->CurrentChildWnd();
        return std::string(shown ? shown->BundleName() : "");
    };
    const auto isPageVisible = [&] { return hall->CurrentChildWnd() && hall->CurrentChildWnd()->IsVisible(); };
    EXPECT_EQ(page(), "CreateGuildWnd_Join");
    Belong({Somebody(kMe)});
    EXPECT_EQ(page(), "GuildWnd_Base");
    hall->TabIndex(3);
    Belong({Somebody(kMe), Somebody(8)});
    EXPECT_EQ(page(), "GuildSkillWnd") << "news of the guild lead nobody away";
    hall->TabIndex(1);
    ASSERT_TRUE(Until(isPageVisible));
    Click(hall->CurrentChildWnd()->gameObject()->Find("Button_Sure"));
    const auto* question = Game::WindowsMgr().FindWindow<MessageBoxWnd>();
    ASSERT_TRUE(question && Until([&] { return question->IsVisible(); }));
    hall->TabIndex(2);
    EXPECT_FALSE(question->IsVisible()) << "a question closes with its page";
    ASSERT_TRUE(Until(isPageVisible));
    const auto goods = std::make_shared<ShopData>();
    goods->Init(*Game::Get<StoreController>().MyStorBase(StoreController::Guild).front(), 0);
    const auto* purchase = Open<QuickBuyWnd>(goods);
    Refuse<L2C_GuildOptRet>(ErrorCode::ExitGuild);
    EXPECT_EQ(page(), "CreateGuildWnd_Join");
    EXPECT_FALSE(purchase->IsVisible()) << "there is nobody to buy from";
}

TEST_F(Guild, OpensItsHallByNameWhileThePlayerBelongsToIt) {
    const auto* window = Game::WindowsMgr().ShowWindow<BuildingGuildWnd>();
    ASSERT_TRUE(Until([&] { return !window->IsLoading(); }));
    EXPECT_FALSE(window->IsVisible());
    Belong({Somebody(kMe)});
    Open<BuildingGuildWnd>();
    const auto* page = window->GetChildWindow<GuildBaseWnd>();
    ASSERT_TRUE(page && Until([&] { return page->IsVisible(); }));
    EXPECT_EQ(TextOf(window, "GuildNameText"), "半盏灯");
    Refuse<L2C_GuildOptRet>(ErrorCode::ExitGuild);
    EXPECT_FALSE(window->IsVisible());
}

TEST_F(Guild, ListsWhoIsThereByOffice) {
    const auto member = [](int64_t id, GuildPosition position, int contribution, bool isOnline = true) {
        auto one = Somebody(id, position);
        one->Contribution = contribution;
        one->PvpLv = static_cast<int>(id) + 10;
        one->IsOnline = isOnline;
        return one;
    };
    Belong({member(1, GuildPosition::GuildVicePresident, 0, false), member(2, GuildPosition::GuildNormal, 5),
            member(3, GuildPosition::GuildVicePresident, 50), member(4, GuildPosition::GuildVicePresident, 10),
            member(kMe, GuildPosition::GuildPresident, 90)});
    const auto* hall = Open<GuildBaseWnd>();
    std::vector<std::string> names;
    for (const auto* text : hall->gameObject()->GetAllBelow<engine::Text>())
        if (text->node()->Name() == "NameText" && text->node()->ActiveInHierarchy()) names.push_back(text->Value());
    EXPECT_THAT(names, ElementsAre("P7", "P4", "P3", "P2", "P1"));
    engine::Node* second = hall->gameObject()->Find("Member")->Find("Content")->Child(1);
    EXPECT_EQ(TextOf(second, "JobText"), "副会长");
    EXPECT_EQ(TextOf(second, "SegmentText"), "14");
    EXPECT_EQ(TextOf(second, "DevoteText"), "10");
}

TEST_F(Guild, GathersExperienceUntilItsLastLevel) {
    Belong({Somebody(kMe)});
    const auto* hall = Open<GuildBaseWnd>();
    for (const auto& [level, text] : {std::pair(9, "0/162000"), {10, "已满级"}}) {
        Rise(level);
        EXPECT_EQ(TextOf(hall->gameObject()->Find("Exp"), "Text"), text);
        EXPECT_EQ(hall->gameObject()->Find<engine::Slider>("Exp")->Value(), level == 10 ? 1 : 0);
    }
}

TEST_F(Guild, OffersWhatAnOfficeAllows) {
    using enum GuildPosition;
    const struct {
        GuildPosition mine, his;
        std::string buttons;
    } kCases[]{
        {GuildPresident, GuildNormal, "Promotion Elite Change Out "},
        {GuildPresident, GuildVicePresident, "Change Cut Out "},
        {GuildVicePresident, GuildElite, "Cut Out "},
        {GuildVicePresident, GuildNormal, "Elite Out "},
        {GuildVicePresident, GuildVicePresident, "Out "},
        {GuildVicePresident, GuildPresident, ""},
        {GuildElite, GuildNormal, ""},
    };
    for (const auto& [mine, his, buttons] : kCases) {
        Belong({Somebody(kMe, mine), Somebody(8, his)});
        const auto* card = Open<GuildInfoWnd>(Mine().GetSingleMembers(8), static_cast<engine::Node*>(nullptr));
        std::string offered;
        for (const char* button : {"Promotion", "Elite", "Change", "Cut", "Out"})
            if (card->gameObject()->Find("Button_" + std::string(button))->ActiveSelf())
                offered += std::string(button) + " ";
        EXPECT_EQ(offered, buttons) << static_cast<int>(mine) << " and " << static_cast<int>(his);
    }
}

TEST_F(Guild, AMemberGetsTheOfficeThatTheButtonNames) {
    using enum GuildPosition;
    const struct {
        const char* button;
        GuildPosition office;
        std::string words;
    } kCases[]{{"Button_Elite", GuildElite, "P8已被任命为精英！"},
               {"Button_Promotion", GuildVicePresident, "P8已被任命为副会长！"},
               {"Button_Cut", GuildNormal, "该成员已被降为普通成员！"}};
    Belong({Somebody(kMe, GuildPresident), Somebody(8), Somebody(9)});
    Connect();
    for (const auto& one : kCases) {
        const auto* card = Open<GuildInfoWnd>(Mine().GetSingleMembers(8), static_cast<engine::Node*>(nullptr));
        Click(card->gameObject()->Find(one.button));
        const auto request = Asked<C2L_GuildPositionModify>();
        EXPECT_EQ(request.PlayerId, 8);
        EXPECT_EQ(request.Position, one.office);
        Change(GMType::Mposition, 8, [&](auto& push) { push.Position = one.office; });
        EXPECT_THAT(Tips(), ElementsAre(one.words));
    }
}

// Handing over the guild and sending somebody away need a yes; his card closes when he is gone.
TEST_F(Guild, AsksBeforeItLosesSomebody) {
    using enum GuildPosition;
    Belong({Somebody(kMe, GuildPresident), Somebody(8), Somebody(9)});
    Connect();
    const auto card = [](int64_t id) {
        return Open<GuildInfoWnd>(Mine().GetSingleMembers(id), static_cast<engine::Node*>(nullptr));
    };
    EXPECT_EQ(TextOf(card(8), "NameText"), "P8");
    Click(card(9)->gameObject()->Find("Button_Info"));
    EXPECT_EQ(SkipTo<C2L_ViewPlayerDataCommand>().PlayerId, 9);
    Click(card(9)->gameObject()->Find("Button_Out"));
    EXPECT_EQ(SayYes(), "确定将P9移出公会吗？");
    EXPECT_EQ(SkipTo<C2L_GuildDelMember>().PlayerId, 9);
    const auto* open = card(9);
    Change(GMType::Mdel, 9);
    EXPECT_THAT(Tips(), ElementsAre("已将该成员移出公会！"));
    EXPECT_FALSE(open->IsVisible());

    Click(card(8)->gameObject()->Find("Button_Change"));
    EXPECT_EQ(SayYes(), "确定将会长转让给P8吗？");
    const auto request = SkipTo<C2L_GuildPositionModify>();
    EXPECT_EQ(std::pair(request.PlayerId, request.Position), std::pair(int64_t{8}, GuildPresident));
    Change(GMType::Mposition, 8, [](auto& push) { push.Position = GuildPresident; });
    EXPECT_THAT(Tips(), ElementsAre("会长职位已转让！"));
}

TEST_F(Guild, LosesSomebodyOnceThoughThePlayerConfirmsTwice) {
    Belong({Somebody(kMe), Somebody(8)});
    Connect();
    for (int press = 0; press < 2; ++press) {
        Mine().ReqGuildDelMember(8);
        Mine().ReqGuildQuit();
        Change(GMType::Mlevel, 8);  // answers no request
    }
    EXPECT_EQ(Asked<C2L_GuildDelMember>().PlayerId, 8);
    Asked<C2L_GuildQuit>();
    EXPECT_THAT(Unread(), IsEmpty());
}

TEST_F(Guild, MarksTheDonationsThatThePlayerCannotPay) {
    EnterWithCopper(5000);
    Belong({Somebody(kMe)});
    engine::Node* ways = Open<GuildDevoteWnd>()->gameObject()->Find("Content");
    EXPECT_FALSE(ways->Child(0)->Find("Cannot")->ActiveSelf()) << "it costs copper";
    EXPECT_TRUE(ways->Child(1)->Find("Cannot")->ActiveSelf()) << "it costs wood";
    EXPECT_TRUE(ways->Child(2)->Find("Cannot")->ActiveSelf()) << "it costs gold";
}

TEST_F(Guild, TakesFiveDonationsADay) {
    EnterWithCopper(5000);
    Belong({Somebody(kMe)});
    const auto* window = Open<GuildDevoteWnd>();
    for (const int given : {4, 5}) {
        Donate({.allToday = given});
        Frame();
        EXPECT_EQ(window->gameObject()->Find("Content")->Child(0)->Find("Cannot")->ActiveSelf(), given == 5) << given;
    }
}

TEST_F(Guild, CountsTheFreePlacesOfAnOffice) {
    using enum GuildPosition;
    Belong({Somebody(kMe, GuildPresident), Somebody(8), Somebody(9, GuildVicePresident), Somebody(10, GuildElite)});
    const auto* card = Open<GuildInfoWnd>(Mine().GetSingleMembers(8), static_cast<engine::Node*>(nullptr));
    EXPECT_EQ(TextOf(card->gameObject()->Find("Button_Promotion"), "Text"), "任命副会长（剩余0）");
    Connect();
    for (const char* button : {"Button_Promotion", "Button_Elite"}) Click(card->gameObject()->Find(button));
    EXPECT_EQ(SkipTo<C2L_GuildPositionModify>().Position, GuildElite) << "the other office is full";
    Open<GuildInfoWnd>(Mine().GetSingleMembers(8), static_cast<engine::Node*>(nullptr));
    EXPECT_EQ(TextOf(card->gameObject()->Find("Button_Elite"), "Text"), "任命精英（剩余2）");
    Change(GMType::Mposition, 10, [](auto& push) { push.Position = GuildNormal; });
    EXPECT_EQ(TextOf(card->gameObject()->Find("Button_Elite"), "Text"), "任命精英（剩余3）")
        << "one place is free again";
}

}  // namespace

}  // namespace VurHotfixRunTime
