#pragma once
#include "framework/commands/SendOnce.h"
#include "ui/framework/WindowBase.h"
#include "ui/items/CostLine.h"
#include "ui/lists/Rows.h"

namespace VurHotfixRunTime {

class WndPlayEffectComponent;

namespace GuildWndEvent {
struct GuildBaseInfo;
}

// Lists the ways to donate to the guild. The number of a member's donations a day is limited.
class GuildDevoteWnd final : public WindowBase {
public:
    const char* BundleName() const override { return "GuildWnd_Devote"; }

protected:
    void AfterInit() override;
    void AfterShow() override;
    void BeforeClose() override { mQuestion = nullptr; }  // closes the question: a dismissed member cannot donate

private:
    void RefreshUI();
    void RefreshGuild();
    void ShowWay(engine::Node* cell, int place);
    void OnDevoteSure(int place);
    void Devote(int place);
    void OnUpdateDevote();
    void OnLvUp(const GuildWndEvent::GuildBaseInfo& event);

    Rows mWays;  // by their places in the server's list
    std::map<int, CostLine> mCosts;
    WndPlayEffectComponent* mEffects = nullptr;
    SendOnce mDonating;
    std::shared_ptr<const void> mQuestion;  // asks whether the player is sure to donate
};

}  // namespace VurHotfixRunTime
