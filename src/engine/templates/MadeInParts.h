#pragma once
#include "engine/templates/Template.h"

namespace engine {

// A large template takes longer than a frame has left: it is made in parts ahead of its use. Whoever needs it earlier
// gets the rest of it at once.
TemplateAsset::Maker MadeInParts(std::shared_ptr<const TemplateXml> whole, const TemplateReader::Source& source);
// As much of it as a frame has room for. False when it was made already.
bool MakePart(const TemplateAsset& made);

}  // namespace engine
