/*
 * Puts the texts of a daily live event on its panel: the name split over two labels, a headline
 * and a description where there are boxes for them, and for TerrificTuesdayPanel two jackpot
 * amounts. SetData keeps the event's id and fills in the name. It doesn't touch the description
 * boxes; they need a call to SetDescriptionBoxTexts, whose functions read the id that is kept.
 */
#include "Screens/Events/DailyEventPanel.h"

#include "App/AppManagers.h"
#include "App/Texts/LocalizationHelper.h"
#include "App/Texts/LocalizedLabels.h"
#include "Engine/Content/MayBeNone.h"
#include "Engine/Types.h"
#include "Engine/Ui/TextLabel.h"
#include "GameData/Records/LootTables.h"
#include "Meta/LiveOps/LiveEventsManager.h"
#include "UI/Log.h"
#include "UI/Readouts/TimeWidgets.h"

namespace QARVO::Dunrail {

using Meta::AppManagers;

// Everything before the last blank: "Super Mystery Monday" gives "Super Mystery" here and "Monday"
// below. Without a blank rfind returns npos, and substr then takes the whole name.
std::string DailyEventNameWidget::FirstPart(const std::string& name) { return name.substr(0, name.rfind(' ')); }
std::string DailyEventNameWidget::SecondPart(const std::string& name) {
    // For npos the addition wraps around to 0, which is well defined for an unsigned type.
    return name.substr(name.rfind(' ') + 1);  // without a blank from the start on
}
// Each function holds its own copy of the id and looks the name up whenever it is called.
void DailyEventNameWidget::SetEventText(const std::string& eventId) {
    _firstLabel->SetText([eventId] { return FirstPart(AppManagers::LiveEvents().GetEventDisplayName(eventId)); });
    _secondLabel->SetText([eventId] { return SecondPart(AppManagers::LiveEvents().GetEventDisplayName(eventId)); });
}

void DailyEventPanel::SetData(const std::string& eventId) {
    // The id must be kept first, as SetEventName reads it.
    _eventId = eventId;
    SetEventName();
}
void DailyEventPanel::SetEventName() { _eventName->SetEventText(_eventId); }
// Either box may be missing. The functions go through the panel and not through a copied id, so a
// call after a later SetData gives the texts of the new event.
void DailyEventPanel::SetDescriptionBoxTexts() {
    if (_descriptionBoxTopText)
        _descriptionBoxTopText->SetText([this] { return GetHeadlineText(); });
    if (_descriptionBoxBottomText)
        _descriptionBoxBottomText->SetText([this] { return GetDescriptionText(); });
}
// Two steps: the id gives the key, and the key gives the text.
std::string DailyEventPanel::GetHeadlineText() const {
    return LocalizationHelper::GetString(LocalizationHelper::GetEventHeadlineKey(_eventId));
}
std::string DailyEventPanel::GetDescriptionText() const {
    return LocalizationHelper::GetString(LocalizationHelper::GetEventDescriptionKey(_eventId));
}

void TerrificTuesdayPanel::SetData(const std::string& eventId) {
    // The base part comes first, so id and name are set even if a jackpot is missing below.
    DailyEventPanel::SetData(eventId);
    const Meta::LiveEventsManager& events = AppManagers::LiveEvents();
    const auto show = [](const Engine::Ref<Engine::TextLabel>& label, const Meta::Data::LootTableEntryData* jackpot,
                         const char* box) {
        // Shows the upper end of the entry. Without an entry the label keeps its former text and
        // an error is logged.
        if (jackpot)
            label->SetText(LocalizationHelper::ToFormattedNumber(jackpot->Max));
        else
            UiLog().Error(std::string("TerrificTuesdayPanel : No loot table override found for ") + box);
    };
    // The two lookups don't depend on each other: one missing entry doesn't keep the other from
    // being shown.
    show(_mysteryJackpotText, events.GetMegaJackpotRewardEntry(eventId), "mystery box.");
    show(_superMysteryJackpotText, events.GetSuperMegaJackpotRewardEntry(eventId), "super mystery box.");
}

void Describe(Engine::TypeBuilder<DailyEventNameWidget>& type) {
    type.Base<Engine::Component>()
        .Field<&DailyEventNameWidget::_firstLabel>()
        .Field<&DailyEventNameWidget::_secondLabel>();
}
void Describe(Engine::TypeBuilder<DailyEventPanel>& type) {
    using Engine::MayBeNone;
    using Self = DailyEventPanel;
    // The fields marked MayBeNone can be empty; the name widget can't, and SetEventName uses it
    // without a test.
    type.Base<Engine::Component>()
        .Field<&Self::_timeIndicator>(MayBeNone())
        .Field<&Self::_eventName>()
        .Field<&Self::_descriptionBoxTopText>(MayBeNone())
        .Field<&Self::_descriptionBoxBottomText>(MayBeNone());
}
void Describe(Engine::TypeBuilder<TerrificTuesdayPanel>& type) {
    type.Base<DailyEventPanel>()
        .Field<&TerrificTuesdayPanel::_mysteryJackpotText>()
        .Field<&TerrificTuesdayPanel::_superMysteryJackpotText>();
}
static const Engine::Described<DailyEventNameWidget> dailyEventNameWidget;
static const Engine::Described<DailyEventPanel> dailyEventPanel;
static const Engine::Described<TerrificTuesdayPanel> terrificTuesdayPanel;

}  // namespace QARVO::Dunrail
