/*
 * Decides once, when a screen gets ready, which of its listed things are switched on, and lets the
 * new ones grow in one after the other. The two statics hold a preview for the whole world, so
 * they have to be set before a screen's OnReady reads them. Preferences remember what has been
 * seen.
 */
#include "Screens/Looks/GrowingScreen.h"

#include "Engine/Content/MayBeNone.h"
#include "Engine/PerWorld.h"
#include "Engine/Platform/Preferences.h"
#include "Engine/SceneObject.h"
#include "Engine/Tween.h"
#include "Engine/Types.h"
#include "Meta/FirstDays.h"
#include "Profile/ProfileManager.h"
#include "UI/Navigation/Slice.h"

namespace QARVO::Dunrail {

static Engine::PerWorld<bool> showsEverything;
static Engine::PerWorld<int> shownRuns;  // 0: those of the player

void GrowingScreen::ShowAsAfter(int runs) {
    *shownRuns = runs;
    Meta::FirstDays::OpenAll();
}
void GrowingScreen::ShowEverything() {
    *showsEverything = true;
    Meta::FirstDays::OpenAll();
}

// The first comparison also keeps the remainder from matching too early: with AfterRuns 4 and Each
// 3, a single run would give -3 % 3 == 0. Due are 4, 7 and 10 runs. Each is a divisor and mustn't
// be 0.
bool LaterThing::IsDue(int runs) const {
    return Meta::FirstDays::IsOpen(Feature) && runs >= AfterRuns && (runs - AfterRuns) % Each == 0;
}

void GrowingScreen::OnReady() {
    const bool isPreview = *shownRuns > 0 || *showsEverything;  // there nothing is new
    const int runs = *shownRuns > 0 ? *shownRuns : Meta::ProfileManager::Current()->Stats.TotalRuns;
    const std::string screen = Object().Find<Slice>(Engine::Scope::Parents)->Name();
    float delay = _delay;
    for (const LaterThing& thing : _later) {
        const std::string seenKey = "Seen/" + screen + '/' + thing.Object->Name();
        // What takes turns never counts as new, so it comes without popping up and leaves no key.
        const bool isNew = !isPreview && thing.Each == 1 && Engine::Preferences::GetInt(seenKey) == 0;
        const bool isShown = thing.Once ? isNew && Meta::FirstDays::IsNewToday(thing.Feature)
                                        : thing.IsDue(runs) || *showsEverything;
        thing.Object->SetActive(isShown);
        if (thing.InPlaceOf)
            thing.InPlaceOf->SetActive(!isShown);
        if (!isShown || !isNew)
            continue;
        Engine::Preferences::SetInt(seenKey, 1);
        Engine::Transform& place = thing.Object->GetTransform();
        // Shrunk at once, or it would stand at full size until its delay is over. With a _delay of
        // 0.6 the new things start at 0.6, 0.75 and 0.9 seconds.
        place.SetLocalScale({});
        Engine::TweenLocalScale(place, Engine::One, 0.4f, {.ease = Engine::Ease::OutBack, .delay = delay});
        delay += 0.15f;
    }
}

static void Describe(Engine::TypeBuilder<LaterThing>& type) {
    type.Field("Object", &LaterThing::Object)
        .Field("Feature", &LaterThing::Feature)
        .Field("AfterRuns", &LaterThing::AfterRuns)
        .Field("Each", &LaterThing::Each)
        .Field("Once", &LaterThing::Once)
        .Field("InPlaceOf", &LaterThing::InPlaceOf, Engine::MayBeNone());
}
void Describe(Engine::TypeBuilder<GrowingScreen>& type) {
    type.Base<Engine::Component>()
        .Field("_later", &GrowingScreen::_later)
        .Field("_delay", &GrowingScreen::_delay);
}
// Statics of one file are built in the order written, so LaterThing is described before the screen
// whose list holds it.
static const Engine::Described<LaterThing> laterThing;
static const Engine::Described<GrowingScreen> growingScreen;

}  // namespace QARVO::Dunrail
