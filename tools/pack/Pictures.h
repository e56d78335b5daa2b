#pragma once
#include <nlohmann/json.hpp>

#include "engine/system/BundleFile.h"

// Draws the SVG pictures of a bundle and puts small ones together on sheets, which draw faster than many textures.
// Sprites holds each picture's borders, pivot and parts, and gets its place on a sheet.
void PreparePictures(std::vector<engine::BundleFile::File>& files, nlohmann::json& sprites);
