/*
 * Plays one character against the practice server and checks what becomes of goods and tasks:
 * things are sold, worn, looted, mixed and mailed, and tasks are offered, counted and rewarded.
 * Console orders first bring the character into the needed state, then a request does the deed and
 * its reply is checked. Other news comes as messages that the server sends by itself, and these
 * must be received in the order of the deeds that caused them. The character of the fixture keeps
 * the values from its first entry, so a new entry shows what a test has changed.
 */
#include "practice/PracticeClient.h"
#include "protocol/BagCommands.h"
#include "protocol/BuildCommands.h"
#include "protocol/ChapterCommands.h"
#include "protocol/ItemSysCountCommands.h"
#include "protocol/Items.h"
#include "protocol/MailCommands.h"
#include "protocol/RetinueCommands.h"
#include "protocol/TaskCommands.h"

using namespace VurHotfixRunTime;
using Msg::BagTag;

namespace {

constexpr int kRestOnce = 201;  // the task that leads to the tavern

// The helpers ask the server anew at each call. What they return is a picture of that moment, so a
// slot read before a sale still shows the old count after it.
class GoodsTest : public OneCharacterTest {
protected:
    std::shared_ptr<Msg::Bag> Bag(BagTag tag) const {
        return client->Request<C2L_ReqBagCommand, C2L_RspBagCommand>([&](auto& request) { request.BagTag = tag; })->Bag;
    }
    // Returns the first slot with this item, or null if there is none. The slot is shared, so it
    // outlives the reply in calls such as Find(*Bag(tag), item). Each slot must hold an item; the
    // emptied slots in bag updates do not, so such an update may not be passed here.
    static std::shared_ptr<Msg::Slot> Find(const Msg::Bag& bag, int item) {
        for (const auto& slot : bag.Info)
            if (slot->Item->ItemId == item) return slot;
        return nullptr;
    }
    // Treasure maps lie in a pack of their own with its own request, so Bag does not show them.
    std::vector<std::shared_ptr<Msg::SysItemSlot>> Maps() const {
        return client
            ->Request<C2L_ReqSysItemPack, L2C_RspSysItemPack>(
                [](auto& request) { request.BagTag = Msg::SysItemBagTag::Treasure; })
            ->Slot;
    }
};

}  // namespace

TEST_F(GoodsTest, SellsWhatIsThereAndOnlyOnce) {
    constexpr int kIron = 109001;
    const auto iron = Find(*Bag(BagTag::Box), kIron);
    ASSERT_TRUE(iron);
    // Each attempt aims at the place where the iron lay at the start, even after it has been sold.
    const auto sell = [&](int count) {
        return client->Request<C2L_BagSell, L2C_BagSell>([&](auto& request) {
            request.SellData.push_back(std::make_shared<Msg::SellData>());
            request.SellData.back()->SrcIdx = iron->Index;
            request.SellData.back()->Num = count;
        });
    };
    // Neither one piece too many nor a negative number may be sold, and the refusals may not touch
    // the stock: the sale of the full count has to succeed afterwards.
    EXPECT_NE(sell(iron->Count + 1)->RetCode, 0);
    EXPECT_NE(sell(-5)->RetCode, 0);
    const auto sold = sell(iron->Count);
    EXPECT_EQ(sold->RetCode, 0);
    // A piece brings 30 copper, so a stack of 4 would bring 120.
    EXPECT_EQ(sold->Count, 30 * iron->Count);
    EXPECT_NE(sell(1)->RetCode, 0);
    EXPECT_EQ(Find(*Bag(BagTag::Box), kIron), nullptr);
    // Compared with the copper at the first entry, so this also shows that the three refused sales
    // paid nothing.
    EXPECT_EQ(Enter(*client, character->PlayerId)->GameMoney->CopperVal, character->GameMoney->CopperVal + sold->Count);
}

