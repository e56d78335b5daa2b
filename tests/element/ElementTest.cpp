#include <gmock/gmock.h>
#include <malloc.h>

#include <ctime>
#include <nlohmann/json.hpp>

#include "element/core/AssetVariables.h"
#include "element/core/ElementFile.h"
#include "element/core/ElementState.h"
#include "element/core/Entity.h"
#include "element/core/Model.h"
#include "engine/FrameLoop.h"
#include "engine/system/Input.h"
#include "startup/log/Logger.h"

namespace ElementFramework {

namespace {

using nlohmann::json;
using testing::ElementsAre, testing::HasSubstr;

std::string sSteps;  // what the nodes did, in order

// A node that writes down its steps: "(" start, its name for each update, ")" exit, "." the element's end. Its updates
// return the Results one by one. At the step that Breaks names, it throws.
class Say final : public Node {
public:
    Say() { ++sAlive; }
    ~Say() override { --sAlive; }
    static inline int sAlive = 0;

    void OnWake() override { Speak("wake"); }
    void OnStart() override {
        sSteps += "(";
        Speak("start");
    }
    int OnUpdate() override {
        sSteps += name;
        Speak("update");
        std::istringstream all(Results);
        int result = 1;
        for (size_t turn = 0; turn <= mTurn && all >> result; ++turn) {
        }
        ++mTurn;
        return result;
    }
    void OnExit() override {
        sSteps += ")";
        Speak("exit");
    }
    void OnElementExit() override {
        Node::OnElementExit();
        sSteps += ".";
        Speak("end");
    }
    std::string Results, Breaks;

private:
    void Speak(std::string_view step) const {
        if (Breaks == step) throw std::runtime_error("no voice");
    }
    size_t mTurn = 0;
};
const auto sSay = VurHotfixFramework::Describe<Say, Node>("ElementFramework.Say")
                      .Field("Results", &Say::Results)
                      .Field("Breaks", &Say::Breaks);

json Make(const std::string& type, json values = json::object()) {
    return {{"type", "ElementFramework." + type}, {"value", std::move(values)}};
}
template <class... Items>
json Of(const Items&... items) {
    json list = json::array();
    (list.push_back(items), ...);
    return list;
}
json Voice(const std::string& name, const std::string& results = "1") {
    return Make("Say", {{"name", name}, {"Results", results}});
}
json Mute(const std::string& name, const std::string& step) {
    return Make("Say", {{"name", name}, {"Results", "1"}, {"Breaks", step}});
}
json Flag(bool on) { return Make("BoolVar", {{"mValue", on}}); }
json State(json nodes, int id = 1, json transitions = json::array()) {
    return Make("ElementState", {{"InstanceID", id}, {"m_Nodes", nodes}, {"mTransition", transitions}});
}

void Load(const json& elements) {
    const json file{{"type", "List"}, {"value", elements}};
    ElementFile::LoadPacked(ElementFile::Pack(file.dump()));
}

class Elements : public testing::Test {
protected:
    void SetUp() override { sSteps.clear(); }

    // Loads an element of one state with these nodes, and returns the element's id.
    int Add(json nodes = Of(), json values = json::object()) {
        values["InstanceID"] = ++sLast;
        values["mState"] = Of(State(std::move(nodes)));
        Load(Of(Make("Element", values)));
        return sLast;
    }
    std::string Steps(int updates = 1) {
        while (updates-- > 0) {
            entity.OnUpdate();
            sSteps += "|";
        }
        return std::exchange(sSteps, {});
    }
    std::vector<int> Present() const {
        std::vector<int> ids;
        for (const auto& element : entity.Elements()) ids.push_back(element->OriginalID);
        return ids;
    }

