#pragma once
#include "Files.h"

// Returns the trees that assets/skills/*.txt describe, as bytes of the files that the client reads, by their numbers.
// Throws std::runtime_error that names the line at fault.
std::map<int, std::string> ReadSkills(const std::filesystem::path& assets);
