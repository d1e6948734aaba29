/*
 * Checks three services that rest on the engine's type information: turning text into enum values
 * and combining their bits, storing a class as names and finding it again, and listing the classes
 * that fit a base class or a marker. The two enums differ in one point that matters, the flag-set
 * mark, and the parser accepts just the marked one. The tests that look up classes create a World
 * first and keep it to their end.
 */
#include "Foundation/Logging/LogChannels.h"
#include "Foundation/Reflection/EnumUtility.h"
#include "Foundation/Reflection/SerializableSystemType.h"
#include "Foundation/Variables/Variables.h"

#include "Engine/Json/JsonObject.h"
#include "Engine/World.h"

#include <gtest/gtest.h>

enum class Spice : std::int32_t { None = 0, Salt = 1, Pepper = 2, Both = 3 };
enum class Dish : std::int32_t { Soup };
template <>
inline constexpr bool Engine::IsFlagSet<Spice> = true;

namespace QARVO::Components {
namespace {

using namespace EditorExtensions;
using Utilities::EnumUtility;

TEST(FlagSets, AreParsedByExactNameOrDefinedNumber) {
    EXPECT_EQ(EnumUtility::Parse("Pepper", Spice::None), Spice::Pepper);
    EXPECT_EQ(EnumUtility::Parse("3", Spice::None), Spice::Both);
    // No enumerator has the value 4, so the fallback in the second argument comes back. "3" passes
    // above because Both is declared with that value.
    EXPECT_EQ(EnumUtility::Parse("4", Spice::Salt), Spice::Salt);
    EXPECT_EQ(EnumUtility::Parse("pepper", Spice::Salt), Spice::Salt);
    // The text is a correct name here. The throw comes from the type, since Dish has no IsFlagSet
    // specialisation.
    EXPECT_THROW(EnumUtility::Parse("Soup", Dish::Soup), Engine::Exception);
}

TEST(FlagSets, AddAndRemoveBits) {
    EXPECT_EQ(AddEnumFlag(Spice::Salt, Spice::Pepper), Spice::Both);
    EXPECT_EQ(RemoveEnumFlag(Spice::Both, Spice::Salt), Spice::Pepper);
    EXPECT_FALSE(HasEnumFlag(Spice::Both, Spice::None));
    // The last argument turns off the special treatment of zero. What remains is the plain mask
    // test, and (3 & 0) == 0 holds.
    EXPECT_TRUE(HasEnumFlag(Spice::Both, Spice::None, false));
    EXPECT_EQ(ListEnumFlags(Spice::Both), (std::vector{Spice::Salt, Spice::Pepper, Spice::Both}));
}

TEST(StoredTypes, FindTheirClassAgainOrTellItsLostName) {
    const Engine::World world;
    Utilities::SerializableSystemType stored(&Engine::Types::Of<Engine::Transform>());
    stored.OnBeforeSerialize();
    // The third argument is deliberately useless, which shows that the two names are enough to
    // find the class.
    const Utilities::SerializableSystemType found(stored.ShortTypeName(), stored.FullTypeName(), "wrong hint");
    EXPECT_EQ(found, stored);
    const Utilities::SerializableSystemType lost("Gone", "QARVO.Gone", "");
    EXPECT_FALSE(lost.SystemType());
    EXPECT_EQ(lost.ToString(), "QARVO.Gone");

    Utilities::SerializableSystemType fromContent;
    Engine::OverwriteFromJson(fromContent, R"({"_typeFullName": "Engine.Transform"})");
    EXPECT_EQ(fromContent, stored);
}

TEST(TypeSelection, OffersClassesByTheirBaseOrTheirMarker) {
    const Engine::World world;
    using Utilities::LimitTypeSelectionAttribute;
    // The lists hold pointers to type descriptions, so a class is recognised by address and not by
    // its name.
    const auto has = [](const auto& types, const Engine::TypeInfo& type) {
        return std::find(types.begin(), types.end(), &type) != types.end();
    };
    const auto& logging = Engine::Types::Of<Core::Logging::LogChannelSettings>();
    const auto dataObjects = LimitTypeSelectionAttribute::To<Engine::DataObject>().GetApplicableTypes();
    EXPECT_TRUE(has(dataObjects, Engine::Types::Of<Common::BoolVariable>()));
    EXPECT_FALSE(has(dataObjects, logging));
    EXPECT_TRUE(
        has(LimitTypeSelectionAttribute::To<Core::Settings::SettingsAttribute>().GetApplicableTypes(), logging));
}

}  // namespace
}  // namespace QARVO::Components
