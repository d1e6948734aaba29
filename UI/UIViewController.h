#pragma once

#include "Engine/DataObject.h"

namespace QARVO::Common {
class EventChannel;
}
namespace Engine {
template <class T>
class TypeBuilder;
}

namespace QARVO::Dunrail {

class EndGameCelebrationQueue;
class ViewConfig;

/// Stand-in: of the screens around a run it knows only the home screen and the celebrations at its end.
class UIViewController final : public Engine::DataObject {
public:
    void Initialize();
    void EnterHomeScreen();

private:
    friend void Describe(Engine::TypeBuilder<UIViewController>& type);
    void HandleRunEnded();

    // Set in content.
    Engine::Ref<Common::EventChannel> _runEnded;
    Engine::Ref<ViewConfig> _homeView;
    Engine::Ref<EndGameCelebrationQueue> _celebrationQueue;
};

}  // namespace QARVO::Dunrail
