/*
 * Checks variables that tell listeners of their changes, and the references, triggers, systems and
 * named assets built around them. Most tests create their data in a test world, change a value and
 * then count what was raised, either with a lambda or on the world's named channels. The order of
 * steps matters: a listener speaks at its start and again at each change while it is enabled, so
 * the expected counts build on each other.
 */
#include "Foundation/Variables/Variables.h"

#include "Foundation/Systems/DataAssetSystem.h"
#include "Foundation/Systems/NamedDataAsset.h"
#include "Foundation/Variables/RuntimeSet.h"
#include "Foundation/Variables/VariableListeners.h"
#include "Tests/TestWorld.h"

#include <cmath>

namespace QARVO::Common {
namespace {

using Dunrail::TestWorld;

// Sets the values in turn and returns how often OnChanged was raised. The list takes its element
// type from Value(), so a call can pass plain braces such as {5, 5}.
template <class Variable>
int CountChanges(Variable& variable, std::initializer_list<std::remove_cvref_t<decltype(variable.Value())>> values) {
    int changes = 0;
    variable.OnChanged.Add({&variable, [&](const auto&) { ++changes; }});
    for (const auto& value : values)
        variable.SetValue(value);
    // The lambda refers to the local counter, so it must be gone before this returns. This takes
    // off the caller's own listeners too.
    variable.OnChanged.RemoveAll();
    return changes;
}

TEST(Variables, TellOnlyOfRealChanges) {
    TestWorld world;
    auto& number = world.CreateData<IntVariable>("Coins");
    // Going from 0 to 5 is a change, 5 to 5 is none. The second call still counts for Delta, which
    // falls to 0; setting 3 then gives 3 - 5 = -2.
    EXPECT_EQ(CountChanges(number, {5, 5}), 1);
    EXPECT_EQ(number.Delta, 0);
    number.SetValue(3);
    EXPECT_EQ(number.Delta, -2);
    // NaN isn't equal even to itself, so both calls count as changes.
    EXPECT_EQ(CountChanges(world.CreateData<FloatVariable>("Speed"), {NAN, NAN}), 2);
    EXPECT_EQ(CountChanges(world.CreateData<StringVariable>("Name"), {std::nullopt, "", ""}), 1);

    auto& flag = world.CreateData<BoolVariable>("Paused");
    int raised = 0;
    flag.OnChanged.Add({&flag, [&](bool) { ++raised; }});
    // Raise tells the listeners without a value being set.
    flag.Raise(false);
    EXPECT_EQ(raised, 1);
}

TEST(Variables, AReferenceUsesItsOwnValueWithoutAVariable) {
    TestWorld world;
    IntReference reference;
    reference.SetValue(4);
    EXPECT_EQ(reference.Value(), 4);
    // From here on SetValue writes to the variable, and Constant keeps the 4 from before.
    reference.SharedVariable = world.CreateData<IntVariable>("Shared");
    reference.SetValue(9);
    EXPECT_EQ(reference.SharedVariable->Value(), 9);
    EXPECT_EQ(reference.Constant, 4);
}

TEST(Variables, ACopyCountsForItself) {
    TestWorld world;
    auto& shared = world.CreateData<IntVariable>("Shared");
    Engine::SceneObject& root = Engine::CreateObject("Root");
    auto& listener = root.AddComponent<IntVariableChangeListener>();
    listener.SetVariable(shared);
    LocalIntReference local;
    const Engine::FieldInfo* field = Engine::Types::Of<LocalIntReference>().FindField("_variable");
    // Writes the field through its described type and offset. FindField must know it under exactly
    // this name.
    field->type->set(reinterpret_cast<std::byte*>(&local) + field->offset, Engine::Ref(shared));
    // Must come before SetValue: it gives the reference a copy of its own and moves the listener
    // on root over to it. The 7 then reaches the listener while shared stays at 0.
    local.Initialize(root);
    local.SetValue(7);
    EXPECT_EQ(shared.Value(), 0);
    EXPECT_EQ(listener.Variable()->Value(), 7);
}

TEST(Variables, TellTheirListenersWhatIsSoAndThenWhatChanges) {
    TestWorld world;
    auto& isPaused = world.Data<BoolVariable>("IsPaused", {{"_value", true}});
    // Makes an event that calls Raise on the named channel, where world.Raised can count it.
    const auto wiredTo = [&](const char* channel) {
        Engine::Event<> event;
        event.Wired.Add(*world.Channel(channel), "Raise");
        return event;
    };
    auto& listener = world.Spawn<BoolVariableChangeListener>(
        "Listener",
        {{"_variable", Engine::Ref(isPaused)}, {"_onTrue", wiredTo("Paused")}, {"_onFalse", wiredTo("Running")}});
    // The listener told of the present value when it started, before any change.
    EXPECT_EQ(world.Raised("Paused"), 1);
    isPaused.SetValue(false);
    EXPECT_EQ(world.Raised("Running"), 1);
    listener.SetEnabled(false);
    isPaused.SetValue(true);
    // Switched off, the listener missed the change back to true, so the count is still 1.
    EXPECT_EQ(world.Raised("Paused"), 1);

    using Trigger = ConditionalTrigger::Trigger;
    // A trigger without a variable fires in any case; the others fire if the variable equals their
    // bool. isPaused is true by now, so only IfRunning stays silent.
    auto& trigger = world.Spawn<ConditionalTrigger>(
        "Trigger", {{"_triggers",
                     std::vector{Trigger{{}, false, wiredTo("Always")}, Trigger{isPaused, false, wiredTo("IfRunning")},
                                 Trigger{isPaused, true, wiredTo("IfPaused")}}}});
    trigger.Execute();
    EXPECT_EQ(world.Raised("Always"), 1);
    EXPECT_EQ(world.Raised("IfRunning"), 0);
    EXPECT_EQ(world.Raised("IfPaused"), 1);
}

class SomeSystem final : public DataAssetSystem {};
void Describe(Engine::TypeBuilder<SomeSystem>& type) { type.Base<DataAssetSystem>(); }
const Engine::Described<SomeSystem> someSystem;

TEST(Systems, AreFoundByTheirExactType) {
    TestWorld world;
    EXPECT_FALSE(SystemProvider::Instance().GetSystem<SomeSystem>());  // before any scene has a registry
    const Engine::Ref<SomeSystem> system = world.CreateData<SomeSystem>("System");
    world.Provide(system);
    EXPECT_EQ(SystemProvider::Instance().GetSystem<SomeSystem>(), system);
    // SomeSystem derives from DataAssetSystem, but asking for the base doesn't find it.
    EXPECT_FALSE(SystemProvider::Instance().GetSystem<DataAssetSystem>());
}

TEST(NamedDataAssets, AreEqualByName) {
    TestWorld world;
    const Engine::Ref<KeyDataAsset> a = world.CreateData<KeyDataAsset>("Train"),
                                    b = world.CreateData<KeyDataAsset>("Train");
    const Engine::Ref<KeyDataAsset> none;
    EXPECT_TRUE(AreSame(a, b));
    // Assets that count as the same must also agree here, or a container keyed by name could hold
    // both.
    EXPECT_EQ(ByName()(a), ByName()(b));
    EXPECT_FALSE(AreSame(a, none));
    EXPECT_TRUE(AreSame(none, none));
}

}  // namespace
}  // namespace QARVO::Common
