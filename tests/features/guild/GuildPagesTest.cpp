// Tests the guild's pages: what they show after a change, and what their buttons ask the server for.
#include "features/Guilds.h"
#include "features/guild/hall/CreateGuildWnd.h"
#include "features/guild/hall/GuildBaseWnd.h"
#include "features/guild/hall/GuildDevoteWnd.h"
#include "features/guild/hall/GuildInfoWnd.h"
#include "features/guild/hall/GuildSkillWnd.h"
#include "features/guild/hall/JoinGuildWnd.h"
#include "protocol/FriendCommands.h"
#include "protocol/Items.h"
#include "support/Seen.h"
#include "ui/rewards/RewardItemWnd.h"

namespace VurHotfixRunTime {

namespace {

using testing::ElementsAre;
using testing::EndsWith;
using testing::IsEmpty;

using Guild = GuildFixture;

// ---- Joining and founding

TEST_F(Guild, IsFoundAmongOthers) {
    const auto guild = [](int64_t id, const std::string& name, int level, int flag, const char* president) {
        auto one = std::make_shared<Msg::GuildMsg>();
        one->GId = id;
        one->GuildName = name;
        one->Notice = name + "的公告";
        one->GuildLevel = level;
        one->GuildLogo = flag;
        one->MemberNum = 4;
        if (!president) return one;
        one->GuildCDR = Somebody(id);
        one->GuildCDR->PlayerName = president;
        return one;
    };
    const auto list = [](const std::vector<std::shared_ptr<Msg::GuildMsg>>& guilds) {
        Say<L2C_GuildList>([&](auto& reply) { reply.Guildmsg = guilds; });
    };
    Enter(30, [](auto& character) { character.GuideFlag = -1; });  // no guide covers the list
    Connect();
    const auto* page = Open<JoinGuildWnd>();
    SkipTo<C2L_GuildList>();
    EXPECT_TRUE(Sees(page, "NoGuild"));
    EXPECT_FALSE(Sees(page, "GuildInfo"));
    list({guild(21, "听潮阁", 1, 0, "白露"), guild(22, "雾灯", 2, 4, "贺老三"), guild(23, "夜行", 2, 2, nullptr)});
    EXPECT_FALSE(Sees(page, "NoGuild"));
    EXPECT_EQ(TextOf(page, "GuildName"), "听潮阁") << "the first one is chosen";

    engine::Node* rows = page->gameObject()->Find("GuildList")->Find("Content");
    engine::Node* second = rows->Child(1);
    EXPECT_EQ(TextOf(second, "Guild_Name"), "雾灯");
    EXPECT_EQ(TextOf(second, "Guild_Level"), "公会等级：2");
    EXPECT_EQ(TextOf(second, "Guild_PlayerNum"), "4/26");
    EXPECT_EQ(Pictures(second, "Guild_Icon"), "flag_small_5");
    Click(rows->Child(2));
    EXPECT_FALSE(Sees(page, "President")) << "nobody is known to lead it";
    Click(second);
    EXPECT_TRUE(second->Find("SelectBg")->ActiveSelf());
    EXPECT_FALSE(rows->Child(2)->Find("SelectBg")->ActiveSelf());
    EXPECT_EQ(TextOf(page, "GuildName"), "雾灯");
    EXPECT_EQ(TextOf(page, "GuildNotice"), "雾灯的公告");
    EXPECT_EQ(Pictures(page->gameObject(), "GuildIcon"), "flag_big_5");
    EXPECT_EQ(TextOf(page->gameObject()->Find("President"), "NameText"), "贺老三");
    EXPECT_TRUE(Sees(page, "President"));

    Click(second->Find("Button_Join"));
    EXPECT_EQ(SkipTo<C2L_GuildApplyBeMember>().GId, 22);
    Click(page->gameObject()->Find("Button_QuickJoin"));
    EXPECT_EQ(SkipTo<C2L_GuildApplyBeMember>().GId, 0) << "any guild";
    EXPECT_THAT(Tips(), ElementsAre("申请已发送，请等待公会审核！"));
    Click(page->gameObject()->Find("Button_Change"));
    SkipTo<C2L_GuildList>();
    page->gameObject()->Find<engine::InputField>("SearchGuildInput")->SetText(" 雾 ");
    Click(page->gameObject()->Find("Button_Search"));
    EXPECT_EQ(SkipTo<C2L_GuildSearch>().Name, "雾");
    Say<L2C_GuildSearch>();
    EXPECT_TRUE(Sees(page, "NoGuild"));
    EXPECT_FALSE(Sees(page, "GuildInfo"));
}

TEST_F(Guild, IsFoundedWithNameNoticeAndMoney) {
    const auto* page = Open<CreateGuildWnd>();
    engine::Node* flags = page->gameObject()->Find("Content");
    EXPECT_TRUE(flags->Child(0)->Find("Select")->ActiveSelf());
    EXPECT_EQ(Pictures(flags->Child(2), "Icon"), "flag_small_3");
    const auto create = [&] {
        Click(page->gameObject()->Find("Button_Create"));
        return Tips();
    };
    EXPECT_THAT(create(), ElementsAre("请输入公会名称！"));
    page->gameObject()->Find<engine::InputField>("GuildName")->SetText(" 夜行 ");
    EXPECT_THAT(create(), ElementsAre("请输入公会公告！"));
    page->gameObject()->Find<engine::InputField>("GuildText")->SetText("带好火把");
    EXPECT_THAT(create(), ElementsAre("创建公会所需道具不足！"));
    OwnMoney(0, 200);
    EXPECT_EQ(TextOf(page->gameObject()->Find("Price"), "Num"), "200/200");
    Connect();
    Click(flags->Child(2));
    EXPECT_FALSE(flags->Child(0)->Find("Select")->ActiveSelf());
    EXPECT_EQ(Pictures(page->gameObject(), "GuildBigIcon"), "flag_big_3");
    EXPECT_THAT(create(), IsEmpty());
    const auto request = SkipTo<C2L_GuildCreate>();
    EXPECT_EQ(request.Name, "夜行");
    EXPECT_EQ(request.Notice, "带好火把");
    EXPECT_EQ(request.GuildLogo, 2);
}

// ---- The hall

TEST_F(Guild, ItsOfficersAnswerApplicants) {
    Belong({Somebody(kMe, GuildPosition::GuildVicePresident), Somebody(8)});
    Connect();
    const auto* hall = Open<GuildBaseWnd>();
    engine::Node* button = hall->gameObject()->Find("Button_Apply");
    EXPECT_EQ(TextOf(button, "Text"), "查看申请");
    EXPECT_EQ(TextOf(hall, "PlayerNumText"), "2/26");
    EXPECT_FALSE(Sees(hall, "NoApplyer"));
    Click(button);
    EXPECT_EQ(TextOf(button, "Text"), "查看成员");
    EXPECT_EQ(TextOf(hall, "PlayerNumText"), "0") << "now it counts the applicants";
    EXPECT_EQ(TextOf(hall->gameObject()->Find("Header"), "Text"), "申请列表");
    EXPECT_TRUE(Sees(hall, "NoApplyer"));
    EXPECT_FALSE(button->Find("Message")->ActiveSelf());

    Apply(12);
    Apply(13);
    EXPECT_FALSE(Sees(hall, "NoApplyer"));
    EXPECT_TRUE(button->Find("Message")->ActiveSelf());
    EXPECT_EQ(TextOf(hall, "PlayerNumText"), "2");
    engine::Node* rows = hall->gameObject()->Find("Accpet")->Find("Content");
    EXPECT_EQ(TextOf(rows->Child(0), "NameText"), "P12");
    EXPECT_EQ(TextOf(rows->Child(0), "JobText"), "铁卫");
    EXPECT_EQ(TextOf(rows->Child(1), "NameText"), "P13");
    EXPECT_EQ(TextOf(rows->Child(1), "JobText"), "影客");
    for (const auto& [place, answer, isAgreed] : {std::tuple(1, "Button_yes", true), {0, "Button_refuse", false}}) {
        Click(rows->Child(static_cast<size_t>(place))->Find(answer));
        const auto request = SkipTo<C2L_GuildAgreeMember>();
        EXPECT_EQ(request.PlayerId, 12 + place);
        EXPECT_EQ(request.Agree, isAgreed);
    }
    Apply(14);  // answers none of the two
    Click(rows->Child(1)->Find("Button_yes"));
    EXPECT_THAT(Unread(), IsEmpty());
    Answered(14);
    Click(rows->Child(1)->Find("Button_check"));
    EXPECT_EQ(SkipTo<C2L_ViewPlayerDataCommand>().PlayerId, 13);
    Answered(13);
    EXPECT_EQ(TextOf(hall, "PlayerNumText"), "1");
    Answered(12);
    EXPECT_TRUE(Sees(hall, "NoApplyer"));
    EXPECT_FALSE(button->Find("Message")->ActiveSelf());

    Game::WindowsMgr().CloseWindow<GuildBaseWnd>();
    Open<GuildBaseWnd>();
    EXPECT_TRUE(Sees(hall, "Member")) << "it opens with its members";
    EXPECT_FALSE(Sees(hall, "NoApplyer"));
    EXPECT_EQ(TextOf(button, "Text"), "查看申请");
    EXPECT_EQ(TextOf(hall->gameObject()->Find("Header"), "Text"), "成员列表");
}

// A new officer asks who wants to join; who has lost his office sees the members again.
TEST_F(Guild, GivesItsOfficersFurtherButtons) {
    using enum GuildPosition;
    Belong({Somebody(kMe, GuildElite), Somebody(8, GuildPresident)});
    Connect();
    const auto* hall = Open<GuildBaseWnd>();
    for (const auto& [position, isOfficer] : {std::pair(GuildNormal, false), {GuildVicePresident, true}}) {
        Change(GMType::Mposition, kMe, [p = position](auto& push) { push.Position = p; });
        for (const char* button : {"Button_Apply", "ChangeDesc"}) EXPECT_EQ(Sees(hall, button), isOfficer) << button;
        SkipTo<C2L_GuildApplyList>();
    }
    Click(hall->gameObject()->Find("Button_Apply"));
    EXPECT_FALSE(Sees(hall, "Member"));
    Change(GMType::Mposition, kMe, [](auto& push) { push.Position = GuildElite; });
    EXPECT_TRUE(Sees(hall, "Member"));
    EXPECT_FALSE(Sees(hall, "Button_Apply"));
}

TEST_F(Guild, ItsNoticeIsWrittenAnew) {
    Belong({Somebody(kMe, GuildPosition::GuildPresident)});
    Connect();
    const auto* hall = Open<GuildBaseWnd>();
    const auto isWriting = [&] { return Sees(hall, "Edit"); };
    const auto click = [&](const char* button) { Click(hall->gameObject()->Find(button)); };
    for (const char* answer : {"Button_Cancel", "Button_Change"}) {
        click("ChangeDesc");
        EXPECT_TRUE(isWriting());
        for (const char* hidden : {"GuildText", "Button_Reward", "ChangeDesc"}) EXPECT_FALSE(Sees(hall, hidden));
        EXPECT_EQ(hall->gameObject()->Find<engine::InputField>("ChangeGuildText")->Value(), "");
        hall->gameObject()->Find<engine::InputField>("ChangeGuildText")->SetText("灯油自备");
        click(answer);
        EXPECT_FALSE(isWriting());
        for (const char* shown : {"GuildText", "Button_Reward", "ChangeDesc"}) EXPECT_TRUE(Sees(hall, shown));
    }
    EXPECT_EQ(SkipTo<C2L_GuildNoticeModify>().Notice, "灯油自备");
    Change(GUType::Gnotice, [](auto& push) { push.Notice = "灯油自备"; });
    EXPECT_EQ(TextOf(hall, "GuildText"), "灯油自备");
    click("ChangeDesc");
    Game::WindowsMgr().CloseWindow<GuildBaseWnd>();
    Open<GuildBaseWnd>();
    EXPECT_FALSE(isWriting()) << "it opens with the notice";
}

TEST_F(Guild, ShowsItselfAndItsMembersAsTheyAre) {
    Say<L2C_GuildInfo>([](auto& reply) {
        reply.Guildmsg = std::make_shared<Msg::GuildMsg>();
        reply.Guildmsg->GuildName = "听潮阁";
        reply.Guildmsg->GuildLevel = 1;
        reply.Guildmsg->GuildLogo = 1;
        reply.Guildmsg->MemberNum = 2;
        reply.MemberList = {Somebody(kMe, GuildPosition::GuildPresident), Somebody(8)};
        reply.MemberList.back()->PlayerLv = 20;
    });
    const auto* hall = Open<GuildBaseWnd>();
    EXPECT_EQ(TextOf(hall, "GuildNameText"), "听潮阁");
    EXPECT_EQ(TextOf(hall, "LevelText"), "公会等级：1");
    EXPECT_EQ(TextOf(hall, "PlayerNumText"), "2/23");
    EXPECT_EQ(Pictures(hall->gameObject(), "GuildBigIcon"), "flag_big_2");
    Change(GUType::Glogo, [](auto& push) { push.GuildLogo = 4; });
    EXPECT_EQ(Pictures(hall->gameObject(), "GuildBigIcon"), "flag_big_5");

    const auto other = [&] {
        engine::Node* row = hall->gameObject()->Find("Member")->Find("Content")->Child(1);
        std::string shown;
        for (const char* text : {"NameText", "LevelText", "StatusText", "DevoteText"}) shown += TextOf(row, text) + " ";
        return shown;
    };
    EXPECT_EQ(other(), "P8 Lv20 在线 0 ");
    Change(GMType::Mlevel, 8, [](auto& push) { push.PlayerLv = 21; });
    Change(GMType::Mcontribution, 8, [](auto& push) { push.Contribution = 50; });
    Change(GMType::MonlineState, 8);
    EXPECT_EQ(other(), "P8 Lv21 离线 50 ");
    Belong({Somebody(kMe), Somebody(9)});
    EXPECT_EQ(other(), "P9  在线 0 ") << "the whole list is told anew";
    EXPECT_EQ(TextOf(hall, "PlayerNumText"), "2/26");
}

TEST_F(Guild, ATouchOnAMemberOpensHisCard) {
    Belong({Somebody(kMe, GuildPosition::GuildPresident), Somebody(8), Somebody(9)});
    const auto* hall = Open<GuildBaseWnd>();
    const auto touch = [&](size_t row) {
        Click(hall->gameObject()->Find("Member")->Find("Content")->Child(row));
        auto* card = Game::WindowsMgr().FindWindow<GuildInfoWnd>();
        if (!card || !Until([&] { return !card->IsLoading(); }) || !card->IsVisible()) return std::string();
        const std::string name = TextOf(card, "NameText");
        Game::WindowsMgr().CloseWindow<GuildInfoWnd>();
        return name;
    };
    EXPECT_EQ(touch(0), "") << "the player himself";
    EXPECT_EQ(touch(2), "P9");
    EXPECT_EQ(touch(1), "P8");
    EXPECT_EQ(touch(1), "P8") << "once more";
}

TEST_F(Guild, IsLeftAfterAQuestion) {
    using enum GuildPosition;
    Belong({Somebody(kMe, GuildPresident), Somebody(8)});
    Connect();
    const auto* hall = Open<GuildBaseWnd>();
    const auto leave = [&] { Click(hall->gameObject()->Find("Button_Leave")); };
    leave();
    EXPECT_THAT(Tips(), ElementsAre("请先转让会长职位再退出公会！"));
    Change(GMType::Mposition, kMe, [](auto& push) { push.Position = GuildNormal; });
    leave();
    EXPECT_EQ(SayYes(), "确定退出公会吗？");
    SkipTo<C2L_GuildQuit>();
    Refuse<L2C_GuildOptRet>(ErrorCode::GuildPowerLimit);
    Change(GMType::Mposition, kMe, [](auto& push) { push.Position = GuildPresident; });
    Change(GMType::Mdel, 8);
    leave();
    EXPECT_EQ(SayYes(), "您是公会的最后一名成员，退出后公会将解散，是否继续？");
    Frame();
    EXPECT_EQ(SayYes(), "确定退出公会吗？");
    SkipTo<C2L_GuildQuit>();
}

TEST_F(Guild, GivesItsWelfareOnceADay) {
    Belong({Somebody(kMe)});
    Connect();
    const auto* hall = Open<GuildBaseWnd>();
    engine::Node* button = hall->gameObject()->Find("Button_Reward");
    const auto isDue = [&] { return !IsGrey(button); };
    EXPECT_FALSE(isDue());
    Belong({Somebody(kMe)}, 500);
    EXPECT_TRUE(isDue());
    EXPECT_TRUE(button->Find("Message")->ActiveSelf());
    Click(button);
    SkipTo<C2L_GetGuildWelfare>();
    Say<L2C_RspGuildObtainItem>([](auto& push) {
        push.Oitem.push_back(std::make_shared<Msg::ItemData>());
        push.Oitem.back()->Count = 30;
        push.Oitem.back()->Item = std::make_shared<Msg::Item>();
        push.Oitem.back()->Item->ItemId = 103001;
    });
    EXPECT_TRUE(Shown<RewardItemWnd>());
    Change(GUType::GnextCbtime, [](auto& push) { push.GetNextCBTime = 3'000'000; });
    EXPECT_FALSE(isDue());
    EXPECT_FALSE(button->Find("Message")->ActiveSelf());
    Click(button);
    EXPECT_EQ(SayYes(), "公会福利还不能领取，请稍后再来！");
}

// ---- Donations and skills

TEST_F(Guild, ADonationChangesItsOwnWay) {
    EnterWithCopper(20'000);
    Belong({Somebody(kMe)});
    Connect();
    const auto* page = Open<GuildDevoteWnd>();
    engine::Node* ways = page->gameObject()->Find("Content");
    const auto costs = [&] {
        std::vector<std::string> texts;
        for (size_t way = 0; way < 3; ++way) texts.push_back(TextOf(ways->Child(way)->Find("Cost"), "Num"));
        return texts;
    };
    const auto effect = [&](size_t way) { return ways->Child(way)->Find("Effect")->Child(0)->Name(); };
    EXPECT_EQ(TextOf(ways->Child(1), "NameText"), "扛一根梁");
    EXPECT_EQ(TextOf(page, "GuildRank_Num"), "公会等级：2");
    EXPECT_EQ(TextOf(page, "BuildNumText"), "0/5");
    const std::string idle = effect(0);

    Click(ways->Child(2)->Find("Button_Sure"));
    EXPECT_EQ(SayYes(), "确定捐献元宝吗？");
    EXPECT_THAT(Tips(), ElementsAre("所需材料不足！"));
    OwnMoney(0, 50);
    EXPECT_FALSE(ways->Child(2)->Find("Cannot")->ActiveSelf()) << "now he has gold";
    EXPECT_TRUE(ways->Child(0)->Find("Cannot")->ActiveSelf()) << "and no copper";
    Click(ways->Child(2)->Find("Button_Sure"));
    SayYes();
    EXPECT_EQ(SkipTo<C2L_GuildContribute>().Index, 2);
    EXPECT_EQ(effect(0), idle);
    EXPECT_NE(effect(2), idle);
    for (int frame = 0; frame < 20; ++frame) Frame(0.1f);
    EXPECT_EQ(effect(2), idle);

    Donate({.way = 2, .allToday = 3, .nextRow = 2});
    EXPECT_THAT(Tips(), ElementsAre("捐献成功！"));
    EXPECT_THAT(costs(), ElementsAre(EndsWith("/5000"), EndsWith("/10"), "50/10"));
    EXPECT_EQ(TextOf(ways->Child(2), "BuildText"), "1");
    EXPECT_EQ(TextOf(ways->Child(2), "ExpGetText"), "公会经验+40") << "each one is worth more than the last";
    EXPECT_EQ(TextOf(ways->Child(2), "ContriText"), "个人贡献+100");
    EXPECT_EQ(TextOf(ways->Child(1), "ExpGetText"), "公会经验+20");
    EXPECT_EQ(TextOf(ways->Child(1), "BuildText"), "0");
    EXPECT_EQ(TextOf(page, "BuildNumText"), "3/5");
    Belong({Somebody(kMe)});  // a new day
    EXPECT_EQ(TextOf(page, "BuildNumText"), "0/5");
    EXPECT_EQ(TextOf(ways->Child(2), "BuildText"), "0");
}

TEST_F(Guild, ItsPageForDonationsShowsItsProgress) {
    Belong({Somebody(kMe)});
    const auto* page = Open<GuildDevoteWnd>();
    for (const auto& [level, experience, text] : {std::tuple(2, 40, "40/8000"), {3, 5, "5/18000"}}) {
        Rise(level, experience);
        EXPECT_EQ(TextOf(page->gameObject()->Find("Exp"), "Text"), text);
        EXPECT_EQ(Tips().size(), level == 3 ? 1u : 0u) << "a new level is told";
    }
    EXPECT_EQ(TextOf(page, "GuildRank_Num"), "公会等级：3");
    Change(GUType::Glogo, [](auto& push) { push.GuildLogo = 3; });
    EXPECT_EQ(Pictures(page->gameObject(), "Flag"), "flag_small_4");
}

TEST_F(Guild, TellsWhatItsSkillsBringAndNeed) {
    Belong({Somebody(kMe)});  // the guild has level 2
    const auto* page = Open<GuildSkillWnd>();
    const struct {
        int skill, level;
        const char *now, *next, *cost, *limit;  // the limit is empty while the skill can be learned
    } kCases[]{{1, 0, "生命上限提高0%", "生命上限提高1%", "/100", ""},
               {1, 1, "生命上限提高1%", "生命上限提高2%", "/400", ""},
               {2, 9, "闪避提高9%", "", "", "已满级"},
               {3, 2, "防御提高2%", "防御提高3%", "/900", "公会达到3级后可学习"}};
    engine::Node* skills = page->gameObject()->Find("Content");
    for (const auto& one : kCases) {
        engine::Node* cell = skills->Child(static_cast<size_t>(one.skill - 1));
        Click(cell);
        if (one.level) {
            Learn(one.skill, one.level);
            EXPECT_THAT(Tips(), ElementsAre("公会技能学习成功！"));
        }
        EXPECT_EQ(TextOf(cell, "Text_Level"), one.level ? "Lv." + std::to_string(one.level) : "");
        EXPECT_THAT(TextOf(page->gameObject()->Find("SkillInfo"), "Text_Name"), EndsWith(TextOf(cell, "Text_Name")));
        EXPECT_EQ(TextOf(page->gameObject()->Find("SkillInfo"), "Text_Name").find("Lv.") != std::string::npos,
                  one.level > 0);
        EXPECT_EQ(TextOf(page, "NowLevel"), one.now);
        EXPECT_EQ(Sees(page, "Next"), *one.next != 0);
        EXPECT_EQ(TextOf(page, "NextLevel"), one.next);
        if (*one.cost) {
            EXPECT_THAT(TextOf(page->gameObject()->Find("GuildCost"), "Num"), EndsWith(one.cost));
        }
        EXPECT_EQ(Sees(page, "Button_study"), *one.limit == 0);
        EXPECT_EQ(Sees(page, "CantLearn") ? TextOf(page, "CantLearn") : "", one.limit);
    }
}

TEST_F(Guild, ItsPageOfSkillsFollowsWhatChanges) {
    Belong({Somebody(kMe)});  // the guild has level 2
    Learn(2, 9);
    const auto* page = Open<GuildSkillWnd>();
    engine::Node* skills = page->gameObject()->Find("Content");
    KnowOnly(1, 2);
    EXPECT_EQ(TextOf(skills->Child(0), "Text_Level"), "Lv.2");
    EXPECT_EQ(TextOf(skills->Child(1), "Text_Level"), "") << "the list holds all that was learned";
    EXPECT_EQ(TextOf(skills->Child(1), "Text_Name"), "急行");
    EXPECT_EQ(Pictures(skills->Child(3), "Image_Icon"), "skill_eye");
    Click(skills->Child(0));
    EXPECT_FALSE(Sees(page, "Button_study"));
    Rise(3);
    EXPECT_TRUE(Sees(page, "Button_study")) << "the guild has risen";
    ChangeCharacter(Msg::EMdfCharDataFlag::GameMoney, [](auto& character) {
        character.GameMoney = std::make_shared<Msg::GameMoney>();
        character.GameMoney->ContributionVal = 340;
    });
    EXPECT_EQ(TextOf(page->gameObject()->Find("Contribution"), "NumText"), "340");
    Connect();
    Click(skills->Child(3));
    Click(page->gameObject()->Find("Button_study"));
    EXPECT_EQ(SkipTo<C2L_LearnGuildSkill>().SkillId, 4);
}

TEST_F(Guild, ListsWhatAllItsSkillsBring) {
    Belong({Somebody(kMe)});
    KnowOnly(1, 2);
    engine::Node* lines = Open<GuildSkillInfoWnd>()->gameObject()->Find("Content");
    EXPECT_EQ(TextOf(lines->Child(1), "Name"), "闪避");
    for (const auto& [line, bonus] : {std::pair(0, "2%"), {1, "0%"}})
        EXPECT_EQ(TextOf(lines->Child(static_cast<size_t>(line)), "Num"), bonus) << line;
}

}  // namespace

}  // namespace VurHotfixRunTime
