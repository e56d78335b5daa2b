#pragma once
#include "standard.h"

namespace engine {
class Image;
class Text;
}  // namespace engine

namespace VurHotfixRunTime {

// Shows pictures in grey, and levels with their progress. Missing widgets are skipped.
class UIHelper {
public:
    static void GreyImage(engine::Image* image, bool grey);
    // Shows a level as "+3", and the progress to the next level as a filled image and in percent.
    static void Fill(int level, float fraction, engine::Image* fill = nullptr, engine::Text* levelText = nullptr,
                     engine::Text* percentText = nullptr);
    static void Reset(engine::Image* fill = nullptr, engine::Text* levelText = nullptr);
};

}  // namespace VurHotfixRunTime
