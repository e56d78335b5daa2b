// Module 47: grades beyond the highest level.
#include "practice/Grades.h"

#include "practice/Answer.h"
#include "practice/Character.h"
#include "practice/Goods.h"
#include "practice/Lists.h"
#include "practice/Pieces.h"
#include "protocol/Items.h"
#include "protocol/TopGradeCommands.h"
#include "protocol/Units.h"
#include "rules/TopGrade.h"
#include "tables/catalogue/Characters.h"

namespace practice {

namespace {

constexpr int kLines = 6, kFirstPoints = 5;

const InitialState<Msg::L2C_TopGradeInfo> sGrades([](Player&, Msg::L2C_TopGradeInfo& info) {
    info.Point = kFirstPoints;
    for (int line = 0; line < kLines; ++line) Add(info.Attrs).Idx = line;
});

// Returns how many grades make a stage, which brings a bonus: as many as a grade attribute has levels.
int GradesPerStage() { return TopGradeBaseManager::instance().Size() - 1; }

void Tell(Player& player, Msg::TopGradeType what) {
    const auto& info = player.State<Msg::L2C_TopGradeInfo>();
    player.Send<L2C_TopGradeUpdateCommand>([&](auto& update) {
        update.TgType = Msg::TopGradeType(static_cast<int>(what) | static_cast<int>(Msg::TopGradeType::TgPoint));
        update.Lv = info.Lv;
        update.Exp = info.Exp;
        update.StageLv = info.StageLv;
        update.Attrs = info.Attrs;
        update.Point = info.Point;
    });
}

void AttributesChanged(Player& player) {
    Tell(player, Msg::TopGradeType::TgAttr);
    RefreshAttributes(player);
}

const On<C2L_TopGradeAttrLvUpCommand, L2C_TopGradeAttrLvUpCommand> sRaise([](Player& player,
                                                                             const Msg::C2L_TopGradeAttrLvUp& request,
                                                                             auto&) {
    auto& info = player.State<Msg::L2C_TopGradeInfo>();
    Msg::TopGradeAttr& line = Need(Find(info.Attrs, &Msg::TopGradeAttr::Idx, request.Idx));
    const auto& row = Need(TopGradeBaseManager::instance().Find(line.Lv));
    Need(TopGradeBaseManager::instance().Find(line.Lv + 1));
    if (info.Point < 1) Refuse(kTooLittle);
    Pay(player, {{row.item.ID, row.item.num}});
    --info.Point;
    ++line.Lv;
    AttributesChanged(player);
});

// Sets all grade attributes back, and returns the points and materials that were spent on them.
const On<C2L_TopGradeAttrResetCommand, L2C_TopGradeAttrResetCommand> sReset([](Player& player, const auto&,
                                                                               auto& reply) {
    auto& info = player.State<Msg::L2C_TopGradeInfo>();
    Pay(player, {{KnownItem::Powder, 1}});
    std::map<int32_t, int64_t> sums;
    for (const auto& line : info.Attrs)
        for (; line->Lv > 0; ++info.Point) {
            const auto& row = Need(TopGradeBaseManager::instance().Find(--line->Lv));
            sums[row.item.ID] += row.item.num;
        }
    if (sums.empty()) Refuse();
    std::vector<Goods> material;
    for (const auto& [id, count] : sums) material.push_back({id, count});
    reply.Oitem = Give(player, material);
    AttributesChanged(player);
});

// Copies the player's grades into the data that others see, if they have changed.
void Show(Player& player, int grades) {
    auto& shown = player.Character().NorAttr->TopGrade;
    if (std::cmp_equal(shown, grades)) return;
    shown = static_cast<uint32_t>(grades);
    TellChanged(player, Flag::NorAttr);
}

}  // namespace

void GainGrades(Player& player, int64_t experience) {
    namespace TopGrade = VurHotfixRunTime::TopGrade;
    auto& info = player.State<Msg::L2C_TopGradeInfo>();
    Show(player, info.Lv);
    if (experience <= 0 || info.Lv >= TopGrade::kMaxLv) return;
    experience += info.Exp;
    const auto grades = static_cast<int>(std::min<int64_t>(experience / TopGrade::kMaxExp, TopGrade::kMaxLv - info.Lv));
    info.Lv += grades;
    info.Point += grades;
    info.StageLv = info.Lv / GradesPerStage();
    info.Exp = info.Lv < TopGrade::kMaxLv ? static_cast<int>(experience % TopGrade::kMaxExp) : 0;
    Tell(player, Msg::TopGradeType::TgExpLv);
    if (grades == 0) return;
    Show(player, info.Lv);
    RefreshAttributes(player);
}

void AddGrades(Msg::UnitAttr& sum, const Msg::UnitAttr& own, Player& player) {
    const auto& info = player.State<Msg::L2C_TopGradeInfo>();
    for (const auto& line : info.Attrs)
        if (const auto* row = TopGradeBaseManager::instance().Find(line->Lv); row && line->Lv > 0)
            for (const auto& one : row->AttrList.data.at(static_cast<size_t>(line->Idx)).attr)
                AddLine(sum, own, one.type, one.num, false);
    for (int stage = 1; stage <= info.StageLv; ++stage)
        if (const auto* bonus = TopGradeAttributeBaseManager::instance().Find(stage))
            AddLine(sum, own, bonus->attr.type, bonus->attr.num, false);
}

}  // namespace practice
