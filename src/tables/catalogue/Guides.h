// Guide steps.
#pragma once
#include "tables/TableManager.h"

struct GuideBase : QX_Table::Binary {
    static constexpr QX_Table::TableInfo Info{"GuideBase", 0x5A5C7E70, 2};
    int64_t Key() const { return QX_Table::TableUtility::Combine(ID, Step, 4); }

    struct Vector2Def : QX_Table::Binary {
        int32_t x = 0;
        int32_t y = 0;
        TABLE_COLUMNS(x, y)
    };
    struct WndsDef : QX_Table::Binary {
        std::vector<std::string> WndName;  // name of a window, then of its child windows or nodes, from outer to inner
        TABLE_COLUMNS(WndName)
    };
    struct WidgetsDef : QX_Table::Binary {
        std::vector<std::string> Name;  // object names from the window down to the widget
        TABLE_COLUMNS(Name)
    };
    struct UIWidget2Def : QX_Table::Binary {
        WndsDef Windows;
        WidgetsDef WidgetName;  // the widget inside that window
        TABLE_COLUMNS(Windows, WidgetName)
    };
    struct BuildingDef : QX_Table::Binary {
        int32_t BuildingID = 0;  // feature code of the building
        int32_t SizeX = 0;
        int32_t SizeY = 0;
        TABLE_COLUMNS(BuildingID, SizeX, SizeY)
    };

    int32_t ID = 0;
    int32_t Step = 0;   // number of the step, from 1; a missing next step ends the guide
    int32_t Delay = 0;  // milliseconds before the step shows; 0 or less = none
    // step kind as bits (1 tips, 2 hollow, 4 highlight, 8 own window, 16 image, 32 drag, 64 fight control)
    int32_t GuideType = 0;
    int32_t CanSkip = 0;   // 1 = can be skipped, which ends the guide
    int32_t ShowMask = 0;  // 1 = screen is darkened
    std::string TipsContent;
    Vector2Def TipsOffset;         // place of the tips box in canvas units
    int32_t HollowType = 0;        // what the step frames: 1 a widget, 2 a town building, 3 a marked map object
    UIWidget2Def HollowWidget;     // the widget to frame when HollowType is 1
    BuildingDef HollowBuilding;    // the town building to frame when HollowType is 2
    Vector2Def HollowInstanceObj;  // size of the frame around a map object, when HollowType is 3
    UIWidget2Def HighlightWidget;  // widget left bright under the highlight mask
    std::string ExtraUIName;       // class of the window that a step of kind 8 opens
    std::string TipsImgName;       // picture of an image step
    std::string TipsImgTitle;      // heading of an image step
    std::string TipsImgDesc;       // text of an image step
    UIWidget2Def DragSrcWidget;
    UIWidget2Def DragDstWidget;   // widget on which the player drops the dragged one
    std::string ExtraShowWidget;  // extra child of the guide window to show; empty = none
    int32_t FightFlag = 0;        // for steps that control a fight: 0 resumes the countdown for choices, other stops it
    int32_t Event = 0;            // 1 = the step waits until the next scene is entered
    int32_t NextStep = 0;         // step to which the next button leads; 0 = no such button
    TABLE_COLUMNS(ID, Step, Delay, GuideType, CanSkip, ShowMask, TipsContent, TipsOffset, HollowType, HollowWidget,
                  HollowBuilding, HollowInstanceObj, HighlightWidget, ExtraUIName, TipsImgName, TipsImgTitle,
                  TipsImgDesc, DragSrcWidget, DragDstWidget, ExtraShowWidget, FightFlag, Event, NextStep)
};
using GuideBaseManager = QX_Table::TableManager<GuideBase>;

struct ActionGuideBase : QX_Table::Binary {
    static constexpr QX_Table::TableInfo Info{"ActionGuideBase", 0x1EB2722D};
    int64_t Key() const { return Type; }

    int32_t Type = 0;     // number of the player's action that starts the guide
    int32_t GuideID = 0;  // GuideBase guide started at step 1; 0 = none
    TABLE_COLUMNS(Type, GuideID)
};
using ActionGuideBaseManager = QX_Table::TableManager<ActionGuideBase>;
