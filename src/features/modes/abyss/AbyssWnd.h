#pragma once
#include "ui/framework/TabWindowBase.h"
#include "ui/items/ItemBox.h"
#include "ui/lists/Rows.h"
#include "ui/shared/PlaysLeft.h"

struct AbyssBase;

namespace VurHotfixRunTime {

class AbyssWnd_MiniMap;
class AbyssWnd_Preview;

// Lists the floors of the abyss; shows the chosen floor's map with its bosses, or who has beaten them fastest.
class AbyssWnd final : public TabWindowBase {
public:
    AbyssWnd() { SetWindowType(EWindowType::Tips); }

protected:
    void AfterInit() override;
    void InitSubWindow() override;
    void AfterShow() override;
    void BeforeClose() override;

private:
    void Refresh();
    void SelectFloor(int64_t id);
    Plays PlaysOfFloor() const;
    void OnClickMap(int bossId);

    Rows mFloors;
    PlaysLeft mPlays;
    ItemBoxes mDrops;
    AbyssWnd_MiniMap* mMap = nullptr;
    AbyssWnd_Preview* mPreview = nullptr;
    const AbyssBase* mFloor = nullptr;
};

}  // namespace VurHotfixRunTime
