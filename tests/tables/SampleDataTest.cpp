/*
 * Checks the game's own tables as data: that numbers meant as keys find their rows, and that
 * levels, prices, rewards, jumps and texts fit together. The suite first packs the tables and
 * loads the result, which the tests then share and only read. Some tests ask the tables' managers
 * for rows; others go through WalkAll, where a RowWalker gives numbers and texts a dotted path
 * such as ItemBase.buffid.data.ID, and patterns of such paths choose the columns. Whoever adds a
 * column that refers to another table extends these lists of patterns.
 */
#include <fnmatch.h>
#include <gtest/gtest.h>

#include <filesystem>
#include <iterator>
#include <numeric>
#include <regex>
#include <set>
#include <sstream>

#include "startup/bundles/FileHelper.h"
#include "tables/ColumnVisitor.h"
#include "tables/TableLoader.h"
#include "tables/catalogue/Battles.h"
#include "tables/catalogue/Characters.h"
#include "tables/catalogue/Draws.h"
#include "tables/catalogue/Events.h"
#include "tables/catalogue/Followers.h"
#include "tables/catalogue/Items.h"
#include "tables/catalogue/Scenes.h"
#include "tables/catalogue/Skills.h"
#include "tables/catalogue/Stores.h"
#include "tables/catalogue/Tasks.h"
#include "tables/catalogue/Texts.h"
#include "tables/catalogue/Units.h"
#include "tools/tables/TablePacker.h"

