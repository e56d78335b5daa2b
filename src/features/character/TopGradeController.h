#pragma once
#include "framework/ControllerBase.h"
#include "framework/Records.h"
#include "rules/TopGrade.h"

namespace engine {
class Image;
class Text;
}  // namespace engine

namespace Msg {
struct TopGradeAttr;
}

namespace VurHotfixRunTime {

// The top grade: a second level with attributes of its own, which grows once the character has reached his highest
// level. Labels and bars of levels are also filled here, so that the top grade takes the ordinary level's place.
class TopGradeController final : public VurHotfixFramework::ControllerBase {
public:
    void Reset() override;

    static constexpr int MaxLv = TopGrade::kMaxLv, MaxExp = TopGrade::kMaxExp;

    int Lv = 0;     // up to MaxLv
    int Exp = 0;    // experience within the level Lv
    int Point = 0;  // points that are not spent yet
    int StageLv = 0;
    RecordList<Msg::TopGradeAttr> Attrs;
    bool IsTopGrade() const;   // whether Lv is shown in place of the ordinary level
    float ExpPercent() const;  // 0 to 1

    void ReqTopGradeInfo();
    void ReqTopGradeAttrLvUp(int idx);
    void ReqTopGradeAttrReset();

    // ---- Labels and bars (TopGradeLabels.cpp)
    // Writes the player's level, "Lv12"; if he has a top grade, addStr and "+3". label: whether to write "Lv" or "+".
    void RefreshTextFont(engine::Text* text, bool label, const std::string& addStr = {}) const;
    // Writes anybody's level; topGrade is 0 for a player without a top grade.
    static void RefreshTextFont(engine::Text* text, int lv, int topGrade, bool label, const std::string& addStr = {});
    // Fills one bar, ordinary or top grade, and empties the other one; returns the text beside it. Bars may be null.
    std::string RefreshFill(engine::Image* normalFill, engine::Image* topFill) const;  // with the player's values
    std::string RefreshFill(engine::Image* normalFill, engine::Image* topFill, bool topGrade, float percent) const;

private:
    float LevelPercent() const;

    struct Replies;
};

}  // namespace VurHotfixRunTime
