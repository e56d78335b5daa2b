#pragma once

namespace VurHotfixRunTime {

// A page of a guide that explains something with a picture, shown on its own.
void ShowGuidePicture(int guide, int step);

}  // namespace VurHotfixRunTime
