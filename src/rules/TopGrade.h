#pragma once

// A second kind of level, which begins where the character's usual level ends.
namespace VurHotfixRunTime::TopGrade {

constexpr int kMaxLv = 300, kMaxExp = 200'000;  // kMaxExp: the experience that each level takes

}  // namespace VurHotfixRunTime::TopGrade
