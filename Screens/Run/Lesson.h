#pragma once

#include "Engine/Component.h"
#include "Engine/Event.h"
#include "RunnerCore/Character/Input/GestureInputType.h"

#include <functional>
#include <string>

namespace QARVO::Common {
class EventChannel;
}

namespace QARVO::Dunrail {

class MainCharacterSystem;

/// Shows what lies on its object for a moment when a channel is raised: which gesture comes next. It goes once that
/// was made, and takes the place of the words before it.
class Lesson final : public Engine::Component {
public:
    /// One text at a time: cheers, gifts and lessons stand in one place, and the one before hides.
    static void TakePlace(std::function<void()> hide);

protected:
    void OnEnabled() override;
    void OnUpdate() override;
    void OnDisabled() override;

private:
    friend void Describe(Engine::TypeBuilder<Lesson>& type);
    void Show();
    void Hide();
    void GiveWay();
    bool IsTrue() const;

    // Set in content.
    Engine::Ref<Common::EventChannel> _event;
    GestureInputType _gesture = GestureInputType::None;  // None: it is no lesson in moving
    float _seconds = 2.0f;
    // The preference that keeps it from coming again; empty: it comes each time. What is said only once warns of the
    // next hit, and stands there only while that would end the run.
    std::string _once;
    Engine::Ref<MainCharacterSystem> _mainCharacterSystem;

    float _left = 0.0f;  // seconds
    Engine::Subscription _hearing, _moves, _waits;
};

}  // namespace QARVO::Dunrail
