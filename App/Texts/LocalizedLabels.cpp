/*
 * Fills labels with texts and numbers in the player's language, and fills them again when another
 * language has loaded. Both kinds of label end in one private refresh, which takes what was last
 * set, asks the localization manager for the wording and hands it to the text label. Setters store
 * first and refresh afterwards. Key labels listen only while they are enabled, number labels from
 * their creation on. The descriptions at the end tell the engine which fields content can set.
 */
#include "App/Texts/LocalizedLabels.h"

#include "App/AppManagers.h"
#include "App/Texts/LocalizationManager.h"
#include "Engine/Content/MayBeNone.h"
#include "Engine/Input/Input.h"
#include "Engine/SceneObject.h"
#include "Engine/Types.h"
#include "Engine/Ui/TextLabel.h"

namespace QARVO::Dunrail {

static Meta::LocalizationManager& Language() { return Meta::AppManagers::Localization(); }
// The second text stands under the same key with a suffix: "Jump" has "JumpKey" beside it.
static std::string ForKeys(const std::string& key) { return key + "Key"; }  // what those who play by keys read

// While a function from SetText is in place, the new key is only stored; it shows after Clean and
// a further refresh.
void BaseLocalized::SetKey(std::string key) {
    _key = std::move(key);
    Refresh();
}
// The function is kept and called at each refresh, so its sentence follows a change of language.
// An empty function lets the key count.
void BaseLocalized::SetText(TextFunction text) {
    _isSetAtRuntime = true;
    _text = std::move(text);
    Refresh();
}
// Doesn't refresh: the old text stays until SetKey or an event brings the next one.
void BaseLocalized::Clean() {
    _isSetAtRuntime = false;
    _text = nullptr;
}
// The filled text isn't remembered. The next refresh writes the function's text or the plain text
// of the key over it.
bool BaseLocalized::TryUpdateTextWithParameters(const std::vector<Engine::FormatArgument>& arguments) {
    if (_key.empty() || arguments.empty() || !Language().HasKey(_key))
        return false;
    SetLocalizedText(Language().FormatList(_key, arguments));
    return true;
}

void BaseLocalized::OnEnabled() {
    if (!_textField)
        _textField = Object().Find<Engine::TextLabel>();
    _loaded = Language().OnLocalizationLoaded.Subscribe({this, &BaseLocalized::Refresh});
    _otherHand = Engine::Input::OnOtherHand().Subscribe({this, &BaseLocalized::FollowHand});
    // Makes up for a language or hand that changed while nothing was subscribed.
    Refresh();
}
void BaseLocalized::OnDisabled() {
    _loaded.End();
    _otherHand.End();
}

void BaseLocalized::Refresh() {
    // Both are checked because calling an empty std::function throws.
    if (_isSetAtRuntime && _text)
        return SetLocalizedText(_text());
    const std::string forKeys = ForKeys(_key);
    const bool isForKeys = Engine::Input::IsPlayedByKeys() && Language().HasKey(forKeys);
    SetLocalizedText(Language().GetString(isForKeys ? forKeys : _key));
}
/// Other labels keep what code may have put there.
void BaseLocalized::FollowHand() {
    if (Language().HasKey(ForKeys(_key)))
        Refresh();
}
void BaseLocalized::SetLocalizedText(const std::string& text) {
    if (!_textField)  // content fills some before they are shown for the first time
        _textField = Object().Find<Engine::TextLabel>();
    if (_textField)
        _textField->SetText(text);
}
void BaseLocalized::SetColor(Engine::Color color) {
    if (_textField)
        _textField->SetColor(color);
}

// An empty key only hides the object; the label keeps the key it had.
void ShowText(const Engine::Ref<BaseLocalized>& label, const std::string& key) {
    if (!label)
        return;
    label->Object().SetActive(!key.empty());
    if (!key.empty())
        label->SetKey(key);
}

void NumberLocalized::OnCreated() {
    if (!_textField)
        _textField = Object().Find<Engine::TextLabel>();
    // Isn't ended when the object is switched off, unlike the subscriptions of BaseLocalized.
    _loaded = Language().OnLocalizationLoaded.Subscribe({this, &NumberLocalized::Refresh});
    // Writes a value that was set before the label was found.
    Refresh();
}
// Stores the value without a refresh, since SetFormat does one for both. An empty format drops an
// earlier one.
void NumberLocalized::SetValue(Number value, std::string format) {
    _value = value;
    SetFormat(std::move(format));
}
void NumberLocalized::SetFormat(std::string format) {
    _format = std::move(format);
    Refresh();
}
void NumberLocalized::Refresh() {
    if (!_value || !_textField)
        return;
    // The variant's type picks the overload: whole numbers go through the integral one, doubles
    // through the other.
    const std::string number = std::visit([](auto value) { return Language().FormatNumber(value); }, *_value);
    _textField->SetText(_format.empty() ? number : Engine::Format(_format, number));
}
void NumberLocalized::SetColor(Engine::Color color) {
    if (_textField)
        _textField->SetColor(color);
}

void Describe(Engine::TypeBuilder<BaseLocalized>& type) {
    type.Base<Engine::Component>().Field<&BaseLocalized::_key>().Field<&BaseLocalized::_textField>(Engine::MayBeNone());
}
static void Describe(Engine::TypeBuilder<RichTextLocalized>& type) { type.Base<BaseLocalized>(); }
static void Describe(Engine::TypeBuilder<UILocalized>& type) { type.Base<BaseLocalized>(); }
static void Describe(Engine::TypeBuilder<UIUnlocalized>& type) { type.Base<Engine::Component>(); }
void Describe(Engine::TypeBuilder<NumberLocalized>& type) {
    type.Base<Engine::Component>().Field<&NumberLocalized::_textField>(Engine::MayBeNone());
}
static const Engine::Described<BaseLocalized> baseLocalizedDescription;
static const Engine::Described<RichTextLocalized> richTextLocalizedDescription;
static const Engine::Described<UILocalized> uILocalizedDescription;
static const Engine::Described<UIUnlocalized> uIUnlocalizedDescription;
static const Engine::Described<NumberLocalized> numberLocalizedDescription;

}  // namespace QARVO::Dunrail
