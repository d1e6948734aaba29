#pragma once

#include "Engine/Component.h"

#include <string>
#include <string_view>

namespace Engine {
class TextLabel;
}

namespace QARVO::Dunrail {

/// Fits a label to its rectangle only when needed: a counter keeps its size until it has another number of
/// digits.
class TextAutoSizeHelper final : public Engine::Component {
public:
    void SetText(std::string_view text);
    void Resize();
    /// For numbers that change in every frame: as large as that many zeros can be.
    void SetRapidNumberText(std::string_view textBuffer);

private:
    friend void Describe(Engine::TypeBuilder<TextAutoSizeHelper>& type);
    Engine::Ref<Engine::TextLabel> _text;  // set in content
    std::string _previousPadText;          // zeros
};

}  // namespace QARVO::Dunrail
