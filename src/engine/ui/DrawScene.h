#pragma once
#include "engine/draw/Renderer.h"

namespace engine {

// Draws what all cameras of the scene see.
void DrawScene(Renderer& renderer);
// The same without a picture: everything that shows something does its part.
void GatherScene();

}  // namespace engine
