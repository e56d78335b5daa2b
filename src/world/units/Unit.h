#pragma once
#include "engine/Node.h"
#include "framework/assets/HeldBundle.h"
#include "framework/objects/Entity.h"
#include "world/units/SortOrder.h"
#include "world/units/UnitTypes.h"

struct UnitBase;

namespace engine {
class SpriteRenderer;
}
namespace Msg {
struct AlterValue;
struct AttriData;
struct BattlePetData;
struct UnitAttr;
}  // namespace Msg

namespace VurHotfixRunTime {

class DieAnimation;
class UnitAnimationComponent;
class UnitBuffComponent;
class UnitEffectComponent;
class UnitHudFlagComponent;
class UnitHudInfoComponent;
class UnitHudPopupComponent;
class UnitMoveComponent;

// One character on a map or in a fight: its figure, its data, and components that animate it, move it and show what
// happens to it. Make one with UnitHelper. It leaves the scene when it is disposed, or when nobody keeps it.
// WindowExtendCreateUnit makes the figures in windows.
class Unit : public Entity {
public:
    Unit();

    // ---- Ids: the top four bits of a unit's id are the number of its skin, 0 for none.
    static constexpr uint32_t GetUnitID(uint32_t id) { return id & 0x0FFFFFFF; }
    static constexpr uint8_t SkinID(uint32_t id) { return static_cast<uint8_t>(id >> 28); }
    static constexpr uint32_t PutSkinID(uint32_t id, uint32_t skin) { return id | skin << 28; }
    // Returns the name of the unit's bundle: "101", in its second skin "101_2".
    static std::string GetBundleName(uint32_t id);

    // ---- Beginning and end of a unit
    void Awake(int64_t uuid, uint32_t unitID, bool isUiUnit = false) { InnerInit(unitID, uuid, isUiUnit); }
    virtual void InitAttribute(const std::string& name, int level, const Msg::UnitAttr* unitAttr, int topGrade = 0,
                               bool isTransfer = false);
    void SetDead();
    void Dispose() override;

    // ---- The unit's identity
    int64_t UUID() const { return mUUID; }
    uint32_t UnitID() const { return mUnitID; }
    uint32_t PackedID() const { return mSkinID; }  // the unit's id with its skin
    const UnitBase* GetUnitBase() const { return mUnitBase; }
    EUnitType UnitType() const;
    const std::string& Name() const { return mName; }
    int Level() const { return mLevel; }
    int TopGrade() const { return mTopGrade; }
    bool IsTransfer() const { return mIsTransfer; }  // true for the heir of an earlier life
    bool IsUiUnit() const { return mIsUiUnit; }
    bool IsDead() const { return mIsDead; }
    engine::Vec2 Bounding() const { return mBounding; }  // size of the unit's body in world units

    // ---- The unit's attributes
    Msg::UnitAttr& UnitAttrib() const { return *mUnitAttrib; }
    void AlterAttributeValue(const Msg::AlterValue* alterValue);
    void AlterOneAttrValue(const Msg::AttriData* attrData);

    // ---- The unit's looks
    virtual int Order() const { return mOrder; }
    virtual void SetOrder(int order);
    virtual engine::Color Color() const { return mColor; }
    virtual void SetColor(engine::Color color);
    bool FlipX() const { return mFlipX; }
    void SetFlipX(bool flip);
    bool Visible() const { return mVisible; }
    void SetVisible(bool visible);
    // Shows a still pose of the model (isAction), or loops a clip of the skeleton. A timeScale of 1 plays the clip in
    // game time, any other value in real time.
    virtual void PlayAnimation(const std::string& animationName, bool isAction = true, float timeScale = 1);
    // Plays a clip that moves the whole figure, such as "E_Dying", or ends it.
    void PlayAmAnimation(const std::string& animationName, bool play);
    virtual void AddPet(const Msg::BattlePetData& petData);

    // ---- The unit's place
    engine::Node* Transform() const { return mRoot; }  // null once the unit was disposed
    engine::Vec3 Position() const { return mRoot ? mRoot->LocalPosition() : engine::Vec3{}; }
    void SetLocalPostion(engine::Vec3 position);
    void SetLocalPositionX(float x);

    // ---- Nodes of the model; null when the model lacks them
    engine::Node* AnimationNode() const { return mAnimationNode; }  // the node that carries the skeleton
    engine::Node* ActionNode() const { return mActionNode; }
    engine::Node* GetActionGo(const std::string& actionName) const;
    engine::Node* HudNode() const { return mHudNode; }
    engine::Node* HudTopNode() const { return mHudTopNode; }        // the node where popups begin
    engine::Node* HudButtomNode() const { return mHudButtomNode; }  // the node of name plate, marker and pets
    engine::Node* EffectNode() const { return mEffectNode; }
    engine::Node* TouchNodeGo() const { return mModel; }  // the node that touches hit
    engine::Node* EntityObject() const { return mModel; }

    // ---- Components; null when missing. A corpse has no skeleton, a figure in a window has nothing but a skeleton.
    UnitAnimationComponent* AnimationComponent() const;
    UnitMoveComponent* MoveComponent() const;
    UnitHudFlagComponent* HudFlagComponent() const;
    UnitHudInfoComponent* HudInfoComponent() const;
    UnitHudPopupComponent* HudPopupComponent() const;
    UnitEffectComponent* EffectComponent() const;
    UnitBuffComponent* BuffComponent() const;
    void AddHudInfoComponent(EHudInfoType type);

protected:
    virtual void InnerInit(uint32_t unitID, int64_t uuid, bool isUiUnit);

private:
    struct Action {
        std::string name;
        engine::Ref<engine::Node> node;
        engine::Ref<engine::SpriteRenderer> picture;
    };
    void LoadModel(const std::string& name);
    void AddComponents();
    const Action* FindAction(const std::string& name) const;

    uint32_t mUnitID = 0, mSkinID = 0;
    int64_t mUUID = 0;
    const UnitBase* mUnitBase = nullptr;
    std::string mName;
    int mLevel = 0, mTopGrade = 0, mOrder = 0;
    bool mIsTransfer = false, mIsUiUnit = false, mIsDead = false, mFlipX = false, mVisible = true;
    engine::Vec2 mBounding;
    engine::Color mColor;
    std::shared_ptr<Msg::UnitAttr> mUnitAttrib;

    engine::Ref<engine::Node> mRoot, mModel, mAnimationNode, mActionNode, mHudNode, mHudTopNode, mHudButtomNode,
        mEffectNode;
    HeldBundle mModelBundle;
    std::vector<Action> mActions;
    bool mIsShowStaticAction = false;
    engine::Ref<engine::Node> mCurrActionGO;
    engine::Ref<engine::SpriteRenderer> mCurrActionSpr;
    engine::Ref<DieAnimation> mArticuloMortisAnimation;
};

}  // namespace VurHotfixRunTime
