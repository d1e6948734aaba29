#pragma once

#include "Engine/Component.h"
#include "UI/Navigation/StateInfo.h"

#include <functional>
#include <memory>
#include <string>

namespace QARVO::Dunrail {

class CityRevealWidget;
class MapConfig;
class QARVOButton;
class Slice;

/// Which city is celebrated.
struct CityRevealContext final : StateInfo {
    std::function<void()> OnPopupClosing;  // may be none
    std::string CityID;
};

/// Celebrates a new city in a pop-up of its own, until the player has seen enough.
class MapCityRevealPopup final : public Engine::Component {
protected:
    void OnCreated() override;

private:
    friend void Describe(Engine::TypeBuilder<MapCityRevealPopup>& type);
    void PrepareShow();
    void Show();
    void HandleOkClicked();

    // Set in content.
    Engine::Ref<Slice> _slice;
    Engine::Ref<CityRevealWidget> _cityRevealWidget;
    Engine::Ref<MapConfig> _mapConfig;
    Engine::Ref<QARVOButton> _okButton;

    std::shared_ptr<CityRevealContext> _cityRevealContext;
    bool _isClosing = false;
};

}  // namespace QARVO::Dunrail
