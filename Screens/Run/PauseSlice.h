#pragma once

#include "UI/Navigation/Slice.h"

namespace QARVO::Common {
class EventChannel;
}

namespace QARVO::Dunrail {

enum class UIDialogWindowResult;
class MissionStatusOverview;
class ViewConfig;

/// Lies over a run that rests. It answers once, so it must not be cached.
class PauseSlice final : public Slice {
public:
    static constexpr const char* LeavingHeaderKey = "ui.flow.leaving";
    static constexpr const char* LeavingContentKey = "ui.shortTexts.runProgressLost";

    void PrepareShow() override;
    void PrepareHide() override;
    void UpdateContext() override;

    // For its buttons.
    void HandleOnResumeButtonClicked();
    void HandleOnQuitButtonClicked();

private:
    friend void Describe(Engine::TypeBuilder<PauseSlice>& type);
    void HandleOnQuitDialogResult(UIDialogWindowResult result);

    // Set in content.
    Engine::Ref<MissionStatusOverview> _missionStatusOverview;
    Engine::Ref<ViewConfig> _confirmView;
    Engine::Ref<Common::EventChannel> _playerUnpausedRun;
    Engine::Ref<Common::EventChannel> _playerQuitRun;
    Engine::Ref<Common::EventChannel> _backHandlingEvent;

    Engine::Subscription _back;
    bool _resumedOrQuit = false;  // one of the two is under way
};

}  // namespace QARVO::Dunrail
