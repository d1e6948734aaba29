#include "Screens/Looks/GrowingScreen.h"

#include "Engine/Content/MayBeNone.h"
#include "Engine/PerWorld.h"
#include "Engine/Platform/Preferences.h"
#include "Engine/SceneObject.h"
#include "Engine/Tween.h"
#include "Engine/Types.h"
#include "Profile/ProfileManager.h"

namespace QARVO::Dunrail {

static Engine::PerWorld<bool> showsEverything;
static Engine::PerWorld<int> shownRuns;  // 0: those of the player

void GrowingScreen::ShowAsAfter(int runs) { *shownRuns = runs; }
void GrowingScreen::ShowEverything() { *showsEverything = true; }

void GrowingScreen::OnReady() {
    const bool isPreview = *shownRuns > 0 || *showsEverything;  // there nothing is new
    const int runs = *shownRuns > 0 ? *shownRuns : Meta::ProfileManager::Current()->Stats.TotalRuns;
    const std::string seenKey = "RunsAtLastSight/" + GetTransform().Parent()->Object().Name();
    const int runsAtLastSight = Engine::Preferences::GetInt(seenKey);
    float delay = _delay;
    for (const LaterThing& thing : _later) {
        const bool isShown = thing.IsDue(runs) || *showsEverything;
        thing.Object->SetActive(isShown);
        if (thing.InPlaceOf)
            thing.InPlaceOf->SetActive(!isShown);
        if (thing.Each > 1 || !isShown || thing.AfterRuns <= runsAtLastSight || isPreview)
            continue;
        Engine::Transform& place = thing.Object->GetTransform();
        place.SetLocalScale({});
        Engine::TweenLocalScale(place, Engine::One, 0.4f, {.ease = Engine::Ease::OutBack, .delay = delay});
        delay += 0.15f;
    }
    if (!isPreview)
        Engine::Preferences::SetInt(seenKey, runs);
}

static void Describe(Engine::TypeBuilder<LaterThing>& type) {
    type.Field("Object", &LaterThing::Object)
        .Field("AfterRuns", &LaterThing::AfterRuns)
        .Field("Each", &LaterThing::Each)
        .Field("InPlaceOf", &LaterThing::InPlaceOf, Engine::MayBeNone());
}
void Describe(Engine::TypeBuilder<GrowingScreen>& type) {
    type.Base<Engine::Component>()
        .Field("_later", &GrowingScreen::_later)
        .Field("_delay", &GrowingScreen::_delay);
}
static const Engine::Described<LaterThing> laterThing;
static const Engine::Described<GrowingScreen> growingScreen;

}  // namespace QARVO::Dunrail
