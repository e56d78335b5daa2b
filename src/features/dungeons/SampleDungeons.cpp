// Fills the chapters' windows with sample data, to look at without a server.
#include "features/dungeons/BattleInfoWnd.h"
#include "framework/Records.h"
#include "framework/commands/ReceiveCommand.h"
#include "protocol/ChapterCommands.h"
#include "protocol/RetinueCommands.h"
#include "ui/framework/WindowPreview.h"

namespace VurHotfixRunTime {

namespace {

const SampleData sPassed{[] {
    ReceiveCommand<L2C_RspCheckPointInfoCommand>([](auto& info) {
        for (int chapter = 1; chapter <= 4; ++chapter)
            for (int battle = 1; battle <= (chapter < 4 ? 6 : 5); ++battle)
                info.Checkpoint.push_back(chapter * 1000 + battle);
        auto& realm = Records::Add(info.MijingData);
        realm.Checkpoint = 1011;
        realm.CurLevel = 8;
        realm.BestLevel = 9;
        realm.Time = 1325;
    });
}};
const SampleData sTeam{[] { ReceiveCommand<L2C_RetinueTeamCommand>([](auto& team) { team.RIds = {1, 0, 0, 0}; }); }};
const SampleWindow<BattleInfoWnd> sBattle{1002};

}  // namespace

}  // namespace VurHotfixRunTime
