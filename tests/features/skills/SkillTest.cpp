#include "engine/ui/RecyclingList.h"
#include "features/FeatureFixture.h"
#include "features/Items.h"
#include "features/character/CharacterDataController.h"
#include "features/remind/RemindController.h"
#include "features/skills/FightSkillWnd.h"
#include "features/skills/SkillController.h"
#include "features/skills/SkillHelper.h"
#include "features/skills/skillWndEvent.h"
#include "protocol/SkillCommands.h"
#include "protocol/TaskCommands.h"

namespace VurHotfixRunTime {

namespace {

using testing::ElementsAre;
using testing::IsEmpty;

// Skills of the sample tables: 101001 and on are for fights, 101011 and on for camps.
class Skills : public FeatureFixture {
protected:
    void SetUp() override {
        FeatureFixture::SetUp();
        Hear<skillWndEvent::AddSkillSlot>("added");
        Hear<skillWndEvent::DelSkillSlot>("removed");
        Hear<skillWndEvent::SkillTraining>("training");
        Hear<skillWndEvent::SkillInfo>("all");
        Say<L2C_RspTaskListCommand>();
        Enter(60, [](auto& data) {
            data.SkillInfo = std::make_shared<Msg::CharacterSkill>();
            for (const int id : {101001, 101002, 101011}) {
                data.SkillInfo->SkillInfo.push_back(std::make_shared<Msg::SkillData>());
                data.SkillInfo->SkillInfo.back()->SkillId = id;
                data.SkillInfo->SkillInfo.back()->Level = 5;
                data.SkillInfo->SkillInfo.back()->IsOpen = true;
            }
        });
    }
    static const Msg::CharacterSkill& Mine() {
        return *Game::Get<CharacterDataController>().CharacterData()->SkillInfo;
    }
    static void Put(int skillID, int slot, int result = 0) {
        Say<L2C_RspAddSkillToSlot>([=](auto& reply) {
            reply.Result = result;
            reply.SkillId = skillID;
            reply.Slot = slot;
        });
    }
    static void Take(int skillID) {
        Say<L2C_RspDelSkillSlot>([=](auto& reply) { reply.SkillId = skillID; });
    }
    static std::vector<std::pair<int, int>> Bar(const std::vector<std::shared_ptr<Msg::SkillSlot>>& bar) {
        std::vector<std::pair<int, int>> slots;
        for (const auto& slot : bar) slots.emplace_back(slot->Slot, slot->SkillId);
        return slots;
    }
};

TEST_F(Skills, GoIntoTheirBar) {
    Put(101001, 0);
    Put(101011, 0);
    Put(101003, 3);
    Put(101002, 0);
    Put(101001, 1, 10076);
    EXPECT_THAT(Bar(Mine().BattleSlot), ElementsAre(std::pair(3, 101003), std::pair(0, 101002)));
    EXPECT_THAT(Bar(Mine().CampSlot), ElementsAre(std::pair(0, 101011)));

    Say<L2C_RspDelSkillSlot>([](auto& reply) { reply.SkillId = 101003; });
    EXPECT_THAT(Bar(Mine().BattleSlot), ElementsAre(std::pair(0, 101002)));
    EXPECT_THAT(Heard(), ElementsAre("added", "added", "added", "added", "removed"));

    // The skill in the bar turns into another one.
    Say<L2C_CharacterSkillChange>([](auto& push) {
        push.SkillId = 101002;
        push.SkillInfo = std::make_shared<Msg::SkillData>();
        push.SkillInfo->SkillId = 101008;
    });
    EXPECT_THAT(Bar(Mine().BattleSlot), ElementsAre(std::pair(0, 101008)));
    EXPECT_EQ(Mine().SkillInfo[1]->SkillId, 101008);
    EXPECT_THAT(Heard(), ElementsAre("all"));
}

// Each place is emptied before another skill is put there. After a refusal, the skills go back to their old places.
TEST_F(Skills, ChangePlaces) {
    Connect();
    Put(101001, 1);
    Put(101002, 3);
    auto& skills = Game::Get<SkillController>();
    const auto takeOut = [&](int skillID) {
        EXPECT_EQ(Asked<C2L_ReqDelSkillSlot>().SkillId, skillID);
        Take(skillID);
    };
    const auto putIn = [&](int skillID, int slot, int result = 0) {
        const auto request = Asked<C2L_ReqAddSkillToSlot>();
        EXPECT_EQ(std::pair(request.SkillId, request.Slot), std::pair(skillID, slot));
        Put(skillID, slot, result);
    };
    skills.MoveSkill(101001, 3);
    Tips();
    skills.MoveSkill(101002, 2);  // not sent: the first move is not done yet
    EXPECT_THAT(Tips(), testing::SizeIs(1)) << "he reads why";
    takeOut(101001);
    takeOut(101002);
    putIn(101002, 1);
    putIn(101001, 3);
    EXPECT_FALSE(skills.IsChanging());
    EXPECT_THAT(Bar(Mine().BattleSlot), ElementsAre(std::pair(1, 101002), std::pair(3, 101001)));

    skills.MoveSkill(101001, 1);
    takeOut(101001);
    takeOut(101002);
    putIn(101002, 3, 10076);
    putIn(101001, 3);
    putIn(101002, 1);
    EXPECT_FALSE(skills.IsChanging());
    EXPECT_THAT(Bar(Mine().BattleSlot), ElementsAre(std::pair(3, 101001), std::pair(1, 101002)));

    // A later refusal does not undo a move that went well.
    skills.MoveSkill(101001, 0);
    takeOut(101001);
    putIn(101001, 0);
    Put(101003, 4, 10076);
    EXPECT_FALSE(skills.IsChanging());
    EXPECT_THAT(Bar(Mine().BattleSlot), ElementsAre(std::pair(1, 101002), std::pair(0, 101001)));

    // The client waits for a late answer; a player who presses again is told so.
    skills.MoveSkill(101001, 2);
    Frame(3.1f);
    Tips();
    skills.MoveSkill(101002, 3);
    EXPECT_THAT(Tips(), testing::SizeIs(1));
    skills.PutSkill(101003, 4);
    EXPECT_THAT(Tips(), testing::SizeIs(1));
    takeOut(101001);
    putIn(101001, 2);
    EXPECT_THAT(Bar(Mine().BattleSlot), ElementsAre(std::pair(1, 101002), std::pair(2, 101001)));
}

// An answer that puts a skill into a place takes it out of its old place.
TEST_F(Skills, LieInOnePlaceOnly) {
    Put(101001, 3);
    Put(101001, 4);
    EXPECT_THAT(Bar(Mine().BattleSlot), ElementsAre(std::pair(4, 101001)));
}

// The last skill stays in the fight's bar: without any skill the player could choose nothing.
TEST_F(Skills, LeaveTheFightBarButForTheLastOne) {
    Connect();
    Put(101001, 0);
    Put(101002, 1);
    const auto takeOut = [page = Open<FightSkillWnd>()](const char* place) {
        Click(page->gameObject()->Find(place)->Find("SkillCancel"));
    };
    Tips();
    takeOut("position1");
    takeOut("position2");  // not sent before the answer has come
    EXPECT_EQ(Asked<C2L_ReqDelSkillSlot>().SkillId, 101001);
    Say<L2C_RspDelSkillSlot>([](auto& reply) { reply.SkillId = 101001; });
    Frame();
    Tips();
    takeOut("position2");
    EXPECT_THAT(Tips(), ElementsAre("战斗中至少需要一个技能！"));
}

TEST_F(Skills, TellTheirLevelOnlyUntilTheyAreOpen) {
    engine::Node* page = Open<FightSkillWnd>()->gameObject();
    const auto isTold = [&](int skill) {
        Click(page->Find<engine::RecyclingList>("Content")->CellAt(skill));
        return page->Find("SkillLimit")->ActiveInHierarchy();
    };
    EXPECT_FALSE(isTold(0));
    EXPECT_TRUE(isTold(2));
}

TEST_F(Skills, AreTrained) {
    const auto train = [](auto& reply, int level) {
        reply.SkillId = 101001;
        reply.Level = level;
        reply.Exp = 30;
    };
    Say<L2C_RspSkillTraining>([&](auto& reply) { train(reply, 6); });
    EXPECT_THAT(Tips(), ElementsAre("操作成功！"));
    EXPECT_EQ(Mine().SkillInfo[0]->Level, 6);
    Say<L2C_RspSkillTrainingHangUp>([](auto& reply) {
        reply.SkillId = 101001;
        reply.FinishTime = 99;
    });
    EXPECT_EQ(Mine().Hangup->FinishTime, 99);
    EXPECT_THAT(Tips(), ElementsAre("操作成功！"));
    Say<L2C_RspSkillExp>([&](auto& reply) {
        train(reply, 7);
        reply.Result = 10082;
    });
    EXPECT_THAT(Tips(), ElementsAre("技能经验异常！"));
    EXPECT_EQ(Mine().SkillInfo[0]->Level, 6);
    Say<L2C_RspSkillExp>([&](auto& reply) { train(reply, 7); });
    EXPECT_EQ(Mine().SkillInfo[0]->Level, 7);
    EXPECT_EQ(Mine().Hangup->SkillId, 0);
    EXPECT_THAT(Tips(), ElementsAre("训练成果已领取！"));
    EXPECT_THAT(Heard(), ElementsAre("training", "training", "training"));
}

// Two windows may ask to train the same skill: the second request is not sent before the first one is answered.
TEST_F(Skills, AreTrainedOnceBeforeTheAnswer) {
    auto& skills = Game::Get<SkillController>();
    const int asked = Requests::Count();
    for (int window = 0; window < 2; ++window) skills.ReqSkillTraining(101001);
    EXPECT_FALSE(skills.ReqSkillTrainingHangUp(101001, 0));
    EXPECT_EQ(Requests::Count(), asked + 1);
    Say<L2C_RspSkillTraining>([](auto& reply) { reply.SkillId = 101001; });
    EXPECT_TRUE(skills.ReqSkillTrainingHangUp(101001, 0));
}

TEST_F(Skills, MarkABarWithRoom) {
    const auto isMarked = [](Build_Child bar) {
        Game::Get<SkillController>().InitializeData();
        return Game::Get<RemindController>().GetRemindState(Build_Bubble::Skill, bar);
    };
    EXPECT_TRUE(isMarked(Build_Child::Subset_0) && isMarked(Build_Child::Subset_1));
    Put(101011, 2);
    Put(101001, 0);
    EXPECT_TRUE(isMarked(Build_Child::Subset_0));
    EXPECT_FALSE(isMarked(Build_Child::Subset_1));
    Put(101002, 1);
    EXPECT_FALSE(isMarked(Build_Child::Subset_0));
}

TEST_F(Skills, SayWhatTheyDo) {
    EXPECT_EQ(SkillHelper::GetSkillDes(101001, 1), "对敌方2个位置的目标造成95%的伤害。");
    EXPECT_EQ(SkillHelper::GetSkillNum(101001, 1, 1, -1), "86");
    EXPECT_EQ(SkillHelper::GetSkillNum(101001, 1, 3, -1), "5.5%");
    for (const int desType : {0, 5, 6, 9, 15})
        EXPECT_EQ(SkillHelper::GetSkillNum(101001, 1, desType, -1), "") << desType;
    EXPECT_EQ(SkillHelper::GetSkillDes(1, 1), "");

    std::vector<engine::Node*> marks;
    for (int mark = 0; mark < 4; ++mark) {
        marks.push_back(engine::Node::Create("mark", screen));
        marks.back()->SetActive(false);
    }
    SkillHelper::SetSkillAims(marks, {}, {0, 2, 9}, {1});
    EXPECT_EQ(std::ranges::count_if(marks, &engine::Node::ActiveSelf), 1);
    EXPECT_TRUE(marks[1]->ActiveSelf());
}

}  // namespace

}  // namespace VurHotfixRunTime
