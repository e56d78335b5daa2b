// Module 9: the console for game masters.
//
//   give ITEM COUNT     whatever it is
//   reward ROW          of RewardBase
//   level N             up to this level
//   tasks               fulfils what is under way
//   win BATTLE          counts as won for the tasks that ask for it
//   fight KIND          and all other orders of journeys (practice/Orders.h): what happens in the next round
//   for NAME ...        any of these for another character
#include <sstream>

#include "practice/Answer.h"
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
    const Ordered ordered;
    std::istringstream line(command);
    std::string what;
    int first = 0, count = 1;
    line >> what >> first >> count;
    if (what == "give" && count > 0)
        Give(player, {{first, count}});
    else if (what == "reward")
        GiveReward(player, first);
    else if (what == "level")
        RiseTo(player, first);
    else if (what == "win")
        Won(player, first);
    else if (const auto order = Order::All().find(what); order != Order::All().end())
        order->second(player, command.substr(std::min(what.size() + 1, command.size())));
    else
        Say("no such command: {}", command);
}

const On<C2L_GMTool> sCommand([](Player& player, const Msg::C2L_GMTool& request) {
    std::istringstream line(request.GmParam);
    std::string first, name, rest;
    if (line >> first >> name; first != "for") return Obey(player, request.GmParam);
    std::getline(line >> std::ws, rest);
    Obey(Need(player.server.Find(name)), rest);
});

// ---- The same for journeys, which give orders: server level:30

const Order sLevel("level", RiseTo);
const Order sFulfil("tasks", [](Player& player, int) { Progress(player, Deed::Anything, 1'000'000); });
// "109011", or so many as tables say it: "109011-20"; "109011--20" takes them away.
const Order sGive("give", [](Player& player, const std::string& what) {
    int item = 0, count = 1;
    std::sscanf(what.c_str(), "%d-%d", &item, &count);
    count < 0 ? Pay(player, {{item, -count}}) : void(Give(player, {{item, count}}));
});
// The main story stands at this task: all before it is done.
const Order sStory("story", [](Player& player, int task) {
    auto& tasks = player.State<Msg::L2C_TaskList>();
    const int before = tasks.MainTask.empty() ? task : tasks.MainTask.front()->TaskId;
    tasks.MainTask = {std::make_shared<Msg::TaskData>()};
    tasks.MainTask.front()->TaskId = task;
    player.SendMessage<L2C_RspTaskListCommand>(tasks);
    OfferAfterMain(player, before);
});
// So much is in the purse.
const Order sCopper("copper", [](Player& player, int amount) {
    const int64_t more = amount - Owned(player, KnownItem::Copper);
    more > 0 ? void(Give(player, {{KnownItem::Copper, more}})) : Pay(player, {{KnownItem::Copper, -more}});
});

}  // namespace

}  // namespace practice
