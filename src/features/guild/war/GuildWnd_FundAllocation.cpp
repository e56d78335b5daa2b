// Lets the president hand out the guild's money: how much, and which share each position receives.
#include "features/guild/hall/GuildController.h"
#include "features/guild/war/GuildWarController.h"
#include "features/guild/war/GuildWarEvents.h"
#include "protocol/Guild.h"
#include "protocol/GuildWar.h"
#include "ui/Window.h"

namespace VurHotfixRunTime {

class GuildWnd_FundAllocation final : public WindowBase {
public:
    GuildWnd_FundAllocation() { SetWindowType(EWindowType::Tips); }

protected:
    void AfterInit() override {
        mTotal = Find<engine::Slider>("Slider", Find("TotalMoney"));
        mTotal->onChanged.Set([this](float) { ShowTotal(); });
        for (size_t position = 0; position < std::size(kPositions); ++position) {
            mShares[position] = Find<engine::Slider>("Slider", Find(kPositions[position]));
            mShares[position]->onChanged.Set([=, this](float share) { SetShare(position, share); });
            RegisterEventClickUp(mShares[position]->node(), [this] { mIsTold = false; });
        }
        RegisterEventClick("Button_Close", [this] { Close(); });
        RegisterEventClick("Button_Enter", [this] {
            std::array<int, kCount> rates{};
            for (size_t position = 0; position < kCount; ++position) rates[position] = Share(position);
            War().ReqGuildWarAllocation(Units() * kUnit, rates);
        });
    }

    void AfterShow() override {
        Listen<GuildWarAllocationEvent>(&GuildWnd_FundAllocation::OnGuildWarAllocationEvent);
        for (size_t position = 0; position < kCount; ++position)
            mHeld[position] = Game::Get<GuildController>().CountOf(static_cast<Msg::GuildPosition>(position)) > 0;
        SetText("TotalFundText", CommonHelper::GetUnitOfNum(static_cast<float>(War().Info().GuildMoney)));
        for (size_t position = 0; position < kCount; ++position) {
            mShares[position]->SetValue(0, false);
            ShowShare(position);
        }
        mTotal->SetRange(kLeast, std::max(War().Info().GuildMoney / kUnit, kLeast));
        mTotal->SetValue(kLeast, false);
        ShowTotal();
    }

private:
    static constexpr size_t kCount = 4;
    static constexpr const char* kPositions[kCount]{"Member", "Elite", "DeputyLeader", "Leader"};  // by GuildPosition
    static constexpr int kUnit = 10'000, kLeast = 10, kWhole = 100;

    static GuildWarController& War() { return Game::Get<GuildWarController>(); }
    int Units() const { return static_cast<int>(mTotal->Value()); }
    int Share(size_t position) const { return static_cast<int>(mShares[position]->Value()); }

    void ShowTotal() {
        constexpr int kThousands = 30036;
        SetText("FundText", CommonHelper::Format(kThousands, Units() * kUnit / 1000));
    }
    void ShowShare(size_t position) {
        constexpr int kPercent = 12139;
        SetText("ProportionText", CommonHelper::Format(kPercent, Share(position)), Find(kPositions[position]));
    }

    // Sets a position's share: at most what the other shares leave of 100 percent; 0 if nobody has the position.
    void SetShare(size_t position, float share) {
        constexpr int kNobody = 12147, kTooMuch = 12148;
        int others = 0;
        for (size_t other = 0; other < kCount; ++other)
            if (other != position) others += Share(other);
        const int most = mHeld[position] ? kWhole - others : 0;
        if (static_cast<int>(share) > most) {
            mShares[position]->SetValue(static_cast<float>(most), false);
            if (!std::exchange(mIsTold, true)) TipsWnd::ShowText(mHeld[position] ? kTooMuch : kNobody);
        }
        ShowShare(position);
    }

    void OnGuildWarAllocationEvent() {
        constexpr int kDone = 31026;
        int shares = 0;
        for (size_t position = 0; position < kCount; ++position) shares += Share(position);
        TipsWnd::ShowText(kDone, int64_t{kUnit} / kWhole * shares * Units());
        Close();
    }

    engine::Slider* mTotal = nullptr;
    std::array<engine::Slider*, kCount> mShares{};
    std::array<bool, kCount> mHeld{};  // whether anybody has the position
    bool mIsTold = false;              // the player was told, during this touch, why the slider stops
};

static const auto sType = Describe<GuildWnd_FundAllocation, WindowBase>();

}  // namespace VurHotfixRunTime
