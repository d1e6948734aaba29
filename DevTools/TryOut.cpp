/*
 * Prepares the running game for trying something out: its language, its player, its track or its
 * city. Names are compared with those the game knows, and an unknown one throws with a suggestion
 * instead of being passed on. The functions work directly on the game's managers and world, so
 * these must exist by the time of the call.
 */
#include "DevTools/TryOut.h"

#include "App/AppManagers.h"
#include "App/Consent/DataProtectionManager.h"
#include "App/Texts/LocalizationManager.h"
#include "DevTools/CustomDateTimeClock.h"
#include "Engine/Content/ContentStore.h"
#include "Engine/World.h"
#include "GameData/GameDataManager.h"
#include "GameData/Records/Promotions.h"
#include "Meta/Collection/CitiesManager.h"
#include "Meta/LiveOps/DataProcessor.h"
#include "Profile/ProfileManager.h"
#include "RunnerCore/Track/Route/RouteGenerationSystem.h"
#include "RunnerCore/Track/Sections/QuickPlay.h"
#include "Screens/Home/AgeGate.h"
#include "Screens/Shop/PromotionsHelper.h"
#include "UI/Navigation/UIManager.h"

#include <algorithm>
#include <cmath>
#include <stdexcept>

namespace QARVO::Dunrail::DevTools {

using Meta::AppManagers;

namespace {

// The views in the list only borrow their text, so its owners must outlive the call.
void Demand(std::string_view kind, const std::string& wanted, const std::vector<std::string_view>& known) {
    if (std::ranges::find(known, wanted) == known.end())
        throw std::runtime_error("There is no " + std::string(kind) + " \"" + wanted + "\"" +
                                 Engine::Suggestion(wanted, known) + ".");
}

/// It may have trains anywhere, so the runner starts where one of its copies begins.
void StartWith(const Chunk& chunk) {
    RouteGenerationSystem& route = *Engine::World::Current().FindData<RouteGenerationSystem>();
    const float length = chunk.ExitAnchorWorldPosition().z;
    // Moves the origin back by whole lengths, as few as reach it or pass it. With a length of 90,
    // a start at 200 and an origin at 0, 200 / 90 rounds up to 3, so the origin becomes -70 and
    // copies begin at -70, 20, 110 and 200, where the runner stands.
    const float behind = route.StartPos().z - route.Origin().z;
    route.SetOrigin(route.StartPos() - Engine::Vec3{0.0f, 0.0f, length * std::ceil(behind / length)});
}

}  // namespace

Engine::DateTime Moment(const std::string& dayAndTime) {
    const auto moment = CustomDateTimeClock::Read(dayAndTime);
    if (!moment)
        throw std::runtime_error("\"" + dayAndTime + "\" is no day and time such as \"24/12/26 08:00:00\".");
    return *moment;
}
void Speak(const std::string& language) {
    const auto& known = Meta::LocalizationManager::AvailableLanguages;
    // Comes first, so that only a language the game offers reaches Find, whose result is used
    // unasked.
    Demand("language", language, {known.begin(), known.end()});
    LocalizationPrefs::SetLanguage(*Engine::Culture::Find(language));
}

void AnswerAgeGate() {
    // Until there is a profile, a gate and a navigation that is ready, a call does nothing and the
    // next frame tries again.
    if (!Meta::ProfileManager::Current() || !AppManagers::DataProtection().ShouldAskForDataConsent())
        return;
    const auto gate = Engine::FindInScenes<AgeGateSlice>();
    if (gate && UIManager::Instance()->NavigationManager().IsReadyForNavigation())
        gate->SkipChecks(30, true);
}

Engine::Task<void> BeExperienced() {
    Meta::ProfileModel& player = *Meta::ProfileManager::Current();
    // An older player keeps his date. This has to precede the processing below, which would
    // otherwise still see a first day.
    player.Identity.CreationDate = std::min(player.Identity.CreationDate, Engine::DateTime::UtcNow().AddDays(-1));
    co_await Meta::DataProcessor::LoadAndProcessData();            // on his first day he had fewer offers
    player.Stats.TotalRuns = std::max(player.Stats.TotalRuns, 7);  // home has explained itself
    for (const char* const popup : {"ftueHoverboards", "ftueMissions", "ftueTokenBox"})
        player.UISeen.AddFTUEPopup(popup);
    AppManagers::Cities().FlagFeaturedCityPopupAsShown();
    for (const auto& promotion : Meta::GameDataManager::Instance().Promotions()->Promotions)
        if (const auto& popup = promotion.PopupPromotionDisplayData)
            PromotionsHelper::ResetCooldownForPopup(*popup, promotion);
}

void PlayOnly(const std::string& chunkOrSection) {
    std::vector<std::string_view> known;
    for (Engine::SceneObject* original : Engine::ContentStore::Current().Templates()) {
        const auto chunk = original->Find<Chunk>();
        if (!chunk)
            continue;
        // Chunks are searched before sections, so a chunk wins when both have the name. Only a
        // chunk moves the route's origin.
        if (original->Name() == chunkOrSection) {
            StartWith(*chunk);
            return QuickPlayChunkManager::SetAsset(chunk);
        }
        known.push_back(original->Name());
    }
    for (const auto& data : Engine::World::Current().Data())
        if (auto* const section = dynamic_cast<SectionConfig*>(data.get())) {
            if (section->Name() == chunkOrSection)
                return QuickPlaySectionConfigManager::SetAsset(*section);
            known.push_back(section->Name());
        }
    // Reached only when nothing matched, so this throws, with all the names gathered above to
    // suggest from.
    Demand("chunk or section", chunkOrSection, known);
}

bool RunIn(const std::string& city) {
    auto& cities = AppManagers::Cities();
    // An empty list means "not yet", and the caller can ask again; a wrong name in a filled list
    // throws.
    if (cities.GetCities().empty())
        return false;
    std::vector<std::string_view> known;
    for (const auto& each : cities.GetCities())
        known.push_back(each->ID());
    Demand("city", city, known);
    cities.SetCityTemporarilyOwned(cities.GetCity(city));
    cities.SetCurrentSelectedCity(city);
    return true;
}

}  // namespace QARVO::Dunrail::DevTools
