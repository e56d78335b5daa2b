#pragma once
#include "features/shops/FixedShop.h"
#include "ui/framework/TabWindowBase.h"

namespace VurHotfixRunTime {

// The guild's page among the buildings. Members see the pages of their guild, others the pages to join or found one.
// Pages are added by TabPage; tabs from kWithoutGuild on are for players without a guild.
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

    bool mIsMember = false;  // true while a member's pages are shown
};

// Shows the guild's hall in a window of its own, without the guild's other pages.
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
