/*
 * Fills a ranking row in layers: the place first, then name and score, and for a full person also
 * the portrait, level and online state through PersonCell. Texts that the row lacks are skipped.
 */
#include "ui/people/RankRow.h"

#include "engine/Format.h"
#include "engine/Node.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/TextLayout.h"
#include "ui/shared/CommonHelper.h"
#include "ui/widgets/Show.h"

namespace VurHotfixRunTime {

static void Write(engine::Node* row, const char* name, const std::string& words) {
    if (auto* text = row->Find<engine::Text>(name)) text->SetText(words);
}

void ShowRank(engine::Node* node, int place) {
    constexpr int kUnranked = 566;  // text id: the player is not ranked
    if (!node) return;
    engine::Node* medals = node->Find("Medals");
    // The number of medal children sets the limit: with three, place 3 picks child 2 and blanks
    // the number, while place 4 has no medal and writes "4". Without a "Medals" node, place 1 is
    // written as a number too.
    const bool hasMedal = medals && place >= 1 && place <= static_cast<int>(medals->ChildCount());
    ShowOne(medals, hasMedal ? place - 1 : -1);
    Write(node, "PlaceText",
          place < 1  ? CommonHelper::GetTranslate(kUnranked)
          : hasMedal ? ""
                     : engine::Format("{0}", place));
}

void RankRow::Show(engine::Node* row, int place, const std::string& name, const std::string& score) {
    if (!row) return;
    ShowRank(row, place);
    Write(row, "NameText", engine::PlainWords(name));
    Write(row, "ScoreText", score);
}

void RankRow::Show(engine::Node* row, int place, const PersonInfo& person, const std::string& score) {
    Show(row, place, person.name, score);
    PersonCell::Show(row, person);
}

}  // namespace VurHotfixRunTime
