#pragma once
#include "engine/Math.h"

namespace engine {

// The colours and styles that all templates share, by name:
//   <Palette> <Color name="gold" value="#E8C26A"/> <Style name="title" fontSize="30" color="gold"/> </Palette>
class Palette {
public:
    // Replaces what was known; throws std::runtime_error when it is no palette.
    static void Read(const std::string& xml);
    // A name of the palette, a plain colour name, "#RRGGBB" or "#RRGGBBAA", each with "*0.5" behind it for its alpha.
    static std::optional<Color> Find(std::string_view color);
    // What a style sets; nothing for one that is unknown. Until the next Read.
    using Fields = std::map<std::string, std::string, std::less<>>;
    static const Fields& Style(std::string_view name);
};

}  // namespace engine
