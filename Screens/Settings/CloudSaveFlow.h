#pragma once

#include "Engine/Component.h"
#include "Engine/Event.h"

#include <vector>

namespace Engine {
class SceneObject;
}
namespace QARVO::Common {
class BoolVariable;
class EventChannelBool;
}  // namespace QARVO::Common

namespace QARVO::Dunrail {

class CloudSaveProviderWidget;
class ViewConfig;

/// The panel in the settings by which a player keeps his progress at the back end.
///
/// A newcomer whose link brings a player who knows how to run is led out of the lesson: the street is made
/// anew, then the home screen opens.
class CloudSaveFlow final : public Engine::Component {
public:
    void ShowOnline();
    void ShowOffline();
    void HandleRefreshWidgets();

protected:
    void OnEnabled() override;
    void OnDisabled() override;
    void OnUpdate() override;

private:
    friend void Describe(Engine::TypeBuilder<CloudSaveFlow>& type);

    using Elements = std::vector<Engine::Ref<Engine::SceneObject>>;
    void Show(const Elements& shown, const Elements& hidden);
    void HandleProfileMerged();

    // Set in content.
    std::vector<Engine::Ref<CloudSaveProviderWidget>> _widgets;
    Elements _offlineElements;
    Elements _onlineElements;
    Engine::Ref<Engine::SceneObject> _facebookDisclaimer;  // may be none
    Engine::Ref<Common::BoolVariable> _preparingVariable;
    Engine::Ref<Common::BoolVariable> _reloadThemeVariable;
    Engine::Ref<ViewConfig> _homeView;
    Engine::Ref<Common::EventChannelBool> _updateThinkingOverlay;

    bool _isInTutorialState = false;
    bool _reloadingTheme = false;
    int _frameOfReload = 0;
    Engine::Subscription _merged;
};

}  // namespace QARVO::Dunrail
