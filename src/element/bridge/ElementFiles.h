#pragma once
#include "engine/Task.h"
#include "framework/assets/HeldBundle.h"

// Finds the files of elements and their scripts: those that the update server has brought, else those that came with
// the application.
namespace ElementFramework::ElementFiles {

enum class From { Anywhere, Package };  // Package: only files that came with the application

// Reads a file by its name, "boot.json" or "lua/sweep.lua"; none when there is no such file.
std::optional<std::string> LoadFile(std::string name, From from = From::Anywhere);

// Loads the bundle of files that came with the application; they stay in memory while the result is held.
engine::Task<VurHotfixFramework::HeldBundle> Packaged();

// Loads an element file, whose elements can then be attached. Returns false and logs why when it is missing or broken.
bool LoadElement(const std::string& name, From from = From::Anywhere);

// Returns a function that finds scripts by their modules' names, "lua/sweep": in the archive "script.zip", which is
// unpacked now, else in the file "lua/sweep.lua".
std::function<std::optional<std::string>(const std::string& name)> Scripts(From from = From::Anywhere);

// Fetches the files that differ from the server's list, "SN.txt". A line names a file and its SHA-1; a list or a file
// that does not arrive whole leaves the former one in its place.
engine::Task<> Update();

// A file in the server's list. ReadList leaves out broken lines, and names of files outside the folder.
struct Listed {
    std::string name, hash, address;  // address: the name as the server writes it
};
std::vector<Listed> ReadList(std::string_view list);

}  // namespace ElementFramework::ElementFiles