namespace {

// Columns whose numbers are keys of another table; 0 and less mean none. In texts like "101001-5000,2-100" the first
// number of each pair is the key; in columns that end in ":1" it is the second.
struct References {
    // The table in which the numbers must be keys.
    std::string_view table;
    // Patterns for fnmatch, parted by spaces.
    std::string_view columns;
};
// Adjacent literals join without a gap, so each piece but the last of an entry needs its space at
// the end. A pattern that meets no number above 0 fails the first test, so renamed or emptied
// columns show up there. The entry for RewardBase also tells EachCostAndMaterialHasASource which
// columns hand out rewards.
constexpr References REFERENCES[] = {
    {"AbyssBase", "AbyssBossBase.mapId"},
    {"BattleBase",
     "AbyssBase.id BattleBase.prefixId.ID BattleBase.LevelID.id BossBase.mission "
     "ChapterBase.SoloMissionID.ID ChapterBase.MuMissionID.ID ChapterBase.LevelID.ID "
     "ChapterBase.HrMissionID.ID TreasureBase.ID TreasureTagBase.battleID"},
    {"BuffBase",
     "ItemBase.buffid.data.ID NewChooseBase.BuffID.BuffID.BufID SkillAttributeBase.Buff2Self.buffID "
     "SkillAttributeBase.Buff2Target.buffID"},
    {"ChapterBase", "BattleBase.chapterId ChapterRewardBase.chapter ChapterRewardHrBase.chapter"},
    {"DailyChallengeBase", "DailyChallengeTageBase.levelId.ID.ID"},
    {"DailyGrowBase", "DailyGrowTagBase.childTagId.ID"},
    {"DarkGoldenComposeBase", "DarkGoldenBookBase.piecesId.ID"},
    {"DarkGoldenEquipBase", "DarkGoldenComposeBase.DGequipId"},
    {"DropGroupBase", "AbyssBossBase.dropGroupId LuckyDrawBase.reward.data.DropID"},
    {"FunctionBase", "DailyGrowBase.functionId"},
    {"GuideBase", "ActionGuideBase.GuideID"},
    {"ItemBase",
     "GuildSkillBase.cost.data.ID ActivityWishBase.items.ItemID BackpackExpandBase.price.ItemID "
     "BattleBase.supply.SupplyInfo.SupplyID "
     "BattleBase.cost.cost.Id CookBase.FoodMaterial CookBase.FoodMaterial2 CookBase.food.ID CropBase.ID "
     "CropBase.Item DailyChallengeTageBase.consumptionNum.Data.ID DarkGoldenComposeBase.equipPiecesId "
     "DarkGoldenEquipBase.id DarkGoldenEquipBase.strengthenCost.data.data.ID "
     "DarkGoldenEquipBase.recoverCost.ID DropExchangeBase.costID DropGroupBase.*.data.ItemID "
     "EquipBaseNew.id EquipBaseNew.strengthenCost.data.data.ID EquipBaseNew.recoverCost.ID "
     "FarmBase.landCostItem.ItemId FarmStoreBase.goodsID FarmStoreBase.price.itemId GemBase.id "
     "GemBase.removeGemCost.ID GuildContributionBase.levelCostItem.data.ID ItemBase.currencyType "
     "ItemBase.ComMaterial LuckyDrawBase.Cost1.currency.id LuckyDrawBase.Cost2.currency.id "
     "LuckyDrawBase.BestPrize.data.id LuckyDrawBase.RarePrize.ID MenuBase.FoodMaterial "
     "MenuBase.FoodMaterial2 MenuBase.food.ID OrnamentsBase.id OrnamentsBase.item.ID "
     "OrnamentsBase.oranmentCost.Data.ID OrnamentsBase.BatchWashCost.Cost.ID PetBase.breakCost.itemId "
     "PetBase.ItemExp.items.itemId PetCallBase.cost.Single.itemId PetCallBase.cost.TenTimes.itemId "
     "PetStartBase.costItem.itemId RandomExchangeStoreBase.CommodityPools.exchangeShop.Id "
     "RandomExchangeStoreBase.CommodityPools.exchangeShop.currency "
     "RandomExchangeStoreBase.refreshCosts.Num.currency RandomStoreBase.refreshCosts.Num.currency "
     "RandomStoreBase.*.Shop.goodsId RandomStoreBase.*.Shop.currency RechargeExchangeBase.itemID "
     "RechargeStore2Base.price.id RespawnAttributeBase.cost.ID RestaurantBase.levelCostItem.data.ID "
     "RestaurantBase.rewardItem.Reward.RewardItem RestaurantBase.RelaxType.RelaxType.Type "
     "RestaurantBase.BuyCookCost.Cost.costId RestaurantBase.cookIcon.id RetinueAttributeBase.goldcost.ID "
     "RetinueAttributeBase.itemcost.ID RetinueBase.compoundItem.ID RetinueBase.UseItem.material.ID "
     "RetinueBase.AwakeningItem.itemId RetinueBase.BreakthroughCost.material.ID "
     "RetinueStarBase.item.material.ID RetinueWeaponUpgradeBase.item1.ItemId "
     "RetinueWeaponUpgradeBase.item2.ItemId RewardBase.*.data.ItemID "
     "SceneStoreBase.Goods.goodGroups.itemID SceneStoreBase.Goods.goodGroups.exchange "
     "SeasonPassReward.unitPreview SkillAttributeBase.tariningCost.ID "
     "SkillTrainingBase.levelCostItem.item.itemID StoreBase.goodsID StoreBase.price.price.currency "
     "StoreGridBase.openCost.currency StoryBase.rewPreview.item.Id SuitEquipBase.EquipID.ID "
     "TaskBase.param.Id TopGradeBase.item.ID TreasureMixBase.product TreasureMixBase.material1 "
     "TreasureMixBase.material2 AreaTradeBase.Item AreaTradeBase.Reward RechargeCountRewardBase.item "
     "RechargeCountRewardBase.reward RechargeCountRewardBase.dailyFreeReward "
     "RechargeCountRewardBase.dailyRechargeReward RechargeStoreBase.Items SkinBase.Price "
     "TreasureMixBase.item"},
    {"MapBase", "BattleBase.mapID"},
    {"PetBase", "PetAttributeBase.id PetStartBase.id"},
    {"RetinueDispConditionBase", "RetinueDispatchBase.missionCondition.Data.ID"},
    {"RetinueFeaturesBase", "RetinueBase.retinueFeatureID.ID"},
    {"RewardBase",
     "AchievementEvent.reward ActIntegralEventBase.reward ArenaRankRewardBase.dayReward BattleBase.reward "
     "ChapterBase.firstReward ChapterBase.HrfirstReward ChapterRewardBase.firstReward "
     "ChapterRewardHrBase.firstReward DailyChallengeBase.rewardCheck DailyTowerBase.rewardId "
     "DailyTowerBase.chestReward DailyTowerBase.quickReward GuildBossBase.killReward.RewardID "
     "GuildBossBase.attendReward GuildBossRankReward.rankReward LevelRewardBase.reward "
     "LoginActivityBase.rewardbaseID LoginRewardBase.rewardbaseID OnLineRewardbase.rewardId "
     "RechargeCardBase.reward RechargeGift2Base.reward RechargeGift3Base.reward RechargeStore2Base.Reward "
     "RetinueDispatchBase.rewardId1 SeasonPassReward.reward1.id SeasonPassReward.reward2.id "
     "SegmentBase.seasonReward SegmentBase.weekReward SevenDay2Event.reward "
     "SevenDay2RewardBase.rewardbaseID SevenDay3Event.reward SevenDay3RewardBase.rewardbaseID "
     "SevenDayBase.rewardbaseId SevenDayRewardBase.rewardbaseID SignBase.rewardid TaskBase.rewardBaseId "
     "TaskDailyRewardBase.rewardBaseId WorldBossRankReward.rankReward"},
    {"SceneBase", "MapBase.SceneID"},
    {"SceneObjectBase", "AbyssBossBase.id ChooseBase.SceneObjID DivinationBase.SceneObjID"},
    {"SevenDay2Event", "SevenDay2Base.ids.id"},
    {"SevenDay3Event", "SevenDay3Base.ids.id"},
    {"SevenDayBase", "SevenDayRewardBase.ids.id"},
    {"SkillBase",
     "UnitSkillBase.CounterSkillID UnitSkillBase.transferSkillID CreatingRoleBase.MethodsTheId "
     "PlayerAttributeBase.skillOpen SkillAttributeBase.ID "
     "UnitSkillBase.skillGroup.data UnitSkillBase.camp.data"},
    {"SuitAttributeBase", "SuitEquipBase.SuitAttr.AttrID"},
    {"SuitEquipBase", "EquipBaseNew.suitIDs.ID"},
    {"TaskBase", "FunctionBase.taskId"},
    {"TranslateBase",
     "GuildContributionBase.levelCostItem.data.Name AbyssBase.tradeTips AreaBossBase.text:1 AreaTopicBase.content "
     "ChooseBase.dialogue.dialogue.TalkId "
     "CookBase.npc.range SkinBase.tradeTips TopicBase.ContentID"},
    {"UnitBase",
     "ItemBase.jobLimit.data SkinBase.UnitId AbyssBossBase.bossid "
     "BattleBase.monsterList.Monster.MonsterId ChooseBase.dialogue.dialogue.UnitId "
     "CreatingRoleBase.JobId DivinationBase.UnitSpeeds.Data.UnitID "
     "GuildBossBase.Monster.monsterInfo.MonsterId MonsterAttributeBase.MonsterId PlayerAttributeBase.JobId "
     "RetinueAttributeBase.UnitId RetinueBase.unitId RetinueStarBase.UnitId "
     "RetinueWeaponUpgradeBase.unitid SuitEquipBase.unitID UnitSkillBase.ID UnitUIScaleFactorBase.ID"},
};

// A row of MessyBase whose text holds ids of another table's rows.
struct Parameter {
    int row;
    std::string_view table;
};
// What a row's text means differs from row to row, so a pattern of columns cannot say it. The
// first test reads the first number of each pair in these rows, and passes over a row that the
// table does not have.
constexpr Parameter PARAMETERS[] = {{49, "ItemBase"}, {53, "ItemBase"},   {59, "ItemBase"},  {86, "ItemBase"},
                                    {93, "ItemBase"}, {1214, "ItemBase"}, {1216, "ItemBase"}};

// Returns the number at this place of each pair, in a text like "101001-5000,2-100|3-1".
std::vector<int> Numbers(const std::string& text, int part) {
    // For "101001-5000,2-100|3-1", part 0 gives 101001, 2 and 3, and part 1 gives 5000, 100 and 1.
    // An empty text gives no numbers, and words give 0, which Check takes as none.
    std::vector<int> numbers;
    std::istringstream pairs(text);
    for (std::string pair; std::getline(pairs, pair, ',');) {
        std::istringstream groups(pair);
        for (std::string one; std::getline(groups, one, '|');) {
            std::istringstream parts(one);
            std::string number;
            // When a group has fewer parts than asked for, the failed getline leaves the string as
            // it was: "7" gives 7 for part 1, too. A minus sign parts numbers as well, so "-5"
            // gives 0 for part 0 and 5 for part 1.
            for (int i = 0; i <= part; ++i) std::getline(parts, number, '-');
            numbers.push_back(std::atoi(number.c_str()));
        }
    }
    return numbers;
}

// Returns true for numbers that name no row: the chapter of the tutorial, the player as a speaker.
bool Special(std::string_view path, int id) {
    // The path belongs to the exception: the same numbers in other columns are still looked up.
    return (path == "BattleBase.chapterId" && id == 99) || (path == "ChooseBase.dialogue.dialogue.UnitId" && id == 1);
}

// Returns the keys of a table; if a key has two columns, its first one.
const std::set<int>& Ids(std::string_view name) {
    // Filled once per table, at the first question, and kept for the whole run, so the tables have
    // to be loaded before. The map holds views, so a name has to outlive it, as the literals in
    // this file do.
    static std::map<std::string_view, std::set<int>> known;
    auto [entry, added] = known.try_emplace(name);
    const QX_Table::Table* table = TableLoader::Find(name);
    // A table that is not found keeps an empty set, so each positive id looked up in it counts as
    // missing. With two key columns, the first is in the upper 32 bits: 1010 * 2^32 + 5 is kept as
    // 1010, once for all its rows.
    if (added && table)
        for (const int64_t key : table->Keys())
            entry->second.insert(static_cast<int>(table->Info().keyColumns == 2 ? key >> 32 : key));
    return entry->second;
}

void Check(const std::string& place, int id, std::string_view table) {
    // An expectation, not an assertion, so that one run reports all missing rows. Ids of 0 and
    // less pass before the table is asked.
    EXPECT_TRUE(id <= 0 || Ids(table).contains(id)) << place << ": " << table << " has no row " << id;
}

struct Pattern {
    std::string columns;
    std::string_view table;
    bool used = false;  // true: some row refers to the table in these columns
};

std::vector<Pattern>& Patterns() {
    // Built at the first call and handed out by reference, so that the marks set during the walk
    // are still there when the test reads them after it.
    static auto patterns = [] {
        std::vector<Pattern> all;
        for (const auto& [table, columns] : REFERENCES) {
            std::istringstream words{std::string(columns)};
            for (std::string word; words >> word;) all.push_back({word, table});
        }
        return all;
    }();
    return patterns;
}

// Passes on the numbers and texts of one row, each with the path of its column.
class RowWalker final : public QX_Table::ColumnVisitor {
public:
    using Take = std::function<void(const std::string& path, const std::vector<int>& numbers, const std::string& text)>;
    // mPath starts with the table's name and works as a stack: its last entry is the full path of
    // the record that is open.
    RowWalker(std::string_view table, Take take) : mPath{std::string(table)}, mTake(std::move(take)) {}

