// A dungeon's map objects other than enemies: votes, attribute tests, gifts, merchants, ways to other rooms and floors.
#include "practice/run/Wonders.h"

#include <numeric>

#include "practice/Bags.h"
#include "practice/Clock.h"
#include "practice/Lists.h"
#include "practice/Pieces.h"
#include "practice/run/Answers.h"
#include "practice/run/Loot.h"
#include "practice/run/Map.h"
#include "practice/run/Votes.h"
#include "protocol/Fight.h"
#include "protocol/PVECommands.h"
#include "rules/Discount.h"
#include "rules/SceneObject.h"
#include "tables/catalogue/Battles.h"
#include "tables/catalogue/Characters.h"
#include "tables/catalogue/Scenes.h"
#include "tables/catalogue/Skills.h"
#include "tables/catalogue/Stores.h"

namespace practice {

namespace {

using Clear = Msg::L2C_NoticeTriggerMapObj::Types::ClearType;
using Result = std::shared_ptr<Msg::MapObjResult>;
// In milliseconds. Serves both for the deadline shown to clients and for the timers of ballots.
constexpr int64_t kTimeToDecide = 30'000;
constexpr int kRubble = 30;  // row of SceneObjectBase

// ---- Orders for journeys: the next map object's kind, the next result, another floor

int nextKind = 0;
// Like nextKind, this is shared by all runs: the first GiveGain after the order uses it up,
// whoever calls it. It is optional so that 0 can be ordered as well.
std::optional<int> nextResult;
// Puts an object of this kind into the next run's first room: below 10 a ClearType, else a row of SceneObjectBase.
const Order sObject("object", [](Player&, int wanted) {
    // The first row that matches wins, and its ID is stored even if a ClearType was asked for.
    // Without a match an earlier order stays in force.
    constexpr int kRows = 10;
    for (const auto& row : SceneObjectBaseManager::instance().Rows())
        if ((wanted < kRows ? row.ClearType : row.ID) == wanted) {
            nextKind = row.ID;
            return;
        }
});
const Order sResult("result", [](Player&, int type) { nextResult = type; });
const Order sFloor("floor", [](Player& player, int) {
    const auto run = RunOf(player);
    // An order runs for each player, but the floor has to change only once.
    if (!run || run->Players().front() != &player) return;
    run->NextFloor();
    TellFloor(*run);
});

// Draws one row of a table, which must have at least one: at() throws for an empty table.
template <class Row>
const Row& AnyRow() {
    const auto& rows = QX_Table::TableManager<Row>::instance().Rows();
    return rows.at(static_cast<size_t>(Random(0, static_cast<int>(rows.size()) - 1)));
}

// Returns the option that solves a riddle.
int AnswerTo(const TopicBase& topic) {
    // Pairs of a topic's ID and the Id of its right option: topic 4 is solved by option 2. The
    // value is an option's Id, as in Ballot::offered, and not a place in the list.
    constexpr std::pair<int, int> kOthers[]{{4, 2}, {5, 3}};  // topics whose answer is not the first option
    const auto other = std::ranges::find(kOthers, topic.ID, &std::pair<int, int>::first);
    return other == std::end(kOthers) ? topic.OptionList.data.front().Id : other->second;
}

// ---- What each kind of map object does: gifts, tests, merchants, ways to other rooms and floors

StateReports TakePower(Run& run, int buff) {
    // Remembers the power for later offers, for ClearObstacle and for the list shown to players,
    // and also puts its state on the team now.
    run.powers.push_back(buff);
    return Bless(run, buff);
}
// For journeys: gives the party this power.
const Order sPower("power", [](Player& player, int buff) {
    const auto run = RunOf(player);
    if (!run) return;
    run->Send<L2C_NotifyMoveBufferCommand>([&](auto& notice) { notice.Buffs = TakePower(*run, buff); });
    // Goes out second, so that the list includes the power just taken.
    run->Send<L2C_ChooseBuffListCommand>([&](auto& list) { list.BuffId = run->powers; });
});

// Returns the gifts that a run can offer: better ones at higher levels.
const NewChooseBase& GiftsOf(const Run& run) {
    constexpr int kLevels = 20;
    const auto& rows = NewChooseBaseManager::instance().Rows();
    // Every 20 monster levels lead to the next row: level 45 uses row 2. Levels below 0 use the
    // first row, and levels beyond the table use the last one.
    return rows.at(std::min(static_cast<size_t>(std::max(run.battle.monsterLv, 0) / kLevels), rows.size() - 1));
}

// Draws the gifts to offer. Powers that the party has already are offered only if there are too few new ones.
std::vector<int> Offer(const Run& run, size_t count) {
    const auto& all = GiftsOf(run).BuffID.BuffID;
    // Shuffles all places, and the partition then moves new powers to the front without undoing
    // the shuffle. For the order 3, 0, 4, 1, 2 and a party that has the powers at 3, 0 and 4, it
    // becomes 1, 2, 3, 0, 4, and an offer of three is 1, 2, 3.
    auto places = DrawNumbers(all.size(), all.size());
    std::ranges::stable_partition(
        places, [&](int place) { return !std::ranges::count(run.powers, all[static_cast<size_t>(place)].BufID); });
    places.resize(std::min(places.size(), count));
    return places;
}

// The choice goes through two lists: it is a place in the offer, and the offer holds places in the
// row of gifts. With an offer of {4, 0, 2}, choice 0 takes the gift at place 4. This works because
// GiftsOf finds the same row as when Ask made the offer.
Result Gift(Run& run, const Msg::MapObjectData& object, int choice) {
    const auto& row = GiftsOf(run);
    const auto& offered = run.gifts[object.MapObjectID];
    // An object that has offered nothing gets an empty list from run.gifts, so each choice is
    // refused there.
    if (choice < 0 || static_cast<size_t>(choice) >= offered.size()) Refuse();
    auto result = std::make_shared<Msg::MapObjResult>();
    result->ResultType = static_cast<int>(Gain::Buffs);
    result->Buffs =
        TakePower(run, row.BuffID.BuffID.at(static_cast<size_t>(offered[static_cast<size_t>(choice)])).BufID);
    return result;
}
const OnRun<C2L_ChooseBuffListCommand> sPowers([](Player& player, Run& run, const auto&) {
    player.Send<L2C_ChooseBuffListCommand>([&](auto& list) { list.BuffId = run.powers; });
});

// Draws attribute tests, each of another attribute: tests of the same attribute have the same text.
std::vector<int> SomeTests(size_t count) {
    const auto& tests = AttrTestChooseBaseManager::instance().Rows();
    std::set<int> strengths;
    std::vector<int> chosen;
    // Walks through all tests in random order and not just through the first few, because those of
    // an attribute already chosen are skipped. The result is shorter than count if there are too
    // few attributes.
    for (const int place : DrawNumbers(tests.size(), tests.size())) {
        const auto& test = tests[static_cast<size_t>(place)];
        // insert tells whether the attribute is new. The size is checked first, so nothing more is
        // added once the list is full.
        if (chosen.size() < count && strengths.insert(test.mainType).second) chosen.push_back(test.id);
    }
    return chosen;
}

// Sells goods to the player; the merchant stays. If the goods are gone already, shows what is left.
Result Sell(Player& player, Run& run, const Msg::MapObjectData& object, int index) {
    const auto& store = Need(SceneStoreBaseManager::instance().Find(1));
    // The index must be among the goods that Ask drew for this merchant; others from the table are
    // not for sale here.
    auto& goods = Need(Find(run.stores[object.MapObjectID], &Msg::StoreGoods::Idx, index));
    if (!goods.CanBuy) {
        player.Send<L2C_NoticeTriggerMapObjCommand>([&](auto& notice) {
            notice.MapObjectID = object.MapObjectID;
            // The stock is not empty by now, so Ask shows it as it is and draws no new goods.
            Ask(player, run, object, notice);
        });
        return nullptr;
    }
    // Idx is the place in the store's table, as Ask set it, so it leads back to the price and the
    // goods.
    const auto& row = store.Goods.goodGroups.at(static_cast<size_t>(index));
    Pay(player, {{row.itemID, VurHotfixRunTime::Discounted(row.num, row.descout)}});
    goods.CanBuy = false;
    player.Send<L2C_NoticeClearMonsterRewardCommand>([&](auto& notice) {
        notice.Result = std::make_shared<Msg::MapObjResult>();
        notice.Result->PlayerId = player.id;
        notice.Result->ResultType = static_cast<int>(Gain::Items);
        // A piece of equipment is handed over as the very item that was on show, with the same
        // attributes. Other goods are made now, in the amount that the row gives.
        notice.Result->Items = goods.Equip
                                   ? Received{GiveItem(player, goods.Equip, {Msg::BagTag::Pack, Msg::BagTag::Gharry})}
                                   : Load(player, {{row.exchange, row.count}});
    });
    // The buyer has been told already, so there is no result to pass on.
    return nullptr;
}

Result GoThrough(Run& run, Msg::MapObjectData& way, Clear kind) {
    // Marks the way while the party is still on the floor it belongs to; the calls below change
    // floors.
    way.IsDestroy = true;  // the party can take each way only once
    kind == Clear::MishiEnter  ? run.EnterSecretRoom()
    : kind == Clear::MishiExit ? run.LeaveSecretRoom()
                               : run.NextFloor();
    // Must come after the change, because TellFloor sends whatever the run holds at that moment.
    TellFloor(run);
    return nullptr;
}

}  // namespace

// Draws different numbers from 0 up to, but not including, the first argument, in random order: 5
// and 3 may give 4, 0, 2. Asking for more than there are gives them all.
std::vector<int> DrawNumbers(size_t of, size_t count) {
    std::vector<int> places(of);
    std::iota(places.begin(), places.end(), 0);
    // Each place swaps with itself or a later one, so places already drawn stay fixed and no
    // number is lost or repeated.
    for (size_t place = 0; place < of; ++place)
        std::swap(places[place],
                  places[static_cast<size_t>(Random(static_cast<int>(place), static_cast<int>(of) - 1))]);
    places.resize(std::min(of, count));
    return places;
}

void TellFloor(Run& run) {
    // Describes the floor from the run's present state, with the party in a room at the map's
    // starting position.
    run.Send<L2C_NotifyPveEnterNextInstanceCommand>([&](auto& notice) {
        notice.InstanceID = static_cast<uint32_t>(run.battle.id);
        notice.MapInfo = run.map;
        notice.TaskInfo = run.task;
        notice.CampCount = run.camps;
        notice.IsInRoom = true;
        notice.RoomID = run.room;
        notice.Pos = run.map->BornPos;
    });
}

StateReports Bless(const Run& run, int buff) {
    StateReports reports;
    // Units for which AddState returns no report are left out, so there can be fewer reports than
    // units.
    for (const auto& unit : run.team)
        if (const auto report = AddState(*unit, buff)) reports.push_back(report);
    return reports;
}

// An order counts once: after an order for 30, the first call returns 30 and the next returns what
// was found. 0 stands for no order.
int OrderedKindOr(int found) { return nextKind ? std::exchange(nextKind, 0) : found; }

// Raises the pressure of the whole party.
static void Scare(const Run& run, Msg::MapObjResult& result) {
    constexpr int kScare = 8;
    // Frighten returns a list for each unit, and all of them are joined into one for the client.
    for (const auto& unit : run.team)
        std::ranges::copy(Frighten(*unit, kScare), std::back_inserter(result.PressureBuffs));
}

Result GiveGain(Player& player, Run& run, Gain gain) {
    constexpr int kTea = 4004;  // row of BuffBase
    // An ordered result overrides the gain that the caller worked out, and it is cleared here so
    // that the next gain is a normal one.
    if (nextResult) gain = static_cast<Gain>(*std::exchange(nextResult, std::nullopt));
    auto result = std::make_shared<Msg::MapObjResult>();
    result->PlayerId = player.id;
    // Clients know a fright as a result with buffs; the pressure itself travels in PressureBuffs,
    // which Scare fills.
    result->ResultType = static_cast<int>(gain == Gain::Fright ? Gain::Buffs : gain);
    if (gain == Gain::Items) result->Items = FindSome(player, run);
    if (gain == Gain::Buffs) result->Buffs = Bless(run, kTea);
    if (gain == Gain::Fright) Scare(run, *result);
    return result;
}

// Gives items if the party can deal with the object, and otherwise the gain named by the last
// parameter: nothing for rubble, a fright for a dial that went badly.
Result ClearObstacle(Player& player, Run& run, const Msg::MapObjectData& thing, Gain without) {
    struct Tool {
        int thing, item, text;
    };
    constexpr int kSeen = 40222, kDug = 40223, kLantern = 4007;
    constexpr Tool kTools[]{
        {kRubble, KnownItem::Shovel, kDug}, {40, KnownItem::Torch, kSeen}, {41, KnownItem::Torch, kSeen}};
    const auto tool = std::ranges::find(kTools, static_cast<int>(thing.SceneObjectID), &Tool::thing);
    // RemoveItem returning 0 is taken to mean that the player had the tool and it is now used up.
    const auto isUsed = [tool](Player* one) { return Bag(*one, Msg::BagTag::Pack).RemoveItem(tool->item, 1) == 0; };
    // This power does the work of a torch, but not of a shovel.
    const bool isSeen =
        tool != std::end(kTools) && tool->item == KnownItem::Torch && std::ranges::count(run.powers, kLantern);
    // The order matters. The first test keeps isUsed from dereferencing a tool that was not found,
    // and the second spares the torches of a party with the lantern power. none_of stops at the
    // first player who has the tool, so the party pays with one at most.
    if (tool == std::end(kTools) || (!isSeen && std::ranges::none_of(run.Players(), isUsed)))
        return GiveGain(player, run, without);
    const auto result = GiveGain(player, run, Gain::Items);
    result->TipsId = tool->text;
    return result;
}

Received FindSome(Player& player, Run& run, int pieces, int luck) {
    constexpr int kNightmare = 2;  // BattleBase::battleMode
    std::vector<Goods> found;
    const auto promised = RewardOf(player, run.battle.reward);
    // A battle may promise nothing; then a piece of equipment is all that can be found.
    if (!promised.empty()) {
        constexpr int kPart = 5;
        const Goods& one = promised[static_cast<size_t>(Random(0, static_cast<int>(promised.size()) - 1))];
        // Gives a fifth of one of the promised goods. Goods promised in a small number are mostly replaced by the first
        // ones, copper.
        const bool isRare = one.count < Random(1, kPart);
        // With a count of 1, four draws out of five lead to the first goods; with 3, two out of
        // five; from 5 on, none. A fifth of 1000 is 200, and a fifth of 3 would be 0, so the least
        // is 1.
        found.push_back({isRare ? promised.front().id : one.id,
                         std::max<int64_t>((isRare ? promised.front() : one).count / kPart, 1)});
    }
    // Nightmare battles and maps with an affix triple the luck; both together do not raise it
    // further.
    const bool isSpecial = run.battle.battleMode == kNightmare || (run.treasure && run.treasure->Tag);
    const int oneOf = AffixOf(run.treasure) == Affix::Silence ? 2 : 6;  // one in so many pieces is an ornament
    // The piece turns up once in so many draws: with 4 it is one in four, with 1 it is certain.
    if (Random(1, pieces) == 1)
        found.push_back(SomePiece(player, run.battle.monsterLv, isSpecial ? 3 * luck : luck, oneOf));
    return run.Earn(player, found);
}

// Fills the notice that shows an object to players. Votes, tests and dials also open a ballot
// here, while merchants and gifts keep their offer in the run until somebody chooses.
void Ask(Player& player, Run& run, const Msg::MapObjectData& object, Msg::L2C_NoticeTriggerMapObj& notice) {
    constexpr size_t kOffers = 3;
    const auto* row = VurHotfixRunTime::RowOf(object);
    notice.ClearType = static_cast<Clear>(row ? row->ClearType : 0);
    notice.TimeStamp = Now() + kTimeToDecide;
    Ballot ballot{object.MapObjectID, notice.ClearType, player.id};
    switch (notice.ClearType) {
        case Clear::Divination: {
            // A dial may have its own time limit, in the row with the same ID; without such a row
            // the usual time applies.
            const auto* dial = DivinationBaseManager::instance().Find(row->ID);
            return Call(run, std::move(ballot), dial ? dial->LimitTime : kTimeToDecide);
        }
        case Clear::Choose: {
            const auto& topic = AnyRow<TopicBase>();
            notice.TopicId = topic.ID;
            for (const auto& option : topic.OptionList.data) {
                auto& answer = Add(notice.ChooseItem);
                answer.ChooseId = option.Id;
                answer.TranslateId = option.TranslateID;
                // Stores option Ids and not places, since RandomAnswer returns one of them as the
                // vote.
                ballot.offered.push_back(option.Id);
            }
            // The solution stays in the ballot on the server; the notice does not carry it.
            ballot.answer = AnswerTo(topic);
            return Call(run, std::move(ballot), kTimeToDecide);
        }
        case Clear::Store: {
            notice.SceneStoreId = 1;
            auto& goods = run.stores[object.MapObjectID];
            const auto& all = SceneStoreBaseManager::instance().Find(1)->Goods.goodGroups;
            // Draws the goods at the first visit only. Later visits show the same stock, including
            // what has been sold.
            if (goods.empty())
                for (const int index : DrawNumbers(all.size(), kOffers)) {
                    auto& one = Add(goods);
                    // Ties the goods to their place in the store's table, which Sell uses to find
                    // the price.
                    one.Idx = index;
                    one.CanBuy = true;
                    const auto item = MakeItem(all[static_cast<size_t>(index)].exchange);
                    if (item->EquipData) one.Equip = item;  // shows the piece with its rolled attributes
                }
            notice.Goods = goods;
            return;
        }
        case Clear::ChooseBuff: {
            notice.ChooseBuffId = GiftsOf(run).Id;
            auto& gifts = run.gifts[object.MapObjectID];
            // Keeps the first offer, so touching the object again does not bring other gifts.
            if (gifts.empty()) gifts = Offer(run, kOffers);
            notice.ChooseBuffIndex = gifts;
            return;
        }
        case Clear::AttrTestChoose: {
            // The notice and the ballot must hold the same list in the same order, because players
            // answer with a place in it.
            notice.AttrTestChooseId = ballot.offered = SomeTests(kOffers);
            return Call(run, std::move(ballot), kTimeToDecide);
        }
        default: return;
    }
}

Result CarryOutChoice(Player& player, Run& run, Msg::MapObjectData& object, const Msg::C2L_ClearupMapObj& request) {
    const auto* row = VurHotfixRunTime::RowOf(object);
    switch (static_cast<Clear>(row ? row->ClearType : 0)) {
        case Clear::Divination:
        case Clear::Choose:
        // There is no result yet: Decide tells the party about it when the ballot closes.
        case Clear::AttrTestChoose: return AnswerBallot(player, run, request), nullptr;
        case Clear::ChooseBuff: return Gift(run, object, request.CbuffIndex);
        case Clear::Store: return Sell(player, run, object, request.Idx);
        case Clear::Floor:
        case Clear::MishiEnter:
        case Clear::MishiExit: return GoThrough(run, object, static_cast<Clear>(row->ClearType));
        default:
            // Rubble needs a shovel and yields nothing without one. Objects of the remaining kinds
            // give items at once.
            return object.SceneObjectID == kRubble ? ClearObstacle(player, run, object, Gain::Nothing)
                                                   : GiveGain(player, run, Gain::Items);
    }
}

}  // namespace practice
