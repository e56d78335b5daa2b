#pragma once
#include "framework/commands/SendOnce.h"
#include "ui/framework/WindowBase.h"
#include "ui/items/CostLine.h"
#include "ui/lists/Rows.h"

namespace VurHotfixRunTime {

// Founds a guild with the flag, name and notice that the player chooses.
class CreateGuildWnd final : public WindowBase {
public:
    const char* BundleName() const override { return "CreateGuildWnd_Create"; }

protected:
    void AfterInit() override;
    void AfterShow() override;

private:
    void OnCreateBtn();

    Rows mFlags;  // one row for each flag, by its logo
    CostLine mPrice;
    SendOnce mCreate;
};

}  // namespace VurHotfixRunTime
