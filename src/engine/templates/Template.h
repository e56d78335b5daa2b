#pragma once
#include "engine/Asset.h"
#include "engine/draw/DrawList.h"

namespace engine {

class TemplateXml;

// Builds nodes from the XML of a template.
//
//   <Node name="MailWnd">
//     <Frame title="邮件" size="900 600"/>
//     <Text name="Text_Num" anchor="top right" at="-30 -20" size="200 30" align="right" style="hint">3/50</Text>
//     <Node name="MailList" margin="20 80 20 20"> <ScrollView/> <RecyclingList spacing="0 6"/> </Node>
//     <Image name="Icon" sprite="coin" at="0 -40" size="64"/>
//   </Node>
//
// ELEMENTS
//   <Node ...>      a node.
//   <Component ...> adds that component to the node it stands in, its attributes being the component's fields. With a
//                   name, a place (anchor, at, margin ...) or elements inside, it is a node with this component.
//   <Other ...>     the template of that name, put here: the same as <Include template="Other" .../>.
//   What stands between the tags of a text is its "text"; with markup in it: <![CDATA[ ... ]]>.
//
// WHERE A NODE LIES. Without any of these it fills its parent.
//   anchor="top right"  the point of the parent that "at" counts from, and the node's own point there: left, right,
//                       top, bottom, center; fill for a side that follows the parent: "top fill", "fill".
//   at="x y"            the distance from that point, in canvas units, y up.
//   size="w h"          one number for a square. On a filled side: what is added to the parent's. Left out: a picture's
//                       own size, else 100 100.
//   margin="20"         fills the parent up to this distance; also "x y" or "left top right bottom".
//   pivot="0.5 0.5"  scale="1.2"  rotation="45"
//   anchors="0 0 1 1"  offsets="20 20 -20 -80"  the exact numbers: lower left, upper right corner.
//   position="x y z"    a node of the world, without a rectangle; so are those below it that have no place.
// ALSO: name, active="false"; repeat="5" makes five such nodes, {i} inside counts them from 0, {n} from 1; layer="HUD"
//   also holds for all nodes below. A template for a canvas lies on the layer UI unless it says otherwise.
//
// WHAT A NODE DOES WITH ITS CHILDREN (each with padding="20", "x y" or "left top right bottom", spacing="x y",
//   align="center" or "right bottom", and fit="width height" where the node takes the size of what it holds)
//   <RowLayout stretchHeight="true"/>  <ColumnLayout stretchWidth="true"/>  <GridLayout cell="80 80" columns="4"/>
//   A child may ask for more: <LayoutElement preferred="0 40" flexible="1" ignore="true"/>; <FitText maxWidth="300"/>
//   beside a Text gives its node the text's size, with width="false" only its height.
//
// WHAT THE PLAYER TOUCHES. The first five can have interactable="false".
//   <Button/>           any node can be clicked; this one becomes smaller while pressed.
//   <Toggle group="tabs" on="true"/>   shows its node "Checkmark" while on.
//   <Slider min="0" max="1" value="0.4" wholeNumbers="true"/>  stretches its node "Fill", moves its "Handle"; without a
//                       handle it is a bar and lets the finger through.
//   <InputField limit="12" kind="number" multiLine="true"/>   with the texts "Text" and "Placeholder"; or "password".
//   <Dropdown options="one two"/>      with the text "Label" and a hidden list "Template" that holds an "Item".
//   <ScrollView horizontal="true"/>    moves the node "Content" in its "Viewport"; makes both around its children where
//                       there are none. A content that grows needs a layout with fit="height".
//   <ScrollView/> <RecyclingList columns="4" spacing="8" padding="10" count="20"/>  repeats the one row that stands in
//                       it; the count is for looking at the template, the window sets its own.
//   <TouchArea/>        catches the finger where nothing is drawn. Pictures catch it, too, and texts let it through, if
//                       raycast="true" or "false" does not say otherwise.
//
// STYLES AND COLOURS come from one file, the template "palette" (see Palette.h): style="title" sets what the element
// itself leaves out; colours are the palette's names, "gold*0.5" half as opaque, or "#RRGGBB[AA]".
//
// SHARED TEMPLATES hold {parameters}, filled from the attributes of whoever includes them; {title|none} is "none"
// without a title. All other attributes change the template's outermost element. Elements inside the include change the
// element with the same name, or with the same component if they have none; new ones are added at the end:
//   <ItemCell name="Item" at="0 10"> <Text name="Text_Num" color="gold"/> <Image name="New" sprite="new"/> </ItemCell>
//
// An attribute that no component knows is an error, which names the template and line.
class TemplateReader {
public:
    // The attributes of an element: its own, else its style's. Each Read throws when the text is no value of its type,
    // and leaves the value alone when there is no such attribute.
    class Fields {
    public:
        using Lookup = std::function<std::string_view(std::string_view name)>;
        Fields(Lookup lookup) : mLookup(std::move(lookup)) {}

