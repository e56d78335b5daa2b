#include "features/equipment/tips/EquipMentWnd_Inherit.h"

#include "features/equipment/EquipName.h"
#include "features/equipment/PutOn.h"
#include "features/guide/GuideController.h"
#include "protocol/Items.h"
#include "rules/EquipRow.h"
#include "rules/OrnamentGrowth.h"
#include "rules/Rules.h"
#include "tables/catalogue/DarkGolden.h"
#include "ui/Window.h"
#include "ui/tips/TipsHelper.h"

namespace VurHotfixRunTime {

static const auto sType = Describe<EquipMentWnd_Inherit, WindowBase>();

static const Provides sAsk(Features::AskToInherit,
                           [](const std::shared_ptr<ItemData>& worn, const std::shared_ptr<ItemData>& piece,
                              std::function<void(bool)> answer) {
                               Game::WindowsMgr().ShowWindow<EquipMentWnd_Inherit>(worn, piece, std::move(answer));
                           });

namespace {

constexpr int kSure = 12104, kLevelAfterwards = 12105, kExperienceAfterwards = 12106, kRules = 12107;  // ids of texts

std::string Experience(const ItemData& worn, int level) {
    const auto* row = EquipRow::Find(worn.ID(), worn.Quality).Ornament();
    const auto* data = worn.Item ? worn.Item->OrnamentData.get() : nullptr;
    if (!row || !data) return "";
    return CommonHelper::Format(kExperienceAfterwards,
                                InheritedExperience(*row, {worn.StrengthenLevel, data->Exp}, level));
}

}  // namespace

void EquipMentWnd_Inherit::InitData(Item worn, Item piece, Answer answer) {
    m_ItemData1 = std::move(worn);
    m_ItemData2 = std::move(piece);
    m_callback = std::move(answer);
}

void EquipMentWnd_Inherit::AfterInit() {
    m_ItemBox1.InitElem(Find("Item1"));
    m_ItemBox2.InitElem(Find("Item2"));
    SetText("Desc_Text", CommonHelper::GetTranslate(kRules));
    RegisterEventClick("Close", [this] { Close(); });
    RegisterEventClick("Button_Replace", [this] { Reply(false); });
    RegisterEventClick("Button_Inherit", [this] {
        MessageBoxWnd::ShowMsgBox(EStyle::All, CommonHelper::GetTranslate(kSure), [this] { Reply(true); });
    });
    RegisterEventClick("ResInfo", [this] { SetActive("Message", true); });
    RegisterEventClick("bgmask", [this] { SetActive("Message", false); });
}

void EquipMentWnd_Inherit::AfterShow() {
    if (!m_ItemData1 || !m_ItemData2) return Close();
    m_ItemBox1.RefreshByData(m_ItemData1);
    m_ItemBox2.RefreshByData(m_ItemData2);
    SetText("Name1", EquipName(*m_ItemData1));
    SetText("Name2", EquipName(*m_ItemData2));
    const int level = Rules::InheritedLevel(m_ItemData1->StrengthenLevel);
    SetText("LvText", CommonHelper::Format(kLevelAfterwards, level));
    const std::string experience = Experience(*m_ItemData1, level);
    SetText("ExpText", experience);
    SetActive("ExpText", !experience.empty());
    const auto* worn = m_ItemData1->Item ? m_ItemData1->Item->EquipData.get() : nullptr;
    SetActive("GemText", worn && std::ranges::any_of(worn->GemInfo, [](const auto& gem) { return gem->GemId != 0; }));
    Game::Get<GuideController>().CheckAndStartActionGuide(EActionGuideType::EquipInherit);
}

void EquipMentWnd_Inherit::BeforeClose() {
    SetActive("Message", false);
    m_callback = nullptr;
}

void EquipMentWnd_Inherit::Reply(bool isInherit) {
    const Answer answer = std::exchange(m_callback, nullptr);
    Close();
    if (answer) answer(isInherit);
}

}  // namespace VurHotfixRunTime
