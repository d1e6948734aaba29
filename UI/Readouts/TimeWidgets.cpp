/*
 * Shows how much time is left, in one widget that is told the time and one that works it out from
 * an end moment in each update. Both keep the last span and pass it to UIHelper with the new one,
 * which yields a text only if the shown parts differ, so labels are rarely touched. Localised
 * labels get a function in place of a finished string, so the text is built from the members when
 * it is called. When a localisation has loaded, the last span is forgotten, and the next one is
 * written even if it is the same.
 */
#include "UI/Readouts/TimeWidgets.h"

#include "App/AppCore.h"
#include "App/AppManagers.h"
#include "App/AppTime.h"
#include "App/Texts/LocalizationManager.h"
#include "App/Texts/LocalizedLabels.h"
#include "Engine/Content/MayBeNone.h"
#include "Engine/SceneObject.h"
#include "Engine/Types.h"
#include "Engine/Ui/Image.h"
#include "Engine/Ui/TextLabel.h"
#include "UI/Log.h"

namespace QARVO::Dunrail {

using Engine::TimeSpan;

/// What has run out meanwhile has no time left, not less.
static std::optional<std::string> TryFormatTimeLeft(TimeSpan& shown, TimeSpan left) {
    left = std::max(left, TimeSpan());
    // The new span replaces the old one even if no text comes back. Going from 1 h 5 min 40 s to 1
    // h 5 min 39 s gives none, because only hours and minutes are shown.
    return UIHelper::TryFormatTimeFourDigits(std::exchange(shown, left), left);
}
// Negative once the moment has passed; TryFormatTimeLeft raises that to 0.
static Engine::TimeSpan TimeUntil(Engine::DateTime moment) { return moment - AppCore::Time().ClientTime(); }

// A time that its owner sets

void UITimeIndicator::OnEnabled() {
    // Only forgets the span and writes nothing: the label follows with the owner's next call.
    _loaded = Meta::AppManagers::Localization().OnLocalizationLoaded.Subscribe(
        {this, [this] { _lastTimeSpan = UIHelper::NoTime; }});
}
void UITimeIndicator::OnDisabled() { _loaded = {}; }

void UITimeIndicator::SetTargetTime(Engine::DateTime endTime) { SetTimeSpan(TimeUntil(endTime)); }
void UITimeIndicator::SetTimeSpan(TimeSpan span) {
    const auto text = TryFormatTimeLeft(_lastTimeSpan, span);
    if (!text)
        return;
    // Kept for Text, which falls back on it while _lastTimeSpan is NoTime.
    _lastTimeText = *text;
    // The localised label goes first; the plain field is written only without one.
    if (_localizedText)
        _localizedText->SetText([this] { return Text(); });
    else if (_textField)
        _textField->SetText(Text());
}
std::string UITimeIndicator::Text() const {
    const std::string prefix = _prefixKey.empty() ? "" : Meta::AppManagers::Localization().GetString(_prefixKey);
    // NoTime as the previous time makes sure that a text comes back, so the time is formatted anew
    // in the present language. After a reset there is no span to format, and the last text serves.
    const auto now = _lastTimeSpan == UIHelper::NoTime
                         ? std::nullopt
                         : UIHelper::TryFormatTimeFourDigits(UIHelper::NoTime, _lastTimeSpan);
    return prefix + now.value_or(_lastTimeText);
}

void UITimeIndicator::SetColor(Engine::Color background) {
    if (_backgroundImage)
        _backgroundImage->SetColor(background);
}
// The text colour goes to both kinds of label, whichever is in use, and to the clocks.
void UITimeIndicator::SetColor(Engine::Color background, Engine::Color text) {
    SetColor(background);
    if (_textField)
        _textField->SetColor(text);
    if (_localizedText)
        _localizedText->SetColor(text);
    for (const auto& clock : _clockImages)
        if (clock)
            clock->SetColor(text);
}
void UITimeIndicator::SetColor(std::string_view backgroundRGB, std::string_view textRGB) {
    // Both are parsed before anything is set, so that each unreadable one gets its own warning and
    // a half-valid pair leaves all colours alone.
    const auto background = Engine::ParseHtmlColor(backgroundRGB), text = Engine::ParseHtmlColor(textRGB);
    const auto& log = UiLog();
    if (!background)
        log.Warning("Cannot parse background color " + std::string(backgroundRGB));
    if (!text)
        log.Warning("Cannot parse foreground color " + std::string(textRGB));
    if (background && text)
        SetColor(*background, *text);
}

// A time that counts by itself

void UITimeUpdater::OnCreated() {
    Meta::AppManagers::Localization().OnLocalizationLoaded.Add({this, [this] { _lastTimeSpan = UIHelper::NoTime; }});
}
void UITimeUpdater::Init(Engine::DateTime endTime, bool showBackground, std::string textKey, bool updateTimer) {
    // Stored before SetTimeSpan, because the label's function reads the key to build its sentence.
    _textKey = std::move(textKey);
    _endTime = endTime;
    UpdateTimer = updateTimer;
    _lastTimeSpan = UIHelper::NoTime;  // else the same time would keep its old sentence
    if (!_backgroundImage)
        return;
    _backgroundImage->SetEnabled(showBackground);
    SetTimeSpan(TimeUntil(_endTime));
}
void UITimeUpdater::SetTimeSpan(TimeSpan span) {
    const auto text = TryFormatTimeLeft(_lastTimeSpan, span);
    if (!text)
        return;
    _timeText = *text;
    if (_timerText)
        _timerText->SetText([this] { return UpdateTextTime(); });
}
std::string UITimeUpdater::UpdateTextTime() const {
    // The sentence gets the formatted time as its argument.
    return _textKey.empty() ? _timeText : Meta::AppManagers::Localization().FormatString(_textKey, _timeText);
}
void UITimeUpdater::OnUpdate() {
    if (!UpdateTimer)
        return;
    const TimeSpan remaining = TimeUntil(_endTime);
    // Counts in whole seconds: 1.9 s left is 1 and goes on, 0.9 s is 0 and ends the countdown. A
    // moment already past ends it at the first update.
    if (remaining.ticks / TimeSpan::TicksPerSecond > 0)
        return SetTimeSpan(remaining);
    // Switched off before the event, so that a listener can call Init for the next countdown
    // without having it stopped again.
    UpdateTimer = false;
    OnTimeExpired.Raise();
}

void Describe(Engine::TypeBuilder<UITimeIndicator>& type) {
    using Engine::MayBeNone;
    // Either label may be missing, since SetTimeSpan picks whichever is there.
    type.Base<Engine::Component>()
        .Field<&UITimeIndicator::_backgroundImage>(MayBeNone())
        .Field<&UITimeIndicator::_textField>(MayBeNone())
        .Field<&UITimeIndicator::_localizedText>(MayBeNone())
        .Field<&UITimeIndicator::_prefixKey>()
        .Field<&UITimeIndicator::_clockImages>();
}
void Describe(Engine::TypeBuilder<UITimeUpdater>& type) {
    type.Base<Engine::Component>()
        .Field<&UITimeUpdater::OnTimeExpired>()
        .Field<&UITimeUpdater::_backgroundImage>(Engine::MayBeNone())
        .Field<&UITimeUpdater::_timerText>();
}
static const Engine::Described<UITimeIndicator> uiTimeIndicator;
static const Engine::Described<UITimeUpdater> uiTimeUpdater;

}  // namespace QARVO::Dunrail
