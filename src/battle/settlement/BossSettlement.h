#pragma once
#include "protocol/Units.h"

namespace Msg {
struct ItemData;
}

namespace VurHotfixRunTime {

// Holds the results of a fight against a boss, in the same form for every mode.
struct BossSettlement {
    struct Member {
        int unitId = 0, level = 0, topGrade = 0;
        uint32_t skinId = 0;
        int learned = 0, known = 0;  // experience gained, and the experience before it
    };
    BossSettlement() = default;
    template <class Settlement>
    explicit BossSettlement(const Settlement& settlement)
        : hasArrived(true), items(settlement.Item), damage(settlement.HurtHp) {
        for (const auto& one : settlement.List)
            members.push_back({one->RoleId, one->Level, one->NorAttr ? static_cast<int>(one->NorAttr->TopGrade) : 0,
                               one->SkinId, one->AddExp, one->CurExp});
    }

    static BossSettlement Sample();

    bool hasArrived = false;  // false: the server has not sent these results yet
    std::vector<Member> members;
    std::vector<std::shared_ptr<Msg::ItemData>> items;
    int damage = 0;
};

}  // namespace VurHotfixRunTime
