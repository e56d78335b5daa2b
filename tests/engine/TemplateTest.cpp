#include "engine/templates/Template.h"

#include "engine/templates/Palette.h"
#include "engine/ui/RecyclingList.h"
#include "engine/world/Collider.h"
#include "engine/world/Particles.h"
#include "engine/world/Skeleton.h"
#include "support/PictureTest.h"

using namespace engine;

namespace {

class TemplateTest : public PictureTest {
protected:
    TemplateTest() {
        source.xml = [this](const std::string& name) {
            const auto found = others.find(name);
            return found == others.end() ? nullptr : &found->second;
        };
        source.assets = AssetFinder([this](const std::string& name, auto fits) -> Asset* {
            return name == "coin" && fits(&coin) ? &coin : nullptr;
        });
    }
    Node* Make(const std::string& xml) {
        made.push_back(TemplateReader::Read("Test", xml, source));
        return made.back()->Instantiate(canvas);
    }
    std::string ErrorOf(const std::string& xml) {
        try {
            TemplateReader::Read("Test", xml, source);
        } catch (const std::runtime_error& error) {
            return error.what();
        }
        return "none";
    }

    std::unique_ptr<Texture> texture = Paint(32, 32, [](int, int) { return ~0u; });
    Sprite coin{"coin", texture.get(), {0, 0, 32, 24}};
    std::map<std::string, std::string> others;
    TemplateReader::Source source;
    std::vector<std::unique_ptr<TemplateAsset>> made;
};

}  // namespace

// Places nodes on a canvas of 200 x 100.
TEST_F(TemplateTest, PlacesNodes) {
    const std::pair<const char*, Rect> cases[]{{"", {0, 0, 200, 100}},
                                               {"size='50 20'", {75, 40, 50, 20}},
                                               {"size='40' at='10 -5'", {90, 25, 40, 40}},
                                               {"anchor='top right' at='-10 -5' size='40 20'", {150, 75, 40, 20}},
                                               {"anchor='bottom' size='40 20'", {80, 0, 40, 20}},
                                               {"anchor='top fill' size='0 30'", {0, 70, 200, 30}},
                                               {"anchor='left fill' margin='0 10 0 20' size='30 0'", {0, 20, 30, 70}},
                                               {"margin='5'", {5, 5, 190, 90}},
                                               {"margin='5 10 15 20'", {5, 20, 180, 70}},
                                               {"anchors='0 0 0.5 1' offsets='10 10 -10 -10'", {10, 10, 80, 80}},
                                               {"pivot='0 0' size='40 20'", {100, 50, 40, 20}}};
    for (const auto& [attributes, expected] : cases) {
        const Node* node = Make("<Node name='a' " + std::string(attributes) + "/>");
        const auto corners = node->Rect()->WorldCorners();
        const Vec2 low = corners[0].Flat() - canvas->Rect()->WorldCorners()[0].Flat(),
                   size = corners[2].Flat() - corners[0].Flat();
        EXPECT_LT((low - expected.Min()).Length() + (size - expected.Size()).Length(), 0.01f) << attributes;
    }
}

TEST_F(TemplateTest, MakesNodesAndComponents) {
    Node* root = Make(R"(<Node name="Wnd">
        <CanvasGroup alpha="0.5"/>
        <Image name="Icon " sprite="coin" at="0 0" color="#FF0000" active="false"/>
        <Text name="Text_Num" repeat="2" text="{i}/{n} {0}"/>
        <Node name="Unit" position="1 2 3"> <Node name="Inner"/> </Node>
    </Node>)");
    EXPECT_EQ(root->Name(), "Wnd(Clone)");
    EXPECT_EQ(root->Get<CanvasGroup>()->alpha, 0.5f);
    const Node* icon = root->FindChild("Icon ");
    ASSERT_TRUE(icon);
    EXPECT_FALSE(icon->ActiveSelf());
    EXPECT_EQ(icon->Rect()->Size(), (Vec2{32, 24}));
    EXPECT_EQ(icon->Get<Image>()->sprite, &coin);
    EXPECT_EQ(root->Child(1)->Get<Text>()->Value(), "0/1 {0}");
    EXPECT_EQ(root->Child(2)->Get<Text>()->Value(), "1/2 {0}");
    EXPECT_EQ(root->FindChild("Unit")->LocalPosition(), (Vec3{1, 2, 3}));
    EXPECT_FALSE(root->Find("Inner")->Rect());
}

TEST_F(TemplateTest, TakesColoursAndStylesFromThePalette) {
    others["palette"] =
        "<Palette><Color name='gold' value='#FF8000'/><Style name='big' fontSize='40' color='gold*0.5'/></Palette>";
    const auto* text = Make("<Text name='a' style='big' bold='true'/>")->Get<Text>();
    EXPECT_EQ(text->fontSize, 40);
    EXPECT_NEAR(text->color.a, 0.5f, 0.01f);
    EXPECT_EQ(Make("<Text name='a' style='big' fontSize='20'/>")->Get<Text>()->fontSize, 20);
}

