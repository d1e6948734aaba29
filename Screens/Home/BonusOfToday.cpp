/*
 * Shows how much of the score multiplier is temporary and how long it lasts, and hides itself when
 * no event adds to it. Refresh looks for the event again at each change of the multiplier and
 * keeps its end, which OnUpdate passes on to the time display.
 */
#include "Screens/Home/BonusOfToday.h"

#include "App/AppManagers.h"
#include "Engine/SceneObject.h"
#include "Engine/Types.h"
#include "Meta/ScoreMultiplierManager.h"
#include "Screens/Run/AddedMultipliers.h"
#include "UI/Readouts/TimeWidgets.h"

namespace QARVO::Dunrail {

void BonusOfToday::OnReady() {
    // Not tied to being enabled: Refresh switches off its own object and must still hear of the
    // change that brings it back.
    _multiplier =
        Meta::AppManagers::ScoreMultiplier().OnScoreMultiplierUpdated.Subscribe({this, &BonusOfToday::Refresh});
    Refresh();
}
void BonusOfToday::Refresh() {
    const Meta::ScoreMultiplierManager& multipliers = Meta::AppManagers::ScoreMultiplier();
    const EventScoreMultiplier* event = nullptr;
    // The last one found counts, so an event of the board goes before one of the character.
    for (const auto* const added :
         {&multipliers.GetSelectedCharacterMultipliers(), &multipliers.GetSelectedBoardMultipliers()})
        for (const auto& each : *added)
            if (const auto* const ofEvent = dynamic_cast<const EventScoreMultiplier*>(each.get()))
                event = ofEvent;
    Object().SetActive(event && multipliers.TemporaryBaseMultipliers() > 0);
    if (!event)
        return;
    _bonus->SetMultiplier(multipliers.TemporaryBaseMultipliers());
    _end = event->GetExpiryDate();
    OnUpdate();
}
void BonusOfToday::OnUpdate() { _time->SetTargetTime(_end); }

void Describe(Engine::TypeBuilder<BonusOfToday>& type) {
    type.Base<Engine::Component>().Field<&BonusOfToday::_bonus>().Field<&BonusOfToday::_time>();
}
static const Engine::Described<BonusOfToday> bonusOfToday;

}  // namespace QARVO::Dunrail
