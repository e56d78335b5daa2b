#pragma once
#include "engine/Math.h"
#include "engine/Object.h"

namespace engine {
class Node;
}

namespace VurHotfixRunTime {

// A step of the guide, ready to be shown: its row with the targets found on the screen.
struct GuideData {
    int GuideType = 0;  // bits of EGuideType
    bool IsShowSkip = false, IsShowMask = false, isShowNextStep = false;
    engine::Vec2 TipsOffset;
    std::string TipsContent;
    engine::Vec3 HollowPos;  // in the windows' world coordinates
    engine::Vec2 HollowSize, HollowOffset;
    engine::Ref<engine::Node> HollowObj;  // the widget that is framed: the frame follows it
    engine::Ref<engine::Node> HighlightObj;
    std::string ExtraShowNodeName;
};

// The map object that a guide is about, set by whoever starts the guide.
struct GuideHelper {
    static inline engine::Ref<engine::Node> CurrGuideSceneObj;
    static inline int CurrGuideMapObjID = 0;
};

}  // namespace VurHotfixRunTime
