#pragma once

#include "Engine/Component.h"
#include "GameData/Records/FirstDays.h"

#include <vector>

namespace QARVO::Dunrail {

/// Hides the tabs of what the player hasn't got to know yet. A single one that is left is the screen's
/// title, or hides, too.
class LaterTabs final : public Engine::Component {
protected:
    void OnReady() override;

private:
    friend void Describe(Engine::TypeBuilder<LaterTabs>& type);

    // Set in content.
    std::vector<Meta::Data::Feature> _features;  // of each tab in turn
    bool _isTitle = true;
};

}  // namespace QARVO::Dunrail
