#pragma once

#include "Engine/Component.h"

#include <memory>

namespace QARVO::Dunrail {

class CharacterOutfitLoader;

/// Dresses the character beside it as the runner that the player has chosen.
class ChosenRunner final : public Engine::Component {
public:
    ChosenRunner();
    ~ChosenRunner() override;

protected:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    std::unique_ptr<CharacterOutfitLoader> _loader;  // keeps what he wears
};

}  // namespace QARVO::Dunrail
