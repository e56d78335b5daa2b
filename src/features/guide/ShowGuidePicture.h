#pragma once

namespace VurHotfixRunTime {

// Shows a guide's page with a picture on its own.
void ShowGuidePicture(int guide, int step);

}  // namespace VurHotfixRunTime
