/*
 * Tests two ways of changing how widgets look. A StateSwitcher saves the look of its targets under
 * a name and puts it back on request. Colour schemas are loaded from JSON, gathered in a
 * collection and handed to widgets through the UIManager, which is given their provider before the
 * widget is spawned.
 */
#include "Engine/Ui/Image.h"
#include "Foundation/Logging/AppLegacyLoggers.h"
#include "Tests/OnScreen.h"
#include "UI/Controls/StateSwitcher.h"
#include "UI/Looks/ColorReceivers.h"
#include "UI/Navigation/UIManager.h"

namespace QARVO::Dunrail {
namespace {

using SwitchTest = Engine::OnScreen;

TEST_F(SwitchTest, ObjectsTakeTheLookThatTheyHadWhenAStateWasSaved) {
    auto& image = Add<Engine::Image>({100.0f, 100.0f});
    auto& later = Add<Engine::Image>({10.0f, 10.0f});
    auto& switcher = world.CreateObject("Switcher").AddComponent<StateSwitcher>();
    switcher.AddTarget(image.Object());
    // Saving the first state also makes it the current one; adding "large" later saves a look but
    // doesn't switch.
    switcher.AddState("small");
    const std::string small = switcher.CurrentStateID();
    EXPECT_EQ(small, switcher.States()[0].StateID());
    image.SetColor({1.0f, 0.0f, 0.0f, 1.0f});
    PlaceOf(image).SetSizeDelta({300.0f, 50.0f});
    image.GetTransform().SetSiblingIndex(1);
    switcher.AddState("large");
    EXPECT_EQ(switcher.CurrentStateID(), small);

    // Joins after both states were saved. The look it has on joining must stand in for them, so
    // switching leaves it at 10 by 10.
    switcher.AddTarget(later.Object());
    switcher.SwitchState("small");
    EXPECT_EQ(PlaceOf(image).Size(), (Engine::Vec2{100.0f, 100.0f}));
    EXPECT_EQ(image.GetColor(), Engine::Color{});
    EXPECT_EQ(image.GetTransform().SiblingIndex(), 0);
    EXPECT_EQ(PlaceOf(later).Size(), (Engine::Vec2{10.0f, 10.0f}));
    switcher.SwitchState("large");
    EXPECT_EQ(PlaceOf(image).Size(), (Engine::Vec2{300.0f, 50.0f}));
    // An unknown name must leave "large" current. Had it gone to "small", the next line would
    // delete that one and the check after it would fail.
    switcher.SwitchState("unheard of");
    switcher.DeleteState(switcher.CurrentStateID());
    EXPECT_EQ(switcher.CurrentStateID(), small);

    Engine::Destroy(later.Object());
    switcher.ValidateTargets();
    EXPECT_EQ(switcher.Targets().size(), 1u);
}

/// Takes a whole schema, as the widgets of promotions do.
class Widget final : public UIElementColorReceiver {
public:
    using UIElementColorReceiver::ApplyColor;
    const PromotionSingleItemWidgetColorSchema* Find(const std::string& id) {
        return GetSchema<PromotionSingleItemWidgetColorSchema>(id);
    }
};
void Describe(Engine::TypeBuilder<Widget>& type) { type.Base<UIElementColorReceiver>(); }
const Engine::Described<Widget> widgetDescription;

TEST_F(SwitchTest, SchemasAreFoundByKindAndName) {
    Engine::ContentStore::Current().Load(R"([
        {"type": "PromotionWidgetSingleItemColorSchemaGroup", "name": "Items", "_schemas": [{"ID": "night"}, {"ID": "day"}],
            "_defaultSchemas": [{"ID": "plain", "PriceRibbonColor": "#FF0000"}, {"ID": "day"}]},
        {"type": "CurrencySaleWidgetColorSchemaGroup", "name": "Sales", "_schemas": [{"ID": "night"}]},
        {"type": "UIColorSchemaCollection", "name": "All", "_groups": ["Sales", "Items"]},
        {"template": "Schemas", "components": {"UIColorSchemaProvider": {"Schemas": "All"}}}])",
                                         "Schemas.json");
    const auto all = world.FindData<UIColorSchemaCollection>("All");
    // The order is that of _groups: first "night" of Sales, then Items with its default schemas
    // ahead of its others. The second "day" of Items is dropped, while "night" may stand twice,
    // since it comes from two groups of different kinds.
    EXPECT_EQ(all->GetAllSchemaIDs(), (std::vector<std::string>{"night", "plain", "day", "night"}));
    TestWorld::Fill(
        *UIManager::Instance(),
        {{"_schemas",
          Engine::Copy(*Engine::ContentStore::Current().FindTemplate("Schemas")).Find<UIColorSchemaProvider>()}});

    auto& widget = world.Spawn<Widget>("Widget", {{"_defaultColorSchemaID", std::string("plain")}});
    // An empty id falls back on _defaultColorSchemaID, here "plain"; an unknown one gives null and
    // not the default.
    EXPECT_EQ(widget.Find("")->PriceRibbonColor, (Engine::Color{1.0f, 0.0f, 0.0f, 1.0f}));
    EXPECT_EQ(widget.Find("night")->ID, "night");
    EXPECT_EQ(widget.Find("none"), nullptr);

    auto& image = Add<Engine::Image>({10.0f, 10.0f});
    // Alpha 0 switches the object off. The next colour is still taken over, but its alpha of 1
    // doesn't switch the object on again.
    Widget::ApplyColor(image, {1.0f, 1.0f, 1.0f, 0.0f});
    Widget::ApplyColor(image, {0.0f, 1.0f, 0.0f, 1.0f});
    EXPECT_FALSE(image.Object().IsActive());  // for good
    EXPECT_EQ(image.GetColor(), (Engine::Color{0.0f, 1.0f, 0.0f, 1.0f}));
    world.errors.Expect("two colour schemas \"day\"");
}

}  // namespace
}  // namespace QARVO::Dunrail
