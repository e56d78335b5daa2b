#include "engine/templates/Template.h"

#include <fast_float/fast_float.h>

#include <charconv>
#include <chrono>

#include "engine/Log.h"
#include "engine/Node.h"
#include "engine/Outside.h"
#include "engine/RectTransform.h"
#include "engine/Scene.h"
#include "engine/templates/Palette.h"
#include "engine/templates/TemplateXml.h"

namespace engine {

namespace {

using Fields = TemplateReader::Fields;

thread_local const char* tSource = "";  // the template and line that is being read

std::map<std::string, TemplateReader::Maker, std::less<>>& Makers() {
    static auto& makers = *new std::map<std::string, TemplateReader::Maker, std::less<>>;
    return makers;
}

// Takes the next word off the text's front; returns an empty one when none is left.
std::string_view NextWord(std::string_view& text) {
    constexpr std::string_view kBetween = " \t\n\r,";
    text.remove_prefix(std::min(text.find_first_not_of(kBetween), text.size()));
    const std::string_view word = text.substr(0, text.find_first_of(kBetween));
    text.remove_prefix(word.size());
    return word;
}

// Reads numbers separated by spaces; returns false when anything else stands there.
template <size_t Size>
bool ReadNumbers(std::string_view text, std::array<float, Size>& numbers, size_t& count) {
    count = 0;
    for (std::string_view word = NextWord(text); !word.empty(); word = NextWord(text)) {
        if (count == Size) return false;
        const auto [end, error] = fast_float::from_chars(word.data(), word.data() + word.size(), numbers[count++]);
        if (error != std::errc() || end != word.data() + word.size()) return false;
        if (!std::isfinite(numbers[count - 1])) return false;
    }
    return count > 0;
}

template <size_t Size>
std::array<float, Size> Numbers(const Fields& fields, std::string_view name) {
    std::array<float, Size> numbers{};
    size_t count = 0;
    if (!ReadNumbers(fields(name), numbers, count) || count != Size)
        throw std::runtime_error(std::string(name) + " takes " + std::to_string(Size) +
                                 " numbers: " + std::string(fields(name)));
    return numbers;
}

// ---- Where a node lies

struct Anchor {
    Vec2 min{0.5f, 0.5f}, max{0.5f, 0.5f};
    void SetX(float from, float to) { min.x = from, max.x = to; }
    void SetY(float from, float to) { min.y = from, max.y = to; }
};

Anchor ReadAnchor(std::string_view text) {
    Anchor anchor;
    bool knownX = false, knownY = false, fill = false;
    for (std::string_view word = NextWord(text); !word.empty(); word = NextWord(text)) {
        if (word == "left" || word == "right") {
            anchor.SetX(word == "right", word == "right");
            knownX = true;
        } else if (word == "top" || word == "bottom") {
            anchor.SetY(word == "top", word == "top");
            knownY = true;
        } else if (word == "fill") {
            fill = true;
        } else if (word != "center") {
            throw std::runtime_error("no such anchor: " + std::string(word));
        }
    }
    if (fill && !knownX) anchor.SetX(0, 1);
    if (fill && !knownY) anchor.SetY(0, 1);
    return anchor;
}

// Reads a margin; returns left, top, right, bottom.
std::array<float, 4> ReadMargin(std::string_view text) {
    std::array<float, 4> sides{};
    size_t count = 0;
    if (!ReadNumbers(text, sides, count) || count == 3) throw std::runtime_error("no margin: " + std::string(text));
    if (count == 1) return {sides[0], sides[0], sides[0], sides[0]};
    if (count == 2) return {sides[0], sides[1], sides[0], sides[1]};
    return sides;
}

void SetPlace(RectTransform& rect, const Fields& fields) {
    const std::string_view anchorText = fields("anchor"), anchors = fields("anchors"), margin = fields("margin");
    const std::string_view at = fields("at"), size = fields("size"), offsets = fields("offsets");
    const bool fills = anchorText.empty() && (!margin.empty() || (at.empty() && size.empty()));
    Anchor anchor = ReadAnchor(fills ? "fill" : anchorText);
    Vec2 pivot{anchor.min.x == anchor.max.x ? anchor.min.x : 0.5f, anchor.min.y == anchor.max.y ? anchor.min.y : 0.5f};
    if (!anchors.empty()) {
        const auto corners = Numbers<4>(fields, "anchors");
        anchor = {{corners[0], corners[1]}, {corners[2], corners[3]}};
        pivot = {0.5f, 0.5f};
    }
    fields.Read("pivot", pivot);
    rect.SetAnchors(anchor.min, anchor.max);
    rect.SetPivot(pivot);

    const bool fillsX = anchor.min.x != anchor.max.x, fillsY = anchor.min.y != anchor.max.y;
    Vec2 delta{fillsX ? 0.0f : 100.0f, fillsY ? 0.0f : 100.0f}, position;
    fields.Read("size", delta);
    fields.Read("at", position);
    if (!margin.empty()) {
        const auto [left, top, right, bottom] = ReadMargin(margin);
        if (fillsX) {
            delta.x = -left - right;
            position.x = left * (1 - pivot.x) - right * pivot.x;
        }
        if (fillsY) {
            delta.y = -top - bottom;
            position.y = bottom * (1 - pivot.y) - top * pivot.y;
        }
    }
    rect.SetSizeDelta(delta);
    rect.SetAnchoredPosition(position);
    if (!offsets.empty()) {
        const auto corners = Numbers<4>(fields, "offsets");
        rect.SetOffsets({corners[0], corners[1]}, {corners[2], corners[3]});
    }
}

bool HasPlace(const Fields& fields) {
    for (const char* name : {"anchor", "anchors", "at", "size", "margin", "offsets"})
        if (!fields(name).empty()) return true;
    return false;
}

// ---- Building the nodes

// Builds a template's nodes, one element at a time, so that the work can stop between any two and go on later.
class Builder {
public:
    Builder(pugi::xml_node element, const TemplateReader::Source& source)
        : mSource(source), mRoot(Node::CreateTemplate("")) {
        Begin(*mRoot, element, false);
    }
    bool IsWhole() const { return mOpen.empty(); }
    void Step();
    std::unique_ptr<Node> Build() {
        while (!IsWhole()) Step();
        return std::move(mRoot);
    }

private:
    // A node that may still have children to come.
    struct Open {
        Node* node;
        pugi::xml_node element, next;
        bool inWorld;
    };

