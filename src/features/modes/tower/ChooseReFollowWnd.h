#pragma once
#include "framework/commands/SendOnce.h"
#include "ui/framework/WindowBase.h"
#include "ui/lists/Rows.h"

namespace VurHotfixRunTime {

// Lets the player choose which fallen follower a boon of the tower revives.
class ChooseReFollowWnd final : public WindowBase {
public:
    void InitData(int chooseIndex, std::vector<int64_t> fallen) {
        mChooseIndex = chooseIndex;
        mFallen = std::move(fallen);
    }

protected:
    void AfterInit() override;
    void AfterShow() override;

private:
    void AskToRevive(int64_t member, const std::string& name);

    int mChooseIndex = 0;  // the boon's place among those offered
    std::vector<int64_t> mFallen;
    Rows mUnits;
    SendOnce mRevive;
};

}  // namespace VurHotfixRunTime