    static inline int sLast = 100;
    Entity entity;
};

// ---- Composites: what happens in each update

struct Case {
    const char* type;
    json children;
    const char* steps;
    bool finish = false;
};

class Composite : public Elements, public testing::WithParamInterface<Case> {};

TEST_P(Composite, RunsItsChildren) {
    const Case& one = GetParam();
    json node = Make(one.type, {{"childs", one.children}, {"FinishEvent", Flag(one.finish)}});
    entity.AttachElement(Add(Of(Make("Sequence", {{"childs", Of(node, Voice("!", "0"))}}))));
    EXPECT_EQ(Steps(4), one.steps) << one.type;
}

INSTANTIATE_TEST_SUITE_P(
    All, Composite,
    testing::Values(Case{"Sequence", Of(Voice("a"), Voice("b")), "(a|(b||(!|"},
                    Case{"Sequence", Of(Voice("a"), Voice("b")), "(a)|(b)||(!|", true},
                    Case{"Sequence", Of(Voice("a", "2"), Voice("b"), Voice("c", "0")), "(a|(c|c|c|"},
                    Case{"Sequence", Of(Voice("a", "-1")), "(a||(!|!|"},
                    Case{"Parallel", Of(Voice("a"), Voice("b", "0 0 1")), "(a(b|b|b|(!|"},
                    Case{"ParallelOr", Of(Voice("a", "0 1"), Voice("b", "0")), "(a(b|ab|(!|!|"},
                    Case{"ParallelSelect", Of(Voice("a"), Voice("b", "0 1"), Voice("c")), "(a(b|b(c|(!|!|"},
                    Case{"Select", Of(Voice("a"), Voice("b", "0")), "(a)(b)|(a)(b)|(a)(b)|(a)(b)|"},
                    Case{"UpdateBase", Of(Voice("a")), "(a||(!|!|"}));

TEST_F(Elements, ASelectionThatTurnsInCirclesEndsItsUpdate) {
    entity.AttachElement(Add(Of(Make("ParallelSelect", {{"childs", Of(Voice("a"), Voice("b", "-1"))}}))));
    EXPECT_EQ(std::ranges::count(Steps(), 'a'), 500);
}

TEST_F(Elements, APauseKeepsEverythingWhereItIs) {
    entity.AttachElement(Add(Of(Make("Sequence", {{"childs", Of(Voice("a"))}, {"isPause", Flag(true)}}))));
    EXPECT_EQ(Steps(2), "||");
}

// A parent may go on updating a finished sequence: this updates the children again, but doesn't start them.
TEST_F(Elements, AFinishedSequenceDoesNotStartItsChildrenAgain) {
    const auto number = [](int value) { return Make("IntVar", {{"mValue", value}}); };
    const json stay = Of(Make("Vartable", {{"Form", number(1)}, {"To", number(0)}}));
    const json once = Make("Sequence", {{"childs", Of(Voice("a"))}, {"FinishEvent", Flag(true)}});
    entity.AttachElement(Add(Of(Make("Convert", {{"childs", Of(once)}, {"FormTo", stay}}))));
    EXPECT_EQ(Steps(4), "(a)||a)||");
}

TEST_F(Elements, ResultsAreTranslated) {
    const auto number = [](int value) { return Make("IntVar", {{"mValue", value}}); };
    const json table = Of(Make("Vartable", {{"Form", number(0)}, {"To", number(2)}}));
    entity.AttachElement(
        Add(Of(Make("Convert", {{"childs", Of(Voice("a", "0"))}, {"FormTo", table}}), Voice("b"), Voice("c", "0"))));
    EXPECT_EQ(Steps(2), "(a|(c|");
}

// ---- States of an element

TEST_F(Elements, GoOnToTheStateWhoseConditionsHold) {
    const json on = Make("Transition", {{"Conditions", Of(Voice("?", "0 1"), Voice("!"))}, {"Destination", 2}});
    Load(Of(Make("Element", {{"InstanceID", 7},
                             {"mState", Of(State(Of(Voice("a", "0")), 1, Of(on)), State(Of(Voice("b", "0")), 2))}})));
    entity.AttachElement(7);
    EXPECT_EQ(Steps(4), "(((a?!|a?!|)))(b|b|");
}

// ---- Several elements at once

TEST_F(Elements, ComeAndGoBetweenUpdates) {
    const auto first = entity.AttachElement(Add(Of(Voice("a", "0"))));
    const auto second = entity.AttachElement(Add(Of(Voice("b", "0"))));
    std::vector<int> heard;
    const Hook one = first->EventOnAdd.Add([&](Element& newcomer) { heard.push_back(newcomer.OriginalID); });
    const Hook other = second->EventOnAdd.Add([&](Element& newcomer) { heard.push_back(newcomer.OriginalID); });
    EXPECT_EQ(Steps(), "(a(b|");
    EXPECT_THAT(heard, ElementsAre(second->OriginalID)) << "the first was there before";
    entity.DetachElement(*first);
    EXPECT_EQ(Steps(), ".b|");
    EXPECT_THAT(Present(), ElementsAre(second->OriginalID));
}

TEST_F(Elements, PoliciesDecideWhoStays) {
    const int a = Add(Of()), b = Add(Of(), {{"GroupName", "B"}});
    const json listed = Of(Make("ElementVar", {{"ElementID", a}}));
    const auto stay = [&](const std::string& policy, const json& filter, std::vector<int> coming) {
        Entity place;
        const int holder =
            Add(Of(), {{"mPolicy", Of(Make(policy, filter.is_null() ? json::object() : json{{"Filter", filter}}))}});
        place.AttachElement(holder);
        place.OnUpdate();
        for (const int id : coming) place.AttachElement(id);
        place.OnUpdate();
        std::string present;
        for (const auto& element : place.Elements())
            present += element->OriginalID == holder ? "h" : element->OriginalID == a ? "a" : "b";
        return present;
    };
    EXPECT_EQ(stay("FilterAll", nullptr, {a, b}), "h");
    EXPECT_EQ(stay("FilterElemnt", listed, {a, b}), "hb");
    EXPECT_EQ(stay("FilterGroup", Of(Make("GroupVar", {{"GroupName", "B"}})), {a, b}), "ha");
    EXPECT_EQ(stay("DiscardFilter", listed, {b, a}), "ba");
}

TEST_F(Elements, LeaveWithTheLastOneTheyDependOn) {
    const int a = Add(Of());
    const json listed = Of(Make("ElementVar", {{"ElementID", a}}));
    const int holder = Add(Of(), {{"mPolicy", Of(Make("DependFilter", {{"Filter", listed}}))}});
    const auto one = entity.AttachElement(a), other = entity.AttachElement(a);
    entity.AttachElement(holder);
    entity.OnUpdate();
    entity.DetachElement(*one);
    entity.OnUpdate();
    EXPECT_THAT(Present(), ElementsAre(a, holder));
    entity.DetachElement(*other);
    entity.OnUpdate();
    EXPECT_THAT(Present(), ElementsAre());
}

TEST_F(Elements, AnErrorEndsOneUpdateOfOneElement) {
    entity.AttachElement(Add(Of(Make("Sequence", {{"childs", Of(Mute("a", "update"))}}))));
    entity.AttachElement(Add(Of(Voice("b", "0"))));
    EXPECT_EQ(Steps(2), "(a(b|ab|");
}

struct Errors final : IBaseLogger {
    void Log(const std::string&) override {}
    void LogWarning(const std::string&) override {}
    void LogError(const std::string& line) override { lines.push_back(line); }
    std::vector<std::string> lines;
};

// A node that fails at any step leaves one line in the log, and the other elements play on.
TEST_F(Elements, EveryFailureIsToldOnceAndHindersNobody) {
    const json on = Make("Transition", {{"Conditions", Of(Voice("?"))}, {"Destination", 2}});
    for (const char* step : {"wake", "start", "update", "exit", "end"}) {
        const auto errors = std::make_shared<Errors>();
        Logger::AddLogger(errors);
        const bool isLeft = std::string_view(step) == "exit";  // the exit comes with the change to another state
        Load(Of(Make("Element", {{"InstanceID", 7},
                                 {"mState", Of(State(Of(Mute("a", step)), 1, isLeft ? Of(on) : Of()),
                                               State(Of(Voice("c", "0")), 2))}})));
        Entity place;
        const auto broken = place.AttachElement(7);
        place.AttachElement(Add(Of(Voice("b", "0"))));
        for (int update = 0; update < 5; ++update) place.OnUpdate();
        place.DetachElement(*broken);
        place.OnUpdate();
        sSteps.clear();
        place.OnUpdate();
        EXPECT_EQ(sSteps, "b") << step;
        EXPECT_EQ(place.Elements().size(), 1u) << step;
        EXPECT_THAT(errors->lines, ElementsAre(HasSubstr("no voice=>a<-"))) << step;
        Logger::RemoveLogger(errors);
    }
}

// If a condition fails at its start, the composites after it aren't started: their first update starts them.
TEST_F(Elements, AConditionThatCannotBeginHoldsUpNobody) {
    const json hold = Make("Parallel", {{"childs", Of(Voice("x", "0"))}});
    for (const json& behind : {hold, Make("Sequence", {{"childs", Of(Voice("x", "0"))}})}) {
        const json on = Make("Transition", {{"Conditions", Of(Mute("?", "start"), behind)}, {"Destination", 2}});
        const json last = Make("Transition", {{"Conditions", Of(behind)}, {"Destination", 2}});
        Load(Of(Make("Element", {{"InstanceID", 8}, {"mState", Of(State(Of(), 1, Of(last, on)))}})));
        Entity place;
        place.AttachElement(8);
        for (int update = 0; update < 5; ++update) place.OnUpdate();
        EXPECT_THAT(sSteps, HasSubstr("x"));
    }
}

// Some hosts live as long as the game: elements that come and go must leave nothing in them.
TEST_F(Elements, ManyLivesLeaveNothingBehind) {
    const json listed = Of(Make("ElementVar", {{"ElementID", Add(Of())}}));
    const json all =
        Of(Make("Model", {{"childs", Of(Make("CreateEnity"), Voice("a", "0"))}}),
           Make("LateUpdate", {{"childs", Of(Voice("b", "0"))}}), Make("OnAddEvent", {{"element", listed[0]}}));
    const int id =
        Add(Of(Make("Parallel", {{"childs", all}})), {{"mPolicy", Of(Make("DependFilter", {{"Filter", listed}}))}});
    const auto host = std::make_shared<Entity>();
    const auto witness = host->AttachElement(Add(Of()));
    const auto live = [&](int lives) {
        while (lives-- > 0) {
            const auto element = host->AttachElement(id);
            for (int update = 0; update < 3; ++update) host->OnUpdate();
            host->DetachElement(*element);
            host->OnUpdate();
            sSteps.clear();
        }
        return mallinfo2().uordblks;
    };
    const size_t before = live(1000), after = live(9000);
    EXPECT_LT(after, before + 10'000);
    EXPECT_EQ(Say::sAlive, 0);
    EXPECT_EQ(host->Elements().size(), 1u);
    EXPECT_TRUE(host->LateUpdate.Empty() && host->FixedUpdate.Empty() && host->Ends.Empty());
    EXPECT_TRUE(witness->EventOnAdd.Empty() && witness->EventOnRemove.Empty());
    EXPECT_THROW(Model::Current(*host), std::runtime_error);
}

TEST(TargetErrors, NameTheNodeAndWhatHoldsIt) {
    Load(Of(Make("Element", {{"InstanceID", 77},
                             {"mState", Of(State(Of(Make("Sequence", {{"childs", Of(Mute("a", "update"))}}))))}})));
    const auto state = Element::Instantiate(77);
    state->OnEnter(nullptr);
    try {
        state->OnUpdate();
        FAIL();
    } catch (const TargetException& error) {
        EXPECT_STREQ(error.what(), "no voice=>a<-Sequence<-ElementState<-Element");
    }
}

// ---- Hooks end with the element that set them

TEST_F(Elements, WorkInAnotherStageUntilTheyLeave) {
    const auto element = entity.AttachElement(Add(Of(Make("LateUpdate", {{"childs", Of(Voice("a", "0"))}}))));
    EXPECT_EQ(Steps(), "|");
    entity.OnLateUpdate();
    EXPECT_EQ(std::exchange(sSteps, {}), "(a");
    entity.DetachElement(*element);
    Steps();
    entity.OnLateUpdate();
    EXPECT_EQ(sSteps, "");
    EXPECT_TRUE(entity.LateUpdate.Empty());
}

TEST_F(Elements, AModelKeepsEntitiesAndData) {
    const auto key = Make("StringVar", {{"mValue", "figure"}});
    const auto element = entity.AttachElement(Add(Of(Make(
        "Model",
        {{"childs",
          {Make("SetModleData", {{"Key", key}, {"Value", Make("objectVar", {{"mValue", 3}})}}), Voice("a", "0")}}}))));
    entity.OnUpdate();
    auto& model = dynamic_cast<Model&>(*element->mState.front()->m_Nodes.front());
    EXPECT_EQ(std::get<int64_t>(model.GetData("figure")), 3);
    EXPECT_THROW(Model::Current(entity), std::runtime_error) << "only while it runs";
    const auto own = model.CreateEnity();
    own->AttachElement(Add(Of(Voice("b", "0"))));
    EXPECT_EQ(Steps(), "(b(a|");
    entity.DetachElement(*element);
    EXPECT_EQ(Steps(), "..|");
    EXPECT_TRUE(entity.LateUpdate.Empty());
}

// ---- Element files

TEST_F(Elements, ShareTheirVariablesWithinOneLife) {
    const json shared = Make("IntVar", {{"Share", Make("IntVar", {{"InstanceID", 5}})}});
    const int id = Add(Of(Make("Convert", {{"FormTo", Of(Make("Vartable", {{"Form", shared}, {"To", shared}}))}})),
                       {{"mVariables", Of(Make("IntVar", {{"InstanceID", 5}, {"mValue", 9}}))}});
    const auto one = Element::Instantiate(id), other = Element::Instantiate(id);
    const auto& variable = dynamic_cast<IntVar&>(*one->mVariables.front());
    EXPECT_EQ(variable.mValue, 9);
    EXPECT_NE(one->mVariables.front(), other->mVariables.front());
}

// The log names the place of the fault. The file's other elements are loaded; a broken one replaces nothing.
TEST_F(Elements, ABrokenOneIsLeftOutAlone) {
    const auto errors = std::make_shared<Errors>();
    Logger::AddLogger(errors);
    const auto refuse = [&errors](const json& broken) {
        errors->lines.clear();
        Load(Of(broken, Make("Element", {{"InstanceID", ++sLast}})));
        EXPECT_NO_THROW(Element::Instantiate(sLast));
        return errors->lines.empty() ? "nothing" : errors->lines.front();
    };
    EXPECT_THAT(refuse(Make("Element", {{"mState", Of(State(Of(Make("Sequense"))))}})),
                HasSubstr("no class \"ElementFramework.Sequense\": /mState/0/m_Nodes/0"));
    EXPECT_THAT(refuse({{"type", "VurHotfixRunTime.MailWnd"}, {"value", json::object()}}), HasSubstr("no class"));
    EXPECT_THAT(refuse(Make("Element", {{"InstanceID", sLast}, {"GroupName", 3}})), HasSubstr("/GroupName"));
    EXPECT_THAT(refuse(Make("Element", {{"mState", Of(nullptr)}})), HasSubstr("nothing stands there: /mState/0"));
    EXPECT_THROW(Load(Of(Make("Element", {{"InstanceID", 901}, {"GroupName", 3}}))), std::runtime_error);
    EXPECT_THROW(Element::Instantiate(901), std::runtime_error);
    EXPECT_THROW(ElementFile::LoadPacked("no stream"), std::runtime_error);
    Logger::RemoveLogger(errors);
}

// Skips a file's fields that the classes lack: files from editors have some.
TEST_F(Elements, PassOverWhatTheyHaveNoFieldFor) {
    const json status = Make("Status", {{"mTarget", Make("DataStack", {{"property", "Parasitifer"}})}});
    const json change = Make("Change", {{"mStatus", status}, {"childs", Of(Voice("a", "0"))}});
    const json scripts = Make("LuaEnv", {{"mTimer", Make("Timer", {{"all", Of(nullptr)}})}});
    EXPECT_NO_THROW(Element::Instantiate(Add(Of(change, scripts))));
}

TEST_F(Elements, AreFoundByTheirNames) {
    Load(Of(Make("Element", {{"InstanceID", 801}, {"name", "Riddle"}, {"GroupName", "Blocks"}}),
            Make("Element", {{"InstanceID", 802}, {"name", "茶馆"}})));
    EXPECT_EQ(ElementFile::GetElementByName("Riddle"), 801);
    EXPECT_EQ(ElementFile::GetElementByName("Blocks.Riddle"), 801);
    EXPECT_EQ(ElementFile::GetElementByName("茶馆"), 802);
    EXPECT_EQ(ElementFile::GetElementByName(ElementFile::CalculateHash("Riddle")), 801);
    EXPECT_EQ(ElementFile::GetElementByName("nobody"), 0);
    EXPECT_EQ(ElementFile::CalculateHash(""), 0xAAAAAB6F);
    EXPECT_EQ(ElementFile::CalculateHash("abc"), 0x062041BFu);
    EXPECT_EQ(ElementFile::CalculateHash("雁é😀"), 0x8353E0F4u) << "by its units of UTF-16";
}

// ---- Variables and messages between elements

TEST_F(Elements, PassTheirVariablesOn) {
    const auto own = [](int value) { return Of(Make("IntVar", {{"InstanceID", 5}, {"mValue", value}})); };
    const json shared = Make("IntVar", {{"Share", Make("IntVar", {{"InstanceID", 5}})}});
    const int receiver = Add(Of(Make("WaitParamenter"), Make("ReadParamenter", {{"Paraments", Of(shared)}}),
                                Make("Go", {{"Line", shared}}), Voice("a"), Voice("b"), Voice("c", "0")),
                             {{"mVariables", own(0)}});
    const json passing = {{"Paraments", Of(shared)}, {"ELementPoint", Make("ElementVar", {{"ElementID", receiver}})}};
    entity.AttachElement(Add(Of(Make("WriterParamenter", passing), Make("Finish")), {{"mVariables", own(3)}}));
    EXPECT_EQ(Steps(5), "||||(c|") << "two steps are skipped";
    EXPECT_THAT(Present(), ElementsAre(receiver));
}

TEST_F(Elements, HearOncePerUpdateWhoCame) {
    const int guest = Add(Of());
    const json listen = Make("OnAddEvent", {{"element", Make("ElementVar", {{"ElementID", guest}})}});
    entity.AttachElement(Add(Of(listen, Voice("a", "0"))));
    EXPECT_EQ(Steps(), "|");
    entity.AttachElement(guest);
    entity.AttachElement(guest);
    EXPECT_EQ(Steps(2), "|(a|");
}

// ---- Keys and clicks

TEST_F(Elements, HearKeys) {
    entity.AttachElement(
        Add(Of(Make("KeyDown", {{"keyCode", "Return"}}), Make("KeyUp", {{"keyCode", "Return"}}), Voice("a", "0"))));
    EXPECT_EQ(Steps(2), "||");
    engine::Input::Key("Space");
    engine::FrameLoop::Step(0.02f);
    EXPECT_EQ(Steps(), "|");
    engine::Input::Key("Return");
    engine::FrameLoop::Step(0.02f);
    EXPECT_EQ(Steps(3), "||(a|");
}

TEST_F(Elements, HearClicksUnlessAGuardStopsThem) {
    const json own = Make("FairyAssetVar", {{"InstanceID", 5}, {"Component", "Map"}});
    const json shared = Make("FairyAssetVar", {{"Share", Make("FairyAssetVar", {{"InstanceID", 5}})}});
    const auto element =
        entity.AttachElement(Add(Of(Make("FairyBtnEvent", {{"mRoot", shared}, {"BtnName", "Side/Leave"}}), Voice("a")),
                                 {{"mVariables", Of(own)}}));
    entity.OnUpdate();
    auto& screen = dynamic_cast<FairyAssetVar&>(*element->mVariables.front());
    EXPECT_THAT(screen.ButtonPaths(), ElementsAre("Side/Leave"));
    int isAllowed = 0;
    screen.HookEvent("Side/Leave", [&] { return isAllowed; });
    screen.Click("Side/Leave");
    EXPECT_EQ(Steps(), "|");
    isAllowed = 1;
    screen.Click("Side/Leave");
    screen.Click("Side/Leave");
    EXPECT_EQ(Steps(3), "|(a||") << "two clicks between two updates are one";
    isAllowed = 0;
    screen.HookEvent("Side/Leave", [] { return 1; });
    screen.Click("Side/Leave");
    EXPECT_EQ(Steps(), "|") << "the first guard stays";
    screen.RemoveHookEvent("Side/Leave");
    screen.Click("Side/Leave");
    EXPECT_EQ(Steps(2), "|a|");
    screen.Click("Side/Leave");
    entity.DetachElement(*element);
    entity.OnUpdate();
    screen.Click("Side/Leave");  // no element hears this click any more
}

// ---- Harmful files

TEST_F(Elements, HostileFilesAreRefusedOrStopped) {
    const std::string deep(100'000, '[');
    EXPECT_THROW(ElementFile::Load(deep), std::exception);
    EXPECT_THROW(ElementFile::Load(R"([{"type": "Element", "value": {}, "x": )" + deep), std::exception);
    EXPECT_THROW(ElementFile::LoadPacked(ElementFile::Pack(std::string(17 << 20, ' '))), std::exception);

    const auto number = [](int value) { return Make("IntVar", {{"mValue", value}}); };
    const json back = Make("Go", {{"Line", number(-1)}});
    const json on = Of(Make("Vartable", {{"Form", number(0)}, {"To", number(1)}}));
    json circles = Make("SetBool");
    for (int depth = 0; depth < 5; ++depth)
        circles =
            Make("Convert", {{"childs", Of(Make("ParallelSelect", {{"childs", Of(circles, back)}}))}, {"FormTo", on}});
    const int self = sLast + 1;
    const json copies = Make("AttachElement", {{"ELementPoint", number(self)}});
    const std::clock_t begin = std::clock();
    for (const json& nodes : {Of(copies, copies), Of(circles)}) {
        Entity place;
        place.AttachElement(Add(nodes));
        for (int update = 0; update < 50; ++update) place.OnUpdate();
    }
    EXPECT_LT(std::clock() - begin, 10 * CLOCKS_PER_SEC) << "a hundred updates";
}

TEST(Variables, StandForOneAnother) {
    const auto first = std::make_shared<IntVar>(), last = std::make_shared<IntVar>();
    first->Share = last;
    first->setValue(4);
    EXPECT_EQ(last->mValue, 4);
    last->Share = first;
    EXPECT_NO_THROW(first->getValue()) << "a ring ends";
    last->Share = nullptr;
    first->Share = std::make_shared<BoolVar>();
    EXPECT_THROW(first->getValue(), std::runtime_error);
    Vector3 place;
    place.x = 1;
    place.y = 0.5;
    Vector3Var variable;
    variable.setValue(place);
    EXPECT_EQ(variable.getValue().ToString(), "x:1,y:0.5,z:0");
    TriggerVar trigger;
    trigger.setValue(true);
    trigger.setValue(false);
    EXPECT_TRUE(trigger.getValue());
    EXPECT_FALSE(trigger.getValue());
}

}  // namespace

}  // namespace ElementFramework