    void Column(std::string_view name, int32_t& value) override { mTake(PathOf(name), {value}, ""); }
    void Column(std::string_view name, std::vector<int32_t>& values) override { mTake(PathOf(name), values, ""); }
    void Column(std::string_view name, std::string& value) override {
        // A text is passed on twice: under its own path with the first numbers and the text, then
        // under the path with ":1" with the second numbers and no text, so that checks of texts
        // see it once. "1-40010" gives 1, then 40010.
        mTake(PathOf(name), Numbers(value, 0), value);
        mTake(PathOf(name) + ":1", Numbers(value, 1), "");
    }
    // Fractions are no keys. Lists of texts are not passed on either, so the tests that walk do
    // not see them.
    void Column(std::string_view, float&) override {}
    void Column(std::string_view, std::vector<std::string>&) override {}

protected:
    // Each entry holds the whole path, so closing a record is a single pop. A list named data in
    // the record CommonItems of RewardBase gives RewardBase.CommonItems.data.
    void BeginRecord(std::string_view name) override { mPath.push_back(mPath.back() + "." + std::string(name)); }
    void EndRecord() override { mPath.pop_back(); }
    size_t BeginList(std::string_view name, size_t size) override {
        BeginRecord(name);
        // Returned as it came: the row keeps its own number of elements.
        return size;
    }
    // An element adds no index to the path, so one pattern fits all elements of a list. It still
    // needs its own entry, because EndList takes off only the list's, and EndRecord has to take
    // off this one.
    void BeginElement(size_t) override { mPath.push_back(mPath.back()); }
    void EndList() override { mPath.pop_back(); }

private:
    std::string PathOf(std::string_view name) const { return mPath.back() + "." + std::string(name); }

