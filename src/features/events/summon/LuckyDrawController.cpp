/*
 * Keeps the server's last answer about the draws and works out prices, chances and guarantee
 * counts from it and from the tables. Requests go out through ReqLuckyDrawInfo and ReqLuckyDraw,
 * and the handlers in Replies store what comes back. They fire Changed after storing, so a
 * listener that reads the controller sees the new state. A draw's answer also updates the stored
 * counts before its prizes go on to SummonResultsWnd.
 */
#include "features/events/summon/LuckyDrawController.h"

#include "features/character/CharacterDataController.h"
#include "features/events/summon/SummonResultsWnd.h"
#include "framework/Records.h"
#include "framework/commands/On.h"
#include "framework/commands/SendCommand.h"
#include "protocol/LuckyDrawCommands.h"
#include "rules/Rules.h"
#include "tables/catalogue/Items.h"
#include "ui/framework/WindowsManager.h"

namespace VurHotfixRunTime {

namespace {

// DrawCount picks the entry at row.Type - 1, so the order must follow the kinds: kind 2 reads
// Type2DrawCount.
constexpr std::array kCounts{&Msg::L2C_LuckyDrawInfo::Type1DrawCount, &Msg::L2C_LuckyDrawInfo::Type2DrawCount,
                             &Msg::L2C_LuckyDrawInfo::Type3DrawCount, &Msg::L2C_LuckyDrawInfo::Type4DrawCount};

}  // namespace

struct LuckyDrawController::Replies {
    static constexpr int kNoRoom = 10199, kNoRoomText = 12116;

    static inline const Handlers sAll{
        On<L2C_LuckyDrawInfo>{[](LuckyDrawController& me, const std::shared_ptr<Msg::L2C_LuckyDrawInfo>& info) {
            me.m_LuckyDrawInfo = info;
            // Has to come before Changed, because SummonWnd::Refresh asks IsFestival as soon as it
            // hears the event.
            me.mFestival.Set(info->IsOpen, info->Start, info->End);
            Game::EventMgr().Fire(Changed{});
        }},
        On<L2C_LuckyDraw>{
            {.texts = {{kNoRoom, kNoRoomText}}},
            [](LuckyDrawController& me, const std::shared_ptr<Msg::L2C_LuckyDraw>& draw) {
                // The stored info is const, so the new counts go in through Replace. This must be
                // done before the window opens, since its ShowCosts reads DrawCount.
                Records::Replace(me.m_LuckyDrawInfo, [&](Msg::L2C_LuckyDrawInfo& info) {
                    info.Type1DrawCount = draw->Type1DrawCount;
                    info.Type2DrawCount = draw->Type2DrawCount;
                    info.Type3DrawCount = draw->Type3DrawCount;
                    info.Type4DrawCount = draw->Type4DrawCount;
                });
                Game::EventMgr().Fire(Changed{});
                Game::WindowsMgr().ShowWindow<SummonResultsWnd>(draw);
            },
            [](LuckyDrawController&, const auto&) { Game::WindowsMgr().CloseWindow<SummonResultsWnd>(); },
        },
    };
};

void LuckyDrawController::Reset() {
    ControllerBase::Reset();
    m_LuckyDrawInfo = nullptr;
    mFestival.Reset();
}

int LuckyDrawController::DrawCount(const ::LuckyDrawBase& row) const {
    // A Type of 0 or less wraps to a huge size_t, so the one comparison with kCounts.size()
    // rejects it as well.
    const auto kind = static_cast<size_t>(row.Type - 1);
    const int count = m_LuckyDrawInfo && kind < kCounts.size() ? (*m_LuckyDrawInfo).*kCounts[kind] : 0;
    // A count that has reached keepNum2 is given as 0: with a keepNum2 of 100, 99 stays 99 and 100
    // becomes 0.
    return count < row.keepNum2 ? count : 0;
}

// ---- What a draw costs and brings

const ::LuckyDrawBase* LuckyDrawController::RowOf(int kind) {
    const int level = Game::Get<CharacterDataController>().Level();
    const ::LuckyDrawBase* found = nullptr;
    // Both level limits are inclusive. The loop doesn't stop at a match, so the last matching row
    // wins if ranges overlap.
    for (const auto& row : LuckyDrawBaseManager::instance().Rows())
        if (row.Type == kind && row.Level.Min <= level && level <= row.Level.Max) found = &row;
    return found;
}

::LuckyDrawBase::Item LuckyDrawController::PriceOf(const ::LuckyDrawBase& row, bool isTen) {
    const auto entry = [isTen](const ::LuckyDrawBase::CostItem& cost) {
        // False gives place 0, the price of one draw, and true gives place 1, the price of ten.
        const auto place = static_cast<size_t>(isTen);
        return place < cost.currency.size() ? cost.currency[place] : ::LuckyDrawBase::Item();
    };
    const auto ticket = entry(row.Cost2);
    // Cost1 is returned without checking that the player has enough; callers must check that
    // themselves before they draw.
    return ticket.id && Rules::IsEnough(ticket.id, ticket.num) ? ticket : entry(row.Cost1);
}

std::vector<LuckyDrawController::Chance> LuckyDrawController::ChancesOf(const ::LuckyDrawBase& row) {
    std::vector<Chance> chances;
    for (const auto& drop : row.reward.data) {
        const auto* group = DropGroupBaseManager::instance().FindOrLog(drop.DropID);
        if (!group) continue;
        // Both probabilities count in ten-thousandths, and the product is a percentage: a drop of
        // 5000 with an item of 200 gives 0.5 * 2 = 1 percent.
        for (const auto& item : group->CommonItems1.data)
            chances.push_back(
                {item.ItemID, item.Count,
                 static_cast<float>(drop.Probability) * 0.0001f * static_cast<float>(item.Probability) * 0.01f});
    }
    return chances;
}

void LuckyDrawController::ReqLuckyDrawInfo() { SendCommand<C2L_LuckyDrawInfo>(); }
bool LuckyDrawController::ReqLuckyDraw(Msg::LuckyDrawType type) {
    return mDrawing.SendAwaiting<L2C_LuckyDraw>(
        [type] { SendCommand<C2L_LuckyDraw>([type](auto& request) { request.Ltype = type; }); });
}

}  // namespace VurHotfixRunTime
