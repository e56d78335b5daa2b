#pragma once
#include "features/friends/StartTalk.h"
#include "ui/tips/TipsBase.h"

namespace VurHotfixRunTime {

// What can be done with another player: a small card of buttons beside the place where he was touched. Its windows say
// which of their buttons do what; a button closes the card.
//
//   class ChatInfoWnd final : public PersonCard {
//       void AfterInit() override {
//           PersonCard::AfterInit();
//           Use({.view = "Button_Info", .befriend = "Button_AddFri"});
//           Offer("Button_Report", [this] { Report(Person().id); });      // whatever else
//       }
//       void AfterShow() override { ShowCard(PersonInfo::Of(*mMember), mTouched); }
//   };
class PersonCard : public TipsBase {
protected:
    struct Buttons {
        const char *view = nullptr, *befriend = nullptr;
        const char *talk = nullptr, *invite = nullptr;  // into the player's own team
    };
    void Use(const Buttons& buttons);
    void Offer(std::string_view button, std::function<void()> deed);
    // Buttons that make no sense with him stay hidden; those of Offer are up to the window, before this. A follower,
    // whom nobody can befriend, has the id 0.
    void ShowCard(PersonInfo person, engine::Node* touched);
    const PersonInfo& Person() const { return mPerson; }
    void BeforeClose() override { mTalk.Cancel(); }

private:
    Buttons mButtons;
    PersonInfo mPerson;
    StartTalk mTalk{this};
};

}  // namespace VurHotfixRunTime
