#pragma once
#include <pugixml.hpp>
#include <set>

#include "standard.h"

namespace engine {

// A template's XML with everything that refers to other templates put in place: includes, parameters, repetitions.
// Each element then says in kSourceAttribute which template and line it comes from.
class TemplateXml {
public:
    static constexpr const char* kSourceAttribute = ":source";
    using Find = std::function<const std::string*(const std::string& name)>;
    using IsComponent = std::function<bool(std::string_view name)>;

    TemplateXml(const std::string& name, const std::string& xml, Find find, IsComponent isComponent);
    pugi::xml_node Root() const { return mDocument.first_child(); }

    // Whether an element makes a node of its own, rather than adding a component to the one it stands in.
    static bool MakesNode(pugi::xml_node element);

private:
    using Parameters = std::map<std::string, std::string, std::less<>>;
    struct Scope {
        const Parameters& parameters;
        std::set<std::string, std::less<>>& used;
        int depth;
    };

    pugi::xml_node Load(const std::string& name, const std::string& xml);
    void Expand(pugi::xml_node element, pugi::xml_node parent, const Scope& scope);
    void ExpandOne(pugi::xml_node element, pugi::xml_node parent, const Scope& scope);
    void Include(pugi::xml_node caller, pugi::xml_node parent, int depth);
    static std::string Filled(std::string_view text, const Scope& scope);

    Find mFind;
    IsComponent mIsComponent;
    std::map<std::string, std::unique_ptr<pugi::xml_document>> mLoaded;
    pugi::xml_document mDocument;
    int mElements = 0, mNesting = 0;
};

}  // namespace engine
