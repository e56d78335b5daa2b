#pragma once

namespace VurHotfixRunTime {

// Shows the picture page of a guide's step, without running the guide.
void ShowGuidePicture(int guide, int step);

}  // namespace VurHotfixRunTime
