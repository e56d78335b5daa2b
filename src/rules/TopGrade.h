#pragma once

// The second level, which begins where the first one ends.
namespace VurHotfixRunTime::TopGrade {

constexpr int kMaxLv = 300, kMaxExp = 200'000;  // the experience of each level

}  // namespace VurHotfixRunTime::TopGrade
