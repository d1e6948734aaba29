/*
 * Shows what adds to a score multiplier, as one sum and as a list of its parts.
 * AddedMultiplierWidget adds up the values, hides itself when the sum is too small, and keeps the
 * parts so that a tap can hand them to a StackedMultiplierListWidget. The list spawns one line for
 * each part that has a template, with a separate template for live events, and despawns its old
 * lines before it is filled again. Each line shows its value through an AddedMultiplierWidget of
 * its own.
 */
#include "Screens/Run/AddedMultipliers.h"

#include "App/AppManagers.h"
#include "App/Texts/LocalizedLabels.h"
#include "Engine/Content/MayBeNone.h"
#include "Engine/Platform/Format.h"
#include "Engine/SceneObject.h"
#include "Engine/Types.h"
#include "Engine/Ui/TextLabel.h"
#include "Meta/ScoreMultiplierManager.h"
#include "UI/Lists/UIElementSpawner.h"
#include "UI/Log.h"
#include "UI/Readouts/TimeWidgets.h"

namespace QARVO::Dunrail {

void AddedMultiplierWidget::SetItemMultipliers(const std::string& itemId, Meta::Data::TemporaryMultiplierType type) {
    const Multipliers* const multipliers = Meta::AppManagers::ScoreMultiplier().GetItemMultipliers(itemId, type);
    // An item without multipliers counts as an empty list, so its sum is 0 and the widget hides
    // under the default minimum of 1. It also clears what an earlier item left for the tooltip.
    SetMultipliers(multipliers ? *multipliers : Multipliers());
}
void AddedMultiplierWidget::SetMultipliers(const Multipliers& multipliers) {
    int sum = 0;
    for (const auto& multiplier : multipliers)
        sum += multiplier->Value;
    // Kept for ShowToolTip. SetMultiplier on its own leaves this list as it was.
    _multipliers = multipliers;
    SetMultiplier(sum);
}
void AddedMultiplierWidget::SetMultiplier(int value) {
    // With the default minimum and format, 0 hides the widget and 3 reads "+3".
    if (value < _minValueForDisplay)
        return Hide();
    if (_visualRoot)
        _visualRoot->SetActive(true);
    _multiplierText->SetText(Engine::Format(_multiplierFormat, value));
}
void AddedMultiplierWidget::Hide() {
    if (_visualRoot)
        _visualRoot->SetActive(false);
}

void AddedMultiplierWidget::ShowToolTip() {
    if (!_tooltipObject)
        return;
    // Either a new copy is made at each call, under the given parent or this object, or the one
    // list in the scene is filled again.
    StackedMultiplierListWidget& list =
        _instantiateTooltip ? Engine::Copy(*_tooltipObject, _tooltipParent ? _tooltipParent.Get() : &GetTransform())
                            : *_tooltipObject;
    list.SetData(_multipliers);
    // Has to follow SetData, which may switch the object off when the list is empty; the tooltip
    // opens in either case.
    list.Object().SetActive(true);
}

void ScoreMultiplierInfoWidget::SetData(const AddedScoreMultiplier& multiplier) {
    // Passes the bare value, so the inner widget gets no parts to list. Its own minimum still
    // applies and can hide the number.
    _multiplier->SetMultiplier(multiplier.Value);
}
void EventScoreMultiplierWidget::SetData(const AddedScoreMultiplier& multiplier) {
    ScoreMultiplierInfoWidget::SetData(multiplier);
    // A cast to a reference throws std::bad_cast for any other kind of multiplier.
    // StackedMultiplierListWidget keeps to this by choosing the template by type.
    const auto& event = dynamic_cast<const EventScoreMultiplier&>(multiplier);
    // The lambda holds its own copy of the event, so the label can ask for the name again after
    // the multiplier is gone.
    _eventNameLabel->SetText([event] { return event.GetEventName(); });
    _timeIndicator->SetTargetTime(event.GetExpiryDate());
}

const Engine::Ref<ScoreMultiplierInfoWidget>& StackedMultiplierListWidget::TemplateFor(
    const AddedScoreMultiplier& multiplier) const {
    // The same type test as the cast in EventScoreMultiplierWidget; the two must stay in step.
    return dynamic_cast<const EventScoreMultiplier*>(&multiplier) ? _eventTemplate : _baseTemplate;
}
void StackedMultiplierListWidget::SetData(const ItemScoreMultiplierMap::Multipliers& multipliers) {
    // Lets the list be filled again and again without old lines staying behind.
    Cleanup();
    // Switches on as well as off, and goes by the multipliers passed in, not by the lines that get
    // spawned.
    if (_deactivateOnEmpty)
        Object().SetActive(!multipliers.empty());
    for (const auto& multiplier : multipliers) {
        const auto& original = TemplateFor(*multiplier);
        if (!original) {
            UiLog().ErrorFormat(
                "{0} has no template for a multiplier {1}", Object().Name(),
                dynamic_cast<const EventScoreMultiplier*>(multiplier.get()) ? "of a live event" : "of its own");
            // One missing template costs that line alone; the rest of the list is still built.
            continue;
        }
        const auto line = _spawner->Spawn(*original);
        line->SetData(*multiplier);
        _instantiatedMultipliers.push_back(line);
    }
}
void StackedMultiplierListWidget::Cleanup() {
    // A line may have been destroyed elsewhere in the meantime, so empty references are passed
    // over.
    for (const auto& line : _instantiatedMultipliers)
        if (line)
            _spawner->Despawn(*line);
    _instantiatedMultipliers.clear();
}

void Describe(Engine::TypeBuilder<AddedMultiplierWidget>& type) {
    using Self = AddedMultiplierWidget;
    // The fields marked MayBeNone are those that the code tests before use. The text is
    // dereferenced without a test and must be set.
    type.Base<Engine::Component>()
        .Field<&Self::_visualRoot>(Engine::MayBeNone())
        .Field<&Self::_multiplierText>()
        .Field<&Self::_multiplierFormat>()
        .Field<&Self::_minValueForDisplay>()
        .Field<&Self::_tooltipObject>(Engine::MayBeNone())
        .Field<&Self::_tooltipParent>(Engine::MayBeNone())
        .Field<&Self::_instantiateTooltip>()
        .Operation("ShowToolTip", &Self::ShowToolTip);
}
void Describe(Engine::TypeBuilder<ScoreMultiplierInfoWidget>& type) {
    type.Base<Engine::Component>().Field<&ScoreMultiplierInfoWidget::_multiplier>();
}
void Describe(Engine::TypeBuilder<EventScoreMultiplierWidget>& type) {
    type.Base<ScoreMultiplierInfoWidget>()
        .Field<&EventScoreMultiplierWidget::_eventNameLabel>()
        .Field<&EventScoreMultiplierWidget::_timeIndicator>();
}
void Describe(Engine::TypeBuilder<StackedMultiplierListWidget>& type) {
    using Self = StackedMultiplierListWidget;
    type.Base<Engine::Component>()
        .Field<&Self::_spawner>()
        .Field<&Self::_baseTemplate>(Engine::MayBeNone())
        .Field<&Self::_eventTemplate>(Engine::MayBeNone())
        .Field<&Self::_deactivateOnEmpty>();
}
static const Engine::Described<AddedMultiplierWidget> addedMultiplierWidget;
static const Engine::Described<ScoreMultiplierInfoWidget> scoreMultiplierInfoWidget;
static const Engine::Described<EventScoreMultiplierWidget> eventScoreMultiplierWidget;
static const Engine::Described<StackedMultiplierListWidget> stackedMultiplierListWidget;

}  // namespace QARVO::Dunrail
