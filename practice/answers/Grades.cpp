// Module 47: grades beyond the highest level.
#include "practice/Answer.h"
#include "practice/Goods.h"
#include "practice/Lists.h"
#include "protocol/Items.h"
#include "protocol/TopGradeCommands.h"
#include "tables/catalogue/Characters.h"

namespace practice {

namespace {

constexpr int kLines = 6, kFirstPoints = 5;

const AtFirst<Msg::L2C_TopGradeInfo> sGrades([](Player&, Msg::L2C_TopGradeInfo& info) {
    info.Point = kFirstPoints;
    for (int line = 0; line < kLines; ++line) Add(info.Attrs).Idx = line;
});

void Tell(Player& player) {
    const auto& info = player.State<Msg::L2C_TopGradeInfo>();
    player.Send<L2C_TopGradeUpdateCommand>([&](auto& update) {
        update.TgType = Msg::TopGradeType(static_cast<int>(Msg::TopGradeType::TgAttr) |
                                          static_cast<int>(Msg::TopGradeType::TgPoint));
        update.Attrs = info.Attrs;
        update.Point = info.Point;
    });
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
    Tell(player);
});

// The points and the material come back.
const On<C2L_TopGradeAttrResetCommand, L2C_TopGradeAttrResetCommand> sReset([](Player& player, const auto&,
                                                                               auto& reply) {
    auto& info = player.State<Msg::L2C_TopGradeInfo>();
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
    Tell(player);
});

}  // namespace

}  // namespace practice
