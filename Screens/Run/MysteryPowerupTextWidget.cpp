/*
 * Shows a text when one of four channels tells what a pick-up has given. OnEnabled ties each
 * channel to its text key, and ShowText first claims the place shared with the lessons, then shows
 * the localized text.
 */
#include "Screens/Run/MysteryPowerupTextWidget.h"

#include "App/Texts/LocalizationHelper.h"
#include "Engine/Types.h"
#include "Foundation/Events/EventChannel.h"
#include "Screens/Run/Lesson.h"
#include "UI/Controls/FadingText.h"

namespace QARVO::Dunrail {

void MysteryPowerupTextWidget::OnEnabled() {
    _fadingText->HideText();
    const auto tell = [this](const Engine::Ref<Common::EventChannel>& channel, const char* key) {
        // The inner function copies the key, because it is called long after this helper and its
        // parameters are gone.
        _subscriptions.push_back(channel->Subscribe({this, [this, key] { ShowText(key); }}));
    };
    tell(_doubleJumpEnabled, DoubleJumpKey);
    tell(_scoreMultiplierEnabled, ScoreMultiplierKey);
    tell(_randomBoardEnabled, RandomBoardKey);
    tell(_doubleCoinsEnabled, DoubleCoinsKey);
}
void MysteryPowerupTextWidget::ShowText(const char* key) {
    // Claimed before the new text is shown: the one before may be this same label, and hiding it
    // afterwards would take the new words away. The label is checked because it may be gone when
    // the next text claims the place.
    Lesson::TakePlace([text = _fadingText] {
        if (text)
            text->HideText();
    });
    _fadingText->ShowText(LocalizationHelper::GetString(key), _fadeWait, _fadeTime);
}

void Describe(Engine::TypeBuilder<MysteryPowerupTextWidget>& type) {
    using Self = MysteryPowerupTextWidget;
    type.Base<Engine::Component>()
        .Field<&Self::_fadingText>()
        .Field<&Self::_fadeWait>()
        .Field<&Self::_fadeTime>()
        .Field<&Self::_doubleJumpEnabled>()
        .Field<&Self::_scoreMultiplierEnabled>()
        .Field<&Self::_randomBoardEnabled>()
        .Field<&Self::_doubleCoinsEnabled>();
}
static const Engine::Described<MysteryPowerupTextWidget> mysteryPowerupTextWidget;

}  // namespace QARVO::Dunrail
