#pragma once
#include "engine/Math.h"

namespace engine {

// The colours and styles that all templates share, by name:
//   <Palette> <Color name="gold" value="#E8C26A"/> <Style name="title" fontSize="30" color="gold"/> </Palette>
class Palette {
public:
    // Replaces the known palette; throws std::runtime_error when the XML is none.
    static void Read(const std::string& xml);
    // Reads a name of the palette, a plain colour name, "#RRGGBB" or "#RRGGBBAA"; "*0.5" behind it halves its alpha.
    static std::optional<Color> Find(std::string_view color);
    // Returns what a style sets; nothing for an unknown style. Valid until the next Read.
    using Fields = std::map<std::string, std::string, std::less<>>;
    static const Fields& Style(std::string_view name);
};

}  // namespace engine