    std::vector<std::string> mPath;
    Take mTake;
};

// Calls `take` for all numbers and texts in all tables; `place` names their column and row.
void WalkAll(const std::function<void(const std::string& path, const std::vector<int>& numbers, const std::string& text,
                                      const std::string& place)>& take) {
    for (const QX_Table::Table* table : TableLoader::Tables())
        for (int i = 0; i < table->Size(); ++i) {
            // Callers cut the row's key out of the place, behind its last space, so the key has to
            // stay at the end of this text. For a table with two key columns it is the combined
            // key, not the first column.
            RowWalker walker(table->Info().name, [&](const auto& path, const auto& numbers, const auto& text) {
                take(path, numbers, text, path + " of row " + std::to_string(table->Keys()[i]));
            });
            table->VisitRowAt(i, walker);
        }
}

bool IsOneOf(const std::string& path, const std::vector<std::string>& patterns) {
    // Without flags, fnmatch compares the whole path and minds the case, and its star also runs
    // across dots: "*.price.id" fits a price at any depth.
    return std::ranges::any_of(patterns, [&](const auto& one) { return fnmatch(one.c_str(), path.c_str(), 0) == 0; });
}

// Checks a row of MessyBase that holds a dialogue: "1-40010,4001-40012", speakers and lines.
void CheckDialogue(const std::string& place, int row) {
    // Unlike Check, this knows no number for none: a row of 0 is looked up like the others.
    const MessyBase* dialogue = MessyBaseManager::instance().Find(row);
    // Leaves only this function, before the null pointer is used; the calling test goes on.
    ASSERT_TRUE(dialogue) << place << ": no dialogue " << row;
    constexpr int kPlayer = 1;
    // In the example above, the speakers are 1 and 4001, and the lines are 40010 and 40012.
    for (const int speaker : Numbers(dialogue->content, 0))
        if (speaker != kPlayer) Check(place, speaker, "UnitBase");
    for (const int line : Numbers(dialogue->content, 1)) Check(place, line, "TranslateBase");
}

// Loads the game's own data, which has to pack without an error.
class SampleData : public testing::Test {
protected:
    // Runs once, before the suite's first test. The path of the tables is relative, so the program
    // has to start in the folder that holds assets.
    static void SetUpTestSuite() {
        const std::string out = testing::TempDir() + "tables";
        // Errors are reported one by one and do not stop the suite, so a table that does not pack
        // can bring further failures behind it.
        for (const std::string& error : TablePacker::PackFolder("assets/tables", out)) ADD_FAILURE() << error;
        // Loading the packed files, rather than the sources, puts the packer and the loader to the
        // test as well.
        for (QX_Table::Table* table : TableLoader::Tables())
            EXPECT_TRUE(table->Load(VurBaseFramework::FileHelper::ReadFile(out + "/" + table->FileName())));
    }
};

}  // namespace

TEST_F(SampleData, ReferencesBetweenTablesResolve) {
    WalkAll([](const std::string& path, const std::vector<int>& ids, const std::string&, const std::string& place) {
        // Goes on after a match, so a column may be listed for more than one table, and its
        // numbers must then be keys in each of them.
        for (Pattern& pattern : Patterns()) {
            if (fnmatch(pattern.columns.c_str(), path.c_str(), 0) != 0) continue;
            for (const int id : ids) {
                // Marked before Special is asked: an exempt number still shows that the column is
                // in use, while 0 does not.
                pattern.used |= id > 0;
                if (!Special(path, id)) Check(place, id, pattern.table);
            }
        }
    });
    // Catches patterns with a misspelt or renamed column, which would otherwise match nothing and
    // so check nothing.
    for (const Pattern& pattern : Patterns())
        EXPECT_TRUE(pattern.used) << "no row has a " << pattern.table << " in " << pattern.columns;
    for (const auto& [row, table] : PARAMETERS)
        if (const MessyBase* parameter = MessyBaseManager::instance().Find(row))
            for (const int id : Numbers(parameter->content, 0))
                Check("MessyBase row " + std::to_string(row), id, table);
}

// Which table a number refers to can depend on another column.
TEST_F(SampleData, ReferencesOfEveryKindResolve) {
    // FightStart is 0 and HandIn is 3. Type 1 has no name here: its talks only have to belong to
    // the task's battle.
    enum Moment { FightStart, Encounter = 2, HandIn };
    // The two nines belong to different columns: kWinBattle to the main_type of SevenDayBase,
    // kTrial to the ClearType of SceneObjectBase.
    constexpr int kDungeon = 103, kWinBattle = 9, kProp = 2, kFollowerCard = 15, kPetCard = 16, kTrial = 9;
    for (const TaskBase& task : TaskBaseManager::instance().Rows()) {
        const std::string place = "task " + std::to_string(task.id);
        // A target of 0 stands for no battle, and Check lets it pass.
        Check(place, task.target, "BattleBase");
        // A jump is a list: the window, then its parameters. For the dungeon window the third
        // number is a battle, so {103, 1, 12} asks for battle 12. The size is compared first,
        // because a list may be shorter.
        if (const auto& jump = task.JumpTo.wndId.Id; jump.size() > 2 && jump[0] == kDungeon)
            Check(place, jump[2], "BattleBase");
        // The type of a talk decides which column holds its dialogue: id when the task is handed
        // in, ObjectId at the start of the fight, talkId at an encounter. For all types but
        // HandIn, id is a battle instead, and must be the task's own.
        for (const auto& talk : task.npc.talk) {
            if (talk.type == HandIn) CheckDialogue(place, talk.id);
            if (talk.type == FightStart) CheckDialogue(place, talk.ObjectId);
            if (talk.type == Encounter) CheckDialogue(place, talk.talkId);
            EXPECT_TRUE(talk.type == HandIn || talk.id == task.target) << place << " talks in another battle";
        }
    }
    for (const SevenDayBase& task : SevenDayBaseManager::instance().Rows())
        if (task.main_type == kWinBattle) Check("SevenDayBase " + std::to_string(task.id), task.param2, "BattleBase");
    for (const ItemBase& item : ItemBaseManager::instance().Rows()) {
        if (item.mainType != kProp || (item.subType != kFollowerCard && item.subType != kPetCard)) continue;
        // The column is a text that begins with the id of the unit or pet. One without a number
        // gives 0, which Check lets pass.
        const int owner = std::atoi(item.num.c_str());
        Check(item.name, owner, item.subType == kPetCard ? "PetBase" : "UnitBase");
        Check(item.name, owner, "SkillPreviewBase");
    }
    // Each trial object needs a text for every option, in three variants. The key is put together
    // from these parts: main type 2, variant 1 and object 5 give 2015. For objects of another
    // ClearType the innermost loop ends at once.
    for (const SceneObjectBase& object : SceneObjectBaseManager::instance().Rows())
        for (const AttrTestChooseBase& option : AttrTestChooseBaseManager::instance().Rows())
            for (int variant = 0; variant < 3 && object.ClearType == kTrial; ++variant)
                Check(object.Name, option.mainType * 1000 + variant * 10 + object.ID, "AttrTestChooseTextBase");
}

