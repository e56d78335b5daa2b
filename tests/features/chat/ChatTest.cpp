#include "clock/HeartBeatController.h"
#include "engine/RectTransform.h"
#include "engine/draw/DrawList.h"
#include "engine/system/Input.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Controls.h"
#include "engine/ui/RecyclingList.h"
#include "engine/world/Camera.h"
#include "features/FeatureFixture.h"
#include "features/character/CharacterDataController.h"
#include "features/chat/ChatController.h"
#include "features/chat/ChatEvent.h"
#include "features/chat/ChatLine.h"
#include "features/chat/ChatRow.h"
#include "features/chat/ChatSystemWnd.h"
#include "features/chat/ChatWnd.h"
#include "features/chat/MainWnd_Chat.h"
#include "features/chat/SystemRadioWnd.h"
#include "features/chat/TeamRadioWnd.h"
#include "login/ReconnectHelper.h"
#include "protocol/ChatCommands.h"
#include "protocol/ErrorCode.h"
#include "protocol/HeartBeatCommands.h"
#include "protocol/Items.h"
#include "protocol/NewTeam.h"
#include "protocol/SettingCommands.h"
#include "protocol/TaskCommands.h"
#include "scenes/procedures/SceneController.h"
#include "support/Answers.h"
#include "support/Seen.h"
#include "ui/widgets/TextColorHelper.h"
#include "world/builders/ProcedureTypes.h"

namespace VurHotfixRunTime {

namespace {

using Msg::ChatEnv;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

class Chats : public FeatureFixture {
protected:
    static constexpr int kHigh = 2;  // a place on the screen for the strip with the latest words

