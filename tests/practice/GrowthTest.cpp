/*
 * Checks how a character and its follower grow stronger through equipment, ornaments, skills,
 * grades and later lives. Many tests go through the server: console orders give levels and goods,
 * a request does the deed, and the state is read anew and compared with what was read before.
 * Others call the functions of the practice server directly on items and attributes they make
 * themselves, where exact numbers can be checked without a client. One test fills the bag inside
 * the server and then lets the client use it. Deeds that must fail are tried as well, since a
 * refusal may neither cost nor change anything.
 */
#include "practice/Character.h"
#include "practice/Pieces.h"
#include "practice/PracticeClient.h"
#include "protocol/BagCommands.h"
#include "protocol/Items.h"
#include "protocol/Retinue.h"
#include "protocol/RetinueCommands.h"
#include "protocol/Skill.h"
#include "protocol/SkillCommands.h"
#include "protocol/TopGradeCommands.h"
#include "protocol/TransferCommands.h"
#include "protocol/Units.h"
#include "tables/catalogue/DarkGolden.h"
#include "tables/catalogue/Equipment.h"

using namespace VurHotfixRunTime;
using Msg::BagTag;

namespace {

class GrowthTest : public OneCharacterTest {
protected:
    // Asks the server at each call and returns shared slots, so cells read earlier can serve as
    // the state before a deed.
    std::vector<std::shared_ptr<Msg::Slot>> Cells(BagTag tag) const {
        return client->Request<C2L_ReqBagCommand, C2L_RspBagCommand>([&](auto& request) { request.BagTag = tag; })
            ->Bag->Info;
    }
};

}  // namespace

TEST_F(GrowthTest, StrengthensWhileThereIsCopperAndGivesSomeBack) {
    const auto before = Cells(BagTag::Equipbar).front();
    const auto strengthen = [&](BagTag tag, int place) {
        return client->Request<C2L_EquipIntensify, L2C_EquipIntensify>([&](auto& request) {
            request.BagTag = tag;
            request.SrcIdx = place;
        });
    };
    const int copper = Enter(*client, character->PlayerId)->GameMoney->CopperVal;
    EXPECT_EQ(strengthen(BagTag::Equipbar, before->Index)->Success, 1);
    const auto after = Cells(BagTag::Equipbar).front();
    EXPECT_EQ(after->Item->EquipData->Slv, 1);
    // Each attribute names its value after the next step; the step must bring just what was
    // promised.
    EXPECT_EQ(after->Item->EquipData->BaseAttr[0]->Value, before->Item->EquipData->BaseAttr[0]->NextValue);
    const int left = Enter(*client, character->PlayerId)->GameMoney->CopperVal;
    EXPECT_LT(left, copper);
    // The first step is already done above, so three more that succeed make 4. The loop ends at
    // the first refusal, and the bound of 100 fails the test if none comes.
    int steps = 1;
    while (strengthen(BagTag::Equipbar, before->Index)->RetCode == 0) ASSERT_LT(++steps, 100);
    EXPECT_EQ(Cells(BagTag::Equipbar).front()->Item->EquipData->Slv, steps);  // the refused step changed nothing

    // The piece has to lie in the box to be recycled. It gets a new place there, so it is searched
    // by its level, and EquipData is checked first because other goods have none.
    client->Send<C2L_BagTakeOffEquip>([&](auto& request) { request.SrcIdx = before->Index; });
    const auto box = Cells(BagTag::Box);
    const auto piece = std::ranges::find_if(
        box, [](const auto& slot) { return slot->Item->EquipData && slot->Item->EquipData->Slv > 0; });
    ASSERT_NE(piece, box.end());
    const auto recovered =
        client->Request<C2L_EquipRecycle, L2C_EquipRecycle>([&](auto& request) { request.SrcIdx = (*piece)->Index; });
    // The recycling may be refused; only if it succeeds must something come back.
    if (recovered->RetCode == 0) {
        EXPECT_FALSE(recovered->Oitem.empty());
    }
}

TEST_F(GrowthTest, StrengtheningBringsAttributesAndTakesOnlyThemBack) {
    constexpr int kCap = 202300, kQuality = 4;
    const auto cap = practice::MakeItem(kCap, kQuality);
    // The first name refers to the list inside the cap and follows each change; the second is a
    // copy of the list as it was found.
    const auto& lines = cap->EquipData->ExtraAttr;
    const auto found = lines;
    for (int level = 1; level <= 20; ++level) {
        practice::SetLevel(*cap, level);
        // Each fifth level adds one line: none at 1 to 4, one at 5, four at 20.
        EXPECT_EQ(lines.size(), found.size() + static_cast<size_t>(level) / 5);
    }
    // Back at level 0 just the added lines must be gone, and the ones found at first must remain
    // in their order.
    practice::SetLevel(*cap, 0);
    EXPECT_EQ(lines, found);
}