TEST_F(GoodsTest, BetterEquipmentMakesTheCharacterStronger) {
    const auto box = Bag(BagTag::Box);
    const auto weapon = std::ranges::find_if(box->Info, [](const auto& slot) { return slot->Item->ItemId == 201001; });
    ASSERT_NE(weapon, box->Info.end());
    // Counted before the change: a new weapon takes the place of the old one, so the number of
    // worn pieces stays the same.
    const size_t worn = Bag(BagTag::Equipbar)->Info.size();
    client->Send<C2L_BagTakeOnEquip>([&](auto& request) { request.SrcIdx = (*weapon)->Index; });
    const auto notice = client->Receive<L2C_NotifyModifyCharacterDataCommand>();
    EXPECT_GT(notice->Data->FightVal, character->FightVal);
    EXPECT_EQ(Bag(BagTag::Equipbar)->Info.size(), worn);  // the old piece went back into the bag
}

// A client that follows the server's updates has all things in the same order as one that has just connected.
TEST_F(GoodsTest, TellsOfThingsInTheOrderInWhichItKeepsThem) {
    const auto indices = [&] {
        const auto box = Bag(BagTag::Box);
        std::vector<int> all;
        for (const auto& slot : box->Info) all.push_back(slot->Index);
        return all;
    };
    // This copy is kept up to date from the news alone and compared with the server's own list at
    // the end.
    auto held = indices();
    const auto weapon = Find(*Bag(BagTag::Box), 201001);
    ASSERT_TRUE(weapon);
    client->Send<C2L_BagTakeOnEquip>([&](auto& request) { request.SrcIdx = weapon->Index; });
    // The change of weapon touches two bags, so updates for other bags are passed over until that
    // for the box comes.
    auto news = client->Receive<C2L_RspBagUpdateCommand>();
    while (news->BagTag != BagTag::Box) news = client->Receive<C2L_RspBagUpdateCommand>();
    // A slot without an item has become empty and leaves the list, a known index keeps its place,
    // and a new one goes to the end. From 3, 5, 8 an emptied 5 leaves 3, 8; if 5 is filled again
    // later, the list is 3, 8, 5.
    for (const auto& slot : news->Info) {
        if (!slot->Item)
            std::erase(held, slot->Index);
        else if (!std::ranges::count(held, slot->Index))
            held.push_back(slot->Index);
    }
    EXPECT_EQ(held, indices());
}

// Food no longer spoils: the server clears dates in older bags, so that no tip calls food spoilt.
TEST_F(GoodsTest, FoodInOlderBagsLosesItsDate) {
    constexpr int kFish = 106105;
    client.reset();
    // The server must be down while the test opens its database, and the block below closes the
    // store again before Start.
    Stop();
    {
        practice::Store store(folder / "practice.db");
        practice::Records records(store);
        store.Begin();
        const auto bag =
            std::static_pointer_cast<Msg::L2C_Bag>(records.Of(character->PlayerId, Msg::L2C_Bag::kType, 0).message);
        // Find returns the slot that the record itself holds, so this changes the stored bag and
        // not a copy. Another date than 0 stands for an older bag.
        Find(*bag->Bag, kFish)->Item->FoodData->Overdue = 1;
        // Keep hands the changed record to the store and has to come before Commit, which ends the
        // transaction.
        records.Keep();
        store.Commit();
    }
    Start();
    client = Join(Login("hero"));
    Enter(*client, character->PlayerId);
    const auto food = Find(*Bag(BagTag::Box), kFish)->Item->FoodData;
    ASSERT_TRUE(food) << "who plays by himself finds it by that";
    EXPECT_EQ(food->Overdue, 0);
}

TEST_F(GoodsTest, TheConsoleGivesAndTakesAway) {
    constexpr int kIron = 109001;
    // The iron may not run out in between, since the slot that Find returns is read without a
    // check.
    const auto after = [&](const std::string& order) {
        Command(order);
        return Find(*Bag(BagTag::Box), kIron)->Count;
    };
    const int before = Find(*Bag(BagTag::Box), kIron)->Count;
    // The orders build on each other: 5 more, then 3 fewer makes 2 more, then one more because an
    // order without a number gives one, and at last 3 fewer, which is the count at the start.
    EXPECT_EQ(after("give 109001 5"), before + 5);
    EXPECT_EQ(after("give 109001 -3"), before + 2);
    EXPECT_EQ(after("for 阿雾 give 109001"), before + 3);
    EXPECT_EQ(after("give 109001--3"), before) << "as journeys say it";
}

