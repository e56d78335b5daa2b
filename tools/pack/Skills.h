#pragma once
#include "Files.h"

// The trees that assets/skills/*.txt tell of, as the files the client reads: their bytes by their numbers. Throws
// std::runtime_error that names the line at fault.
std::map<int, std::string> ReadSkills(const std::filesystem::path& assets);
