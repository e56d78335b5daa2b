#pragma once
#include "engine/Object.h"
#include "framework/ControllerBase.h"
#include "framework/Records.h"

namespace engine {
class Node;
}

namespace Msg {
struct StoryCost;
struct StoryInfo;
struct StoryStep;
}  // namespace Msg

namespace VurHotfixRunTime {

// Keeps the stories that the player has bought in the tavern, the prices of the next ones, and the story of his run.
class GossipController final : public VurHotfixFramework::ControllerBase {
public:
    void Reset() override;

    const RecordList<Msg::StoryInfo>& Stories() const { return m_storyInfos; }
    // The people in the tavern. StoryStep tells how many stories a teller has sold; null until the list has come.
    enum Kind { Copper = 1, Gold = 2, Divination = 3 };  // two sell stories, one foretells how they end
    const Msg::StoryStep* StoryStep(int kind) const {
        return (kind == Copper ? m_storyStepCopper : m_storyStepGold).get();
    }
    const Msg::StoryCost& Cost(int kind) const;  // price of the next story, or of a divination; ItemNum 0: free

    // Returns whether the story's end is unknown: neither foretold nor reached.
    static bool IsOpen(const Msg::StoryInfo& story);
    bool CanDivine() const {
        return std::ranges::any_of(m_storyInfos, [](auto& story) { return IsOpen(*story); });
    }

    void ReqStoryListInfo();
    void ReqStoryGet(int kind);
    void ReqStoryDivination(int id);

    // ---- The story of the current run
    int StoryId() const { return m_id; }
    bool IsStoryFinished() const { return m_flag == Finished; }
    void Trigger() const;                    // called when a run has begun: tells the player if it has a story
    void BottonState(engine::Node* button);  // shows this button while the run has a story
    void Clear();                            // called when the run is over: forgets its story

private:
    enum Flag { NoStory = 0, Running = 1, Finished = 2 };

    struct Replies;
    void CheckBubble() const;
    int IndexOf(int id) const;

    RecordList<Msg::StoryInfo> m_storyInfos;
    std::shared_ptr<const Msg::StoryStep> m_storyStepCopper, m_storyStepGold;
    std::shared_ptr<const Msg::StoryCost> m_divinationCost;
    int m_flag = NoStory, m_id = 0;
    engine::Ref<engine::Node> m_button;
};

}  // namespace VurHotfixRunTime
