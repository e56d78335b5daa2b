#pragma once
#include "standard.h"

namespace ElementFramework {

class Element;

// Loads elements from files. A file is JSON: a list of elements, each object with its class and its fields,
//
//   {"type": "Element", "value": {"InstanceID": 7, "name": "Tea", "mState": [
//       {"type": "ElementState", "value": {"m_Nodes": [{"type": "WaitForSecond", "value": {"Second": {...}}}]}}]}}
//
// A variable whose Share names the InstanceID of one of its element's variables stands for that variable. Fields that a
// class does not have are skipped, whatever their value: editors may write more fields than the game reads.
class ElementFile {
public:
    // Loads a file's elements; an element replaces a former one with the same id. One that cannot be made is logged
    // with the place of its fault, and the others are loaded. Throws when all of them fail.
    static void Load(std::string_view json);
    // Loads a file as the server sends it: compressed, with a fixed number added to every byte.
    static void LoadPacked(std::string_view file);
    static std::string Pack(std::string_view json);

    static std::shared_ptr<Element> Instantiate(int id);
    // Returns the id of the first element that is "Group.Name" or "Name"; 0 when there is none.
    static int GetElementByName(std::string_view name);
    static int GetElementByName(uint32_t hash);
    static uint32_t CalculateHash(std::string_view text);
    static void Clear();
};

}  // namespace ElementFramework
