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

// What grows once the character has reached his highest level: a second level with attributes of its own. Every label
// and bar that shows a level is written here, so that this second one takes the first one's place.
class TopGradeController final : public VurHotfixFramework::ControllerBase {
public:
    void Reset() override;

    static constexpr int MaxLv = TopGrade::kMaxLv, MaxExp = TopGrade::kMaxExp;

    int Lv = 0;     // up to MaxLv
    int Exp = 0;    // within that level
    int Point = 0;  // not spent yet
    int StageLv = 0;
    RecordList<Msg::TopGradeAttr> Attrs;
    bool IsTopGrade() const;   // it has taken the place of the ordinary level
    float ExpPercent() const;  // 0 to 1

    void ReqTopGradeInfo();
    void ReqTopGradeAttrLvUp(int idx);
    void ReqTopGradeAttrReset();

    // ---- Labels and bars (TopGradeLabels.cpp)
    // The player's level: "Lv12", or "+3" behind addStr; without label the bare number.
    void RefreshTextFont(engine::Text* text, bool label, const std::string& addStr = {}) const;
    // Anybody's; topGrade 0: he has none.
    static void RefreshTextFont(engine::Text* text, int lv, int topGrade, bool label, const std::string& addStr = {});
    // Fills the one of the two bars that counts and empties the other; gives the text beside them. Either may be none.
    std::string RefreshFill(engine::Image* normalFill, engine::Image* topFill) const;  // the player's
    std::string RefreshFill(engine::Image* normalFill, engine::Image* topFill, bool topGrade, float percent) const;

private:
    float LevelPercent() const;

    struct Replies;
};

}  // namespace VurHotfixRunTime