    static ChatController& Mine() { return Game::Get<ChatController>(); }
    static void Hear(ChatEnv channel, const std::string& words, int64_t speaker = 7) {
        Say<L2C_RspChatBroadcastCommand>([&](auto& line) {
            line.ChatEnv = channel;
            line.PlayerId = speaker;
            line.RoleId = 1010;
            line.Name = "白露";
            line.ChatMsg = std::make_shared<Msg::ChatMessage>();
            line.ChatMsg->Text = words;
        });
    }
    static std::vector<size_t> Counts() {
        std::vector<size_t> counts;
        for (const auto channel : {ChannelType::World, ChannelType::Private, ChannelType::Team, ChannelType::Guild,
                                   ChannelType::System, ChannelType::AllMessage})
            counts.push_back(Mine().Messages(channel).size());
        return counts;
    }
    static std::string Last(ChannelType channel) { return Mine().Messages(channel).back()->Message->Text; }
    // Opens the chat on a channel, where the player may speak.
    ChatWnd* OpenChat(ChannelType channel) {
        Enter(60);
        Say<L2C_RspTaskListCommand>();  // no main task is left: every feature is unlocked
        Connect();
        return Open<ChatWnd>(ChatWnd::TabOf(channel));
    }
    static void Write(const ChatWnd* window, const std::string& words) {
        window->gameObject()->Find<engine::InputField>("InputField")->SetText(words);
        Click(window->gameObject()->Find("Button_Send"));
    }
    static std::string Written(const ChatWnd* window) {
        return window->gameObject()->Find<engine::InputField>("InputField")->Value();
    }
    // Lets a player invite others into his team for a battle.
    static void Invite(int64_t player, int64_t time, int battle = 1001) {
        Say<L2C_RspChatBroadcastCommand>([=](auto& line) {
            line.PlayerId = player;
            line.RoleId = 1010;
            line.SendTime = time;
            line.ChatMsg = std::make_shared<Msg::ChatMessage>();
            line.ChatMsg->ChatMsgType = Msg::ChatMsgType::Team;
            line.ChatMsg->TeamId = player * 10;
            line.ChatMsg->Info = std::make_shared<Msg::TeamJudgeListInfo>();
            line.ChatMsg->Info->CheckPoint = battle;
            line.ChatMsg->Info->Num = 2;
        });
    }
    static void Answer(int code) {
        Say<L2C_RspChatCommand>([=](auto& reply) { reply.RetCode = code; });
    }
};

TEST_F(Chats, KeepTheLastOfEachChannel) {
    Hear(ChatEnv::ChatPrivate, "psst");
    for (int line = 0; line < 3; ++line) Hear(ChatEnv::ChatTeam, "team " + std::to_string(line));
    for (int line = 0; line <= 100; ++line) Hear(ChatEnv::ChatWorld, "world " + std::to_string(line));
    Say<L2C_RspSystemMessageCommand>([](auto& notice) { notice.MessageId = 12; });
    EXPECT_THAT(Counts(), ElementsAre(100, 0, 3, 0, 1, 104));
    EXPECT_EQ(Mine().Messages(ChannelType::World).front()->Message->Text, "world 1");
    EXPECT_EQ(Mine().Messages(ChannelType::AllMessage).front()->Message->Text, "team 0");

    Mine().ClearChatEnvMessage(ChannelType::Team);
    EXPECT_THAT(Counts(), ElementsAre(100, 0, 0, 0, 1, 104));
    for (int line = 0; line < 500; ++line) {
        Hear(ChatEnv::ChatTeam, "team");
        Hear(ChatEnv::ChatGuild, "guild");
        if (line % 100 == 50) Mine().ClearChatEnvMessage(ChannelType::Team);
    }
    EXPECT_LE(Counts().back(), ChatController::kMostOfAll);
    Mine().Reset();
    EXPECT_THAT(Counts(), ElementsAre(0, 0, 0, 0, 0, 0));
}

TEST_F(Chats, SurviveABreakOfTheLine) {
    Hear(ChatEnv::ChatWorld, "hello");
    ReconnectHelper::IsInGame = true;
    Mine().Reset();
    ReconnectHelper::IsInGame = false;
    EXPECT_EQ(Last(ChannelType::World), "hello");
}

TEST_F(Chats, HaveTheirBubblesEachTimeTheyAreOpened) {
    const ChatWnd* window = OpenChat(ChannelType::World);
    Hear(ChatEnv::ChatWorld, "mine", Game::Get<CharacterDataController>().UUID());
    for (int time = 0; time < 2; ++time) {
        Frame();
        engine::Node* row = window->gameObject()->Find("Scroll View")->Get<engine::RecyclingList>()->CellAt(0);
        EXPECT_TRUE(row->Find<engine::Image>("TalkBg")->sprite) << time;
        Game::WindowsMgr().CloseWindow<ChatWnd>();
        window = Open<ChatWnd>(ChatWnd::TabOf(ChannelType::World));
    }
}

TEST_F(Chats, ShowWhatWasTypedAsItWasTyped) {
    engine::Node* node = engine::Node::Create("Text", screen);
    node->Add<engine::RectTransform>()->SetSize({400, 40});
    auto* label = node->Add<engine::Text>();
    const auto shown = [&](std::string_view typed) {
        ChatLine::OfText(typed).ShowOn(label);
        std::string letters;  // the text as shown, with * for each picture
        for (std::string_view rest = label->Value(); !rest.empty();) {
            const bool isRoom = rest.starts_with(engine::kPictureRoom);
            const size_t before = rest.size();
            const char32_t one = engine::TakeCharacter(rest);
            if (isRoom)
                letters += '*';
            else if (one < 0x80)
                letters += static_cast<char>(label->Value()[label->Value().size() - before]);
        }
        return letters;
    };
    EXPECT_EQ(shown("plain"), "plain");
    shown("a  b");
    EXPECT_EQ(label->Value(), "a\u00A0\u00A0b");  // a text shows all of these spaces
    EXPECT_EQ(shown("a[#smile][#cry]b"), "a<size=36>*</size><size=36>*</size>b");
    EXPECT_EQ(label->node()->Get<MemeAnimation>()->shown.size(), 2U);
    engine::DrawList pictures(engine::Canvas::CameraOf(node)->GetView());
    label->node()->Get<MemeAnimation>()->Draw(pictures);
    const auto corners = pictures.Vertices();
    ASSERT_EQ(corners.size(), 8U);
    EXPECT_NE(std::pair(corners[0].u, corners[0].v), std::pair(corners[4].u, corners[4].v)) << "both look alike";
    for (const char* typed : {"[#Smile]", "[#]", "[##smile]", "[#smile_0]", "[#smile", "[smile]"})
        EXPECT_EQ(shown(typed), typed);
    EXPECT_THAT(label->node()->Get<MemeAnimation>()->shown, IsEmpty());
    // Tags and placeholders for pictures that a player has typed himself do nothing.
    ChatLine::OfText("<size=900>" + std::string(engine::kPictureRoom) + "<link=item>x").ShowOn(label);
    EXPECT_EQ(label->Characters().size(), engine::CharacterCount(label->Value()));
    EXPECT_LT(label->PreferredSize().y, 40);
    EXPECT_FALSE(ChatLine::IsItemAt(*label, label->Characters().back().place + engine::Vec2{2, 2}));
}

TEST_F(Chats, KeepLongWordsShort) {
    Hear(ChatEnv::ChatWorld, std::string(60'000, 'x'));
    EXPECT_EQ(Last(ChannelType::World).size(), 200U);
}

// The chat opens on the world's page if the caller names no page, or one that does not exist.
TEST_F(Chats, OpenAtTheWorldWhereverTheyAreWanted) {
    for (const int page : {-1, 5}) {
        const auto* window = Open<ChatWnd>(page);
        EXPECT_TRUE(window->gameObject()->Find("Button_Send")->ActiveSelf());
    }
}

TEST_F(Chats, SayWordsAndWaitForTheAnswer) {
    const ChatWnd* window = OpenChat(ChannelType::World);
    Game::Get<HeartBeatController>().ResetGameTime(1'000'000);
    Write(window, "hello <b>");
    Write(window, "hello <b>");  // the server has not answered yet
    EXPECT_EQ(Asked<C2L_ReqChatCommand>().ChatMsg->Text, "hello <b>");
    Answer(static_cast<int>(Msg::ErrorCode::ChatTimeLimit));
    EXPECT_EQ(Written(window), "hello <b>");
    EXPECT_THAT(Tips(), testing::SizeIs(1));
    Game::Get<HeartBeatController>().ResetGameTime(1'000'500);
    Write(window, "again");  // a player of this level has to wait ten seconds between two lines
    EXPECT_THAT(Tips(), ElementsAre("发言太频繁，请10秒后再试！"));
    Game::Get<HeartBeatController>().ResetGameTime(1'060'000);
    Write(window, "again");
    EXPECT_EQ(Asked<C2L_ReqChatCommand>().ChatMsg->Text, "again");
    window->gameObject()->Find<engine::InputField>("InputField")->SetText("again and more");
    Answer(0);
    EXPECT_EQ(Written(window), " and more");

    Game::Get<HeartBeatController>().ResetGameTime(1'120'000);
    Write(window, "refused");
    Asked<C2L_ReqChatCommand>();
    Answer(1);
    Tips();
    Write(window, "at once");  // the world heard nothing, so nobody has to wait
    EXPECT_EQ(Asked<C2L_ReqChatCommand>().ChatMsg->Text, "at once");
}

TEST_F(Chats, KeepUnsentWordsForWhoTypedThem) {
    ChatWnd* window = OpenChat(ChannelType::World);
    for (const auto& [player, left] : {std::pair(0, "unsent"), std::pair(8, "")}) {
        window->gameObject()->Find<engine::InputField>("InputField")->SetText("unsent");
        window->Close();
        Enter(60, [id = player](auto& character) { character.PlayerId = id; });
        Open<ChatWnd>(ChatWnd::TabOf(ChannelType::World));
        EXPECT_EQ(Written(window), left);
    }
}

// A message that comes while the chat opens is already in its first list; the event for it must not add it again.
TEST_F(Chats, ShowAllWordsOnce) {
    const ChatWnd* window = OpenChat(ChannelType::World);
    Hear(ChatEnv::ChatWorld, "hello");
    Game::EventMgr().Fire(ChatEvent::ChatBroadcastEvent{Mine().Messages(ChannelType::World).back()});
    Frame();
    Frame();
    EXPECT_EQ(window->gameObject()->Find("Scroll View")->Get<engine::RecyclingList>()->Count(), 1);
}

TEST_F(Chats, ForgetWhatWasSaidThoughTheAnswerComesLater) {
    ChatWnd* window = OpenChat(ChannelType::World);
    Write(window, "hello");
    window->Close();
    Answer(0);
    Open<ChatWnd>(ChatWnd::TabOf(ChannelType::World));
    EXPECT_EQ(Written(window), "");
}

TEST_F(Chats, AnswersReachOnlyWhoAsked) {
    const ChatWnd* window = OpenChat(ChannelType::World);
    Mine().ReqChatMsg(ChannelType::Private, "to a friend", 9);
    EXPECT_EQ(Asked<C2L_ReqChatCommand>().TarPlayerId, 9);
    Write(window, "hello");
    EXPECT_EQ(Asked<C2L_ReqChatCommand>().TarPlayerId, 0);
    Answer(static_cast<int>(Msg::ErrorCode::PlayerOffline));
    EXPECT_THAT(Tips(), ElementsAre("对方当前不在线！"));
    EXPECT_EQ(Written(window), "hello");
    Answer(0);
    EXPECT_EQ(Written(window), "");
}

TEST_F(Chats, GoOnAfterALostAnswer) {
    const ChatWnd* window = OpenChat(ChannelType::World);
    int64_t now = 1'000'000;
    for (const char* words : {"lost", "heard", "heard as well"}) {
        engine::Time::Advance(6);
        Frame();  // the client asks for the time
        Say<L2C_RspGameServerTimeClock>([&](auto& clock) { clock.ServerTime = now += 60'000; });
        Write(window, words);
        EXPECT_EQ(Asked<C2L_ReqChatCommand>().ChatMsg->Text, words);
        if (words != std::string("lost")) Answer(0);
    }
    EXPECT_EQ(Written(window), "");
}

TEST_F(Chats, StayWhereTheReaderIs) {
    const ChatWnd* window = OpenChat(ChannelType::World);
    for (int line = 0; line < 60; ++line) Hear(ChatEnv::ChatWorld, "line " + std::to_string(line));
    engine::Node* view = window->gameObject()->Find("Scroll View");
    auto* list = view->Get<engine::RecyclingList>();
    const auto rows = [&] {  // returns the words in view, and their places
        Frame();
        std::map<std::string, int> seen;
        for (const auto& [index, cell] : list->Cells())
            seen[cell->Get<ChatRow>()->Entry()->Message->Text] = static_cast<int>(std::lround(cell->Position().y));
        return seen;
    };
    view->Rect()->SetOffsets({0, 300}, {0, 0});  // makes the list lower
    EXPECT_TRUE(rows().contains("line 59"));
    view->Get<engine::ScrollView>()->SetPosition({0, 0.5f});
    const auto before = rows();
    Hear(ChatEnv::ChatWorld, "line 60");
    Frame();
    EXPECT_EQ(Reads(window->gameObject()->Find("NotCheck")), "1条新消息");
    for (int line = 61; line < 420; ++line) Hear(ChatEnv::ChatWorld, "line " + std::to_string(line));
    EXPECT_EQ(rows(), before);
    EXPECT_EQ(list->Count(), static_cast<int>(ChatController::kMostOfAll));
    EXPECT_EQ(TextOf(window->gameObject()->Find("NotCheck"), "Text"), "360条新消息");
    Hear(ChatEnv::ChatGuild, "elsewhere");
    Click(window->gameObject()->Find("NotCheck"));
    EXPECT_TRUE(rows().contains("line 419"));
    EXPECT_FALSE(window->gameObject()->Find("NotCheck")->ActiveSelf());
}

TEST_F(Chats, TheTownShowsTheLatestWordsEvenAfterScrolling) {
    for (int line = 0; line < 20; ++line) Hear(ChatEnv::ChatWorld, "line " + std::to_string(line));
    const auto* strip = Open<MainWnd_Chat>(kHigh);
    strip->gameObject()->Find("ChatScroll")->Get<engine::ScrollView>()->SetPosition({0, 1});
    Frame();
    Hear(ChatEnv::ChatWorld, "the latest");
    for (int frame = 0; frame < 3; ++frame) Frame();
    EXPECT_THAT(Reads(strip->gameObject()), HasSubstr("latest"));
}

TEST_F(Chats, ATouchOnANoticeInTheTownOpensTheNotices) {
    Hear(ChatEnv::ChatWorld, "to all");
    Say<L2C_RspSystemMessageCommand>([](auto& notice) { notice.MessageId = 12; });
    const auto* strip = Open<MainWnd_Chat>(kHigh);
    Click(strip->gameObject()->Find("ChatScroll")->Get<engine::RecyclingList>()->CellAt(1));
    const auto* chat = Game::WindowsMgr().FindWindow<ChatWnd>();
    ASSERT_TRUE(chat && Until([&] { return chat->IsVisible(); }));
    Frame();
    EXPECT_THAT(Reads(chat->gameObject()->Find("ChatInfo")),
                testing::AllOf(HasSubstr("系统"), testing::Not(HasSubstr("白露"))));
}

TEST_F(Chats, NoticesRunOneAfterTheOther) {
    const auto notice = [](int id, int item = 0) {
        Say<L2C_RspSystemMessageCommand>([=](auto& message) {
            message.MessageId = id;
            message.Args = {"<b>阿雾"};
            if (item == 0) return;
            message.Item = std::make_shared<Msg::Item>();
            message.Item->ItemId = item;
        });
    };
    notice(99999);
    notice(16, 99999999);
    notice(16, 106105);
    auto* banner = Game::WindowsMgr().FindWindow<SystemRadioWnd>();
    ASSERT_TRUE(Until([&] { return TextOf(banner, "RadioText").find("获得了") != std::string::npos; }));
    EXPECT_TRUE(banner->gameObject()->Find<engine::Text>("RadioText")->color ==
                TextColorHelper::GetColour(Colours::Channel_System));
    EXPECT_THAT(TextOf(banner, "RadioText"), HasSubstr("获得了！"));  // the notice names an item that the tables lack
    ASSERT_TRUE(Until([&] { return TextOf(banner, "RadioText").find("烤鱼") != std::string::npos; }));
    EXPECT_EQ(TextOf(banner, "RadioText"),
              "系统：<\u2060b>阿雾打开宝箱，获得了<link=item><color=#6fb6f0>烤鱼</color></link>！");
    ASSERT_TRUE(Until([&] { return !banner->IsVisible(); }));
}

// In the town, a notice runs at the top, over less than half of the width that it takes in a dungeon.
TEST_F(Chats, NoticesLeaveTheTownsMiddleFree) {
    const auto place = [](EProcedureType scene) {
        Game::Get<SceneController>().SceneID = scene;
        Say<L2C_RspSystemMessageCommand>([](auto& notice) { notice.MessageId = 12; });
        auto* banner = Game::WindowsMgr().FindWindow<SystemRadioWnd>();
        EXPECT_TRUE(Until([&] { return banner->IsVisible() && !TextOf(banner, "RadioText").empty(); }));
        const engine::RectTransform& board = *banner->gameObject()->Find("Board")->Rect();
        const engine::Vec2 found{board.Size().x, board.AnchoredPosition().y};
        banner->Close();
        return found;
    };
    const engine::Vec2 town = place(EProcedureType::House), dungeon = place(EProcedureType::Pve);
    EXPECT_LT(town.x, dungeon.x / 2);
    EXPECT_GT(town.y, dungeon.y);
}

TEST_F(Chats, EmoticonsMove) {
    const auto& smile = Game::Get<MemeHelper>().Memes().front();
    const engine::Sprite* first = smile.Now();
    EXPECT_TRUE(Until([&] { return smile.Now() != first; }));
}

TEST_F(Chats, NameTheChannelOfEachLine) {
    Say<L2C_RspSystemMessageCommand>([](auto& notice) { notice.MessageId = 12; });
    Hear(ChatEnv::ChatWorld, "to all");
    Hear(ChatEnv::ChatTeam, "to the team");
    Hear(ChatEnv::ChatGuild, "to the guild");
    const ChatWnd* window = OpenChat(ChannelType::AllMessage);
    const auto line = [&](int index) {
        engine::Node* row = window->gameObject()->Find("WholeChatView")->Get<engine::RecyclingList>()->CellAt(index);
        const auto& sign = row->Find<engine::Image>("ChatIcon")->sprite;
        return Reads(row) + " " + (sign ? sign->Name() : "");
    };
    EXPECT_EQ(line(0), "系统 系统：实时竞技已经开放，擂台正在等待挑战者！ channel_system");
    EXPECT_EQ(line(1), "世界 白露：to\u00A0all channel_world");
    EXPECT_EQ(line(2), "队伍 白露：to\u00A0the\u00A0team channel_team");
    EXPECT_EQ(line(3), "公会 白露：to\u00A0the\u00A0guild channel_guild");
}

// A bubble shows its speaker as he looks now; the player's own words stand on the other side.
TEST_F(Chats, ShowWhoSpeaks) {
    const ChatWnd* window = OpenChat(ChannelType::World);
    Hear(ChatEnv::ChatWorld, "to all");
    Say<L2C_RspChatBroadcastCommand>([](auto& line) {
        line.PlayerId = 8;
        line.RoleId = 1010;
        line.SkinId = 1;
        line.Name = "阿雾";
        line.ChatMsg = std::make_shared<Msg::ChatMessage>();
        line.ChatMsg->Text = "in a new dress";
    });
    Hear(ChatEnv::ChatWorld, "mine", Game::Get<CharacterDataController>().UUID());
    Frame();
    const auto bubble = [&](int index) {
        return window->gameObject()->Find("Scroll View")->Get<engine::RecyclingList>()->CellAt(index);
    };
    EXPECT_EQ(Reads(bubble(0)) + ", " + Reads(bubble(1)) + ", " + Reads(bubble(2)),
              "白露 to\u00A0all, 阿雾 in\u00A0a\u00A0new\u00A0dress, 白露 mine");
    EXPECT_EQ(Pictures(bubble(0), "PlayerIcon"), "head_1010");
    EXPECT_EQ(Pictures(bubble(1), "PlayerIcon"), "head_1010_1");
    const auto *other = bubble(1)->Find<engine::Text>("name"), *own = bubble(2)->Find<engine::Text>("name");
    EXPECT_FALSE(own->color == other->color);
    EXPECT_EQ(other->horizontal, engine::Text::Align::Start);
    EXPECT_EQ(own->horizontal, engine::Text::Align::End);
    EXPECT_EQ(Pictures(bubble(1), "TalkBg"), "friend_popo_other");
    EXPECT_EQ(Pictures(bubble(2), "TalkBg"), "friend_popo_me");
    Click(bubble(1)->Find("ClickIcon"));
    const WindowBase* card = Game::WindowsMgr().FindWindowByName("ChatInfoWnd");
    ASSERT_TRUE(card && Until([&] { return card->IsVisible() && !card->IsLoading(); }));
    EXPECT_EQ(TextOf(card, "NameText"), "阿雾");
}

TEST_F(Chats, OpenTheChannelsThatThePlayerHasJoined) {
    static bool sIsInTeam;
    sIsInTeam = false;
    const Answers team(Features::IsInTeam, [] { return sIsInTeam; });
    Game::Get<SceneController>().SceneID = EProcedureType::House;
    ChatWnd* window = OpenChat(ChannelType::World);
    constexpr size_t kAll = 0, kSystem = 1, kWorld = 2, kTeam = 3, kGuild = 4;  // the tabs
    engine::Node* tabs = window->gameObject()->Find("Tag");
    const auto marked = [&](const char* mark) {
        std::vector<size_t> found;
        for (size_t tab = 0; tab < tabs->ChildCount(); ++tab)
            if (Sees(tabs->Child(tab), mark)) found.push_back(tab);
        return found;
    };
    const auto shut = [&] { return marked("Image_Page_Disable"); };
    const auto canWrite = [&] {
        const std::string parts = Marks(window->gameObject(), {"InputField", "Emoji", "Button_Send"});
        EXPECT_THAT(parts, testing::AnyOf("", "InputField Emoji Button_Send"));
        return !parts.empty();
    };
    EXPECT_THAT(shut(), ElementsAre(kTeam, kGuild));
    Click(tabs->Child(kTeam));
    EXPECT_THAT(Tips(), ElementsAre("您还没有加入队伍！"));
    Click(tabs->Child(kGuild));
    EXPECT_THAT(Tips(), ElementsAre("您还没有加入公会！"));
    EXPECT_TRUE(canWrite());
    sIsInTeam = true;
    Click(tabs->Child(kSystem));
    EXPECT_THAT(shut(), ElementsAre(kGuild));
    EXPECT_THAT(marked("Image_Page_Active"), ElementsAre(kSystem));
    EXPECT_FALSE(canWrite());
    Click(tabs->Child(kTeam));
    Write(window, "to the team");
    EXPECT_EQ(Asked<C2L_ReqChatCommand>().ChatEnv, ChatEnv::ChatTeam);
    Answer(static_cast<int>(Msg::ErrorCode::ChatTimeLimit));
    EXPECT_THAT(Tips(), ElementsAre("发言太频繁，请3秒后再试！"));

    sIsInTeam = false;
    Click(tabs->Child(kAll));
    window->Close();
    Open<ChatWnd>();  // opens where the player was
    EXPECT_FALSE(canWrite());
    ReachTask(101);
    Enter(1);
    Click(tabs->Child(kWorld));
    EXPECT_THAT(Tips(), ElementsAre("世界频道尚未解锁！"));
    EXPECT_FALSE(window->gameObject()->Find<engine::InputField>("InputField")->interactable);
}

TEST_F(Chats, CloseAtATouchBesideThem) {
    const ChatWnd* window = OpenChat(ChannelType::World);
    Click(window->gameObject()->Find("Title (1)"));
    EXPECT_TRUE(Shown<ChatSystemWnd>());
    EXPECT_TRUE(window->IsVisible());
    engine::Input::Press({1200, 300});  // beside the chat
    Frame();
    engine::Input::Release();
    ComeToRest();
    EXPECT_FALSE(window->IsVisible());
}

TEST_F(Chats, TakeTheTouchedEmoticon) {
    const ChatWnd* window = OpenChat(ChannelType::World);
    Click(window->gameObject()->Find("Emoji"));
    const WindowBase* choice = Game::WindowsMgr().FindWindowByName("EmojiTipsWnd");
    ASSERT_TRUE(choice && Until([&] { return choice->IsVisible() && !choice->IsLoading(); }));
    Click(choice->gameObject()->Find("Content")->Child(2));
    EXPECT_EQ(Written(window), Game::Get<MemeHelper>().Memes()[2].code);
    const std::string full(58, 'x');  // two characters are left
    window->gameObject()->Find<engine::InputField>("InputField")->SetText(full);
    Frame(0.4f);
    Click(window->gameObject()->Find("Emoji"));
    ASSERT_TRUE(Until([&] { return choice->IsVisible(); }));
    Click(choice->gameObject()->Find("Content")->Child(1));
    EXPECT_FALSE(choice->IsVisible());
    EXPECT_EQ(Written(window), full);
}

TEST_F(Chats, TellTheServerWhatThePlayerDoesNotWantToHear) {
    Connect();
    const std::vector<const char*> kinds{"System", "World", "Team", "Stranger"};
    for (const char* unwanted : kinds) {
        Say<L2C_SettingInfoCommand>([](auto& reply) {
            reply.ChatSetting = std::make_shared<Msg::ChatSetting>();
            Msg::ChatSetting& wishes = *reply.ChatSetting;
            wishes.ReceiveSystemMsg = wishes.ReceiveWorldMsg = wishes.ReceiveTeamMsg = wishes.ReceiveStrangerMsg = 1;
        });
        auto* window = Open<ChatSystemWnd>();
        for (const char* kind : kinds) EXPECT_TRUE(window->gameObject()->Find<engine::Toggle>(kind)->IsOn()) << kind;
        Click(window->gameObject()->Find(unwanted));
        Click(window->gameObject()->Find("Button_Cloese"));
        const auto wishes = Asked<C2L_SettingCommand>().ChatSetting;
        ASSERT_TRUE(wishes);
        std::vector<const char*> off;
        for (const auto& [kind, isOn] : {std::pair("System", wishes->ReceiveSystemMsg),
                                         {"World", wishes->ReceiveWorldMsg},
                                         {"Team", wishes->ReceiveTeamMsg},
                                         {"Stranger", wishes->ReceiveStrangerMsg}})
            if (!isOn) off.push_back(kind);
        EXPECT_THAT(off, ElementsAre(testing::StrEq(unwanted)));
    }
}

TEST_F(Chats, AnItemsNameShowsWhatItIs) {
    Say<L2C_RspSystemMessageCommand>([](auto& notice) {
        notice.MessageId = 16;
        notice.Args = {"阿雾"};
        notice.Item = std::make_shared<Msg::Item>();
        notice.Item->ItemId = 106105;
    });
    const ChatWnd* window = OpenChat(ChannelType::System);
    engine::Node* row = window->gameObject()->Find("WholeChatView")->Get<engine::RecyclingList>()->CellAt(0);
    const auto* text = row->Find<engine::Text>("Text");
    const auto touch = [&](bool item) {
        for (const auto& letter : text->Characters()) {
            const engine::Vec2 middle = letter.place + engine::Vec2{letter.width, letter.lineHeight} * 0.5f;
            if (letter.width == 0 || ChatLine::IsItemAt(*text, middle) != item) continue;
            engine::Input::Press(engine::Canvas::WorldToScreen(text->node()->PointToWorld(middle), row->Layer()));
            Frame();
            engine::Input::Release();
            return Frame();
        }
    };
    const auto hasTip = [] { return Game::WindowsMgr().FindWindowByName("Tips_ItemWnd") != nullptr; };
    touch(false);
    EXPECT_FALSE(hasTip());
    touch(true);
    EXPECT_TRUE(hasTip());
}

TEST_F(Chats, InvitationsLeadIntoATeamForAMinute) {
    constexpr int64_t kNow = 5'000'000;
    static std::vector<int64_t> sJoined;
    sJoined.clear();
    const Answers joining(Features::JoinTeam, [](int64_t team, int) { sJoined.push_back(team); });
    Game::Get<HeartBeatController>().ResetGameTime(kNow);
    Invite(7, kNow - 30'000);
    Invite(8, kNow - 61'000);
    const ChatWnd* window = OpenChat(ChannelType::World);
    auto* list = window->gameObject()->Find("Scroll View")->Get<engine::RecyclingList>();
    EXPECT_FALSE(list->CellAt(1)->Find("Button_GoTo")->ActiveSelf());
    EXPECT_TRUE(list->CellAt(1)->Find("Lose")->ActiveSelf());
    engine::Node* join = list->CellAt(0)->Find("Button_GoTo");
    Click(join);
    EXPECT_THAT(sJoined, ElementsAre(70));
    Game::Get<HeartBeatController>().ResetGameTime(kNow + 60'000);
    Click(join);  // the old invitation still has its button
    EXPECT_THAT(sJoined, ElementsAre(70));
    EXPECT_THAT(Tips(), ElementsAre("该邀请已过期！"));
}

TEST_F(Chats, InvitationsTellWhereTheyLead) {
    constexpr int64_t kNow = 5'000'000;
    Game::Get<HeartBeatController>().ResetGameTime(kNow);
    Invite(7, kNow);
    Invite(8, kNow - 61'000);
    Invite(9, kNow, 1013);  // a tier of a realm
    Invite(9, kNow, 5501);  // a boss
    const ChatWnd* window = OpenChat(ChannelType::World);
    auto* list = window->gameObject()->Find("Scroll View")->Get<engine::RecyclingList>();
    const auto card = [&](int index) {
        engine::Node* row = list->CellAt(index);
        if (!row) return std::string("out of view");
        EXPECT_FALSE(row->Find("TalkBg")->ActiveSelf()) << index;
        return Reads(row) + " " + Pictures(row, "Invite") + " " + Pictures(row, "Image");
    };
    EXPECT_EQ(card(0), "Lv.1 井口 2/4 加入 popo1 head_3002");
    EXPECT_EQ(card(1), "Lv.1 井口 2/4 已过期 popo1 head_3002");
    EXPECT_EQ(card(2), "Lv.8 沉钟之下·秘境 2/4 加入 popo3 head_3101");
    EXPECT_EQ(card(3), "Lv.18 石雁 2/4 加入 popo2 head_3201");
    Invite(Game::Get<CharacterDataController>().UUID(), kNow);
    Frame();
    ASSERT_TRUE(list->CellAt(4));
    EXPECT_FALSE(list->CellAt(4)->Find("Button_GoTo")->ActiveSelf()) << "the player's own";
    const ChatWnd* all = Open<ChatWnd>(ChatWnd::TabOf(ChannelType::AllMessage));
    EXPECT_EQ(Reads(all->gameObject()->Find("WholeChatView")->Get<engine::RecyclingList>()->CellAt(0)),
              "世界 ：邀请您加入队伍：井口");
}

TEST_F(Chats, TeamLinesCrossTheScreenUnlessTheChatShowsThem) {
    Hear(ChatEnv::ChatTeam, "左边那个先倒，然后是后面的，最后才轮到中间拿灯笼的那一个 [#fight]");
    const ChatEntry entry = Mine().Messages(ChannelType::Team).back();
    const auto isRunning = [] {
        Frame();
        const auto* window = Game::WindowsMgr().FindWindow<TeamRadioWnd>();
        return window && window->IsVisible();
    };
    ChatWnd* chat = Open<ChatWnd>(ChatWnd::TabOf(ChannelType::World));
    Mine().ShowAcrossScreen(entry);
    EXPECT_FALSE(Game::WindowsMgr().FindWindow<TeamRadioWnd>()) << "the chat shows the words";
    chat->Close();
    Mine().ShowAcrossScreen(entry);
    EXPECT_TRUE(Until(isRunning));
    Frame();
    EXPECT_THAT(Reads(Game::WindowsMgr().FindWindow<TeamRadioWnd>()->gameObject()), testing::StartsWith("白露:左边"));
    Open<ChatWnd>(ChatWnd::TabOf(ChannelType::World));
    EXPECT_FALSE(isRunning());
}

TEST_F(Chats, TeamLinesCrossTheScreenBesideEachOther) {
    Hear(ChatEnv::ChatTeam, "左边那个先倒，然后是后面的，最后才轮到中间拿灯笼的那一个 [#fight]");
    const ChatEntry entry = Mine().Messages(ChannelType::Team).back();
    for (int line = 0; line < 9; ++line) Game::WindowsMgr().ShowWindow<TeamRadioWnd>(entry);
    auto* window = Game::WindowsMgr().FindWindow<TeamRadioWnd>();
    size_t most = 0;
    ASSERT_TRUE(Until([&] {
        if (!window->gameObject()) return false;
        std::map<int, float> ends;  // x of a moving text, by its height on the screen
        size_t moving = 0;
        for (const auto* text : window->gameObject()->GetAllBelow<engine::Text>()) {
            if (!text->node()->ActiveInHierarchy()) continue;
            const engine::RectTransform& rect = *text->node()->Rect();
            const float start = rect.AnchoredPosition().x;
            const auto [before, isFirst] = ends.emplace(static_cast<int>(rect.AnchoredPosition().y), start);
            EXPECT_TRUE(isFirst || std::abs(before->second - start) >= rect.Size().x);
            ++moving;
        }
        most = std::max(most, moving);
        return most > 0 && !window->IsVisible();
    }));
    EXPECT_GT(most, 3U);
}

}  // namespace

}  // namespace VurHotfixRunTime
