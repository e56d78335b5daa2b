#include "features/character/BeyondWnd.h"

#include "features/character/TopGradeController.h"
#include "features/character/TopGradeEvents.h"
#include "features/guide/FunctionController.h"
#include "features/remind/RemindController.h"
#include "framework/commands/ReceiveCommand.h"
#include "protocol/TopGradeCommands.h"
#include "rules/Rules.h"
#include "tables/catalogue/Characters.h"
#include "ui/Window.h"
#include "ui/framework/TabPage.h"
#include "ui/lists/AttributeRows.h"
#include "ui/shared/OpenWindow.h"

namespace VurHotfixRunTime {

namespace {

const auto sType = Describe<BeyondWnd, WindowBase>();
const TabPage sPage{"BeyondWnd",
                    "BuildingSkillWnd",
                    2,
                    {.isShown = IsFunctionOpen<ClientBuildingType::Skill, 3>,
                     .mark = MarkTab<Build_Bubble::Skill, Build_Child::Subset_2>}};

const SampleData sGrades{[] {
    ReceiveCommand<L2C_TopGradeUpdateCommand>([](auto& update) {
        update.TgType = Msg::TopGradeType(static_cast<int>(Msg::TopGradeType::TgAttr) |
                                          static_cast<int>(Msg::TopGradeType::TgPoint) |
                                          static_cast<int>(Msg::TopGradeType::TgExpLv));
        update.Lv = 76;
        update.Point = 4;
        for (int line = 0; line < 4; ++line) {
            update.Attrs.push_back(std::make_shared<Msg::TopGradeAttr>());
            update.Attrs.back()->Idx = line;
            update.Attrs.back()->Lv = 12 * line;
        }
    });
}};
const SampleWindow<BeyondWnd> sSample{[] { return OpenWindow("BuildingWnd", 3, 2); }};

constexpr int kLines = 6;

TopGradeController& Grades() { return Game::Get<TopGradeController>(); }
int HighestLevel() { return TopGradeBaseManager::instance().Size() - 1; }

int LevelOf(int index) {
    for (const auto& line : Grades().Attrs)
        if (line->Idx == index) return line->Lv;
    return 0;
}

using Values = std::vector<std::pair<int, int64_t>>;
Values ValuesAt(int level, int index) {
    Values values;
    const auto* row = TopGradeBaseManager::instance().Find(level);
    if (row && index < std::ssize(row->AttrList.data))
        for (const auto& one : row->AttrList.data[static_cast<size_t>(index)].attr)
            values.emplace_back(one.type, one.num);
    return values;
}

// Returns the value as a text; a rate with tenths of a percent, as a level adds less than one percent.
std::string TextOf(const AttributeRow& row) { return row.isRate ? Rules::PercentWithTenths(row.value) : row.Value(); }

// Returns what the next level adds, such as "+12".
std::string Gain(int level, int index) {
    Values next = ValuesAt(level + 1, index);
    const Values now = ValuesAt(level, index);
    for (size_t at = 0; at < std::min(next.size(), now.size()); ++at) next[at].second -= now[at].second;
    const auto rows = AttributeRows(next);
    return rows.empty() ? "" : "+" + TextOf(rows.front());
}

}  // namespace

void BeyondWnd::AfterInit() {
    engine::Node* lines = Find("AtrriPart");
    for (int index = 0; index < std::min(kLines, static_cast<int>(lines->ChildCount())); ++index)
        RegisterEventClick(lines->Child(static_cast<size_t>(index)), [this, index] { OnSelect(index); });
    engine::Node* stages = Find("Content", Find("LevelSet"));
    const auto& bonuses = TopGradeAttributeBaseManager::instance().Rows();
    for (size_t index = 0; index < std::min(stages->ChildCount(), bonuses.size()); ++index) {
        engine::Node *stage = stages->Child(index), *tips = Find("Tips_Bubble", stage);
        const auto& [type, value] = bonuses[index].attr;
        SetText("Text", engine::Format("{0}:{1}", AttributeName(type), AttributeRow::Of(type, value).Value()), tips);
        RegisterEventClickDown(stage, [tips] { SetActive(tips, true); });
        RegisterEventClickUp(stage, [tips] { SetActive(tips, false); });
    }
    mCost.Use(Find("Cost"));
    RegisterEventClick("Button_LevelUp", [this] { OnLevelUp(); });
    RegisterEventClick("Button_Change", [this] { OnReset(); });
}

void BeyondWnd::AfterShow() {
    mPicked = -1;
    Listen<TopGradeUpdateEvent>(&BeyondWnd::OnTopGradeUpdate);
    Refresh();
}

void BeyondWnd::OnTopGradeUpdate(const TopGradeUpdateEvent& event) {
    // Experience that comes in between answers no request.
    if (static_cast<int>(event.m_TopGradeType) & static_cast<int>(Msg::TopGradeType::TgAttr)) mWait.Free();
    Refresh();
}

void BeyondWnd::Refresh() {
    for (int index = 0; index < kLines; ++index) RefreshAtrri(index);
    RefreshByStageLv();
    SetText("CountText", Grades().Point);
    SetActive("Button_Change", Grades().Lv < kLines * HighestLevel() || Grades().Point > 0);

    const auto* row = mPicked < 0 ? nullptr : TopGradeBaseManager::instance().Find(LevelOf(mPicked));
    const bool canRise = row && LevelOf(mPicked) < HighestLevel();
    SetActive("UseItem", canRise);
    if (canRise) mCost.Show(row->item.ID, row->item.num);
}

void BeyondWnd::RefreshAtrri(int index) {
    engine::Node* card = Find("AtrriPart")->Child(static_cast<size_t>(index));
    const int level = LevelOf(index), highest = HighestLevel();
    const auto rows = AttributeRows(ValuesAt(level, index));
    const auto full = AttributeRows(ValuesAt(highest, index));  // only for the name: rows is empty while the value is 0
    SetText("Name", full.empty() ? "" : full.front().Name(), card);
    SetText("Text", rows.empty() ? "0" : TextOf(rows.front()), card);
    SetText("Up", index == mPicked && level < highest ? Gain(level, index) : "", card);
    SetActive("Over", level >= highest, card);
    SetActive("Active", index == mPicked, card);
    SetActive("UnActive", level == 0 && index != mPicked, card);
    ShowRatio(Find<engine::Image>("Fill", card), level, highest, Find<engine::Text>("LevelText", card));
}

void BeyondWnd::RefreshByStageLv() {
    const int highest = HighestLevel();
    SetText("Level_TXT", Grades().Lv);
    ShowRatio(Find<engine::Image>("Fill", Find("LevelSet")), Grades().Lv, kLines * highest);
    engine::Node* stages = Find("Content", Find("LevelSet"));
    for (size_t index = 0; index < stages->ChildCount(); ++index)
        SetActive("Over", Grades().Lv >= highest * (static_cast<int>(index) + 1), stages->Child(index));
}

void BeyondWnd::OnSelect(int index) {
    mPicked = mPicked == index ? -1 : index;
    Refresh();
}

void BeyondWnd::OnLevelUp() {
    constexpr int kNoPoints = 962, kTooLittle = 963;  // ids of texts
    if (mPicked < 0 || LevelOf(mPicked) >= HighestLevel()) return;
    if (!mCost.IsEnough()) return TipsWnd::ShowText(kTooLittle);
    if (Grades().Point <= 0) return TipsWnd::ShowText(kNoPoints);
    mWait.Press([&] { Grades().ReqTopGradeAttrLvUp(mPicked); });
}

void BeyondWnd::OnReset() {
    constexpr int kResetAll = 960;
    if (std::ranges::none_of(Grades().Attrs, [](const auto& line) { return line->Lv > 0; }))
        return TipsWnd::ShowTips("还没有提升过巅峰属性！");
    MessageBoxWnd::ShowMsgBox(EStyle::All, CommonHelper::GetTranslate(kResetAll),
                              [this] { mWait.Press([&] { Grades().ReqTopGradeAttrReset(); }); });
}

}  // namespace VurHotfixRunTime
