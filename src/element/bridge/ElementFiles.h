#pragma once
#include "engine/Task.h"
#include "framework/assets/HeldBundle.h"

// The files that elements and their scripts come in: those that the update server has brought, else those that came
// with the application.
namespace ElementFramework::ElementFiles {

enum class From { Anywhere, Package };  // the latter when what the server has brought does not work

// By its name, "boot.json" or "lua/sweep.lua"; none when nobody has it.
std::optional<std::string> LoadFile(std::string name, From from = From::Anywhere);

// Those of the application: while somebody holds them, none is read from the disk again.
engine::Task<VurHotfixFramework::HeldBundle> Packaged();

// Its elements can be attached from now on; false, with a line in the log, when it is missing or broken.
bool LoadElement(const std::string& name, From from = From::Anywhere);

// Finds scripts by their modules' names, "lua/sweep": in the archive "script.zip", which is unpacked now, else the file
// "lua/sweep.lua".
std::function<std::optional<std::string>(const std::string& name)> Scripts(From from = From::Anywhere);

// Fetches what the server's list, "SN.txt", has otherwise. A line names a file and its SHA-1; a list or a file that
// does not arrive whole leaves the former one in its place.
engine::Task<> Update();

// One file a line; names that lead out of the folder, and lines that are none, are left out.
struct Listed {
    std::string name, hash, address;  // the server may write its names in capitals
};
std::vector<Listed> ReadList(std::string_view list);

}  // namespace ElementFramework::ElementFiles
