#include <fnmatch.h>
#include <gtest/gtest.h>

#include <filesystem>
#include <set>
#include <sstream>

#include "startup/bundles/FileHelper.h"
#include "tables/ColumnVisitor.h"
#include "tables/TableLoader.h"
#include "tables/catalogue/Battles.h"
#include "tables/catalogue/Characters.h"
#include "tables/catalogue/Events.h"
#include "tables/catalogue/Items.h"
#include "tables/catalogue/Scenes.h"
#include "tables/catalogue/Skills.h"
#include "tables/catalogue/Tasks.h"
#include "tables/catalogue/Texts.h"
#include "tools/tables/TablePacker.h"

namespace {

// Columns whose numbers are keys of another table; 0 and less mean none. Texts hold ids and counts, as in
// "101001-5000,2-100": the first number of each pair counts, or the one named by ":1" and so on.
struct References {
    std::string_view table;
    std::string_view columns;
};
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

// Rows whose parameter text names items or texts.
struct Parameter {
    int row;
    std::string_view table;
};
constexpr Parameter PARAMETERS[] = {{49, "ItemBase"}, {53, "ItemBase"},   {59, "ItemBase"},  {86, "ItemBase"},
                                    {93, "ItemBase"}, {1214, "ItemBase"}, {1216, "ItemBase"}};

// A number of each pair in a text like "101001-5000,2-100|3-1".
std::vector<int> Numbers(const std::string& text, int part) {
    std::vector<int> numbers;
    std::istringstream pairs(text);
    for (std::string pair; std::getline(pairs, pair, ',');) {
        std::istringstream groups(pair);
        for (std::string one; std::getline(groups, one, '|');) {
            std::istringstream parts(one);
            std::string number;
            for (int i = 0; i <= part; ++i) std::getline(parts, number, '-');
            numbers.push_back(std::atoi(number.c_str()));
        }
    }
    return numbers;
}

// Numbers with a meaning of their own: the chapter of the tutorial, the player as a speaker.
bool Special(std::string_view path, int id) {
    return (path == "BattleBase.chapterId" && id == 99) || (path == "ChooseBase.dialogue.dialogue.UnitId" && id == 1);
}

// The keys of a table; of two columns the first counts.
const std::set<int>& Ids(std::string_view name) {
    static std::map<std::string_view, std::set<int>> known;
    auto [entry, added] = known.try_emplace(name);
    const QX_Table::Table* table = TableLoader::Find(name);
    if (added && table)
        for (const int64_t key : table->Keys())
            entry->second.insert(static_cast<int>(table->Info().keyColumns == 2 ? key >> 32 : key));
    return entry->second;
}

void Check(const std::string& place, int id, std::string_view table) {
    EXPECT_TRUE(id <= 0 || Ids(table).contains(id)) << place << ": " << table << " has no row " << id;
}

struct Pattern {
    std::string columns;
    std::string_view table;
    bool used = false;  // some row names another one there
};

std::vector<Pattern>& Patterns() {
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

// Follows every reference of one row.
class ReferenceWalker final : public QX_Table::ColumnVisitor {
public:
    ReferenceWalker(std::string_view table, int64_t key) : mPath{std::string(table)}, mKey(key) {}

    void Column(std::string_view name, int32_t& value) override { Follow(name, {value}); }
    void Column(std::string_view name, std::vector<int32_t>& values) override { Follow(name, values); }
    void Column(std::string_view name, std::string& value) override {
        Follow(name, Numbers(value, 0));
        Follow(std::string(name) + ":1", Numbers(value, 1));
    }
    void Column(std::string_view, float&) override {}
    void Column(std::string_view, std::vector<std::string>&) override {}

protected:
    void BeginRecord(std::string_view name) override { mPath.push_back(mPath.back() + "." + std::string(name)); }
    void EndRecord() override { mPath.pop_back(); }
    size_t BeginList(std::string_view name, size_t size) override {
        BeginRecord(name);
        return size;
    }
    void BeginElement(size_t) override { mPath.push_back(mPath.back()); }
    void EndList() override { mPath.pop_back(); }

private:
    void Follow(std::string_view name, const std::vector<int>& ids) {
        const std::string path = mPath.back() + "." + std::string(name);
        for (Pattern& pattern : Patterns()) {
            if (fnmatch(pattern.columns.c_str(), path.c_str(), 0) != 0) continue;
            for (const int id : ids) {
                pattern.used |= id > 0;
                if (!Special(path, id)) Check(path + " of row " + std::to_string(mKey), id, pattern.table);
            }
        }
    }
    std::vector<std::string> mPath;
    int64_t mKey;
};

// A row of MessyBase that holds a dialogue: "1-40010,4001-40012", speakers and lines.
void CheckDialogue(const std::string& place, int row) {
    const MessyBase* dialogue = MessyBaseManager::instance().Find(row);
    ASSERT_TRUE(dialogue) << place << ": no dialogue " << row;
    constexpr int kPlayer = 1;
    for (const int speaker : Numbers(dialogue->content, 0))
        if (speaker != kPlayer) Check(place, speaker, "UnitBase");
    for (const int line : Numbers(dialogue->content, 1)) Check(place, line, "TranslateBase");
}

// The game's own data, which packs without a mistake.
class SampleData : public testing::Test {
protected:
    static void SetUpTestSuite() {
        const std::string out = testing::TempDir() + "tables";
        for (const std::string& error : TablePacker::PackFolder("assets/tables", out)) ADD_FAILURE() << error;
        for (QX_Table::Table* table : TableLoader::Tables())
            EXPECT_TRUE(table->Load(VurBaseFramework::FileHelper::ReadFile(out + "/" + table->FileName())));
    }
};

}  // namespace

TEST_F(SampleData, ReferencesBetweenTablesResolve) {
    for (const QX_Table::Table* table : TableLoader::Tables())
        for (int i = 0; i < table->Size(); ++i) {
            ReferenceWalker walker(table->Info().name, table->Keys()[i]);
            table->VisitRowAt(i, walker);
        }
    for (const Pattern& pattern : Patterns())
        EXPECT_TRUE(pattern.used) << "no row has a " << pattern.table << " in " << pattern.columns;
    for (const auto& [row, table] : PARAMETERS)
        if (const MessyBase* parameter = MessyBaseManager::instance().Find(row))
            for (const int id : Numbers(parameter->content, 0))
                Check("MessyBase row " + std::to_string(row), id, table);
}

// What a number refers to can depend on another column.
TEST_F(SampleData, ReferencesOfEveryKindResolve) {
    enum Moment { FightStart, Encounter = 2, HandIn };
    constexpr int kDungeon = 103, kWinBattle = 9, kProp = 2, kFollowerCard = 15, kPetCard = 16, kTrial = 9;
    for (const TaskBase& task : TaskBaseManager::instance().Rows()) {
        const std::string place = "task " + std::to_string(task.id);
        Check(place, task.target, "BattleBase");
        if (const auto& jump = task.JumpTo.wndId.Id; jump.size() > 2 && jump[0] == kDungeon)
            Check(place, jump[2], "BattleBase");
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
        const int owner = std::atoi(item.num.c_str());
        Check(item.name, owner, item.subType == kPetCard ? "PetBase" : "UnitBase");
        Check(item.name, owner, "SkillPreviewBase");
    }
    for (const SceneObjectBase& object : SceneObjectBaseManager::instance().Rows())
        for (const AttrTestChooseBase& option : AttrTestChooseBaseManager::instance().Rows())
            for (int variant = 0; variant < 3 && object.ClearType == kTrial; ++variant)
                Check(object.Name, option.mainType * 1000 + variant * 10 + object.ID, "AttrTestChooseTextBase");
}

// Readers count through these rows.
TEST_F(SampleData, CountedRowsHaveNoGaps) {
    constexpr std::pair<std::string_view, int> FIRST[] = {
        {"ItemImageBase", 0}, {"ChapterBase", 1},     {"DailyTowerBase", 1},       {"TreasureMixBase", 1},
        {"TopGradeBase", 0},  {"FarmBase", 1},        {"RespawnAttributeBase", 1}, {"StoreGridBase", 1},
        {"GuildBase", 1},     {"GuildBossBase", 1},   {"SkillTrainingBase", 1},    {"RestaurantBase", 1},
        {"SegmentBase", 1},   {"PowerReturnBase", 1}, {"DailyChallengeBase", 0},   {"EquipMeltingBase", 0},
    };
    for (const auto& [name, first] : FIRST) {
        const auto keys = TableLoader::Find(name)->Keys();
        for (size_t i = 0; i < keys.size(); ++i) ASSERT_EQ(keys[i], first + static_cast<int>(i)) << name;
    }
}

// Whoever has the level that a feature names can also do the task that it asks for.
TEST_F(SampleData, FeaturesOpenAtTheirLevel) {
    for (const FunctionBase& feature : FunctionBaseManager::instance().Rows()) {
        const TaskBase* task = TaskBaseManager::instance().Find(feature.taskId);
        const BattleBase* battle = task ? BattleBaseManager::instance().Find(task->target) : nullptr;
        if (!battle) continue;
        EXPECT_LE(std::max(battle->levelLimit, task->recommendedLv), feature.limit) << feature.desc;
    }
}

// Each slot of a skill's description has its value, at every level.
TEST_F(SampleData, SkillDescriptionsFindTheirValues) {
    constexpr int kBuff = 6;
    for (const SkillBase& skill : SkillBaseManager::instance().Rows()) {
        const auto& values = skill.descriptionType.Data;
        for (size_t slot = 0; slot <= values.size(); ++slot)
            EXPECT_EQ(skill.Desc.find('{' + std::to_string(slot) + '}') != std::string::npos, slot < values.size())
                << skill.Name << ", slot " << slot;
        for (int level = 1; const auto* row = SkillAttributeBaseManager::instance().Find(skill.ID, level); ++level) {
            const auto buffs = std::ssize(row->Buff2Self.buffID) + std::ssize(row->Buff2Target.buffID);
            for (const auto& value : values)
                EXPECT_TRUE(value.DesType != kBuff || value.DesPos <= buffs) << skill.Name << " at level " << level;
        }
    }
}
