#pragma once
#include "standard.h"

// Renders a sound from its description into a small Ogg file. assets/README.md tells how to write one.
// Throws std::runtime_error naming the line that it doesn't understand.
std::string RenderSound(const std::string& description);
