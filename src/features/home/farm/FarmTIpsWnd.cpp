#include <ranges>

#include "engine/ui/TextLayout.h"
#include "features/home/farm/ManorController.h"
#include "features/home/farm/ManorEvent.h"
#include "protocol/Manor.h"
#include "tables/catalogue/Items.h"
#include "ui/Window.h"

namespace VurHotfixRunTime {

// Lists who has visited the player's farm, watered or stolen there.
class FarmTIpsWnd final : public WindowBase {
protected:
    void AfterInit() override {
        mMessageVertical.Use(Find("MessageView"));
        for (const char* way : {"Button_Cloese", "bgmask"}) RegisterEventClick(way, [this] { Close(); });
    }
    void AfterShow() override {
        Listen<ManorEvent::FarmRecordEvent>(&FarmTIpsWnd::Refresh);
        Game::Get<ManorController>().ReqFarmRecord();
        Refresh();
    }

private:
    static std::string Line(const Msg::FarmRecordData& record) {
        constexpr int kWatered = 335, kStole = 336, kCame = 337;
        const std::string name = engine::PlainWords(record.PlayerName);
        switch (record.FrType) {
            case Msg::FRType::Water: return CommonHelper::Format(kWatered, name);
            case Msg::FRType::Enter: return CommonHelper::Format(kCame, name);
            case Msg::FRType::Steal: {
                const auto* item = ItemBaseManager::instance().Find(record.ItemId);
                return CommonHelper::Format(kStole, name, item ? item->name : "", record.Num);
            }
            default: return {};
        }
    }
    void Refresh() {
        std::vector<std::string> lines;
        for (const auto& record : Game::Get<ManorController>().FarmRecords() | std::views::reverse)
            if (std::string line = Line(*record); !line.empty()) lines.push_back(std::move(line));
        SetActive("Nothing", lines.empty());
        mMessageVertical.Fill(lines,
                              [this](engine::Node* row, const std::string& line) { SetText("Text", line, row); });
    }
    Rows mMessageVertical;
};
static const auto sType = Describe<FarmTIpsWnd, WindowBase>();

}  // namespace VurHotfixRunTime
