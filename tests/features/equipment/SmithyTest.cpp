// Tests the smith's pages: requests name the piece that the player sees, and impossible ones are not sent.
#include "engine/ui/Controls.h"
#include "engine/ui/RecyclingList.h"
#include "features/FeatureFixture.h"
#include "features/Followers.h"
#include "features/Items.h"
#include "features/character/CharacterDataController.h"
#include "features/equipment/EquipController.h"
#include "features/equipment/EquipName.h"
#include "features/equipment/PiecePlace.h"
#include "features/equipment/PutOn.h"
#include "features/equipment/smithy/EquipMentForgingWnd.h"
#include "features/equipment/smithy/EquipMentMosaic.h"
#include "features/equipment/smithy/EquipMentRecoverWnd.h"
#include "features/equipment/smithy/EquipMentWnd_Ornaments.h"
#include "features/equipment/smithy/EquipMentWnd_Recast.h"
#include "features/equipment/smithy/Strengthening.h"
#include "features/equipment/tips/TipsGemWnd.h"
#include "features/inventory/BagController.h"
#include "features/inventory/ItemSysCountController.h"
#include "framework/Records.h"
#include "protocol/BagCommands.h"
#include "protocol/ItemSysCountCommands.h"
#include "protocol/TaskCommands.h"
#include "support/Answers.h"
#include "ui/boxes/MessageBoxWnd.h"
#include "ui/items/ItemData.h"

