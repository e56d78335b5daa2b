#pragma once
#include "features/shops/recharge/OrderUnderWay.h"
#include "framework/ControllerBase.h"

namespace Msg {
struct InvestMsg;
struct L2C_InvestInfo;
struct L2C_RechargeCountReward;
struct L2C_RechargeStoreInfo;
struct LimitGift;
enum class RechargeCountType : int32_t;
}  // namespace Msg

namespace VurHotfixRunTime {

// Everything that costs real money: the player's orders, and what the server says of the offers. A pay button calls Pay
// (Pay.h). Times are the server's milliseconds.
class RechargeController final : public VurHotfixFramework::ControllerBase {
public:
    void Init() override;
    void Reset() override;

    // ---- Orders
    void C2L_RechargeGet(int cardID, int RechargeType, int Count);
    void OnPayFailed() { mOrder.Stop(); }  // drops the order: the host took no money
    // Reports an order that was paid and not delivered, as the host has told. The order is kept until the server
    // confirms it, whatever happens in between.
    void C2L_RechargeMissOrder(const std::string& order);
    void SendMissedOrders();  // sends all orders that are still kept

    // ---- Cards
    void ReqRechargeCardInfo();
    int64_t WeeklyCardEndTime() const { return mWeeklyCardEndTime; }
    int64_t MonthlyCardEndTime() const { return mMonthlyCardEndTime; }
    int64_t MonthlyCardZEndTime() const { return mMonthlyCardZEndTime; }
    bool WeeklyCardActivate() const { return IsAhead(mWeeklyCardEndTime); }
    bool MonthlyCardActivate() const { return IsAhead(mMonthlyCardEndTime); }
    bool MonthlyCardZActivate() const { return IsAhead(mMonthlyCardZEndTime); }
    bool PermanentCardActivate() const { return mPermanentCardActivate; }

    // ---- The first recharge, and the gifts that are offered after it one by one
    enum RechargeState { NothingPaid, RewardWaits, RewardTaken };
    void ReqRechargeState();
    void ReqRechargeFirstGet();
    bool RechargeGiftOpen() const { return mRechargeState == RewardTaken && mRechargeGiftState == 1; }
    int mRechargeState = NothingPaid;
    int mRechargeGiftState = 0;
    int mRechargeGiftId = 0;  // row of RechargeGift3Base

    // ---- Money packs and gift packs. The first purchase of each brings more.
    void C2L_RechargeInfo();
    void C2L_RechargeGiftInfo();
    bool IsFirstPack(int id) const { return mBoughtPacks && !std::ranges::count(*mBoughtPacks, id); }
    bool IsFirstGift(int id) const { return mBoughtGifts && !std::ranges::count(*mBoughtGifts, id); }

    // ---- Rewards for all that was paid during some days
    void C2L_RechargeCountReward();
    void C2L_RechargeCountRewardGet(int index, Msg::RechargeCountType type);
    const std::shared_ptr<const Msg::L2C_RechargeCountReward>& RewardData() const { return mRewardData; }
    bool isRewarShow() const;

    // ---- Packs that are sold in limited numbers, and a free one
    void C2L_RechargeStoreInfo();
    void C2L_RechargeStoreGetFree();
    const std::shared_ptr<const Msg::L2C_RechargeStoreInfo>& RechargeStoreInfo() const { return mRechargeStoreInfo; }

    // ---- Meals at their hours: 0 not now, 1 served, 2 eaten, in the order of PowerReturnBase; empty: not known yet
    void C2L_PowerReturnInfo();  // asks only if a meal has begun or ended since the last answer
    void C2L_PowerReturnGet(int index);
    const std::vector<int>& PowerReturnInfo() const { return mPowerReturnInfo; }

    // ---- Plans that pay back day by day
    void C2L_InvestInfo();
    void C2L_InvestGet(int id, int Index);
    void C2L_InvestGetDayReward(int id);
    const std::shared_ptr<const Msg::L2C_InvestInfo>& Info() const { return mInfo; }
    bool isInfoShow() const;
    static int64_t PayoutTime(const Msg::InvestMsg& plan, size_t day);  // when that day's payout can be taken

    // ---- Gifts on offer for a short time
    void C2L_RechargeLimitGiftInfo();
    using LimitGiftList = std::vector<std::shared_ptr<const Msg::LimitGift>>;
    LimitGiftList LimitGifts() const;  // gifts that have not ended yet
    int64_t LimitGiftEnd() const;      // when the first gift ends; 0: there is no gift
    bool Popup();                      // shows the newest gift that the player has not seen yet; false: there is none
    bool HasPopup() const { return !m_popupIds.empty(); }
    void PopupNext(int gift);  // lets Popup show this gift before those that wait
    void OnSeen(int gift) { std::erase(m_popupIds, gift); }

private:
    struct Replies;
    using Request = void (RechargeController::*)();
    static bool IsAhead(int64_t serverTime);
    void PayOrder(const std::string& order);
    void RequestAgain();
    void RequestAt(int64_t serverTime, Request request);
    void SetRechargeState(int state);
    void SetLimitGifts(LimitGiftList gifts);
    void RemindMeal();
    void Report(const std::string& order);
    void ForgetOrder(const std::string& order);

    OrderUnderWay mOrder;
    std::vector<std::string> mReported;  // missed orders, one after the other as they were sent, again and again
    size_t mAnswered = 0;                // how many of these reports, the first ones, await no answer any more
    int64_t mWeeklyCardEndTime = 0, mMonthlyCardEndTime = 0, mMonthlyCardZEndTime = 0;
    bool mPermanentCardActivate = false;
    std::optional<std::vector<int>> mBoughtPacks, mBoughtGifts;  // empty until the purchases are known
    std::shared_ptr<const Msg::L2C_RechargeCountReward> mRewardData;
    std::shared_ptr<const Msg::L2C_RechargeStoreInfo> mRechargeStoreInfo;
    std::vector<int> mPowerReturnInfo;
    int64_t mNextMeal = 0;  // when the next meal begins or ends
    std::shared_ptr<const Msg::L2C_InvestInfo> mInfo;
    LimitGiftList m_limitGifts;
    std::vector<int> m_popupIds;
    bool m_initialize = false;                        // a list of gifts has come since the login
    std::vector<std::pair<int64_t, Request>> mArmed;  // requests to send, and when
};

}  // namespace VurHotfixRunTime