// The code reads these tables id by id, so no id may be missing.
TEST_F(SampleData, CountedRowsHaveNoGaps) {
    // The number beside each table is the id with which it must begin.
    constexpr std::pair<std::string_view, int> FIRST[] = {
        {"ItemImageBase", 0}, {"ChapterBase", 1},     {"DailyTowerBase", 1},       {"TreasureMixBase", 1},
        {"TopGradeBase", 0},  {"FarmBase", 1},        {"RespawnAttributeBase", 1}, {"StoreGridBase", 1},
        {"GuildBase", 1},     {"GuildBossBase", 1},   {"SkillTrainingBase", 1},    {"RestaurantBase", 1},
        {"SegmentBase", 1},   {"PowerReturnBase", 1}, {"DailyChallengeBase", 0},   {"EquipMeltingBase", 0},
    };
    for (const auto& [name, first] : FIRST) {
        const auto keys = TableLoader::Find(name)->Keys();
        // Compares each key with its position, so the keys must also come in rising order. With a
        // first id of 1, the keys 1, 2, 4 fail at the third, where 3 is due. The first gap ends
        // the whole test; an empty table passes.
        for (size_t i = 0; i < keys.size(); ++i) ASSERT_EQ(keys[i], first + static_cast<int>(i)) << name;
    }
}

// A player with the level that a feature names can also do the task that unlocks the feature.
TEST_F(SampleData, FeaturesOpenAtTheirLevel) {
    for (const FunctionBase& feature : FunctionBaseManager::instance().Rows()) {
        const TaskBase* task = TaskBaseManager::instance().Find(feature.taskId);
        const BattleBase* battle = task ? BattleBaseManager::instance().Find(task->target) : nullptr;
        // Features without a task, and tasks without a battle, are left out.
        if (!battle) continue;
        // Two levels can hold a player back, and the higher one counts: a battle from level 10 and
        // a task for level 12 need a feature limit of at least 12.
        EXPECT_LE(std::max(battle->levelLimit, task->recommendedLv), feature.limit) << feature.desc;
    }
}

// The main line hardly waits for a level: on the first evening, the experience from its tasks and first victories is
// enough; later, a few more victories are needed.
TEST_F(SampleData, TheMainLineNeedsLittlePractice) {
    // kFirstEvening is the id of a task, not a number of tasks: the tasks up to 110 must do
    // without extra victories.
    constexpr int kMain = 1, kFirstEvening = 110, kFew = 3, kExperience = 101004;
    // Adds up the experience among a reward's common items. The id has to name a row of
    // RewardBase.
    const auto taught = [](int id) {
        int64_t sum = 0;
        for (const auto& item : RewardBaseManager::instance().Find(id)->CommonItems.data)
            if (item.ItemID == kExperience) sum += item.Count;
        return sum;
    };
    // The first is all experience gained so far; the second is what one more victory in the last
    // task's battle would bring.
    int64_t learned = 0, victory = 0;
    // Battles whose first victory is already counted, so that none counts twice.
    std::set<int> won;
    // Relies on the order of the rows: each task is checked with what the tasks above it have
    // brought.
    for (const TaskBase& task : TaskBaseManager::instance().Rows()) {
        if (task.tag != kMain || !task.target) continue;
        // To reach a level, a player must have filled the one before, hence the minus one. If
        // there is no such row, nothing is needed.
        const auto* level = PlayerAttributeBaseManager::instance().Find(1010, task.recommendedLv - 1);
        // Compared before the task's own reward and battle are added. With 500 learned, 40 from
        // the last victory and a task behind 110, the level may ask for up to 500 + 3 * 40 = 620.
        EXPECT_GE(learned + (task.id > kFirstEvening ? kFew * victory : 0), level ? level->TotalExp : 0) << task.name;
        learned += taught(task.rewardBaseId);
        const auto* battle = BattleBaseManager::instance().Find(task.target);
        victory = taught(battle->reward);
        // Walks back over the battles that come before this one, and stops at the first that is
        // already won. If 1 and 2 are won and the target 5 follows 4, 3 and 2, this adds the
        // rewards of 5, 4 and 3.
        for (; battle && won.insert(battle->id).second;
             battle = BattleBaseManager::instance().Find(battle->prefixId.ID.front()))
            learned += taught(battle->reward);
    }
}

// A battle advises no lower fight value than the battle before it, and a nightmare no lower one than its dungeon.
TEST_F(SampleData, EachBattleAdvisesMoreStrengthThanTheLast) {
    constexpr int kNightmare = 2, kNightmares = 40;  // a nightmare's id is its dungeon's plus 40
    const auto& battles = BattleBaseManager::instance();
    for (const BattleBase& battle : battles.Rows()) {
        if (battle.levelType != BattleBase::Ordinary) continue;
        const auto* last = battles.Find(battle.prefixId.ID.front());
        // The first battle of a line has none before it, and battles of different modes are not
        // compared.
        if (last && last->battleMode == battle.battleMode) {
            EXPECT_GE(battle.fightingTips, last->fightingTips) << battle.name;
        }
        if (battle.battleMode == kNightmare) {
            // Nightmare 55 is measured against battle 15. An equal value is enough, here and
            // above.
            EXPECT_GE(battle.fightingTips, battles.Find(battle.id - kNightmares)->fightingTips) << battle.name;
        }
    }
}

// A player who reaches all daily and weekly goals of a season comes to its last level.
TEST_F(SampleData, ASeasonsGoalsLeadToItsLastLevel) {
    constexpr int kDaily = 1, kWeekly = 2, kDays = 30, kWeeks = 4;
    int points = 0;
    // Goals of other groups add nothing. A daily goal of 10 points counts 300 for the season, a
    // weekly one of 50 counts 200.
    for (const SeasonPassEventBase& goal : SeasonPassEventBaseManager::instance().Rows())
        points += goal.score * (goal.group == kDaily ? kDays : goal.group == kWeekly ? kWeeks : 0);
    for (const SeasonPassReward& season : SeasonPassRewardManager::instance().Rows()) {
        const auto& steps = season.Exp.num;
        // The last step is left out, since the last level is reached without filling it: steps of
        // 100, 200 and 300 ask for 300 points. The list must have at least one step, because end()
        // - 1 has to lie within it.
        EXPECT_GE(points, std::accumulate(steps.begin(), steps.end() - 1, 0)) << season.level;
    }
}

