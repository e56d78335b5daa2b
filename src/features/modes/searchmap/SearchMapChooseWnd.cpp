#include "features/modes/searchmap/SearchMapChooseWnd.h"

#include "features/modes/searchmap/SearchMapController.h"
#include "protocol/SearchMapCommands.h"
#include "tables/catalogue/Scenes.h"
#include "ui/Window.h"

namespace VurHotfixRunTime {

static const auto sType = Describe<SearchMapChooseWnd, WindowBase>();

void SearchMapChooseWnd::InitData(std::shared_ptr<Msg::L2C_SearchMapTouch> a, const std::string& id) {
    mData = std::move(a);
    mTopicId = std::atoi(id.c_str());
}

int64_t SearchMapChooseWnd::GetTimeStamp() const { return mData->ChooseTimeStamp; }
int SearchMapChooseWnd::GetDataCount() const { return static_cast<int>(mData->ChooseItem.size()); }
int SearchMapChooseWnd::GetTranslateId(int index) const {
    return mData->ChooseItem[static_cast<size_t>(index)]->TranslateId;
}

const ::TopicBase* SearchMapChooseWnd::GetTopicBase() const {
    static ::TopicBase sTopic;
    const auto* row = AreaTopicBaseManager::instance().Find(mTopicId);
    sTopic.ContentID = row ? row->content : 0;
    return row ? &sTopic : nullptr;
}

void SearchMapChooseWnd::AfterShow() {
    PveChooseWnd::AfterShow();
    SetText("TitleText", "路遇");
    Listen<SearchMapTouchOptionEvent>(&SearchMapChooseWnd::OnAnswered);
}

bool SearchMapChooseWnd::ReqOption(int index) {
    const int chosen = mData->ChooseItem[static_cast<size_t>(index)]->ChooseId;
    return Game::Get<SearchMapController>().C2L_SearchMapTouchOption(mData->DataType, 0, chosen);
}

void SearchMapChooseWnd::OnAnswered(const SearchMapTouchOptionEvent& event) {
    using enum Msg::SMType;
    const auto type = event.cmd->DataType;
    const bool isRefused = event.cmd->RetCode != 0;  // a refusal closes the window: the riddle can be touched again
    if (isRefused || type == DataTypeQuestions || type == DataTypePuzzleTask) Close();
}

}  // namespace VurHotfixRunTime
