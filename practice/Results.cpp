#include "practice/Results.h"

#include "tables/catalogue/Texts.h"

namespace practice {

std::string WhyOf(const Refusal& refusal) {
    const auto* known = ErrorCodeManager::instance().Find(refusal.code);
    return known ? known->descript : "refused with " + std::to_string(refusal.code);
}

}  // namespace practice