// Every hero and follower has an attack for each turn, from the start: it needs no rest, and hits the only enemy left.
TEST_F(SampleData, EverybodyCanAlwaysStrikeTheFirstEnemy) {
    constexpr int kEnemies = 1;
    // Decides whether a skill can be used in each turn: open from level 1, aimed at enemies,
    // without a rest at any level, and able to hit position 1. An empty list of positions sets no
    // limit.
    const auto isAlwaysThere = [](int id) {
        const auto* skill = SkillBaseManager::instance().Find(id);
        if (!skill || skill->OpenLevel > 1 || skill->AimCamp != kEnemies) return false;
        // The condition fetches the row, so the loop ends at the first level that has none.
        for (int level = 1; const auto* row = SkillAttributeBaseManager::instance().Find(id, level); ++level)
            if (row->SkillCD > 0) return false;
        return skill->AimPos.Pos.empty() || std::ranges::count(skill->AimPos.Pos, 1) > 0;
    };
    // A set, so that a unit listed more than once is checked and reported once.
    std::set<int> people;
    for (const CreatingRoleBase& role : CreatingRoleBaseManager::instance().Rows()) people.insert(role.JobId);
    for (const RetinueBase& follower : RetinueBaseManager::instance().Rows()) people.insert(follower.unitId);
    for (const int id : people) {
        const auto* skills = UnitSkillBaseManager::instance().Find(id);
        // One such skill is enough. Somebody without a row in UnitSkillBase fails as well.
        EXPECT_TRUE(skills && std::ranges::any_of(skills->skillGroup.data, isAlwaysThere)) << id;
    }
}

// A skill without needed experience is taken to be at its highest level.
TEST_F(SampleData, OnlyASkillsLastLevelAsksForNoExperience) {
    const auto& levels = SkillAttributeBaseManager::instance();
    // Holds both ways: a skill with levels 1 to 5 needs a number above 0 at levels 1 to 4, and
    // none at 5.
    for (const SkillAttributeBase& row : levels.Rows())
        EXPECT_EQ(row.skillExp > 0, levels.Find(row.ID, row.Level + 1) != nullptr) << row.ID << " Lv." << row.Level;
}

// Each slot of a skill's description has its value, at every level.
TEST_F(SampleData, SkillDescriptionsFindTheirValues) {
    constexpr int kBuff = 6;
    for (const SkillBase& skill : SkillBaseManager::instance().Rows()) {
        // The number of values says how many slots the text must have.
        const auto& values = skill.descriptionType.Data;
        // Goes one step past the values: with two of them, {0} and {1} must be in the text and {2}
        // must not.
        for (size_t slot = 0; slot <= values.size(); ++slot)
            EXPECT_EQ(skill.Desc.find('{' + std::to_string(slot) + '}') != std::string::npos, slot < values.size())
                << skill.Name << ", slot " << slot;
        for (int level = 1; const auto* row = SkillAttributeBaseManager::instance().Find(skill.ID, level); ++level) {
            // A value of type kBuff points by DesPos into both lists of buffs taken together, and
            // their length can differ by level. One buff in Buff2Self and two in Buff2Target allow
            // positions up to 3.
            const auto buffs = std::ssize(row->Buff2Self.buffID) + std::ssize(row->Buff2Target.buffID);
            for (const auto& value : values)
                EXPECT_TRUE(value.DesType != kBuff || value.DesPos <= buffs) << skill.Name << " at level " << level;
        }
    }
}

// Goods sell for less than they cost, so that nobody grows rich by selling them again.
TEST_F(SampleData, GoodsCostMoreThanTheySellFor) {
    constexpr int kCopper = 101001, kWhole = 10;
    // Compares what a purchase costs with what the same goods bring back. Discounts count in
    // tenths: a cost of 100 at 8 is 80, and all the goods together must sell for less than that.
    const auto check = [](int goods, int64_t count, int currency, int64_t cost, int discount) {
        const ItemBase* item = ItemBaseManager::instance().Find(goods);
        // Leaves out what cannot be compared: unknown items, those with canSold set, and those
        // that sell for another currency than they cost. An item without a currency of its own
        // sells for copper.
        if (!item || item->canSold || (item->currencyType ? item->currencyType : kCopper) != currency) return;
        // The count and the cost have 64 bits, so the products do, too. The division rounds the
        // price down, which makes the check a little stricter.
        EXPECT_GT(cost * discount / kWhole, item->soldPrice * count) << item->name;
    };
    for (const auto& row : StoreBaseManager::instance().Rows())
        for (const auto& price : row.price.price) check(row.goodsID, row.nums, price.currency, price.cost, kWhole);
    for (const auto& row : FarmStoreBaseManager::instance().Rows())
        check(row.goodsID, row.nums, row.price.itemId, row.price.num, kWhole);
    for (const auto& row : RandomStoreBaseManager::instance().Rows())
        for (const auto& one : row.Goods1010.Shop)
            check(one.goodsId, one.goodsNum, one.currency, one.cost, one.discount);
    for (const auto& row : RandomExchangeStoreBaseManager::instance().Rows())
        for (const auto& one : row.CommodityPools.exchangeShop)
            check(one.Id, one.Num, one.currency, one.cost, one.discount);
    // In this table, itemID is what the buyer pays with and exchange is what he gets.
    for (const auto& row : SceneStoreBaseManager::instance().Rows())
        for (const auto& one : row.Goods.goodGroups) check(one.exchange, one.count, one.itemID, one.num, one.descout);
}