    // An element's attributes, and which of them were asked for, so that a misspelt one is found.
    class Reading {
    public:
        explicit Reading(pugi::xml_node element)
            : mElement(element), mStyle(Palette::Style(element.attribute("style").value())) {
            mOwn.reserve(16);
            for (const pugi::xml_attribute own : element.attributes()) mOwn.push_back({own.name(), own.value()});
        }
        Fields GetFields() {
            return Fields([this](std::string_view name) -> std::string_view {
                for (Attribute& own : mOwn) {
                    // Compares the first letter alone before the whole name: that is faster.
                    if (own.name[0] != name[0] || own.name != name) continue;
                    own.asked = true;
                    return own.value;
                }
                const auto styled = mStyle.empty() ? mStyle.end() : mStyle.find(name);
                return styled == mStyle.end() ? std::string_view() : styled->second;
            });
        }
        void Finish() const {
            for (const Attribute& own : mOwn)
                if (!own.asked && own.name != "style" && own.name != TemplateXml::kSourceAttribute)
                    throw std::runtime_error(std::string(mElement.name()) + " has no " + std::string(own.name));
        }

    private:
        struct Attribute {
            std::string_view name, value;
            bool asked = false;
        };
        pugi::xml_node mElement;
        const Palette::Fields& mStyle;
        std::vector<Attribute> mOwn;
    };

    void Begin(Node& node, pugi::xml_node element, bool inWorld) {
        bool world = inWorld;
        RunAt(element, [&] {
            Reading reading(element);
            const Fields fields = reading.GetFields();
            world = SetUp(node, element, fields, inWorld);
            if (std::string_view(element.name()) != "Node") Make(node, element, fields);
            reading.Finish();
        });
        mOpen.push_back({&node, element, element.first_child(), world});
    }

