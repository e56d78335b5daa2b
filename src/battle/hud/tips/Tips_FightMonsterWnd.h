#pragma once
#include "engine/Math.h"
#include "ui/framework/WindowBase.h"

namespace VurHotfixRunTime {

class Unit;

// Describes an enemy for as long as a finger rests on it.
class Tips_FightMonsterWnd final : public WindowBase {
public:
    // Sets the unit to describe, and the touched place of the screen.
    void InitData(const Unit* unit, engine::Vec2 position);
    bool IsLoadAsync() const override { return false; }

    // Opens the card of the enemy at this place of the screen, if any.
    static void ShowAt(engine::Vec2 position);
    static void Hide();

protected:
    void AfterInit() override;
    void AfterShow() override;
    void BeforeClose() override { mUnitInfo = nullptr; }

private:
    std::string Level() const;
    const Unit* mUnitInfo = nullptr;
    engine::Vec2 mPos;
};

}  // namespace VurHotfixRunTime