TEST_F(GoodsTest, AFullPackKeepsTheBestLoot) {
    constexpr int kIron = 109001;
    Command("passed 1001");
    Command("loot 18");
    client->Request<C2L_PveBattleFastCommand, L2C_PveBattleFastCommand>(
        [](auto& request) { request.InstanceID = 1001; });
    // Has to be looked at before the gathering below: only the two together show that the iron was
    // left out at first and then brought into the pack, with none remaining in the gharry.
    EXPECT_FALSE(Find(*Bag(BagTag::Pack), kIron));
    client->Send<C2L_ReqBagGatherCommand>([](auto& request) { request.IsSave = true; });
    EXPECT_TRUE(Find(*Bag(BagTag::Pack), kIron));
    EXPECT_FALSE(Find(*Bag(BagTag::Gharry), kIron));
}

TEST_F(GoodsTest, HandsOutATasksRewardOnce) {
    const auto tasks = client->Request<C2L_ReqTaskListCommand, L2C_RspTaskListCommand>();
    ASSERT_EQ(tasks->MainTask.size(), 1u);
    const int first = tasks->MainTask[0]->TaskId;
    // Hands in the same task each time, so the last call tries to get the reward a second time.
    const auto submit = [&] {
        return client->Request<C2L_ReqTaskSubmitCommand, L2C_RspTaskUpdateCommand>(
            [&](auto& request) { request.TaskId = first; });
    };
    EXPECT_NE(submit()->RetCode, 0);  // the task is not done yet
    Command("win 901");
    // State 1 means that the task is done. The news has the same type as the reply to a
    // submission, so it is taken before the next one is sent.
    EXPECT_EQ(client->Receive<L2C_RspTaskUpdateCommand>()->TaskInfo->State, 1);
    const auto next = submit();
    EXPECT_EQ(next->RetCode, 0);
    EXPECT_EQ(next->TaskInfo->TaskId, first + 1);
    const auto errand = client->Receive<L2C_RspTaskUpdateCommand>();
    EXPECT_EQ(errand->TaskId, kRestOnce) << "the tavern is open by now";
    EXPECT_EQ(errand->OptType, Msg::TaskOptType::Add);
    EXPECT_NE(submit()->RetCode, 0);
    const auto now = Enter(*client, character->PlayerId);
    // The task pays 500 copper. This is read after the repeated submission, so a second payment
    // would show.
    EXPECT_EQ(now->GameMoney->CopperVal, character->GameMoney->CopperVal + 500);
    EXPECT_EQ(now->Level, 2u);  // 80 points came, and the first level takes 70
    // What the first level does not take is kept: 80 - 70 = 10.
    EXPECT_EQ(now->Exp, 10u);
}

TEST_F(GoodsTest, WhoseBattleWasWonLongAgoHasDoneTheTask) {
    // Has to come before task 101 is handed in, because task 102 is looked at as soon as it
    // follows: its battle has been won by then, so it arrives with state 1.
    Command("passed 1001");
    Command("win 901");
    EXPECT_EQ(client->Receive<L2C_RspTaskUpdateCommand>()->TaskId, 101);
    const auto submit = [&](int task) {
        return client
            ->Request<C2L_ReqTaskSubmitCommand, L2C_RspTaskUpdateCommand>([&](auto& request) { request.TaskId = task; })
            ->TaskInfo;
    };
    const auto next = submit(101);
    EXPECT_EQ(next->TaskId, 102);
    EXPECT_EQ(next->State, 1);
    EXPECT_EQ(submit(102)->State, 0) << "the battle of this one is still to be won";
}

