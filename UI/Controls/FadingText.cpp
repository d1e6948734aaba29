/*
 * Writes a text at full opacity and, if asked, runs a tween that waits, takes the label's alpha to
 * 0 and then calls back. A single tween is held, and a new fade or a hide ends it first.
 */
#include "UI/Controls/FadingText.h"

#include "Engine/Types.h"
#include "Engine/Ui/TextLabel.h"

namespace QARVO::Dunrail {

void FadingText::ShowText(std::string_view text, float fadeWait, float fadeTime, std::function<void()> onFaded) {
    ShowText(text);
    _sequence.Kill();
    Engine::TextLabel& label = *_label;
    // Reads the colour when it is called, not when the sequence is built, so only alpha differs
    // between the fade's start and its goal.
    const auto fade = [&label, fadeTime] {
        Engine::Color faded = label.GetColor();
        faded.a = 0.0f;
        return Engine::TweenValue<Engine::Color>(
            label, [&label] { return label.GetColor(); }, [&label](Engine::Color color) { label.SetColor(color); },
            faded, fadeTime);
    };
    _sequence = Engine::TweenSequence(label, {{.wait = fadeWait, .start = fade, .then = std::move(onFaded)}});
}
void FadingText::ShowText(std::string_view text) {
    SetAlpha(1.0f);
    _label->SetText(text);
}
void FadingText::HideText() {
    _sequence.Kill();  // a fade would show it again
    SetAlpha(0.0f);
}
void FadingText::SetAlpha(float alpha) {
    Engine::Color color = _label->GetColor();
    color.a = alpha;
    _label->SetColor(color);
}

void Describe(Engine::TypeBuilder<FadingText>& type) { type.Base<Engine::Component>().Field<&FadingText::_label>(); }
static const Engine::Described<FadingText> fadingText;

}  // namespace QARVO::Dunrail
