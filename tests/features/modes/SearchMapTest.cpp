#include "features/FeatureFixture.h"
#include "features/Followers.h"
#include "features/modes/searchmap/SearchMapChooseWnd.h"
#include "features/modes/searchmap/SearchMapController.h"
#include "features/modes/searchmap/SearchMapMinMapWnd.h"
#include "framework/Records.h"
#include "protocol/ErrorCode.h"
#include "protocol/SearchMapCommands.h"
#include "support/Answers.h"
#include "ui/boxes/MessageBoxWnd.h"
#include "ui/shared/JumpWndHelper.h"

namespace VurHotfixRunTime {

namespace {

using testing::ElementsAre;

std::vector<int> sTold;  // the events that scripts were told of

class SearchMap : public FeatureFixture {
protected:
    void SetUp() override {
        FeatureFixture::SetUp();
        Enter(30);
        sTold.clear();
    }
    static SearchMapController& Map() { return Game::Get<SearchMapController>(); }
    static std::vector<int> Told() { return std::exchange(sTold, {}); }

    const Answers<void(int, std::shared_ptr<const Msg::Message>)> mScripts{
        Features::TriggerEvent, [](int event, std::shared_ptr<const Msg::Message>) { sTold.push_back(event); }};
};

TEST_F(SearchMap, HandsEveryAnswerToTheScripts) {
    Say<L2C_SearchMapStartGameCommand>();
    Say<L2C_SearchMapMoveCommand>([](auto& reply) { reply.RetCode = 5; });
    Say<L2C_TouchFightSettleCommand>();
    Say<L2C_SearchMapTeleportInfoCommand>([](auto& reply) { reply.RetCode = 3; });
    Say<L2C_SearchMapTeleportInfoCommand>();
    Say<L2C_SearchMapTouchOptionCommand>();
    EXPECT_THAT(Told(), ElementsAre(2, 6, 8, 17, 20));
}

TEST_F(SearchMap, SaysWhyItCannotBegin) {
    Connect();
    const auto refuse = [](Msg::SceneCode place) {
        Say<L2C_SearchMapStartGameCommand>([place](auto& reply) {
            reply.RetCode = static_cast<int>(Msg::ErrorCode::SearchMapStartError);
            reply.SceneCode = place;
        });
    };
    refuse(Msg::SceneCode::CheckPlayerIsInTeam);
    EXPECT_THAT(Tips(), ElementsAre("请先离开队伍！"));
    refuse(Msg::SceneCode::CheckPlayerIsInSearchMap);
    auto* box = const_cast<BoxWnd*>(BoxWnd::Open());
    ASSERT_TRUE(box) << "the way back";
    box->OnConfirm();
    Asked<C2L_SearchMapLeaveGameCommand>();
    Say<L2C_SearchMapLeaveGameCommand>();
    Asked<C2L_SearchMapStartGameCommand>();
    EXPECT_THAT(Told(), ElementsAre()) << "the scripts would go home";
}

TEST_F(SearchMap, DoesNotRepeatAStopWithinASecond) {
    Connect();
    Map().C2L_SearchMapStop(5);
    Map().C2L_SearchMapStop(5);
    Map().C2L_SearchMapStop(6);
    EXPECT_EQ(Asked<C2L_SearchMapStopCommand>().ToIdx, 5);
    EXPECT_EQ(Asked<C2L_SearchMapStopCommand>().ToIdx, 6);
}

// Scripts show a follower who joins the party by his own skin.
TEST_F(SearchMap, KnowsEverybodysSkin) {
    constexpr int64_t kMe = 7, kAsh = 102;
    Enter(30, [](auto& character) { character.PlayerId = kMe; });
    Say<L2C_RetinueListInfoCommand>([](auto& reply) { reply.RetinueList = {Follower(kAsh, 2001)}; });
    EXPECT_EQ(Map().SkinOf(kMe), 101000);
    EXPECT_EQ(Map().SkinOf(kAsh), 200100);
}

TEST_F(SearchMap, ARiddleClosesWhenItIsAnswered) {
    Connect();
    const auto touch = std::make_shared<Msg::L2C_SearchMapTouch>();
    touch->DataType = Msg::SMType::DataTypeQuestions;
    Records::Add(touch->ChooseItem).ChooseId = 7;
    auto* window = Game::WindowsMgr().ShowWindow<SearchMapChooseWnd>(touch, std::string("1"));
    for (int frame = 0; frame < 10; ++frame) Frame(0.1f);  // the window pops open
    engine::Node* options = window->gameObject()->Find("ChoiceView");
    EXPECT_FALSE(options->Child(1)->ActiveSelf());
    Click(options->Child(0));
    EXPECT_EQ(Asked<C2L_SearchMapTouchOptionCommand>().ResultChoose, 7);
    const auto answer = [](Msg::SMType type) {
        Say<L2C_SearchMapTouchOptionCommand>([type](auto& reply) { reply.DataType = type; });
        Frame();
    };
    answer(Msg::SMType::DataTypeInteractive);
    EXPECT_TRUE(window->IsVisible());
    answer(Msg::SMType::DataTypeQuestions);
    EXPECT_FALSE(window->IsVisible());
}

// The map is the square in the middle of the picture, so both have the same middle.
TEST_F(SearchMap, TheMapShowsWhereThePlayerStands) {
    auto* window = Game::WindowsMgr().ShowWindow<SearchMapMinMapWnd>();
    ASSERT_TRUE(Until([&] { return !window->IsLoading(); }));
    const auto* picture = window->gameObject()->Find("mask")->Find("bg")->Rect();
    const auto* marker = picture->node()->Find("pos")->Rect();
    const engine::Vec2 size = picture->Size();
    window->SetCurPos({50, 25, 0});
    EXPECT_NEAR(marker->AnchoredPosition().x, size.x / 2, 0.1);
    EXPECT_NEAR(marker->AnchoredPosition().y, size.y / 4, 0.1);
    EXPECT_EQ(picture->AnchoredPosition().x, 0) << "all of it is seen";
    for (int frame = 0; frame < 10; ++frame) Frame(0.1f);
    Click(window->gameObject()->Find("Add_Btn"));
    EXPECT_LT(picture->AnchoredPosition().x, 0);
}

}  // namespace

}  // namespace VurHotfixRunTime
