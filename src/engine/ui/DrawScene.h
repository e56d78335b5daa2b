#pragma once
#include "engine/draw/Renderer.h"

namespace engine {

// Draws what all cameras of the scene see.
void DrawScene(Renderer& renderer);

}  // namespace engine
