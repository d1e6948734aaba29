#pragma once

#include "Engine/Component.h"

#include <string_view>
#include <vector>

namespace QARVO::Common {
class EventChannel;
}

namespace QARVO::Dunrail {

class DebugGameSettings;
class ViewConfig;

enum class BackHandling {
    None,
    FirePauseEvent,
    QuitApplication,       // asks first
    FireAndroidBackEvent,  // the view's own business
};

/// What the back key does on one view, in place of going back.
struct ViewHandling {
    Engine::Ref<ViewConfig> View;
    BackHandling Handling = BackHandling::None;
};

/// Leads back by the device's key, or by Escape.
class AndroidBackHandler final : public Engine::Component {
protected:
    void OnUpdate() override;

private:
    friend void Describe(Engine::TypeBuilder<AndroidBackHandler>& type);
    void Handle(BackHandling handling);
    void Tell(std::string_view what) const;
    void PrepareAndShowQuitView();

    // Set in content.
    Engine::Ref<DebugGameSettings> _debugGameSettings;  // may be none
    Engine::Ref<Common::EventChannel> _playerPausedRunEvent;
    Engine::Ref<Common::EventChannel> _backHandlingEvent;
    Engine::Ref<Common::EventChannel> _guiClosePopupEvent;  // is heard; may be none
    Engine::Ref<ViewConfig> _quitAppView;
    std::vector<ViewHandling> _backHandlingOverrides;  // several for one view all act
};

}  // namespace QARVO::Dunrail