        std::string_view operator()(std::string_view name) const { return mLookup(name); }
        void Read(std::string_view name, std::string& value) const;
        void Read(std::string_view name, bool& value) const;
        void Read(std::string_view name, int& value) const;
        void Read(std::string_view name, float& value) const;
        void Read(std::string_view name, Vec2& value) const;  // a single number sets both x and y
        void Read(std::string_view name, Vec3& value) const;
        void Read(std::string_view name, Color& value) const;
        void Read(std::string_view name, std::optional<Color>& value) const;
        template <class T>
        void ReadName(std::string_view name, T& value,
                      std::initializer_list<std::pair<std::string_view, T>> names) const {
            const std::string_view text = mLookup(name);
            if (text.empty()) return;
            for (const auto& [known, meaning] : names) {
                if (known != text) continue;
                value = meaning;
                return;
            }
            Refuse(name, text);
        }

    private:
        [[noreturn]] static void Refuse(std::string_view name, std::string_view text);
        Lookup mLookup;
    };
    // Finds what a template names: sprites, textures, clips, other templates' XML.
    struct Source {
        AssetFinder assets;
        std::function<const std::string*(const std::string& name)> xml;
    };

    // Reads a template; throws std::runtime_error, naming template and line, when the XML has a fault.
    static std::unique_ptr<TemplateAsset> Read(const std::string& name, const std::string& xml, const Source& source);
    // Read a template in two steps: Expand touches nothing but the files, so any thread may call it.
    static std::shared_ptr<const TemplateXml> Expand(const std::string& name, const std::string& xml,
                                                     const Source& source);
    static std::unique_ptr<TemplateAsset> Read(const std::string& name, const TemplateXml& whole, const Source& source);
    // Returns a maker that can build a large template in parts ahead of its use, in the time that frames have left.
    static TemplateAsset::Maker InParts(std::shared_ptr<const TemplateXml> whole, const Source& source);

    // Adds the component that an element names to its node; every class that templates use registers its maker once.
    using Maker = std::function<void(Node& node, const Fields& fields, const Source& source)>;
    struct Register {  // a static Register stands beside each component
        Register(std::string name, Maker maker);
    };
};

// ---- Helpers for the makers of components

std::vector<std::string_view> SplitWords(std::string_view text);
void ReportMissing(std::string_view name);
// Returns the asset of this class with this name; logs a name that no asset has, and returns none.
template <class T>
T* FindAsset(const TemplateReader::Source& source, std::string_view name) {
    T* found = name.empty() ? nullptr : source.assets.Find<T>(std::string(name));
    if (!found && !name.empty()) ReportMissing(name);
    return found;
}
// Reads what every Drawable has: color, material.
void ReadLook(const TemplateReader::Fields& fields, Drawable& drawable);

}  // namespace engine
