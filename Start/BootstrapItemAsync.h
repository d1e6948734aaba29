#pragma once

#include "Engine/DataObject.h"
#include "Engine/Event.h"
#include "Engine/Task.h"
#include "Foundation/Logging/Log.h"

namespace QARVO::Dunrail {

/// One step of the game's start: it does one thing, and is done when its work is.
///
/// Each is a data object; the lists of the two runners say which come, and in which order. A step that fails
/// ends its runner.
class BootstrapItemAsync : public Engine::DataObject {
public:
    // For whoever times the steps; told their names.
    static inline Engine::Signal<std::string> OnStartRefresh;
    static inline Engine::Signal<std::string> OnEndRefresh;

    Engine::Signal<float> OnItemLoading;  // how far this step is, 0 to 1

    bool IsEnabled() const { return _isEnabled; }
    virtual float ProgressWeight() const { return 1.0f; }  // its share of the loading bar

    virtual void Initialize(const Core::Logging::Log& logger);  // once, before any step runs
    Engine::Task<void> Refresh();

    /// The step itself, or the first one of its group, that is a T.
    template <class T>
    T* GetAs() {
        return dynamic_cast<T*>(Find([](BootstrapItemAsync& step) { return dynamic_cast<T*>(&step) != nullptr; }));
    }

    using Test = bool (*)(BootstrapItemAsync& step);
    virtual BootstrapItemAsync* Find(Test fits) { return fits(*this) ? this : nullptr; }

protected:
    virtual Engine::Task<void> RefreshImplementation() { co_return; }
    const Core::Logging::Log& Logger() const { return _logger; }

    /// Moves the bar within the share of this step.
    void OnLoadStepComplete(float progress) { OnItemLoading.Raise(progress); }

    void OnEnabled() override { _isInitialized = false; }

private:
    friend void Describe(Engine::TypeBuilder<BootstrapItemAsync>& type);

    bool _isEnabled = true;  // set in content; runners pass over those that are off

    bool _isInitialized = false;
    Core::Logging::Log _logger = Core::Logging::Log::Null;
};

/// Steps that go on side by side. The bar moves when all of them are done. Nothing uses it yet.
class DunrailBootstrapItemAsyncComposite final : public BootstrapItemAsync {
public:
    void Initialize(const Core::Logging::Log& logger) override;

    BootstrapItemAsync* Find(Test fits) override;

protected:
    Engine::Task<void> RefreshImplementation() override;

private:
    friend void Describe(Engine::TypeBuilder<DunrailBootstrapItemAsyncComposite>& type);

    std::vector<Engine::Ref<BootstrapItemAsync>> _bootstrapItems;  // set in content
};

}  // namespace QARVO::Dunrail
