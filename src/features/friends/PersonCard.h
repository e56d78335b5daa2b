#pragma once
#include "features/friends/StartTalk.h"
#include "ui/tips/TipsBase.h"

namespace VurHotfixRunTime {

// A small card of buttons beside a touched player: what can be done with him. The windows that derive from this class
// say which of their buttons do what; each button closes the card.
//
//   class ChatInfoWnd final : public PersonCard {
//       void AfterInit() override {
//           PersonCard::AfterInit();
//           Use({.view = "Button_Info", .befriend = "Button_AddFri"});
//           BindButton("Button_Report", [this] { Report(Person().id); });      // any further button
//       }
//       void AfterShow() override { ShowCard(PersonInfo::Of(*mMember), mTouched); }
//   };
class PersonCard : public TipsBase {
protected:
    struct Buttons {
        const char *view = nullptr, *befriend = nullptr;
        const char *talk = nullptr, *invite = nullptr;  // invite: into the player's own team
    };
    void Use(const Buttons& buttons);
    void BindButton(std::string_view button, std::function<void()> deed);
    // Shows the card beside the touched node. Hides the buttons to befriend or to invite if the player cannot do that
    // with this person; a follower has the id 0. The window itself shows or hides further buttons before this call.
    void ShowCard(PersonInfo person, engine::Node* touched);
    const PersonInfo& Person() const { return mPerson; }
    void BeforeClose() override { mTalk.Cancel(); }

private:
    Buttons mButtons;
    PersonInfo mPerson;
    StartTalk mTalk{this};
};

}  // namespace VurHotfixRunTime
