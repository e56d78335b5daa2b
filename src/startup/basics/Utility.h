#pragma once
#include "engine/Node.h"

// Small helpers for scene nodes, texts and numbers. Missing nodes are ignored; a search in them returns none.
class Utility {
public:
    static bool CompareFloatValue(float a, float b, int accuracy = 10'000);
    // Returns a time such as "05:07:09"; hours can exceed 24.
    static std::string TimeStrBySecond(int64_t seconds);
    static std::string FormatTimeStr(int64_t hour, int64_t min, int64_t sec);

    struct GameObj {
        // Searches the node itself, its direct children, then depth first below each child; inactive nodes, too.
        static engine::Node* Find(engine::Node* node, std::string_view name) {
            return node ? node->Find(name) : nullptr;
        }
        template <class T>
        static T* Find(engine::Node* node, std::string_view name) {
            return Component<T>(Find(node, name));
        }
        // Follows a path of nodes, "A/B/C". Logs a missing node and goes on with the next name.
        static engine::Node* FindByPath(engine::Node* node, std::string_view path);
        template <class T>
        static T* FindByPath(engine::Node* node, std::string_view path) {
            return Component<T>(FindByPath(node, path));
        }
        static void SetActive(engine::Node* node, bool active);
        static void SetActive(engine::Component* component, bool active);
        static void SetLayer(engine::Node* node, int layer, bool includeChild = true);
        static void ResetTransform(engine::Node* node);

    private:
        template <class T>
        static T* Component(engine::Node* node) {
            return node ? node->Get<T>() : nullptr;
        }
    };

    struct Text {
        // Returns the text without the white space around it.
        static std::string_view Trim(std::string_view text);
        static std::vector<std::string> SplitToLines(std::string_view text);
        // Returns the next line and moves the position past its end; returns none at the end of the text.
        static std::optional<std::string> ReadLine(std::string_view text, size_t& position);
        // Returns "Namespace.Class", followed by "." and the name when there is one.
        static std::string GetFullName(const std::type_info& type, std::string_view name = {});
        template <class T>
        static std::string GetFullName(std::string_view name = {}) {
            return GetFullName(typeid(T), name);
        }
        // Returns "max HP" for "m_maxHP".
        static std::string FieldNameForDisplay(std::string_view fieldName);
    };
};
