#pragma once

#include "Engine/Component.h"
#include "Engine/Event.h"
#include "Engine/Math.h"
#include "Engine/Platform/Format.h"

#include <functional>
#include <string>
#include <variant>

namespace Engine {
class TextLabel;
}

namespace QARVO::Dunrail {

/// Puts a text of the player's language into a label, and a new one when he chooses another language.
///
/// What it shows stands under a key, or comes from a function: one that puts a name or a number into a sentence. While
/// it is switched off it hears nothing, and catches up when it is on again.
///
/// Where a text has another beside it for those who play by keys, the label follows the hand that was used last.
class BaseLocalized : public Engine::Component {
public:
    using TextFunction = std::function<std::string()>;

    void SetKey(std::string key);
    void SetText(TextFunction text);
    void Clean();  // the key counts again

    /// The key's text with its placeholders filled; false when there is none.
    bool TryUpdateTextWithParameters(const std::vector<Engine::FormatArgument>& arguments);

    virtual void SetLocalizedText(const std::string& text);
    void SetColor(Engine::Color color);

protected:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    friend void Describe(Engine::TypeBuilder<BaseLocalized>& type);
    void Refresh();
    void FollowHand();

    // Set in content.
    std::string _key;
    Engine::Ref<Engine::TextLabel> _textField;

    bool _isSetAtRuntime = false;
    TextFunction _text;
    Engine::Subscription _loaded, _otherHand;
};

/// Shows the text of a key. Without a key its label is hidden; a layout may have left that out.
void ShowText(const Engine::Ref<BaseLocalized>& label, const std::string& key);

/// A label in the player's language.
class RichTextLocalized final : public BaseLocalized {};
/// Another name for the same. Nothing uses it yet.
class UILocalized final : public BaseLocalized {};

/// Marks a label that reads the same in each language. Nothing uses it yet.
class UIUnlocalized final : public Engine::Component {};

/// Shows a number as the player's language writes it.
class NumberLocalized final : public Engine::Component {
public:
    using Number = std::variant<std::int64_t, double>;

    void SetValue(Number value) { SetValue(value, {}); }
    void SetValue(Number value, std::string format);  // with one placeholder, as in "x{0}"
    void SetFormat(std::string format);
    void SetColor(Engine::Color color);

protected:
    void OnCreated() override;

private:
    friend void Describe(Engine::TypeBuilder<NumberLocalized>& type);
    void Refresh();

    Engine::Ref<Engine::TextLabel> _textField;  // set in content, or that of its object

    std::optional<Number> _value;  // before the first one the label stays as it is
    std::string _format;
    Engine::Subscription _loaded;
};

}  // namespace QARVO::Dunrail
