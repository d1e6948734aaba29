/*
 * Declares the slice that listens to three event channels, writes to one text and shares one flag,
 * _showingHoverboardUI, with others. The times and references come from content; the rest is state
 * of the running object.
 */
#pragma once

#include "Engine/Routine.h"
#include "UI/Navigation/Slice.h"

namespace QARVO::Common {
class BoolVariable;
class EventChannel;
}  // namespace QARVO::Common

namespace QARVO::Dunrail {

class FadingText;

/// Cheers a newcomer on over his first run, and tells him of his board.
class TutorialSlice final : public Slice {
public:
    static constexpr const char* FreshMovesKey = "ui.tutorial.freshMoves";
    static constexpr const char* YouRockKey = "ui.tutorial.youRock";

protected:
    void PrepareShow() override;
    void OnEnabled() override;
    void OnDisabled() override;

private:
    friend void Describe(Engine::TypeBuilder<TutorialSlice>& type);
    void Cheer(const char* key);
    void ShowHoverboardHint();
    void HandleHoverboardEnabled();

    // Set in content.
    Engine::Ref<FadingText> _text;
    float _displayTime = 2.0f;
    float _fadeTime = 1.0f;
    float _hintTime = 4.0f;
    Engine::Ref<Common::EventChannel> _freshMovesEvent;
    Engine::Ref<Common::EventChannel> _doubleTapForHoverboardEvent;
    Engine::Ref<Common::EventChannel> _hoverboardEnabled;
    Engine::Ref<Common::BoolVariable> _showingHoverboardUI;

    // Goes up with the first board and is not taken down again by this class, so one object cheers
    // for a board once.
    bool _hasUsedBoard = false;
    // The wait of _hintTime seconds, after which the flag falls.
    Engine::RoutineHandle _hint;
    std::vector<Engine::Subscription> _subscriptions;
};

}  // namespace QARVO::Dunrail
