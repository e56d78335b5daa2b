#pragma once
#include "engine/Math.h"

namespace engine {

// The colours and styles that all templates share, by name:
//   <Palette> <Color name="gold" value="#E8C26A"/> <Style name="title" fontSize="30" color="gold"/> </Palette>
class Palette {
public:
    // Replaces the palette by this XML; throws std::runtime_error if the text cannot be read.
    static void Read(const std::string& xml);
    // Reads a name of the palette, a plain colour name, "#RRGGBB" or "#RRGGBBAA"; "*0.5" behind it halves its alpha.
    static std::optional<Color> Find(std::string_view color);
    // Returns the fields that a style sets; an unknown style has no fields. Valid until the next Read.
    using Fields = std::map<std::string, std::string, std::less<>>;
    static const Fields& Style(std::string_view name);
};

}  // namespace engine