    // Sets name, layer and place; returns whether the node stands in the world rather than on a canvas.
    static bool SetUp(Node& node, pugi::xml_node element, const Fields& fields, bool inWorld) {
        const std::string_view name = fields("name");
        node.SetName(std::string(name.empty() ? element.name() : name));
        if (const std::string_view layer = fields("layer"); !layer.empty()) node.SetLayer(Layers::Number(layer));
        bool active = true;
        fields.Read("active", active);
        node.SetActive(active);

        const bool world = !fields("position").empty() || (inWorld && !HasPlace(fields));
        if (world) {
            Vec3 position;
            fields.Read("position", position);
            node.SetLocalPosition(position);
        } else {
            SetPlace(*node.Add<RectTransform>(), fields);
            if (!node.Parent() && fields("layer").empty()) node.SetLayer(Layers::Number("UI"));
        }
        Vec3 scale = Vec3::One(), turn;
        fields.Read("scale", scale);
        node.SetLocalScale(scale);
        const std::string_view rotation = fields("rotation");
        if (rotation.empty()) return world;
        if (SplitWords(rotation).size() == 1)
            fields.Read("rotation", turn.z);
        else
            fields.Read("rotation", turn);
        node.SetLocalEulerAngles(turn);
        return world;
    }

    void Make(Node& node, pugi::xml_node element, const Fields& fields) const {
        const auto maker = Makers().find(std::string_view(element.name()));
        if (maker == Makers().end()) throw std::runtime_error("no such component: " + std::string(element.name()));
        maker->second(node, fields, mSource);
    }

    // Gives a picture without a size the picture's own size, unless the node stretches with its parent.
    static void SetNativeSize(Node& node, pugi::xml_node element) {
        if (element.attribute("size") || !node.Rect() || node.Rect()->AnchorMin() != node.Rect()->AnchorMax()) return;
        const auto* drawable = node.Get<Drawable>();
        if (const Vec2 own = drawable ? drawable->NativeSize() : Vec2{}; own != Vec2{}) node.Rect()->SetSize(own);
    }

    template <class Step>
    static void RunAt(pugi::xml_node element, Step step) {
        const char* const source = element.attribute(TemplateXml::kSourceAttribute).value();
        const char* const outer = std::exchange(tSource, source);
        try {
            step();
            tSource = outer;
        } catch (const std::exception& error) {
            tSource = outer;
            throw std::runtime_error(std::string(source) + ": " + error.what());
        }
    }

