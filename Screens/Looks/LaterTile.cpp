/*
 * Hides a tile until enough runs are done, and lets it grow in the first time a newcomer sees it.
 */
#include "Screens/Looks/LaterTile.h"

#include "Engine/Platform/Preferences.h"
#include "Engine/SceneObject.h"
#include "Engine/Tween.h"
#include "Engine/Types.h"
#include "Profile/ProfileManager.h"

namespace QARVO::Dunrail {

constexpr int RunsOfANewcomer = 6;  // whoever has run more often knows the place

void LaterTile::OnEnabled() {
    const int runs = Meta::ProfileManager::Current()->Stats.TotalRuns;
    if (runs < _afterRuns)
        return Object().SetActive(false);
    const std::string seenKey = "Seen/" + Object().Name();
    // From 7 runs on the tile is simply there, and no key is written.
    if (runs > RunsOfANewcomer || Engine::Preferences::GetInt(seenKey) != 0)
        return;
    // Marked before the tween, so switching the tile off and on again doesn't replay it.
    Engine::Preferences::SetInt(seenKey, 1);
    GetTransform().SetLocalScale({});
    Engine::TweenLocalScale(GetTransform(), Engine::One, 0.4f, {.ease = Engine::Ease::OutBack, .delay = 0.6f});
}

void Describe(Engine::TypeBuilder<LaterTile>& type) { type.Base<Engine::Component>().Field<&LaterTile::_afterRuns>(); }
static const Engine::Described<LaterTile> laterTile;

}  // namespace QARVO::Dunrail
