/*
 * Sets off the entry trigger of each place and reads the sign it brings up. Names must be
 * translated and differ from each other, and the sign must have faded three seconds later.
 */
#include "Engine/Content/ContentStore.h"
#include "RunnerCore/Character/Motor/CharacterMotor.h"
#include "RunnerCore/Character/Triggers/CharacterTrigger.h"
#include "Tests/Screens.h"

#include <set>

namespace QARVO::Dunrail {
namespace {

TEST(PlacesOfTheRun, TellTheirNamesForAMoment) {
    ScreenGame game;
    game.StartRun();
    std::set<std::string> names;
    for (Engine::SceneObject* original : Engine::ContentStore::Current().Templates()) {
        const auto gate = original->Find<TriggerBase>();
        if (!gate || !original->Name().ends_with("Entry"))
            continue;
        // Raised on the template itself, so no piece of track has to be built or reached.
        gate->OnCharacterEnter.Raise(game.Runner().Motor());
        const std::string name = game.Text("Place");
        // A key without a text would show up as the key itself.
        EXPECT_EQ(name.find("place."), name.npos) << original->Name() << " has no text";
        EXPECT_TRUE(names.insert(name).second) << original->Name() << " is called " << name << ", too";
    }
    EXPECT_FALSE(names.empty());

    const auto alpha = [&game] { return game.Find("Place")->Find<Engine::TextLabel>()->GetColor().a; };
    EXPECT_EQ(alpha(), 1.0f);
    game.Run(3.0f);
    EXPECT_EQ(alpha(), 0.0f);
}

}  // namespace
}  // namespace QARVO::Dunrail
