/*
 * Finds the live event that goes with a character or board and puts its name on a label. The
 * public overloads narrow their argument down to an available character or board, then ask for its
 * main event and that event's score multiplier. Show keeps the results, and both the label's
 * callback and Look go by them later, so an item has to be shown before Look has an event to act
 * on.
 */
#include "Screens/Collection/EventNameWidget.h"

#include "App/AppManagers.h"
#include "App/Texts/LocalizationHelper.h"
#include "App/Texts/LocalizedLabels.h"
#include "Engine/Types.h"
#include "Meta/Collection/BoardsManager.h"
#include "Meta/Collection/CharactersManager.h"
#include "Meta/LiveOps/LiveEventsManager.h"
#include "Meta/ScoreMultiplierManager.h"
#include "Screens/Run/AddedMultipliers.h"
#include "UI/Log.h"
#include "UI/Navigation/ViewConfig.h"

namespace QARVO::Dunrail {

using Meta::AppManagers;

// A null item fails both casts, as does an item of another type; the event shown before then stays
// in place.
void EventNameWidget::ShowItemEventName(const Meta::INonConsumableItem* item) {
    if (const auto* board = dynamic_cast<const Meta::AvailableBoard*>(item))
        ShowBoardEventName(*board);
    else if (const auto* character = dynamic_cast<const Meta::AvailableCharacter*>(item))
        ShowCharacterEventName(*character);
}
void EventNameWidget::ShowCharacterEventName(const Meta::AvailableCharacter& character) {
    const std::string event = AppManagers::LiveEvents().GetMainEventForCharacter(character);
    Show(event, AppManagers::ScoreMultiplier().GetCharacterEventMultiplierValue(character.ID(), event),
         character.IsOwned());
}
// An id that leads to no character changes nothing, neither the label nor the stored event.
void EventNameWidget::ShowCharacterEventName(const std::string& characterId) {
    if (const auto character = AppManagers::Characters().GetCharacter(characterId))
        ShowCharacterEventName(*character);
}
void EventNameWidget::ShowBoardEventName(const Meta::AvailableBoard& board) {
    const std::string event = AppManagers::LiveEvents().GetMainEventForBoard(board);
    Show(event, AppManagers::ScoreMultiplier().GetBoardEventMultiplierValue(board.ID(), event), board.IsOwned());
}
void EventNameWidget::ShowBoardEventName(const std::string& boardId) {
    if (const auto board = AppManagers::Boards().GetBoard(boardId))
        ShowBoardEventName(*board);
}

// The members are set before the label gets its callback, which reads them. A multiplier of 0
// means no score bonus; 1 is enough for one.
void EventNameWidget::Show(std::string eventId, int multiplier, bool isOwned) {
    _isItemOwned = isOwned;
    _eventId = std::move(eventId);
    _isScoreBonusEvent = multiplier > 0;
    // A callback and not a finished string, so each call looks up the name of the event stored at
    // that time.
    _label->SetText([this] { return GetLocalizedEventName(); });
}
std::string EventNameWidget::GetLocalizedEventName() const {
    const std::string name = AppManagers::LiveEvents().GetEventDisplayName(_eventId);
    if (!name.empty())
        return name;
    // An event without a name but with a multiplier of 5 gets the default text; with 0 it is
    // logged and the name is empty.
    if (_isScoreBonusEvent)
        return LocalizationHelper::GetString(_defaultScoreBonusEventKey);
    UiLog().Error("No event name found for " + _eventId + ".");
    return {};
}

/// Only the event of the day has a window of its own. Others bring offers, and points to who needs none.
void EventNameWidget::Look() {
    // The daily event comes first, even for an owned item with a bonus. For other events, an owned
    // item with a multiplier of 2 gets the tooltip, and the same item not yet owned leads to the
    // offers.
    if (AppManagers::LiveEvents().IsDailyEvent(_eventId))
        _dayView->Open();
    else if (_isItemOwned && _isScoreBonusEvent)
        _multiplier->ShowToolTip();
    else
        _offersView->Open();
}

void Describe(Engine::TypeBuilder<EventNameWidget>& type) {
    type.Base<Engine::Component>()
        .Field<&EventNameWidget::_label>()
        .Field<&EventNameWidget::_defaultScoreBonusEventKey>()
        .Field<&EventNameWidget::_dayView>()
        .Field<&EventNameWidget::_offersView>()
        .Field<&EventNameWidget::_multiplier>()
        .Operation("Look", &EventNameWidget::Look);
}
static const Engine::Described<EventNameWidget> eventNameWidget;

}  // namespace QARVO::Dunrail
