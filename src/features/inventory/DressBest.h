#pragma once
#include "ui/items/ItemData.h"

namespace VurHotfixRunTime {

// The pieces that somebody should put on, one for each part of the body where a candidate is better than what is worn:
// the one of the greatest fight value; of ornaments the most strengthened, then the finest. Of equals the worn one
// stays, then the first counts. Candidates that may not be worn are the caller's to leave out.
std::vector<std::shared_ptr<ItemData>> DressBest(const std::vector<std::shared_ptr<ItemData>>& worn,
                                                 const std::vector<std::shared_ptr<ItemData>>& candidates);

}  // namespace VurHotfixRunTime
