#pragma once
#include "standard.h"

namespace Msg {
struct GemInfo;
struct Slot;
}  // namespace Msg

namespace engine {
class Node;
class RectTransform;
}  // namespace engine

namespace VurHotfixRunTime {

class ItemData;

// The kind of screen that a tip is opened from: it decides on the tip's buttons and words.
enum class OpenBuildingType {
    Bag = 0,
    Equip = 1,
    Role = 2,
    SKill = 3,
    Store = 4,
    Guild = 5,
    FightMainSKill = 6,
    RewardWnd = 7,
    GuildDevote = 8,
    Retinue = 9,
    RetinueStar = 10,
    Restaurant = 11,
    Infinite = 12,
};

using TipsAction = std::function<void()>;  // none: the tip has no such button

// How an equipment tip compares a piece with what it would replace, and what its buttons do.
struct EquipCompared {
    std::shared_ptr<ItemData> comparedData;
    TipsAction putOn, putOut, forging, sell;
    std::vector<std::shared_ptr<Msg::Slot>> slots;  // the pieces of the unit whose equipment is compared
    int64_t unitId = 0;                             // the player or a follower
    bool comparison = true;
};

// Opens the tip of what the player touched: an item, a skill, a monster. The tip stands beside the node aimsObj.
//
//   TipsHelper::ShowTips(cell, item);                                  // whatever the item is, without buttons
//   TipsHelper::ShowItemTips(cell, item, OpenBuildingType::Bag, [this] { Use(); });
class TipsHelper {
public:
    using Item = std::shared_ptr<ItemData>;

    // Opens the tip that fits the kind of item, for any cell of rewards and lists. For equipment the kind of screen is
    // RewardWnd when the server sent the very piece, otherwise Store.
    static void ShowTips(engine::Node* aimsObj, const Item& itemData);

    static void ShowEquipTips(engine::Node* aimsObj, const Item& itemData, OpenBuildingType OpType,
                              EquipCompared compared = {});
    static void ShowEquipComparisonTips(engine::Node* aimsObj, const Item& itemData, OpenBuildingType OpType,
                                        const Item& comparedData, std::vector<std::shared_ptr<Msg::Slot>> slots,
                                        int64_t unitId);
    static void ShowEquipOrItemTips(engine::Node* aimsObj, const Item& itemData, OpenBuildingType OpType);
    static void ShowItemTips(engine::Node* aimsObj, const Item& itemData, OpenBuildingType OpType,
                             TipsAction useAction = {}, TipsAction sellAction = {});
    static void ShowEquipGemTips(engine::Node* aimsObj, const Item& itemData, OpenBuildingType OpType,
                                 const std::shared_ptr<Msg::GemInfo>& gemInfo, TipsAction useAction = {},
                                 TipsAction sellAction = {});
    static void ShowGemMixTips(engine::Node* aimsObj, const Item& itemData, OpenBuildingType OpType,
                               TipsAction sureAct = {});
    static void ShowTreasureTips(engine::Node* aimsObj, const Item& itemData, OpenBuildingType OpType,
                                 TipsAction sureAct = {});
    static void ShowSkillTips(engine::Node* aimsObj, int skillID, int skillLV, OpenBuildingType OpType);
    static void ShowMonsterTips(engine::Node* aimsObj, int monsterID, int monsterLevel, OpenBuildingType OpType);

    // Puts a tip beside the touched node, opening towards the middle of the screen and inside it.
    static void AnchorPosition(engine::RectTransform* tipsObj, engine::Node* aimsObj);
};

// The tip windows of the features above derive from these classes and WindowBase. They are found by their names:
//
//   class TipsItemWnd final : public WindowBase, public IItemTips { ... };
//   static const auto sType = Describe<TipsItemWnd, WindowBase>();
class IItemTips {  // implemented by TipsItemWnd
public:
    virtual ~IItemTips() = default;
    virtual void InitData(std::shared_ptr<ItemData> itemData, OpenBuildingType OpType, engine::Node* aimsObj) = 0;
    virtual void SetTipsPos() = 0;
    virtual void SetBtnCallBack(TipsAction use, TipsAction sell) = 0;
    virtual void SetGemTips(const Msg::GemInfo& gemInfo) = 0;
};
class ISureTips {  // implemented by TipsGemWnd and TipsTreasureWnd
public:
    virtual ~ISureTips() = default;
    virtual void InitData(std::shared_ptr<ItemData> itemData, OpenBuildingType OpType, engine::Node* aimsObj) = 0;
    virtual void SetTipsPos() = 0;
    virtual void SetBtnCallBack(TipsAction sureAct) = 0;
};
class IEquipTips {  // implemented by Tips_EquipWnd
public:
    virtual ~IEquipTips() = default;
    virtual void InitData(std::shared_ptr<ItemData> itemData, OpenBuildingType OpType, engine::Node* aimsObj) = 0;
    virtual void SetEquipCompared(EquipCompared compared) = 0;
    virtual void SetEquipComparison(std::shared_ptr<ItemData> comparedData,
                                    std::vector<std::shared_ptr<Msg::Slot>> slots, int64_t unitId, bool replace) = 0;
};
class ISkillTips {  // implemented by TipsFightSkillWnd
public:
    virtual ~ISkillTips() = default;
    virtual void InitData(OpenBuildingType OpType) = 0;
    virtual void SetSkill(int skillID, int skillLV) = 0;
    virtual void SetTipsPos(engine::Node* aimsObj) = 0;
};

}  // namespace VurHotfixRunTime
