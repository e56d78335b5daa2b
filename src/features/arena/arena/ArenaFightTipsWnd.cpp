#include "clock/HeartBeatController.h"
#include "features/arena/arena/ArenaUIController.h"
#include "protocol/ArenaUI.h"
#include "ui/Window.h"

namespace VurHotfixRunTime {

namespace {
ArenaUIController& Arena() { return Game::Get<ArenaUIController>(); }
}  // namespace

// Lists how the player's last arena fights ended, also those that other players began.
class ArenaFightTipsWnd final : public WindowBase {
public:
    const char* BundleName() const override { return "ArenaFightTIpsWnd"; }

protected:
    void AfterInit() override {
        mFights.Use(Find("Content"), Find("Text_Info"));
        RegisterEventClick("CloseBg", [this] { Close(); });
    }
    void AfterShow() override {
        constexpr int kUnranked = 566;
        SetActive("NoneText", Arena().ArenaReport().empty());
        mFights.Fill(Arena().ArenaReport(), [this](engine::Node* row, const Msg::ArenaReportMsg& fight) {
            const DateTime time = HeartBeatController::Date(fight.Time);
            const bool isAttack = fight.State != 0, isWon = fight.Result != 0;
            SetText("TimeText",
                    engine::Format("{0}/{1} {2:D2}:{3:D2}", time.Month(), time.Day(), time.Hour(), time.Minute()), row);
            SetText("NameText", engine::PlainWords(fight.Name), row);
            SetActive("AttackIcon", isAttack, row);
            SetActive("DefensiveIcon", !isAttack, row);
            SetActive("Success", isWon, row);
            SetActive("Fail", !isWon, row);
            const bool isUnranked = fight.Val > 0 && !ArenaUIController::IsRanked(fight.Val);
            SetText("RankText", isUnranked ? CommonHelper::GetTranslate(kUnranked) : std::to_string(fight.Val),
                    Find(isWon ? "Success" : "Fail", row));
        });
    }

private:
    Rows mFights;
};
static const auto sType = Describe<ArenaFightTipsWnd, WindowBase>();

}  // namespace VurHotfixRunTime
