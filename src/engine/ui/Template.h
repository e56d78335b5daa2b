#pragma once
#include "engine/Asset.h"

namespace engine {

// Builds nodes from the XML of a template:
//
//   <Node name="MailWnd" size="900 600">
//     <Include template="Frame" title="邮件"/>
//     <Node name="MailList" anchors="0 0 1 1" offsets="20 20 -20 -80">
//       <ScrollView/><RecyclingList spacing="0 6"/>
//     </Node>
//   </Node>
//
// An element whose name is that of a component adds it to the node it stands in; attributes set its fields.
// Include puts the nodes of another template in place, with its {parameters} filled from the attributes.
class TemplateReader {
public:
    using Fields = std::function<std::string_view(std::string_view name)>;
    // Finds what a template names: sprites, textures, clips, other templates' XML.
    struct Source {
        std::function<Sprite*(const std::string& name)> sprite;
        std::function<Asset*(const std::string& name)> asset;
        std::function<const std::string*(const std::string& name)> xml;
    };

    // Throws std::runtime_error naming the template and line when the XML is not a template.
    static std::unique_ptr<TemplateAsset> Read(const std::string& name, const std::string& xml, const Source& source);

    // Makes a component known by a name: every class that templates use registers itself once.
    using Maker = std::function<void(Node& node, const Fields& fields, const Source& source)>;
    struct Register {  // a static one beside the component
        Register(std::string name, Maker maker);
    };
};

}  // namespace engine
