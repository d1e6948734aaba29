/*
 * Checks small helpers around scene objects, environment variables and exceptions. The first two
 * tests need a world to hold their objects, while the others touch only the process or nothing at
 * all.
 */
#include "Foundation/Authoring/SceneObjectUtil.h"
#include "Foundation/Environment/EnvironmentUtility.h"
#include "Foundation/Environment/Exceptions.h"
#include "Tests/TestWorld.h"

namespace QARVO::Components::Utilities {
namespace {

TEST(SceneObjectUtil, AddsAComponentOnce) {
    Dunrail::TestWorld world;
    Engine::SceneObject& object = world.CreateObject("lamp");
    const auto first = SceneObjectUtil::GetOrAddComponent<Components::SetActiveComponent>(&object, true);
    const auto& type = Engine::Types::Of<Components::SetActiveComponent>();
    // The form that takes the type at run time must find the component added by the template, not
    // add a second one. Asking without hiding does not show it again either: the flags are still 2
    // afterwards.
    EXPECT_EQ(SceneObjectUtil::GetOrAddComponent(&type, &object, false), first);
    EXPECT_EQ(first->GetHideFlags(), 2);
    EXPECT_FALSE(SceneObjectUtil::GetOrAddComponent(nullptr, &object, false));
}

TEST(SetActiveComponent, HidesWhatDesignersLeftVisible) {
    Dunrail::TestWorld world;
    const auto& hidden = world.Spawn<Components::SetActiveComponent>("lamp", {{"_isActiveOnAwake", false}});
    // The component does its work as it wakes, so the object is off by the time Spawn returns, and
    // the component has switched itself off too.
    EXPECT_FALSE(hidden.Object().IsActive());
    EXPECT_FALSE(hidden.IsEnabled());
}

TEST(EnvironmentUtility, CountsAnEmptyVariableAsNone) {
    EnvironmentUtility::SetEnvironmentVariable("DUNRAIL_TEST", "");
    EXPECT_FALSE(EnvironmentUtility::HasEnvironmentVariable("DUNRAIL_TEST"));
    // The two questions differ on purpose: an empty variable does not count as there, but reading
    // it gives empty text and not nothing.
    EXPECT_EQ(EnvironmentUtility::GetEnvironmentVariable("DUNRAIL_TEST"), "");
    // No value at all removes the variable, and only then does reading it give nothing.
    EnvironmentUtility::SetEnvironmentVariable("DUNRAIL_TEST", {});
    EXPECT_FALSE(EnvironmentUtility::GetEnvironmentVariable("DUNRAIL_TEST"));
}

TEST(SwitchDefaultException, NamesTheMissingCase) {
    try {
        Exceptions::SwitchDefaultException::Throw("Hover");
    } catch (const Engine::Exception& failure) {
        EXPECT_EQ(failure.Message(), "Add case for 'Hover'.");
    }
}

}  // namespace
}  // namespace QARVO::Components::Utilities
