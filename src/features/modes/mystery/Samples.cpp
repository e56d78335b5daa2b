// Sample data for the mystery realm.
#include "features/modes/mystery/MysteryWnd.h"
#include "features/modes/mystery/MysteryWnd_Info.h"
#include "features/modes/mystery/MysteryWnd_Rank.h"
#include "framework/Records.h"
#include "framework/commands/ReceiveCommand.h"
#include "protocol/ChapterCommands.h"
#include "ui/framework/WindowPreview.h"

namespace VurHotfixRunTime {

namespace {

const SampleData sRanks{[] {
    ReceiveCommand<L2C_RspCheckPointMijingRankCommand>([](auto& ranks) {
        for (const char* name : {"沈三更", "白露", "燕小七", "苏合香", "了尘"}) {
            auto& entry = Records::Add(ranks.Data);
            const int place = static_cast<int>(ranks.Data.size());
            entry.RankNum = place;
            entry.Name = name;
            entry.PlayerId = 9000 + place;
            entry.RoleId = 1010 + 10 * (place % 4);
            entry.SkinId = 1;
            entry.BestLevel = 11 - place;
            entry.BestTime = 900 + 77 * place;
            entry.FightVal = 90'000 / place;
        }
    });
}};

WindowBase* Realm(int tab) {
    constexpr int kRealm = 1011;
    return Game::WindowsMgr().ShowWindow<MysteryWnd>(kRealm, tab, std::function<void()>());
}

const SampleWindow<MysteryWnd> sRealm{[] { return Realm(0); }};
const SampleWindow<MysteryWnd_Info> sInfo{[] { return Realm(0); }};
const SampleWindow<MysteryWnd_Rank> sRank{[] { return Realm(2); }};
const SampleWindow<MysteryWnd_Shop> sShop{[] { return Realm(1); }};

}  // namespace

}  // namespace VurHotfixRunTime