    const TemplateReader::Source& mSource;
    std::unique_ptr<Node> mRoot;
    std::vector<Open> mOpen;  // the nodes being built, from the root down
};

void Builder::Step() {
    Open& open = mOpen.back();
    const pugi::xml_node inner = open.next;
    if (!inner) {
        SetNativeSize(*open.node, open.element);
        return mOpen.pop_back();
    }
    open.next = inner.next_sibling();
    if (TemplateXml::MakesNode(inner)) return Begin(*Node::Create("", open.node), inner, open.inWorld);
    RunAt(inner, [&] {
        Reading reading(inner);
        Make(*open.node, inner, reading.GetFields());
        reading.Finish();
    });
}

void ReadPalette(const TemplateReader::Source& source) {
    if (const std::string* palette = source.xml ? source.xml("palette") : nullptr) Palette::Read(*palette);
}

}  // namespace

TemplateReader::Register::Register(std::string name, Maker maker) { Makers()[std::move(name)] = std::move(maker); }

std::unique_ptr<TemplateAsset> TemplateReader::Read(const std::string& name, const std::string& xml,
                                                    const Source& source) {
    return Read(name, *Expand(name, xml, source), source);
}

std::shared_ptr<const TemplateXml> TemplateReader::Expand(const std::string& name, const std::string& xml,
                                                          const Source& source) {
    return std::make_shared<TemplateXml>(name, xml, source.xml,
                                         [](std::string_view kind) { return Makers().contains(kind); });
}

std::unique_ptr<TemplateAsset> TemplateReader::Read(const std::string& name, const TemplateXml& whole,
                                                    const Source& source) {
    ReadPalette(source);
    return std::make_unique<TemplateAsset>(name, Builder(whole.Root(), source).Build());
}

TemplateAsset::Maker TemplateReader::InParts(std::shared_ptr<const TemplateXml> whole, const Source& source) {
    struct Unfinished {
        std::shared_ptr<const TemplateXml> whole;
        Source source;
        std::optional<Builder> builder;
    };
    return [made = std::make_shared<Unfinished>(std::move(whole), source)](bool isPart) -> std::unique_ptr<Node> {
        constexpr std::chrono::microseconds kPart{300};
        constexpr int kSteps = 60;  // about as many elements as kPart has time for
        const auto end = std::chrono::steady_clock::now() + kPart;
        int steps = 0;
        const auto isOver = [&] {
            return Outside::IsSimulated() ? steps++ == kSteps : std::chrono::steady_clock::now() >= end;
        };
        ReadPalette(made->source);
        if (!made->builder) made->builder.emplace(made->whole->Root(), made->source);
        while (isPart && !made->builder->IsWhole() && !isOver()) made->builder->Step();
        return !isPart || made->builder->IsWhole() ? made->builder->Build() : nullptr;
    };
}

// ---- Reading an attribute's value

void Fields::Refuse(std::string_view name, std::string_view text) {
    throw std::runtime_error("no value for " + std::string(name) + ": " + std::string(text));
}

void Fields::Read(std::string_view name, std::string& value) const {
    if (const std::string_view text = mLookup(name); !text.empty()) value = text;
}

void Fields::Read(std::string_view name, bool& value) const {
    ReadName(name, value, {{"true", true}, {"false", false}, {"1", true}, {"0", false}});
}

void Fields::Read(std::string_view name, int& value) const {
    const std::string_view text = mLookup(name);
    if (text.empty()) return;
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), value);
    if (error != std::errc() || end != text.data() + text.size()) Refuse(name, text);
}

void Fields::Read(std::string_view name, float& value) const {
    std::array<float, 1> number{};
    size_t count = 0;
    const std::string_view text = mLookup(name);
    if (text.empty()) return;
    if (!ReadNumbers(text, number, count)) Refuse(name, text);
    value = number[0];
}

void Fields::Read(std::string_view name, Vec2& value) const {
    std::array<float, 2> numbers{};
    size_t count = 0;
    const std::string_view text = mLookup(name);
    if (text.empty()) return;
    if (!ReadNumbers(text, numbers, count)) Refuse(name, text);
    value = {numbers[0], numbers[count - 1]};
}

void Fields::Read(std::string_view name, Vec3& value) const {
    std::array<float, 3> numbers{};
    size_t count = 0;
    const std::string_view text = mLookup(name);
    if (text.empty()) return;
    if (!ReadNumbers(text, numbers, count)) Refuse(name, text);
    value = count == 1 ? Vec3{numbers[0], numbers[0], numbers[0]}
                       : Vec3{numbers[0], numbers[1], count == 3 ? numbers[2] : value.z};
}

void Fields::Read(std::string_view name, Color& value) const {
    const std::string_view text = mLookup(name);
    if (text.empty()) return;
    const auto color = Palette::Find(text);
    if (!color) Refuse(name, text);
    value = *color;
}

void Fields::Read(std::string_view name, std::optional<Color>& value) const {
    if (mLookup(name) == "none")
        value.reset();
    else if (!mLookup(name).empty())
        Read(name, value.emplace());
}

std::vector<std::string_view> SplitWords(std::string_view text) {
    std::vector<std::string_view> words;
    for (std::string_view word = NextWord(text); !word.empty(); word = NextWord(text)) words.push_back(word);
    return words;
}

void ReportMissing(std::string_view name) {
    Log(LogLevel::Warning, std::string(tSource) + ": no such asset: " + std::string(name));
}

void ReadLook(const Fields& fields, Drawable& drawable) {
    fields.Read("color", drawable.color);
    fields.ReadName("material", drawable.material,
                    {{"default", Material::Default}, {"grey", Material::Grey}, {"additive", Material::Additive}});
}

}  // namespace engine
