#include "features/events/grow/DailyGrowWnd.h"

#include "features/dungeons/ChapterController.h"
#include "features/events/grow/DailyGrowMessageWnd.h"
#include "features/guide/FunctionController.h"
#include "tables/catalogue/Tasks.h"
#include "ui/Window.h"
#include "ui/shared/Hub.h"
#include "ui/shared/JumpWndHelper.h"
#include "ui/shared/OpenWindow.h"

namespace VurHotfixRunTime {

static const auto sType = Describe<DailyGrowWnd, WindowBase>();
static const HubButton sButton{{.name = "Button_Grow", .press = [] { OpenWindow("DailyGrowWnd"); }}};

namespace {

// Returns whether this way to become stronger is unlocked. Team fights and guild features have conditions of their own.
bool IsOpen(const ::DailyGrowBase& row) {
    constexpr int kTeamFights = 4, kDonations = 6, kGuildBoss = 12, kFirstTeamBattle = 1004;
    switch (row.id) {
        case kTeamFights: return Game::Get<ChapterController>().BattleStatus(kFirstTeamBattle);
        case kDonations:
        case kGuildBoss: return Features::IsJoinGuild();
        default: return Game::Get<FunctionController>().GetFunctionOpen(row.functionId);
    }
}

std::vector<const ::DailyGrowBase*> OpenOf(const ::DailyGrowTagBase& tag) {
    std::vector<const ::DailyGrowBase*> open;
    for (const int id : tag.childTagId.ID)
        if (const auto* row = DailyGrowBaseManager::instance().FindOrLog(id); row && IsOpen(*row)) open.push_back(row);
    return open;
}

}  // namespace

void DailyGrowWnd::AfterInit() {
    mTags.Use(Find("Content", Find("HomeSign")), Find("Sign", Find("HomeSign")), "SeleBg");
    mTags.OnSelect([this](int64_t tag) { ShowChildren(static_cast<int>(tag)); });
    mChildren.Use(Find("ChildSign"));
    RegisterEventClick("Button_Close", [this] { Close(); });
}

// Lists the tags. The tag that was chosen at the last showing stays chosen.
void DailyGrowWnd::AfterShow() {
    std::vector<const ::DailyGrowTagBase*> tags;
    for (const auto& tag : DailyGrowTagBaseManager::instance().Rows())
        if (!OpenOf(tag).empty()) tags.push_back(&tag);
    mTags.Fill(tags, &DailyGrowTagBase::id, [this](engine::Node* cell, const ::DailyGrowTagBase& tag) {
        SetText("DefName", tag.tagName, cell);
        SetText("SeleName", tag.tagName, cell);
    });
    mTags.Selected() == Rows::kNone ? mTags.SelectFirst() : mTags.Select(mTags.Selected());
}

void DailyGrowWnd::ShowChildren(int tag) {
    const auto* row = DailyGrowTagBaseManager::instance().Find(tag);
    mChildren.Clear();  // shows the new list from its top
    if (!row) return;
    mChildren.Fill(OpenOf(*row), &DailyGrowBase::id,
                   [this](engine::Node* cell, const ::DailyGrowBase& child) { ShowChild(cell, child); });
}

void DailyGrowWnd::ShowChild(engine::Node* cell, const ::DailyGrowBase& row) {
    SetText("TitleText", row.childTagName, cell);
    SetText("DescText", row.tagDesc, cell);
    SetIcon("Icon", EIconType::Item, row.image, cell);
    SetActive("Suggest", row.suggestOrNot == 1, cell);
    SetActive("CheckBtn", row.canCheck == 1, cell);
    RegisterEventClick(Find("CheckBtn", cell), [&row] { Game::WindowsMgr().ShowWindow<DailyGrowMessageWnd>(&row); });
    RegisterEventClick(Find("GotoBtn", cell), [this, &row] {
        JumpWndHelper::JumpWnd(row.GotoWnd.ID);
        Close();
    });
}

}  // namespace VurHotfixRunTime