TEST_F(TemplateTest, IncludesAndChangesOthers) {
    others["Cell"] = R"(<Image name="Cell" size="80">
        <Text name="Num" text="x{count|1}" fontSize="20"/>
        <Node name="Marks"> <Image name="New" color="red"/> </Node>
    </Image>)";
    Node* root = Make(R"(<Node name="Wnd">
        <Cell name="First" count="5" at="10 0"/>
        <Include template="Cell" color="blue">
            <Text name="Num" fontSize="30"/>
            <Image name="New" color="white"/>
            <Node name="Added"/>
            <CanvasGroup alpha="0.5"/>
        </Include>
    </Node>)");
    const Node* first = root->FindChild("First");
    ASSERT_TRUE(first);
    EXPECT_EQ(first->Rect()->AnchoredPosition(), (Vec2{10, 0}));
    EXPECT_EQ(first->Rect()->Size(), (Vec2{80, 80}));
    EXPECT_EQ(first->Child(0)->Get<Text>()->Value(), "x5");

    Node* second = root->FindChild("Cell");
    ASSERT_TRUE(second);
    EXPECT_EQ(second->Get<Image>()->color, (Color{0, 0, 1, 1}));
    EXPECT_EQ(second->Get<CanvasGroup>()->alpha, 0.5f);
    ASSERT_EQ(second->ChildCount(), 3u);
    EXPECT_EQ(second->Child(0)->Get<Text>()->fontSize, 30);
    EXPECT_EQ(second->Child(0)->Get<Text>()->Value(), "x1");
    EXPECT_EQ(second->FindChild("Marks/New")->Get<Image>()->color, Color());
    EXPECT_EQ(second->Child(2)->Name(), "Added");
}

TEST_F(TemplateTest, NamesTheLineOfAFault) {
    others["Loop"] = "<Loop/>";
    others["Bad"] = "<Node>\n\n<Text name='a' fontSize='big'/></Node>";
    others["Needy"] = "<Text name='a' text='{title}'/>";
    std::string deep;
    for (int level = 0; level < 100'000; ++level) deep += "<Node>";
    for (int level = 0; level < 100'000; ++level) deep += "</Node>";
    const std::pair<const char*, const char*> cases[]{
        {"<Node>\n<Text></Node>", "Test:2: "},
        {"", "Test:1: "},
        {"<Node/>\n<Node/>", "Test:1: a template has one outermost element"},
        {"<Node>\n <Text name='a' fontsize='3'/>\n</Node>", "Test:2: Text has no fontsize"},
        {"<Node>\n <Image color='reddish'/>\n</Node>", "Test:2: no value for color: reddish"},
        {"<Node anchor='upper'/>", "Test:1: no such anchor: upper"},
        {"<Node>\n\n<Nothing/></Node>", "Test:3: neither a component nor a template: Nothing"},
        {"<Node>\n<Bad/></Node>", "Bad:3: no value for fontSize: big"},
        {"<Needy/>", "Needy:1: no value for {title}"},
        {"<Loop/>", "Loop:1: the template includes itself: Loop"},
        {"<Node size='nan'/>", "Test:1: no value for size: nan"},
        {"<Node><Node repeat='500'><Node repeat='500'/></Node></Node>", "Test:1: the template has too many elements"},
        {deep.c_str(), "Test:1: the template has too many elements inside each other"}};
    for (const auto& [xml, error] : cases) EXPECT_EQ(ErrorOf(xml).substr(0, std::strlen(error)), error) << ErrorOf(xml);
}

TEST_F(TemplateTest, AListHasAsManyColumnsAsThereIsRoomFor) {
    const auto columns = [this](const std::string& width, const std::string& asked = "0") {
        Node* node = Make("<Node size='" + width + " 400'> <ScrollView/> <RecyclingList columns='" + asked +
                          "' spacing='5 10'/> <Image name='Cell' size='70'/> </Node>");
        node->Get<RecyclingList>()->Fill(42);
        return node->Get<RecyclingList>()->columns;
    };
    EXPECT_EQ(columns("380"), 5);
    EXPECT_EQ(columns("740"), 9);
    EXPECT_EQ(columns("20"), 1);
    EXPECT_EQ(columns("380", "2147483647"), 1000) << "beyond any use, and still counted well";
}

TEST_F(TemplateTest, KnowsTheComponentsOfTheWorld) {
    Node* root = Make(R"(<Node name="1001" position="0 0 0">
        <Skeleton play="idle_nat" sortingLayer="Unit" sortingOrder="3"/>
        <Node name="touch"> <BoxCollider size="1.5 2" offset="0 1"/> </Node>
        <Particles name="dust" position="0 1" sprite="coin" rate="0" burst="3" endColor="white*0"/>
        <Animator play="enter"/> <AudioSource loop="true" volume="0.5"/> <SpriteRenderer sprite="coin"/> <Camera depth="2"/>
    </Node>)");
    EXPECT_EQ(root->Get<Skeleton>()->sortingOrder, 3);
    EXPECT_EQ(root->FindChild("touch")->Get<BoxCollider>()->size, (Vec2{1.5f, 2}));
    EXPECT_EQ(root->FindChild("dust")->Get<Particles>()->burst, 3);
    EXPECT_FALSE(root->FindChild("touch")->Rect());
}

// A template is made ahead of its use, a part in each frame; Root makes all of it at once.
TEST_F(TemplateTest, IsMadeInParts) {
    constexpr int kRows = 500;  // more rows than one part holds
    const std::string xml =
        "<Node><Image name='Coin' anchor='top' sprite='coin' repeat='500'><Text>{n}</Text></Image></Node>";
    const auto whole = TemplateReader::Expand("Test", xml, source);
    const TemplateAsset ahead("Ahead", TemplateReader::InParts(whole, source));
    const TemplateAsset needed("Needed", TemplateReader::InParts(whole, source));

    int parts = 0;
    while (ahead.MakePart()) ++parts;
    EXPECT_GT(parts, 1);
    EXPECT_TRUE(needed.MakePart());
    for (const TemplateAsset* made : {&ahead, &needed}) {
        const Node* root = made->Root();
        ASSERT_TRUE(root);
        EXPECT_FALSE(made->MakePart());
        ASSERT_EQ(root->ChildCount(), static_cast<size_t>(kRows));
        EXPECT_EQ(root->Child(0)->Rect()->Size(), Vec2(32, 24));
        EXPECT_EQ(root->Child(kRows - 1)->Get<Text>()->Value(), "500");
    }
}