TEST_F(GoodsTest, CountsDeedsForTheTasksThatAskForThem) {
    Command("story 102");
    // Takes the message that brings the task, so that the next one received is about its progress.
    EXPECT_EQ(client->Receive<L2C_RspTaskUpdateCommand>()->TaskId, kRestOnce);
    client->Send<C2L_ReqRelaxCommand>();
    const auto update = client->Receive<L2C_RspTaskUpdateCommand>();
    EXPECT_EQ(update->TaskId, kRestOnce);
    EXPECT_EQ(update->TaskInfo->State, 1);
}

TEST_F(GoodsTest, WhoFollowsAnInvitationIsHired) {
    constexpr int kInvitation = 120019, kHireOne = 203;
    Command("story 106");
    Command("level 8");
    Command("give 120019 1");
    // The task is picked up before the invitation is followed, so that it is under way when the
    // hiring happens.
    client->Send<C2L_ReqTaskPickUpCommand>([](auto& request) { request.TaskId = kHireOne; });
    client->Send<C2L_RetinueChoiceOptCommand>([](auto& request) { request.ItemId = kInvitation; });
    ASSERT_EQ(client->Receive<L2C_RetinueChoiceOptCommand>()->RetCode, 0);
    const auto tasks = client->Request<C2L_ReqTaskListCommand, L2C_RspTaskListCommand>()->SubTask;
    const auto hired = std::ranges::find_if(tasks, [](const auto& task) { return task->TaskId == kHireOne; });
    ASSERT_NE(hired, tasks.end());
    EXPECT_EQ((*hired)->State, 1);
}

TEST_F(GoodsTest, CountsWhatABountyWaitsForAsItComes) {
    constexpr int kTwentyScraps = 403;
    Command("level 10");
    const auto picked = client->Request<C2L_ReqTaskPickUpCommand, L2C_RspTaskUpdateCommand>(
        [](auto& request) { request.TaskId = kTwentyScraps; });
    EXPECT_EQ(picked->TaskInfo->CurP, 0);
    // The count follows what he owns: 15 of 20, then 30, which is enough, then 10 after 20 are
    // taken away. A task that was done is open again as long as it has not been handed in.
    Command("give 109201 15");
    EXPECT_EQ(client->Receive<L2C_RspTaskUpdateCommand>()->TaskInfo->CurP, 15);
    Command("give 109201 15");
    EXPECT_EQ(client->Receive<L2C_RspTaskUpdateCommand>()->TaskInfo->State, 1);
    Command("give 109201--20");
    EXPECT_EQ(client->Receive<L2C_RspTaskUpdateCommand>()->TaskInfo->State, 0) << "he has spent it elsewhere";
}

TEST_F(GoodsTest, OffersMoreTasksToWhoRises) {
    constexpr int kFarming = 204;  // offered from level 8, when the farm is unlocked
    Command("story 105");
    // This first list must be taken here, or the one received after the rise in level would be the
    // old one, without the farming task.
    ASSERT_TRUE(client->Receive<L2C_RspShowTaskCommand>());
    const auto before = client->Request<C2L_ReqShowTaskCommand, L2C_RspShowTaskCommand>()->ShowTaskId;
    EXPECT_FALSE(before.empty());
    EXPECT_EQ(std::ranges::count(before, kFarming), 0);
    Command("level 8");
    const auto now = client->Receive<L2C_RspShowTaskCommand>();
    EXPECT_EQ(std::ranges::count(now->ShowTaskId, kFarming), 1);
    // The additional parentheses keep the comma between the template arguments from splitting the
    // arguments of the macro.
    EXPECT_EQ(now->ShowTaskId, (client->Request<C2L_ReqTaskListCommand, L2C_RspTaskListCommand>()->ShowTaskId));
}

