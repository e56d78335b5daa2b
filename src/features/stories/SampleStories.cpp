// Fills the windows of stories with sample data, to look at without a server.
#include "features/stories/GossipController.h"
#include "features/stories/GossipRecordWnd.h"
#include "features/stories/GossipTalkWnd.h"
#include "features/stories/GossipTipsWnd.h"
#include "features/stories/GossipWnd.h"
#include "features/stories/PveAsideWnd.h"
#include "features/stories/PvePlotWnd.h"
#include "features/stories/TalkWnd.h"
#include "framework/commands/ReceiveCommand.h"
#include "protocol/GossipCommands.h"
#include "tables/catalogue/Scenes.h"
#include "ui/framework/WindowPreview.h"
#include "ui/shared/OpenWindow.h"

namespace VurHotfixRunTime {

namespace {

const SampleWindow<TalkWnd> sTalk{std::vector<TalkId>{{4001, 40012}, {1, 32004}}};
const SampleWindow<GossipWnd> sTavern{[] { return OpenWindow("BuildingWnd", 1, 3); }};
const SampleWindow<GossipRecordWnd> sRecord{false};
const SampleWindow<GossipTalkWnd> sLine{std::string("独家秘闻，绝不二价！"), std::function<void()>(),
                                        std::string("NPC-story2")};
const SampleWindow<GossipTipsWnd> sTips{false};
const SampleWindow<MessageTipsWnd_Gossip> sStory{[] {
    ReceiveCommand<L2C_StoryTriggerCommand>([](auto& push) {
        push.Flag = 2;
        push.Id = 2;
    });
    Game::WindowsMgr().ShowWindow<MessageTipsWnd_Gossip>();
}};
const SampleWindow<PvePlotWnd> sPlot{std::function<void(bool)>()};
const SampleWindow<PveAsideWnd> sAside{
    [] { Game::WindowsMgr().ShowWindow<PveAsideWnd>(AsideBaseManager::instance().Find(1)); }};

std::shared_ptr<Msg::StoryStep> Step(int step, int price) {
    auto made = std::make_shared<Msg::StoryStep>();
    made->Step = step;
    made->Max = 3;
    made->Cost = std::make_shared<Msg::StoryCost>();
    made->Cost->ItemId = 101001;
    made->Cost->ItemNum = price;
    return made;
}

const SampleData sStories{[] {
    ReceiveCommand<L2C_StoryListInfoCommand>([](auto& stories) {
        for (int id = 1; id <= 4; ++id) {
            Msg::StoryInfo& story = Records::Add(stories.Info);
            story.Id = id;
            story.Flag = id == 1;
            story.Finish = id == 2;
        }
        stories.Step1 = Step(1, 500);
        stories.Step2 = Step(3, 1000);
        stories.DivinationCost = Step(0, 2000)->Cost;
    });
}};

}  // namespace

}  // namespace VurHotfixRunTime
