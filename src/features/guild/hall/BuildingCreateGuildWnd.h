#pragma once
#include "features/shops/FixedShop.h"
#include "ui/framework/TabWindowBase.h"

namespace VurHotfixRunTime {

// The guild's page among the buildings: a member sees his guild's own pages, others how they become one. Pages join by
// TabPage; tabs from kWithoutGuild on are for those who belong to none.
class BuildingCreateGuildWnd final : public TabWindowBase {
public:
    static constexpr int kWithoutGuild = 6;
    const char* BundleName() const override { return "Building_GuildWnd"; }

protected:
    void AfterInit() override;
    void InitSubWindow() override { AddPages(Find("Info")); }
    void AfterShow() override;
    int TabFor(int wanted) override;

private:
    void ShowPages();
    void OnGuild();

    bool mIsMember = false;  // whose pages stand there
};

// The guild's hall alone, in a window of its own, for whoever calls it by name.
class BuildingGuildWnd final : public WindowBase {
protected:
    void AfterInit() override;
    void InitSubWindow() override;
    void AfterShow() override;

private:
    void ShowHall();
};

class GuildWndShop final : public FixedShop {
public:
    const char* BundleName() const override { return "GuildWnd_Shop"; }
    GuildWndShop() : FixedShop(StoreController::Guild) {}
};

}  // namespace VurHotfixRunTime
