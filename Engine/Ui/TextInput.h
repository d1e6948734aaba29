#pragma once

#include "Engine/Component.h"
#include "Engine/Event.h"
#include "Engine/Ui/PointerHandlers.h"

#include <string>
#include <string_view>

namespace Engine {

class TextLabel;

/// A line that players write. A tap on it gives it the keyboard, until they press Enter or tap elsewhere.
class TextInput final : public Component, public PointerClickHandler {
public:
    Event<std::string> ValueChanged;

    const std::string& Text() const { return _text; }
    void SetText(std::string_view text);
    bool IsWriting() const { return _isWriting; }
    void StartWriting() { SetWriting(true); }  // without a tap

    void OnPointerClick(const PointerEvent& event) override;

protected:
    void OnCreated() override;
    void OnUpdate() override;
    void OnDisabled() override;

private:
    friend void Describe(TypeBuilder<TextInput>& type);
    void SetWriting(bool isWriting);
    void Show();

    // Set in content.
    std::string _text;
    int _longest = 0;  // bytes; 0: of any length
    Ref<TextLabel> _label;

    bool _isWriting = false;
};

}  // namespace Engine
