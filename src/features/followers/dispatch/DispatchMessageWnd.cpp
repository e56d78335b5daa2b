#include "features/followers/dispatch/DispatchMessageWnd.h"

#include "features/followers/RetinueController.h"
#include "protocol/RetinueDispatch.h"
#include "tables/catalogue/Followers.h"
#include "tables/catalogue/Units.h"
#include "ui/Window.h"

namespace VurHotfixRunTime {

static const auto sType = Describe<DispatchMessageWnd, WindowBase>();

void DispatchMessageWnd::AfterInit() {
    mLines.Use(Find("Content"), Find("Activate"));
    RegisterEventClick("Button_Cloese", [this] { Close(); });
}

void DispatchMessageWnd::AfterShow() {
    Find<engine::ScrollView>("View")->ScrollToTop();
    SetActive("Nothing", mReport.empty());
    mLines.Fill(mReport, [this](engine::Node* line, const Msg::DispatchTaskInfo& news) {
        const auto* row = RetinueDispatchReportBaseManager::instance().Find(news.EId);
        const RetinueInfo* follower = Game::Get<RetinueController>().GetRetinueInfo(news.RId);
        const std::string name = follower && follower->mUnitBase ? follower->mUnitBase->Name : "";
        SetText("ActivateText", row ? engine::Format(row->text, name) : "", line);
    });
}

}  // namespace VurHotfixRunTime
