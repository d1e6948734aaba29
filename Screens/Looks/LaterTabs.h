#pragma once

#include "Engine/Component.h"
#include "GameData/Records/FirstDays.h"

#include <vector>

namespace QARVO::Dunrail {

/// Hides the tabs of what the player hasn't got to know yet. A single one that is left is the screen's title.
class LaterTabs final : public Engine::Component {
protected:
    void OnReady() override;

private:
    friend void Describe(Engine::TypeBuilder<LaterTabs>& type);
    std::vector<Meta::Data::Feature> _features;  // set in content: of each tab in turn
};

}  // namespace QARVO::Dunrail
