/*
 * Feeds invented server answers to the skill controller and the skill windows, then checks what
 * they make of them: the character's data, the requests sent, the messages shown, the events
 * raised and the nodes on the screen. SetUp enters a player whose character data the tests share
 * with the controller, so an answer given by Say shows in Mine and in an open window. Heard and
 * Tips empty their records when read, so a bare Tips() clears old messages before the ones a test
 * counts. Moving a skill in the fight bar takes several requests, and the tests answer them in the
 * order in which the client must ask. Slots and list cells count from 0, while node names such as
 * position1 and SkillItem[1] count from 1.
 */
#include "engine/ui/RecyclingList.h"
#include "features/FeatureFixture.h"
#include "features/Items.h"
#include "features/character/CharacterDataController.h"
#include "features/remind/RemindController.h"
#include "features/skills/FightSkillWnd.h"
#include "features/skills/SkillController.h"
#include "features/skills/SkillHelper.h"
#include "features/skills/SkillTariningBoxWnd.h"
#include "features/skills/SkillWnd_CampSkill.h"
#include "features/skills/TipsFightSkillWnd.h"
#include "features/skills/TrainingSkillWnd.h"
#include "features/skills/skillWndEvent.h"
#include "protocol/HeartBeatCommands.h"
#include "protocol/SkillCommands.h"
#include "protocol/TaskCommands.h"
#include "support/Seen.h"

