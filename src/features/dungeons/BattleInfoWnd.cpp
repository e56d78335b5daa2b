/*
 * Shows one battle from the tables and offers two ways into it. InitData picks the battle,
 * AfterInit builds grids and buttons, and AfterShow starts BattleInfo, which fills texts, monsters
 * and items over successive frames. The fight button leads through OnFight and the sweep button
 * through AskToSweep; both check the entry cost before ChapterController sends the request.
 */
#include "features/dungeons/BattleInfoWnd.h"

#include "features/dungeons/ChapterController.h"
#include "features/dungeons/EntryCost.h"
#include "features/tasks/TaskController.h"
#include "rules/KnownItem.h"
#include "startup/log/Logger.h"
#include "tables/catalogue/Battles.h"
#include "tables/catalogue/Items.h"
#include "tables/catalogue/Units.h"
#include "ui/Window.h"
#include "ui/pictures/WndPlayEffectComponent.h"
#include "ui/tips/TipsHelper.h"

namespace VurHotfixRunTime {

namespace {

const auto sType = Describe<BattleInfoWnd, WindowBase>();

ChapterController& Chapters() { return Game::Get<ChapterController>(); }

// Returns the stamina that clearing the battle without a fight (a sweep) costs: 2 for "0-2".
int SweepPrice(const BattleBase& battle) {
    // Counts the first pair alone; a battle without a price in the table costs 0.
    const auto price = ParsePairs(battle.cost2);
    return price.empty() ? 0 : static_cast<int>(price.front().count);
}

}  // namespace

// The pointer is null for an id that the table doesn't know; AfterShow then starts no fill.
void BattleInfoWnd::InitData(int battleId) { mBattleBase = BattleBaseManager::instance().Find(battleId); }

void BattleInfoWnd::AfterInit() {
    const auto grid = [this](const char* view) { return Find("Content", Find(view)); };
    mMonsters = UIGridTool(grid("MonsterView"), Find("MonsterInfo"));
    mRewardItemBoxs = ItemBoxes(grid("ItemView"), Find("ItemInfo"));
    mSupplyItemBoxs = ItemBoxes(grid("FoodView"), Find("FoodInfo"));
    mEffects = AddComponent<WndPlayEffectComponent>();
    RegisterEventClick("FightBtn", [this] {
        if (mBattleBase) OnFight(mBattleBase->id);
    });
    RegisterEventClick("Button_Mid", [this] {
        // Keeps the whole action, question included, so that AgainFast can repeat it later for the
        // same battle. It captures the id and not the window, so it doesn't depend on what the
        // window shows by then.
        Chapters().Again = [id = mBattleBase->id] { AskToSweep(id); };
        Chapters().AgainFast();
    });
}

void BattleInfoWnd::AfterShow() {
    // Ends a fill left from an earlier show before the next begins; otherwise parts of two battles
    // could mix.
    mShowing.Clear();
    if (mBattleBase) mShowing.Run(BattleInfo());
    for (const char* view : {"MiscView", "MonsterView", "ItemView", "FoodView"})
        Find<engine::ScrollView>(view)->ScrollToTop();
}

void BattleInfoWnd::BeforeClose() {
    // Comes before the boxes are emptied, so that no later part of the fill puts items into them
    // again.
    mShowing.Clear();
    mRewardItemBoxs.Clear();
    mSupplyItemBoxs.Clear();
}

// Fills the window part by part, one each frame, so that it opens smoothly.
engine::Task<> BattleInfoWnd::BattleInfo() {
    ShowTexts(*mBattleBase);
    co_await engine::NextFrame();
    ShowMonsters(*mBattleBase);
    co_await engine::NextFrame();
    ShowItems(*mBattleBase);
}

void BattleInfoWnd::ShowTexts(const BattleBase& battle) {
    const int count = battle.mission.Num;
    SetText("DungeonNameText", battle.name);
    // A count of 1 shows the description alone; a count of 3 adds " X3".
    SetText("MissionText", count == 1 ? battle.missionDesc : engine::Format("{0} X{1}", battle.missionDesc, count));
    SetText("MissionMisc", battle.DungeonMisc);
    SetText("FightText", battle.fightingTips);
    // Sweeping is offered once the battle has been passed, not as soon as it is unlocked.
    SetActive("Mopping-up", Chapters().BattleStatus2(battle));
    SetText("CostText", engine::Format("x{0}", SweepPrice(battle)));
}

void BattleInfoWnd::ShowMonsters(const BattleBase& battle) {
    mMonsters.Fill(battle.monsterList.Monster,
                   [this, level = battle.monsterLv](engine::Node* cell, const auto& monster, int) {
                       const auto* unit = UnitBaseManager::instance().Find(monster.MonsterId);
                       // An unknown monster costs its own cell the icon and the click, while the
                       // other cells are still filled.
                       if (!unit) return Logger::LogErrorFormat("UnitBaseManager null ID:{0}", monster.MonsterId);
                       SetIcon("Icon", EIconType::Unit, unit->Icon, cell);
                       RegisterEventClick(cell, [id = unit->ID, level, cell] {
                           TipsHelper::ShowMonsterTips(cell, id, level, OpenBuildingType::Store);
                       });
                   });
}

void BattleInfoWnd::ShowItems(const BattleBase& battle) {
    const auto* reward = RewardBaseManager::instance().Find(battle.reward);
    if (!reward) Logger::LogErrorFormat("can not find RewardBaseManager ID={0}", battle.reward);
    // An unknown reward is logged and shown as an empty list, so the supplies below still appear.
    mRewardItemBoxs.Show(reward ? reward->CommonItems.data : std::vector<RewardBase::ItemData>());

    std::vector<ItemBoxes::Item> supplies;
    for (const auto& supply : battle.supply.SupplyInfo) {
        supplies.push_back(ItemData::Spawn());
        supplies.back()->Init(supply.SupplyID, supply.Num);
    }
    mSupplyItemBoxs.Show(supplies);
    // Box and supply are matched by index. This holds because the loop above adds one item for
    // each supply, in order; leaving one out there would shift the numbers.
    for (int index = 0; index < mSupplyItemBoxs.Count(); ++index)  // shows the number even of a single piece
        mSupplyItemBoxs.Get(index)->SetNumText(std::to_string(battle.supply.SupplyInfo[index].Num));

    constexpr int kWanted = 14;  // id of an effect
    // Comes first because the window may still play the effect for a battle shown before, while
    // this one belongs to no task.
    mEffects->ClearAllEffect();
    if (Game::Get<TaskController>().CheckBattleTask(battle.id)) mEffects->PlayEffect(kWanted, Find("EffectRoot"));
}

// ---- Fighting or sweeping the battle

void BattleInfoWnd::OnFight(int battleId) {
    constexpr int kLocked = 780;
    const BattleBase& battle = *BattleBaseManager::instance().Find(battleId);
    // BattleStatus asks for both the player's level and the battles that come before. The id must
    // be in the table, as the line above uses the entry without a check.
    if (!Chapters().BattleStatus(battleId)) return TipsWnd::ShowText(kLocked);
    WithEntryCost(battle, [battleId] { Chapters().OnCheckPointStart(battleId); });
}

void BattleInfoWnd::AskToSweep(int battleId) {
    constexpr int kQuestion = 12146;
    const int price = SweepPrice(*BattleBaseManager::instance().Find(battleId));
    // The price asked for here is the one named in the question, so both come from a single
    // SweepPrice call. The request goes out from the box's callback, after the player's answer.
    WithEntryCost(KnownItem::Stamina, price, [=] {
        MessageBoxWnd::ShowMsgBox(EStyle::All, CommonHelper::Format(kQuestion, price),
                                  [battleId] { Chapters().C2L_PveBattleFast(battleId); });
    });
}

}  // namespace VurHotfixRunTime
