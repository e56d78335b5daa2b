// Checks that each goal counts when the player does what it asks.
#include <regex>

#include "practice/Clock.h"
#include "practice/PracticeClient.h"
#include "protocol/AchievementCommands.h"
#include "protocol/ActIntergralCommands.h"
#include "protocol/ArenaCommands.h"
#include "protocol/BagCommands.h"
#include "protocol/BuildCommands.h"
#include "protocol/ChapterCommands.h"
#include "protocol/DailyChallengeCommands.h"
#include "protocol/DailyTowerCommands.h"
#include "protocol/FriendCommands.h"
#include "protocol/GossipCommands.h"
#include "protocol/GuildCommands.h"
#include "protocol/Items.h"
#include "protocol/LuckyDrawCommands.h"
#include "protocol/ManorCommands.h"
#include "protocol/PVECommands.h"
#include "protocol/PetCommands.h"
#include "protocol/Retinue.h"
#include "protocol/RetinueCommands.h"
#include "protocol/RetinueDispatchCommands.h"
#include "protocol/SeasonCommands.h"
#include "protocol/SevenDay2Commands.h"
#include "protocol/SevenDay3Commands.h"
#include "protocol/SevenDayCommands.h"
#include "protocol/Skill.h"
#include "protocol/SkillCommands.h"
#include "protocol/TaskCommands.h"
#include "tables/catalogue/Chapters.h"
#include "tables/catalogue/Draws.h"
#include "tables/catalogue/Events.h"
#include "tables/catalogue/Tasks.h"

using namespace VurHotfixRunTime;

namespace {

// Reads the progress of seven kinds of goals from the server and puts it into one map, so that a
// test can take the map before and after a deed and compare the two.
class GoalsTest : public OneCharacterTest {
protected:
    using Goals = std::map<std::string, int>;  // the goal's table, row and text, with its progress

    // Returns all goals that are under way.
    Goals RequestGoals() const {
        Goals goals;
        // Takes pointers to members, because each kind of list names its number and its count
        // differently. The row that Find returns is used at once, so each number the server sends
        // must be in its table.
        const auto add = [&](const std::string& table, const auto& rows, auto words, const auto& list, auto id,
                             auto count) {
            for (const auto& one : list) {
                const int row = (*one).*id;
                // Table and row keep goals with equal words apart; the words are part of the key
                // because the test searches it for them.
                goals[table + " " + std::to_string(row) + ": " + rows.Find(row)->*words] = (*one).*count;
            }
        };
        const auto tasks = client->Request<C2L_ReqTaskListCommand, L2C_RspTaskListCommand>();
        // The main tasks in the same reply are left out.
        for (const auto* list : {&tasks->SubTask, &tasks->DailyTask})
            add("TaskBase", TaskBaseManager::instance(), &TaskBase::goalDescribe, *list, &Msg::TaskData::TaskId,
                &Msg::TaskData::CurP);
        const auto week = client->Request<C2L_SevenDayInfoCommand, L2C_SevenDayInfoCommand>();
        add("SevenDayBase", SevenDayBaseManager::instance(), &SevenDayBase::name, week->TaskInfo,
            &Msg::DayTaskInfo::Tid, &Msg::DayTaskInfo::Step);
        const auto feast = client->Request<C2L_SevenDay2InfoCommand, L2C_SevenDay2InfoCommand>();
        constexpr int kOfADay = 100;  // a goal's number begins with its day
        // Whole division yields the day: goal 203 belongs to day 2 and goes while Day is 1, but
        // 199 belongs to day 1 and stays. Goals of later days must go before add, or the test
        // would ask for their progress too soon.
        std::erase_if(feast->Item, [&](const auto& one) { return one->Id / kOfADay > feast->Day; });
        add("SevenDay2Event", SevenDay2EventManager::instance(), &SevenDay2Event::name, feast->Item,
            &Msg::SevenDay2ListItem::Id, &Msg::SevenDay2ListItem::Count);
        const auto back = client->Request<C2L_SevenDay3InfoCommand, L2C_SevenDay3InfoCommand>();
        std::erase_if(back->Item, [&](const auto& one) { return one->Id / kOfADay > back->Day; });
        add("SevenDay3Event", SevenDay3EventManager::instance(), &SevenDay3Event::name, back->Item,
            &Msg::SevenDay3ListItem::Id, &Msg::SevenDay3ListItem::Count);
        const auto points = client->Request<C2L_ActIntergralInfo, L2C_ActIntergralInfo>();
        add("ActIntegralEventBase", ActIntegralEventBaseManager::instance(), &ActIntegralEventBase::content,
            points->Event, &Msg::ActIntergralEvent::EventId, &Msg::ActIntergralEvent::Count);
        const auto season = client->Request<C2L_SeasonPassInfoCommand, L2C_SeasonPassInfoCommand>();
        for (const auto* list : {&season->DayEvent, &season->WeekEvent, &season->FightEvent})
            add("SeasonPassEventBase", SeasonPassEventBaseManager::instance(), &SeasonPassEventBase::content, *list,
                &Msg::SeasonPassEvent::EventId, &Msg::SeasonPassEvent::EventCount);
        const auto far = client->Request<C2L_AchievementInfo, L2C_AchievementInfo>();
        add("AchievementEvent", AchievementEventManager::instance(), &AchievementEvent::desc, far->Item,
            &Msg::RewardListItem::Id, &Msg::RewardListItem::Count);
        return goals;
    }

