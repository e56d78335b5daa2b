#pragma once
#include "framework/commands/SendOnce.h"
#include "ui/framework/WindowBase.h"
#include "ui/items/RowItems.h"
#include "ui/lists/Rows.h"

namespace Msg {
struct StoryInfo;
}

namespace VurHotfixRunTime {

// Lists the stories that the player has bought. At the fortune-teller's he picks one whose end he wants to know.
class GossipRecordWnd final : public WindowBase {
public:
    void InitData(bool divination) { m_divination = divination; }

protected:
    void AfterInit() override;
    void AfterShow() override;
    void BeforeClose() override { mRewards.Clear(); }

private:
    void RefreshRecord();
    void RefreshByInfo(engine::Node* row, const Msg::StoryInfo& story);
    void OnDivinationBtn();
    void OnSelect(int id);

    Rows mRows;
    RowItems mRewards;
    SendOnce mDivining;
    bool m_divination = false;
};

}  // namespace VurHotfixRunTime