namespace VurHotfixRunTime {

namespace {

using testing::ElementsAre;
using testing::HasSubstr;

// Skills of the sample tables: 101001 and on are for fights, 101011 and on for camps.
class Skills : public FeatureFixture {
protected:
    // The player is at level 60, far above the skills' level 5, so the player's own level does not
    // hold training back unless a test enters again with a lower one.
    void SetUp() override {
        FeatureFixture::SetUp();
        Hear<skillWndEvent::AddSkillSlot>("added");
        Hear<skillWndEvent::DelSkillSlot>("removed");
        Hear<skillWndEvent::SkillTraining>("training");
        Hear<skillWndEvent::SkillInfo>("all");
        Say<L2C_RspTaskListCommand>();
        Enter(60, [](auto& data) {
            data.SkillInfo = std::make_shared<Msg::CharacterSkill>();
            // Tests rely on this order: SkillInfo[0] is 101001 and SkillInfo[1] is 101002. Skill
            // 101003 is left out on purpose of the list, so it serves as the skill not yet learnt.
            data.SkillInfo->SkillInfo = {Skill(101001, 5), Skill(101002, 5), Skill(101011, 5)};
        });
    }
    // Looks the data up anew at each call, so that a check after an answer, or after another
    // Enter, reads the present state. Do not keep the reference across an Enter, which brings new
    // SkillInfo.
    static const Msg::CharacterSkill& Mine() {
        return *Game::Get<CharacterDataController>().CharacterData()->SkillInfo;
    }
    // Plays the server's answer and not the player's wish, so no request needs to come before it.
    // A result other than 0 is a refusal, which must leave the bars as they are.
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
    // Makes a new object at each call, so a level changed by one answer cannot leak into another
    // test through a shared pointer.
    static std::shared_ptr<Msg::SkillData> Skill(int id, int level) {
        auto skill = std::make_shared<Msg::SkillData>();
        skill->SkillId = id;
        skill->Level = level;
        skill->IsOpen = true;
        return skill;
    }
    // Lets the hall teach skills up to twice this level.
    static void Hall(int level) { HaveBuildings({{Msg::BuildType::Training, level}}); }
    // The time is in milliseconds, the unit of kMinute, and is compared with the FinishTime of a
    // training.
    static void SetTime(int64_t now) {
        Say<L2C_RspGameServerTimeClock>([=](auto& reply) { reply.ServerTime = now; });
    }
    // Opens the page on which skills train by themselves.
    static void OpenHangUps() {
        // Level 4 lets skills grow to 8, so those of level 5 still have room. The 20000 coins
        // cover even the dearest training of the price window, 16000.
        Hall(4);
        OwnMoney(20'000, 0);
        SetTime(kNow);
        Open<TrainingSkillWnd>();
        Click(NodeAt("Tags/Tab[2]"));
    }
    // Lets a skill train by itself until a time.
    static void HangUp(int skill, int64_t end) {
        Say<L2C_RspSkillTrainingHangUp>([=](auto& reply) {
            reply.SkillId = skill;
            reply.FinishTime = end;
        });
        // Drops the message of success, so that a test's next look at the tips finds just what its
        // own step caused.
        Tips();
    }
    // Gives pairs of slot and skill in the order of the stored list, not sorted by slot. Expected
    // values must therefore follow the order in which skills were put in.
    static std::vector<std::pair<int, int>> Bar(const std::vector<std::shared_ptr<Msg::SkillSlot>>& bar) {
        std::vector<std::pair<int, int>> slots;
        for (const auto& slot : bar) slots.emplace_back(slot->Slot, slot->SkillId);
        return slots;
    }
    // The latest time set in these tests is kNow + 21 minutes, which is minute 31 of the first
    // hour.
    static constexpr int64_t kMinute = 60'000, kNow = 10 * kMinute;  // no new hour begins during a test
};

// The kind of skill chooses the bar: 101001 and 101011 both go to slot 0 and do not disturb each
// other, because one lies in the fight bar and the other in the camp bar.
TEST_F(Skills, GoIntoTheirBar) {
    Put(101001, 0);
    Put(101011, 0);
    Put(101003, 3);
    // Slot 0 is taken by 101001, which has to give way. The old entry goes and the new one is
    // appended, so the list reads slot 3 first and then slot 0.
    Put(101002, 0);
    Put(101001, 1, 10076);
    EXPECT_THAT(Bar(Mine().BattleSlot), ElementsAre(std::pair(3, 101003), std::pair(0, 101002)));
    EXPECT_THAT(Bar(Mine().CampSlot), ElementsAre(std::pair(0, 101011)));

    Say<L2C_RspDelSkillSlot>([](auto& reply) { reply.SkillId = 101003; });
    EXPECT_THAT(Bar(Mine().BattleSlot), ElementsAre(std::pair(0, 101002)));
    // Five answers came for adding, but "added" is heard four times: the refused one raises no
    // event.
    EXPECT_THAT(Heard(), ElementsAre("added", "added", "added", "added", "removed"));

    // The skill in the bar turns into another one.
    Say<L2C_CharacterSkillChange>([](auto& push) {
        push.SkillId = 101002;
        push.SkillInfo = std::make_shared<Msg::SkillData>();
        push.SkillInfo->SkillId = 101008;
    });
    // The new skill takes over both the slot and the position in the skill list. Reading Heard
    // above emptied the record, so "all" stands alone below.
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
    // Checks one request and then answers it, which lets the controller go on to its next step. A
    // request out of order fails here, at the step where it happens.
    const auto takeOut = [&](int skillID) {
        EXPECT_EQ(Asked<C2L_ReqDelSkillSlot>().SkillId, skillID);
        Take(skillID);
    };
    const auto putIn = [&](int skillID, int slot, int result = 0) {
        const auto request = Asked<C2L_ReqAddSkillToSlot>();
        EXPECT_EQ(std::pair(request.SkillId, request.Slot), std::pair(skillID, slot));
        Put(skillID, slot, result);
    };
    // A swap: 101001 lies in slot 1 and 101002 in slot 3. Both are taken out first, then 101002
    // goes into the freed slot 1 and 101001 into slot 3.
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

    // The same swap backwards, but the server refuses 101002 in slot 3. By then both skills are
    // out of the bar, so two more requests must bring 101001 back to 3 and 101002 back to 1, or
    // the player would lose them from the bar.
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
    // Slot 0 is empty, so one removal and one addition are enough. With the move finished, the
    // refusal of 101003 below must not set off a way back to slot 1.
    takeOut(101001);
    putIn(101001, 0);
    Put(101003, 4, 10076);
    EXPECT_FALSE(skills.IsChanging());
    EXPECT_THAT(Bar(Mine().BattleSlot), ElementsAre(std::pair(1, 101002), std::pair(0, 101001)));

    // The client waits for a late answer; a player who presses again is told so.
    skills.MoveSkill(101001, 2);
    // More than three seconds pass without an answer, and the move still counts as under way. Both
    // MoveSkill and PutSkill then give a message, and the late answers complete the first move as
    // if nothing had happened.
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
    // The control is looked up by the name of its place at each click: position1 is slot 0 with
    // 101001, position2 is slot 1 with 101002.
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
    // Now 101002 is alone in the bar, so the same click that would take out a skill ends in a
    // message.
    takeOut("position2");
    EXPECT_THAT(Tips(), ElementsAre("战斗中至少需要一个技能！"));
}

// Cell 0 is 101001, which the player has, and cell 2 is 101003, which he has not learnt. The level
// needed is shown for the second alone.
TEST_F(Skills, TellTheirLevelOnlyUntilTheyAreOpen) {
    engine::Node* page = Open<FightSkillWnd>()->gameObject();
    const auto isTold = [&](int skill) {
        Click(page->Find<engine::RecyclingList>("Content")->CellAt(skill));
        return page->Find("SkillLimit")->ActiveInHierarchy();
    };
    EXPECT_FALSE(isTold(0));
    EXPECT_TRUE(isTold(2));
}

// Follows one skill through training by hand, training by itself, a refused claim and a granted
// one. An answer with a Result other than 0 must change neither the level nor the training under
// way.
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
    // The refused answer carried level 7, yet the level stays at 6.
    EXPECT_EQ(Mine().SkillInfo[0]->Level, 6);
    Say<L2C_RspSkillExp>([&](auto& reply) { train(reply, 7); });
    EXPECT_EQ(Mine().SkillInfo[0]->Level, 7);
    // Taking the result ends the training: SkillId 0 means that no skill trains by itself.
    EXPECT_EQ(Mine().Hangup->SkillId, 0);
    EXPECT_THAT(Tips(), ElementsAre("训练成果已领取！"));
    // Four answers came, but the refused one raises no event.
    EXPECT_THAT(Heard(), ElementsAre("training", "training", "training"));
}

// Two windows may ask to train the same skill: the second request is not sent before the first one is answered.
TEST_F(Skills, AreTrainedOnceBeforeTheAnswer) {
    auto& skills = Game::Get<SkillController>();
    const int asked = Requests::Count();
    for (int window = 0; window < 2; ++window) skills.ReqSkillTraining(101001);
    // Both ways of training share one wait, so a pending request for training by hand also blocks
    // this one, and the return value says so.
    EXPECT_FALSE(skills.ReqSkillTrainingHangUp(101001, 0));
    EXPECT_EQ(Requests::Count(), asked + 1);
    Say<L2C_RspSkillTraining>([](auto& reply) { reply.SkillId = 101001; });
    // The same call with the same arguments succeeds now, since the answer has ended the wait.
    EXPECT_TRUE(skills.ReqSkillTrainingHangUp(101001, 0));
}

TEST_F(Skills, MarkABarWithRoom) {
    const auto isMarked = [](Build_Child bar) {
        // InitializeData runs before each reading, so the mark is judged by what the bars hold at
        // that moment.
        Game::Get<SkillController>().InitializeData();
        return Game::Get<RemindController>().GetRemindState(Build_Bubble::Skill, bar);
    };
    EXPECT_TRUE(isMarked(Build_Child::Subset_0) && isMarked(Build_Child::Subset_1));
    Put(101011, 2);
    // Two fight skills are learnt and one lies in the bar, so the fight bar keeps its mark. The
    // single camp skill is placed, so the camp bar loses its own.
    Put(101001, 0);
    EXPECT_TRUE(isMarked(Build_Child::Subset_0));
    EXPECT_FALSE(isMarked(Build_Child::Subset_1));
    Put(101002, 1);
    // The bar still has empty places, but no learnt skill is left to fill them. Room alone does
    // not earn a mark.
    EXPECT_FALSE(isMarked(Build_Child::Subset_0));
}

TEST_F(Skills, AreListedWithWhatTheyDoNowAndNext) {
    Connect();
    Hall(4);
    OwnMoney(9'000, 0);
    Open<FightSkillWnd>();
    EXPECT_EQ(Reads("SkillItem[1]/Text_Name") + " " + Reads("SkillItem[1]/Text_Level"), "横戟 Lv.5");
    EXPECT_EQ(Reads("SkillItem[1]/Exp"), "0/1500");
    EXPECT_EQ(Reads("SkillItem[3]/LockLevel"), "3级解锁");
    EXPECT_FALSE(Sees("SkillItem[3]/Exp") || Sees("SkillItem[3]/Alert"));
    EXPECT_TRUE(Sees("SkillItem[1]/Alert") && Sees("SkillItem[1]/Select"));
    // The damage is 95% at level 1 and grows by 3 a level here: 95 + 4 * 3 = 107 at level 5, and
    // 110 at the next.
    EXPECT_EQ(Reads("SkillInfo"), "对敌方2个位置的目标造成107%的伤害。");
    EXPECT_EQ(Reads("NextInfo"), "对敌方2个位置的目标造成110%的伤害。");
    EXPECT_TRUE(Sees("NextCaption"));
    EXPECT_EQ(Reads("Skilldetailed/SkillName") + " " + Reads("Skilldetailed/SkillLevel"), "横戟 Lv.5");
    EXPECT_TRUE(Sees("SkillItem[3]/Lock") && !Sees("SkillItem[1]/Lock"));
    EXPECT_EQ(Pictures(NodeAt("SkillItem[3]/Image_Icon")), "-skill_shield");
    // What the player owns stands before the price.
    EXPECT_EQ(Reads("Skilldetailed/Cost/Num"), "9000/5000");
    EXPECT_TRUE(Sees("SkillGoal/Enemy/Link1"));
    EXPECT_FALSE(Sees("SkillLimit") || Sees("Cooldown"));
    // The window stays open: 4000 coins are less than the price of 5000, so the mark must vanish
    // as soon as the money changes.
    OwnMoney(4'000, 0);
    EXPECT_FALSE(Sees("SkillItem[1]/Alert")) << "the player cannot pay";

    Click(NodeAt("SkillItem[3]"));
    EXPECT_EQ(Reads("SkillLimit"), "3级解锁");
    EXPECT_EQ(Reads("Cooldown"), "冷却：2回合");
    // A skill not yet learnt cannot be trained, so the level that opens it stands in place of
    // button, price and next effect.
    EXPECT_FALSE(Sees("Skilldetailed/Button") || Sees("Skilldetailed/Cost") || Sees("NextInfo"));
    EXPECT_FALSE(Sees("SkillItem[1]/Select"));
}

// The third skill opens, and the first one has learnt all that the hall teaches.
TEST_F(Skills, AreShownAsTheyGrow) {
    Connect();
    Hall(4);
    OwnMoney(4'000, 0);
    Open<FightSkillWnd>();
    Click(NodeAt("SkillItem[3]"));
    Say<L2C_SkillOpenNotify>([](auto& push) {
        push.Skill = std::make_shared<Msg::CharacterSkill>();
        // Level 8 is exactly the limit of a level 4 hall, and 101003 is new to the player. The
        // open window must take up both without being opened again.
        push.Skill->SkillInfo = {Skill(101001, 8), Skill(101003, 2)};
    });
    EXPECT_FALSE(Sees("SkillLimit") || Sees("SkillItem[3]/Lock"));
    EXPECT_EQ(Reads("SkillItem[3]/Text_Level"), "Lv.2");
    EXPECT_EQ(Reads("Skilldetailed/Cost/Num"), "4000/800");
    EXPECT_TRUE(Sees("SkillGoal/Self") && !Sees("SkillGoal/Enemy"));
    EXPECT_EQ(Pictures(NodeAt("Skilldetailed/Image_Icon")), "skill_shield");
    Click(NodeAt("Skilldetailed/Button"));
    EXPECT_EQ(Asked<C2L_ReqSkillTraining>().SkillId, 101003);
    Say<L2C_RspSkillTraining>([](auto& reply) {
        reply.SkillId = 101003;
        reply.Level = 2;
        reply.Exp = 20;
    });
    EXPECT_EQ(Reads("SkillItem[3]/Exp") + " " + Reads("Skilldetailed/SkillExp"), "20/300 20/300");
    // At the limit the text replaces the numbers and the bar is drawn full, although the skill has
    // no experience to show for it.
    Click(NodeAt("SkillItem[1]"));
    EXPECT_EQ(Reads("Skilldetailed/SkillExp"), "技能已达当前等级上限！");
    EXPECT_THAT(Looks("Skilldetailed/SkillExp"), HasSubstr("100%"));
    EXPECT_FALSE(Sees("Skilldetailed/Button") || Sees("Skilldetailed/Cost") || Sees("NextCaption") || Sees("NextInfo"));
    // The limit rises to 10, so the skill of level 8 can be trained again once the window is
    // opened anew.
    Hall(5);
    Open<FightSkillWnd>();
    EXPECT_TRUE(Sees("Skilldetailed/Button"));
    Say<L2C_RspSkillTraining>([](auto& reply) {
        reply.SkillId = 101001;
        // The level is taken as the server tells it, even above the hall's 10. At 11 the row says
        // that the skill is complete.
        reply.Level = 11;
    });
    EXPECT_EQ(Reads("SkillItem[1]/Exp"), "已满级");
}

// The hall's limit and the player's own level are different reasons.
TEST_F(Skills, TellWhyTheyCannotBeTrained) {
    // WhyNotTrained gives the number of a text, or 0 when nothing stands in the way.
    const auto why = [](int skill) {
        return CommonHelper::GetTranslate(Game::Get<SkillController>().WhyNotTrained(skill));
    };
    // A hall of level 2 teaches up to 4, and the skill is already at 5. With level 4 the limit is
    // 8 and the reason falls away.
    Hall(2);
    EXPECT_EQ(why(101001), "技能已达当前等级上限！");
    Hall(4);
    EXPECT_EQ(Game::Get<SkillController>().WhyNotTrained(101001), 0);
    EXPECT_EQ(why(101003), "该技能尚未学会！");
    Say<L2C_RspSkillTrainingHangUp>([](auto& reply) { reply.SkillId = 101002; });
    EXPECT_EQ(why(101002), "该技能正在挂机训练中！");
    // Player and skill are both at level 5. Being equal is enough to stop the training, and the
    // reason named is the player's level, not the hall's.
    Enter(5, [](auto& data) {
        data.SkillInfo = std::make_shared<Msg::CharacterSkill>();
        data.SkillInfo->SkillInfo = {Skill(101001, 5)};
    });
    EXPECT_EQ(why(101001), "技能等级不能超过角色等级！");
}

// In a later life, a new skill stands in the place of the class's special skill.
TEST_F(Skills, ChangeWithAnotherLife) {
    const auto group = [] { return Game::Get<SkillController>().FightSkills(); };
    // This order is also the order of the rows: the third row, SkillItem[3], is 101003.
    EXPECT_THAT(group(), ElementsAre(101001, 101002, 101003, 101004, 101005, 101006));
    Enter(60, [](auto& data) {
        data.NorAttr = std::make_shared<Msg::NorAttr>();
        data.NorAttr->TransferCount = 1;
        data.SkillInfo = std::make_shared<Msg::CharacterSkill>();
        data.SkillInfo->SkillInfo = {Skill(101001, 5), Skill(101008, 1)};
    });
    // Skill 101008 takes the sixth place from 101006, and the others keep theirs.
    EXPECT_THAT(group(), ElementsAre(101001, 101002, 101003, 101004, 101005, 101008));
}

TEST_F(Skills, LeaveNothingInThePlaceThatTheyLeft) {
    Put(101001, 0);
    Open<FightSkillWnd>();
    EXPECT_EQ(Reads("position1"), "Lv.5 横戟");
    EXPECT_TRUE(Sees("position1/SkillCancel") && !Sees("position1/SkillAdd") && Sees("SkillItem[1]/Config"));
    EXPECT_TRUE(Sees("position2/SkillAdd") && !Sees("position2/SkillCancel"));
    // An empty place glows while a learnt skill is still outside the bar; here that is 101002.
    EXPECT_TRUE(Sees("position2/E_ui_skill_ready") && Sees("position3/E_ui_skill_ready"));
    Put(101002, 1);
    EXPECT_TRUE(Sees("position2/E_ui_skill_learned"));
    EXPECT_FALSE(Sees("E_ui_skill_ready")) << "no skill is left for the other places";
    Take(101001);
    EXPECT_EQ(Reads("position1"), "");
    EXPECT_TRUE(Sees("position1/SkillAdd") && !Sees("position1/SkillCancel") && !Sees("SkillItem[1]/Config"));
    // Skill 101001 is free again, so each empty place checked here glows once more.
    EXPECT_TRUE(Sees("position1/E_ui_skill_ready") && Sees("position4/E_ui_skill_ready"));
    Tips();
    Click(NodeAt("position1/SkillAdd"));
    EXPECT_THAT(Tips(), testing::Contains("将技能图标拖到此处即可装备！"));
}

// The first and the last place of the fight bar keep their skills: the places between them exchange theirs.
TEST_F(Skills, AreDraggedOntoTheBar) {
    Connect();
    Put(101001, 0);
    Open<FightSkillWnd>();
    // Skill 101002 is not in the bar yet, so dropping it on position4 asks at once to add it to
    // slot 3.
    Drag(NodeAt("SkillItem[2]/Image_Icon"), NodeAt("position4/Image_Icon"));
    const auto put = Asked<C2L_ReqAddSkillToSlot>();
    EXPECT_EQ(std::pair(put.SkillId, put.Slot), std::pair(101002, 3));
    Put(101002, 3);
    Drag(NodeAt("position1/Image_Icon"), NodeAt("position2"));  // does nothing
    Drag(NodeAt("position4/Image_Icon"), NodeAt("position2"));
    // The drag from position1 asked for nothing, so the request found here is the one for 101002.
    // The new place, slot 1, is asked for after the old one is emptied.
    EXPECT_EQ(Asked<C2L_ReqDelSkillSlot>().SkillId, 101002);
    Take(101002);
    EXPECT_EQ(Asked<C2L_ReqAddSkillToSlot>().Slot, 1);
}

TEST_F(Skills, AreTrainedByHandOrByThemselves) {
    Connect();
    Hall(4);
    OwnMoney(20'000, 0);
    auto* window = Open<TrainingSkillWnd>();
    EXPECT_TRUE(Sees("Skilldetailed/Cost") && Sees("Skilldetailed/Button"));
    EXPECT_FALSE(Sees("HangUpBtn") || Sees("Warming"));
    Click(NodeAt("Skilldetailed/Button"));
    EXPECT_EQ(Asked<C2L_ReqSkillTraining>().SkillId, 101001);
    Say<L2C_RspSkillTraining>([](auto& reply) {
        reply.SkillId = 101001;
        // Brings the skill to the limit of the level 4 hall, which is why training by itself is
        // refused further down.
        reply.Level = 8;
    });
    EXPECT_THAT(Tips(), ElementsAre("操作成功！"));

    Click(NodeAt("Tags/Tab[2]"));
    EXPECT_FALSE(Sees("Skilldetailed/Cost") || Sees("Skilldetailed/Button"));
    EXPECT_TRUE(Sees("Warming"));
    EXPECT_EQ(Reads("HangUpBtn"), "挂机训练");
    Click(NodeAt("HangUpBtn"));
    EXPECT_THAT(Tips(), testing::SizeIs(1)) << "the hall teaches no more";
    EXPECT_FALSE(Sees("SkillTariningBoxWnd"));

    // Leaves the window on its second tab with the second skill chosen, to show that neither
    // choice survives closing it.
    Click(NodeAt("SkillItem[2]"));
    window->Close();
    Open<TrainingSkillWnd>();
    EXPECT_FALSE(Sees("HangUpBtn")) << "the window opens on its first tab";
    EXPECT_TRUE(Sees("SkillItem[1]/Select"));
}

TEST_F(Skills, TrainByThemselvesForAPrice) {
    Connect();
    OpenHangUps();
    Click(NodeAt("SkillItem[2]"));
    EXPECT_EQ(Reads("SkillWnd_Training/SkillName"), "破阵刺");
    Click(NodeAt("HangUpBtn"));
    // The window may take some frames to appear. ASSERT ends the test if it never does, since the
    // reads below would have nothing to look at.
    ASSERT_TRUE(Until([] { return Sees("SkillTariningBoxWnd/Type1"); }));
    ComeToRest();
    EXPECT_EQ(Reads("Type1"), "2小时 熟练度+500 X5000");
    EXPECT_EQ(Reads("Type3"), "8小时 熟练度+2000 X16000");
    EXPECT_TRUE(Sees("Type1/Checkmark"));
    EXPECT_EQ(Pictures(NodeAt("Type2/CostIcon")), "copper_coin");
    Click(NodeAt("Type3"));
    EXPECT_TRUE(Sees("Type3/Checkmark") && !Sees("Type1/Checkmark"));
    Click(NodeAt("SkillTariningBoxWnd/Button"));
    const auto request = Asked<C2L_ReqSkillTrainingHangUp>();
    // The types count from 0, so the third choice is sent as 2.
    EXPECT_EQ(std::pair(request.SkillId, request.HangUpType), std::pair(101002, 2));
    EXPECT_FALSE(Sees("SkillTariningBoxWnd"));
}

TEST_F(Skills, TrainByThemselvesOneAtATime) {
    Connect();
    OpenHangUps();
    HangUp(101002, kNow + 20 * kMinute);
    EXPECT_TRUE(Sees("SkillItem[2]/Tarining") && !Sees("SkillItem[1]/Tarining"));
    // The button speaks of the chosen skill, still the first one, and not of the one in training.
    // It therefore offers to train, and the click is answered by a message.
    EXPECT_EQ(Reads("HangUpBtn"), "挂机训练");
    Click(NodeAt("HangUpBtn"));
    EXPECT_THAT(Tips(), ElementsAre("已有其他技能正在挂机训练！"));

    // The player ends the training early.
    Click(NodeAt("SkillItem[2]"));
    EXPECT_EQ(Reads("HangUpBtn"), "取消训练");
    Click(NodeAt("HangUpBtn"));
    // The request to cancel goes out after the player has confirmed it.
    SayYes();
    Asked<C2L_ReqCancelSkillTrainingHangUp>();
    Say<L2C_RspCancelSkillTrainingHangUp>();
    EXPECT_FALSE(Sees("Tarining"));
    EXPECT_EQ(Reads("HangUpBtn"), "挂机训练");
}

// When the time is over, the player can take the result at once.
TEST_F(Skills, BringWhatTheyHaveLearntByThemselves) {
    Connect();
    OpenHangUps();
    Click(NodeAt("SkillItem[2]"));
    HangUp(101002, kNow + 20 * kMinute);
    EXPECT_EQ(Reads("HangUpBtn"), "取消训练");
    // One minute past the end of the training.
    SetTime(kNow + 21 * kMinute);
    // Twelve frames of 0.1 make 1.2 seconds, enough for one step of the countdown.
    for (int frame = 0; frame < 12; ++frame) Frame(0.1f);  // the countdown moves each second
    EXPECT_EQ(Reads("SkillItem[2]/Text_Time"), "已完成");
    EXPECT_EQ(Reads("HangUpBtn"), "领取");
    Click(NodeAt("HangUpBtn"));
    Asked<C2L_ReqSkillExp>();
    Say<L2C_RspSkillExp>([](auto& reply) {
        reply.SkillId = 101002;
        reply.Level = 6;
    });
    EXPECT_EQ(Reads("SkillItem[2]/Text_Level"), "Lv.6");
    EXPECT_FALSE(Sees("Tarining"));
    Say<L2C_SkillOpenNotify>([](auto& push) {
        push.Skill = std::make_shared<Msg::CharacterSkill>();
        // Changes the level of a known skill and brings a new one, 101003. The open page must show
        // both.
        push.Skill->SkillInfo = {Skill(101001, 1), Skill(101002, 7), Skill(101003, 1)};
    });
    EXPECT_EQ(Reads("SkillItem[2]/Text_Level") + Reads("SkillItem[3]/Text_Level"), "Lv.7Lv.1");
}

TEST_F(Skills, OfCampsTellTheirPrice) {
    Open<SkillWnd_CampSkill>();
    EXPECT_EQ(Reads("SkillItem[1]/Text_Level"), "Lv.5");
    EXPECT_EQ(Reads("CostDes"), "1");
    Click(NodeAt("SkillItem[2]"));
    // Name and price are read together: the second camp skill is not learnt, yet its price of 2 is
    // told.
    EXPECT_EQ(Reads("Skilldetailed/SkillName") + Reads("CostDes"), "巡夜2");
    EXPECT_EQ(Pictures(NodeAt("Skilldetailed/Image_Icon")), "skill_eye");
    EXPECT_THAT(Reads("SkillDes"), HasSubstr("铁壁"));
    EXPECT_THAT(Reads("FromDes"), HasSubstr("15级"));
    EXPECT_FALSE(Sees("SkillItem/Exp"));
}

TEST_F(Skills, HaveTips) {
    // The level comes from the caller and not from the player's data: 101002 is shown at level 3
    // although the player has it at 5.
    const auto show = [this](int skill, int level) {
        TipsHelper::ShowSkillTips(screen, skill, level, OpenBuildingType::SKill);
        EXPECT_TRUE(Until([] { return Sees("Tips_FightSkillWnd/NameText"); }));
        ComeToRest();
    };
    show(101002, 3);
    EXPECT_EQ(Reads("Tips_FightSkillWnd/NameText") + " " + Reads("Tips_FightSkillWnd/FightText"), "破阵刺 Lv.3");
    EXPECT_THAT(Reads("Tips_FightSkillWnd/SkillText"), HasSubstr("136%"));
    EXPECT_THAT(Reads("Tips_FightSkillWnd/CD"), HasSubstr("1"));
    EXPECT_TRUE(Sees("Tips_FightSkillWnd/SkillGoal/Enemy") && !Sees("Tips_FightSkillWnd/SkillGoal/Link1"));
    EXPECT_EQ(Pictures(NodeAt("Tips_FightSkillWnd/SkillIcon")), "skill_thrust");
    // A second tip must replace what the first one showed, including the cooldown line, which this
    // skill does not have.
    show(101001, 1);
    EXPECT_EQ(Pictures(NodeAt("Tips_FightSkillWnd/SkillIcon")), "skill_sweep");
    EXPECT_TRUE(Sees("Tips_FightSkillWnd/SkillGoal/Link1"));
    EXPECT_THAT(Reads("Tips_FightSkillWnd/SkillText"), HasSubstr("95%"));
    EXPECT_FALSE(Sees("Tips_FightSkillWnd/CD"));
}

TEST_F(Skills, SayWhatTheyDo) {
    EXPECT_EQ(SkillHelper::GetSkillDes(101001, 1), "对敌方2个位置的目标造成95%的伤害。");
    EXPECT_THAT(SkillHelper::GetSkillDes(101002, 1), AllOf(HasSubstr("130%"), HasSubstr("防御")));
    EXPECT_EQ(SkillHelper::GetSkillNum(101001, 1, 1, -1), "86");
    EXPECT_EQ(SkillHelper::GetSkillNum(101001, 1, 3, -1), "5.5%");
    // These types have no number to show for this skill, and the answer is an empty text. The same
    // holds for the description of an unknown skill below.
    for (const int desType : {0, 5, 6, 9, 15})
        EXPECT_EQ(SkillHelper::GetSkillNum(101001, 1, desType, -1), "") << desType;
    EXPECT_EQ(SkillHelper::GetSkillDes(1, 1), "");

    std::vector<engine::Node*> marks;
    for (int mark = 0; mark < 4; ++mark) {
        marks.push_back(engine::Node::Create("mark", screen));
        // The marks start switched off, so one found active afterwards was lit by SetSkillAims.
        marks.back()->SetActive(false);
    }
    // The number 9 lies beyond the four marks and must do no harm. In the end a single mark is
    // lit, marks[1].
    SkillHelper::SetSkillAims(marks, {}, {0, 2, 9}, {1});
    EXPECT_EQ(std::ranges::count_if(marks, &engine::Node::ActiveSelf), 1);
    EXPECT_TRUE(marks[1]->ActiveSelf());
}

}  // namespace

}  // namespace VurHotfixRunTime