TEST_F(GrowthTest, EnoughOfASuitGivesMoreThanItsPieces) {
    constexpr int kSuit = 6;  // the quality of suits
    std::vector<practice::Bag::Slot> worn;
    Msg::UnitAttr own, together, apart;
    // The percentages are reckoned from these attributes, which stay as they are while the two
    // sums are filled.
    own.MaxHp = 10'000;
    for (const int id : {202300, 203300, 204300}) {
        worn.push_back(std::make_shared<Msg::Slot>());
        worn.back()->Item = practice::MakeItem(id, kSuit);
        // Each piece is added in a list of its own, so no suit is seen and only the pieces count.
        // The call below adds all three at once.
        practice::AddWorn(apart, own, {worn.back()});
    }
    practice::AddWorn(together, own, worn);
    // Both sums hold the same three pieces, so the difference is the suit's alone: 5% of 10,000 is
    // 500.
    EXPECT_EQ(together.MaxHp, apart.MaxHp + 500) << "five percent";
}

TEST_F(GrowthTest, DarkGoldAndAWholeSuitHelpInFights) {
    constexpr int kSuit = 6, kMask = 210250, kCoat = 203300;  // the quality of suits; two items
    std::vector<practice::Bag::Slot> worn;
    const auto wear = [&](int id, int quality = -1) {
        worn.push_back(std::make_shared<Msg::Slot>());
        worn.back()->Item = practice::MakeItem(id, quality);
    };
    for (const int id : {201301, 202300, kCoat, 204300, 205300}) wear(id, kSuit);
    // Five pieces of the suit are not enough; the sixth, put on next, completes it.
    EXPECT_FALSE(practice::GearOf(worn, 1010).hasBell);
    wear(206300, kSuit);
    EXPECT_TRUE(practice::GearOf(worn, 1010).hasBell);
    wear(kMask);
    practice::SetLevel(*worn.back()->Item, 20);
    // Rates are in ten-thousandths: eight percent is 800, and level 20 doubles it to 1,600.
    EXPECT_EQ(practice::GearOf(worn).Of(practice::Gear::SoftensCrits), 1'600) << "eight percent, twice as much by now";
}

TEST_F(GrowthTest, FivePiecesOfAnyKindMakeABetterOne) {
    // Keeps one item for each pair of level and quality; if several rows fit, the last one stands.
    // Quality ends at 3, so a better one exists for each result.
    std::map<std::pair<int, int>, int> kinds;
    for (const auto& row : EquipBaseNewManager::instance().Rows())
        if (row.part == 2 && row.quality <= 3) kinds[{row.levelLimit, row.quality}] = row.id;
    for (const auto& [kind, id] : kinds) {
        const auto& [level, quality] = kind;
        std::vector<int32_t> places;
        server->Do([&] {
            practice::Bag box(*server->Find(character->PlayerId), BagTag::Box);
            while (!box.Cells().empty()) box.Remove(box.Cells().front()->Index, box.Cells().front()->Count);
            for (int piece = 0; piece < 5; ++piece) box.Add(practice::MakeItem(id, quality), 1);
            // The places are read only when all five pieces are in. They are written from inside
            // the server's call and used by the request after it.
            for (const auto& slot : box.Cells()) places.push_back(slot->Index);
        });
        const auto mixed =
            client->Request<C2L_EquipMix, L2C_EquipMix>([&](auto& request) { request.EquipIdx = places; });
        ASSERT_EQ(mixed->RetCode, 0) << "level " << level << ", quality " << quality;
        EXPECT_EQ(mixed->Oitem.front()->Item->EquipData->Quality, quality + 1);
    }
}

TEST_F(GrowthTest, MeltsPiecesOnce) {
    std::vector<int32_t> places;
    // Takes up to three pieces of equipment. Ornaments have EquipData too, so they are left out by
    // their own data.
    for (const auto& slot : Cells(BagTag::Box))
        if (slot->Item->EquipData && !slot->Item->OrnamentData && places.size() < 3) places.push_back(slot->Index);
    const auto melt = [&] {
        return client->Request<C2L_EquipMelting, L2C_EquipMelting>([&](auto& request) { request.EquipIdx = places; });
    };
    const auto melted = melt();
    EXPECT_EQ(melted->RetCode, 0);
    EXPECT_FALSE(melted->Oitem.empty());
    // The same places are sent again. The pieces are gone, so nothing may be paid for them.
    EXPECT_NE(melt()->RetCode, 0);
}

// Washing an ornament offers five sets of new attributes, each with the locked one in its place; the player may take
// one of these sets.
TEST_F(GrowthTest, WashesOrnamentsAroundLockedLines) {
    using Type = Msg::OrnamentWashBatchType;
    Command("give 220701");
    Command("give 109002 100");
    // Looks the ornament up at each call, so it shows the lines as they are after the last deed.
    // Without an ornament it returns a slot with no item, which the first assertion below catches.
    const auto ornament = [&] {
        for (const auto& slot : Cells(BagTag::Box))
            if (slot->Item->OrnamentData) return slot;
        return std::make_shared<Msg::Slot>();
    };
    const auto ask = [&](Type type, int index = 0) {
        return client->Request<C2L_OrnamentBatchWash, L2C_OrnamentBatchWash>([&](auto& request) {
            request.Type = type;
            request.SrcIdx = ornament()->Index;
            // One index fills both fields: for Lock it is the number of the line, for Save the
            // number of the set that is taken.
            request.LAttrIdx = request.BAttrIdx = index;
            request.IsLock = true;
        });
    };
    ASSERT_TRUE(ornament()->Item);
    EXPECT_THAT(ask(Type::Info)->Lock, testing::ElementsAre(false, false));
    EXPECT_NE(ask(Type::Save)->RetCode, 0) << "there is no result yet";
    EXPECT_NE(ask(Type::Lock, 2)->RetCode, 0);
    EXPECT_THAT(ask(Type::Lock, 0)->Lock, testing::ElementsAre(true, false));
    const auto washed = ask(Type::Wash);
    ASSERT_EQ(washed->BAttr.size(), 5u);
    const auto locked = ornament()->Item->OrnamentData->OAttr.front();
    for (const auto& result : washed->BAttr) {
        EXPECT_EQ(result->NAttr.front()->Id, locked->Id);
        EXPECT_EQ(result->NAttr.front()->Value, locked->Value);
        // The new line may not be of the same kind as the locked one.
        EXPECT_NE(result->NAttr.back()->Id, locked->Id);
    }
    // Sets count from 0, so this takes the fourth. The ornament must then have the line of that
    // set, and the offered sets are gone.
    EXPECT_EQ(ask(Type::Save, 3)->RetCode, 0);
    EXPECT_EQ(ornament()->Item->OrnamentData->OAttr.back()->Value, washed->BAttr[3]->NAttr.back()->Value);
    EXPECT_TRUE(ask(Type::Info)->BAttr.empty());
    // The first line is still locked, so with the second one both are.
    ask(Type::Lock, 1);
    EXPECT_NE(ask(Type::Wash)->RetCode, 0) << "nothing is left to wash";
}

// Strengthening an ornament of level 50 costs three times as much as one of level 10, so it raises the attributes three
// times as much.
TEST_F(GrowthTest, AnOrnamentOfAHighLevelIsWorthItsPrice) {
    constexpr int kLevel10 = 220701, kLevel50 = 220704, kEveryKind = 100;
    const auto lines = [](int ornament) {
        // Asks for far more lines than are needed, so that the two ornaments can be compared kind
        // by kind.
        return practice::RollLines(*OrnamentsBaseManager::instance().Find(ornament, 1), kEveryKind);
    };
    std::map<int, int> low, high;
    // The rise that one step of strengthening brings: a line of 10 whose next value is 12 gives 2,
    // so the ornament of level 50 must give 6.
    for (const auto& line : lines(kLevel10)) low[line->Id] = line->NextValue - line->Value;
    for (const auto& line : lines(kLevel50)) high[line->Id] = line->NextValue - line->Value;
    // Without lines the loop below would check nothing and the test would pass.
    ASSERT_FALSE(low.empty());
    // A kind that the higher ornament lacks is entered with 0, so it fails here if the lower one
    // rises in it.
    for (const auto& [kind, step] : low) EXPECT_EQ(high[kind], 3 * step) << kind;
}

TEST_F(GrowthTest, DressesAFollowerAndTeachesIt) {
    const auto follower =
        client->Request<C2L_RetinueListInfoCommand, L2C_RetinueListInfoCommand>()->RetinueList.front();
    // Remains -1 if the piece is not in the box, so the assertion stops the test before a wrong
    // place is sent.
    int place = -1;
    for (const auto& slot : Cells(BagTag::Box))
        if (slot->Item->EquipData && slot->Item->ItemId == 202000) place = slot->Index;
    ASSERT_GE(place, 0);
    const auto worn = client->Request<C2L_RetinueTakeOnEquipCommand, L2C_RetinueListUpdateCommand>([&](auto& request) {
        request.RId = follower->RId;
        request.SrcIdx = place;
    });
    EXPECT_EQ(worn->Rltype, Msg::RListType::UpdateEquip);
    // Dressing brings two messages of the same type: the reply about the equipment, then one with
    // the new strength.
    EXPECT_GT(client->Receive<L2C_RetinueListUpdateCommand>()->FightVal, follower->FightVal);
    // A follower rises no higher than his master, so the master's level has to be raised before
    // the teaching.
    Command("level 20");
    const auto taught = client->Request<C2L_RetinueLvUpCommand, L2C_RetinueListUpdateCommand>([&](auto& request) {
        request.RId = follower->RId;
        request.ItemId = 104001;
        request.Num = 10;
    });
    EXPECT_EQ(taught->Rltype, Msg::RListType::UpdateLv);
    EXPECT_GT(taught->Level, 1u);
}

// A follower's level unlocks places for traits. A locked trait stays when the other traits are changed.
TEST_F(GrowthTest, AFollowersLockedTraitsStay) {
    Command("level 40");
    Command("give 104004 120");
    Command("give 104201 20");
    // Read anew at each use, because the sent orders below bring their results only into the
    // server's state.
    const auto follower = [&] {
        return client->Request<C2L_RetinueListInfoCommand, L2C_RetinueListInfoCommand>()->RetinueList.front();
    };
    const int64_t rid = follower()->RId;
    EXPECT_EQ(follower()->Character.size(), 1u);
    client->Send<C2L_RetinueLvUpCommand>([&](auto& request) {
        request.RId = rid;
        request.ItemId = 104004;
        request.Num = 120;
    });
    ASSERT_EQ(follower()->Level, 40u) << "his master's";
    // Starts with one trait and has three places at level 40. They count from 0, so the new ones
    // are 1 and 2.
    ASSERT_EQ(follower()->Character.size(), 3u);
    const auto change = [&](int place, bool isChange) {
        client->Send<C2L_RetinueCharacterChangeCommand>([&](auto& request) {
            request.RId = rid;
            request.Idx = place;
            request.IsChange = isChange;
        });
    };
    // The two new places are filled first, with IsChange off; only then is there a trait to lock
    // in place 1 and one to change in place 2.
    change(1, false);
    change(2, false);
    client->Send<C2L_RetinueCharacterLockCommand>([&](auto& request) {
        request.RId = rid;
        request.Idx = 1;
        request.Lock = true;
    });
    const auto before = follower()->Character;
    change(2, true);
    const auto after = follower()->Character;
    // Place 0 is not locked here, yet it must stay too, because the change was asked for place 2
    // alone.
    for (const size_t kept : {0, 1}) EXPECT_EQ(after[kept]->Cid, before[kept]->Cid);
    EXPECT_NE(after[2]->Cid, before[2]->Cid);
}

TEST_F(GrowthTest, TrainsASkillUpToTheHallsLimit) {
    Command("level 10");
    Command("give 101001 1000000");
    const int skill = Enter(*client, character->PlayerId)->SkillInfo->SkillInfo.front()->SkillId;
    int last = 0;
    for (int lesson = 0; lesson < 100; ++lesson) {
        const auto reply = client->Request<C2L_ReqSkillTraining, L2C_RspSkillTraining>(
            [&](auto& request) { request.SkillId = skill; });
        // The refusal ends the lessons, so the level kept is that of the last lesson that
        // succeeded. The bound of 100 keeps the loop finite; a hall without a limit would show in
        // a wrong level.
        if (reply->Result != 0) break;
        last = reply->Level;
    }
    EXPECT_EQ(last, 2);  // the limit of a hall of level 1
}

TEST_F(GrowthTest, AResetGradeGivesEverythingBack) {
    Command("give 136001 3");
    // The points are read after the gift and before one is spent, so both later readings are
    // measured against them.
    const auto before = client->Request<C2L_TopGradeInfoCommand, L2C_TopGradeInfoCommand>();
    EXPECT_EQ((client->Request<C2L_TopGradeAttrLvUpCommand, L2C_TopGradeAttrLvUpCommand>()->RetCode), 0);
    EXPECT_EQ((client->Request<C2L_TopGradeInfoCommand, L2C_TopGradeInfoCommand>()->Point), before->Point - 1);
    // The refused reset may give nothing back. With the powder the same request returns the one
    // thing that was spent, and the points stand where they stood before.
    EXPECT_NE((client->Request<C2L_TopGradeAttrResetCommand, L2C_TopGradeAttrResetCommand>()->RetCode), 0)
        << "no powder";
    Command("give 102004 1");
    const auto back = client->Request<C2L_TopGradeAttrResetCommand, L2C_TopGradeAttrResetCommand>();
    ASSERT_EQ(back->Oitem.size(), 1u);
    EXPECT_EQ(back->Oitem[0]->Item->ItemId, 136001);
    EXPECT_EQ((client->Request<C2L_TopGradeInfoCommand, L2C_TopGradeInfoCommand>()->Point), before->Point);
}

TEST_F(GrowthTest, ExperienceAtTheHighestLevelBringsGrades) {
    Command("level 80");
    const auto grades = [&] { return client->Request<C2L_TopGradeInfoCommand, L2C_TopGradeInfoCommand>(); };
    const int points = grades()->Point;
    Command("give 101004 450000");
    // Two grades take 400,000 of the 450,000, so 50,000 remain towards the next, and each grade
    // brings one point.
    EXPECT_EQ(std::tuple(grades()->Lv, grades()->Exp, grades()->Point), std::tuple(2, 50'000, points + 2));
    const auto before = Enter(*client, character->PlayerId);
    EXPECT_EQ(before->Level, 80u);
    EXPECT_EQ(before->NorAttr->TopGrade, 2u);

    constexpr int kDefence = 2;
    Command("give 136001 1");
    client->Request<C2L_TopGradeAttrLvUpCommand, L2C_TopGradeAttrLvUpCommand>(
        [](auto& request) { request.Idx = kDefence; });
    // The earlier entry was read when the grades had come but no point had been spent, so the rise
    // comes from the defence alone.
    EXPECT_GT(Enter(*client, character->PlayerId)->UnitAttr->Defense, before->UnitAttr->Defense);
}

TEST_F(GrowthTest, AnHeirWearsWhatHisFormerLifeCould) {
    constexpr int kCrown = 202300;
    Command("level 80");
    Command("give 101004 450000");
    client->Send<C2L_TransferTriggerCommand>([](auto& request) { request.UnitId = 1020; });
    EXPECT_EQ(client->Receive<L2C_TransferTriggerCommand>()->RetCode, 0);
    const auto heir = Enter(*client, character->PlayerId);
    // SaveLv is not set in the request, so the heir begins at level 1, while HisLevel keeps the 80
    // of his former life.
    EXPECT_EQ(heir->Level, 1u);
    EXPECT_EQ(heir->HisLevel, 80) << "dungeons stay open";
    EXPECT_EQ(heir->NorAttr->TopGrade, 0u) << "others see his level";
    // Given only after the transfer, so that it is the heir at level 1 who puts it on.
    Command("give 202300 1");
    for (const auto& slot : Cells(BagTag::Box))
        if (slot->Item->ItemId == kCrown)
            client->Send<C2L_BagTakeOnEquip>([&](auto& request) { request.SrcIdx = slot->Index; });
    const auto worn = Cells(BagTag::Equipbar);
    EXPECT_TRUE(std::ranges::any_of(worn, [](const auto& slot) { return slot->Item->ItemId == kCrown; }));
    Command("level 80");
    // The grades were hidden and not lost: at the highest level the heir shows both again without
    // new experience.
    EXPECT_EQ(Enter(*client, character->PlayerId)->NorAttr->TopGrade, 2u);
}

TEST_F(GrowthTest, ALaterLifeHasASkillOfItsOwn) {
    constexpr int kSpecial = 101006, kHeirs = 101008;
    // Enters again at each call, since the list of skills comes with the entry.
    const auto skills = [&] {
        const auto entered = Enter(*client, character->PlayerId);
        std::vector<int> known;
        for (const auto& skill : entered->SkillInfo->SkillInfo) known.push_back(skill->SkillId);
        return known;
    };
    Command("level 80");
    Command("give 101002 200");
    EXPECT_THAT(skills(), testing::Contains(kSpecial));
    client->Send<C2L_TransferTriggerCommand>([](auto& request) {
        request.UnitId = 1010;
        // Keeps the level, unlike the transfer in the test before. The goods 101002 are given for
        // it beforehand.
        request.SaveLv = true;
    });
    EXPECT_EQ(client->Receive<L2C_TransferTriggerCommand>()->RetCode, 0);
    const auto now = skills();
    EXPECT_THAT(now, testing::Contains(kHeirs));
    // The heir's skill takes the place of the special one; having both would be wrong.
    EXPECT_THAT(now, testing::Not(testing::Contains(kSpecial)));
}

TEST_F(GrowthTest, ABreakOfTheLineOffersNoFurtherLife) {
    const auto isOffered = [&] {
        return client->Request<C2L_TransferInfoCommand, L2C_TransferInfoCommand>()->CanTransfer;
    };
    Command("level 80");
    Command("give 101002 200");
    EXPECT_TRUE(isOffered());
    client->Request<C2L_TransferTriggerCommand, L2C_TransferTriggerCommand>([](auto& request) {
        request.UnitId = 1010;
        request.SaveLv = true;
    });
    // Stands for a client that comes back after its line broke. Right after a transfer this must
    // not offer the next one, while a full entry below offers it again.
    client->Request<C2L_ReEnterGame, L2C_ReEnterGame>([&](auto& request) { request.PlayerId = character->PlayerId; });
    EXPECT_FALSE(isOffered());
    Enter(*client, character->PlayerId);
    EXPECT_TRUE(isOffered());
}

// A promised rate is added to attributes that are rates; other attributes rise by this part of their value, at least by
// 1.
TEST(Attributes, RiseByWhatIsPromised) {
    using Type = Msg::EAttributeType;
    Msg::UnitAttr own;
    own.MinAttack = 200;
    own.MaxAttack = 300;
    own.Agility = 9;
    own.Dodge = 8;
    own.Crit = 410;
    own.PressureRes = 100;
    // The sum starts as a copy, and the rates are reckoned from the unchanged original, so one
    // line does not raise what another has added.
    Msg::UnitAttr sum = own;
    const auto add = [&](Type type, int value, bool isRate) {
        practice::AddLine(sum, own, static_cast<int>(type), value, isRate);
    };
    add(Type::MinAttack, 600, true);
    add(Type::Agility, 500, true);
    add(Type::Dodge, 600, true);
    add(Type::Crit, 500, true);
    add(Type::PressureRes, -500, true);
    add(Type::Penetration, 5, false);
    // A rate of 600 is 6%: 200 gains 12 and 300 gains 18. A line for the lower attack raises the
    // upper one as well.
    EXPECT_EQ(std::pair(sum.MinAttack, sum.MaxAttack), std::pair(212u, 318u));
    // 5% of 9 is less than 1, so the least rise of 1 applies.
    EXPECT_EQ(sum.Agility, 10u);
    // Dodge is a rate in whole percents: 600 adds 6, and 8 + 6 = 14. Crit is kept in the same unit
    // as the line, so 410 + 500 = 910.
    EXPECT_EQ(sum.Dodge, 14u);
    EXPECT_EQ(sum.Crit, 910u);
    // 100 - 500 would fall below zero, which an unsigned attribute cannot hold, so it stops at 0.
    EXPECT_EQ(sum.PressureRes, 0u);
    // A line that is not a rate is added as it is, here to an attribute that was 0.
    EXPECT_EQ(sum.Penetration, 5u);
}

TEST(SkillBar, HoldsEachSkillOnceInItsOrder) {
    std::vector<std::shared_ptr<Msg::SkillSlot>> bar;
    for (const auto& [skill, slot] : {std::pair(101001, 0), {101003, 2}, {101002, 1}, {101004, 2}, {101001, 3}})
        practice::PlaceSkill(bar, skill, slot);
    std::vector<std::pair<int, int>> places;
    for (const auto& place : bar) places.emplace_back(place->Slot, place->SkillId);
    // Skill 101004 pushes 101003 out of slot 2, and 101001 moves from slot 0 to 3 and leaves slot
    // 0 without an entry. The bar is sorted by slot, although 101002 was placed in slot 1 after
    // slot 2 was filled.
    EXPECT_THAT(places, testing::ElementsAre(std::pair(1, 101002), std::pair(2, 101004), std::pair(3, 101001)));
}
