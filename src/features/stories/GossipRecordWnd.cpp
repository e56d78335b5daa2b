#include "features/stories/GossipRecordWnd.h"

#include "features/stories/GossipController.h"
#include "features/stories/GossipEvents.h"
#include "features/stories/GossipTalkWnd.h"
#include "protocol/GossipCommands.h"
#include "tables/catalogue/Tasks.h"
#include "ui/Window.h"
#include "ui/shared/Checks.h"

namespace VurHotfixRunTime {

static const auto sType = Describe<GossipRecordWnd, WindowBase>();

namespace {
constexpr int kChoose = 984, kGreeting = 987, kPrice = 12150, kUnknown = 31031;
}

void GossipRecordWnd::AfterInit() {
    mRewards.Clear();
    mRows.Use(Find("Content"), Find("MissionItem"));
    RegisterEventClick("Confirm", [this] { OnDivinationBtn(); });
    RegisterEventClick("Cancel", [this] { Close(); });
    RegisterEventClick("Button_Close", [this] { Close(); });
    RegisterEventClick(Find("BG", Find("Record")), [this] { Close(); });
}

void GossipRecordWnd::AfterShow() {
    Listen<StoryDivinationEvent>(&GossipRecordWnd::RefreshRecord);
    SetActive("Record", !m_divination);
    SetActive("NPC", m_divination);
    SetText("Text", CommonHelper::GetTranslate(kGreeting), Find("TalkBg"));
    RefreshRecord();
}

void GossipRecordWnd::RefreshRecord() {
    mRows.Fill(Game::Get<GossipController>().Stories(), &Msg::StoryInfo::Id,
               [this](engine::Node* row, const Msg::StoryInfo& story) { RefreshByInfo(row, story); });
}

void GossipRecordWnd::RefreshByInfo(engine::Node* row, const Msg::StoryInfo& story) {
    const StoryBase* base = StoryBaseManager::instance().FindOrLog(story.Id);
    SetText("MissionText", base ? base->content : "", row);
    SetText("ClewText", base && story.Flag ? base->result : CommonHelper::GetTranslate(kUnknown), row);
    ShowStars(Find("MissionLevel", row), base ? base->difficulty : 0);
    SetActive("Finish", story.Finish, row);
    engine::Node* choose = Find("Button", row);
    SetActive(choose, m_divination && GossipController::IsOpen(story));
    RegisterEventClick(choose, [this, id = story.Id] { OnSelect(id); });

    mRewards.In(Find("RewardText", row), Find("Item", row))
        .Show(base ? base->rewPreview.item : std::vector<StoryBase::RewardItem>());
}

void GossipRecordWnd::OnDivinationBtn() {
    SetActive("Record", true);
    SetActive("NPC", false);
    Game::WindowsMgr().ShowWindow<GossipTalkWnd>(CommonHelper::GetTranslate(kChoose), std::function<void()>(),
                                                 std::string());
}

void GossipRecordWnd::OnSelect(int id) {
    const auto& cost = Game::Get<GossipController>().Cost(GossipController::Divination);
    AskToPay(cost.ItemId, cost.ItemNum, CommonHelper::Format(kPrice, cost.ItemNum), [this, id] {
        mDivining.SendAwaiting<L2C_StoryDivinationCommand>(
            [id] { Game::Get<GossipController>().ReqStoryDivination(id); });
    });
}

}  // namespace VurHotfixRunTime
