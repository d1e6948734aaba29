/*
 * Edits a line of text from the keyboard while it is writing. A click or StartWriting turns
 * writing on, and Input is told so. Updates then take the erased and typed letters and pass the
 * result through SetText, which shows it and raises ValueChanged only when the text is another
 * one.
 */
#include "Engine/Ui/TextInput.h"

#include "Engine/Input/Input.h"
#include "Engine/SceneObject.h"
#include "Engine/Types.h"
#include "Engine/Ui/Graphic.h"
#include "Engine/Ui/Pointers.h"
#include "Engine/Ui/TextLabel.h"
#include "Engine/World.h"

namespace Engine {

void TextInput::OnCreated() {
    if (_label)
        _label->SetHasTags(false);
    Show();
}
void TextInput::Show() {
    if (_label)
        _label->SetText(_isWriting ? _text + "|" : _text);
}
void TextInput::SetText(std::string_view text) {
    if (text == _text)
        return;
    _text = text;
    Show();
    ValueChanged.Raise(_text);
}

void TextInput::OnPointerClick(const PointerEvent&) { SetWriting(true); }
void TextInput::OnDisabled() { SetWriting(false); }
void TextInput::SetWriting(bool isWriting) {
    // One that wasn't writing stops here, so disabling it doesn't tell Input that writing is over
    // while another still writes.
    if (std::exchange(_isWriting, isWriting) == isWriting)
        return;
    World::Current().Part<Input>().SetIsWriting(isWriting);
    Show();
}

static bool IsInsideOfLetter(char byte) { return (byte & 0xC0) == 0x80; }

void TextInput::OnUpdate() {
    if (!_isWriting)
        return;
    std::string text = _text;
    for (int i = 0; i < Input::ErasedLetters() && !text.empty(); ++i) {
        // Takes off a whole UTF-8 letter: of é, the bytes C3 A9, this loop drops A9 and the line
        // after it C3.
        while (text.size() > 1 && IsInsideOfLetter(text.back()))
            text.pop_back();
        text.pop_back();
    }
    const std::string& typed = Input::TypedText();
    // What was typed goes in as a whole or not at all, so the limit can't cut a letter in two.
    if (_longest == 0 || text.size() + typed.size() <= static_cast<std::size_t>(_longest))
        text += typed;
    SetText(text);

    const auto isElsewhere = [this] {
        const Ref<Graphic> under = Pointers::Under(Pointers::Position());
        return !under || !under->GetTransform().IsChildOf(GetTransform());
    };
    if (Input::WentDown(Key::Enter) || (Pointers::WentDown() && isElsewhere()))
        SetWriting(false);
}

void Describe(TypeBuilder<TextInput>& type) {
    type.Base<Component>()
        .Field<&TextInput::ValueChanged>()
        .Field("text", &TextInput::_text)
        .Field("longest", &TextInput::_longest)
        .Field("label", &TextInput::_label);
}
static const Described<TextInput> textInput;

}  // namespace Engine
