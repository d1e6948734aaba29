/*
 * Fills an offer's banner with the name, description and end time of the live event to which the
 * promotion is linked. The banner hides itself if there is no such link, the event isn't on, or
 * its data can't be found. Otherwise the end time is kept, and each update hands it to the time
 * indicator again.
 */
#include "Screens/Collection/ScoreBonusEventBanner.h"

#include "App/AppManagers.h"
#include "App/Texts/LocalizedLabels.h"
#include "Engine/Types.h"
#include "GameData/Records/Promotions.h"
#include "Meta/LiveOps/LiveEventsManager.h"
#include "UI/Readouts/TimeWidgets.h"

namespace QARVO::Dunrail {

void ScoreBonusEventBanner::SetData(const Meta::Data::PromotionData& promotion) {
    // Comes before the early exits, so the base gets the promotion even if the banner is then
    // hidden.
    PromotionPopupBanner::SetData(promotion);
    if (promotion.LinkedEventId.empty())
        return Hide();
    const Meta::LiveEventsManager& events = Meta::AppManagers::LiveEvents();
    const Meta::TimeSlotStatus status = events.GetTimeStatusForEvent(promotion.LinkedEventId);
    const Meta::Data::LiveEventData* const event = events.GetEventData(promotion.LinkedEventId);
    if (!status.Happening || !event)
        return Hide();
    _end = status.EndTime;
    _timeIndicator->SetTargetTime(_end);
    // Name and description fall back separately: an event with only a name key shows its own name
    // above the default description.
    _eventNameLabel->SetKey(event->DisplayNameKey.empty() ? _defaultNameKey : event->DisplayNameKey);
    _eventDescriptionLabel->SetKey(event->DescriptionKey.empty() ? _defaultDescriptionKey : event->DescriptionKey);
}
void ScoreBonusEventBanner::OnUpdate() { _timeIndicator->SetTargetTime(_end); }

void Describe(Engine::TypeBuilder<ScoreBonusEventBanner>& type) {
    using Self = ScoreBonusEventBanner;
    type.Base<PromotionPopupBanner>()
        .Field<&Self::_timeIndicator>()
        .Field<&Self::_eventNameLabel>()
        .Field<&Self::_eventDescriptionLabel>()
        .Field<&Self::_defaultNameKey>()
        .Field<&Self::_defaultDescriptionKey>();
}
static const Engine::Described<ScoreBonusEventBanner> scoreBonusEventBanner;

}  // namespace QARVO::Dunrail