namespace VurHotfixRunTime {

namespace {

using Msg::BagTag;
using testing::ElementsAre;
using testing::IsEmpty;

constexpr int kHat = 202300, kBow = 201206, kSpear = 201301;  // need level 35; the bow is for another class
constexpr int kCrown = 202400;                                // needs level 50
constexpr int64_t kFollower = 5'000'000'001;

class Smithy : public FeatureFixture {
protected:
    void SetUp() override {
        FeatureFixture::SetUp();
        Say<L2C_RspTaskListCommand>();
        Enter(35);
        Bag(BagTag::Box, {Slot(4, Equipment(kHat, 3)), Slot(5, Equipment(kSpear, 3)), Slot(6, Equipment(kBow, 2))});
        Bag(BagTag::Pack, {Slot(4, Equipment(kHat, 4))});
        Bag(BagTag::Equipbar, {Slot(1, Equipment(kHat, 2))});
        Say<L2C_RetinueListInfoCommand>([](auto& reply) {
            reply.RetinueList = {Follower(kFollower, 2001, 34)};
            reply.RetinueList[0]->Slot = {Slot(1, Equipment(kHat, 2))};
        });
        Connect();
    }
    static void Bag(BagTag bagTag, const std::vector<std::shared_ptr<Msg::Slot>>& slots) {
        Say<C2L_RspBagCommand>([&](auto& reply) {
            reply.BagTag = bagTag;
            reply.Bag = std::make_shared<Msg::Bag>();
            reply.Bag->CurSize = 40;
            reply.Bag->Info = slots;
        });
    }
    // Touches a gem in the mosaic page's list, and tries it in the piece.
    static void TryGem(engine::Node* gem) {
        Click(gem);
        auto* tips = Game::WindowsMgr().FindWindow<TipsGemWnd>();
        ASSERT_TRUE(tips && Until([&] { return tips->IsVisible() && !tips->IsLoading(); }));
        ComeToRest();
        Click(tips->gameObject()->Find("MosaiclBtn"));
    }
    static std::shared_ptr<ItemData> InBag(int index) { return PiecesOf(EquipOwner::kBag)[static_cast<size_t>(index)]; }
};

TEST_F(Smithy, KnowsWhichPieceIsMeant) {
    const auto hat = InBag(0), packed = InBag(3), followers = WornPiece(kFollower, 2);
    EXPECT_EQ(PlaceOf(*hat), (PiecePlace{BagTag::Box, 4, 0}));
    EXPECT_EQ(PlaceOf(*packed), (PiecePlace{BagTag::Pack, 4, 0}));
    EXPECT_EQ(PlaceOf(*WornPiece(EquipOwner::kPlayer, 2)), (PiecePlace{BagTag::Equipbar, 1, 0}));
    EXPECT_EQ(PlaceOf(*followers), (PiecePlace{BagTag{-1}, 1, kFollower}));
    Say<C2L_RspBagUpdateCommand>([](auto& push) { push.Info = {Slot(4, Equipment(kHat, 1))}; });
    EXPECT_FALSE(PlaceOf(*hat)) << "another one lies there by now";

    std::vector<int> qualities;
    for (const auto& piece : PiecesForTheSmith(EquipOwner::kBag)) qualities.push_back(piece->Quality);
    EXPECT_THAT(qualities, ElementsAre(4, 3, 2, 1));
}

TEST_F(Smithy, PutsOnWhatMayBeWorn) {
    PutOn(InBag(0), EquipOwner::kPlayer);
    EXPECT_EQ(Asked<C2L_BagTakeOnEquip>().SrcIdx, 4);
    PutOn(InBag(0), kFollower);
    EXPECT_THAT(Tips(), ElementsAre("随从等级不足！"));
    PutOn(InBag(2), EquipOwner::kPlayer);
    EXPECT_EQ(Asked<C2L_BagTakeOnEquip>().SrcIdx, 6) << "a bow for another class: the server says so";
    Say<C2L_RspBagUpdateCommand>([](auto& reply) { reply.RetCode = 10008; });
    EXPECT_THAT(Tips(), ElementsAre("职业不符，无法使用！"));
    Say<C2L_RspBagUpdateCommand>([](auto& push) { push.Info = {Slot(7, Equipment(kCrown, 3))}; });
    PutOn(InBag(3), EquipOwner::kPlayer);
    EXPECT_THAT(Tips(), ElementsAre("等级不足，无法穿戴！"));
    Say<C2L_RspBagUpdateCommand>([](auto& push) { push.Info = {Slot(7)}; });
    PutOn(InBag(3), EquipOwner::kPlayer);
    EXPECT_THAT(Tips(), ElementsAre("当前无法进行该操作！")) << "the request names a cell of the main bag";

    // A strengthened piece can pass its levels on: the new piece is put on only after the player's answer.
    static std::function<void(bool)> sAnswer;
    const Answers inherit(Features::AskToInherit, [](const auto&, const auto&, std::function<void(bool)> answer) {
        sAnswer = std::move(answer);
    });
    auto strengthened = Equipment(kHat, 2);
    strengthened->EquipData->Slv = 3;
    Bag(BagTag::Equipbar, {Slot(1, strengthened)});
    PutOn(InBag(0), EquipOwner::kPlayer);
    ASSERT_TRUE(sAnswer);
    sAnswer(true);
    EXPECT_TRUE(Asked<C2L_BagTakeOnEquip>().IsInherit);
    sAnswer = nullptr;
}

TEST_F(Smithy, ReadsThePriceOfTheNextStep) {
    const auto steps = Strengthening::Of(*InBag(0));
    ASSERT_TRUE(steps.Next(0));
    EXPECT_EQ(steps.Next(0)->size(), 1u);
    EXPECT_EQ(steps.Next(5)->size(), 2u) << "copper and a stone";
    EXPECT_FALSE(steps.Next(20)) << "the highest level";
    EXPECT_FALSE(steps.Next(-1));

    ItemData bell;
    bell.Init(210150, 1);
    bell.Quality = 5;
    EXPECT_EQ(SpecialSkill(bell, 0), "攻击时有9%的机会使目标眩晕1回合。");
    EXPECT_EQ(SpecialSkill(bell, 2, "{0}"), "9.9");
    EXPECT_EQ(SpecialSkill(*InBag(0), 2), "");
}

TEST_F(Smithy, NamesPiecesByWhatTheyRolled) {
    const auto named = [](std::vector<int> attributes) {
        auto item = Equipment(kHat, 3);
        for (const int id : attributes) Records::Add(item->EquipData->ExtraAttr).Id = id;
        ItemData piece;
        piece.Init(std::shared_ptr<const Msg::Slot>(Slot(0, item)));
        return EquipName(piece);
    };
    const std::string plain = named({});
    EXPECT_THAT(plain, testing::HasSubstr("灯市纱冠"));
    EXPECT_NE(named({0}), plain);
    EXPECT_NE(named({0, 5}), named({0}));
    EXPECT_EQ(named({99}), plain);
    EXPECT_THAT(named({0, 4}), testing::HasSubstr("厚灵"));
    EXPECT_THAT(named({0, 4, 5, 8}), testing::HasSubstr("厚灵")) << "a word for each two attributes";
}

// After a bag was tidied, requests name the chosen piece's new cell: another piece of its kind lies in the old one.
TEST_F(Smithy, KeepsThePlayersPieceWhenABagComesWhole) {
    const auto worked = [](int level) {
        auto piece = Equipment(kHat, 3);
        piece->EquipData->Slv = level;
        return piece;
    };
    Say<L2C_RspItemSysCountUpdate>([](auto& push) {
        push.ItemId = 101001;
        push.Count = 100'000;
    });
    Game::Get<CharacterDataController>().SetGuideFlag(-1);  // no guide covers the page
    Bag(BagTag::Box, {Slot(4, worked(1)), Slot(5, worked(2))});
    engine::Node* page = Open<EquipMentRecoverWnd>()->gameObject();
    Click(page->Find("Btn"));
    const auto question = [] { return Game::WindowsMgr().FindWindow<MessageBoxWnd>(); };
    ASSERT_TRUE(Until([&] { return question() && question()->IsVisible(); }));
    EXPECT_THAT(TextOf(question(), "Text_Content"), testing::HasSubstr("+1"));
    Bag(BagTag::Box, {Slot(4, worked(2)), Slot(7, worked(1))});
    Frame();
    question()->OnConfirm();
    EXPECT_EQ(Asked<C2L_EquipRecycle>().SrcIdx, 7);
    Say<L2C_EquipRecycle>();
    Game::WindowsMgr().CloseWindow<EquipMentRecoverWnd>();

    Game::Get<EquipController>().SetBrought(InBag(0));
    page = Open<EquipMentForgingWnd>()->gameObject();
    Bag(BagTag::Box, {Slot(4, worked(1)), Slot(7, worked(2))});
    Say<L2C_BagRead>([](auto& reply) { reply.SrcIdx = {4, 7}; });
    Frame();
    Frame();
    Click(page->Find("Btn"));
    EXPECT_EQ(Asked<C2L_EquipIntensify>().SrcIdx, 7);
}

// While the player is asked whether to keep an ornament's new attributes, the ornament moves to another cell: his yes
// still means this ornament.
TEST_F(Smithy, KeepsWhatTheQuestionWasAbout) {
    const auto washed = [](int value) {
        auto ornament = Equipment(220701, 3);
        ornament->OrnamentData = std::make_shared<Msg::OrnamentData>();
        Records::Add(ornament->OrnamentData->NAttr).Value = value;
        return ornament;
    };
    Game::Get<CharacterDataController>().SetGuideFlag(-1);
    Bag(BagTag::Box, {Slot(4, washed(1)), Slot(5, washed(2))});
    Game::Get<EquipController>().SetBrought(InBag(0));
    engine::Node* page = Open<EquipMentWnd_Ornaments>()->gameObject();
    Click(page->Find("Function")->Child(1));
    Click(page->Find("Button_Keep"));
    const auto question = [] { return Game::WindowsMgr().FindWindow<MessageBoxWnd>(); };
    ASSERT_TRUE(Until([&] { return question() && question()->IsVisible(); }));
    Bag(BagTag::Box, {Slot(4, washed(2)), Slot(7, washed(1))});
    Frame();
    question()->OnConfirm();
    EXPECT_EQ(Asked<C2L_OrnamentWashSave>().SrcIdx, 7);
}

// A tidied bag and a change of the worn ornament may come at once: the request still means the worn ornament, not an
// equal one in the bag.
TEST_F(Smithy, DoesNotTakeAPieceInTheBagForTheWornOne) {
    const auto washed = [](int value) {
        auto ornament = Equipment(220701, 3);
        ornament->OrnamentData = std::make_shared<Msg::OrnamentData>();
        Records::Add(ornament->OrnamentData->NAttr).Value = value;
        return ornament;
    };
    Game::Get<CharacterDataController>().SetGuideFlag(-1);
    Bag(BagTag::Box, {Slot(4, washed(1))});
    Bag(BagTag::Equipbar, {Slot(7, washed(1))});
    Game::Get<EquipController>().SetBrought(PiecesOf(EquipOwner::kPlayer).front());
    engine::Node* page = Open<EquipMentWnd_Ornaments>()->gameObject();
    Click(page->Find("Function")->Child(1));
    Msg::L2C_BagUpdate worn;
    worn.BagTag = BagTag::Equipbar;
    worn.Info = {Slot(7, washed(2))};
    std::string bytes{C2L_RspBagUpdateCommand::kFirst, C2L_RspBagUpdateCommand::kSecond};
    worn.WriteTo(bytes);
    BufferReader reader(bytes);
    CommandHelper::Process(reader);
    Bag(BagTag::Box, {Slot(5, washed(1))});
    Click(page->Find("Button_Keep"));
    const auto question = [] { return Game::WindowsMgr().FindWindow<MessageBoxWnd>(); };
    ASSERT_TRUE(Until([&] { return question() && question()->IsVisible(); }));
    question()->OnConfirm();
    EXPECT_EQ(Asked<C2L_OrnamentWashSave>().BagTag, BagTag::Equipbar);
}

// The button sends one request until the reply has come. A refusal frees the button, and doesn't delay notices.
TEST_F(Smithy, StrengthensOneStepAtATime) {
    Say<L2C_RspItemSysCountUpdate>([](auto& push) {
        push.ItemId = 101001;
        push.Count = 100'000;
    });
    int holds = 0;
    Game::EventMgr().Subscribe<FightMainEvents::ChangeEquipStatsCanShowEvent>(
        [&](const auto& event) { holds += event.CanShow ? -1 : 1; });
    auto* window = Open<EquipMentForgingWnd>();
    const auto press = [&] { Click(window->gameObject()->Find("Btn")); };
    press();
    press();
    const auto request = Asked<C2L_EquipIntensify>();
    EXPECT_EQ(std::pair(request.BagTag, request.SrcIdx), std::pair(BagTag::Pack, 4)) << "the best one was chosen";
    EXPECT_EQ(holds, 1);
    Say<L2C_EquipIntensify>([](auto& reply) { reply.RetCode = 7; });
    EXPECT_EQ(holds, 0);
    press();
    EXPECT_EQ(Asked<C2L_EquipIntensify>().SrcIdx, 4);

    // Each step's own result is told, also when the next step or another piece comes before its effect has ended.
    const auto answer = [](int success) { Say<L2C_EquipIntensify>([=](auto& reply) { reply.Success = success; }); };
    Tips();
    answer(0);
    for (const int next : {2, 1}) {  // 2 is neither failure nor success: nothing is told
        press();
        Asked<C2L_EquipIntensify>();
        answer(next);
    }
    EXPECT_EQ(holds, 1);
    const auto pieces = window->gameObject()->Find("EquipElem")->GetAllBelow<engine::Button>();
    Click(pieces.at(1)->node());
    EXPECT_EQ(holds, 0);
    EXPECT_THAT(Tips(), ElementsAre("强化失败！", "强化成功！"));

    press();
    Asked<C2L_EquipIntensify>();
    Game::WindowsMgr().CloseWindow<EquipMentForgingWnd>();
    EXPECT_EQ(holds, 0);
}

TEST_F(Smithy, AnnouncesEveryFifthStep) {
    Bag(BagTag::Pack, {});
    for (const auto& [level, isFifth] : {std::pair(3, false), {4, true}, {5, false}}) {
        auto hat = Equipment(kHat, 3);
        hat->EquipData->Slv = level;
        Bag(BagTag::Box, {Slot(4, hat)});
        const auto* window = Open<EquipMentForgingWnd>();
        EXPECT_EQ(window->gameObject()->Find("ExtraTipsText")->ActiveSelf(), isFifth) << level;
        Game::WindowsMgr().CloseWindow<EquipMentForgingWnd>();
    }
}

TEST_F(Smithy, BeginsWithThePieceThatIsBrought) {
    Say<L2C_RspItemSysCountUpdate>([](auto& push) {
        push.ItemId = 101001;
        push.Count = 100'000;
    });
    for (const auto& piece : {InBag(0), WornPiece(EquipOwner::kPlayer, 2), WornPiece(kFollower, 2)}) {
        Game::Get<EquipController>().SetBrought(piece);
        Click(Open<EquipMentForgingWnd>()->gameObject()->Find("Btn"));
        const auto request = Asked<C2L_EquipIntensify>();
        EXPECT_EQ((PiecePlace{request.BagTag, request.SrcIdx, request.Rid}), PlaceOf(*piece));
        Say<L2C_EquipIntensify>([](auto& reply) { reply.RetCode = 7; });
        Game::WindowsMgr().CloseWindow<EquipMentForgingWnd>();
    }
}

// The page updates one part in each frame: a change that comes between two frames is shown as well.
TEST_F(Smithy, ShowsWhoIsHiredWhileAPieceChanges) {
    auto* window = Open<EquipMentForgingWnd>();
    const auto* owners = window->gameObject()->Find("Owners")->Get<engine::RecyclingList>();
    const int before = owners->Count();
    Say<C2L_RspBagUpdateCommand>([](auto& push) { push.Info = {Slot(4, Equipment(kHat, 1))}; });
    Say<L2C_RetinueListUpdateCommand>([](auto& update) {
        update.Rltype = Msg::RListType::AddRetinue;
        update.RetinueData = Follower(kFollower + 1, 2002);
    });
    for (int frame = 0; frame < 4; ++frame) Frame();
    EXPECT_EQ(owners->Count(), before + 1);
}

// The request to recast is sent when the effect ends, for the piece that was chosen when the button was pressed.
TEST_F(Smithy, RecastsThePieceThatWasMeant) {
    constexpr int kStone = 109001;
    Say<C2L_RspBagUpdateCommand>([](auto& push) { push.Info = {Slot(9, Piece(kStone), 99)}; });
    auto* window = Open<EquipMentWnd_Recast>();
    const auto pieces = window->gameObject()->Find("Pieces")->GetAllBelow<engine::Button>();
    const auto press = [&](size_t piece) {
        Click(pieces.at(piece)->node());
        Click(window->gameObject()->Find("Btn"));
    };
    press(0);
    Click(pieces.at(1)->node());
    const auto request = Asked<C2L_BagEquipWash>();
    EXPECT_EQ(std::pair(request.BagTag, request.SrcIdx), std::pair(BagTag::Pack, 4));
    Say<L2C_BagEquipWash>();
    Frame();
    EXPECT_TRUE(window->gameObject()->Find("EquipItem")->ActiveSelf());  // the newly chosen piece stays chosen

    press(1);
    Say<C2L_RspBagUpdateCommand>([](auto& push) { push.Info = {Slot(4)}; });  // the chosen piece is gone
    for (int frame = 0; frame < 12; ++frame) Frame(0.1f);
    press(1);
    for (int frame = 0; frame < 12; ++frame) Frame(0.1f);
    EXPECT_EQ(Asked<C2L_BagEquipWash>().SrcIdx, 5);
    Say<L2C_BagEquipWash>();
    Frame();

    press(1);
    Bag(BagTag::Box, {Slot(6, Equipment(kBow, 2)), Slot(8, Equipment(kSpear, 3)), Slot(9, Piece(kStone), 99)});
    for (int frame = 0; frame < 12; ++frame) Frame(0.1f);
    EXPECT_EQ(Asked<C2L_BagEquipWash>().SrcIdx, 8) << "it lies elsewhere by now";
}

// During the effect before a recast, another request is answered and a gift comes: a second press pays nothing more.
TEST_F(Smithy, RecastsOnce) {
    Say<C2L_RspBagUpdateCommand>([](auto& push) { push.Info = {Slot(9, Piece(109001), 99)}; });
    engine::Node* window = Open<EquipMentWnd_Recast>()->gameObject();
    Click(window->Find("Pieces")->GetAllBelow<engine::Button>().at(1)->node());
    Click(window->Find("Btn"));
    Game::Get<BagController>().ReqBag(BagTag::Pack);
    Bag(BagTag::Pack, {Slot(4, Equipment(kHat, 4)), Slot(5, Piece(109001))});
    Frame();
    Click(window->Find("Btn"));
    for (int frame = 0; frame < 24; ++frame) Frame(0.1f);
    EXPECT_EQ(AllAsked<C2L_BagEquipWash>().size(), 1u);
}

// The list begins with the best gems. A stack fills several sockets, by a request for each. If the stack gets smaller,
// sockets for which no gem is left are emptied.
TEST_F(Smithy, TriesOnlyGemsThatAreThere) {
    constexpr int kForAttack = 111041, kBetter = 111043;
    auto hat = Equipment(kHat, 2);
    for (int socket = 0; socket < 2; ++socket) Records::Add(hat->EquipData->GemInfo).GemType = 2;
    Bag(BagTag::Equipbar, {Slot(1, hat)});
    const auto have = [](int count) {
        Say<L2C_RspItemSysPackUpdate>(
            [=](auto& push) { push.Slot = {SysSlot(8, count ? Piece(kBetter) : nullptr, count)}; });
        Frame();
    };
    Say<L2C_RspSysItemPack>([](auto& reply) { reply.Slot = {SysSlot(7, Piece(kForAttack), 1)}; });
    have(3);
    Game::Get<CharacterDataController>().SetGuideFlag(-1);  // no guide covers the window
    engine::Node* window = Open<EquipMentMosaic>()->gameObject();
    const auto gems = window->Find("Gems")->GetAllBelow<engine::Button>();
    EXPECT_EQ(TextOf(gems.at(0)->node(), "Text_Time"), "Lv.3");
    for (int socket = 0; socket < 2; ++socket) TryGem(gems.at(0)->node());
    Click(window->Find("MosaicBtn"));
    for (int socket = 0; socket < 2; ++socket) {
        const auto request = Asked<C2L_EquipInlay>();
        ASSERT_EQ(request.InlayData.size(), 1u);
        EXPECT_EQ(std::pair(request.InlayData[0]->ToIdx, request.InlayData[0]->GemIdx), std::pair(socket, int64_t{8}));
    }

    const auto isTried = [&](const char* socket) { return window->Find(socket)->Find("Cancel")->ActiveSelf(); };
    EXPECT_TRUE(isTried("Gem_1") && isTried("Gem_2"));
    have(1);
    EXPECT_TRUE(isTried("Gem_1") && !isTried("Gem_2"));
    have(0);
    EXPECT_FALSE(isTried("Gem_1") || window->Find("MosaicBtn")->ActiveSelf());
}

// One of the tried gems is just being sold: the others are not set without it.
TEST_F(Smithy, SetsAllTriedGemsOrNone) {
    auto hat = Equipment(kHat, 2);
    for (int socket = 0; socket < 3; ++socket) Records::Add(hat->EquipData->GemInfo).GemType = 2;
    Bag(BagTag::Equipbar, {Slot(1, hat)});
    Say<L2C_RspSysItemPack>([](auto& reply) {
        reply.Slot = {SysSlot(7, Piece(111041), 1), SysSlot(8, Piece(111043), 3)};
    });
    Game::Get<CharacterDataController>().SetGuideFlag(-1);  // no guide covers the window
    engine::Node* window = Open<EquipMentMosaic>()->gameObject();
    const auto gems = window->Find("Gems")->GetAllBelow<engine::Button>();
    for (const size_t gem : {1, 0, 0}) TryGem(gems.at(gem)->node());
    std::vector<std::shared_ptr<Msg::SysPackSellData>> sold;
    Records::Add(sold).Idx = 7;
    Game::Get<ItemSysCountController>().ReqItemSysPackSell(Msg::SysItemBagTag::Gem, sold);
    Click(window->Find("MosaicBtn"));
    EXPECT_THAT(AllAsked<C2L_EquipInlay>(), IsEmpty());
}

}  // namespace

}  // namespace VurHotfixRunTime
