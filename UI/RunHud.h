#pragma once

#include "Engine/Component.h"
#include "Engine/Input/Input.h"
#include "GameData/Currency.h"
#include "RunnerCore/Character/Input/GestureInputType.h"
#include "UI/HudPen.h"

#include <string>

namespace QARVO::Common {
class EventChannel;
}  // namespace QARVO::Common

namespace QARVO::Dunrail {

class PlayerScoreController;
class PowerSystem;
class RunKeys;
class TutorialSystem;

/// Stand-in for what the screen of a run would tell of powers, boosters and lessons, before a camera of its own. Its
/// buttons are keys for fingers.
class RunHud final : public Engine::Component {
protected:
    void OnCreated() override;
    void OnUpdate() override;
    void OnLateUpdate() override;
    void OnRemoved() override;

private:
    friend void Describe(Engine::TypeBuilder<RunHud>& type);

    using Align = HudPen::Align;
    using Paint = HudPen::Paint;

    /// Makes a number larger for a moment when it changes.
    struct Pop {
        float ScaleOf(std::int64_t value);
        std::int64_t last = 0;
        float since = -1.0f;  // real time
    };

    struct Lesson {
        std::string_view forFingers, forKeys;
        float seconds = 2.0f;
        GestureInputType move = GestureInputType::None;  // that ends it
    };

    void WriteBest();
    void WritePowers();
    void Teach(const Lesson& lesson);
    void WarnOnce();  // what a second hit means
    bool IsTeaching() const;
    bool NamesPower() const;  // that has just begun
    void WriteLesson();
    void WriteOffers();
    void WriteOffer(std::string_view text, float x, Engine::Key key, Meta::CurrencyType cost);

    float Top() const;   // of what is written
    float Side() const;  // its right edge; the left one is as far from the middle

    HudPen::Box WriteNote(std::string_view text, Engine::Vec2 place, float height, Paint paint,
                          Align align = Align::Middle);
    /// Players who use keys are told which.
    HudPen::Box WriteButton(std::string_view text, Engine::Vec2 middle, float height, Engine::Key key,
                            Paint paint);
    Engine::Key KeyUnder(Engine::Vec2 place) const;

    // Set in content.
    Engine::Ref<RunKeys> _keys;
    Engine::Ref<Engine::Camera> _camera;
    Engine::Ref<Engine::Material> _plain;
    Engine::Ref<Engine::Material> _bright;
    Engine::Ref<Engine::Material> _dark;
    Engine::Ref<Engine::Material> _ground;
    Engine::Ref<Engine::Material> _badge;
    Engine::Ref<Engine::Material> _bar;
    Engine::Ref<Engine::Material> _button;
    Engine::Ref<Engine::Material> _quietButton;
    Engine::Ref<Common::EventChannel> _guiTapEvent;
    Engine::Ref<Common::EventChannel> _arrowUpEvent;  // lessons for a newcomer
    Engine::Ref<Common::EventChannel> _arrowDownEvent;
    Engine::Ref<Common::EventChannel> _arrowLeftEvent;
    Engine::Ref<Common::EventChannel> _arrowRightEvent;
    Engine::Ref<Common::EventChannel> _characterStumbleEvent;
    Engine::Ref<PlayerScoreController> _scoreController;
    Engine::Ref<PowerSystem> _powerSystem;
    Engine::Ref<TutorialSystem> _tutorialSystem;

    struct Button {
        HudPen::Box box;
        Engine::Key key;
    };
    struct PowerSign {
        std::string_view group, name;
        Engine::Ref<Engine::Mesh> mesh;
        Engine::Vec3 angles;
    };
    /// A finger that came down on a button. It belongs to it until it is lifted.
    struct Touched {
        int finger = -1;
        Engine::Vec2 place;
        Engine::Key key = Engine::Key::None;  // none once it has moved away
    };
    HudPen _pen;
    std::vector<PowerSign> _powerSigns;
    std::vector<Button> _buttons;  // of this frame
    Touched _touched;
    std::string _state;
    Lesson _lesson;
    float _lessonBegan = 0.0f;  // real time
    Pop _bestPop;
};

}  // namespace QARVO::Dunrail