// Each item that something costs or needs has a source: it is found, bought, grown, made or given.
TEST_F(SampleData, EachCostAndMaterialHasASource) {
    // Columns whose items count as obtainable. Rows of RewardBase count only if something hands
    // them out; the other columns count for all their rows. DropExchangeBase.costID is a source in
    // spite of its name.
    static const std::vector<std::string> sSources{"RewardBase.*.data.ItemID",
                                                   "DropGroupBase.*.data.ItemID",
                                                   "StoreBase.goodsID",
                                                   "FarmStoreBase.goodsID",
                                                   "SceneStoreBase.Goods.goodGroups.exchange",
                                                   "RandomStoreBase.*.Shop.goodsId",
                                                   "RandomExchangeStoreBase.CommodityPools.exchangeShop.Id",
                                                   "AreaTradeBase.Reward",
                                                   "CropBase.Item",
                                                   "MenuBase.food.ID",
                                                   "TreasureMixBase.product",
                                                   "DarkGoldenComposeBase.DGequipId",
                                                   "GemBase.compoundGemId",
                                                   "EquipBaseNew.id",
                                                   "OrnamentsBase.id",
                                                   "ItemBase.currencyType",
                                                   "DropExchangeBase.costID",
                                                   "RechargeExchangeBase.itemID"};
    // Columns whose items must be obtainable. The dot before the last name matters: "*[cC]ost*.ID"
    // fits DarkGoldenEquipBase.recoverCost.ID but not DropExchangeBase.costID. A question mark
    // stands for one character, as in item1 and item2.
    static const std::vector<std::string> sCosts{"*[cC]ost*.ID",
                                                 "*[cC]ost*.Id",
                                                 "*[cC]ost*.id",
                                                 "*[cC]ost*.ItemID",
                                                 "*[cC]ost*.itemID",
                                                 "*[cC]ost*.itemId",
                                                 "*[cC]ost*.ItemId",
                                                 "*[cC]ost*.currency",
                                                 "*.price.*urrency",
                                                 "*.price.ItemID",
                                                 "*.price.itemId",
                                                 "*.price.id",
                                                 "*Base.FoodMaterial*",
                                                 "CropBase.ID",
                                                 "GemBase.id",
                                                 "ItemBase.ComMaterial",
                                                 "OrnamentsBase.item.ID",
                                                 "PetBase.ItemExp.items.itemId",
                                                 "RetinueBase.*.material.ID",
                                                 "RetinueBase.compoundItem.ID",
                                                 "RetinueBase.AwakeningItem.itemId",
                                                 "RetinueStarBase.item.material.ID",
                                                 "RetinueWeaponUpgradeBase.item?.ItemId",
                                                 "TaskBase.param.Id",
                                                 "TopGradeBase.item.ID",
                                                 "TreasureMixBase.material?",
                                                 "TreasureMixBase.item",
                                                 "SuitEquipBase.EquipID.ID",
                                                 "DarkGoldenComposeBase.equipPiecesId",
                                                 "AreaTradeBase.Item"};
    constexpr int kIngots = 100, kStamina = 102001, kPack = 7;  // payments bring ingots, rest brings stamina
    // The first set holds the rewards that something hands out, the second the items that can be
    // had.
    std::set<int> rewards, given{kIngots, kStamina};
    std::string columns;
    // Takes the columns that refer to RewardBase from REFERENCES, so that a column added there
    // counts here, too.
    for (const auto& [table, names] : REFERENCES)
        if (table == "RewardBase") columns = names;
    std::istringstream words(columns);
    const std::vector<std::string> named{std::istream_iterator<std::string>(words), {}};
    for (const ItemBase& item : ItemBaseManager::instance().Rows())
        if (item.mainType == kPack) rewards.insert(item.itemId);  // a pack gives the reward with the pack's own id
    // There are three walks, because each needs the whole result of the one before: a reward's row
    // may come before the row that hands it out, and an item may be asked for before its source is
    // met.
    WalkAll([&](const std::string& path, const std::vector<int>& ids, const std::string&, const std::string&) {
        if (IsOneOf(path, named)) rewards.insert(ids.begin(), ids.end());
    });
    WalkAll([&](const std::string& path, const std::vector<int>& ids, const std::string&, const std::string& place) {
        const bool isReward = path.starts_with("RewardBase.");
        // The key behind the place's last space is the reward's id:
        // "RewardBase.CommonItems.data.ItemID of row 12" gives 12. A reward that nothing hands out
        // makes no item obtainable.
        if (IsOneOf(path, sSources) && (!isReward || rewards.contains(std::atoi(&place[place.rfind(' ') + 1]))))
            given.insert(ids.begin(), ids.end());
    });
    std::map<int, std::string> missing;
    WalkAll([&](const std::string& path, const std::vector<int>& ids, const std::string&, const std::string& place) {
        // The map keeps the first place for each item, so an item is reported once, however many
        // columns ask for it.
        if (IsOneOf(path, sCosts))
            for (const int id : ids)
                if (id > 0 && !given.contains(id)) missing.try_emplace(id, place);
    });
    for (const auto& [id, place] : missing) {
        // The id may have no row in ItemBase either; the message then goes without a name.
        const ItemBase* item = ItemBaseManager::instance().Find(id);
        ADD_FAILURE() << "nothing gives " << id << " " << (item ? item->name : "") << ", wanted by " << place;
    }
}

namespace {

// Returns the names of a building's pages, as its tabs show them.
std::vector<std::string> PagesOf(int building) {
    // The keys are the building numbers that jumps use; the values complete the file name of the
    // building's template.
    static const std::map<int, std::string> sTemplates{{0, "EquipMentWnd"}, {1, "TavernWnd"}, {3, "SkillWnd"},
                                                       {4, "GuildWnd"},     {5, "ShopWnd"},   {8, "FollowBuilding"}};
    const auto found = sTemplates.find(building);
    // An unknown building has no pages, which the caller reports as a failure.
    if (found == sTemplates.end()) return {};
    const auto bytes = VurBaseFramework::FileHelper::ReadFile("assets/ui/Building_" + found->second + ".xml");
    const std::string text(bytes.begin(), bytes.end());
    std::vector<std::string> pages;
    // The part before the attribute cannot run past the end of the tag, and the group catches the
    // tab's caption. The order of the tabs in the file gives the page numbers, from 0.
    const std::regex tab("<TabTop[^>]*text=\"([^\"]*)\"");
    for (std::sregex_iterator one(text.begin(), text.end(), tab), end; one != end; ++one) pages.push_back((*one)[1]);
    return pages;
}

}  // namespace

