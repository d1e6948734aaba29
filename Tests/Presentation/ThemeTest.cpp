/*
 * Checks how a theme finds the assets for a type: in its own entries, then in what its parent
 * offers, as changed by the overrides. The helpers build small themes and turn an answer into a
 * name that can be compared. Changes to overrides or parents are followed by RefreshCache before
 * the result is checked.
 */
#include "Presentation/Theme/Theme.h"

#include "Engine/Platform/Log.h"
#include "Engine/SceneObject.h"
#include "Tests/TestWorld.h"

namespace QARVO::Dunrail {
namespace {

struct ThemeTest : testing::Test {
    Theme::Assets Asset(const char* name) { return {world.CreateTemplate(name).AddComponent<ThemedAsset>()}; }
    // Puts all entries into a single group. A null parent makes a theme that stands alone, while
    // overrides change what comes from the parent.
    Theme& Make(const char* name, Theme* parent, std::vector<Theme::Entry> entries,
                std::vector<Theme::Entry> overrides = {}) {
        return world.Data<Theme>(name, {{"_parent", Engine::Ref<Theme>(parent)},
                                        {"_parentOverride", std::move(overrides)},
                                        {"_groups", std::vector<Theme::Group>{{"All", std::move(entries)}}}});
    }
    static std::string NameOf(const Theme::Assets* assets) {
        // Keeps two cases apart: a null pointer means that the type is not known at all, an empty
        // list that the theme knows it and offers nothing.
        return !assets ? "unknown" : assets->empty() ? "nothing" : (*assets)[0]->Object().Name();
    }

    TestWorld world;
    Engine::Ref<ThemedAssetType> bench = world.Data<ThemedAssetType>("Bench");
    Engine::Ref<ThemedAssetType> tree = world.Data<ThemedAssetType>("Tree");
    Engine::Ref<ThemedAssetType> lamp = world.Data<ThemedAssetType>("Lamp");
};

TEST_F(ThemeTest, TakesFromItsParentWhatItDoesNotReplace) {
    Theme& parent =
        Make("Street", nullptr,
             {{bench, true, Asset("OldBench")}, {tree, true, Asset("Oak")}, {lamp, true, Asset("Lantern")}});
    // The tree override neither inherits nor brings templates, which removes the parent's oak from
    // this child. The lamp is not mentioned, so the parent's lantern comes through.
    Theme& child = Make("Winter", &parent, {{bench, true, Asset("IcyBench")}}, {{tree, false, {}}});

    EXPECT_EQ(NameOf(child.RequestAssets(bench)), "IcyBench");
    EXPECT_EQ(NameOf(child.RequestAssets(tree)), "nothing");
    EXPECT_EQ(NameOf(child.RequestAssets(lamp)), "Lantern");
    EXPECT_EQ(NameOf(parent.RequestAssets(tree)), "Oak");
    EXPECT_EQ(NameOf(child.RequestAssets(world.Data<ThemedAssetType>("Pond"))), "unknown");

    // A copy of the parent's groups with the child's overrides laid over them, in the parent's
    // order: entry 1 is the tree, entry 2 the lamp. Edits take effect once they are saved and the
    // cache is refreshed.
    auto groups = child.GetOverridenParentGroups();
    ASSERT_EQ(groups.size(), 1u);
    EXPECT_FALSE(groups[0].Entries[1].InheritParentAssets);
    groups[0].Entries[1].InheritParentAssets = true;
    groups[0].Entries[2].Templates = Asset("Candle");
    child.SaveParentOverrideList(groups);
    child.RefreshCache();
    EXPECT_EQ(NameOf(child.RequestAssets(tree)), "Oak");
    EXPECT_EQ(NameOf(child.RequestAssets(lamp)), "Candle");
}

TEST_F(ThemeTest, ParentsInACircleAreCut) {
    std::string lines;
    const auto log = Engine::ReadLog([&](const Engine::LogLine& line) { lines += line.text; });
    Theme& theme = Make("Ouroboros", nullptr, {});
    // The theme has to exist before it can be named as its own parent, so the link is set
    // afterwards. The walk up the parents must then end at its limit of 10 and log the theme's
    // name instead of running on forever.
    TestWorld::Fill(theme, {{"_parent", Engine::Ref(theme)}});
    theme.RefreshCache();
    EXPECT_NE(lines.find("More than 10 parents in Theme Ouroboros"), std::string::npos);
}

}  // namespace
}  // namespace QARVO::Dunrail
