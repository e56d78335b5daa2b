#pragma once
#include "standard.h"

namespace ElementFramework {

class Element;

// The elements that files have brought. A file is JSON: a list of elements, each object with its class and its fields,
//
//   {"type": "Element", "value": {"InstanceID": 7, "name": "Tea", "mState": [
//       {"type": "ElementState", "value": {"m_Nodes": [{"type": "WaitForSecond", "value": {"Second": {...}}}]}}]}}
//
// A variable whose Share names the InstanceID of one of its element's variables stands for that one. What a class has
// no field for is passed over, whatever stands there: files come from editors that know more.
class ElementFile {
public:
    // A file's elements; the later one of two with the same id. One that cannot be made is told in the log with the
    // place of its fault, and the others are there. Throws when there is none.
    static void Load(std::string_view json);
    // As files travel: compressed, and every byte moved on.
    static void LoadPacked(std::string_view file);
    static std::string Pack(std::string_view json);

    static std::shared_ptr<Element> Instantiate(int id);
    // By "Group.Name" or "Name", the first that was loaded; 0 when there is none.
    static int GetElementByName(std::string_view name);
    static int GetElementByName(uint32_t hash);
    static uint32_t CalculateHash(std::string_view text);
    static void Clear();
};

}  // namespace ElementFramework
