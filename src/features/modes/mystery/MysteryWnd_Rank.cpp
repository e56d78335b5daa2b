#include "features/modes/mystery/MysteryWnd_Rank.h"

#include "features/character/CharacterDataController.h"
#include "features/dungeons/ChapterController.h"
#include "features/dungeons/ChapterEvent.h"
#include "protocol/Chapter.h"
#include "protocol/CreateRole.h"
#include "startup/basics/Utility.h"
#include "startup/log/Logger.h"
#include "tables/catalogue/Battles.h"
#include "ui/Window.h"
#include "ui/people/RankRow.h"

namespace VurHotfixRunTime {

static const auto sType = Describe<MysteryWnd_Rank, WindowBase>();

static ChapterController& Chapters() { return Game::Get<ChapterController>(); }

void MysteryWnd_Rank::AfterInit() { mPlayers.Use(Find("PlayerView")); }

void MysteryWnd_Rank::AfterShow() {
    Listen<ChapterEvent::CheckPointMijingRankEvent>(&MysteryWnd_Rank::OnRanking);
    if (!Chapters().MysteryBase) return Logger::LogError("MysteryBase is null ");
    mPlayers.Clear();  // another ranking begins at its first place
    RefillMijingRank();
    SetActive("Nobody", false);
    Chapters().OnCheckPointMijingRank(Chapters().MysteryBase->id);
}

void MysteryWnd_Rank::OnRanking() {
    RefillMijingRank();
    SetActive("Nobody", Chapters().MijingRankCount() == 0);
}

void MysteryWnd_Rank::RefillMijingRank() {
    std::vector<ChapterController::RankEntry> entries;
    for (int place = 0; place < Chapters().MijingRankCount(); ++place)
        entries.push_back(Chapters().GetMijingRankData(place));
    mPlayers.Fill(entries, &Msg::MijingRankData::PlayerId,
                  [this](engine::Node* row, const Msg::MijingRankData& entry) { ShowEntry(row, entry); });
    ShowEntry(Find("OwnInfo"), Own());
}

// Fills a row of the ranking. The player's own row shows his present fight value.
void MysteryWnd_Rank::ShowEntry(engine::Node* row, const Msg::MijingRankData& entry) {
    constexpr int kNone = 31060, kFloor = 515;
    const auto& character = Game::Get<CharacterDataController>();
    const std::string none = CommonHelper::GetTranslate(kNone);
    RankRow::Show(row, entry.RankNum, PersonInfo::Of(entry),
                  entry.BestLevel > 0 ? CommonHelper::Format(kFloor, entry.BestLevel) : none);
    SetText("RecordTime", entry.BestTime > 0 ? Utility::TimeStrBySecond(entry.BestTime) : none, row);
    SetText("FightText", entry.PlayerId == character.UUID() ? character.FightVal() : entry.FightVal,
            Find("Fight", row));
}

Msg::MijingRankData MysteryWnd_Rank::Own() {
    const auto& character = Game::Get<CharacterDataController>();
    const auto ranked = Chapters().RankData(character.UUID());
    const auto record = Chapters().GetSecretStatus(Chapters().MysteryBase->id);
    Msg::MijingRankData own;
    own.PlayerId = character.UUID();
    own.Name = character.Name();
    own.RoleId = character.UnitID();
    own.RankNum = ranked ? ranked->RankNum : RankRow::kNone;
    if (const auto data = character.CharacterData()) {
        own.SkinId = data->SkinId;
        own.NorAttr = data->NorAttr;
    }
    if (!record) return own;
    own.BestLevel = record->BestLevel;
    own.BestTime = record->Time;
    return own;
}

}  // namespace VurHotfixRunTime
