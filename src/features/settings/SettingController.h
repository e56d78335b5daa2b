#pragma once
#include "framework/ControllerBase.h"

namespace Msg {
struct ChatSetting;
struct OtherSetting;
struct RetinueSetting;
struct TipsSetting;
enum class SettingModule : int32_t;
}  // namespace Msg

namespace VurHotfixRunTime {

// The player's settings that the server keeps: chat channels that are heard, and questions silenced for a time.
class SettingController final : public VurHotfixFramework::ControllerBase {
public:
    // Keys of questions that the player can silence. Keys without a name here work, too.
    enum Setting {
        None = 0,
        ShopTip = 1,
        FarmTip = 2,
        Retinue = 3,
        Summon = 4,
        SkipGuide = 5,
        SummonForGold = 6,
        ShopTipForGold = 7
    };

    void ReqSettingInfo();
    // Sends only the record that belongs to the module.
    void ReqSetting(Msg::SettingModule module, std::shared_ptr<Msg::ChatSetting> chatSetting = {},
                    std::shared_ptr<Msg::TipsSetting> tipsSetting = {},
                    std::shared_ptr<Msg::RetinueSetting> retinueSetting = {});
    // Keeps the game from asking this question again before midnight; the one whether to skip the guide, for a year.
    void ReqSetting(int key);

    // Whether the question is to be asked.
    bool TipState(int key);
    // Whether the stored settings for this question are still valid.
    bool TipsSetRefreshTimer(int key) const;

    // The settings as last received; null until then. To change a setting, edit the record in place and send it.
    const std::shared_ptr<Msg::ChatSetting>& ChatSetting() const { return mChatSetting; }
    const std::shared_ptr<Msg::TipsSetting>& TipsSetting() const { return mTipsSetting; }
    const std::shared_ptr<Msg::RetinueSetting>& RetinueSetting() const { return mRetinueSetting; }
    Msg::OtherSetting& OtherSetting();

    void Reset() override;

private:
    struct Replies;
    void SetOther(const std::shared_ptr<Msg::OtherSetting>& other);

    std::shared_ptr<Msg::ChatSetting> mChatSetting;
    std::shared_ptr<Msg::TipsSetting> mTipsSetting;
    std::shared_ptr<Msg::RetinueSetting> mRetinueSetting;
    std::shared_ptr<Msg::OtherSetting> mOtherSetting;
};

}  // namespace VurHotfixRunTime
