#pragma once

namespace VurHotfixRunTime {

// What a step of a guide does: the bits of GuideBase::GuideType.
namespace EGuideType {
enum Bits {
    Tips = 1,        // shows a box with words
    Hollow = 2,      // frames what the player is to touch, and waits for it
    Hightlight = 4,  // leaves one widget bright, and only that can be touched
    ExGuide = 8,     // opens a window of its own, which ends the step
    ImgTips = 16,    // shows a page with a picture
    Drag = 32,       // waits until a widget is dragged to another
    FightCtrl = 64,  // stops the countdown for the player's choice in a fight, or lets it go on
};
}

// Guides that each character sees once: the bits of his guide flags, and the rows of ActionGuideBase.
enum class EActionGuideType {
    None = 0,
    Instance1 = 1,
    Fighting = 2,
    FightingFinish = 3,
    Instance2Start = 4,
    MapObjNormal = 5,
    MapObjTrap = 7,
    ClearChoose = 8,
    Pressure = 9,
    InstanceFinish = 10,
    CloseChooseFollowWnd = 11,
    HungerGuide = 12,
    Instance2Finish = 13,
    UnnormalStateFight = 14,
    Instance1001Start = 15,
    InstanceBeyondStart = 18,
    AbyssStart = 19,
    PetWnd = 20,
    GSZL = 21,
    NewMapObjChoose = 22,
    TeamMatch = 24,
    JoinTeam = 25,
    Arena = 26,
    Tower = 27,
    Friend = 28,
    EquipInherit = 29,
    TaskWndActivity = 30,
    DailyChallengeWnd = 31,
    DispatchTaskWnd = 32,
    CompetitionWnd_Pk = 34,
    CreateGuildWnd = 35,
    Mystery = 37,
    Pet = 38,
    PetStar = 39,
    FollowStar = 40,
    FollowWeapon = 41,
    FollowCharacter = 42,
    IllustratedHandbook = 43,
    GemMounting = 44,
    EquipmentRecycling = 45,
    SmeltingEquipment = 46,
    EquippedSynthetic = 47,
    Ornament = 48,
    Shop = 49,
    FollowSkill = 50,
    FollowInherit = 51,
    FirstTransfer = 52,
};

}  // namespace VurHotfixRunTime
