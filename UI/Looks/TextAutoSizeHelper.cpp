/*
 * Lets the label choose a font size once and then fixes it, so that later texts don't cause
 * another search.
 */
#include "UI/Looks/TextAutoSizeHelper.h"

#include "Engine/Types.h"
#include "Engine/Ui/TextLabel.h"

namespace QARVO::Dunrail {

void TextAutoSizeHelper::SetText(std::string_view text) {
    if (text == _text->Text())
        return;
    _text->SetText(text);
    Resize();
}

void TextAutoSizeHelper::Resize() {
    _text->SetAutoSize(true);
    // The size is read after this build, which must run while auto size is on.
    _text->BuildNow();
    const float chosen = _text->FontSize();
    _text->SetAutoSize(false);
    _text->SetFontSize(chosen);
}

void TextAutoSizeHelper::SetRapidNumberText(std::string_view textBuffer) {
    // Going from 999 to 1000 measures "0000" once; from 1000 to 1001 nothing is measured.
    if (textBuffer.size() != _previousPadText.size()) {
        _previousPadText.resize(textBuffer.size(), '0');
        _text->SetText(_previousPadText);
        Resize();
    }
    _text->SetText(textBuffer);
}

void Describe(Engine::TypeBuilder<TextAutoSizeHelper>& type) {
    type.Base<Engine::Component>().Field<&TextAutoSizeHelper::_text>();
}
static const Engine::Described<TextAutoSizeHelper> textAutoSizeHelper;

}  // namespace QARVO::Dunrail