    // Makes a deed to be done later. The filling function is captured by value, for the reference
    // would dangle once the table of deeds is built. Replies are not read here; what a deed
    // brought shows in the next RequestGoals.
    template <class Request>
    auto Do(const std::function<void(typename Request::Message&)>& fill = {}) const {
        return [this, fill] { client->Send<Request>(fill); };
    }
};

}  // namespace

// Prepares what the deeds need, does them one by one, and demands that each goal whose words fit a
// deed has risen right after it. At the end each goal must have been met by a deed or be one that
// asks for a state.
TEST_F(GoalsTest, CountWhatTheirWordsSay) {
    constexpr int kNightmareBoss = 1046, kCabbage = 106001, kFineGem = 111024, kDried = 105001, kStranger = 9002;
    Command("welcome");
    RequestGoals();  // this request begins the first week
    // All of this comes before the first reading of the goals, so progress made here is not
    // credited to a deed. The numbers 105001, 106001, 111024 and 1046 are those of the constants
    // above and must change with them.
    for (const char* order : {"day 6", "level 40", "story 114", "copper 100000000", "give 101002 100000", "guild 1",
                              "give 105001 10", "give 106001 10", "give 111024 3", "passed 1046"})
        Command(order);
    const auto tasks = client->Request<C2L_ReqTaskListCommand, L2C_RspTaskListCommand>();
    // RequestGoals does not read the tasks that are merely on offer, so they are picked up first
    // to be among the goals.
    for (const int task : tasks->ShowTaskId)
        client->Send<C2L_ReqTaskPickUpCommand>([task](auto& request) { request.TaskId = task; });
    // The server names the errand, the follower and the skill, so they are read here once and the
    // deeds below hold copies.
    const int errand = client->Request<C2L_RetinueDispatchTask, L2C_RetinueDispatchTask>()->Task.front()->TId;
    const int64_t follower =
        client->Request<C2L_RetinueListInfoCommand, L2C_RetinueListInfoCommand>()->RetinueList.front()->RId;
    const int skill = Enter(*client, character->PlayerId)->SkillInfo->SkillInfo.front()->SkillId;

    // Pairs a pattern for the goal's words with the deed that must raise such goals. One deed may
    // serve several: the first must raise goals that speak of passing dungeons, of stamina or of
    // bosses. The regex works on char, of which a Chinese character takes several, so alternatives
    // and ".*" work here, but a set of such characters in square brackets would not.
    const std::pair<std::string, std::function<void()>> kDeeds[]{
        {"通关.*副本|体力|首领",
         Do<C2L_PveBattleFastCommand>([](auto& request) { request.InstanceID = kNightmareBoss; })},
        {"强化", Do<C2L_EquipIntensify>([](auto& request) { request.BagTag = Msg::BagTag::Equipbar; })},
        {"捐献", Do<C2L_GuildContribute>()},
        {"招募", Do<C2L_LuckyDraw>([](auto& request) { request.Ltype = Msg::LuckyDrawType{2}; })},
        {"喂养", Do<C2L_PetLvUp>([](auto& request) {
             request.Pid = 1;
             // The cost is a message of its own behind a pointer, so it must exist before its
             // fields are filled.
             request.Cost = std::make_shared<Msg::PetItemCost>();
             request.Cost->ItemId = kDried;
             request.Cost->Num = 1;
         })},
        {"训练", Do<C2L_ReqSkillTraining>([skill](auto& request) { request.SkillId = skill; })},
        {"收获", Do<C2L_PlantGetCommand>([](auto& request) { request.Index = 1; })},
        {"开垦", Do<C2L_OpenFarmLandCommand>()},
        {"挑战玲珑塔", Do<C2L_DailyTowerPlayCommand>()},
        {"玲珑塔(通关|到达)", [this] { Command("tower 1"); }},
        {"派遣", Do<C2L_RetinueDispatch>([=](auto& request) {
             request.TId = errand;
             request.RId = {follower};
         })},
        {"休息", Do<C2L_ReqRelaxCommand>()},
        {"传闻", Do<C2L_StoryGetCommand>([](auto& request) { request.Flag = 1; })},
        {"好友", Do<C2L_AskBeFriendCommand>([](auto& request) { request.PlayerId = kStranger; })},
        {"菜", Do<C2L_ReqCookCommand>([](auto& request) {
             request.CookId = 2;
             request.ItemId = {kCabbage, 0};
             request.Count = 1;
         })},
        {"宝石", Do<C2L_GemSynthetic>([](auto& request) {
             request.GemId = kFineGem;
             request.Num = 1;
         })},
        {"竞技场", Do<C2L_ArenaStart>()},
        {"每日挑战",
         [this] {
             // The goals are read only after the last of these four steps, so it does not matter
             // at which of them the count rises.
             Command("finish");
             client->Send<C2L_DailyChallengePlay>();
             Command("finish");
             client->Send<C2L_SettleInfoCommand>();
         }},
    };
    std::set<std::string> seen;
    Goals before = RequestGoals();
    for (const auto& [words, act] : kDeeds) {
        act();
        const Goals after = RequestGoals();
        const std::regex pattern(words);
        for (const auto& [goal, count] : after) {
            if (!std::regex_search(goal, pattern)) continue;
            seen.insert(goal);
            // A goal that was not there before is entered with 0 by the square brackets, so it
            // must come with a count of at least 1.
            EXPECT_GT(count, before[goal]) << goal;
        }
        // Each deed is measured against the one before it, not against the start: a goal that a
        // first deed brought to 1 must stand at 2 after a second deed that its words also fit.
        before = after;
    }
    // These goals ask what the player is or has: they count without any order to the server.
    const std::regex kStates("级|登录|充值|拥有|通关【|穿戴|加入公会");
    // By now this holds the last reading. A goal that is new in the tables fails here until a deed
    // or one of the words above covers it.
    for (const auto& [goal, count] : before)
        EXPECT_TRUE(seen.contains(goal) || std::regex_search(goal, kStates)) << goal;
}

// An absence of two days leaves the event closed and one of eight days opens it; exactly seven
// days are not tried.
TEST_F(GoalsTest, TheReturnIsForWhoWasAwayForAWeek) {
    const auto isOpen = [this] {
        return !client->Request<C2L_SevenDay3InfoCommand, L2C_SevenDay3InfoCommand>()->IsClose;
    };
    const auto come = [this](int64_t days) {
        // The old client must go first, and the clock may jump only after the login, so that the
        // jump falls into the absence. The clock adds up: after the second call it is ten days
        // ahead, yet that absence lasted eight.
        client.reset();
        const std::string token = Login("hero");  // by now the server knows that the client has left
        practice::Ahead += days * kDay;
        client = Join(token);
        Enter(*client, character->PlayerId);
    };
    EXPECT_FALSE(isOpen());
    come(2);
    EXPECT_FALSE(isOpen());
    come(8);
    EXPECT_TRUE(isOpen());
}
