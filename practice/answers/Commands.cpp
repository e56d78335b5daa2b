// Module 9: the console for game masters. It knows the orders of journeys (practice/Orders.h), a space in place of the
// colon: "level 30". "for NAME level 30" gives an order for another character.
#include <sstream>

#include "practice/Answer.h"
#include "practice/Bags.h"
#include "practice/Character.h"
#include "practice/Goods.h"
#include "practice/Orders.h"
#include "practice/Say.h"
#include "practice/Server.h"
#include "practice/Tasks.h"
#include "protocol/GMCommands.h"
#include "protocol/Items.h"
#include "protocol/TaskCommands.h"
#include "tables/catalogue/Characters.h"
#include "tables/catalogue/Tasks.h"

namespace practice {

namespace {

void RiseTo(Player& player, int level) {
    auto& character = player.State<Msg::CharacterData>();
    const auto find = [&](int at) {
        return PlayerAttributeBaseManager::instance().Find(static_cast<int>(character.UnitId), at);
    };
    const auto* now = find(static_cast<int>(character.Level));
    const auto* last = find(level - 1);
    if (now && last && level > static_cast<int>(character.Level))
        AddExperience(player, last->TotalExp - (now->TotalExp - now->Exp) - character.Exp);
}

void Obey(Player& player, const std::string& command) {
    std::istringstream line(command);
    std::string name, what;
    std::getline(line >> name >> std::ws, what);
    const auto order = Order::All().find(name);
    if (order == Order::All().end()) return Say("no such command: {}", command);
    const Ordered ordered;
    order->second(player, what);
}

const On<C2L_GMTool> sCommand([](Player& player, const Msg::C2L_GMTool& request) {
    std::istringstream line(request.GmParam);
    std::string first, name, rest;
    if (line >> first >> name; first != "for") return Obey(player, request.GmParam);
    std::getline(line >> std::ws, rest);
    Obey(Need(player.server.Find(name)), rest);
});

// ---- Orders that change what a player has or has done

const Order sLevel("level", RiseTo);
const Order sReward("reward", [](Player& player, int row) { GiveReward(player, row); });
// Counts this battle as won, for the tasks that ask for it.
const Order sWin("win", [](Player& player, int battle) { CountWinForTasks(player, battle); });
const Order sFulfil("tasks", [](Player& player, int) { Progress(player, Deed::Anything, 1'000'000); });
// Gives items, "109011" or "109011-20", or takes them away, "109011--20". On the console "109011 -20" takes them.
const Order sGive("give", [](Player& player, const std::string& what) {
    int item = 0, count = 1;
    std::sscanf(what.c_str(), "%d%*1[- ]%d", &item, &count);
    count < 0 ? Pay(player, {{item, -int64_t{count}}}) : void(Give(player, {{item, count}}));
});
// Tells of the bag's first item again, which has not changed: to the client it looks as if a gift had arrived.
const Order sNews("news", [](Player& player, int) {
    Bag bag(player, Msg::BagTag::Box);
    if (!bag.Cells().empty()) bag.TellChanged(bag.Cells().front());
});
// Continues the main story at this task, as if all tasks before it were done.
const Order sStory("story", [](Player& player, int task) {
    auto& tasks = player.State<Msg::L2C_TaskList>();
    const int before = tasks.MainTask.empty() ? task : tasks.MainTask.front()->TaskId;
    tasks.MainTask = {std::make_shared<Msg::TaskData>()};
    tasks.MainTask.front()->TaskId = task;
    player.SendMessage<L2C_RspTaskListCommand>(tasks);
    OfferAfterMain(player, before);
});
// Sets one kind of money in the purse to this amount.
template <int kMoney>
void Hold(Player& player, int amount) {
    const int64_t more = amount - CountOwned(player, kMoney);
    more > 0 ? void(Give(player, {{kMoney, more}})) : Pay(player, {{kMoney, -more}});
}
const Order sCopper("copper", Hold<KnownItem::Copper>);
const Order sGold("gold", Hold<KnownItem::Gold>);

}  // namespace

}  // namespace practice
