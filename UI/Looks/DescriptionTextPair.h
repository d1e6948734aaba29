#pragma once

#include "Engine/Component.h"

#include <string>

namespace Engine {
class TextLabel;
}

namespace QARVO::Dunrail {

struct DescriptionTextPair {
    std::string MainText;
    std::string SubText;  // may be empty
};

/// A description, with a smaller line below it where there is one.
class DescriptionTextPairContainer final : public Engine::Component {
public:
    void SetTexts(const DescriptionTextPair& textPair);

private:
    friend void Describe(Engine::TypeBuilder<DescriptionTextPairContainer>& type);
    Engine::Ref<Engine::TextLabel> _mainText;
    Engine::Ref<Engine::TextLabel> _subText;
};

}  // namespace QARVO::Dunrail
