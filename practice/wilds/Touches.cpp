// What the blocks of the wilds hold: fights, shops, riddles, items to take along.
#include "practice/Bags.h"
#include "practice/Clock.h"
#include "practice/Lists.h"
#include "practice/Results.h"
#include "practice/Server.h"
#include "practice/fight/Battle.h"
#include "practice/fight/Wounds.h"
#include "practice/run/Party.h"
#include "practice/run/Wonders.h"
#include "practice/wilds/Wilds.h"
#include "protocol/SceneCommands.h"
#include "protocol/SearchMapCommands.h"
#include "protocol/Units.h"
#include "rules/Discount.h"
#include "rules/ItemPairs.h"
#include "tables/catalogue/Battles.h"
#include "tables/catalogue/Scenes.h"
#include "tables/catalogue/Stores.h"

namespace practice {

namespace {

using Msg::SMType;
using Offer = Msg::L2C_SearchMapTouch;
using Choice = Msg::C2L_SearchMapTouchOption;

std::vector<Goods> Parse(const std::string& pairs) {
    std::vector<Goods> goods;
    for (const auto& [id, count] : VurHotfixRunTime::ParsePairs(pairs)) goods.push_back({id, count});
    return goods;
}

// Returns a part of one of the rewards that the area's dungeon promises.
std::vector<Goods> SomeFind(Player& player, const Msg::Block& block) {
    const auto& battle = Need(BattleBaseManager::instance().Find(std::atoi(AreaOf(block).battle.c_str())));
    const auto promised = RewardOf(player, battle.reward);
    if (promised.empty()) return {};
    constexpr int kShare = 4;
    auto found = promised[static_cast<size_t>(Random(0, static_cast<int>(promised.size()) - 1))];
    // Gives a quarter, but at least one: 10 becomes 2, and 3, which would round down to 0, becomes
    // 1.
    found.count = std::max<int64_t>(found.count / kShare, 1);
    return {found};
}

// ---- Fights against the monsters on a block

// Returns the unit to fight on a boss's block: the speaker in the row's text, or an elite monster if the player himself
// speaks there.
int BossOf(const Msg::Block& block) {
    constexpr int kPlayer = 1, kElite = 3101;
    const auto& row = Need(AreaBossBaseManager::instance().Find(block.DataId));
    const int speaker = std::atoi(row.text.c_str());
    return speaker == kPlayer ? kElite : speaker;
}

// Sets up one boss, or two to three monsters of the block's kind, at the area's level. Their ids
// count up from 1'000'000, so that no two on this side share one.
Fight::Side Guards(const Msg::Block& block) {
    const bool isBoss = block.DataType == SMType::DataTypeBattle || block.DataType == SMType::DataTypeMosterTask;
    const int kind = isBoss ? BossOf(block) : block.DataId;
    Fight::Side guards;
    for (int index = 0, count = isBoss ? 1 : Random(2, 3); index < count; ++index) {
        guards.push_back(Monster(kind, AreaOf(block).Level, 1'000'000 + index));
        guards.back()->AlignIdx = index;
    }
    return guards;
}

// Starts no fight yet: it marks the player as fighting and sends his client to the battle scene.
// BeginWildFight looks for this mark before it sets up the two sides.
void GoToFight(Player& player, Wilds& wilds, Msg::Block&, Offer&) {
    if (wilds.IsOut) Refuse(ErrorCode::PveFormationErr);
    wilds.SceneCode = Msg::SceneCode::CheckPlayerIsInPvp;
    player.Send<L2C_NoticeTransSceneCommand>([](auto& notice) { notice.Scene = Msg::EGameScene::PvpSeachMap; });
}

Fight::Side Party(Player& player, const Wilds& wilds) {
    std::vector<int64_t> able;
    for (const auto& member : wilds.TeamState)
        if (!member->IsDeath) able.push_back(member->Id);
    auto party = Team(player, able);
    for (const auto& unit : party) {
        // Carries health and pressure over from earlier fights. The dereference relies on each
        // unit having its entry in TeamState, where the ids came from.
        const auto& member = *Find(wilds.TeamState, &Msg::SMTeamState::Id, unit->Uuid);
        SetHealth(*unit, member.PerHp);
        unit->UnitAttr->Pressure = static_cast<uint32_t>(member.Pressure);
    }
    return party;
}

// Ends a fight, whether won, lost or left: brings wounds and pressure back into the party's state,
// which Party reads for the next fight. A victory gives a reward and clears the block; otherwise
// the monsters stay. The effort of 5 points is taken either way.
void Settle(Player& player, const Fight& fight) {
    constexpr int kEffort = 5;
    auto& wilds = WildsOf(player);
    auto& block = CurrentBlock(wilds);
    const bool isWon = fight.GetState() == Fight::State::Won;
    wilds.SceneCode = Msg::SceneCode::CheckPlayerIsInSearchMap;
    for (const auto& unit : fight.Attackers())
        if (const auto member = Find(wilds.TeamState, &Msg::SMTeamState::Id, unit->Uuid)) {
            member->PerHp = HealthOf(*unit);
            member->Pressure = static_cast<int>(unit->UnitAttr->Pressure);
            member->IsDeath = member->PerHp == 0;
        }
    const Received received = isWon ? Reward(player, block.DataType, SomeFind(player, block)) : Received();
    if (isWon) ClearBlock(player, block);
    TakeStrength(player, wilds, kEffort);
    TellTeam(player, wilds);
    player.Send<L2C_TouchFightSettleCommand>([&](auto& settlement) {
        settlement.IsWin = isWon;
        settlement.Oitem = received;
        settlement.Info = TeamResults(player.id, fight.Attackers());
    });
}

// ---- Finds, crops, merchants, riddles. A riddle is asked once, a puzzle until somebody solves it.

void Find(Player& player, Wilds&, Msg::Block& block, Offer&) {
    Reward(player, block.DataType, SomeFind(player, block));
    ClearBlock(player, block);
}

void Harvest(Player& player, Wilds&, Msg::Block& block, Offer&) {
    constexpr int kRipe = 3;
    Reward(player, block.DataType, {{block.DataId, kRipe}});
    ClearBlock(player, block);
}

void ShowGoods(Player& player, Wilds&, Msg::Block& block, Offer& reply) {
    constexpr int kOffers = 3;
    // Keeps the offer under the block's number and draws goods only while it is empty, so that a
    // second touch shows the same goods, with sold ones still marked. BeginDay empties it.
    auto& offer = player.State<Offer>(block.Idx);
    const auto& goods = Need(SceneStoreBaseManager::instance().Find(block.DataId)).Goods.goodGroups;
    if (offer.Goods.empty())
        for (const int index : DrawNumbers(goods.size(), kOffers)) {
            auto& one = Add(offer.Goods);
            // Idx is the position in the store's row, not in the offer; Buy looks the goods up by
            // it.
            one.Idx = index;
            one.CanBuy = true;
            const auto item = MakeItem(goods[static_cast<size_t>(index)].exchange);
            if (item->EquipData) one.Equip = item;  // shows the piece with its rolled attributes
        }
    reply.Goods = offer.Goods;
}

// Ends a riddle that was not answered in time.
void EndRiddle(Player& player, int place) {
    player.State<Offer>().ChooseTimeStamp = 0;
    auto& wilds = player.State<Wilds>();
    auto& block = CurrentBlock(wilds);
    // By now the party may stand elsewhere or be in a fight; then the riddle's block is left as it
    // is.
    if (block.Idx != place || wilds.SceneCode != Msg::SceneCode::CheckPlayerIsInSearchMap) return;
    if (block.DataType == SMType::DataTypeQuestions) ClearBlock(player, block);
    player.Send<L2C_SearchMapTouchOptionCommand>([&](auto& reply) { reply.DataType = block.DataType; });
}

void Ask(Player& player, Wilds&, Msg::Block& block, Offer& reply) {
    constexpr int64_t kToThink = 30'000, kOnTheWay = 1'000;
    const auto& topic = Need(AreaTopicBaseManager::instance().Find(block.DataId));
    for (const int64_t text : VurHotfixRunTime::ParseNumbers(topic.chooseItem)) {
        auto& option = Add(reply.ChooseItem);
        // Numbers the answers from 1, as the size is taken after the option was added.
        option.ChooseId = static_cast<int>(reply.ChooseItem.size());
        option.TranslateId = static_cast<int>(text);
    }
    // The deadline also serves as the riddle's mark. The timer acts only if it finds the same
    // value: Answer sets it to 0, and another touch sets a later one. If the riddle is asked at 0
    // and again at 10'000, the first timer runs at 31'000, finds 40'000 instead of 30'000 and does
    // nothing.
    const int64_t end = reply.ChooseTimeStamp = player.State<Offer>().ChooseTimeStamp = Now() + kToThink;
    // Runs one second after the deadline. An answer that arrives within that second is late for
    // Answer, but sets the mark to 0, so the riddle is not ended twice. The timer keeps the
    // player's id and looks him up when the time comes.
    player.server.DoLater(std::chrono::milliseconds(kToThink + kOnTheWay),
                          [&server = player.server, id = player.id, place = block.Idx, end] {
                              Player& asked = server.PlayerOf(id);
                              if (asked.State<Offer>().ChooseTimeStamp == end) EndRiddle(asked, place);
                          });
}

// Adds nothing to the reply, but has to exist: TouchBlock calls `touch` without a check for null.
void Offers(Player&, Wilds&, Msg::Block&, Offer&) {}

// ---- What players choose on a block: to buy, trade, answer or rest

void Buy(Player& player, Wilds&, Msg::Block& block, const Choice& choice) {
    // Spelled with its namespace because the handler Find above hides the list search of that
    // name. Goods that were not drawn for this block are not found, and so refused.
    const auto offer = practice::Find(player.State<Offer>(block.Idx).Goods, &Msg::SMStoreGoods::Idx, choice.GoodsIdx);
    if (!offer || !offer->CanBuy) Refuse(ErrorCode::GoodCanNotBuy);
    const auto& store = Need(SceneStoreBaseManager::instance().Find(block.DataId));
    const auto& goods = store.Goods.goodGroups.at(static_cast<size_t>(offer->Idx));
    Pay(player, {{goods.itemID, VurHotfixRunTime::Discounted(goods.num, goods.descout)}});
    offer->CanBuy = false;
    // Hands over the very piece that was shown; goods without a shown piece are given by id and
    // count.
    if (offer->Equip)
        Reward(player, block.DataType, Received{GiveItem(player, offer->Equip)});
    else
        Reward(player, block.DataType, {{goods.exchange, goods.count}});
}

void Trade(Player& player, Wilds&, Msg::Block& block, const Choice&) {
    const auto& trade = Need(AreaTradeBaseManager::instance().Find(block.DataId));
    Pay(player, Parse(trade.Item));
    Reward(player, block.DataType, Parse(trade.Reward));
    ClearBlock(player, block);
}

void Answer(Player& player, Wilds&, Msg::Block& block, const Choice& choice) {
    const auto& topic = Need(AreaTopicBaseManager::instance().Find(block.DataId));
    // Takes the deadline away while reading it, so that one question gets one answer. When no
    // question is open the value is 0, and the answer counts as late.
    const bool isInTime = Now() <= std::exchange(player.State<Offer>().ChooseTimeStamp, 0);
    const bool isRight = isInTime && choice.ResultChoose == std::atoi(topic.result.c_str());
    if (isRight) Reward(player, block.DataType, SomeFind(player, block));
    // A wrong or late answer uses up a question, while a puzzle stays and can be touched again.
    if (isRight || block.DataType == SMType::DataTypeQuestions) ClearBlock(player, block);
}

// Serves tea to the whole party: heals and calms all members, and gives 30 points of stamina back. The price stands on
// the client's button, too (assets/misc/Elements/wilds.lua).
void Rest(Player& player, Wilds& wilds, Msg::Block& block, const Choice&) {
    constexpr int kPrice = 100, kRefreshed = 30;
    Pay(player, {{KnownItem::Copper, kPrice * block.Area}});
    for (const auto& member : wilds.TeamState) {
        member->PerHp = kWhole;
        member->Pressure = 0;
        member->IsDeath = false;
    }
    TakeStrength(player, wilds, -kRefreshed);
    TellTeam(player, wilds);
}

// Marks the house as visited, which opens it for jumps. The block is not cleared, so the party can
// rest here again.
void Visit(Player& player, Wilds&, Msg::Block& block, Offer&) {
    block.State = Msg::Block::Types::BlockState::TeaShopState;
    player.Send<L2C_UpdateBlockCommand>(
        [&](auto& push) { push.Blocks.push_back(std::make_shared<Msg::Block>(block)); });
}

struct Kind {
    SMType type;
    void (*touch)(Player&, Wilds&, Msg::Block&, Offer&);
    // Null where a touch settles the matter or leads to a fight; TakeOffer refuses a choice there.
    void (*choose)(Player&, Wilds&, Msg::Block&, const Choice&) = nullptr;
};
constexpr Kind kKinds[]{
    {SMType::DataTypeMoster, &GoToFight},        {SMType::DataTypeBattle, &GoToFight},
    {SMType::DataTypeMosterTask, &GoToFight},    {SMType::DataTypeMosterStealth, &GoToFight},
    {SMType::DataTypeInteractive, &Find},        {SMType::DataTypeFarm, &Harvest},
    {SMType::DataTypeStore, &ShowGoods, &Buy},   {SMType::DataTypeTeashop, &Visit, &Rest},
    {SMType::DataTypeQuestions, &Ask, &Answer},  {SMType::DataTypePuzzleTask, &Ask, &Answer},
    {SMType::DataTypeItemTask, &Offers, &Trade},
};

// Finds the handlers for the party's block. Refuses a block without contents, a cleared one, and
// players who are not on the map, such as those in a fight. The last line relies on Refuse not
// returning, as `kind` may be the end of the table.
const Kind& KindOf(const Wilds& wilds, const Msg::Block& block) {
    const auto* kind = std::ranges::find(kKinds, block.DataType, &Kind::type);
    const bool isOnMap = wilds.SceneCode == Msg::SceneCode::CheckPlayerIsInSearchMap;
    if (kind == std::end(kKinds) || block.IsClear || !isOnMap) Refuse(ErrorCode::TriggerMapObjErr);
    return *kind;
}

}  // namespace

void TouchBlock(Player& player, Wilds& wilds, Offer& reply) {
    auto& block = CurrentBlock(wilds);
    reply.DataType = block.DataType;
    KindOf(wilds, block).touch(player, wilds, block, reply);
}

void TakeOffer(Player& player, Wilds& wilds, const Choice& choice) {
    auto& block = CurrentBlock(wilds);
    const Kind& kind = KindOf(wilds, block);
    // Compares the kinds, so that a choice made for another kind of block is refused.
    if (!kind.choose || choice.DataType != block.DataType) Refuse(ErrorCode::ArgumentErr);
    kind.choose(player, wilds, block, choice);
}

bool BeginWildFight(Player& player) {
    auto& wilds = player.State<Wilds>();
    // Goes on only after GoToFight has set the scene, and does not replace a battle that is
    // already under way.
    if (wilds.SceneCode != Msg::SceneCode::CheckPlayerIsInPvp || BattleOf(player)) return false;
    LetFight(player, Party(player, wilds), Guards(CurrentBlock(wilds)), &Settle, Msg::SetModeType::FullManual);
    return true;
}

bool LeaveWildFight(Player& player) {
    if (player.State<Wilds>().SceneCode != Msg::SceneCode::CheckPlayerIsInPvp) return false;
    // Fetches the battle before LeaveFight, because Settle still needs its fight. Unless the fight
    // was already won, Settle counts it as lost.
    const auto battle = BattleOf(player);
    LeaveFight(player);
    if (battle && battle->fight) Settle(player, *battle->fight);
    return true;
}

}  // namespace practice
