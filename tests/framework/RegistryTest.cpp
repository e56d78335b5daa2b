/*
 * Tests the registry that makes objects, sets fields and calls operations by name at run time.
 * Describing a type in a static variable registers it, after which the tests look it up and pass
 * data through the variant type Value. They also check which values are converted and which are
 * refused with std::invalid_argument.
 */
#include "framework/registry/Registry.h"

#include <gmock/gmock.h>

namespace Harbour {

using namespace VurHotfixFramework;

struct Thing {
    virtual ~Thing() = default;
    int64_t Weight = 0;
};
struct Named {
    std::string Name;
};
struct Crate final : Named, Thing {
    float Size = 1;
    Thing* Inside = nullptr;
    std::string Label(int count, const std::string& unit) const { return Name + std::to_string(count) + unit; }
};

namespace {
const auto sThing = Describe<Thing>().Field("Weight", &Thing::Weight);
const auto sCrate = Describe<Crate, Thing>()
                        .Field("Name", &Crate::Name)
                        .Field("Size", &Crate::Size, {"NonSerialize"})
                        .Field("Inside", &Crate::Inside)
                        .Operation("Label", &Crate::Label);
// Has an InitData whose values no script can write.
struct Chest {
    std::vector<int> Inside;
    std::function<void()> Closed;
    void InitData(const std::vector<int>& inside, std::function<void()> closed) {
        Inside = inside;
        Closed = std::move(closed);
    }
};
// Names no operation, yet the last test finds InitData with two parameters: Describe picks up a
// method of that name by itself.
const auto sChest = Describe<Chest>();

// Converts a list whose element type is only declared yet, as headers of controllers do.
struct Barrel;
std::vector<std::shared_ptr<Barrel>> Barrels(const Value& value) {
    return FromValue<std::vector<std::shared_ptr<Barrel>>>(value);
}
struct Barrel {
    int Litres = 0;
};
}  // namespace

TEST(Registry, MakesWhatWasDescribedByItsName) {
    // The full name joins namespace and class with a dot; the short name leads to the same
    // descriptor.
    const TypeDescriptor* type = Registry::Find("Harbour.Crate");
    ASSERT_TRUE(type);
    EXPECT_EQ(Registry::Find("Crate"), type);
    EXPECT_FALSE(Registry::Find("Harbour.Named"));
    // The list includes the type asked for as well as the types derived from it.
    EXPECT_THAT(Registry::AllOf(typeid(Thing)), testing::ElementsAre(Registry::Find("Thing"), type));
    const auto made = Registry::Make<Thing>("Crate");
    EXPECT_TRUE(dynamic_cast<Crate*>(made.get()));
    // Thing is described but does not derive from Named, so nothing is returned.
    EXPECT_FALSE(Registry::Make<Named>("Thing"));
}

TEST(Registry, ReachesFieldsAndOperationsByName) {
    Crate crate, inner;
    const TypeDescriptor& type = *Registry::Find("Crate");
    type.FindField("Name")->set(&crate, std::string("box"));
    // A whole number is accepted for the float field and is read back as a double. The text 3 is
    // not turned into a number but refused.
    type.FindField("Size")->set(&crate, int64_t{3});
    EXPECT_EQ(std::get<double>(type.FindField("Size")->get(&crate)), 3);
    EXPECT_THROW(type.FindField("Size")->set(&crate, std::string("3")), std::invalid_argument);
    // The instance carries its real type, Crate, so it can be stored in a field of the base type
    // Thing*.
    type.FindField("Inside")->set(&crate, Instance{&inner, &typeid(Crate), nullptr});
    EXPECT_EQ(crate.Inside, &inner);

    const std::vector<Value> arguments{int64_t{2}, std::string("kg")};
    // Operations are found by name and number of arguments. The name box set above, the count 2
    // and the unit kg give box2kg.
    EXPECT_EQ(std::get<std::string>(type.FindOperation("Label", 2)->call(&crate, arguments)), "box2kg");
    EXPECT_FALSE(type.FindOperation("Label", 1));
    // The descriptor checks the number of arguments again when called, so an empty list throws.
    EXPECT_THROW(type.FindOperation("Label", 2)->call(&crate, {}), std::invalid_argument);
}

TEST(Registry, TakesListsOfWhatIsOnlyDeclared) {
    // Barrel has no constructor; passing 40 works through the C++20 rule that lets parentheses
    // initialise an aggregate.
    const auto barrel = std::make_shared<Barrel>(40);
    const auto list = std::make_shared<Values>();
    list->push_back(ToValue(barrel));
    EXPECT_THAT(Barrels(std::shared_ptr<const Values>(list)), testing::ElementsAre(barrel));
    // One element of a foreign type makes the whole conversion throw instead of leaving a gap in
    // the list.
    list->push_back(ToValue(std::make_shared<Crate>()));
    EXPECT_THROW(Barrels(std::shared_ptr<const Values>(list)), std::invalid_argument);
}

TEST(Registry, PassesListsAndCallbacksOn) {
    Chest chest;
    bool isClosed = false;
    const std::vector<int> inside{1, 2};
    const std::function<void()> closed = [&] { isClosed = true; };
    const auto* open = Registry::Find("Chest")->FindOperation("InitData", 2);
    ASSERT_TRUE(open);
    open->call(&chest, std::vector<Value>{ToValue(inside), ToValue(closed)});
    EXPECT_EQ(chest.Inside, inside);
    chest.Closed();
    EXPECT_TRUE(isClosed);
    // The number of arguments is right but their order is swapped, so each has the wrong type for
    // its parameter.
    EXPECT_THROW(open->call(&chest, std::vector<Value>{ToValue(closed), ToValue(inside)}), std::invalid_argument);
}

}  // namespace Harbour
