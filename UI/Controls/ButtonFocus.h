#pragma once

#include "Engine/Component.h"
#include "Engine/Math.h"

#include <vector>

namespace Engine {
class RectTransform;
class ScrollView;
}  // namespace Engine

namespace QARVO::Dunrail {

class Clickable;
class ViewConfig;

/// Leads those who play by keys to every button of a menu: an arrow key moves a ring to the next one in its
/// direction, and Enter presses what the ring surrounds. Lists scroll along.
///
/// It rests while the arrows steer a runner. Without a ring, Enter belongs to the button that names it.
class ButtonFocus final : public Engine::Component {
public:
    static bool TakesEnter();  // in this frame
    static void LetGo();       // Enter belongs to the button that names it again

protected:
    void OnCreated() override;
    void OnUpdate() override;
    void OnLateUpdate() override;  // lists have scrolled

private:
    friend void Describe(Engine::TypeBuilder<ButtonFocus>& type);
    void Move(Engine::Vec2 way);
    void Press();
    void Forget();

    // Set in content.
    Engine::Ref<Engine::RectTransform> _ring;
    std::vector<Engine::Ref<ViewConfig>> _viewsOfRun;  // in which the arrows steer, or did just now

    Engine::Ref<Clickable> _focused;
    Engine::Ref<Engine::ScrollView> _read;  // page by page, since the ring last moved
    int _pressedIn = -1;                    // the frame
};

}  // namespace QARVO::Dunrail
