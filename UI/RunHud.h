#pragma once

#include "Engine/Component.h"
#include "Engine/Input/Input.h"
#include "UI/HudPen.h"

namespace QARVO::Common {
class BoolVariable;
class IntVariable;
}  // namespace QARVO::Common

namespace QARVO::Dunrail {

class PlayerScoreController;
class PowerSystem;
class ReviveSystem;
class RunKeys;

/// Stand-in for all that screens would tell, before a camera of its own. Its buttons are keys for fingers.
class RunHud final : public Engine::Component {
protected:
    void OnCreated() override;
    void OnUpdate() override;
    void OnLateUpdate() override;
    void OnRemoved() override;

private:
    friend void Describe(Engine::TypeBuilder<RunHud>& type);

    using Align = HudPen::Align;

    void WriteMenu();
    void WriteRun();
    void WritePowers();
    void WriteOffers();
    void WriteResult();

    void WriteTitle(std::string_view text, float y, float height);
    HudPen::Box WriteNote(std::string_view text, Engine::Vec2 place, float height, HudPen::Paint paint,
                          Align align = Align::Middle);
    /// Players without a finger on the screen are told the key, when it has a letter.
    void WriteButton(std::string_view text, Engine::Vec2 place, float height, Engine::Key key,
                     Align align = Align::Middle);
    Engine::Key KeyUnder(Engine::Vec2 pixels) const;

    // Set in content.
    Engine::Ref<RunKeys> _keys;
    Engine::Ref<Engine::Camera> _camera;
    Engine::Ref<Engine::Material> _plain;
    Engine::Ref<Engine::Material> _bright;
    Engine::Ref<Engine::Material> _shadow;  // of large words, and the words on buttons
    Engine::Ref<Engine::Material> _ground;  // behind small ones
    Engine::Ref<PlayerScoreController> _scoreController;
    Engine::Ref<PowerSystem> _powerSystem;
    Engine::Ref<ReviveSystem> _reviveSystem;
    Engine::Ref<Common::BoolVariable> _preparingRun;
    Engine::Ref<Common::IntVariable> _countdownVariable;
    Engine::Ref<Common::IntVariable> _pauseCountdown;

    struct Button {
        HudPen::Box box;
        Engine::Key key;
    };
    struct PowerSign {
        std::string_view group;
        Engine::Ref<Engine::Mesh> mesh;
        Engine::Vec3 angles;
    };
    HudPen _pen;
    std::vector<PowerSign> _powerSigns;
    Engine::Ref<Engine::Mesh> _coin;
    std::vector<Button> _buttons;              // of this frame
    Engine::Key _pressed = Engine::Key::None;  // the finger is still down
    int _digit = 0;                            // of the countdown
};

}  // namespace QARVO::Dunrail
