#pragma once

#include "UI/Navigation/Slice.h"

namespace QARVO::Dunrail {

namespace Meta {
class SendFTUEStepEvent;
}

/// Asks who has run for a while to rate the game.
class RateDunrailGlidorsSlice final : public Slice {
public:
    void Show() override;

    // For its buttons.
    void ToggleDontShowAgain(bool isOn) { _dontShowAgain = isOn; }
    void RateButtonClicked();
    void LaterButtonClicked();

private:
    friend void Describe(Engine::TypeBuilder<RateDunrailGlidorsSlice>& type);
    Engine::Ref<Meta::SendFTUEStepEvent> _ftueStepEvent;  // set in content, or that of its object

    bool _dontShowAgain = false;
};

/// How an update is asked for: one that can wait has a close button.
struct UpdateAppViewInfo final : StateInfo {
    bool ShowCloseButton = false;
};

/// Tells that there is a new version of the game.
class UpdateTheAppSlice final : public Slice {
public:
    void PrepareShow() override;

    void ButtonAction();  // for its button

private:
    friend void Describe(Engine::TypeBuilder<UpdateTheAppSlice>& type);
    static void RecordViewSeen();  // home waits some hours before it asks again

    Engine::Ref<Engine::SceneObject> _closeButton;  // set in content
};

}  // namespace QARVO::Dunrail
