#include "features/equipment/tips/EquipTips.h"

#include "engine/ui/Graphic.h"
#include "features/equipment/EquipName.h"
#include "features/equipment/PiecePlace.h"
#include "features/equipment/smithy/Strengthening.h"
#include "protocol/Bag.h"
#include "protocol/Items.h"
#include "rules/EquipRow.h"
#include "rules/Player.h"
#include "rules/Rules.h"
#include "rules/SoldPrice.h"
#include "startup/basics/Utility.h"
#include "startup/log/Logger.h"
#include "tables/catalogue/DarkGolden.h"
#include "tables/catalogue/Equipment.h"
#include "tables/catalogue/Items.h"
#include "tables/catalogue/Presentation.h"
#include "tables/catalogue/Units.h"
#include "ui/framework/PointerListener.h"
#include "ui/items/GemRows.h"
#include "ui/shared/CommonHelper.h"
#include "ui/widgets/Show.h"

namespace VurHotfixRunTime {

using GameObj = Utility::GameObj;

namespace {

constexpr int kAnyClass = 33, kUnknown = 427;  // ids of texts

bool IsWorn(const ItemData& piece) {
    const auto place = PlaceOf(piece);
    return place && (place->rid || place->bagTag == Msg::BagTag::Equipbar);
}

// Returns "兵士/术士", in red if the player has none of these classes.
std::string Classes(const ItemBase& row) {
    std::string names;
    for (const int id : row.jobLimit.data) {
        const auto* unit = id ? UnitBaseManager::instance().Find(id) : nullptr;
        if (unit) names += (names.empty() ? "" : "/") + unit->Name;
    }
    const bool isAnyone = names.empty() || std::ranges::count(row.jobLimit.data, 0);
    if (isAnyone) return CommonHelper::GetTranslate(kAnyClass);
    return Rules::FitsClass(row.itemId, Features::PlayerClass()) ? names
                                                                 : engine::Format("<color=#E37C6B>{0}</color>", names);
}

}  // namespace

std::vector<std::pair<std::string, std::string>> AttributeRanges(const EquipRow& row) {
    std::vector<std::pair<int, int64_t>> least, greatest;
    const auto read = [&](const auto& attributes) {
        for (const auto& one : attributes) {
            least.emplace_back(one.Id, one.FrontNum);
            greatest.emplace_back(one.Id, one.LastNum);
        }
    };
    if (row.Equip()) read(row.Equip()->basisAttribute.data);
    if (row.DarkGolden()) read(row.DarkGolden()->basisAttribute.data);
    std::vector<std::pair<std::string, std::string>> ranges;
    const auto from = AttributeRows(least), to = AttributeRows(greatest);
    for (size_t index = 0; index < std::min(from.size(), to.size()); ++index)
        ranges.emplace_back(from[index].Name(), from[index].Value() + "~" + to[index].Value());
    return ranges;
}

// ---- A piece of equipment

void EquipTips::Use(engine::Node* panel) {
    mPanel = panel;
    mCell.InitElem(Part("Icon"));
    mBase.Use(Part("BaseAttri"), Part("Attri"));
    mExtra.Use(Part("ExtraAttri"), Part("Extra"));
    mGems.Use(Part("Gem"), Part("Socket"));
}

void EquipTips::SetText(std::string_view name, const std::string& text, engine::Node* below) const {
    if (auto* label = GameObj::Find<engine::Text>(below ? below : mPanel.get(), name)) label->SetText(text);
}

void EquipTips::SetButton(std::string_view name, std::function<void()> action) {
    engine::Node* button = Part(name);
    GameObj::SetActive(button, action != nullptr);
    if (action) PointerListener::SetClick(button, std::move(action));
    engine::Node* buttons = Part("Btn");
    bool isAny = false;
    for (size_t index = 0; buttons && index < buttons->ChildCount(); ++index)
        isAny |= buttons->Child(index)->ActiveSelf();
    GameObj::SetActive(buttons, isAny);
}

void EquipTips::OnLock(std::function<void()> handle) { PointerListener::SetClick(Part("Lock"), std::move(handle)); }

const std::vector<int32_t>& EquipTips::SuitID() const {
    static const std::vector<int32_t> none;
    const auto* row = mPiece ? EquipRow::Find(mPiece->ID(), mPiece->Quality).Equip() : nullptr;
    return row ? row->suitIDs.ID : none;
}

void EquipTips::Show(const Item& piece, OpenBuildingType place, const Item& other) {
    mPiece = piece && piece->ItemBase ? piece : nullptr;
    GameObj::SetActive(mPanel.get(), mPiece != nullptr);
    if (!mPiece) return;
    const bool isPreview = place == OpenBuildingType::Store || !mPiece->Item;
    mData = isPreview ? nullptr : mPiece->Item->EquipData.get();
    mHasLock = mData && (place == OpenBuildingType::Bag || place == OpenBuildingType::Equip);
    ShowHead();
    ShowFacts();
    ShowBase(other);
    ShowExtra();
    ShowSpecial();
    ShowGems();
    SetText("ItemDesc", mPiece->ItemBase->description);
}

// Shows the piece's icon, name and value. An ordinary piece that nobody owns yet looks plain: its quality is unknown.
void EquipTips::ShowHead() {
    constexpr int kDarkGolden = 5;
    const EquipRow row = EquipRow::Find(mPiece->ID(), mPiece->Quality);
    const bool isPlain = !mData && row.Equip();
    mCell.RefreshByData(mPiece);
    const auto* plain = CommonHelper::GetItemImageBase(0);
    if (isPlain && plain) mCell.SetPicture(mCell.BG, "CommonImage", plain->bg);
    SetText("NameText", isPlain && plain ? engine::Format(plain->color, row.Equip()->name) : EquipName(*mPiece));
    const std::string worth = mData ? std::to_string(mData->FightVal) : CommonHelper::GetTranslate(kUnknown);
    SetText("FightText", row.Ornament() ? "" : "战力 " + worth);
    const bool isRated = mData && !row.Ornament();
    GameObj::SetActive(Part("FightTips2"), isRated);
    if (isRated) SetText("FightTips2", "初始战力 " + std::to_string(mData->InitFv));
    GameObj::SetActive(Part("DressedIn"), mData && IsWorn(*mPiece));
    GameObj::SetActive(Part("AbyssBg"), mPiece->Quality >= kDarkGolden);
}

void EquipTips::ShowFacts() {
    const EquipRow row = EquipRow::Find(mPiece->ID(), mPiece->Quality);
    SetText("EquPart", PartName(row.Part()) + " · " + Classes(*mPiece->ItemBase));
    SetText("LevelLimmit", engine::Format("需要等级 {0}", row.LevelLimit()));
    const std::string price = mData ? std::to_string(SoldPrice(*mPiece)) : CommonHelper::GetTranslate(kUnknown);
    SetText("SellText", "售价 " + price);
    GameObj::SetActive(Part("Lock"), mHasLock);
    if (!mHasLock) return;
    engine::Node* lock = Part("Lock");  // limits the search below: the piece's cell has a "LockOn", too
    GameObj::SetActive(GameObj::Find(lock, "Unlock"), !mPiece->Item->IsLock);
    GameObj::SetActive(GameObj::Find(lock, "LockOn"), mPiece->Item->IsLock);
}

void EquipTips::ShowBase(const Item& other) {
    const auto show = [this](engine::Node* line, const std::string& name, const std::string& value, int compared) {
        SetText("AttriName", name, line);
        SetText("Attri_Text", value, line);
        GameObj::SetActive(line->Find("AttriUp"), compared > 0);
        GameObj::SetActive(line->Find("AttriDown"), compared < 0);
    };
    if (mData) {
        const auto* its = other && other->Item ? other->Item->EquipData.get() : nullptr;
        const auto others = its ? AttributeRows(its->BaseAttr) : std::vector<AttributeRow>();
        mBase.Fill(AttributeRows(mData->BaseAttr), [=](engine::Node* line, const AttributeRow& row) {
            show(line, row.Name(), row.Value(), row.CompareWith(others));
        });
    } else {
        mBase.Fill(AttributeRanges(EquipRow::Find(mPiece->ID(), mPiece->Quality)),
                   [=](engine::Node* line, const auto& range) { show(line, range.first, range.second, 0); });
    }
    GameObj::SetActive(Part("BaseAttri"), mBase.Count() > 0);
}

void EquipTips::ShowExtra() {
    std::vector<std::pair<std::string, std::string>> lines;
    if (mData) {
        const auto* ornament = mPiece->Item->OrnamentData.get();
        for (const AttributeRow& row : AttributeRows(ornament ? ornament->OAttr : mData->ExtraAttr))
            lines.emplace_back(row.Name(), row.Value());
    } else {
        const auto row = EquipRow::Find(mPiece->ID(), mPiece->Quality);
        if (!row.DarkGolden()) lines.emplace_back("附加属性", "随机");
        if (!row.Ornament()) lines.emplace_back("宝石孔", "随机");
    }
    mExtra.Fill(lines, [this](engine::Node* line, const auto& text) {
        SetText("AttriName", text.first, line);
        SetText("Attri_Text", text.second, line);
    });
    GameObj::SetActive(Part("ExtraAttri"), !lines.empty());
}

void EquipTips::ShowSpecial() {
    const std::string special = SpecialSkill(*mPiece, mPiece->StrengthenLevel);
    SetText("SpecialAttri", special);
    GameObj::SetActive(Part("SpecialAttri"), !special.empty());
}

void EquipTips::ShowGems() {
    const auto sockets = mData ? mData->GemInfo : std::vector<std::shared_ptr<Msg::GemInfo>>();
    mGems.Fill(sockets, [this](engine::Node* line, const Msg::GemInfo& socket) {
        const auto* gem = socket.GemId ? GemBaseManager::instance().Find(socket.GemId) : nullptr;
        const auto* empty = GemImageBaseManager::instance().Find(socket.GemType);
        SetIcon(GameObj::Find<engine::Image>(line, "GemIcon"), EIconType::Item,
                gem     ? gem->gemSmallIcon
                : empty ? empty->small_Bg
                        : "");
        SetText("GemAttri", gem ? GemText(gem->id, socket.Attrs) : "<color=#9FB2BF>未镶嵌</color>", line);
    });
    GameObj::SetActive(Part("Gem"), !sockets.empty());
}

// ---- The suit of a piece

void SuitTips::Use(engine::Node* panel) {
    mPanel = panel;
    if (panel) mSteps.Use(panel->Find("SuitAttri"), panel->Find("Step"));
}

namespace {

const SuitEquipBase* SuitFor(const std::vector<int32_t>& suits, int64_t unitId) {
    if (unitId == 0) unitId = Features::PlayerClass();
    for (const int id : suits) {
        const auto* suit = SuitEquipBaseManager::instance().Find(id);
        if (!suit)
            Logger::LogErrorFormat("can not find SuitEquipBaseManager ID={0}", id);
        else if (suits.size() == 1 || suit->unitID == unitId)
            return suit;
    }
    return nullptr;
}

}  // namespace

void SuitTips::Show(const std::vector<int32_t>& suits, const Slots& worn, int64_t unitId) {
    const SuitEquipBase* suit = SuitFor(suits, unitId);
    GameObj::SetActive(mPanel.get(), suit != nullptr);
    if (!suit || !mPanel) return;
    if (auto* title = mPanel->Find<engine::Text>("SetTitle")) title->SetText(suit->SuitName);
    const auto count = static_cast<int32_t>(std::ranges::count_if(worn, [&](const auto& slot) {
        return slot && slot->Item && std::ranges::count(suit->EquipID.ID, slot->Item->ItemId) > 0;
    }));
    struct Step {
        const SuitAttributeBase* gives;
        int32_t needed;
    };
    std::vector<Step> steps;
    for (size_t index = 0; index < std::min(suit->SuitAttr.AttrID.size(), suit->SuitNum.Num.size()); ++index)
        if (const auto* gives = SuitAttributeBaseManager::instance().Find(suit->SuitAttr.AttrID[index]))
            steps.push_back({gives, suit->SuitNum.Num[index]});
    mSteps.Fill(steps, [count](engine::Node* row, const Step& step) {
        constexpr int kPieces = 31084;
        const auto set = [&](const char* name, const std::string& text) {
            GameObj::SetActive(row->Find(name), !text.empty());
            if (auto* label = row->Find<engine::Text>(name)) label->SetText(ColourEffect(text, count >= step.needed));
        };
        const std::string held = engine::Format("({0}/{1})", std::min(count, step.needed), step.needed);
        set("AttriName", CommonHelper::Format(kPieces, step.needed, held));
        const auto& attributes = step.gives->baseAttribute.data;
        const auto* first = attributes.empty() ? nullptr : &attributes.front();
        set("Effect1Attri",
            first ? AttributeRow{.type = first->Id}.Name() + " +" + Rules::Percent(first->Num) : std::string());
        set("ItemDesc", step.gives->description);
    });
}

}  // namespace VurHotfixRunTime
