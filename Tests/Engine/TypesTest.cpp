/*
 * Checks the descriptions of types that let objects be copied, looked up by name and created
 * without knowing their C++ type. The small types at the top are described by Describe functions
 * and Described objects, and the tests then ask Types, Copy and EnumInfoOf about them.
 * Descriptions are compared by address, so there has to be exactly one for each type.
 */
#include "Engine/Types.h"

#include "Engine/World.h"

#include <gtest/gtest.h>

namespace Engine {

enum class Mood { Calm = 0, Wild = 3, Sleepy = -1 };
enum class Side : std::uint32_t { None = 0, Left = 1, Right = 2, Both = 3, Far = 1 << 20 };
// The specialization has to stand before the first use of IsFlagSet<Side>, or the program is
// ill-formed.
template <>
inline constexpr bool IsFlagSet<Side> = true;

namespace {

struct IPainted {
    virtual ~IPainted() = default;
};
struct Wheel {
    virtual ~Wheel() = default;
    float radius = 1.0f;
};
struct SpareWheel final : Wheel, IPainted {
    Mood mood = Mood::Calm;
};
class Cart final : public Component {
public:
    std::vector<Wheel> wheels;
    OrderedMap<std::string, std::optional<int>> load;
    // It may point to a derived type, so a copy has to go by the real type of the object and not
    // by Wheel.
    std::shared_ptr<Wheel> spare;
    Ref<Component> next;
};
void Describe(TypeBuilder<Wheel>& type) { type.Field<&Wheel::radius>(); }
void Describe(TypeBuilder<SpareWheel>& type) { type.Base<Wheel>().Implements<IPainted>().Field<&SpareWheel::mood>(); }
void Describe(TypeBuilder<Cart>& type) {
    type.Base<Component>().Field<&Cart::wheels>().Field<&Cart::load>().Field<&Cart::spare>().Field<&Cart::next>();
}
const Described<Wheel> wheel;
const Described<SpareWheel> spareWheel;
const Described<Cart> cart;

// The base class can only hand out weak pointers if the first shared_ptr was made from the real
// type; one made from a bare void pointer would leave it empty.
class BellListener : public std::enable_shared_from_this<BellListener> {
public:
    virtual ~BellListener() = default;
    int heard = 0;
    void Hear() { ++heard; }
};
void Describe(TypeBuilder<BellListener>& type) { type.Field<&BellListener::heard>(); }
const Described<BellListener> bellListener;

TEST(Types, ACopyOwnsItsRecordsListsAndMaps) {
    World world;
    SceneObject& original = world.CreateTemplate("Cart");
    auto& first = original.AddComponent<Cart>();
    first.wheels = {Wheel(), Wheel()};
    first.wheels[1].radius = 3.0f;
    first.load["straw"] = 4;
    // An entry without a value is not the same as a missing entry, and the copy has to keep the
    // difference.
    first.load["air"] = std::nullopt;
    auto spare = std::make_shared<SpareWheel>();
    spare->mood = Mood::Wild;
    first.spare = spare;

    // The cast to a reference throws if the first component of the copy is not a Cart.
    const auto& copy = dynamic_cast<const Cart&>(*Copy(original).Components()[0]);

    EXPECT_EQ(copy.wheels[1].radius, 3.0f);
    EXPECT_EQ(copy.load, first.load);
    ASSERT_NE(copy.spare, first.spare);
    EXPECT_EQ(dynamic_cast<SpareWheel&>(*copy.spare).mood, Mood::Wild);
}

TEST(Types, KnowsNamesOrderAndKinship) {
    const World world;
    const TypeInfo& type = Types::Of<SpareWheel>();
    EXPECT_EQ(Types::Find(type.name), &type);
    EXPECT_TRUE(type.DerivesFrom(Types::Of<Wheel>()));
    EXPECT_TRUE(type.DerivesFrom(Types::Of<IPainted>()));
    EXPECT_FALSE(Types::Of<Wheel>().DerivesFrom(type));
    // The field of the base comes first, before the mood that SpareWheel adds itself.
    EXPECT_EQ(type.AllFields()[0]->name, "radius");
    EXPECT_EQ(Types::ListOf(Types::Of<Wheel>())->value, &ValueTypeOf<std::vector<Wheel>>());
    EXPECT_EQ(Types::Find("Vector3")->value, &ValueTypeOf<Vec3>());
}

TEST(Types, ObjectsMadeByContentCanListen) {
    const World world;
    const std::shared_ptr<void> made = Types::Of<BellListener>().MakeShared();
    // The cast back from void is right only because the pointer was made for exactly this type.
    // The variable made keeps the listener alive while the bell rings.
    auto* listener = static_cast<BellListener*>(made.get());
    Signal<> bell;
    bell.Add({listener, &BellListener::Hear});
    bell.Raise();
    EXPECT_EQ(listener->heard, 1);
}

TEST(EnumNames, ComeFromTheCodeInAscendingOrder) {
    const auto names = [](const EnumInfo& info) {
        std::string all;
        for (const auto& [name, value] : info.entries)
            all += std::string(name) + "=" + std::to_string(value) + " ";
        return all;
    };
    // Order goes by signed value and not by declaration, so Sleepy, declared last, comes first.
    EXPECT_EQ(names(EnumInfoOf<Mood>()), "Sleepy=-1 Calm=0 Wild=3 ");
    // Far is 1 << 20, which is 1048576, so names are found for large values too, and Both is
    // listed although it combines two flags.
    EXPECT_EQ(names(EnumInfoOf<Side>()), "None=0 Left=1 Right=2 Both=3 Far=1048576 ");
    EXPECT_TRUE(EnumInfoOf<Side>().isFlagSet);
}

}  // namespace
}  // namespace Engine
