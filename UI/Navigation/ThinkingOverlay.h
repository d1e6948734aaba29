#pragma once

#include "Engine/Component.h"

namespace QARVO::Common {
template <class T>
class EventChannelOf;
}

namespace QARVO::Dunrail {

/// Tells the player that something takes its time, for as long as at least one who asked for it still waits.
class ThinkingOverlay final : public Engine::Component {
public:
    static void Show();
    static void Hide();
    static bool IsShowing();

protected:
    void OnCreated() override;

private:
    friend void Describe(Engine::TypeBuilder<ThinkingOverlay>& type);
    void UpdateRetainCount(bool show);
    void SetIsShowing(bool isShowing);

    // Set in content.
    Engine::Ref<Engine::SceneObject> _mainLayer;
    Engine::Ref<Engine::SceneObject> _closeLayer;
    Engine::Ref<Common::EventChannelOf<bool>> _updateThinkingOverlayEvent;  // true asks, false releases

    int _retainCount = 0;
    bool _isShowing = false;
};

}  // namespace QARVO::Dunrail
