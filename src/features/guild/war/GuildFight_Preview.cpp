// Lists which guilds fight each other today, and for which chapter.
#include "features/guild/war/GuildWarController.h"
#include "features/guild/war/GuildWarEvents.h"
#include "protocol/GuildWar.h"
#include "tables/catalogue/Chapters.h"
#include "ui/Window.h"

namespace VurHotfixRunTime {

// Draws the pairings already known, then asks for the list and draws again when its event comes.
class GuildFight_Preview final : public WindowBase {
protected:
    void AfterInit() override {
        mPairings.Use(Find("RreviewViewport"));
        RegisterEventClick("Button_Close", [this] { Close(); });
    }
    void AfterShow() override {
        // Must stand before the request, because a list that the controller already holds is
        // answered with the event directly from that call.
        Listen<DeclareWarListInfoEvent>(&GuildFight_Preview::RefreshView);
        RefreshView();
        Game::Get<GuildWarController>().ReqGuildWarDeclareWarList();
    }

private:
    void RefreshView() {
        const auto& pairings = Game::Get<GuildWarController>().Pairings();
        // The list is also empty until the first answer, so the mark shows during that time too.
        SetActive("Nobody", pairings.empty());
        mPairings.Fill(pairings, [this](engine::Node* row, const Msg::DeclareWarListInfo& pairing) {
            const auto* chapter = ChapterBaseManager::instance().FindOrLog(pairing.CId);
            SetText("GuildName1", engine::PlainWords(pairing.GuildName1), row);
            SetText("GuildName2", engine::PlainWords(pairing.GuildName2), row);
            // A chapter missing from the table leaves its name blank, and the row still names both
            // guilds.
            SetText("ChapterName", chapter ? chapter->chapterName : "", row);
        });
    }

    Rows mPairings;
};

static const auto sType = Describe<GuildFight_Preview, WindowBase>();

}  // namespace VurHotfixRunTime
