#pragma once

#include "Engine/Event.h"
#include "Foundation/Singletons/SingletonComponent.h"

#include <memory>
#include <vector>

namespace QARVO::Components::Utilities::Tickable {

/// A plain object that wants a turn in every frame.
struct ITickable {
    virtual ~ITickable() = default;
    virtual bool IsTickable() const = 0;  // for whoever asks; the scheduler doesn't
    virtual void OnTick(bool isApplicationFocused, bool isApplicationPaused, float deltaTime, float unscaledDeltaTime,
                        float unscaledDeltaTimeWhilePlaying) = 0;
};

using TickableEvent = Engine::Event<std::shared_ptr<ITickable>>;

/// Gives plain objects a turn in every frame, the newest first. Nothing uses it yet.
class TickableScheduler final : public SingletonComponent<TickableScheduler> {
public:
    TickableEvent OnRegisteredTickablesChanged;  // whom, or none when all have left

    void Initialize() { UnregisterAllTickables(); }
    void RegisterTickable(std::shared_ptr<ITickable> tickable);  // twice: two turns
    void UnregisterTickable(const std::shared_ptr<ITickable>& tickable);
    void UnregisterAllTickables();
    bool HasRegisteredTickable(const std::shared_ptr<ITickable>& tickable) const;
    int RegisteredTickablesCount() const { return static_cast<int>(_registeredTickables.size()); }

    bool IsPaused() const { return _isApplicationPaused; }
    void SetIsPaused(bool isPaused) { _isApplicationPaused = isPaused; }
    bool IsEditMode() const { return !Engine::Application::IsPlaying(); }

    void Tick(float deltaTime, float unscaledDeltaTime, float unscaledDeltaTimeWhilePlaying);

protected:
    void OnEnabled() override { UnregisterAllTickables(); }
    void OnUpdate() override;
    void OnRemoved() override;
    void OnAppFocus(bool hasFocus) override { _isApplicationFocused = hasFocus; }
    void OnAppPause(bool isPaused) override { _isApplicationPaused = isPaused; }

private:
    std::vector<std::shared_ptr<ITickable>> _registeredTickables;  // in the order of their registration
    bool _isApplicationPaused = false;
    bool _isApplicationFocused = false;  // until the first report
};

}  // namespace QARVO::Components::Utilities::Tickable
