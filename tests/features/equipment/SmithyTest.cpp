// The smith: his requests name the piece that the player sees, and nothing is asked for that cannot be.
#include "features/FeatureFixture.h"
#include "features/Followers.h"
#include "features/Items.h"
#include "features/equipment/EquipName.h"
#include "features/equipment/PiecePlace.h"
#include "features/equipment/PutOn.h"
#include "features/equipment/smithy/EquipMentForgingWnd.h"
#include "features/equipment/smithy/Strengthening.h"
#include "framework/Records.h"
#include "protocol/BagCommands.h"
#include "protocol/ItemSysCountCommands.h"
#include "protocol/TaskCommands.h"
#include "support/Answers.h"
#include "ui/items/ItemData.h"

namespace VurHotfixRunTime {

namespace {

using Msg::BagTag;
using testing::ElementsAre;
using testing::IsEmpty;

constexpr int kHat = 202300, kBow = 201206, kSpear = 201301;  // from level 35; for another class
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
    EXPECT_THAT(Tips(), ElementsAre("等级不足，无法穿戴！")) << "a bow for another class";
    PutOn(InBag(3), EquipOwner::kPlayer);
    EXPECT_THAT(Tips(), ElementsAre("当前无法进行该操作！")) << "the request names a cell of the main bag";

    // A strengthened piece can hand its levels on: only the answer puts the new one on.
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
}

// The button answers once until the reply came; a refusal frees it and holds nothing back.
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
    Game::WindowsMgr().CloseWindow<EquipMentForgingWnd>();
    EXPECT_EQ(holds, 0);
}

}  // namespace

}  // namespace VurHotfixRunTime
