#pragma once
#include <nlohmann/json_fwd.hpp>

#include "element/core/Fields.h"
#include "element/core/Object.h"

namespace ElementFramework {

class Variable;

// Makes objects from the text of an element file: {"type": "ElementFramework.Sequence", "value": {"childs": [...]}}.
// Only what elements are made of can be named there. Each object knows what holds it, and variables that stand for one
// of their element's are led to it.
class Reader {
public:
    // Throws std::runtime_error with the place of what is wrong.
    template <class T>
    static std::shared_ptr<T> Read(const nlohmann::json& object) {
        return VurHotfixFramework::FromValue<std::shared_ptr<T>>(Reader().ReadWhole(object));
    }

private:
    using Value = VurHotfixFramework::Value;
    Value ReadWhole(const nlohmann::json& object);
    Value ReadValue(const nlohmann::json& value, Object* holder);
    Value ReadObject(const nlohmann::json& object, Object* holder);
    Value ReadList(const nlohmann::json& list, Object* holder);
    void Fill(const VurHotfixFramework::TypeDescriptor& type, void* object, const nlohmann::json& values,
              Object* holder);
    void Connect() const;

    std::vector<std::string> mPlace;
    std::vector<Variable*> mShared;  // that stand for others
};

}  // namespace ElementFramework
