#pragma once
#include "features/events/Activity.h"
#include "framework/ControllerBase.h"
#include "framework/commands/SendOnce.h"
#include "tables/catalogue/Draws.h"

namespace Msg {
struct L2C_LuckyDrawInfo;
enum class LuckyDrawType : int32_t;
}  // namespace Msg

namespace VurHotfixRunTime {

// The draws for followers, pets and treasures. There are four kinds: LuckyDrawBase::Type, from 1.
class LuckyDrawController final : public VurHotfixFramework::ControllerBase {
public:
    struct Changed {};  // fired when the server has sent new data

    void Reset() override;

    const Msg::L2C_LuckyDrawInfo* Info() const { return m_LuckyDrawInfo.get(); }  // null until the server answers
    bool IsFestival() const { return mFestival.IsOpen(); }                        // whether the festival's draws are on
    // Returns how many draws count towards the guaranteed best prize.
    int DrawCount(const ::LuckyDrawBase& row) const;

    // ---- What a draw costs and brings, for the character's level
    static const ::LuckyDrawBase* RowOf(int kind);  // null if there is no such draw at this level
    static int KindOf(Msg::LuckyDrawType type) { return static_cast<int>(type) / 2 + 1; }
    static bool IsTen(Msg::LuckyDrawType type) { return static_cast<int>(type) % 2 == 1; }
    // Returns the price: tickets if there are enough, else the currency that replaces them.
    static ::LuckyDrawBase::Item PriceOf(const ::LuckyDrawBase& row, bool isTen);
    struct Chance {
        int itemId, count;
        float percent;
    };
    static std::vector<Chance> ChancesOf(const ::LuckyDrawBase& row);

    void ReqLuckyDrawInfo();
    bool ReqLuckyDraw(Msg::LuckyDrawType type);  // false while a draw's answer is awaited

private:
    struct Replies;

    std::shared_ptr<const Msg::L2C_LuckyDrawInfo> m_LuckyDrawInfo;
    SendOnce mDrawing;
    Activity mFestival{{.ask = [this] { ReqLuckyDrawInfo(); }}};
};

}  // namespace VurHotfixRunTime