// The buttons beside goals and items lead to pages that exist. If a goal's text names a page, its button leads to that
// one.
TEST_F(SampleData, JumpsLeadWhereTheyPromise) {
    constexpr int kNone = 0, kBuilding = 10, kDungeon = 103;
    // The windows to which a jump may lead; another one has to be added here before a table can
    // use it.
    static const std::set<int> sWindows{2,   3,   6,   10,  11,  101, 102, 103, 105, 106, 107, 108, 201,  202,
                                        203, 204, 205, 206, 207, 208, 209, 210, 211, 213, 214, 215, 1001, 1002};
    // Columns with a list of numbers: the window, then its parameters. For a building these are
    // its number and the page, so {10, 1, 2} leads to the third page of building 1.
    static const std::vector<std::string> sJumps{
        "ItemBase.turnWnd.Index",   "ItemBase.ObtainWnd.Index",       "TaskBase.JumpTo.wndId.Id",
        "AchievementEvent.GoTo.ID", "ActIntegralEventBase.JumpTo.id", "SeasonPassEventBase.JumpTo.id",
        "SevenDay?Event.JumpTo.id", "SevenDayBase.goTo.id",           "DailyGrowBase.GotoWnd.ID"};
    // The star takes in all columns of ActIntegralEventBase; those that hold numbers add only an
    // empty text.
    static const std::vector<std::string> sGoals{
        "TaskBase.goalDescribe", "AchievementEvent.desc", "ActIntegralEventBase.*",    "SeasonPassEventBase.content",
        "SevenDay?Event.name",   "SevenDayBase.name",     "DailyGrowBase.childTagName"};
    std::map<std::string, std::string> goals;  // the goals' texts by table and row
    // Holds only the jumps into buildings, under the same names as the goals.
    std::map<std::string, std::vector<int>> jumps;
    // Both "TaskBase.goalDescribe of row 12" and "TaskBase.JumpTo.wndId.Id of row 12" become
    // "TaskBase 12", so that the text and the jump of one row meet.
    const auto rowOf = [](const std::string& path, const std::string& place) {
        return path.substr(0, path.find('.')) + place.substr(place.rfind(' '));
    };
    WalkAll(
        [&](const std::string& path, const std::vector<int>& ids, const std::string& text, const std::string& place) {
            // Appends, because more than one column of a row can hold text.
            if (IsOneOf(path, sGoals)) goals[rowOf(path, place)] += text;
            if (!IsOneOf(path, sJumps) || ids.empty() || ids[0] == kNone) return;
            EXPECT_TRUE(sWindows.contains(ids[0])) << place << " leads to window " << ids[0];
            if (ids[0] == kDungeon && ids.size() > 2) Check(place, ids[2], "BattleBase");
            if (ids[0] == kBuilding) jumps[rowOf(path, place)] = ids;
        });
    // Two goals lead to another page than they name: gems are made where they are set in, guilds joined in their hall.
    for (const char* other : {"AchievementEvent 11", "SevenDayBase 501"}) goals[other] = "";
    for (const auto& [row, jump] : jumps) {
        // A jump that names no building asks for -1, gets no pages and so ends the test at the
        // next line.
        const auto pages = PagesOf(jump.size() > 1 ? jump[1] : -1);
        ASSERT_FALSE(pages.empty()) << row << " leads to a building without pages";
        // Without a third number, the jump counts as one to the first page.
        const int page = jump.size() > 2 ? jump[2] : 0;
        EXPECT_LT(page, std::ssize(pages)) << row;
        // No other page's name may occur in the goal's text. An item has no text among the goals,
        // so the lookup gives an empty one, which names no page.
        for (int other = 0; other < std::ssize(pages); ++other)
            EXPECT_TRUE(other == page || goals[row].find(pages[static_cast<size_t>(other)]) == std::string::npos)
                << row << " says " << goals[row] << " and leads to page " << page;
    }
}

// A follower's story names his talents: errands ask for them.
TEST_F(SampleData, StoriesOfFollowersNameWhatTheyAreGoodAt) {
    for (const RetinueBase& follower : RetinueBaseManager::instance().Rows()) {
        const UnitBase* unit = UnitBaseManager::instance().Find(follower.unitId);
        // The row is used below, so a missing one ends the test here, while a talent that the
        // story leaves out lets it go on.
        ASSERT_TRUE(unit) << follower.unitId;
        for (const int id : follower.retinueFeatureID.ID) {
            const auto* feature = RetinueFeaturesBaseManager::instance().Find(id);
            ASSERT_TRUE(feature) << id;
            EXPECT_NE(unit->Introduce.find(feature->name), std::string::npos) << unit->Name << " " << feature->name;
        }
    }
}

// The slots in a text, {0}, {1} and so on, leave out no number. A text about progress has two: reached and needed.
TEST_F(SampleData, TextsHaveAPlaceForWhatTheyTell) {
    static const std::vector<std::string> sProgress{"TaskBase.goalDescribe", "AchievementEvent.desc",
                                                    "SeasonPassEventBase.content"};
    // Also fits a slot with a format behind its number: {0:N2} counts as slot 0.
    const std::regex place("\\{(\\d+)[^}]*\\}");
    WalkAll([&](const std::string& path, const std::vector<int>&, const std::string& text, const std::string& where) {
        // A set, so that a slot used twice counts once.
        std::set<int> slots;
        for (std::sregex_iterator one(text.begin(), text.end(), place), end; one != end; ++one)
            slots.insert(std::stoi((*one)[1]));
        // With {0} and {1}, the highest slot is 1 and the count 2, which fits. With {0} and {2},
        // the highest is 2 and the count still 2, which does not. A text without slots passes.
        EXPECT_TRUE(slots.empty() || *slots.rbegin() == std::ssize(slots) - 1) << where << ": " << text;
        // A progress text without slots, or an empty one, fails here although it passed the line
        // above.
        EXPECT_TRUE(!IsOneOf(path, sProgress) || slots.size() == 2) << where << ": " << text;
        // Two full-width colons in a row are refused in each text that the walker passes on.
        EXPECT_EQ(text.find("：："), std::string::npos) << where;
    });
}
