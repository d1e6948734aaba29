#pragma once

#include "Engine/Component.h"
#include "Engine/Tween.h"

#include <functional>
#include <string_view>

namespace Engine {
class TextLabel;
}

namespace QARVO::Dunrail {

/// Shows a text for a while and lets it fade.
class FadingText final : public Engine::Component {
public:
    void ShowText(std::string_view text, float fadeWait, float fadeTime, std::function<void()> onFaded = {});
    void ShowText(std::string_view text);  // a fade that runs goes on with the new text
    void SetAlpha(float alpha);
    void HideText();

private:
    friend void Describe(Engine::TypeBuilder<FadingText>& type);
    Engine::Ref<Engine::TextLabel> _label;  // set in content
    Engine::Tween _sequence;
};

}  // namespace QARVO::Dunrail
