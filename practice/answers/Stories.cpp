// Module 60: stories of the tavern. A bought story runs in the player's next dungeons, and is over once he succeeds in
// one.
#include "practice/Answer.h"
#include "practice/Daily.h"
#include "practice/Goods.h"
#include "practice/Lists.h"
#include "practice/Moments.h"
#include "practice/Orders.h"
#include "practice/Tasks.h"
#include "practice/run/Run.h"
#include "protocol/GossipCommands.h"
#include "tables/catalogue/Tasks.h"

namespace practice {

namespace {

constexpr int kADay = 3;
enum Flag { Runs = 1, Over = 2 };

using Story = std::shared_ptr<Msg::StoryInfo>;

std::shared_ptr<Msg::StoryCost> Cost(int item, int amount) {
    auto cost = std::make_shared<Msg::StoryCost>();
    cost->ItemId = item;
    cost->ItemNum = amount;
    return cost;
}

// Returns the stories that a teller can tell now. A story that he has told already comes again only after the player
// has met its goal in a dungeon.
std::vector<const StoryBase*> Untold(const Msg::L2C_StoryListInfo& stories, int kind) {
    std::vector<const StoryBase*> untold;
    for (const StoryBase& row : StoryBaseManager::instance().Rows())
        if (row.type == kind && !Find(stories.Info, &Msg::StoryInfo::Id, row.ID)) untold.push_back(&row);
    for (const Story& story : stories.Info)
        if (const auto& row = Need(StoryBaseManager::instance().Find(story->Id)); row.type == kind && story->Finish)
            untold.push_back(&row);
    return untold;
}

// Returns how many stories a teller has sold today, and the next price; the first story is free.
std::shared_ptr<Msg::StoryStep> Step(const Msg::L2C_StoryListInfo& stories, int kind, int step) {
    auto made = std::make_shared<Msg::StoryStep>();
    made->Step = step;
    made->Max = std::min(kADay, step + static_cast<int>(Untold(stories, kind).size()));
    made->Cost = kind == 1 ? Cost(KnownItem::Copper, step * 500) : Cost(KnownItem::Gold, step * 20);
    return made;
}

const InitialState<Msg::L2C_StoryListInfo> sStories([](Player&, Msg::L2C_StoryListInfo& stories) {
    stories.Step1 = Step(stories, 1, 0);
    stories.Step2 = Step(stories, 2, 0);
    stories.DivinationCost = Cost(KnownItem::Copper, 2000);
});

// Returns the stories' state; each day resets the tellers' counts and prices.
Msg::L2C_StoryListInfo& Stories(Player& player) {
    constexpr int kModule = 60;
    auto& stories = player.State<Msg::L2C_StoryListInfo>();
    const bool isNewDay = BeginNextDay(player, kModule);
    stories.Step1 = Step(stories, 1, isNewDay ? 0 : stories.Step1->Step);
    stories.Step2 = Step(stories, 2, isNewDay ? 0 : stories.Step2->Step);
    return stories;
}
const On<C2L_StoryListInfoCommand> sInfo([](Player& player, const auto&) {
    player.SendMessage<L2C_StoryListInfoCommand>(Stories(player));
});

const On<C2L_StoryGetCommand, L2C_StoryGetCommand> sGet([](Player& player, const Msg::C2L_StoryGet& request,
                                                           auto& reply) {
    auto& stories = Stories(player);
    auto& step = request.Flag == 1 ? stories.Step1 : stories.Step2;
    if (step->Step >= step->Max) Refuse();
    const int story = Untold(stories, request.Flag).at(0)->ID;
    if (step->Cost->ItemNum > 0) Pay(player, {{step->Cost->ItemId, step->Cost->ItemNum}});
    Remove(stories.Info, &Msg::StoryInfo::Id, story);
    const auto info = std::make_shared<Msg::StoryInfo>();
    info->Id = story;
    stories.Info.push_back(info);
    step = Step(stories, request.Flag, step->Step + 1);
    reply.Flag = request.Flag;
    reply.Info = info;
    reply.Step = step;
    Progress(player, Deed::Listen);
});

const On<C2L_StoryDivinationCommand, L2C_StoryDivinationCommand> sDivine([](Player& player,
                                                                            const Msg::C2L_StoryDivination& request,
                                                                            auto& reply) {
    auto& stories = player.State<Msg::L2C_StoryListInfo>();
    const Story story = Find(stories.Info, &Msg::StoryInfo::Id, request.Id);
    if (!story || story->Flag || story->Finish) Refuse();
    Pay(player, {{stories.DivinationCost->ItemId, stories.DivinationCost->ItemNum}});
    story->Flag = true;
    reply.Info = story;
    reply.DivinationCost = stories.DivinationCost;
});

Story Running(Player& player) {
    for (const Story& story : player.State<Msg::L2C_StoryListInfo>().Info)
        if (!story->Finish) return story;
    return nullptr;
}

void Trigger(Player& player, Flag flag, const Story& story) {
    if (!story) return;
    if (flag == Over) {
        story->Finish = story->Flag = true;  // Flag: the story's end is known
        std::vector<Goods> reward;
        for (const auto& item : Need(StoryBaseManager::instance().Find(story->Id)).rewPreview.item)
            reward.push_back({item.Id, item.Num});
        if (const auto run = RunOf(player)) run->Earn(player, reward);  // adds the reward to the run's other loot
    }
    player.Send<L2C_StoryTriggerCommand>([&](auto& push) {
        push.Flag = flag;
        push.Id = story->Id;
    });
}

const When sSetsOut(Moment::SetsOut, [](Player& player) { Trigger(player, Runs, Running(player)); });
const When sReturns(Moment::Returns, [](Player& player) {
    if (!RunOf(player)->task->IsFinish) Trigger(player, Runs, Running(player));
});
const When sSucceeds(Moment::Succeeds, [](Player& player) { Trigger(player, Over, Running(player)); });

}  // namespace

}  // namespace practice
