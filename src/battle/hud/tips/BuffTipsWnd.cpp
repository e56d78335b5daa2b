#include "battle/hud/tips/BuffTipsWnd.h"

#include "battle/fight/FightingHelper.h"
#include "protocol/Units.h"
#include "rules/StateKind.h"
#include "startup/log/Logger.h"
#include "tables/catalogue/Skills.h"
#include "ui/Window.h"
#include "world/units/BuffData.h"
#include "world/units/Unit.h"
#include "world/units/UnitBuffComponent.h"
#include "world/units/UnitEvents.h"

namespace VurHotfixRunTime {

static const auto sType = VurHotfixRunTime::Describe<BuffTipsWnd, WindowBase>();

namespace {

// Kinds of buffs whose text depends only on the kind, not on what caused them.
constexpr int kByKind[]{4, 5, 6, 7, 8, 9, 11, 13, 14, 27, 35, 36, 37};

// Returns true for states of mind that full pressure causes. Their FightDesc is the unit's cry, not a description.
bool IsOfMind(const BuffData& buff) {
    return buff.BuffType() == StateKind::Virtue || buff.BuffType() == StateKind::Crash;
}

}  // namespace

void BuffTipsWnd::AfterInit() {
    mBuffItemGT = UIGridTool(Find("Content"), Find("BuffItem"));
    RegisterEventClick("Button_Close", [this] { Close(); });
}

void BuffTipsWnd::AfterShow() {
    const UnitBuffComponent* buffs = std::exchange(mBuffComponent, nullptr);
    mUUID = buffs ? buffs->UUID() : 0;
    Find<engine::ScrollView>("List")->ScrollToTop();
    if (buffs) Refresh(*buffs);
    Listen<UnitEvents::BuffModifyEvent>(&BuffTipsWnd::OnBuffModify);
    Listen<UnitEvents::DeadEvent>(&BuffTipsWnd::OnUnitDead);
}

void BuffTipsWnd::OnBuffModify(const UnitEvents::BuffModifyEvent& event) {
    if (event.BuffComponent->UUID() != mUUID) return;
    if (event.BuffComponent->BuffCount() < 1) return Close();
    Refresh(*event.BuffComponent);
}

void BuffTipsWnd::OnUnitDead(const UnitEvents::DeadEvent& event) {
    if (event.Owner->UUID() == mUUID) Close();
}

// Shows a heading for each kind, below it a line for each buff.
void BuffTipsWnd::Refresh(const UnitBuffComponent& buffs) {
    struct Line {
        std::shared_ptr<BuffData> buff;
        bool isHeading;
    };
    std::vector<Line> lines;
    for (const int type : buffs.BuffTypeOrderList()) {
        const auto* ids = buffs.GetBuffIDListByType(type);
        for (size_t index = 0; ids && index < ids->size(); ++index) {
            const auto buff = buffs.GetBuffDataByID((*ids)[index]);
            if (!buff) {
                Logger::LogError("buffData have null data");
                continue;
            }
            if (index == 0) lines.push_back({buff, true});
            lines.push_back({buff, false});
        }
    }
    mBuffItemGT.Fill(lines, [this](engine::Node* row, const Line& line, int) {
        const auto* kind = line.buff->BuffEffectBase();
        const auto* own = line.buff->BuffBase();
        SetActive("Heading", line.isHeading, row);
        SetActive("Text_BuffDesc", !line.isHeading, row);
        SetIcon("Image_BuffIcon", EIconType::Buff, kind ? kind->Icon : "", row);
        SetText("Text_BuffName", IsOfMind(*line.buff) && own ? own->Name : kind ? kind->Name : "", row);
        SetText("Text_BuffDesc", Describe(*line.buff), row);
    });
}

std::string BuffTipsWnd::Describe(const BuffData& buff) {
    if (IsOfMind(buff)) return buff.BuffBase() ? buff.BuffBase()->Desc : "";
    const auto* kind = buff.BuffEffectBase();
    const Unit* protector =
        buff.BuffType() == StateKind::Guarding ? FightingHelper::FindUnitEx(buff.ProtecterUUID()) : nullptr;
    if (kind && protector) return engine::Format(kind->Desc, protector->Name(), buff.Time());
    if (!std::ranges::count(kByKind, buff.BuffType()))
        return buff.BuffBase() ? engine::Format(buff.BuffBase()->FightDesc, buff.Time()) : "";
    if (!kind) return {};
    const auto& changes = buff.EffectAttr();
    return changes.empty() || !changes.front() ? engine::Format(kind->Desc, buff.Time())
                                               : engine::Format(kind->Desc, changes.front()->Value, buff.Time());
}

}  // namespace VurHotfixRunTime
