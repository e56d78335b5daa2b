#pragma once
#include "world/units/PoAttachGoBase.h"

struct CropBase;

namespace engine {
class Slider;
class SpriteRenderer;
class Text;
}  // namespace engine
namespace Msg {
struct FarmLandInfo;
}

namespace VurHotfixRunTime {

// A plot of the farm: shows the crop, what the player may do there, and below it how long the crop still grows.
class HudLandTimer final : public PoAttachGoBase {
public:
    EABType ResType() const override { return EABType::Farm; }
    std::string ResName() const override { return "CropGrowth"; }
    bool IsLoadResAsync() const override { return false; }
    void OnUnspawn() override;

    void InitInfo(engine::Node* plot, int index);
    // Called when another farm is shown: shows its plot without effects.
    void Show();
    // Shows the plot as it is now. Plays an effect if the crop was watered or harvested since the last call.
    void Refresh();
    void OperState();
    void Update(float seconds);  // called about once a second

    int Index() const { return mLandeIndex; }
    engine::Node* Land() const { return mLand; }
    const Msg::FarmLandInfo* LandInfo() const { return mLandInfo.get(); }

protected:
    void OnResLoaded() override;

private:
    enum class CropStage { Seed, GrowUp, Mature };
    enum Effect { None = 0, Gain = 5, Watering = 6 };  // ids in UIEffectBase
    CropStage Stage() const;
    std::string ResidueTime() const;
    float Grown() const;  // how far the crop has grown, 0 to 1
    void ShowPicture(const char* node, bool shown, const std::string& picture);
    void ShowTime();
    void ShowWaterButton(bool isButton);
    void Play(Effect effect, const char* place) const;

    engine::Ref<engine::Node> mLand;
    int mLandeIndex = -1;
    std::shared_ptr<const Msg::FarmLandInfo> mLandInfo;
    const ::CropBase* mCropBase = nullptr;
    CropStage mCropStage = CropStage::Seed;
    bool mWaterVisible = false, mAlternate = true;
    float mDeltaTime = 0;
};

}  // namespace VurHotfixRunTime
