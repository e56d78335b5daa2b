// Module 48: the team rolls for the items that the bosses of the abyss have dropped.
#include "practice/run/Rolls.h"

#include "practice/Bags.h"
#include "practice/Clock.h"
#include "practice/Lists.h"
#include "practice/Mails.h"
#include "practice/Neighbours.h"
#include "practice/Server.h"
#include "practice/run/Answers.h"
#include "protocol/AbyssCommands.h"
#include "protocol/Items.h"
#include "tables/catalogue/Items.h"
#include "tables/catalogue/Towers.h"

namespace practice {

namespace {

// Undecided must stay 0: BeginRoll sets no State and relies on a new member starting with it.
enum State { Undecided, Rolled, Passed };
using std::chrono::milliseconds;

// True once no member is undecided about any item. Callers then end the roll early instead of
// waiting for its time to run out.
bool IsDecided(const Roll& roll) {
    return std::ranges::all_of(roll.items, [](const auto& item) {
        return std::ranges::none_of(item->Info, [](const auto& member) { return member->State == Undecided; });
    });
}

// Gives an item to its winner, by letter if he has gone home.
void HandOver(Run& run, Player& winner, const Msg::ItemData& thing) {
    // A winner who is still in this run earns the item there. A player who is in no run or in
    // another one gets a letter, and a neighbour in that case gets nothing.
    constexpr int kMail = 26;
    const std::vector<Goods> won{{thing.Item->ItemId, thing.Count}};
    if (RunOf(winner).get() == &run)
        run.Earn(winner, won);
    else if (!winner.IsNeighbour())
        SendMail(winner, kMail, {Need(ItemBaseManager::instance().Find(thing.Item->ItemId)).name}, won);
}

constexpr int kHighest = 100;

// Rolls for all who have not decided about this item, unless somebody has rolled for it.
void RollForUndecided(const Msg::RollEquipData& item) {
    // Once somebody has rolled, those who waited are left undecided with no number and cannot win.
    // If the others have all passed, the ones who waited are rolled for, so that the item still
    // finds an owner.
    if (std::ranges::count(item.Info, Rolled, &Msg::RollInfo::State)) return;
    for (const auto& member : item.Info) {
        if (member->State != Undecided) continue;
        member->State = Rolled;
        member->RollNum = Random(1, kHighest);
    }
}

// Ends the roll. Each item goes to the highest number, and of equal numbers to the first.
void Stop(Run& run) {
    // Takes the roll out of the run before anything is handed over. From then on choices are
    // refused and pending work from Later does nothing, while the local pointer keeps the items
    // alive. The run must have a roll when this is called.
    const auto roll = std::exchange(run.roll, nullptr);
    for (const auto& item : roll->items) {
        RollForUndecided(*item);
        // max_element returns the first of equal numbers. Passing gives 0 and rolling at least 1,
        // so if everybody has passed, the best entry is a passed one and nobody receives the item.
        const auto best = std::ranges::max_element(item->Info, {}, &Msg::RollInfo::RollNum);
        if (best == item->Info.end() || (*best)->State != Rolled) continue;
        if (Player* winner = run.server.Find((*best)->PlayerId)) HandOver(run, *winner, *item->Oitem);
    }
    run.Send<L2C_AbyssRollStopCMD>([&](auto& stop) { stop.EquipData = roll->items; });
}

// Notes a choice and tells the whole run. The member must belong to this item, because its
// position in the list goes into the message as Index.
void Set(Run& run, size_t item, const std::shared_ptr<Msg::RollInfo>& member, State state) {
    member->State = state;
    member->RollNum = state == Rolled ? Random(1, kHighest) : 0;
    run.Send<L2C_AbyssRollEquipUpdateCMD>([&](auto& update) {
        const auto& members = run.roll->items[item]->Info;
        update.Idx = static_cast<int>(item);
        update.Index = static_cast<int>(std::ranges::find(members, member) - members.begin());
        update.Info = member;
    });
}

void Choose(Run& run, size_t item, int64_t player, bool isGiveUp) {
    const auto member = Find(run.roll->items[item]->Info, &Msg::RollInfo::PlayerId, player);
    // Refuses those who do not take part in this roll and those who have already chosen, so a
    // number cannot be rolled again.
    if (!member || member->State != Undecided) Refuse();
    Set(run, item, member, isGiveUp ? Passed : Rolled);
}

// Does work after a while, unless this roll has ended by then.
void Later(Run& run, milliseconds wait, const std::function<void(Run&)>& work) {
    const auto players = run.Players();
    if (players.empty()) return;
    // Holds the run and the roll weakly, so waiting work keeps neither alive. Comparing the rolls
    // stops the timer of one boss from ending the roll of the next. The check for a null roll is
    // needed too, since an expired pointer would equal an empty one.
    run.server.DoLater(wait, [run = std::weak_ptr(RunOf(*players.front())), roll = std::weak_ptr(run.roll), work] {
        const auto same = run.lock();
        if (same && same->roll && same->roll == roll.lock()) work(*same);
    });
}

// Lets neighbours roll for each item or pass it, one after another, with a pause before each choice.
void LetNeighboursChoose(Run& run) {
    constexpr milliseconds kThinking{700};
    // The turn runs on across all items: two neighbours and two items give choices after 700,
    // 1400, 2100 and 2800 milliseconds.
    int turn = 0;
    for (size_t item = 0; item < run.roll->items.size(); ++item)
        for (const auto& member : run.roll->items[item]->Info)
            if (FindNeighbour(member->PlayerId))
                Later(run, kThinking * ++turn, [item, id = member->PlayerId](Run& run) {
                    Choose(run, item, id, Random(0, 3) == 0);
                    if (IsDecided(*run.roll)) Stop(run);
                });
}

// Draws two of the items that the boss can drop.
std::vector<const DropGroupBase::ItemData*> Drop(const AbyssBossBase& boss) {
    constexpr int kDropped = 2, kSure = 10'000;
    const auto* group = DropGroupBaseManager::instance().Find(std::atoi(boss.dropGroupId.c_str()));
    std::vector<const DropGroupBase::ItemData*> dropped;
    for (int thing = 0; group && thing < kDropped; ++thing) {
        // Subtracts the probabilities in turn until the number is used up. With 3000, 5000 and
        // 2000, a draw of 4500 leaves 1500 after the first item and falls below 0 at the second,
        // which drops. If the probabilities add up to less than 10,000, a high draw drops nothing.
        // Both draws use the full list, so one item can drop twice.
        int chance = Random(1, kSure);
        for (const auto& item : group->CommonItems2.data)
            if ((chance -= item.Probability) <= 0) {
                dropped.push_back(&item);
                break;
            }
    }
    return dropped;
}

const OnRun<C2L_AbyssRollEquipTimeCMD> sTime([](Player& player, Run& run, const auto&) {
    player.Send<L2C_AbyssRollEquipTimeCMD>([&](auto& reply) {
        reply.RetCode = run.roll ? kOk : kRefused;
        if (run.roll) reply.TimeOut = Utc(run.roll->ends);
    });
});
const On<C2L_AbyssRollChooseCMD, L2C_AbyssRollChooseCMD> sChoose([](Player& player,
                                                                    const Msg::C2L_AbyssRollChoose& request, auto&) {
    Run& run = Need(RunOf(player));
    // A negative index turns into a huge number here, so the single comparison with the size
    // refuses it as well.
    const auto item = static_cast<size_t>(request.Idx);
    if (!run.roll || item >= run.roll->items.size()) Refuse();
    Choose(run, item, player.id, request.IsGiveUp);
    // Must come last, as Stop removes the roll that Choose works on.
    if (IsDecided(*run.roll)) Stop(run);
});

}  // namespace

void TellRoll(Player& player, const Run& run) {
    if (run.roll) player.Send<L2C_AbyssRollEquipCMD>([&](auto& roll) { roll.EquipData = run.roll->items; });
}

void PassRolls(const Player& player, Run& run) {
    if (!run.roll) return;
    // With no player left there is nobody to wait for, so the roll ends at once and the items are
    // given out.
    if (run.Players().empty()) return Stop(run);
    for (size_t item = 0; item < run.roll->items.size(); ++item)
        if (const auto member = Find(run.roll->items[item]->Info, &Msg::RollInfo::PlayerId, player.id))
            if (member->State == Undecided) Set(run, item, member, Passed);
    // Checked after the loop and not inside it, because Stop empties run.roll, which the loop
    // still reads.
    if (IsDecided(*run.roll)) Stop(run);
}

void BeginRoll(Run& run, const AbyssBossBase& boss, const std::vector<std::shared_ptr<Msg::TeamPlayer>>& team) {
    constexpr milliseconds kTime{45'000};  // leaves time to choose after the last round and its rewards were shown
    if (run.roll) Stop(run);               // ends the roll for an earlier boss
    run.roll = std::make_shared<Roll>();
    // Both Now() and the count are in milliseconds. This moment is what players who ask for the
    // time are told; the roll itself is ended by the work scheduled below.
    run.roll->ends = Now() + kTime.count();
    for (const auto* dropped : Drop(boss)) {
        auto& item = Add(run.roll->items);
        item.Oitem = std::make_shared<Msg::ItemData>();
        item.Oitem->Item = MakeItem(dropped->ItemID);
        item.Oitem->Count = dropped->Count;
        for (const auto& player : team) {
            auto& member = Add(item.Info);
            member.PlayerId = player->PlayerId;
            member.Name = player->Name;
            member.RoleId = player->RoleId;
            member.SkinId = player->SkinId;
        }
    }
    // The players get the list before any neighbour chooses, as the updates refer to items and
    // members by their positions in it.
    for (Player* player : run.Players()) TellRoll(*player, run);
    LetNeighboursChoose(run);
    // Ends the roll for those who never choose. If everybody decides sooner, Later finds the roll
    // gone and skips this.
    Later(run, kTime, [](Run& run) { Stop(run); });
}

}  // namespace practice
