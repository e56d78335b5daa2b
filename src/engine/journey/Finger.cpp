#include "engine/journey/Finger.h"

#include "engine/Format.h"
#include "engine/Node.h"
#include "engine/Scene.h"
#include "engine/Time.h"
#include "engine/journey/Sight.h"
#include "engine/system/Application.h"
#include "engine/ui/Controls.h"
#include "engine/world/Collider.h"

namespace engine {

namespace {

constexpr double kLong = 60;  // seconds without a visible change after which the finger's steps are in vain
constexpr int kManySteps = 40;
constexpr int kLooks = 4;  // attempts to find a place that nothing covers
constexpr std::array kWords{
    "7", "0", "999999999", "-1", "阿雾", "a b", "一二三四五六七八九十一二三四五六七八九十", "<size=99>%s"};

bool TakesFinger(const Node& node) {
    return std::ranges::any_of(node.Components(), [](const auto& component) {
        const auto* taker = dynamic_cast<const PointerTaker*>(component.get());
        const bool isThing = dynamic_cast<const BoxCollider*>(component.get());
        return component->Enabled() && (isThing || (taker && (taker->TakesPresses() || taker->TakesDrags())));
    });
}

using Take = std::function<void(Node*, std::string name)>;

// Calls take for all that a finger can touch, by the name of its window and its own: "MailWnd/Button_Close".
void Collect(Node* node, const std::string& window, const Take& take) {
    if (!node->ActiveSelf()) return;
    const std::string name = node->Name().substr(0, node->Name().find("(Clone)"));
    if (TakesFinger(*node)) take(node, window + name);
    const bool isWindow = name.find("Wnd") != std::string::npos;
    for (const auto& child : node->Children()) Collect(child.get(), isWindow ? name + "/" : window, take);
}

void Add(const Node& node, size_t& sum) {
    if (!node.ActiveSelf()) return;
    const auto* text = node.Get<Text>();
    sum = sum * 31 + std::hash<std::string>()(text ? text->Value() : node.Name());
    for (const auto& child : node.Children()) Add(*child, sum);
}

}  // namespace

std::vector<Finger::Thing> Finger::Things() {
    std::vector<Thing> things;
    const Take take = [&](Node* node, std::string name) {
        if (!VisiblePart(node)) return;
        const double weight = 1.0 / (1 + mTouched[name]);
        things.push_back({node, std::move(name), weight});
    };
    for (const auto& root : Scene::Roots()) Collect(root.get(), "", take);
    return things;
}

// Returns the node's middle, or else any place on it that nothing covers.
std::optional<Vec2> Finger::PlaceOn(Node* node) {
    std::string covering;
    auto place = ReachablePlace(node, covering);
    const auto part = VisiblePart(node);
    for (int look = 0; look < kLooks && !place && part; ++look) {
        const Vec2 share{static_cast<float>(Roll(100)) / 100, static_cast<float>(Roll(100)) / 100};
        const Vec2 any = Vec2{part->x, part->y} + part->Size() * share;
        const Node* hit = HitTest(any);
        if (hit && hit->IsBelow(node)) place = any;
    }
    return place;
}

std::string Finger::Next() {
    if (InputField::Current() && Roll(3) > 0)
        return Format("write \"{0}\"", kWords[static_cast<size_t>(Roll(kWords.size()))]);
    if (!mLast.empty() && Roll(4) == 0) return mLast;  // repeats the last touch
    mLast.clear();
    auto things = Things();
    while (!things.empty()) {
        std::vector<double> weights;
        for (const Thing& thing : things) weights.push_back(thing.weight);
        std::discrete_distribution<ptrdiff_t> choice(weights.begin(), weights.end());
        const auto chosen = things.begin() + choice(mChance);
        if (const auto place = PlaceOn(chosen->node)) {
            ++mTouched[chosen->name];
            return Touch(*chosen, *place);
        }
        things.erase(chosen);
    }
    return {};
}

std::string Finger::Touch(const Thing& thing, Vec2 place) {
    const Vec2 screen = Application::ScreenSize();
    const std::string at = Format("{0} {1}", place.x / screen.x * 100, place.y / screen.y * 100);
    const int way = Roll(40);
    if (way == 0) return "key Escape";
    if (way == 1) return Format("touch {0} {1}", Roll(100), Roll(100));
    if (way < 5) return Format("touch {0} 1.5  # {1}", at, thing.name);
    if (way < 10) return Format("swipe {0} {1} {2}  # {3}", at, Roll(100), Roll(100), thing.name);
    if (way < 18) return Format("sleep {0}", (1 + Roll(20)) * 0.1f);
    return mLast = Format("touch {0}  # {1}", at, thing.name);
}

bool Finger::CountStep() {
    size_t shown = 0;
    for (const auto& root : Scene::Roots()) Add(*root, shown);
    if (std::exchange(mShown, shown) != shown) {
        mSince = Time::UnscaledNow();
        mSteps = 0;
    }
    return ++mSteps > kManySteps && Time::UnscaledNow() - mSince > kLong;
}

std::string UnfilledText() {
    for (const auto& root : Scene::Roots())
        for (const Text* text : root->GetAllBelow<Text>()) {
            const std::string& value = text->Value();
            const size_t open = value.find('{');
            const bool isOpen =
                open != value.npos && open + 1 < value.size() && value[open + 1] >= '0' && value[open + 1] <= '9';
            if (isOpen && text->ActiveAndEnabled() && VisiblePart(text->node()))
                return text->node()->Name() + " says \"" + value + "\"";
        }
    return {};
}

}  // namespace engine
