#include "engine/templates/TemplateXml.h"

namespace engine {

namespace {

constexpr int kDeepest = 32;  // templates inside each other; more means that a template includes itself
constexpr int kMostRepeats = 500, kMostElements = 20'000, kMostNesting = 100;
constexpr std::array<std::string_view, 12> kPlaceAttributes{"name",     "anchor",  "anchors", "at",
                                                            "margin",   "offsets", "pivot",   "position",
                                                            "rotation", "scale",   "active",  "repeat"};

std::string_view Source(pugi::xml_node element) { return element.attribute(TemplateXml::kSourceAttribute).value(); }

[[noreturn]] void Fail(pugi::xml_node element, const std::string& what) {
    throw std::runtime_error(std::string(Source(element)) + ": " + what);
}

void SetAttribute(pugi::xml_node element, const char* name, const char* value) {
    pugi::xml_attribute attribute = element.attribute(name);
    (attribute ? attribute : element.append_attribute(name)).set_value(value);
}

bool IsPlace(std::string_view attribute) {
    return attribute == "size" || attribute == "layer" ||
           std::find(kPlaceAttributes.begin(), kPlaceAttributes.end(), attribute) != kPlaceAttributes.end();
}

// Finds an element as the game finds nodes: a direct child first, then depth first.
pugi::xml_node FindNamed(pugi::xml_node within, std::string_view name) {
    for (const pugi::xml_node child : within.children())
        if (child.attribute("name").value() == name) return child;
    for (const pugi::xml_node child : within.children())
        if (const pugi::xml_node found = FindNamed(child, name)) return found;
    return {};
}

// Changes an element of an included template as its includer asks.
void Merge(pugi::xml_node target, pugi::xml_node change) {
    for (const pugi::xml_attribute attribute : change.attributes())
        SetAttribute(target, attribute.name(), attribute.value());
    for (const pugi::xml_node inner : change.children()) {
        const std::string_view name = inner.attribute("name").value();
        pugi::xml_node same;
        if (!name.empty())
            same = FindNamed(target, name);
        else if (!TemplateXml::MakesNode(inner))
            same = std::string_view(inner.name()) == target.name() ? target : target.child(inner.name());
        if (same && (!name.empty() || same == target || !TemplateXml::MakesNode(same)))
            Merge(same, inner);
        else
            target.append_copy(inner);
    }
}

}  // namespace

bool TemplateXml::MakesNode(pugi::xml_node element) {
    if (std::string_view(element.name()) == "Node" || element.first_child()) return true;
    for (const pugi::xml_attribute attribute : element.attributes())
        if (std::ranges::find(kPlaceAttributes, std::string_view(attribute.name())) != kPlaceAttributes.end())
            return true;
    return false;
}

TemplateXml::TemplateXml(const std::string& name, const std::string& xml, Find find, IsComponent isComponent)
    : mFind(std::move(find)), mIsComponent(std::move(isComponent)) {
    std::set<std::string, std::less<>> used;
    Expand(Load(name, xml), mDocument, {{}, used, 0});
}

// Parses a template once and notes each element's line.
pugi::xml_node TemplateXml::Load(const std::string& name, const std::string& xml) {
    std::unique_ptr<pugi::xml_document>& document = mLoaded[name];
    if (document) return document->document_element();
    document = std::make_unique<pugi::xml_document>();
    const auto result = document->load_buffer(xml.data(), xml.size(), pugi::parse_default | pugi::parse_trim_pcdata);
    const auto lineAt = [&xml](ptrdiff_t offset) {
        return std::to_string(
            1 + std::count(xml.begin(), xml.begin() + std::clamp<ptrdiff_t>(offset, 0, std::ssize(xml)), '\n'));
    };
    if (!result) throw std::runtime_error(name + ":" + lineAt(result.offset) + ": " + result.description());

    struct Noter : pugi::xml_tree_walker {
        const std::string& name;
        const std::string& xml;
        ptrdiff_t at = 0;
        size_t line = 1;
        Noter(const std::string& name, const std::string& xml) : name(name), xml(xml) {}
        bool for_each(pugi::xml_node& node) override {
            if (node.type() != pugi::node_element) return true;
            // Where the element begins in the text: this grows from element to element.
            const ptrdiff_t offset = node.offset_debug();
            line += static_cast<size_t>(std::count(xml.begin() + at, xml.begin() + offset, '\n'));
            at = offset;
            node.append_attribute(kSourceAttribute).set_value((name + ":" + std::to_string(line)).c_str());
            return true;
        }
    } noter(name, xml);
    document->traverse(noter);
    const auto elements = document->children();
    const auto isElement = [](pugi::xml_node node) { return node.type() == pugi::node_element; };
    if (std::count_if(elements.begin(), elements.end(), isElement) != 1)
        throw std::runtime_error(name + ":1: a template has one outermost element");
    return document->document_element();
}

void TemplateXml::Expand(pugi::xml_node element, pugi::xml_node parent, const Scope& scope) {
    const pugi::xml_attribute repeat = element.attribute("repeat");
    if (!repeat) return ExpandOne(element, parent, scope);
    const int count = std::atoi(Filled(repeat.value(), scope).c_str());
    if (count < 0 || count > kMostRepeats) Fail(element, "no such count: " + std::string(repeat.value()));
    for (int index = 0; index < count; ++index) {
        Parameters parameters = scope.parameters;
        parameters["i"] = std::to_string(index);
        parameters["n"] = std::to_string(index + 1);
        ExpandOne(element, parent, {parameters, scope.used, scope.depth});
    }
}

void TemplateXml::ExpandOne(pugi::xml_node element, pugi::xml_node parent, const Scope& scope) {
    if (++mElements > kMostElements) Fail(element, "the template has too many elements");
    if (mNesting >= kMostNesting) Fail(element, "the template has too many elements inside each other");
    const struct Inside {
        int& nesting;
        explicit Inside(int& nesting) : nesting(nesting) { ++nesting; }
        ~Inside() { --nesting; }
    } inside(mNesting);
    pugi::xml_document apart;
    const std::string_view kind = element.name();
    const bool includes = kind != "Node" && !mIsComponent(kind);
    pugi::xml_node made = (includes ? apart : parent).append_child(element.name());
    const auto filled = [&](const char* text) {
        try {
            return Filled(text, scope);
        } catch (const std::runtime_error& error) {
            Fail(element, error.what());
        }
    };
    for (const pugi::xml_attribute attribute : element.attributes())
        if (std::string_view(attribute.name()) != "repeat")
            made.append_attribute(attribute.name()).set_value(filled(attribute.value()).c_str());
    for (const pugi::xml_node inner : element.children()) {
        if (inner.type() == pugi::node_element)
            Expand(inner, made, scope);
        else if (inner.type() == pugi::node_pcdata || inner.type() == pugi::node_cdata)
            SetAttribute(made, "text", filled(inner.value()).c_str());
    }
    if (includes) Include(made, parent, scope.depth + 1);
}

void TemplateXml::Include(pugi::xml_node caller, pugi::xml_node parent, int depth) {
    const bool plain = std::string_view(caller.name()) == "Include";
    const std::string name = plain ? caller.attribute("template").value() : caller.name();
    const std::string* xml = mFind ? mFind(name) : nullptr;
    if (!xml) Fail(caller, "neither a component nor a template: " + name);
    if (depth > kDeepest) Fail(caller, "the template includes itself: " + name);

    Parameters parameters;
    for (const pugi::xml_attribute attribute : caller.attributes()) parameters[attribute.name()] = attribute.value();
    parameters.erase(kSourceAttribute);
    std::set<std::string, std::less<>> used;
    Expand(Load(name, *xml), parent, {parameters, used, depth});

    for (const std::string& parameter : used)
        if (!IsPlace(parameter)) caller.remove_attribute(parameter.c_str());
    if (plain) caller.remove_attribute("template");
    caller.remove_attribute(kSourceAttribute);
    Merge(parent.last_child(), caller);
}

// Fills {name} and {name|otherwise}. Braces around anything else, {0} say, belong to the text.
std::string TemplateXml::Filled(std::string_view text, const Scope& scope) {
    std::string filled;
    while (true) {
        const size_t start = text.find('{');
        filled += text.substr(0, start);
        if (start == std::string_view::npos) return filled;
        text.remove_prefix(start);
        const size_t end = text.find('}');
        if (end == std::string_view::npos || !std::isalpha(static_cast<unsigned char>(text[1]))) {
            filled += text[0];
            text.remove_prefix(1);
            continue;
        }
        const std::string_view inner = text.substr(1, end - 1);
        const size_t bar = inner.find('|');
        const std::string_view name = inner.substr(0, bar);
        const auto given = scope.parameters.find(name);
        if (given != scope.parameters.end())
            filled += given->second;
        else if (bar != std::string_view::npos)
            filled += inner.substr(bar + 1);
        else
            throw std::runtime_error("no value for {" + std::string(name) + "}");
        scope.used.emplace(name);
        text.remove_prefix(end + 1);
    }
}

}  // namespace engine
