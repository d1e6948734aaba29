#pragma once

#include "Engine/Component.h"
#include "GameData/Records/FirstDays.h"

#include <vector>

namespace QARVO::Dunrail {

/// What is there only when the player has got to know its feature, or after some runs, and then perhaps not
/// after each.
struct LaterThing {
    Engine::Ref<Engine::SceneObject> Object;  // stored inactive
    Meta::Data::Feature Feature = Meta::Data::Feature::None;
    int AfterRuns = 0;
    int Each = 1;                                // 3: after the first of them, then after each third
    bool Once = false;                           // says what is new today, at the first sight alone
    Engine::Ref<Engine::SceneObject> InPlaceOf;  // hidden meanwhile; may be none
    bool IsDue(int runs) const;
};

/// Keeps back what a newcomer has no use for yet. What is new on a screen pops up once.
class GrowingScreen final : public Engine::Component {
public:
    static void ShowAsAfter(int runs);  // for who wants to see a screen as one who has played for a while
    static void ShowEverything();       // also what takes turns

protected:
    void OnReady() override;  // the run that has just ended counts by then

private:
    friend void Describe(Engine::TypeBuilder<GrowingScreen>& type);

    // Set in content.
    std::vector<LaterThing> _later;
    float _delay = 0.6f;  // seconds until the first new thing pops up; the others follow
};

}  // namespace QARVO::Dunrail
