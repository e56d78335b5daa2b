#pragma once
#include "features/events/Activity.h"
#include "framework/ControllerBase.h"

struct DropExchangeBase;
struct RechargeExchangeBase;

namespace VurHotfixRunTime {

struct ExchangeInfoEvent {};  // fired when an exchange opens or closes, or the player's points change

// An activity with a store and a currency of its own; it lights no red dot. The currency can be collected until some
// days before the end; after that it can only be spent.
class ExchangeController : public VurHotfixFramework::ControllerBase {
public:
    void Reset() override;

    const Activity& GetActivity() const { return mActivity; }
    int64_t CollectingEnd() const;
    bool IsCollecting() const;
    int ActId() const { return mActId; }

    virtual void ReqInfo() = 0;
    virtual void Renew() { ReqInfo(); }  // runs when the activity begins and ends, and every day

protected:
    explicit ExchangeController(const char* window);
    void Set(bool isOpen, int64_t begin, int64_t end, int actId);
    virtual int DaysOfSpending() const = 0;

private:
    int mActId = 0;
    Activity mActivity;
};

// The exchange whose currency drops in dungeons while it lasts.
class BootyExchangeController final : public ExchangeController {
public:
    BootyExchangeController();
    const ::DropExchangeBase* Row() const;
    bool IsDropTime() const { return IsCollecting(); }
    int64_t GetDropTime() const { return CollectingEnd(); }
    void ReqInfo() override;
    void Renew() override;

private:
    struct Replies;
    int DaysOfSpending() const override;
};

// The exchange whose points come from payments: the more the player has paid, the more points a payment brings.
class PointExchangeController final : public ExchangeController {
public:
    PointExchangeController();
    void Reset() override;
    const ::RechargeExchangeBase* Row() const;
    int Score() const { return mScore; }  // the sum that the player has paid
    // The step that a score reaches, counted from 0, and the progress along all steps, 0 to 1.
    struct Progress {
        int step = 0;
        float way = 0;
    };
    static Progress ProgressOf(int score, const std::vector<int32_t>& steps);
    void ReqInfo() override;

private:
    struct Replies;
    int DaysOfSpending() const override;
    int mScore = 0;
};

}  // namespace VurHotfixRunTime