TEST_F(GoodsTest, TheirPackHoldsSixtyTreasureMaps) {
    Command("give 116001 70");
    // Of 70 maps 60 find room, and a letter tells of the rest. Maps do not stack: each takes a
    // place of its own with a count of 1.
    EXPECT_EQ(client->Receive<L2C_MailUpdate>()->Type, Msg::MailUpdateType::Addmail);
    EXPECT_EQ(Maps().size(), 60u);
    EXPECT_EQ(Maps().back()->Count, 1);
    // One map more for the full pack, then a thing for the bag: the bag's update must report
    // success, so a full map pack may not pass for a full bag.
    Command("give 116001 1");
    Command("give 106001 1");
    EXPECT_EQ(client->Receive<C2L_RspBagUpdateCommand>()->RetCode, 0) << "the bag has room";
}

TEST_F(GoodsTest, MixAllMapsOfAColourButTheSpecialOnes) {
    constexpr int kRedraw = 5, kAllGreen = 2;
    Command("give 116001 4");
    Command("give 117001 2");
    // The special map has to be made before the batch is mixed, or there would be none for the
    // batch to spare.
    const int64_t last = Maps().back()->Idx;
    const auto special = client->Request<C2L_TreasureMixCommand, L2C_TreasureMixCommand>([&](auto& request) {
        request.TmpId = kRedraw;
        request.Num = 1;
        request.TreasureIdx = {last};
    });
    ASSERT_EQ(special->RetCode, 0);
    const auto mixed = client->Request<C2L_TreasureMixBatchCommand, L2C_TreasureMixBatchCommand>(
        [](auto& request) { request.MixBatchType = kAllGreen; });
    EXPECT_EQ(mixed->RetCode, 0);
    const auto isSpecial = [](const auto& map) { return map->Item->TreasureData->Tag != 0; };
    // A tag other than 0 marks a special map. Just one must be left: the batch neither uses it up
    // nor makes another.
    EXPECT_EQ(std::ranges::count_if(Maps(), isSpecial), 1);
}

TEST_F(GoodsTest, SendsWhatFindsNoRoomByMail) {
    constexpr int kPackIsFull = 10001;
    const size_t before = client->Request<C2L_MailList, L2C_MailList>()->Mail.size();
    Command("give 201001 100");
    for (const int code : {0, kPackIsFull})  // first the update, then the refusal of what has no room
        EXPECT_EQ(client->Receive<C2L_RspBagUpdateCommand>()->RetCode, code);
    EXPECT_EQ(client->Receive<L2C_MailUpdate>()->Type, Msg::MailUpdateType::Addmail);
    const auto mails = client->Request<C2L_MailList, L2C_MailList>()->Mail;
    // All that found no room comes in one letter.
    ASSERT_EQ(mails.size(), before + 1);
    const auto box = Bag(BagTag::Box);
    EXPECT_EQ(box->Info.size(), static_cast<size_t>(box->CurSize));
    const int left = static_cast<int>(mails.back()->Info[0]->Count);
    EXPECT_GT(left, 0);

    // Letters keep goods that still find no room; letters whose goods need no room are opened all the same.
    const auto pick = [&] {
        return client
            ->Request<C2L_MailPick, L2C_MailUpdate>([&](auto& request) { request.MailId = mails.back()->MailId; })
            ->RetCode;
    };
    // The box is still full, so the letter is refused and has to keep its goods for the next
    // attempts.
    EXPECT_EQ(pick(), kPackIsFull);
    Command("mail 17,+101001-500");
    EXPECT_EQ(client->Receive<L2C_MailUpdate>()->Type, Msg::MailUpdateType::Addmail);
    const auto opened = client->Request<C2L_MailPickAll, L2C_MailUpdate>()->MailIds;
    EXPECT_EQ(std::ranges::count(opened, mails.back()->MailId), 0);
    // The letter ordered by the console came right after the full one, so its number is the next.
    EXPECT_EQ(std::ranges::count(opened, mails.back()->MailId + 1), 1);
    // Now only goods without room are left to pick, so the second attempt reports the full pack.
    // Both letters stay in the list, the opened one too, which makes two more than at the start.
    EXPECT_EQ((client->Request<C2L_MailPickAll, L2C_MailUpdate>()->RetCode), kPackIsFull);
    EXPECT_EQ((client->Request<C2L_MailList, L2C_MailList>()->Mail.size()), before + 2);
}
