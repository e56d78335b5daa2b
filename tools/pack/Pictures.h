#pragma once
#include <nlohmann/json.hpp>

#include "engine/system/BundleFile.h"

// Draws the SVG pictures of a bundle and puts small ones together on sheets, which draw faster than many textures.
// Sprites holds what is told of them (borders, pivots, parts) and gets their places on the sheets.
void PreparePictures(std::vector<engine::BundleFile::File>& files, nlohmann::json& sprites);
